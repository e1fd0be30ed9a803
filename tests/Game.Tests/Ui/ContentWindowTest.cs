using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Ui;

/// <summary>Windows as players see them: with the game's own templates, sprites and texts.</summary>
public abstract class ContentWindowTest : GameTest
{
    protected ContentWindowTest()
    {
        UseContent();
        Begin();
        GameTableManager.Instance.LoadBuiltInTextTable();
    }

    protected static string Text(int id) => GameTableManager.GetText(id);

    /// <summary>Touches the middle of an object that is shown.</summary>
    protected void Tap(string name)
    {
        var middle = SceneWorld.Find(name)!.Get<Widget>()!.WorldCorners.Centre;
        Tap(middle.X, middle.Y);
    }

    protected void PressBack() => Windows.OnKeyEscapeExcute(null);

    protected Node? Touched(float x, float y) => SceneWorld.Touches.Find(new(x, y));
}
