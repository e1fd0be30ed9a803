using Brambello.Game.Puzzle.Pieces.Obstacles;

namespace Brambello.Game.Puzzle.Pieces.Specials;

/// <summary>Finds out whether two pieces do something together when one is dragged onto the other.</summary>
public sealed class ComboDetector
{
    /// <summary>Returns the combo of two pieces, null when they are none.</summary>
    public Combo? GetCombo(Tile target, Tile dragged)
    {
        if (target.HasFlag(TileFlags.Exploding) || dragged.HasFlag(TileFlags.Exploding))
            return null;
        if (Find<SpecialBomb, ColorBlock>() is var (bomb, block))
            return new SpecialBombWithColorCombo(target, dragged, bomb, block);
        if (Find<RainbowBomb, ColorBlock>() is var (rainbow, color))
            return new RainbowBombWithColorCombo(target, dragged, rainbow, color);
        if (Find<RainbowBomb, SpecialBomb>() is var (changer, kind) && changer.IsExistSpawpingBlocks())
            return new RainbowBombWithSpecialBombCombo(target, dragged, changer, kind);
        if (Find<SpecialBlock, SpecialBlock>() is not null && target.IsMatchable() && dragged.IsMatchable())
            return new SpecialBombCrossMatchCombo(target, dragged);
        if (Find<SpecialBomb, ObstacleBlock>() is var (mover, obstacle) && obstacle.IsMoveable())
            return new SpecialBombWithObstacleCombo(target, dragged, mover);

        return null;

        (A, B)? Find<A, B>() where A : Tile where B : Tile =>
            target is A a && dragged is B b ? (a, b) : dragged is A c && target is B d ? (c, d) : null;
    }
}
