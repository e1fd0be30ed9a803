/*
 * Reports that no movie is playing and ignores stop clicks.
 */
using Brambello.Game.Core;

namespace Brambello.Game.Assets;

public sealed class MoviePlayerManager : MonoSingleton<MoviePlayerManager>
{
    public bool IsPlaying() => false;

    public void OnClickStopMovie() { }
}
