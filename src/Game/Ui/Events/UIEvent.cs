using System.Globalization;
using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core;

namespace Brambello.Game.Ui.Events;

/// <summary>Something to which windows and widgets may have to react. Its class is its name; a payload may tell listeners more.</summary>
public abstract class UIEventBase
{
    internal EventList<IEvent?> Listeners { get; } = new();
}

/// <summary>
/// Tells windows and widgets what happened. A manager, which lives as long as the run, listens with <c>AddEvent</c>;
/// a component uses <see cref="Listening"/>, which ends with it.
/// </summary>
public static partial class UIEvent
{
    /// <summary>The effect behind the number of hits that an obstacle took.</summary>
    private const int DamageEffect = 119796;

    private sealed class Statics
    {
        public readonly Dictionary<Type, UIEventBase> mEvents = [];

        public bool mQuestBadge, mShopFreeCharactersBadge, mShopFreeGoldBadge, mShopFreePackageBadge, mShopFreeHeartBadge, mBuyActorSpecies;
    }

    private static Statics Instance => Run.Of<Statics>();

    public static T GetUIEvent<T>() where T : UIEventBase, new()
    {
        if (!Instance.mEvents.TryGetValue(typeof(T), out var known))
            Instance.mEvents.Add(typeof(T), known = new T());
        return (T)known;
    }

    public static void AddEvent<T>(Action<IEvent?> call) where T : UIEventBase, new() => GetUIEvent<T>().Listeners.Add(call);

    public static void RemoveEvent<T>(Action<IEvent?> call) where T : UIEventBase => Known<T>()?.Listeners.Remove(call);

    public static void Invoke<T>(IEvent? data = null) where T : UIEventBase => Known<T>()?.Listeners.Raise(data);

    public static void SendSkillCancel() => Invoke<EventSkillCancel>();

    public static void SendExpression(ExpressionAni expression) => Invoke<EventChangeExpression>(new ExpressionData(expression));

    /// <summary>Lets points rise from a place on the board.</summary>
    public static void SendStageScore(int score, float pos_x, float pos_y, float pos_z, string color)
    {
        if (score <= 0)
            return;
        var tint = Color.TryParse(color, out var read) ? read : default;
        Invoke<EventStageText>(new StageTextData(StageTextType.Score, tint, score.ToString(CultureInfo.InvariantCulture), new(pos_x, pos_y, pos_z)));
    }

    /// <summary>Shows how many hits an obstacle took at once, when there were several.</summary>
    public static void SendStageDstory(int count, float pos_x, float pos_y, float pos_z)
    {
        if (Math.Abs((long)count) < 2)
            return;

        var place = new Vector3(pos_x, pos_y, pos_z);
        if (EffectManager.Instance.GetPoolOrInstanceObject(DamageEffect) is { } effect)
            effect.Position = place;
        string text = string.Create(CultureInfo.InvariantCulture, $"-{Math.Abs((long)count)}");
        Invoke<EventStageText>(new StageTextData(StageTextType.Destory, new Color(1, 0, 0), text, place));
    }

    private static UIEventBase? Known<T>() => Instance.mEvents.GetValueOrDefault(typeof(T));
}
