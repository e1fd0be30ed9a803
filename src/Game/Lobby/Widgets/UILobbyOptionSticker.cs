using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>A row of buttons that folds out to the left, on a background as wide as they need.</summary>
public sealed class UILobbyOptionSticker : Component
{
    private const float FirstButton = 202, ButtonWidth = 200, RowHeight = 182, Margin = 134;

    public Widget? mBaseSpr;
    public Node?[] mButtons = [];
    public Animator? mAni;

    public void Open()
    {
        int count = 0;
        foreach (var button in mButtons)
        {
            if (button.Gone())
                continue;

            button.Active = true;
            button.LocalPosition = new(-(FirstButton + ButtonWidth * count), RowHeight, 0);
            count++;
        }

        mBaseSpr?.Width = Margin + ButtonWidth * count;
        mAni.SetBoolEvent("show", true);
    }

    /// <summary>The game doesn't use it yet.</summary>
    public void Close() => mAni.SetBoolEvent("show", false);

    /// <summary>The game doesn't use it yet.</summary>
    public bool IsActive() => mAni?.GetBool("show") ?? false;
}
