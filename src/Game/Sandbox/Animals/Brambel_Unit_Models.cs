/*
 * Turns an animal's state into animator parameters: a trigger for the motion, numbers for speed
 * and gait, a bool for water. Callers set unitState before SetUnitMotion, which picks the
 * trigger's name from it, while the state check passes the speed to Check_Speed. Without a Graphic
 * these calls change nothing in an animator.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;

namespace Brambello.Game.Sandbox.Animals;

public enum UnitState { idle, sleep, move, hungry, eat, pain, proFire, special, none }

/// <summary>Tells an animal's animator what the animal does.</summary>
public sealed class Brambel_Unit_Models : Component
{
    /// <summary>A faster animal is shown running.</summary>
    private const float FastestWalk = 1.4f;

    public Animator? Graphic;
    public UnitState unitState;
    public bool _modelWater;

    /// <summary>Parts of the model that clips switch on and off.</summary>
    public List<Node> _sAnimalObj = [];

    public float _modelVelocity { get; private set; }

    /// <summary>
    /// Both idle and none fall through to TryIdle.
    /// </summary>
    public void SetUnitMotion() => SetUnitMotionstring(unitState switch
    {
        UnitState.sleep => "TrySleep",
        UnitState.move => "TryMove",
        UnitState.hungry => "TryHungry",
        UnitState.eat => "TryEat",
        UnitState.pain => "TryPain",
        UnitState.proFire => "TryProFire",
        UnitState.special => "TrySpecial",
        _ => "TryIdle",
    });

    [Operation]
    public void SetUnitMotionstring(string name)
    {
        Graphic?.ResetTrigger(name);
        Graphic?.SetTrigger(name);
    }

    public void SetUnitBool(string name, bool value) => Graphic?.SetBool(name, value);

    public void SetUnitFloat(string name, float value) => Graphic?.SetFloat(name, value);

    public void SetUnitInt(string name, int value) => Graphic?.SetInt(name, value);

    /// <summary>
    /// Sends the stored flag, so _modelWater has to be set first.
    /// </summary>
    public void Check_InWater() => SetUnitBool("inWater", _modelWater);

    /// <summary>An animator's conditions know no ranges, so it is told the gait too: 0 stands, 1 walks, 2 runs.</summary>
    public void Check_Speed(float speed)
    {
        _modelVelocity = speed;
        SetUnitFloat("Speed", speed);
        // Only exactly 0 stands: 0.1 and 1.4 give 1, 1.5 gives 2.
        SetUnitInt("gait", speed switch { 0 => 0, <= FastestWalk => 1, _ => 2 });
    }

    /// <summary>
    /// The index counts from 0, and one outside the list does nothing.
    /// </summary>
    [Operation]
    public void Event_ObjectOn(int index) => _sAnimalObj.ElementAtOrDefault(index)?.Active = true;

    [Operation]
    public void Event_ObjectOff(int index) => _sAnimalObj.ElementAtOrDefault(index)?.Active = false;

    protected override void OnEnable()
    {
        // An animator that is already set, as by LinkComponent, is kept.
        Graphic ??= Node.GetBelow<Animator>();
        _sAnimalObj.ShowGroupArrayObject(-1);
    }
}
