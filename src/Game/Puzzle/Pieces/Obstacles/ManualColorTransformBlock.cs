using Brambello.Engine.Scenes;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;

namespace Brambello.Game.Puzzle.Pieces.Obstacles;

/// <summary>
/// Takes the colour of the first match beside it, and breaks by the next one of that colour. Lines, bombs and items see it only once that colour is dry.
/// The colours that it can take are rows of its family, each damaged by matches of its own colour.
/// </summary>
public sealed class ManualColorTransformBlock : ObstacleBlock
{
    /// <summary>The colour of the match that has hit it since the board last settled.</summary>
    private BlockColor mHitColor = BlockColor.None;

    private ColorVariants? mColorTable;

    /// <summary>Shown while the next match would paint over its colour, as happens after a shield took the hit.</summary>
    public Node? wetPaint;

    /// <summary>The colour that it has taken, Random until then.</summary>
    public BlockColor NearMatchColor { get; private set; } = BlockColor.None;

    private bool HasColor => NearMatchColor is not (BlockColor.Random or BlockColor.None);

    private BlockColorData? Variant => mColorTable?[NearMatchColor];

    public override bool IsGeneralExplode() => base.IsGeneralExplode() && HasColor && CurrentTransStep == 2;

    public bool IsMissileBombTarget() => IsGeneralExplode();

    protected override void EnterService()
    {
        base.EnterService();
        if (mColorTable is null)
            InitColorTable();
        mHitColor = BlockColor.None;
        SetNearMatchColor(BlockColor.Random);
        Listen(Board.GetEvent<LevelRearrangePostEvent>(), OnLevelWasRearranged);
    }

    public override void CreateCache() => mTileCache = Filled(new ManualColorTransformBlockCache());

    public override void CreateFromCache(PuzzleBoard board, TileCache cache)
    {
        base.CreateFromCache(board, cache);
        if (cache is ManualColorTransformBlockCache saved)
            SetNearMatchColor(saved.nearMatchColor);
    }

    /// <summary>Remembers the colour when it returns true.</summary>
    public override bool IsMatchExplode(BlockColor color)
    {
        if (mHitColor != BlockColor.None || color is BlockColor.Random or BlockColor.None || IsExistUpperTile(true))
            return false;

        bool isHit = CurrentTransStep switch
        {
            1 => Board.IsAvailableColor(color),
            2 => color == NearMatchColor,
            _ => false,
        };
        if (isHit)
            mHitColor = color;
        return isHit;
    }

    public override int CalcExplodeDamage(int hitCount, bool isBooster)
    {
        if (CurrentTransStep == 2)
            return NearMatchColor == mHitColor || isBooster || IsGeneralExplode() ? base.CalcExplodeDamage(hitCount, isBooster) : 0;
        if (CurrentTransStep != 1 || mHitColor == BlockColor.None)
            return 0;

        SetNearMatchColor(mHitColor);
        mHitColor = BlockColor.None;
        base.CalcExplodeDamage(hitCount, isBooster);
        ShowWetPaint();
        return 0;
    }

    public override int GetTransitionFX(int step) => Variant?.blockData.GetTransitionFX(step) ?? base.GetTransitionFX(step);

    public override void ShowExplosionFx()
    {
        if (!HasColor || HasFlag(TileFlags.ExplodePlayEffect) || Variant is not { } variant)
            return;
        PlayEffect(variant.blockData.GetExplodeFX(ExplodeStep.Explosion));
        AddFlag(TileFlags.ExplodePlayEffect);
    }

    private void InitColorTable()
    {
        mColorTable = new(this, BlockColor.Random, color => GameTableManager.Instance.GetObstacleBlockDataByNearExplodeMatchColor(color, BaseID));
        Animator = mColorTable.Animator ?? Animator;
    }

    private void SetNearMatchColor(BlockColor changeColor)
    {
        NearMatchColor = changeColor;
        mColorTable?.Show(changeColor);
        ShowWetPaint();
    }

    private void ShowWetPaint() => wetPaint?.Active = HasColor && CurrentTransStep == 1;

    private void OnLevelWasRearranged(bool isPerformMove) => mHitColor = BlockColor.None;
}

public sealed class ManualColorTransformBlockCache : ObstacleTileCache
{
    public BlockColor nearMatchColor = BlockColor.None;

    public override void Update(Tile tile)
    {
        base.Update(tile);
        if (tile is ManualColorTransformBlock block)
            nearMatchColor = block.NearMatchColor;
    }
}
