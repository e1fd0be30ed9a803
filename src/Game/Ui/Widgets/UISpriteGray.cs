using Brambello.Engine.Drawing;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A sprite that can turn grey or bright; grey wins over bright. The game doesn't use it yet.</summary>
public sealed class UISpriteGray : AtlasSprite
{
    public bool isGray, isBright;

    public override Look Look => new(isGray ? Tone.Grey : isBright ? Tone.Bright : Tone.Plain);

    [Operation]
    public void GrayScale(bool on) => isGray = on;

    [Operation]
    public void Bright(bool on) => isBright = on;
}
