using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Core.Time;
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

    private sealed class Listener : Component
    {
        public List<string> Heard = [];

        protected override void OnCreate()
        {
            this.ListenUntilDestroyed<EventGoodsChange>(_ => Heard.Add("goods"));
            this.ListenUntilDestroyed<EventEscape>(_ => Destroy());
        }

        protected override void OnEnable()
        {
            this.ListenWhileEnabled<EventGoodsChange>(_ => Heard.Add("goods, shown"));
            this.ListenToTimeWhileEnabled<EventLocalTimeDayChange>(_ => Heard.Add("day"));
        }

        protected override void OnDisable() => throw new InvalidOperationException("It stops listening all the same.");
    }

    [Fact]
    public void A_component_stops_listening_by_itself()
    {
        var listener = new Listener();
        var node = SceneWorld.Build("widget", null, node => node.Add(listener));
        string[] Raise()
        {
            UIEvent.Invoke<EventGoodsChange>();
            TimeManager.Instance.InvokeTimeEvent<EventLocalTimeDayChange>(null);
            string[] heard = [.. listener.Heard];
            listener.Heard.Clear();
            return heard;
        }

        Assert.Equal(["goods", "goods, shown", "day"], Raise());
        node.Active = false;
        Assert.Equal(["goods"], Raise());
        node.Active = true;
        Assert.Equal(["goods", "goods, shown", "day"], Raise());
        UIEvent.Invoke<EventEscape>();
        SceneWorld.Frame(0);
        Assert.Empty(Raise());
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
