using Brambello.Game.Core.Messages;
using Brambello.Game.Stage;
using Brambello.Game.Tables;

namespace Brambello.Game.Tests.Stage;

public sealed class StageSessionTests : StageTest
{
    /// <summary>Dragging the lower red up matches three; so does the row below afterwards.</summary>
    private const string OneMove = """
        RRGYB
        BYRGY
        GBYBG
        """;

    [Fact]
    public void ALostStageGoesOnWithBoughtMoves()
    {
        Define<UIMissionContinuePopup>();
        Level(OneMove, reds: 3);
        Level(OneMove, reds: 3);
        Enter(limit: 1);
        Settle();
        Assert.Equal(6, Assert.Single(Screen.Goals).Value);

        Swap(2, 1, 2, 0);
        Until(() => Session.CurrentStageState == StageState.Finished);
        Seconds(0.6);
        Shown<UIMissionContinuePopup>();
        Assert.Equal(0, Screen.Limit);

        Store.Items.AddItem((int)GoodsType.Diamond, 50);
        new StageContinueMsg(FirstStage, 9).Send();
        Assert.Equal((5, 1, 41L), (Session.CurrentLimit, Session.ContinueCount, Store.Purse.GetDiamondCount()));
        Until(() => Screen.Phase == 2);
        Settle();
        Assert.Equal((5, 5), (Session.CurrentLimit, Screen.Limit));
    }
}
