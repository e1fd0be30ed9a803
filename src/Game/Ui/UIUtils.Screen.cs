using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Game.Ui;

public static partial class UIUtils
{
    private const float DesignAspect = Screen.DesignWidth / Screen.DesignHeight;

    /// <summary>The size is in pixels.</summary>
    public static Vector2 GetScreenSize() => new(SceneWorld.Current.Screen.Width, SceneWorld.Current.Screen.Height);

    /// <summary>How far a screen of this shape reaches beyond the design, in units to each side or up and down.</summary>
    public static Vector2 GetStretchValue(float compareWidth, float compareHeight) => compareWidth / compareHeight > DesignAspect
        ? new((compareWidth / compareHeight - DesignAspect) * Screen.DesignHeight / 2, 0)
        : new(0, (compareHeight / compareWidth - 1 / DesignAspect) * Screen.DesignWidth / 2);

    /// <summary>The game doesn't use it yet.</summary>
    public static Vector2 GetScreenSizeStretchValue() => GetStretchValue(SceneWorld.Current.Screen.Width, SceneWorld.Current.Screen.Height);

    /// <summary>The stretch as a factor; 0, not 1, for the direction in which the screen fits the design.</summary>
    public static Vector2 GetStretchRatio(float compareWidth, float compareHeight) => compareWidth / compareHeight > DesignAspect
        ? new((compareWidth / compareHeight - DesignAspect) * Screen.DesignHeight / Screen.DesignWidth + 1, 0)
        : new(0, (compareHeight / compareWidth - 1 / DesignAspect) * Screen.DesignWidth / Screen.DesignHeight + 1);

    public static Vector2 GetScreenSizeStretchRatio() => GetStretchRatio(SceneWorld.Current.Screen.Width, SceneWorld.Current.Screen.Height);
}
