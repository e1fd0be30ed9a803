using Brambello.Engine.Sound;
using Brambello.Engine.Time;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage;

/// <summary>The jingle of a window that ends a stage. The stage's music has stopped by then; after the jingle the lobby's sets in.</summary>
public sealed class EndJingle
{
    /// <summary>The jingle's source, which plays other sounds once it has ended.</summary>
    private AudioInfo? source;
    private Clip? clip;

    public void Play(int sound, UIBaseWindow window)
    {
        Stop();
        source = SoundManager.Instance.PlaySound(sound);
        clip = source?.GetAudioClip();
        window.Start(PlayMusicAfter(clip, window));
    }

    /// <summary>Ends the jingle, so that it doesn't reach into what comes next.</summary>
    public void Stop()
    {
        if (clip is not null && source?.GetAudioClip() == clip)
            SoundManager.Instance.StopSound(source);
        clip = null;
    }

    private static IEnumerator<Wait> PlayMusicAfter(Clip? jingle, UIBaseWindow window)
    {
        yield return Wait.Real(jingle?.Length ?? 0);
        if (!window.mIsClose)
            SoundManager.Instance.PlaySound(SoundManager.mLobbyBgm);
    }
}
