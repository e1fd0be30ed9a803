using System.Text;
using Brambello.Engine.Files;
using Brambello.Engine.Hosting;
using Brambello.Engine.Platform;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Core.Messages;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.State;
using Brambello.Game.State.Saves;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.State;

/// <summary>A device with its clock and its folder, on which the game is started, killed and started again.</summary>
public abstract class StateTest : IDisposable
{
    protected const long Noon = 1_700_000_000;

    private readonly string folder = Directory.CreateTempSubdirectory("brambello").FullName;
    private Run? run;

    protected SetClock Clock { get; } = new() { Now = Noon };

    protected TestDevice Device { get; } = new();

    protected static CachingManager Store => CachingManager.Instance;

    protected Dictionary<string, string> Tables { get; } = new()
    {
        ["system/config_account.csv"] = """
            index,keyword,value
            1,heartInit,5
            2,diaInit,50
            3,goldInit,100
            4,itemIdInit,{9010}
            5,itemCountInit,{2}
            """,
        ["config_FE.csv"] = """
            index,keyword,value
            1,heartMax,5
            2,heartRegen,1800
            3,noticeLobbyOpen,10003
            4,gameRestore,1
            5,checkDisk,200
            6,heartUnlimit,950001
            7,maxChallengeStep,200
            8,challengeIntervalTime,604800
            9,playpassTicket,950301
            """,
        ["config_BE.csv"] = """
            index,keyword,value
            1,fomulaGold,5
            2,mainStageRange,"{10001,10005}"
            """,
        ["item.csv"] = """
            index,baseId,limitType,timeCheck,limitTime
            5,5,0,0,0
            6,6,0,0,0
            8,8,0,0,0
            10,10,0,0,0
            9010,9010,0,0,0
            9020,9020,0,0,0
            950001,950001,1,0,1800
            950002,950001,1,0,3600
            950003,950003,1,1,600
            950301,950301,0,0,0
            """,
        ["stage_normal.csv"] = """
            index,gold,heart,rewardId,rewardCnt,starGold,starScore
            10001,10,0,9020,1,"{5,10,20}","{1000,3000,5000}"
            10002,10,0,0,0,"{5,10,20}","{1000,3000,5000}"
            10003,10,0,0,0,"{5,10,20}","{1000,3000,5000}"
            10004,10,2,0,0,"{5,10,20}","{1000,3000,5000}"
            """,
        ["special_schedule.csv"] = """
            index,specialStage
            1,"{20011,20012,20013}"
            2,"{20021,20022,20023}"
            """,
    };

    /// <summary>The save file of that name.</summary>
    protected string PathOf(string name) => $"{folder}/local/{Device.Id}/{name}";

    /// <summary>Starts the game up to the lobby. If it ran before, that was its end: nobody told it.</summary>
    protected void Start(SaveDisk? disk = null)
    {
        run?.Dispose();
        run = new Run().Enter();
        Run.Set(new FileRoots { Persistent = folder });
        Run.Set<TimeProvider>(Clock);
        Run.Set(disk);
        PlatformServices.Instance.Device = Device;
        Run.Of<TextAssets>().BuiltIn = path => Text(path.Replace("tables/", "system/"));
        Run.Of<TextAssets>().FromArchives = path => Text(path.Replace("tables/", ""));
        _ = new SceneWorld();
        SystemManager.Instance.Initialize();
        foreach (object? _ in GameTableManager.Instance.LoadResourcesTables())
        {
        }

        Store.Initialize();
        TimeManager.Instance.StartTime();
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables())
        {
        }

        Store.ExpireDataInitialize();
    }

    protected static void Send(IMessage message) => GameSceneManager.Instance.SendMessage(message);

    private byte[]? Text(string name) => Tables.TryGetValue(name, out string? text) ? Encoding.UTF8.GetBytes(text) : null;

    public void Dispose()
    {
        run?.Dispose();
        Directory.Delete(folder, recursive: true);
        GC.SuppressFinalize(this);
    }
}
