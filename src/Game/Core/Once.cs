namespace Brambello.Game.Core;

/// <summary>For callbacks that run at most once.</summary>
public static class Once
{
    /// <summary>Clears the field before the callback runs, so that the callback may set a new one.</summary>
    public static T? Take<T>(ref T? callback) where T : Delegate
    {
        var taken = callback;
        callback = null;
        return taken;
    }
}
