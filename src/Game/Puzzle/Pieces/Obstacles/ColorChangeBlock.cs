using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>A colour block that changes to another of the level's colours after every move.</summary>
public sealed class ColorChangeBlock : ColorBlock
{
    private const double ChangeTime = 0.2;

    private ColorVariants? mColorTable;

    private BlockColorData? Variant => mColorTable?[color];

    public override int MatchBlockID => Variant?.blockData.index ?? BlockID;

    protected override void EnterService()
    {
        base.EnterService();
        if (mColorTable is null)
            InitColorTable();
        SetColor(TileData.color is BlockColor.Random or BlockColor.None ? GetNextColor(BlockColor.None) : TileData.color);
        Listen(Board.GetEvent<LevelRearrangePostEvent>(), OnLevelPostRearranged);
    }

    public override void CreateCache() => mTileCache = Filled(new ColorChangeTileCache());

    public override void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        base.CreateFromCache(board, cache);
        if (cache is ColorChangeTileCache saved)
            SetColor(saved.color);
    }

    /// <summary>Counts twice for the goals: by its own row, and by that of the colour that it shows.</summary>
    public override void UpdateGameState(GameState state)
    {
        base.UpdateGameState(state);
        if (Variant is { } variant)
            state.GoalCollectCount(variant.blockData.index, variant.blockData.baseID);
    }

    public override void ShowExplosionFx()
    {
        if (HasFlag(TileFlags.ExplodePlayEffect) || Variant is not { } variant)
            return;
        PlayEffect(variant.blockData.GetExplodeFX(ExplodeStep.Explosion));
        AddFlag(TileFlags.ExplodePlayEffect);
    }

    public override void ShowDestroyedFx()
    {
        if (Variant is { } variant)
            PlayEffect(variant.blockData.destroyFX);
    }

    /// <summary>Returns a random other colour of the level, blue when there is none.</summary>
    public BlockColor GetNextColor(BlockColor currentColor) =>
        Board.CurrentLevel?.availableColors.GetRandomWithoutItem(currentColor) ?? BlockColor.Blue;

    public void SetColor(BlockColor changeColor)
    {
        color = changeColor;
        mColorTable?.Show(changeColor);
    }

    private void InitColorTable()
    {
        mColorTable = new(this, BlockColor.Black, GameTableManager.Instance.GetBlockDataByColor);
        Animator = mColorTable.Animator ?? Animator;
    }

    private void OnLevelPostRearranged(bool isPerformMove)
    {
        if (!isPerformMove)
            return;

        Board.ReserveApplyGravity();
        PlayEffect(BoardEffects.ColorChangeFx);
        Board.HoldFor(this, ChangeTime, OnColorChangeComplete);
    }

    private void OnColorChangeComplete()
    {
        if (Sprite.Alive() is { } shown)
            shown.Node.Active = true;
        SetColor(GetNextColor(color));
    }
}

public sealed class ColorChangeTileCache : TileCache
{
    public BlockColor color;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is ColorChangeBlock block)
            color = block.color;
    }
}
