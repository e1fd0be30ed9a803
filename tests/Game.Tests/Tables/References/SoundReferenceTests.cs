using Brambello.Engine.Assets;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Tables.References;

public sealed class SoundReferenceTests : RealTablesTest
{
    [Fact]
    public void What_the_tables_name_exists()
    {
        Load();
        foreach (var row in Rows<EffectTable>())
            Named<SoundData>("effect", row.fxSound);
        using var soundArchive = Archive.Open(Content("assetbundles/sounds"));
        var sounds = BuiltIn.Entries.Concat(soundArchive.Entries)
            .Where(static entry => entry.Kind == AssetKind.Sound).Select(static entry => entry.Name).ToHashSet();
        foreach (var row in Rows<SoundData>().Cast<SoundInfoData>().Concat(Rows<ResourceSoundData>().Cast<SoundInfoData>()))
        {
            Check(sounds.Contains(Path.GetFileNameWithoutExtension(row.Name)), $"sound {row.Index}: no {row.Name}");
            Check(row.PlayCount > 0, $"sound {row.Index}: it never plays");
        }

        Assert.Empty(Faults);
    }
}
