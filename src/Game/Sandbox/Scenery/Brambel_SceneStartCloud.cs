/*
 * Each time the component is enabled, it shows the curtain, sets the bool that starts its opening,
 * and hides it a second later. Without a curtain it does nothing.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Sandbox.Scenery;

/// <summary>Opens the curtain of clouds when a scene begins.</summary>
public sealed class Brambel_SceneStartCloud : Component
{
    private const float OpeningSeconds = 1;

    public Node? _vfxUICloud;
    public Animator? _uiCloudAnim;

    public void SetStartSceneAni()
    {
        if (_vfxUICloud is not { } curtain)
            return;

        curtain.Active = true;
        // The animator is taken from the curtain itself, replacing one assigned before.
        _uiCloudAnim = curtain.Get<Animator>();
        _uiCloudAnim?.SetBool("CloudOut", true);
        Start(CloseCloudAnim(curtain));
    }

    protected override void OnEnable() => SetStartSceneAni();

    private static IEnumerator<Wait> CloseCloudAnim(Node curtain)
    {
        yield return OpeningSeconds;
        curtain.Active = false;
    }
}
