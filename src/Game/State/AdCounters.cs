using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Time;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;

namespace Brambello.Game.State;

/// <summary>How many ads of each kind were watched today. Some kinds count by the device's days, the others by the server's.</summary>
public sealed class AdCounters(CachingManager store)
{
    /// <summary>The sets that the ads' records were last made from.</summary>
    private AdrewardChache? loadedLocal, loadedServer;

    private AdrewardChache Local => store.GameCache.adrewardLocalTimeCache;

    private AdrewardChache Server => store.GameCache.adrewardServerTimeCache;

    public AdrewardApiData? GetAdRewardLocalTimeCache(int adType) => Local.adrewards.GetValueOrDefault(adType);

    public AdrewardApiData? GetAdRewardServerTimeCache(int adType) => Server.adrewards.GetValueOrDefault(adType);

    public void SetLocalTimeAdRewardCache(int adType, int count) => SetAdRewardCache(adType, count, Local);

    public void SetServerTimeAdRewardCache(int adType, int count) => SetAdRewardCache(adType, count, Server);

    public void AdRewardInfoLocalTimeExpireRefrsh() =>
        AdManager.Instance.LoadLocalTimeRecord(Renew(Local, TimeManager.Instance.DayExprieLong, ref loadedLocal));

    public void AdRewardInfoServerTimeExpireRefrsh() =>
        AdManager.Instance.LoadServerTimeRecord(Renew(Server, TimeManager.Instance.ServerTimeDayExpireLong, ref loadedServer));

    /// <summary>A count of 0 is not stored: only a new day takes a count back.</summary>
    private static void SetAdRewardCache(int adType, int count, AdrewardChache set)
    {
        if ((short)count != 0)
            set.adrewards[adType] = new() { type = (short)adType, count = (short)count };
    }

    /// <summary>Empties a set of an earlier day. True if it did, or if a download or a new account has brought another set.</summary>
    private static bool Renew(AdrewardChache set, long midnight, ref AdrewardChache? loaded)
    {
        bool isReplaced = set != loaded;
        loaded = set;
        if (!Calendar.IsPast(set.expire, midnight))
            return isReplaced;

        set.expire = midnight;
        set.adrewards.Clear();
        return true;
    }
}
