/*
 * Provides a singleton whose Initialize does nothing when called.
 */
using Brambello.Game.Core;

namespace Brambello.Game.Assets;

public sealed class VibrationManager : MonoSingleton<VibrationManager>
{
    public void Initialize() { }
}
