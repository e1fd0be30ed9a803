/*
 * Gives each control the next row of a column and moves y down behind it. The position lives in
 * the struct itself, so code that shares a column must pass it by reference.
 */
using System.Globalization;
using Brambello.Engine.Drawing;

namespace Brambello.Game.Tools.Developer;

/// <summary>Lays the controls of the overlay one below the other. All lengths are window pixels.</summary>
internal struct OverlayColumn(Overlay overlay, float x, float y, float width)
{
    private const float RowHeight = 18, Gap = 1, ValueWidth = 50;

    private static readonly OverlayStyle style = new(13, Color.White, Align: new(0, 0.5f), Fits: true);

    public void Text(string text, int lines = 1) => overlay.Text(Next(lines), text, style);

    public bool Button(string text) => overlay.Button(Next(), text);

    public bool Toggle(string text, bool value) => overlay.Toggle(Next(), value, text);

    /// <summary>A caption, a slider from 0, and its value.</summary>
    public float Slider(string caption, float captionWidth, float value, float most)
    {
        // One row is split in three. With x 29, width 215 and a caption of 75, the slider starts
        // at 104 and is 90 wide, and the value starts at 194.
        var row = Next();
        overlay.Text(row with { Width = captionWidth }, caption, style);
        value = overlay.Slider(row with { X = x + captionWidth, Width = width - captionWidth - ValueWidth }, value, least: 0, most);
        // Drawn after the slider, so it shows the value just changed.
        overlay.Text(row with { X = x + width - ValueWidth, Width = ValueWidth }, value.ToString(" 0.00", CultureInfo.InvariantCulture), style);
        return value;
    }

    private PixelArea Next(int lines = 1)
    {
        // Two lines make an area 36 high and move y by 37.
        var area = new PixelArea(x, y, width, lines * RowHeight);
        y += area.Height + Gap;
        return area;
    }
}
