namespace Brambello.Game.Core.Messages;

/// <summary>How a stage ended. Messages and logs carry it as a number.</summary>
public static class StageResult
{
    public const short Won = 1, Lost = 0, Left = -1;
}
