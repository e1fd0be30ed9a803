namespace Brambello.Game.Tests.State;

public sealed class HeartsTests : StateTest
{
    private const int Heart = 5, UnlimitedHearts = 950001, TwiceAsLong = 950002;

    private static (long Hearts, int Next, int Full) Shown =>
        (Store.Items.GetItemCount(Heart), Store.Hearts.GetHeartUpdateRemainTime(), Store.Hearts.GetHeartFullTime());

    [Theory]
    [InlineData(3, 4000, 5, 0, 0)]
    [InlineData(2, 4000, 4, 1400, 1400)]
    [InlineData(2, -86400, 2, 59940, 59940 + 3600)]
    [InlineData(0, 3_000_000_000, 5, 0, 0)]
    [InlineData(-1, 0, -1, 1800, 1800 * 6)]
    [InlineData(7, 4000, 7, 0, 0)]
    public void Hearts_come_back_with_time(int hearts, long since, int now, int next, int full)
    {
        Start();
        Store.Hearts.UpdateHeart(hearts);
        Store.Hearts.UpdateHeartRT(Noon - since);
        Assert.Equal((now, next, full), Shown);
    }

    [Fact]
    public void A_spent_heart_leaves_a_running_countdown_alone()
    {
        Start();
        Store.Hearts.UpdateHeart(2);
        Store.Hearts.UpdateHeartRT(Noon - 4000);
        Store.Items.AddItem(Heart, -1);
        Assert.Equal((3, 1400, 3200), Shown);
    }

    [Fact]
    public void The_first_spent_heart_begins_the_countdown()
    {
        Start();
        Store.Hearts.UpdateHeartRT(Noon - 604800);
        Store.Items.AddItem(Heart, -1);
        Assert.Equal((4, 1800, 1800), Shown);
    }

    [Fact]
    public void Hearts_above_the_maximum_are_lost()
    {
        Start();
        Store.Items.AddItem(Heart, -2);
        Store.Items.AddItem(Heart, 7);
        Assert.Equal((5, 0, 0), Shown);
    }

    [Fact]
    public void Unlimited_hearts_add_up_and_end()
    {
        Start();
        Store.Hearts.UpdateHeart(0);
        Store.Items.AddItem(UnlimitedHearts, 2);
        Store.Items.AddItem(TwiceAsLong, 1);
        Assert.Equal(Noon + 7200, Store.Hearts.GetHeartPeriodTime());
        Assert.True(Store.Hearts.IsStageStartAble());
        Clock.Now += 7200;
        Store.Hearts.UpdateHeart(0);
        Store.Hearts.UpdateHeartRT(Clock.Now);
        Assert.False(Store.Hearts.IsStageStartAble());
        Assert.Empty(Store.GameCache.inventoryCache.items.Keys.Except([9010]));
    }

    [Fact]
    public void Asking_every_frame_allocates_nothing()
    {
        Start();
        Store.Hearts.UpdateHeart(2);
        Assert.Equal(0, Allocation.Of(Store.Hearts.UpdateHeartTime));
    }
}
