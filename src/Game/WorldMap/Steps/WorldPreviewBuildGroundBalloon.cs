using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.WorldMap.Steps;

/// <summary>Floats over the clouds of the ground that opens next.</summary>
public sealed class WorldPreviewBuildGroundBalloon : Component
{
    public Widget? mImage;

    public WorldGroundTable mTable { get; private set; }

    public void SetGroundInfo(WorldGroundTable table)
    {
        mTable = table;
        Node.Position = table.camPosition;
    }
}
