/*
 * Accepts requests to play, pause and stop sounds without acting on them: the method bodies are
 * empty, so calls have no effect.
 */
using Brambello.Game.Core;

namespace Brambello.Game.Assets;

/// <summary>Plays the rows of the sound tables.</summary>
public sealed class SoundManager : MonoSingleton<SoundManager>
{
    public void Initialize() { }

    public void PlaySound(int index) { }

    public void StopBgmSound() { }

    public void StopThemeSound() { }

    public void PauseBGMSound(bool pause) { }

    public void PauseTHEMESound(bool pause) { }
}
