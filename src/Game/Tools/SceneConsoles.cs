using Brambello.Engine.Drawing;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Tools;

/// <summary>Console commands of the lobby, which only report. The game doesn't use it yet.</summary>
public static class LobbySceneConsole
{
    public const string CHANGE_STAGE_LEVEL = "스테이지레벨";

    public static void RegisterCommands()
    {
        ConsoleManager.Instance.Initialize();
        ConsoleCommands.Instance.Register(CHANGE_STAGE_LEVEL, "현재 진행중인 스테이지 레벨을 변경한다.", "스테이지레벨 [레벨<필수>]", ChangeStageLevel);
    }

    public static void UnRegisterCommands() => ConsoleCommands.Instance.UnRegister(CHANGE_STAGE_LEVEL);

    public static string ChangeStageLevel(string[] args)
    {
        string help = ConsoleCommands.Instance.Help(CHANGE_STAGE_LEVEL);
        if (args.Length == 0)
            return help;

        int level = args[0].ToInt(), last = GameTableManager.Instance.SystemConf?.maxStageLv ?? 0;
        return level >= 1 && level <= last
            ? Text.Format("현재 진행중인 스테이지 레벨이 [{0}]로 변경됨.", level).ToColorTag(ConsoleColors.Done)
            : Text.Format("입력 오류 : [{0} ~ {1}] 레벨 유효범위 오류\r\n", 0, last).ToColorTag(ConsoleColors.Wrong) + help;
    }
}

/// <summary>Console commands of a stage, which only report. The game doesn't use it yet.</summary>
public static class StageSceneConsole
{
    public const string MOVETURN_COUNT_STATE = "턴카운트상태";

    public static void RegisterCommands()
    {
        ConsoleManager.Instance.Initialize();
        ConsoleCommands.Instance.Register(MOVETURN_COUNT_STATE, "이동 턴 카운트 상태를 제어한다.", "1:활성 상태, 0:비활성 상태", MoveTurnCount);
    }

    public static void UnRegisterCommands() => ConsoleCommands.Instance.UnRegister(MOVETURN_COUNT_STATE);

    public static string MoveTurnCount(string[] args)
    {
        if (args.Length == 0)
            return ConsoleCommands.Instance.Help(MOVETURN_COUNT_STATE);
        return (args[0].ToInt() != 0 ? "이동 턴 카운트 상태를 활성시킵니다." : "이동 턴 카운트 상태를 비활성시킵니다.").ToColorTag(ConsoleColors.Done);
    }
}

internal static class ConsoleColors
{
    public static readonly Color Done = new(0, 1, 0), Wrong = new(1, 0, 0);
}
