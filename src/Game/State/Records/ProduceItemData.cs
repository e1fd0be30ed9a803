using System.Numerics;
using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Records;

/// <summary>Something that an animal made and that lies in the world. Two that are alike are still two.</summary>
public sealed class ProduceItemData : IPacked
{
    public Vector3 pos;
    public int actorIndex;

    public void Pack(ref Packer p)
    {
        p.Value(ref pos);
        p.Value(ref actorIndex);
    }
}
