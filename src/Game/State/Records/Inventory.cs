using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Records;

// What the player owns. These records are kept in memory, saved, and exchanged with the server; their member names are the same everywhere.
// "IsSynced" tells whether a record can be left out of an upload: not every difference counts.

/// <summary>Items of one kind.</summary>
public sealed class ItemApiData : IPacked
{
    /// <summary>The base id, which several rows of the item table may share.</summary>
    public int itemId;
    public long quantity;

    /// <summary>When a timed item ends; 0 for one that stays.</summary>
    public long expire;
    public long created;

    /// <summary>Seconds by which a timed item was begun earlier, since it lay ahead of the device's clock.</summary>
    public long advance;

    public void Pack(ref Packer p)
    {
        p.Value(ref itemId);
        p.Value(ref quantity);
        p.Value(ref expire);
        p.Value(ref created);
        p.Value(ref advance);
    }

    public bool IsSynced(ItemApiData? other) =>
        other is not null && (itemId, quantity, expire, created, advance) == (other.itemId, other.quantity, other.expire, other.created, other.advance);

    /// <summary>Takes over the other's values.</summary>
    public void CopyTo(ItemApiData other) =>
        (itemId, quantity, expire, created, advance) = (other.itemId, other.quantity, other.expire, other.created, other.advance);
}

/// <summary>How often a shop row was bought.</summary>
public sealed class PurchaseApiData : IPacked
{
    public int productId;

    /// <summary>The day until which the count holds.</summary>
    public int date;
    public short count;

    /// <summary>When the row can be bought again.</summary>
    public long available;

    /// <summary>Paid with real money: the server knows already.</summary>
    public bool isCash;

    public void Pack(ref Packer p)
    {
        p.Value(ref productId);
        p.Value(ref date);
        p.Value(ref count);
        p.Value(ref available);
        p.Value(ref isCash);
    }

    public bool IsSynced(PurchaseApiData? other) => other is not null
        && (other.isCash || (productId, date, count, available) == (other.productId, other.date, other.count, other.available));

    /// <inheritdoc cref="ItemApiData.CopyTo"/>
    public void CopyTo(PurchaseApiData other) => (productId, date, count, available) = (other.productId, other.date, other.count, other.available);
}

/// <summary>Hearts are what a stage costs; they come back with time.</summary>
public sealed class HeartTabData : IPacked
{
    public int heart;

    /// <summary>The time from which the next heart is counted.</summary>
    public long heartRT;

    /// <summary>This counts the stages that were started.</summary>
    public long exp;
    public long offExp;

    public void Pack(ref Packer p)
    {
        p.Value(ref heart);
        p.Value(ref heartRT);
        p.Value(ref exp);
        p.Value(ref offExp);
    }

    public bool IsSynced(HeartTabData? other) =>
        other is not null && (heart, heartRT, exp, offExp) == (other.heart, other.heartRT, other.exp, other.offExp);
}

public sealed class GoldTabData : IPacked
{
    public long gold;

    /// <summary>The part of it that was bought with money, which is spent first.</summary>
    public long paidGold;

    /// <summary>All that was ever bought, and ever spent.</summary>
    public long paidGoldSum, usedGold;

    public void Pack(ref Packer p)
    {
        p.Value(ref gold);
        p.Value(ref paidGold);
        p.Value(ref paidGoldSum);
        p.Value(ref usedGold);
    }

    public bool IsSynced(GoldTabData? other) =>
        other is not null && (gold, paidGold, paidGoldSum, usedGold) == (other.gold, other.paidGold, other.paidGoldSum, other.usedGold);
}

/// <inheritdoc cref="GoldTabData"/>
public sealed class DiaTabData : IPacked
{
    public long diamond, paidDia, paidDiaSum, usedDia;

    public void Pack(ref Packer p)
    {
        p.Value(ref diamond);
        p.Value(ref paidDia);
        p.Value(ref paidDiaSum);
        p.Value(ref usedDia);
    }

    public bool IsSynced(DiaTabData? other) =>
        other is not null && (diamond, paidDia, paidDiaSum, usedDia) == (other.diamond, other.paidDia, other.paidDiaSum, other.usedDia);
}

/// <summary>Star pieces, and how far the player has come.</summary>
public sealed class StarTabData : IPacked
{
    public short star, finalStage, rewardedStage;

    /// <summary>How often the state was saved with a change. Of two copies that have won the same stages, the one with more has come further.</summary>
    public int saves;

    public void Pack(ref Packer p)
    {
        p.Value(ref star);
        p.Value(ref finalStage);
        p.Value(ref rewardedStage);
        p.Value(ref saves);
    }

    public bool IsSynced(StarTabData? other) => other is not null
        && (star, finalStage, rewardedStage, saves) == (other.star, other.finalStage, other.rewardedStage, other.saves);
}
