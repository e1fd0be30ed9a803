using Brambello.Game.Account.Ads;
using Brambello.Game.Core.Time;
using Brambello.Game.State.Records;
using Brambello.Game.State.Sections;

namespace Brambello.Game.State;

/// <summary>How many ads of each kind were watched today. Some kinds count by the device's days, the others by the server's.</summary>
public sealed class AdCounters(CachingManager store)
{
    private AdrewardChache Local => store.GameCache.adrewardLocalTimeCache;

    private AdrewardChache Server => store.GameCache.adrewardServerTimeCache;

    public AdrewardApiData? GetAdRewardLocalTimeCache(int adType) => Local.adrewards.GetValueOrDefault(adType);

    public AdrewardApiData? GetAdRewardServerTimeCache(int adType) => Server.adrewards.GetValueOrDefault(adType);

    public void SetLocalTimeAdRewardCache(int adType, int count) => SetAdRewardCache(adType, count, Local);

    public void SetServerTimeAdRewardCache(int adType, int count) => SetAdRewardCache(adType, count, Server);

    public void AdRewardInfoLocalTimeExpireRefrsh() => AdManager.Instance.LoadLocalTimeRecord(BeginDay(Local, TimeManager.Instance.DayExprieLong));

    public void AdRewardInfoServerTimeExpireRefrsh() =>
        AdManager.Instance.LoadServerTimeRecord(BeginDay(Server, TimeManager.Instance.ServerTimeDayExpireLong));

    /// <summary>A count of 0 is not stored: only a new day takes a count back.</summary>
    private static void SetAdRewardCache(int adType, int count, AdrewardChache set)
    {
        if ((short)count != 0) set.adrewards[adType] = new() { type = (short)adType, count = (short)count };
    }

    /// <summary>Empties a set of an earlier day, and answers whether it did.</summary>
    private static bool BeginDay(AdrewardChache set, long midnight)
    {
        if (set.expire >= midnight) return false;
        set.expire = midnight;
        set.adrewards.Clear();
        return true;
    }
}
