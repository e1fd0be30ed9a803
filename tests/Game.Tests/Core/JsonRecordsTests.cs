using System.Text.Json;
using System.Text.Json.Serialization;
using Brambello.Game.Core.Json;

namespace Brambello.Game.Tests.Core;

public class JsonRecordsTests
{
    private enum Layer { Low, Center }

    [Flags]
    private enum Sides { None = 0, Left = 1, Right = 2 }

    private class Cell
    {
        public int x = 0;
        public long stamp = 7;
        public Cell? next;
    }

    private sealed class Painted : Cell
    {
        public Sides sides;
        public float weight;
    }

    private abstract class Goal;

    private sealed class Score : Goal
    {
        public int score = 5;
    }

    private sealed class Board
    {
        public string name = "new";
        public bool open = true;
        public Dictionary<Layer, List<Cell?>> layers = [];
        public Dictionary<int, List<int>> groups = [];
        public List<Goal> goals = [];
        public int[]? row = null;

        [JsonIgnore]
        public int runtime = 1;

        [JsonInclude]
        private int kept = 2;

        public int Automatic { get; private set; } = 3;

        public int Computed => kept + Automatic;
    }

    private sealed class Stranger : Goal;

    private static readonly JsonRecords Records = new("Game", typeof(Board), typeof(Cell), typeof(Painted), typeof(Goal), typeof(Score));

    private static Board Read(string json) => Records.Read<Board>(json)!;

    [Fact]
    public void Missing_members_keep_their_value_and_unknown_ones_are_ignored()
    {
        var board = Read("""{"kept": 10, "Automatic": 20, "runtime": 9, "Computed": 9, "Name": "other case", "more": {"$type": "no matter"}}""");
        Assert.Equal((30, 1, "new", true), (board.Computed, board.runtime, board.name, board.open));
        Assert.Empty(board.layers);
    }

    [Fact]
    public void Tags_name_the_class_and_references_share_one_object()
    {
        var cells = Read("""
            {"layers": {"$version": "1",
            "Center": [{"weight": 1.5, "sides": "Left, Right", "$type": "Game.Painted", "$id": "0"}, {"$ref": "0"}, null, {"x": 4}]}}
            """).layers[Layer.Center];
        var painted = Assert.IsType<Painted>(cells[0]);
        Assert.Equal((1.5f, Sides.Left | Sides.Right), (painted.weight, painted.sides));
        Assert.Same(painted, cells[1]);
        Assert.Null(cells[2]);
        Assert.Equal(typeof(Cell), cells[3]!.GetType());
    }

    [Fact]
    public void Maps_are_lists_of_pairs_too()
    {
        var board = Read("""{"groups": [{"Key": 1, "Value": [3, 4]}], "layers": [{"Key": 1, "Value": {"$id": "5", "$content": []}}], "row": [1, 2.0]}""");
        Assert.Equal([3, 4], board.groups[1]);
        Assert.Empty(board.layers[Layer.Center]);
        Assert.Equal([1, 2], board.row!);
    }

    [Theory]
    [InlineData("""{"groups": {"1": [3, 4]}}""")]
    [InlineData("""{"goals": [{"score": 1}]}""")]
    [InlineData("""{"goals": [{"$type": "Game.Unknown"}]}""")]
    [InlineData("""{"goals": [{"$type": "Game.Stranger"}]}""")]
    [InlineData("""{"goals": [{"$type": "System.IO.FileInfo"}]}""")]
    [InlineData("""{"goals": [{"$type": "Game.Cell"}]}""")]
    [InlineData("""{"goals": [{"$type": 3}]}""")]
    [InlineData("""{"goals": [{"$ref": "0"}]}""")]
    [InlineData("""{"layers": {"Center": [{"$type": "Game.Painted", "sides": "Up"}]}}""")]
    [InlineData("""{"layers": {"1": []}}""")]
    [InlineData("""{"layers": {"Center": [{"x": "1"}]}}""")]
    [InlineData("""{"layers": {"Center": [{"x": 3000000000}]}}""")]
    [InlineData("""{"layers": {"Center": [{"x": null}]}}""")]
    [InlineData("""{"open": 1}""")]
    [InlineData("""{"name": "cut""")]
    [InlineData("[]")]
    public void Whatever_does_not_fit_is_an_error(string json) => Assert.ThrowsAny<JsonException>(() => Read(json));

    [Fact]
    public void A_written_graph_reads_back()
    {
        var cell = new Painted { weight = 2, sides = Sides.Left | Sides.Right };
        cell.next = cell;
        var shared = new List<int> { 8 };
        var board = new Board
        {
            name = "별",
            layers = { [Layer.Center] = [cell, null, new Cell()] },
            groups = { [1] = shared, [2] = shared },
            goals = { new Score() },
        };

        string json = Records.Write(board);
        Assert.Contains("\n    \"goals\": [\n        {\n            \"$type\": \"Game.Score\",\n            \"score\": 5\n        }\n    ]", json);
        Assert.Contains("\"weight\": 2.0", json);
        Assert.DoesNotContain(json, c => c > 127);

        var back = Read(json);
        Assert.Equal("별", back.name);
        Assert.Same(back.layers[Layer.Center][0], back.layers[Layer.Center][0]!.next);
        Assert.Same(back.groups[1], back.groups[2]);
        Assert.Equal(json, Records.Write(back));
    }
}
