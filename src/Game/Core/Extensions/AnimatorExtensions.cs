/*
 * Passes each call on to the animator only if Alive returns one, so callers can skip their own
 * check. Without an animator the setters do nothing, and GetIntegerEvent returns -1, which looks
 * the same as a parameter that really holds -1.
 */
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;

namespace Brambello.Game.Core.Extensions;

/// <summary>Changes an animator that may be missing.</summary>
public static class AnimatorExtensions
{
    public static void SetPlayEvent(this Animator? animator, string state) => animator.Alive()?.Play(state);

    public static void SetIntegerEvent(this Animator? animator, string parameter, int value) => animator.Alive()?.SetInt(parameter, value);

    /// <summary>Returns -1 without an animator.</summary>
    public static int GetIntegerEvent(this Animator? animator, string parameter) => animator.Alive()?.GetInt(parameter) ?? -1;

    public static void SetBoolEvent(this Animator? animator, string parameter, bool value) => animator.Alive()?.SetBool(parameter, value);

    public static void SetFloatEvent(this Animator? animator, string parameter, float value) => animator.Alive()?.SetFloat(parameter, value);
}
