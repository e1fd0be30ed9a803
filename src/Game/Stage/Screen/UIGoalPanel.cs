using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Stage.Screen;

/// <summary>Lies over the board. Collected blocks fly across it to their goals.</summary>
public sealed class UIGoalPanel : Component
{
    private const string IconTemplate = "puzzle_goal_element";
    private const int PoolSize = 5;

    /// <summary>Keeps the icons, which also fly below it.</summary>
    public ObjectPool? mObjectPool;

    /// <summary>Prepares the panel for a stage, without any icon in the air.</summary>
    public void Initialize()
    {
        if (mObjectPool is not { } pool)
            return;

        if (pool.InvalidPoolTemplate() && SceneWorld.Templates.Find(IconTemplate) is { } template)
            pool.Initialize(PoolSize, parent => SceneWorld.Builder.Build(template, parent));
        pool.Reset();
    }

    /// <summary>Lets the piece's icon fly to the goal that asks for it; false when none does.</summary>
    public bool AttachGoalElement(Tile? tile)
    {
        if (tile.Gone() || tile.Board.CurrentGameState is not { } state || !state.TryGoalCollectable(tile, out var goal))
            return false;
        if (tile.Board.CurrentPuzzleScreen?.GetGoalElement(goal!.collect) is not UIGoalElement element)
            return false;
        if (GetIcon(tile) is not { } icon)
            return false;

        icon.Move(ToPanel(element.GetGoalPosition()), () =>
        {
            SoundManager.Instance.PlaySound(StageSounds.GoalIcon);
            icon.Node.ReturnOrDestroy();
        });
        return true;
    }

    /// <summary>Lets the piece's icon fly to another piece, after a delay in seconds.</summary>
    public bool AttachGoalElementForBlockTarget(Tile? tile, IGoalMissionTile? goalMissionTile, bool isLastCollect, float delay)
    {
        if (tile.Gone() || goalMissionTile is null || GetIcon(tile) is not { } icon)
            return false;

        icon.MoveForBlockTarget(ToPanel(goalMissionTile.GetGoalPosition()), delay, () => goalMissionTile.OnCompleteGoalMovement(isLastCollect));
        return true;
    }

    private UIGoalMovement? GetIcon(Tile tile)
    {
        if (mObjectPool?.GetObject() is not { } icon)
            return null;

        icon.GetBelow<AtlasSprite>().SetSprite(Path.GetFileNameWithoutExtension(tile.TileData.icon), snap: true);
        icon.LocalPosition = ToPanel(tile.Node.Position);
        return icon.GetOrAdd<UIGoalMovement>();
    }

    private Vector3 ToPanel(Vector3 world) => mObjectPool!.Node.ToLocal(world) with { Z = 0 };
}
