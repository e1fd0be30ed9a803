using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Tweens;

namespace Brambello.Game.Core.Extensions;

public static class TweenExtensions
{
    /// <summary>Lets all renderers on and below the object, hidden ones too, grow from an alpha to the one they have.</summary>
    public static void FadeIn(this Node node, float startAlpha, float duration, Curve? easing = null)
    {
        foreach (var renderer in node.GetAllBelow<Renderer>(hiddenToo: true))
        {
            var material = renderer.Material;
            Tween.Value(renderer.Node, startAlpha, material.Color.A, duration, SetAlpha, easing);
            SetAlpha(startAlpha);

            void SetAlpha(float alpha) => material.Color = material.Color.WithAlpha(alpha);
        }
    }
}
