using Brambello.Engine.Templates;
using Brambello.Game.Assets;
using Brambello.Game.State.Records;
using Brambello.Game.WorldMap.Animals;

namespace Brambello.Game.WorldMap;

/// <summary>Hidden drops and blank records for them, made with the theme, so that an animal's dropping allocates nothing.</summary>
public sealed class SpareDrops
{
    private const string DropTemplate = "effects/prefabs/maps/VFX_drop.prefab";

    private readonly Stack<ActorProduce> drops = [];
    private readonly Stack<ProduceItemData> records = [];

    /// <summary>There is one record more than drops, as the newest is filled in before the oldest makes room.</summary>
    public void Reserve(int count)
    {
        while (records.Count <= count)
            records.Push(new());
        while (drops.Count < count && Create() is { } drop)
            Return(drop);
    }

    public ProduceItemData TakeRecord() => records.TryPop(out var record) ? record : new();

    /// <summary>Null when there is no template.</summary>
    public ActorProduce? TakeDrop()
    {
        var drop = drops.TryPop(out var spare) ? spare : Create();
        drop?.Node.Active = true;
        return drop;
    }

    public void Return(ProduceItemData record) => records.Push(record);

    public void Return(ActorProduce drop)
    {
        drop.Node.Active = false;
        drops.Push(drop);
    }

    public void Clear()
    {
        while (drops.TryPop(out var drop))
            drop.Clear();
    }

    private static ActorProduce? Create() => WorldScene.Create<ActorProduce>(ResourcesManager.Load<Template>(DropTemplate, bundle: true), WorldScene.Produces);
}
