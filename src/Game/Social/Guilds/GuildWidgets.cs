using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Social.Guilds;

/// <summary>Shows badges, languages and rules of joining in the same way in every guild window and row.</summary>
public static class GuildWidgets
{
    private const int OpenToEveryone = 1021004, ByApproval = 1021005;

    public static int MemberLimit => GameTableManager.Instance.ContentsConf?.teamMemberLimit ?? 0;

    /// <summary>Hides the sprite and returns false when there is no such badge.</summary>
    public static bool ShowBadge(this AtlasSprite? sprite, int badge)
    {
        bool exists = GameTableManager.GetData<GuildBadgeTable>(badge, out var row);
        sprite.SetActiveSelf(exists);
        if (exists)
            sprite.SetSprite(row.resources ?? "");
        return exists;
    }

    public static void ShowLanguage(this AtlasSprite? sprite, int language) => sprite.SetSprite($"text_language_{language:D2}");

    public static void ShowLanguageCode(this AtlasSprite? sprite, int language) => sprite.SetSprite($"text_code_{language:D2}");

    public static void ShowJoinType(this Label? label, int joinType) => label.SetText(GameTableManager.GetText(joinType == 0 ? OpenToEveryone : ByApproval));

    public static void ShowMemberCount(this Label? label, GuildData guild) => label.SetText($"{guild.memberCnt}/{MemberLimit}");

    /// <summary>Shows these entries from the first one on.</summary>
    public static void ShowRows<TRow, TEntry>(this UIListView? list, IReadOnlyList<TEntry> entries, Action<TRow, TEntry> fill) where TRow : Component
    {
        if (list is null)
            return;

        list.OnUpdateItem = (index, cell) =>
        {
            if (index < entries.Count && cell.Get<TRow>() is { } row)
                fill(row, entries[index]);
        };
        if (list.ScrollShowMaxItemCount() == 0)
            list.Init(itemSizeX: 0, itemSizeY: 0, itemCount: 0, forceItemSize: false);
        list.SetItemCount(entries.Count, refresh: false);
        list.Reset();
    }
}
