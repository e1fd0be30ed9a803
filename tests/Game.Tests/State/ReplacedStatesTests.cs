using Brambello.Game.State.Saves;

namespace Brambello.Game.Tests.State;

public sealed class ReplacedStatesTests : StateTest
{
    private List<string?> Copies =>
        [.. Directory.EnumerateFiles(Path.GetDirectoryName(PathOf("pinfo.json"))!, "*.replaced*").Select(Path.GetExtension).Order()];

    [Fact]
    public void The_newest_copies_stay_and_the_one_with_the_most_stages()
    {
        Start();
        foreach (short stage in (short[])[10003, 10009, 10001, 10001, 10009, 10002, 10003, 10004, 10005, 10006])
        {
            Store.GameCache.stageCache.final = stage;
            Store.WriteDownloadCaching(syncId: 5, new(), onCallback: null);
        }

        Assert.Equal([".replaced10", ".replaced5", ".replaced6", ".replaced7", ".replaced8", ".replaced9"], Copies);
    }

    [Fact]
    public void A_withdrawn_account_leaves_nothing_behind_and_others_keep_theirs()
    {
        Start();
        foreach (long account in (long[])[7, 8, 0, 7])
            Assert.True(ReplacedStates.Add(new() { userKey = account }));
        new StageCachingFile { mCrashPuzzleCache = { CurrentLimit = 1 } }.Write();
        foreach (string leftover in (string[])["pinfo.json.damaged1", "ptable.json.damaged2", "pstage.json.new"])
            File.WriteAllText(PathOf(leftover), "damaged");
        Store.GameCache.userKey = 7;
        Store.WriteGameCaching(changeId: true);
        Store.DeleteAccountCaching();
        Assert.Equal(["pinfo.json.replaced2", "pinfo.json.replaced3"], Directory.GetFiles(PathOf("")).Select(Path.GetFileName).Order());
    }
}
