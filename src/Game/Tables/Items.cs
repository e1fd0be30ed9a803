namespace Brambello.Game.Tables;

/// <summary>Items that count as currencies, by their ids.</summary>
public enum GoodsType { Heart = 5, Diamond = 6, Advertisement = 7, GoodsPiece = 8, Cash = 9, Gold = 10 }

/// <summary>Items that help in a stage, by their ids: those used while it is played, and those taken along.</summary>
public static class StageItems
{
    public const int Hammer = 9010, Dynamite = 9011, Shuffle = 9012;

    public const int ThreeMoves = 9020, Rainbow = 9021, BombPair = 9022;
}

public enum ItemType { NONE = -1, GOODS = 0, AVATAR = 1, ITEMS = 2, ADREMOVE = 3, INVEN_SHOW = 5 }

public enum ShopType { HEART = 10, NORMAL_TOP = 20, NORMAL = 21, NORMAL_PACKAGE = 22, PRODUCE_BOOSTER = 60, ADREMOVE = 70 }

public enum LimitDayType { None, Once, Day, Week, Month }

public struct ItemTable
{
    /// <summary>0: no list of contents names it.</summary>
    public short show;
    public short sortTop;
    /// <summary>1: owned until a time; each one adds <see cref="limitTime"/> seconds.</summary>
    public short limitType;
    /// <summary>1: such a time runs by the server's clock.</summary>
    public short timeCheck;
    public short getAll, grade, tapID;
    /// <summary>An <see cref="ItemType"/>.</summary>
    public int invenType;
    public int index, name, desc;
    /// <summary>1: the <see cref="PackageTable"/> row of the same id tells what is inside.</summary>
    public int package;
    public int baseId;
    public long limitTime;
    public string icon, iconlist;
}

/// <summary>One entry of the gacha group <c>type</c>; <c>probability</c> is its weight.</summary>
public struct GachaTable
{
    public short type;
    public int index, probability, itemId, count;
}

public struct PackageTable
{
    public int index;
    public int[]? content;
    public long[]? count;
    public string shopImg;
}

/// <summary>The images of a piece of an item.</summary>
public struct PieceTable
{
    public short target, targetType;
    public int index;
    public string imgBG, imgTop;
}

/// <summary>A profile picture; its id is that of the item that unlocks it.</summary>
public struct AvatarTable
{
    public int index, name;
    public string profileGameImg;
}

public struct ShopTable
{
    public LimitDayType limitType;
    public short package;
    /// <summary>The <see cref="GoodsType"/> that pays.</summary>
    public short moneyType;
    public short tab, onSale, textSynth, limitCount, imgSize;
    public int index, itemId, itemCount, bonus, price;
    /// <summary>The item that describes the offer.</summary>
    public int itemIndex;
    public int sort, cooltime;
    public string productId_i, productId_g, productId_s;
}
