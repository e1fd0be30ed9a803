using System.Runtime.CompilerServices;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scripting;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.WorldMap;
using Brambello.Game.WorldMap.Animals;
using Brambello.Game.WorldMap.Cameras;

namespace Brambello.Game.Tests.WorldMap;

/// <summary>The lobby with the finished farm, whose animals want nothing yet.</summary>
public abstract class FarmTest : WholeGameTest
{
    protected const int Farm = 310000;

    protected FarmTest() : base("FirstScene")
    {
        Run.Set(new RandomSource(5));
        Play(ToLobby);
        ShowFinished(Farm);
    }

    protected static WorldMapManager Map => WorldMapManager.Instance;
    protected static CachingManager Store => CachingManager.Instance;
    protected static ContentsConfiguration Config => GameTableManager.Instance.ContentsConf!;
    protected static ushort Full => (ushort)GameTableManager.Instance.AccountConf!.animalStateMax;

    protected WorldCamera Rig => SceneWorld.Find<WorldCamera>()!;

    protected static Actor Animal(string name) => Map.GetAllActor().Single(actor => actor.Node.Name == name);

    protected void ShowFinished(int theme)
    {
        Store.Worlds.SetNaviIndex(theme, GameTableManager.Instance.GetWorldNaviList(theme)![^1].index);
        Store.Worlds.SetLastShowWorld(theme);
        Store.Actors.ActorWrappingData();
        Game.Start(Map.ShowWorld());
        Seconds(0.1);
    }

    protected void Seconds(double seconds)
    {
        for (int i = 0; i < seconds / ScriptPlayer.Frame; i++)
            Frame();
    }

    protected void Until(Func<bool> condition, double seconds = 30, [CallerArgumentExpression(nameof(condition))] string what = "")
    {
        for (int i = 0; i < seconds / ScriptPlayer.Frame && !condition(); i++)
            Frame();
        Assert.True(condition(), $"It did not happen within {seconds} s: {what}");
    }
}
