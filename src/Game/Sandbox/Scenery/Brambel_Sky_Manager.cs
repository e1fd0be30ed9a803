using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Sandbox.Scenery;

/// <summary>Turns the hour into the direction of the sun and the colours of light and sky.</summary>
public sealed class Brambel_Sky_Manager : Component
{
    private const float Noon = 12, HoursADay = 24;

    public Node? _sunTransform;
    public Sun? _SunLight;
    public Camera? _mainCamera;
    public bool _mShadowOnOff = true;
    public float _sTime = Noon;
    public Color _lightDay = Color.White, _lightNight = new(0, 0.5f, 1);
    public Color _colAmbientDay = new(0.5f, 0.5f, 0.5f), _colAmbientNight = new(0.2f, 0.3f, 0.5f);
    public Color _camColorDay = new(0.72f, 0.87f, 0.9f), _camColorNight = new(0.195f, 0.312f, 0.663f);
    public Widget?[] _cloudSprites = [];
    public Color _cloudColorDay = Color.White, _cloudColorNight = new(0.31f, 0.39f, 0.66f);

    /// <summary>The painted sky and sea, which hide the camera's background and take no light.</summary>
    public Widget? Backdrop;
    private Color hazeByDay;

    public float DayTime
    {
        get => _sTime;
        set => SetSunTime(value);
    }

    /// <summary>It is full day from 8 to 16 o'clock, and darkest at midnight.</summary>
    public void SetSunTime(float hour)
    {
        _sTime = hour;
        float turns = (hour - Noon) / HoursADay;
        float towardsMidnight = 2 * Math.Abs(turns - MathF.Round(turns));
        float night = Math.Max(towardsMidnight * 1.5f - 0.5f, 0);

        _sunTransform?.WorldAngles = new(0, 360 * turns, 0);
        _SunLight?.Color = Color.Lerp(_lightDay, _lightNight, night);
        _SunLight?.Ambient = Color.Lerp(_colAmbientDay, _colAmbientNight, night);
        foreach (var cloud in _cloudSprites)
            cloud?.Color = Color.Lerp(_cloudColorDay, _cloudColorNight, night);

        var background = Color.Lerp(_camColorDay, _camColorNight, night);
        _mainCamera?.Background = background;

        // Backdrop and haze have the day's colours already, so they take only what the background has lost since.
        var tint = new Color(background.R / _camColorDay.R, background.G / _camColorDay.G, background.B / _camColorDay.B);
        Backdrop?.Color = tint;
        _SunLight?.Haze = hazeByDay * tint;
    }

    public void SetOption() => ShadowOnOff(BrambelSystem.Instance.graphicQuality != GraphicQuality.Low);

    public void ShadowOnOff(bool on)
    {
        _mShadowOnOff = on;
        _SunLight?.Shadows = on;
    }

    protected override void OnCreate()
    {
        _SunLight ??= Node.GetBelow<Sun>();
        _sunTransform ??= Node.Find("LightTransform");
        _mainCamera ??= SceneWorld.Painter.MainCamera;
        hazeByDay = _SunLight?.Haze ?? Color.White;
        SetOption();
    }
}
