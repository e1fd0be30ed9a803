/*
 * Passes a tapped dung to the manager's tools and hides its node, which lets the pool use it
 * again.
 */
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Sandbox.Balloons;

/// <summary>A dung on the ground, which a tap collects.</summary>
public sealed class Brambel_UI_AnimalDung : Component
{
    [Operation]
    public void GetTheDung()
    {
        if (SceneWorld.FindTag(SandboxScenes.ManagerTag)?.Get<Brambel_WorldManager_Tools>() is not { } tools)
        {
            Log.Warning("게임 매니저 툴을 찾을 수 없습니다!");
            // The dung stays visible and can be tapped again.
            return;
        }

        tools.Tool_BuyDung();
        Node.Active = false;
    }
}
