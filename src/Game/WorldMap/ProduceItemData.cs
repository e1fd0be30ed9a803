using System.Numerics;

namespace Brambello.Game.WorldMap;

/// <summary>Something that an animal made and that lies in the world.</summary>
public struct ProduceItemData
{
    public Vector3 pos;
    public int actorIndex;
}
