using Brambello.Engine.Scenes;
using Brambello.Engine.Sound;

namespace Brambello.Game.Assets.Media;

/// <summary>An audio source. Its volume is that of its row in the sound table, times the player's setting.</summary>
public sealed class AudioInfo : Component
{
    /// <summary>The row's volume; 0 until something plays.</summary>
    public float mDataVolume { get; private set; }

    public Source? mAudio { get; private set; }

    /// <summary>The real time at which an effect should have ended.</summary>
    internal double ReleaseTime { get; set; }

    protected override void OnCreate() => mAudio = Node.GetOrAdd<SoundSource>().Source;

    public void SetDataVolume(float volume) => mDataVolume = volume;

    public void SetVolume(float volume)
    {
        if (mAudio is not null)
            mAudio.Volume = mDataVolume * volume;
    }

    /// <summary>Returns the volume without the row's factor, 1 while that is unknown.</summary>
    public float GetVolume() => mAudio is null || mDataVolume == 0 ? 1 : mAudio.Volume / mDataVolume;

    public Clip? GetAudioClip() => mAudio?.Clip;
}
