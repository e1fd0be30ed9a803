using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Game.Puzzle.Pieces;

namespace Brambello.Game.Puzzle;

/// <summary>The elements of the board's templates.</summary>
public static class PuzzleElements
{
    /// <summary>Units from cell to cell; a sprite of a piece is as wide.</summary>
    public const float CellSize = 110.5f;

    private const string Animator = "piece";

    public static void AddTo(TemplateBuilder builder)
    {
        builder.SetElement("piece", Piece);
        builder.SetElement("cell", static b => Touchable(b, Layers.PuzzleTile));
    }

    /// <summary>
    /// A piece of the board; its class stands inside as a component. <c>image</c> gives it a body that plays <c>animator</c>, "piece" unless
    /// it names another. Every piece can show a number; on a <c>large</c> one, of 2 x 2 cells, it is larger too.
    /// </summary>
    private static void Piece(ElementBuild b)
    {
        Touchable(b, Layers.PuzzleBlock);
        b.Node.Tag = "Tile";
        string animator = b.Take("animator") ?? Animator;
        if (b.Take("image") is { } image)
            b.AddChild("sprite", ("name", "body"), ("image", image), ("animator", animator), ("order", b.Take("order"))).Add<TileKeyEvent>();
        AddCount(b.Node.AddChild("count"), b.Flag("large"));
    }

    private static void AddCount(Node node, bool large)
    {
        node.LocalPosition = large ? new(66, -64, 0) : new(28, -26, 0);
        var text = node.Add<TextRenderer>();
        text.FontSize = large ? 64 : 56;
        text.Outline = 6;
        text.OutlineColor = new Color(0.35f, 0.18f, 0.07f);
        node.Add<TileTextRenderer>();
    }

    private static void Touchable(ElementBuild b, int layer)
    {
        b.Node.Layer = layer;
        b.Node.Add<TouchArea>().Size = new(CellSize);
    }
}
