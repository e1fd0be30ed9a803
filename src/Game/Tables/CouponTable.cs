namespace Brambello.Game.Tables;

/// <summary>A code and its goods. Only the server has this table.</summary>
public sealed class CouponTable
{
    public int index;

    /// <summary>What a player types, in whatever case.</summary>
    public string keyword = "";
    public int[] itemId = [], count = [];

    /// <summary>Unix seconds; 0 for never.</summary>
    public long end;
}
