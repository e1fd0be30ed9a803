/*
 * Keeps quality, volume and language in one object that callers reach through Instance.
 */
using Brambello.Engine.Hosting;

namespace Brambello.Game.Sandbox;

public enum GraphicQuality { Low, Mid, High }

public enum Ranguage { Korea, English, Japan }

/// <summary>The sandbox's settings, which are never stored.</summary>
public sealed class BrambelSystem
{
    public GraphicQuality graphicQuality = GraphicQuality.High;
    public int VolumLevel = 5;
    /// <summary>
    /// Starts as Korea, the enum's first value.
    /// </summary>
    public Ranguage ranguage;

    public static BrambelSystem Instance => Run.Of<BrambelSystem>();
}
