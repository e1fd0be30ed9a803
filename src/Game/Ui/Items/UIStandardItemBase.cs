using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;

namespace Brambello.Game.Ui.Items;

/// <summary>Draws an item by its row in the tables; nothing for one that has none.</summary>
public class UIStandardItemBase : Component
{
    public AtlasSprite? mIcon;

    public virtual void SetItemInfo(int index, UIStandardItem? item)
    {
        var row = GameTableManager.GetNullableData<ItemTable>(index);
        mIcon.SetSprite(row?.icon ?? "", snap: row is not null);
        item.Alive()?.IsPackageItem(row?.package > 0);
    }
}

/// <summary>An item that stands for a piece of the puzzle is drawn over the piece's background. The game doesn't use it yet.</summary>
public sealed class UIStandardItemPiece : UIStandardItemBase
{
    public AtlasSprite? mIconPiece, mIconPieceBackGround;

    public override void SetItemInfo(int index, UIStandardItem? item)
    {
        base.SetItemInfo(index, item);
        var row = GameTableManager.GetNullableData<PieceTable>(index);
        mIconPiece.SetSprite(row?.imgTop ?? "");
        mIconPieceBackGround.SetSprite(row?.imgBG ?? "");
    }
}

/// <summary>The game doesn't use it yet.</summary>
public sealed class UIStandardItemCharacter : UIStandardItemBase;
