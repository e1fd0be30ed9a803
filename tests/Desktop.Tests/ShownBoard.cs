using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Core.Pools;
using Brambello.Game.Puzzle;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Puzzle;

namespace Brambello.Desktop.Tests;

/// <summary>
/// A board with the game's own pieces in a real window. It is played like the boards of the other tests, and <see cref="Shoot"/> takes
/// its picture, which lands in artifacts/pictures. To be made and used on the main thread.
/// </summary>
internal sealed class ShownBoard : BoardTest
{
    private readonly GameWindow window;
    private readonly string name;
    private int shots;

    /// <param name="rows">Rows of letters.</param>
    public ShownBoard(string name, string rows)
    {
        this.name = name;
        window = new(World, name);
        UseContent();
        var camera = World.Find<Camera>()!;
        camera.Background = new(0.45f, 0.75f, 0.95f);
        camera.Node.Add<PuzzleCamera>();
        Brambello.Engine.Hosting.Run.Set<PuzzleServices>(new Seen(World.AddRoot("effects")));
        Play(Read(rows).Refill(BlockColor.Red, BlockColor.Green, BlockColor.Blue, BlockColor.Yellow, BlockColor.Purple, BlockColor.Orange));
        Seconds(1.5);
        Settle();
    }

    public int Score => Stage.CurrentScore.score;

    public override void Dispose()
    {
        window.Dispose();
        base.Dispose();
    }

    /// <summary>Plays on for a time, then takes a picture.</summary>
    public void Shoot(double after)
    {
        Seconds(after);
        window.Save(Path.Combine(AppContext.BaseDirectory, "../../../pictures", name, $"{++shots:00}.png"));
    }

    public new void Tap(int x, int y) => base.Tap(x, y);

    public new void Drag(int fromX, int fromY, int toX, int toY) => base.Drag(fromX, fromY, toX, toY);

    public new void Settle(double atMost = 30) => base.Settle(atMost);

    /// <summary>Shows the effects of the effect table.</summary>
    private sealed class Seen(Node root) : PuzzleServices
    {
        public override Node? CreateEffect(int effect, Node? parent = null, Vector3? localPosition = null)
        {
            var row = GameTableManager.GetNullableData<EffectTable>(effect) ?? throw new KeyNotFoundException($"There is no effect {effect}.");
            var made = root.World.Builder.Build(Path.GetFileNameWithoutExtension(row.fxResource), parent ?? root)
                ?? throw new KeyNotFoundException($"There is no template {row.fxResource}.");
            if (localPosition is { } place) made.LocalPosition = place;
            if (row.lifeTime > 0) made.GetOrAdd<AutoKillPooled>().Restart(row.lifeTime);
            return made;
        }
    }
}
