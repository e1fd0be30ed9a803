using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Sandbox.Scenery;

/// <summary>One of the looks that a <see cref="ORB_MaterialChanger"/> chooses from.</summary>
public sealed class ModelMaterial : Component
{
    public Surface Surface;
    public Color Color = Color.White;
}

/// <summary>Gives the model on its object the look that goes with the graphic quality.</summary>
public sealed class ORB_MaterialChanger : Component
{
    public ModelMaterial? _lowMaterial, _highMaterial;
    public bool _midUseHighMaterial = true;
    public ModelRenderer mr = null!;

    public void SetMaterial()
    {
        var gq = BrambelSystem.Instance.graphicQuality;
        bool isHigh = gq == GraphicQuality.High || (gq == GraphicQuality.Mid && _midUseHighMaterial);
        if ((isHigh ? _highMaterial : _lowMaterial) is not { } material)
            return;
        mr.Surface = material.Surface;
        mr.Color = material.Color;
    }

    protected override void OnCreate() => SetMaterial();
}
