using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;

namespace Brambello.Game.Tools.Developer;

/// <summary>Moves its object over the ground by the keys W, A, S and D, as seen from that object.</summary>
public sealed class WASDMovement : Component
{
    /// <summary>Units for each frame, however long it lasts.</summary>
    public float speed = 1;

    protected override void OnFrame()
    {
        var wanted = new Vector3(Axis(Key.D, Key.A), 0, Axis(Key.W, Key.S));
        var way = Vector3.Transform(wanted, Node.Rotation) with { Y = 0 };
        if (way.LengthSquared() > 1e-10f)
            Node.Position += Vector3.Normalize(way) * speed;
    }

    private int Axis(Key more, Key less) => (SceneWorld.Input.Held(more) ? 1 : 0) - (SceneWorld.Input.Held(less) ? 1 : 0);
}
