/*
 * Does its work on leaving: clears the sub top layer and calls ExpireDataInitialize.
 */
using Brambello.Engine.Time;
using Brambello.Game.State;
using Brambello.Game.Ui;

namespace Brambello.Game.Core.Scenes;

/// <summary>Brings the content up to date.</summary>
public sealed class PatchScene() : GameScene(GameSceneType.PatchScene)
{
    /// <summary>
    /// Not an iterator: both calls run at once, before the returned routine is stepped.
    /// </summary>
    public override IEnumerator<Wait> ExitScene()
    {
        UIManager.Instance.RemoveUISubTopLayer();
        CachingManager.Instance.ExpireDataInitialize();
        return base.ExitScene();
    }
}
