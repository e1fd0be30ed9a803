using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Game.Core;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tests.Ui;

public sealed class UIEventTests : GameTest
{
    [Fact]
    public void A_badge_tells_its_changes_only()
    {
        int quests = 0, species = 0;
        UIEvent.AddEvent<EventQuestBadge>(_ => quests++);
        UIEvent.AddEvent<EventActorSpeciesBadge>(_ => species++);
        UIEvent.QuestBadge = true;
        UIEvent.QuestBadge = true;
        UIEvent.QuestBadge = false;
        UIEvent.BuyActorSpecies = true;
        UIEvent.BuyActorSpecies = true;
        Assert.Equal((2, 1), (quests, species));
        Assert.False(UIEvent.BuyActorSpecies);
    }

    [Fact]
    public void Who_left_hears_nothing()
    {
        int heard = 0;
        void Listen(IEvent? data) => heard++;
        UIEvent.Invoke<EventGoodsChange>();
        UIEvent.AddEvent<EventGoodsChange>(Listen);
        UIEvent.Invoke<EventGoodsChange>();
        UIEvent.RemoveEvent<EventGoodsChange>(Listen);
        UIEvent.Invoke<EventGoodsChange>();
        Assert.Equal(1, heard);
    }

    [Fact]
    public void Texts_over_the_board()
    {
        var texts = new List<StageTextData>();
        UIEvent.AddEvent<EventStageText>(data => texts.Add((StageTextData)data!));
        UIEvent.SendStageScore(0, 1, 2, 3, "#FF0000");
        UIEvent.SendStageScore(1200, 1, 2, 3, "#FF0000");
        UIEvent.SendStageScore(5, 0, 0, 0, "no colour");
        UIEvent.SendStageDstory(-1, 1, 2, 3);
        UIEvent.SendStageDstory(-3, 1, 2, 3);
        Assert.Equal(
        [
            new(StageTextType.Score, new Color(1, 0, 0), "1200", new Vector3(1, 2, 3)),
            new(StageTextType.Score, default, "5", default),
            new(StageTextType.Destory, new Color(1, 0, 0), "-3", new Vector3(1, 2, 3)),
        ], texts);
    }
}
