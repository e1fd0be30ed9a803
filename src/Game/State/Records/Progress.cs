using Brambello.Game.Core.Packing;

namespace Brambello.Game.State.Records;

/// <summary>A quest of the day.</summary>
public sealed class QuestApiData : IPacked
{
    /// <summary>1 when that has happened.</summary>
    public short done, rewarded;
    public int questId, count;

    /// <summary>When it was done.</summary>
    public long time;

    public void Pack(ref Packer p)
    {
        p.Value(ref done);
        p.Value(ref rewarded);
        p.Value(ref questId);
        p.Value(ref count);
        p.Value(ref time);
    }
}

/// <summary>The player's progress in a live event. Only that event knows what the numbers mean.</summary>
public sealed class EventApiData : IPacked
{
    public string name = "";
    public long eventId;
    public int last;
    public long time;
    public List<List<long>> data = [];

    public void Pack(ref Packer p)
    {
        p.Value(ref name);
        p.Value(ref eventId);
        p.Value(ref last);
        p.Value(ref time);
        p.Rows(ref data);
    }

    public bool IsSynced(EventApiData? other) => other is not null && (eventId, last, time) == (other.eventId, other.last, other.time)
        && data.Count == other.data.Count && data.Zip(other.data).All(static rows => rows.First.SequenceEqual(rows.Second));
}

/// <summary>How many ads of a kind were watched today.</summary>
public sealed class AdrewardApiData : IPacked
{
    public short type = 1, count;

    public void Pack(ref Packer p)
    {
        p.Value(ref type);
        p.Value(ref count);
    }

    public bool IsSynced(AdrewardApiData? other) => other is not null && (type, count) == (other.type, other.count);

    /// <summary>Takes over the other's values. The game doesn't use it yet.</summary>
    public void CopyTo(AdrewardApiData other) => (type, count) = (other.type, other.count);
}

/// <summary>The offer for beginners.</summary>
public sealed class BeginnerPackageTabData : IPacked
{
    /// <summary>1 when the lobby has shown it.</summary>
    public short isLobbyShow;

    /// <summary>When the offer began; 0 before that.</summary>
    public long start;

    public void Pack(ref Packer p)
    {
        p.Value(ref isLobbyShow);
        p.Value(ref start);
    }

    public bool IsSynced(BeginnerPackageTabData? other) => other is not null && (start, isLobbyShow) == (other.start, other.isLobbyShow);
}

/// <summary>A live event of the schedule. It runs while the server's time lies between its begin and end.</summary>
public sealed class EventMasterData : IPacked
{
    /// <summary>A <see cref="Events.LimitedEvent"/>.</summary>
    public string name = "";

    /// <summary>The place of its button in the lobby.</summary>
    public short widget;
    public int param1, param2;
    public long id, begin, end;
    public List<int> rewardItem = [], rewardQuantity = [];

    public void Pack(ref Packer p)
    {
        p.Value(ref name);
        p.Value(ref widget);
        p.Value(ref param1);
        p.Value(ref param2);
        p.Value(ref id);
        p.Value(ref begin);
        p.Value(ref end);
        p.Numbers(ref rewardItem);
        p.Numbers(ref rewardQuantity);
    }
}
