using System.Text;
using Brambello.Game.Assets;

namespace Brambello.Game.Tests.Assets;

public sealed class BundleManifestTests : AssetTest
{
    [Theory]
    [InlineData("1.2.3", 1002003000)]
    [InlineData("1.2.3.4", 1002003004)]
    [InlineData("1.2.3.4.5", 1002003004)]
    [InlineData("1..3", 1000003000)]
    [InlineData("1.x.3", 1000003000)]
    [InlineData("1.2.1000", 10021000000)]
    [InlineData("1.2", 0)]
    [InlineData("", 0)]
    [InlineData("4294967295.4294967295.4294967295", 0)]
    public void A_version_is_a_number_that_grows(string version, ulong code) =>
        Assert.Equal(code, new BundleManifest { mBundleVersion = version }.ToVersionCode());

    [Fact]
    public void Archives_are_merged_by_hash_and_clips_by_version()
    {
        var old = new BundleManifest { mBuildHash = [Entry("a", "1", 2), Entry("b", "1", 2), Entry("c", "1", 2)] };
        var fresh = new BundleManifest { mBuildHash = [Entry("d", "2", 1), Entry("c", "2", 1), Entry("b", "1", 3), Entry("a", "2", 2)] };

        OrderedDictionary<string, BundleHash> byHash = [], byVersion = [];
        foreach (var manifest in (BundleManifest[])[old, fresh])
        {
            manifest.ChecksumHash(byHash);
            manifest.ChecksumVersion(byVersion);
        }

        Assert.Equal("a2.2 b1.2 c2.1 d2.1", Show(byHash));
        Assert.Equal("a1.2 b1.3 c1.2 d2.1", Show(byVersion));
    }

    [Fact]
    public void What_is_no_manifest_reads_as_none()
    {
        Assert.Null(BundleManifest.Read(""u8));
        Assert.Null(BundleManifest.Read("null"u8));
        Assert.Null(BundleManifest.Read("<html>"u8));
        Assert.Null(BundleManifest.Read("""{"mBundleVersion":null}"""u8));
        Assert.Null(BundleManifest.Read("""{"mBuildHash":null}"""u8));

        var read = BundleManifest.Read([.. Encoding.UTF8.Preamble, .. """
            {"other":[1],"mBundleVersion":"1.0.0",
            "mBuildHash":[{"name":"a","hashCode":"00112233445566778899aabbccddeeff","size":5000000000}]}
            """u8])!;
        Assert.Equal(("1.0.0", 5_000_000_000ul, AssetCacheType.CDN), (read.mBundleVersion, read.mBuildHash[0].size, read.mBuildHash[0].cache));
    }

    private static BundleHash Entry(string name, string hash, uint version) => new() { name = name, hashCode = hash, version = version };

    private static string Show(OrderedDictionary<string, BundleHash> table) =>
        string.Join(' ', table.Values.Select(entry => $"{entry.name}{entry.hashCode}.{entry.version}"));
}
