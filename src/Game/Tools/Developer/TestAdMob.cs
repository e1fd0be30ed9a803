using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Tools.Developer;

/// <summary>Three buttons to which a developer may wire the ad calls that are being tried. By themselves they do nothing.</summary>
public sealed class TestAdMob : Component
{
    private static readonly string[] captions = ["Initialize", "RewardedAd", "NativeAd"];

    public int btnSize = 200;

    protected override void OnEnable() => SceneWorld.Overlay.Pass.Add(Draw);

    protected override void OnDisable() => SceneWorld.Overlay.Pass.Remove(Draw);

    private void Draw(Overlay overlay)
    {
        for (int i = 0; i < captions.Length; i++)
            overlay.Button(new(0, i * btnSize, btnSize, btnSize), captions[i]);
    }
}
