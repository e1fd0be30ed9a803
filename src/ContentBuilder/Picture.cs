using Brambello.ContentBuilder.Art;
using Brambello.Engine.Drawing;
using SkiaSharp;

namespace Brambello.ContentBuilder;

/// <summary>A drawn picture on its way into an atlas. Its border and size are those of a <see cref="Sprite"/>.</summary>
public sealed record Picture(string Name, SKBitmap Bitmap, Sides Border = default, float PixelSize = 1, Body? Body = null, int Line = 0);
