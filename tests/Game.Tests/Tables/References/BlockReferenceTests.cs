using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class BlockReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<BlockData>())
        {
            Text("block", row.name);
            Named<BlockData>("block", [row.baseID, row.refID, row.cloneBlockID, .. row.recipe ?? []]);
            Named<BlockExplodeRangeData>("block", row.explodeRange);
            Named<EffectTable>("block", [row.genFX, row.destroyFX, row.attackFX, .. row.damageFX ?? [], .. row.explodeFX ?? [], .. row.transitionFX ?? []]);
        }

        var rules = Enum.GetValues<BlockMatchType>().SelectMany(type => Tables.GetBlockMatchDatas(type) ?? []).ToList();
        foreach (var rule in rules)
            Named<SoundData>("block_match", rule.sound);
        foreach (var row in Rows<BlockData>())
            Check(row.matching == 0 || rules.Exists(rule => rule.index == row.matching), $"block {row.index}: no match rule {row.matching}");
        foreach (var row in Rows<BlockMixhintData>())
            Named<BlockData>("block_mix_hint", row.mixA, row.mixB);
        Assert.Empty(Faults);
    }
}
