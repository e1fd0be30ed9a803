using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;

namespace Brambello.Game.Sandbox.Animals;

/// <summary>Holds the objects that the events of an animal's clips switch on and off.</summary>
public sealed class Brambel_Unit_EventControll : Component
{
    public Node? _DungObj;
    public List<Node> _sEventObj = [];

    /// <summary>Seconds for which <see cref="Event_AnimalActiveObj"/> shows an object; 0 is for good.</summary>
    public float AutoDeActiveTime = 10;

    [Operation]
    public void Event_ObjOn(int index) => _sEventObj.ElementAtOrDefault(index)?.Active = true;

    [Operation]
    public void Event_ObjOff(int index) => _sEventObj.ElementAtOrDefault(index)?.Active = false;

    [Operation]
    public void Event_AnimalDung(float seconds)
    {
        if (_DungObj is not { } dung)
            return;
        dung.Active = false;
        Start(ShowFor(dung, seconds));
    }

    /// <summary>Shows an object from its beginning.</summary>
    /// <param name="index">Counts from 1.</param>
    [Operation]
    public void Event_AnimalActiveObj(int index)
    {
        if (_sEventObj.ElementAtOrDefault(index - 1) is { } thing)
            Start(Restart(thing));
    }

    protected override void OnEnable()
    {
        _DungObj?.Active = false;
        _sEventObj.ShowGroupArrayObject(-1);
    }

    private static IEnumerator<Wait> ShowFor(Node thing, float seconds)
    {
        thing.Active = true;
        yield return seconds;
        thing.Active = false;
    }

    private IEnumerator<Wait> Restart(Node thing)
    {
        thing.Active = false;
        yield return Wait.Physics;
        if (AutoDeActiveTime > 0)
            Start(ShowFor(thing, AutoDeActiveTime));
        else
            thing.Active = true;
    }
}
