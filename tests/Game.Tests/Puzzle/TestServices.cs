/*
 * Stands between a board under test and the rest of the game: it builds the nodes that the board
 * asks for and writes down what else it requests. CreatePiece finds a block's row by its template
 * name and ClassOf picks the component class, so a block must be in the TestBlocks before a board
 * asks for it. The lists grow in the order of the calls and aren't emptied here. The settable
 * properties are the answers that the board gets about defeats, events and a resumed stage.
 */
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Touch;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Puzzle.Pieces.Obstacles;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Puzzle;

/// <summary>
/// Makes pieces without sprites of their own, one cell large, with the class that their row asks for. Sounds, effects and quests are recorded.
/// </summary>
public sealed class TestServices(TestBlocks blocks) : PuzzleServices
{
    public const int Cell = 110;

    /// <summary>
    /// Shared by the pieces; its painter does nothing, so no image is needed.
    /// </summary>
    private static readonly Sprite picture = new("cell", new("cell", Cell, Cell, static _ => { }), 0, 0, Cell, Cell);
    private static readonly ComponentClasses classes = new(typeof(Tile).Assembly);

    /// <summary>Classes for templates whose rows don't tell them, as those of bosses.</summary>
    public Dictionary<string, Type> Classes { get; } = [];

    public List<int> Sounds { get; } = [];
    public List<int> Effects { get; } = [];

    /// <summary>The parent of effects. Without one none is made.</summary>
    public Node? EffectRoot { get; set; }

    /// <summary>Destroyed blocks that quests would count.</summary>
    public List<int> Counted { get; } = [];

    /// <summary>
    /// Calls in words, such as "Score 30" or "Matches 3", in one list, so that their order among
    /// each other can be checked.
    /// </summary>
    public List<string> Shown { get; } = [];
    /// <summary>
    /// A kind without an entry is answered with 0.
    /// </summary>
    public Dictionary<CollectEvent, int> OpenEvents { get; } = [];
    public int Defeats { get; set; }
    public ResumedStage? Interrupted { get; set; }

    public override int ConsecutiveDefeats => Defeats;
    public override ResumedStage? Resumed => Interrupted;

    public override Node? CreatePiece(string resource, Node parent)
    {
        var node = parent.AddChild(resource);
        bool isPiece = blocks.Rows.Exists(row => row.resource == resource);
        node.Layer = isPiece ? Layers.PuzzleBlock : Layers.PuzzleTile;
        // The back tile gets a touch area too, so a finger can also be found over a cell without a
        // piece.
        if (isPiece || resource == TilePools.backTileResource)
            node.Add<TouchArea>().Size = new(Cell);
        if (!isPiece)
            return node;

        // Rows that share a template also share the class, which comes from the first such row.
        var block = blocks.Rows.Find(row => row.resource == resource);
        node.Tag = "Tile";
        // These blocks get a child renderer for each colour instead of one on the node itself.
        if (block.sub is BlockSubType.ColorChange or BlockSubType.ManualColorTransform)
            AddColours(node, resource);
        else
            node.Add<SpriteRenderer>().Sprite = picture;
        // ClassOf asks Classes first, then its list from the top. The order counts: a colour
        // changer can be of type Normal as well, and must meet its own line before that of plain
        // colours. Classes derived from ColorBlock get the mark too.
        if (node.Add((Component)Activator.CreateInstance(ClassOf(block))!) is ColorBlock colour)
            colour.eventSprite = node.AddChild("mark").Add<SpriteRenderer>();
        return node;
    }

    public override object? PlaySound(int sound)
    {
        Sounds.Add(sound);
        // The number itself serves as the handle, so stopping sound 7 is noted as "StopSound 7".
        return sound;
    }

    public override void StopSound(object? playing) => Shown.Add($"StopSound {playing}");

    public override Node? GetFxInstanceObject(int effect, Node? parent = null, System.Numerics.Vector3? localPosition = null)
    {
        // Noted before the root is checked, so effects can be counted without any nodes for them.
        Effects.Add(effect);
        if (EffectRoot?.AddChild("effect") is not { } shown)
            return null;

        shown.LocalPosition = localPosition ?? default;
        return shown;
    }

    public override void ShowScore(int score, System.Numerics.Vector3 position, string color) => Shown.Add($"Score {score}");

    public override void ShowHits(int count, System.Numerics.Vector3 position) => Shown.Add($"Hits {count}");

    public override void ShowIdle() => Shown.Add("Idle");

    public override void ShowSuggestion() => Shown.Add("Suggestion");

    public override void CountBlock(int block) => Counted.Add(block);

    public override void CountThreeMatches(int count) => Shown.Add($"Matches {count}");

    public override void CountMarked(CollectEvent kind) => Shown.Add($"Marked {kind}");

    public override int OpenEventRow(CollectEvent kind) => OpenEvents.GetValueOrDefault(kind);

    private static void AddColours(Node node, string resource)
    {
        node.AddChild(resource + "_main").Add<SpriteRenderer>().Sprite = picture;
        // Names follow the template, as in "piece_115_blue". The loop runs over the enum's values
        // and takes in Random.
        for (var color = BlockColor.Blue; color <= BlockColor.Random; color++)
            node.AddChild($"{resource}_{color.ToString().ToLowerInvariant()}").Add<SpriteRenderer>().Sprite = picture;
    }

    /// <summary>Returns the class of a block's piece, a plain obstacle for all that aren't listed here.</summary>
    private Type ClassOf(in BlockData block) => Classes.GetValueOrDefault(block.resource) ?? classes.Find(block switch
    {
        { type: BlockType.Rainbow } => "RainbowBomb",
        { type: BlockType.Partition } => "PartitionBlock",
        { type: BlockType.Special, sub: BlockSubType.Missile } => "MissileBomb",
        { type: BlockType.Special } => "SpecialBomb",
        { sub: BlockSubType.ColorChange } => "ColorChangeBlock",
        { type: BlockType.Normal } => "ColorBlock",
        { sub: BlockSubType.VendingMachine } => "VendingBlock",
        { sub: BlockSubType.GeneralTrainHead or BlockSubType.GeneralTrainTail } => "GeneralTrainBlock",
        { sub: BlockSubType.ExpressTrainHead or BlockSubType.ExpressTrainTail } => "ExpressTrainBlock",
        { sub: BlockSubType.TrainRailItem } => "RailItemBlock",
        _ => block.sub + "Block",
    }) ?? typeof(ObstacleBlock);
}
