using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Messages;
using Brambello.Game.State.Records;
using Brambello.Game.Tables;

namespace Brambello.Game.WorldMap.Animals;

/// <summary>The drop of an animal. A tap on one drop collects all that lie in the world.</summary>
public sealed class ActorProduce : Component
{
    private const int CollectSound = 102;
    private const float CollectSeconds = 1.5f;

    public Animator? mAni;
    public Label? mText;

    private ProduceItemData? mItemInfo;

    /// <summary>The game doesn't use it yet.</summary>
    public ProduceItemData? GetItemData() => mItemInfo;

    public void SetInfo(ProduceItemData item)
    {
        mItemInfo = item;
        Node.Position = item.pos;
        mAni.SetBoolEvent("acquire", value: false);
    }

    [Operation]
    public void OnSelectable() => WorldMapManager.Instance.AllAcquireProduceItem();

    /// <summary>The handler refuses a drop that was collected already, so one that is still flying away pays nothing more.</summary>
    public void Acquire()
    {
        if (mItemInfo is null || !new AcquireProduceItemMsg(mItemInfo).Send())
            return;

        SoundManager.Instance.PlaySound(CollectSound);
        mAni.SetBoolEvent("acquire", value: true);
        SceneWorld.Calls.After(this, CollectSeconds, OnAcquireEnd);
    }

    public void Clear()
    {
        Node.Active = false;
        Node.Destroy();
    }

    /// <summary>Takes the drop away if it shows this very record.</summary>
    public void Clear(ProduceItemData item)
    {
        if (item == mItemInfo)
            WorldMapManager.Instance.RemoveProduceItem(this);
    }

    protected override void OnCreate()
    {
        if (GameTableManager.Instance.ContentsConf is { } config)
            mText?.Text = $"x{config.animalDropGold}";
    }

    private void OnAcquireEnd() => WorldMapManager.Instance.RemoveProduceItem(this);
}
