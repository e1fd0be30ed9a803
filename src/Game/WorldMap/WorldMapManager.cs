using Brambello.Engine.Time;
using Brambello.Game.Core;

namespace Brambello.Game.WorldMap;

/// <summary>The world that stands in the lobby.</summary>
public sealed class WorldMapManager : Singleton<WorldMapManager>
{
    /// <summary>Builds the world that was shown last.</summary>
    public IEnumerator<Wait> ShowWorld()
    {
        ClearWorldObjct();
        yield return Wait.Frame;
    }

    public void ClearWorldObjct() { }
}
