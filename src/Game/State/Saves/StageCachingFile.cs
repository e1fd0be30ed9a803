using Brambello.Game.Account;
using Brambello.Game.Core.Packing;
using Brambello.Game.Puzzle.Board;
using Brambello.Game.Stage;

namespace Brambello.Game.State.Saves;

/// <summary>
/// A stage that is being played, to go on with it after a crash. It is written after every move: quickly, so a power cut may take it then.
/// </summary>
public sealed class StageCachingFile : GameCacheFile
{
    private const string FileName = "pstage.json";

    private static readonly PackedClasses Classes =
        new([.. RestoreRecords.Types, typeof(CrashPuzzleCache), typeof(GameState), typeof(QuestBlockConditionData), typeof(DestoryCount)]);

    /// <summary>The account that played it.</summary>
    public long userKey;
    public int stageID;
    public LevelCache level = new();
    public CrashPuzzleCache mCrashPuzzleCache = new();

    private bool survivesPowerCut;

    protected override bool SurvivesPowerCut => survivesPowerCut;

    public override string GetFileName() => FileName;

    public override void Pack(ref Packer p)
    {
        base.Pack(ref p);
        p.Value(ref userKey);
        p.Value(ref stageID);
        p.Plain(ref level, Classes);
        p.Plain(ref mCrashPuzzleCache, Classes);
    }

    public override void Reset()
    {
        base.Reset();
        level.Reset();
        // Others may still count in the records that it held.
        mCrashPuzzleCache = new();
    }

    public void SetUserKey()
    {
        if (GameAccountManager.IsInstance())
            userKey = GameAccountManager.Instance.GetUserKey();
    }

    /// <summary>Whether this account may go on. A key of 0 only means that there was no session: another account's download removes the file.</summary>
    public bool IsEqualUser(long key) => key == userKey || key == 0 || userKey == 0;

    /// <summary>The phase that was played.</summary>
    public int GetPhaseNum() => mCrashPuzzleCache.CurrentPhaseNum;

    public bool Write(bool survivesPowerCut = false)
    {
        this.survivesPowerCut = survivesPowerCut;
        SetUserKey();
        return WriteFile(this);
    }

    public static StageCachingFile? Read() => ReadFile<StageCachingFile>(FileName);
}
