using Brambello.Game.Tables;

namespace Brambello.Game.Core.Logs;

/// <summary>What is counted during one stage. Its report and the diamonds of a win come from that.</summary>
public sealed class LogValue
{
    private const int mSkillItemMax = 6;

    /// <summary>The moves that were bought with continues.</summary>
    public int ContCnt { get; set; }

    /// <summary>The moves that skills gave.</summary>
    public int AdditionalLimit { get; set; }

    public int UseLimit { get; set; }

    /// <summary>The moves that the stage begins with.</summary>
    public int StageLimit { get; set; }

    public int ThreeMatchCount { get; set; }

    /// <summary>Uses of the three items chosen before the stage, then of the three inside it.</summary>
    public List<byte> SkillItemUseCnts { get; set; } = [];

    public void Initialize()
    {
        ContCnt = AdditionalLimit = UseLimit = StageLimit = ThreeMatchCount = 0;
        SkillItemUseCntClear();
    }

    public void StageLimitAdd(int count) => StageLimit += count;

    public void BuyLimitAdd(int count) => ContCnt += count;

    public void AdditionalLimitAdd(int count) => AdditionalLimit += count;

    public void UseLimitAdd(int count) => UseLimit += count;

    public void AddThreeMatchCount(int count) => ThreeMatchCount += count;

    public short GetLeftCount() => (short)(StageLimit + ContCnt + AdditionalLimit - UseLimit);

    /// <summary>Counts a use of an item, by its place in the list of the items for before the stage or for inside it.</summary>
    public void SkillItemUse(int index)
    {
        if (GameTableManager.Instance.ContentsConf is not { } conf)
            return;

        if (SkillItemUseCnts.IsNullOrEmpty())
            SkillItemUseCntClear();
        if (!SetSkillItemUseCount(conf.stagereadyitem, index, startIndex: 0))
            SetSkillItemUseCount(conf.ingamestageitem, index, mSkillItemMax / 2);
    }

    public void SkillItemUseCntClear() => SkillItemUseCnts = [.. new byte[mSkillItemMax]];

    /// <summary>Writes the counts as "0.2.0.0.0.1".</summary>
    public string GetSkillItemUseCntConvertString()
    {
        if (SkillItemUseCnts.IsNullOrEmpty())
            SkillItemUseCntClear();
        return string.Join('.', SkillItemUseCnts);
    }

    /// <summary>Returns false when the item isn't in the list.</summary>
    private bool SetSkillItemUseCount(int[]? skillIndexArray, int index, int startIndex)
    {
        int place = skillIndexArray.GetIndexOf(index);
        if (place >= 0 && SkillItemUseCnts.IsInOfRange(startIndex + place))
            SkillItemUseCnts[startIndex + place]++;
        return place >= 0;
    }
}
