using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Events.Marble;

/// <summary>The die in the middle of the board.</summary>
public sealed class UIEventMarble_Dice : Component
{
    public const int Faces = 6;

    private const int Tumbles = 8;
    private const double TumbleSeconds = 0.1, RestSeconds = 0.45;

    public Animator? mAni;
    public AtlasSprite? mFinalDice;

    /// <summary>Tumbles through its faces and comes to rest on the given one.</summary>
    public IEnumerator<Wait> Roll(int face)
    {
        mAni.Alive()?.SetTrigger("roll");
        for (int left = Tumbles; left > 0; left--)
        {
            Show((face + left - 1) % Faces + 1);
            yield return TumbleSeconds;
        }

        Show(face);
        yield return RestSeconds;
    }

    private void Show(int face) => mFinalDice.SetSprite($"event_marble_dice_0{face}");
}

/// <summary>Dice that a cell has given: they show themselves and fly into the counter.</summary>
public sealed class UIEventMarble_DiceAdd : Component
{
    private const double FlightSeconds = 0.8, FadeSeconds = 0.2;

    public Label? mAddCount;

    public IEnumerator<Wait> Play(int count, Action onArrived)
    {
        Node.Active = true;
        mAddCount.SetText($"+{count}");
        yield return FlightSeconds;
        onArrived();
        yield return FadeSeconds;
        Node.Active = false;
    }
}
