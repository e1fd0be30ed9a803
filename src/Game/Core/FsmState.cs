namespace Brambello.Game.Core;

/// <summary>One state of a state machine: a scene, a step of a skill, an animal's behaviour. The machine's owner drives it.</summary>
public abstract class FsmState
{
    private bool isEnter;

    public virtual bool IsEnter => isEnter;

    public bool isSuspended { get; set; }

    public virtual Type GetRTTI() => GetType();

    /// <summary>Returns false when the state was entered already.</summary>
    public virtual bool OnEnter()
    {
        if (isEnter)
            return false;
        return isEnter = true;
    }

    /// <summary>Returns false when the state was not entered.</summary>
    public virtual bool OnExit()
    {
        if (!isEnter)
            return false;
        isEnter = false;
        return true;
    }

    public virtual void OnOverride() => isSuspended = true;

    public virtual void OnPause() => isSuspended = true;

    public virtual void OnResume() => isSuspended = false;

    public virtual bool Update() => true;
}
