using Brambello.Game.Core;

namespace Brambello.Game.Tests.Core;

public sealed class LocalPrefsTests : RunTest
{
    [Fact]
    public void A_read_stores_the_default()
    {
        Assert.Equal(2, LocalPrefs.GetIntFromKey("quality", 2));
        Assert.Equal(2, LocalPrefs.GetIntFromKey("quality", 3));
        Assert.Equal("", LocalPrefs.GetStringFromKey("name"));
        Assert.True(LocalPrefs.HasKey("name"));
        Assert.Equal(9, LocalPrefs.GetLongFromKey("time", 9));
        Assert.False(LocalPrefs.HasKey("time"));
    }

    [Fact]
    public void Only_one_is_true()
    {
        LocalPrefs.SetIntFromKey("flag", 2);
        Assert.False(LocalPrefs.GetBoolFromKey("flag", true));
        LocalPrefs.SetBoolFromKey("flag", true);
        Assert.True(LocalPrefs.GetBoolFromKey("flag", false));
    }

    [Fact]
    public void An_unreadable_long_is_emptied()
    {
        LocalPrefs.SetLongFromKey("long", long.MinValue);
        Assert.Equal(long.MinValue, LocalPrefs.GetLongFromKey("long", 1));
        LocalPrefs.SetStringFromKey("long", "12x");
        Assert.Equal(0, LocalPrefs.GetLongFromKey("long", 1));
        Assert.Equal("", LocalPrefs.GetStringFromKey("long"));
    }
}
