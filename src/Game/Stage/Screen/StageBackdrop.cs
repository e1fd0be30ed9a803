using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Stage.Screen;

/// <summary>The landscape behind the board: that of the theme which the stage helps to build.</summary>
public sealed class StageBackdrop : Component
{
    private const int StagesOfATheme = 30;

    private static readonly string[] Landscapes = ["stage", "savannah", "jungle", "ice", "dinosaurs"];

    public AtlasSprite? mSky, mGround;

    /// <param name="number">The stage as players count it, from 1.</param>
    public void Show(int number)
    {
        string landscape = Landscapes[Math.Max(0, number - 1) / StagesOfATheme % Landscapes.Length];
        mSky.SetSprite($"sky_{landscape}");
        mGround.SetSprite($"background_{landscape}");
    }
}
