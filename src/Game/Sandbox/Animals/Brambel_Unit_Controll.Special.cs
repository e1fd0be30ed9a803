/*
 * Runs the special state: AI_Special moves the animal towards its target, binds the timeline's
 * tracks and starts the director. From then on no routine waits for the end; OnTimelineStopped,
 * hooked to the director's Stopped event in OnEnable, hands over to standby. Walking and timeline
 * take turns, switched by SetTimelinePlaying.
 */
using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Sandbox.Animals;

// The special act: the animal runs to its place and plays a timeline there.
public sealed partial class Brambel_Unit_Controll
{
    public Director? _myDirector;

    /// <summary>The animator of the whole animal, not of its model. Only timelines drive it.</summary>
    public Animator? _myAnimator;
    public AnimatorAsset? _myPlayableAsset;

    public static void PDBind(Director director, string trackName, Animator? animator) => director.Bind(trackName, animator);

    public void MyDirectorSetup()
    {
        if (_myDirector is not { } director)
            return;

        director.Asset = _myPlayableAsset;
        PDBind(director, "Track0", _myAnimator);
        PDBind(director, "Track1", _graphicTransform?.Get<Animator>());
    }

    public void PlaySpecialMovie()
    {
        ResetGraphic();
        if (_myDirector is null)
            return;

        Node.Rotation = Quaternion.Identity;
        Node.Position = Target;
        SetTimelinePlaying(playing: true);
    }

    /// <summary>The animal keeps looking the way that the timeline has turned it.</summary>
    public void OnTimelineStopped()
    {
        // The yaw is read before ResetGraphic clears it. If the timeline turned the graphic to 90
        // degrees, the node takes 90 and the graphic's local turn returns to zero, so the animal
        // still faces 90.
        Node.WorldAngles = new(0, (_graphicTransform ?? Node).WorldAngles.Y, 0);
        SetTimelinePlaying(playing: false);
        ResetGraphic();
        EndSpecial(Bramb_AI_State.standby);
    }

    private IEnumerator<Wait> AI_Special()
    {
        SetTimelinePlaying(playing: false);
        while (!Track(movesHabitat: false))
        {
            yield return _stateCheckTime;
            if (aiState != Bramb_AI_State.special)
                yield break;
        }

        MyDirectorSetup();
        // A missing director ends here as well, and the animal wanders instead.
        if (_myDirector?.Asset is null)
        {
            EndSpecial(Bramb_AI_State.wandering);
            yield break;
        }

        // With none, the next state check stops this routine and starts no other while the
        // timeline plays.
        aiState = Bramb_AI_State.none;
        PlaySpecialMovie();
    }

    private void EndSpecial(Bramb_AI_State next)
    {
        aiState = next;
        Get<Brambel_Unit_AI>()?.AI_ClearAndPlay();
    }

    private void SetTimelinePlaying(bool playing)
    {
        navAgent.Enabled = !playing;
        _myAnimator?.Enabled = playing;
        _myDirector?.Enabled = playing;
    }
}
