using Brambello.Engine.Assets;
using Brambello.Engine.Files;
using Brambello.Engine.Scenes;
using Brambello.Game.Assets;
using Brambello.Game.Assets.Media;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Core;

namespace Brambello.Game.Tests.Assets.Media;

/// <summary>The game's real sounds.</summary>
public sealed class SoundContentTests : RunTest
{
    private readonly World world;

    public SoundContentTests() => world = new();

    [Fact]
    public void Every_row_of_the_sound_tables_can_be_heard()
    {
        world.Assets.OpenBuiltIn(Archive.Open(new FileRoots().BuiltIn));
        foreach (string archive in (string[])["tables", "sounds"]) AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        var tables = GameTableManager.Instance;
        Assert.True(tables.AddTable<SoundData>("sound.csv") && tables.AddTableFromResources<ResourceSoundData>("sound.csv"));
        SoundManager.Instance.Initialize();
        var rows = tables.FindTable<SoundData>()!.Cast<SoundInfoData>().Concat(tables.FindTable<ResourceSoundData>()!.Cast<SoundInfoData>());
        Assert.Empty(rows.Where(row => SoundManager.Instance.PlaySound(row) is null).Select(row => row.Name));
    }

    public override void Dispose()
    {
        foreach (var archive in world.Assets.Archives) archive.Dispose();
        base.Dispose();
    }
}
