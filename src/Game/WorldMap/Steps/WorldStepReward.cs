/*
 * Shows one reward for a limited time: SetInfo places and fills the icon, then schedules
 * OnAcquireEnd, which hands the object to WorldMapManager for removal.
 */
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Tables;

namespace Brambello.Game.WorldMap.Steps;

/// <summary>The icon of a step's reward, which floats up from the new decoration. Its template keeps it turned to the camera.</summary>
public sealed class WorldStepReward : Component
{
    private const double Seconds = 2;

    public TextureView? mAcquireUITexture;
    public Label? mText;

    public void SetInfo(Vector3 position, int itemId, int count)
    {
        Node.Position = position;
        SetSprite(itemId);
        SetText(count);
        // A call left from an earlier SetInfo would end the new reward too soon, so it is
        // cancelled before the next is scheduled.
        SceneWorld.Calls.Cancel(this);
        SceneWorld.Calls.After(this, Seconds, OnAcquireEnd);
    }

    public void SetSprite(int itemId)
    {
        // An unknown item or a missing picture leaves the texture as it was; SetInfo still writes
        // the count.
        if (!GameTableManager.GetData<ItemTable>(itemId, out var item))
            return;
        if (ResourcesManager.Load<Texture>($"images/map/{item.icon}.png", bundle: true) is { } picture)
            mAcquireUITexture.SetTexture(picture);
    }

    public void SetText(int count) => mText.SetText($"x{count}");

    public void OnAcquireEnd() => WorldMapManager.Instance.RemoveStepRewardItem(this);

    public void Clear() => Node.Destroy();
}
