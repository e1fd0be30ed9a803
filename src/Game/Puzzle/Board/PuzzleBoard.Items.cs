using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Board;

/// <summary>Items: which pieces they can be aimed at.</summary>
public sealed partial class PuzzleBoard
{
    private const float HintAfterItem = 1;

    /// <summary>Handles touches while an item is aimed. It runs every frame in place of <see cref="HandleInput"/>.</summary>
    public void HandleBoosterInput(ISkillCastingInput? castingInput)
    {
        if (castingInput is null || FindPointer() is not { WentUp: true } || GetTouchGridTile(SceneWorld.Input.Position) is null)
            return;
        castingInput.OnInput(GetBoosterTouchTile());
        selectedTileObject = default;
    }

    public Tile? GetBoosterTouchTile() => GetTouchGridTile(SceneWorld.Input.Position) is var (x, y) ? GetTopLayerTileForBooster(x, y) : null;

    public Tile? GetTopLayerTileForBooster(int x, int y) => CurrentPuzzleGrid?.GetTopLayerTileForBooster(x, y);

    /// <summary>Begins or ends the aiming of an item.</summary>
    public void OnBoosterInputMode(bool enable, ISkillCastingInput? castingInput = null)
    {
        if (!enable)
            SetBoosterHighlightAllTile(false);
        else if (castingInput is not null)
        {
            BosterHighlight(castingInput);
            CurrentSuggest?.StopSuggestedMatch();
            PuzzleServices.Instance.ShowIdle();
        }
    }

    /// <summary>Stops the hint when an item begins to act, and starts it again afterwards.</summary>
    public void OnBoosterActionMode(bool enable)
    {
        if (enable)
            CurrentSuggest?.StopSuggestedMatch();
        else
            CurrentSuggest?.StartSuggestedMatch(HintAfterItem);
    }

    /// <summary>Raises all that the item can be aimed at above the cover of the screen.</summary>
    public void BosterHighlight(ISkillCastingInput castingInput)
    {
        if (CurrentLevel is not { } level)
            return;

        for (int y = 0; y < level.height; y++)
            for (int x = 0; x < level.width; x++)
            {
                if (castingInput.InputAvaliave(GetTopLayerTileForBooster(x, y)))
                    BoosterHighlightTiles(isHighlight: true, x, y);
                if (!castingInput.IsPartitionHighlight())
                    continue;

                foreach (var side in PuzzleTileGrid.PartitionLayerTypes)
                    if (GetTile(side, x, y).GetAvailableTile()?.HasFlag(TileFlags.Destructable) == true)
                        BoosterHighlightPartionTiles(side, isHighlight: true, x, y);
            }
    }

    private void BoosterHighlightPartionTiles(TileLayer side, bool isHighlight, int x, int y) =>
        GetTile(side, x, y).GetAvailableTile()?.SetBoosterHighlight(isHighlight);

    public void BoosterHighlightTiles(bool isHighlight, int x, int y)
    {
        for (var layer = TileLayer.Lower; layer <= TileLayer.Upper; layer++)
            GetTile(layer, x, y).GetAvailableTile()?.SetBoosterHighlight(isHighlight);
    }

    public void SetBoosterHighlightAllTile(bool isHighlight)
    {
        foreach (var layer in PuzzleTileGrid.AllLayerTypes)
            foreach (var tile in GetLayer(layer) ?? [])
                tile.GetAvailableTile()?.SetBoosterHighlight(isHighlight);
    }
}
