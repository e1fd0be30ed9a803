using Brambello.Engine.Scenes;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tests.Net;

/// <summary>A player who is logged in and works windows that talk to the server.</summary>
public abstract class OnlineWindowTest : OnlineTest
{
    protected OnlineWindowTest() => Game = NewPlayer();

    protected TestGame Game { get; }

    protected static string? Dialog => Shown<UIWindowDialogCommon>()?.mDescription?.Text;

    protected static string? Toast => Shown<UIWindowToast>()?.mLabelToastMessage?.Text;

    /// <summary>The rows that are shown below a component, from the top.</summary>
    protected static List<T> Rows<T>(Component parent) where T : Component =>
        [.. parent.Node.GetAllBelow<T>().OrderByDescending(row => row.Node.LocalPosition.Y)];

    /// <summary>Lets replies come and windows settle, and so much time pass that no request is a repeat.</summary>
    protected void Settle()
    {
        Game.Seconds(0.6);
        Clock.Now += 1;
    }

    protected void Tap(params string[] names)
    {
        foreach (string name in names)
        {
            Game.Play($"tap {name}");
            Settle();
        }
    }
}
