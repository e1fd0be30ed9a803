using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Records;

// What the server is told later about everything that happened on the device. Dates are unix seconds.

/// <summary>The subject of a log entry.</summary>
public enum LogType { ACCOUNT = 1, USER, GOLD, STAR, ITEM, STAGE, DIAMOND, CHARACTER }

/// <summary>Why it happened.</summary>
public enum LogSubType
{
    USER_ATTEND = 1, STAGE_START, STAGE_END, STAGE_CONTINUE, STAGE_REWARD, SHOP_USE, SHOP_GACHA, QUEST_REWARD, MAIL_OPEN, CREATE,
    FRIEND, AD_REWARD, SHOP_GET, EVENT_REWARD, BATTLE_REWARD, CHANGE_NAME, SNS_REWARD, ATTEND_REWARD, COLLECT, STAR_INITALIZE,
    STAR_GACHA, STAGE_CLEAR_GACHA, RETURN_REWARD, STEP_USE, STEP_REWARD, PRODUCE, ITEM_SELL, MERGE_USE, MERGE_GET, ANIMAL_BUY,
    ANIMAL_LVUP, BUILD_INSTANT, PRODUCE_BOOST, ANIMAL_CARE, THEME_BUY, BUILDING_BUY, BUILDING_DEMOLISH, BUILDING_LVUP, STAGE_GET,
    GUILD_CREATE, GUILD_BADGE_CHARGE, GUILD_NAME_CHARGE, RAID_REWARD, GAME_USE, SHOP_CHARGE,
}

/// <summary>Something gained, spent or done.</summary>
public sealed class CommonLogData : IPacked
{
    public long date;

    /// <summary>A <see cref="LogType"/> and a <see cref="LogSubType"/>.</summary>
    public short type, subType;

    /// <summary>The item or stage.</summary>
    public int idx;

    /// <summary>The change, and what is held after it.</summary>
    public long quantity, total;

    /// <summary>Further values, whose meaning depends on the reason.</summary>
    public long val1, val2, val3;
    public string val4 = "";

    public void Pack(ref Packer p)
    {
        p.Value(ref date);
        p.Value(ref type);
        p.Value(ref subType);
        p.Value(ref idx);
        p.Value(ref quantity);
        p.Value(ref total);
        p.Value(ref val1);
        p.Value(ref val2);
        p.Value(ref val3);
        p.Value(ref val4);
    }
}

public sealed class ShopLogData : IPacked
{
    public int productId;

    /// <summary>The goods that paid.</summary>
    public short moneyType;
    public int price;

    /// <summary>The time that stands in for a missing date.</summary>
    public long pDate;
    public long date;

    public void Pack(ref Packer p)
    {
        p.Value(ref productId);
        p.Value(ref moneyType);
        p.Value(ref price);
        p.Value(ref pDate);
        p.Value(ref date);
    }
}

public sealed class TutorialLogData : IPacked
{
    public long date, registered;

    public void Pack(ref Packer p)
    {
        p.Value(ref date);
        p.Value(ref registered);
    }
}

/// <summary>The player came back after some days.</summary>
public sealed class ReturnLogData : IPacked
{
    public long date;
    public int days;

    public void Pack(ref Packer p)
    {
        p.Value(ref date);
        p.Value(ref days);
    }
}

/// <summary>A stage was played.</summary>
public sealed class PlayLogData : IPacked
{
    public short stageId;

    /// <summary>1 won, 0 lost, -1 given up.</summary>
    public short result;

    /// <summary>Moves left, and moves that continues brought.</summary>
    public short leftCnt, contCnt;
    public int starScore;
    public long date;
    public string itemUsedCnt = "";

    public void Pack(ref Packer p)
    {
        p.Value(ref stageId);
        p.Value(ref result);
        p.Value(ref leftCnt);
        p.Value(ref contCnt);
        p.Value(ref starScore);
        p.Value(ref date);
        p.Value(ref itemUsedCnt);
    }
}

/// <summary>A mail could not be opened.</summary>
public sealed class MailfailLog : IPacked
{
    public long date, mailId;

    public void Pack(ref Packer p)
    {
        p.Value(ref date);
        p.Value(ref mailId);
    }
}

/// <summary>The state could not be written.</summary>
public sealed class SaveFailLog : IPacked
{
    public long pDate, userKey;
    public string msg = "";

    public void Pack(ref Packer p)
    {
        p.Value(ref pDate);
        p.Value(ref userKey);
        p.Value(ref msg);
    }
}
