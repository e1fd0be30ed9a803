/*
 * Keeps the animals and drops that stand in the world: animals by their index, those that others
 * flee from in a second list, and the drops on loan from Spares. CreateActor is the way in for
 * animals, whether a theme is being filled or a new one arrives, and it leaves them hidden until
 * ShowActor. Drops are lent by CreateProduceItem and handed back by RemoveProduceItem.
 * ClearAnimals empties all of these together.
 */
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Assets;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap.Animals;
using Brambello.Game.WorldMap.Steps;

namespace Brambello.Game.WorldMap;

public sealed partial class WorldMapManager
{
    private const float ArrivalPuffSeconds = 2;

    private readonly Dictionary<int, Actor> mActors = [];
    private readonly List<Actor> mThreatUnitList = [];
    private readonly List<ActorProduce> mProduces = [];

    public SpareDrops Spares { get; } = new();

    public Actor? GetActor(int index) => mActors.GetValueOrDefault(index);

    /// <summary>The animals that others flee from.</summary>
    public List<Actor> GetThreatUnitList() => mThreatUnitList;

    /// <summary>The game doesn't use it yet.</summary>
    public List<Actor> GetAllActor() => [.. mActors.OrderBy(static placed => placed.Key).Select(static placed => placed.Value)];

    /// <summary>The game doesn't use it yet.</summary>
    public Actor? GetFollowTargetActor() => Rig?.GetFollowTarget()?.Parent?.Get<Actor>();

    public DebuffNaviType GetDebuffNaviType()
    {
        // Starts from NONE and keeps the more urgent of two needs at each animal, so a world
        // without animals gives NONE.
        var care = DebuffNaviType.NONE;
        foreach (var actor in mActors.Values)
            care = Care.MoreUrgent(care, Care.NeedOf(actor));
        return care;
    }

    /// <summary>The body of the animal that the care button leads to.</summary>
    public Node? GetDebuffTargetPos(DebuffNaviType care) => Care.Neediest(mActors.Values, care)?.GetGraphicObject();

    /// <summary>Places an animal, hidden. Null when it stands there already or has no template.</summary>
    public Actor? CreateActor(int index)
    {
        // Checked before anything is loaded, so a repeated call builds no second body and the Add
        // below can't throw on a duplicate key.
        if (mActors.ContainsKey(index) || !GameTableManager.GetData<ActorTable>(index, out var row))
            return null;
        if (!GameTableManager.GetData<ActorModelsTable>(row.actorModels, out var model))
            return null;

        var template = ResourcesManager.Load<Template>($"characters/{model.template}", bundle: false);
        if (WorldScene.Create<Actor>(template, WorldScene.Animals) is not { } actor)
            return null;

        actor.Node.Active = false;
        // Entered before SetInfo, so GetActor already finds the animal while it is being set up.
        mActors.Add(index, actor);
        actor.SetInfo(row);
        if (row.threatObject == 1)
            mThreatUnitList.Add(actor);
        return actor;
    }

    /// <summary>A new animal arrives in a puff of cloud.</summary>
    public void DirectCreateActor(int index)
    {
        if (CreateActor(index) is not { } actor)
            return;

        actor.ShowActor(true);
        var cloud = GetCloudShowFx(actor.Node.Position);
        // The delay runs on unscaled time, so the puff goes after two seconds even if the game's
        // time is slowed.
        UIUtils.DelayUnScaledTime(ArrivalPuffSeconds, () => RemoveCloudFx(cloud));
    }

    public void ShowActorAllBalloon(bool show)
    {
        foreach (var actor in mActors.Values)
            actor.ShowBalloon(show);
    }

    public void CreateProduceItem(ProduceItemData item)
    {
        // Without a drop to lend nothing appears, but the record stays in the player's state.
        if (Spares.TakeDrop() is not { } drop)
            return;
        mProduces.Add(drop);
        drop.SetInfo(item);
    }

    public void RemoveProduceItem(ActorProduce drop)
    {
        // Only a drop that was still listed goes back, so a second call can't put it among the
        // spares twice and have it lent to two records.
        if (mProduces.Remove(drop))
            Spares.Return(drop);
    }

    /// <summary>Takes away the drop that shows this very record, which the player's state has let go of.</summary>
    public void ClearRemoveProduceItem(ProduceItemData item)
    {
        // Runs from the end, so that a drop which leaves the list through RemoveProduceItem
        // meanwhile shifts only entries already visited.
        for (int i = mProduces.Count - 1; i >= 0; i--)
            mProduces[i].Clear(item);
        // Handed back after the drops have been told to let go, since the next new drop may take
        // this record and overwrite it.
        Spares.Return(item);
    }

    public void AllAcquireProduceItem()
    {
        // Walks a copy, because a drop that leaves the list while being acquired would make a loop
        // over the list itself throw.
        foreach (var drop in mProduces.ToArray())
            drop.Acquire();
        // One write for the whole round, as acquiring a drop only marks the state dirty.
        UIEvent.Invoke<UIWriteCacingEvent>();
    }

    public void CreateWorldInActor(int theme)
    {
        if (Store.Actors.GetActorList(theme) is not { } owned)
            return;
        foreach (int index in owned.Keys)
            CreateActor(index);
    }

    public void CreateWorldInProduceItem(int theme)
    {
        // Comes first because it may change the list of drops and its count sizes both the list
        // here and the spares before any drop is placed.
        int most = Store.Worlds.MakeRoomForDrops(theme);
        mProduces.EnsureCapacity(most);
        Spares.Reserve(most);
        Store.Worlds.GetProduceItemList(theme)?.ForEach(CreateProduceItem);
    }

    public void ShowAllActor(bool show)
    {
        foreach (var actor in mActors.Values)
            actor.ShowActor(show);
    }

    private void ClearAnimals()
    {
        // This walks the list itself, so Clear without an argument must not call
        // RemoveProduceItem, or the loop would throw.
        foreach (var drop in mProduces)
            drop.Clear();
        mProduces.Clear();
        Spares.Clear();
        mThreatUnitList.Clear();
        foreach (var actor in mActors.Values)
            actor.Clear();
        mActors.Clear();
    }
}
