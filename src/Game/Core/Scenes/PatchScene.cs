using Brambello.Engine.Time;
using Brambello.Game.Ui;

namespace Brambello.Game.Core.Scenes;

/// <summary>Brings the content up to date.</summary>
public sealed class PatchScene() : GameScene(GameSceneType.PatchScene)
{
    public override IEnumerator<Wait> ExitScene()
    {
        UIManager.Instance.RemoveUISubTopLayer();
        return base.ExitScene();
    }
}
