using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Ui;

/// <summary>The object above all windows. It lives as long as the run.</summary>
public sealed class UIRootDontDestory : Component
{
    private sealed class Statics
    {
        public UIRootDontDestory? mRoot;
    }

    public Camera? mUIMainCamera;

    private static UIRootDontDestory? Root => Run.Of<Statics>().mRoot.Alive();

    public static Node? GetTransform() => Root?.Node;

    /// <summary>The game doesn't use it yet.</summary>
    public static float GetScale() => Root?.Node.LocalScale.X ?? 1;

    public static Camera? GetUIMainCamera() => Root?.mUIMainCamera.Alive();

    protected override void OnCreate()
    {
        Run.Of<Statics>().mRoot = this;
        Node.Root.SurvivesSceneLoad = true;
    }
}
