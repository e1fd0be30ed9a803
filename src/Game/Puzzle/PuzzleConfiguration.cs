using System.Text.Json.Serialization;
using Brambello.Engine.Hosting;
using Brambello.Engine.Tweens;
using Brambello.Game.Core;
using Brambello.Game.Core.Json;

namespace Brambello.Game.Puzzle;

/// <summary>How dragged pieces move. The stage loads it once; without a file the board plays with these values.</summary>
public sealed class PuzzleConfiguration
{
    private const string Asset = "puzzle_conf";
    private const float Shortest = 0.01f, Longest = 10;

    private static readonly JsonRecords Records = new("", typeof(PuzzleConfiguration));

    /// <summary>Seconds to the other cell, and back when the move is refused.</summary>
    public float mEaseInBlockDragMovementTime = 0.16f, mEaseOutBlockDragMovementTime = 0.12f;

    /// <summary>Curves as <see cref="Curve.TryParse"/> reads them.</summary>
    public string mEaseInBlockDragMovementCurve = "sineInOut", mEaseOutBlockDragMovementCurve = "sineOut";

    public string mEaseTrainBlockSpeedMovementCurve = "linear";

    public static PuzzleConfiguration Instance => Run.Of<PuzzleConfiguration>();

    [JsonIgnore] public Curve EaseInBlockDragMovement { get; private set; } = Curve.SineInOut;
    [JsonIgnore] public Curve EaseOutBlockDragMovement { get; private set; } = Curve.SineOut;

    /// <summary>The speed of trains on their way. So far they keep to one speed.</summary>
    [JsonIgnore] public Curve EaseTrainBlockMovement { get; private set; } = Curve.Linear;

    public float EaseInBlockDragMovementTime => mEaseInBlockDragMovementTime;
    public float EaseOutBlockDragMovementTime => mEaseOutBlockDragMovementTime;

    public static void Load()
    {
        var read = FileUtils.LoadJsonResource<PuzzleConfiguration>(Asset, Records) ?? new();
        read.Initialize();
        Run.Set(read);
    }

    /// <summary>Takes over how dragged pieces move; trains go on as they did.</summary>
    public void Copy(PuzzleConfiguration other)
    {
        (mEaseInBlockDragMovementTime, mEaseInBlockDragMovementCurve) = (other.mEaseInBlockDragMovementTime, other.mEaseInBlockDragMovementCurve);
        (mEaseOutBlockDragMovementTime, mEaseOutBlockDragMovementCurve) = (other.mEaseOutBlockDragMovementTime, other.mEaseOutBlockDragMovementCurve);
        Initialize();
    }

    private void Initialize()
    {
        mEaseInBlockDragMovementTime = Math.Clamp(mEaseInBlockDragMovementTime, Shortest, Longest);
        mEaseOutBlockDragMovementTime = Math.Clamp(mEaseOutBlockDragMovementTime, Shortest, Longest);
        if (Curve.TryParse(mEaseInBlockDragMovementCurve, out var there))
            EaseInBlockDragMovement = there;
        if (Curve.TryParse(mEaseOutBlockDragMovementCurve, out var back))
            EaseOutBlockDragMovement = back;
        if (Curve.TryParse(mEaseTrainBlockSpeedMovementCurve, out var train))
            EaseTrainBlockMovement = train;
    }
}
