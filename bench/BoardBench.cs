using System.Reflection;
using System.Text;
using BenchmarkDotNet.Attributes;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Puzzle.Grid;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Puzzle.Pieces;
using Brambello.Game.Tables;

namespace Brambello.Bench;

/// <summary>What a full board of 9 x 9 asks itself after every move, with the game's own rules and six colours.</summary>
[InProcess, MemoryDiagnoser]
public class BoardBench
{
    private PuzzleBoard board = null!;

    [GlobalSetup]
    public void Fill()
    {
        new Run().Enter();
        Run.Set<RandomSource>(new(7));
        Run.Set<PuzzleServices>(new BarePieces());
        var level = new Level { id = 1, width = 9, height = 9 };
        for (var color = BlockColor.Blue; color <= BlockColor.Yellow; color++)
            level.availableColors.Add(color);
        level.tileLayers[TileLayer.Center] = [.. Enumerable.Range(0, 81).Select(static i => new ColorTile { x = i % 9, y = i / 9, color = BlockColor.Random })];
        Run.Of<TextAssets>().FromArchives = path =>
            path == "levels/1.json" ? Encoding.UTF8.GetBytes(LevelFile.Records.Write(level)) : ContentFiles.Read(path);
        foreach (object? _ in GameTableManager.Instance.LoadPuzzleTable())
        {
        }

        var node = new SceneWorld().AddRoot("board");
        node.AddChild("pieces").Add<TilePools>();
        board = node.Add<PuzzleBoard>();
        board.Initialize(DispatchProxy.Create<IPuzzleStage, NoStage>());
        if (!board.LoadLevel(1))
            throw new InvalidOperationException("There is no board.");
        Console.WriteLine($"{board.CurrentSuggest!.PossibleColorSwaps.Count} possible moves");
    }

    [Benchmark]
    public void FindMoves() => board.CurrentSuggest!.OnDetectPossibleSwaps();

    [Benchmark]
    public int FindMatches() => board.DetectMatchesFromLevel().Count;

    private sealed class BarePieces : PuzzleServices
    {
        public override Node CreatePiece(string resource, Node parent)
        {
            var piece = parent.AddChild(resource);
            piece.Add<ColorBlock>();
            return piece;
        }
    }

    /// <summary>A stage that does nothing: each of its members returns the default value.</summary>
    public class NoStage : DispatchProxy
    {
        protected override object? Invoke(MethodInfo? method, object?[]? arguments) =>
            method!.ReturnType is { IsValueType: true } type && type != typeof(void) ? Activator.CreateInstance(type) : null;
    }
}
