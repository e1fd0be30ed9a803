using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>Shows and hides an animal's props for the events of its clips.</summary>
public sealed class ActorAnimatorEventListener : Component
{
    public Node? _DungObj;

    /// <summary>Seconds after which <see cref="Event_AnimalActiveObj"/> hides its prop again; with 0 the prop stays.</summary>
    public float AutoDeActiveTime = 10;

    public Node?[] _sEventObj = [];

    [Operation]
    public void Event_ObjOn(int num) => _sEventObj.ElementAtOrDefault(num)?.Active = true;

    [Operation]
    public void Event_ObjOff(int num) => _sEventObj.ElementAtOrDefault(num)?.Active = false;

    [Operation]
    public void Event_AnimalDung(float seconds)
    {
        if (_DungObj is not { } dung)
            return;
        dung.Active = false;
        Start(ShowDung(dung, seconds));
    }

    /// <summary>Starts a prop anew. Unlike the other events it counts the props from 1.</summary>
    [Operation]
    public void Event_AnimalActiveObj(int number)
    {
        if (_sEventObj.ElementAtOrDefault(number - 1) is not { } prop)
            return;
        prop.Active = false;
        Start(ShowProp(prop));
    }

    protected override void OnEnable()
    {
        _DungObj?.Active = false;
        foreach (var prop in _sEventObj)
            prop?.Active = false;
    }

    private static IEnumerator<Wait> ShowDung(Node dung, float seconds)
    {
        dung.Active = true;
        yield return seconds;
        dung.Active = false;
    }

    private IEnumerator<Wait> ShowProp(Node prop)
    {
        yield return Wait.Physics;
        prop.Active = true;
        if (AutoDeActiveTime <= 0)
            yield break;
        yield return AutoDeActiveTime;
        prop.Active = false;
    }
}
