using Brambello.Game.Core;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Social.Guilds.Management;

/// <summary>The leader's lists of members and applicants. No tick outlasts it.</summary>
public sealed class UIGuildManagementPopup : UIGuildTabWindow
{
    public enum GuildManagementTab { NONE, MEMBER, JOINWAIT }

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        Guilds.ClearMyGuildMarkingMember();
        ChangeTab((int)GuildManagementTab.MEMBER);
    }

    public override void Close()
    {
        Guilds.ClearMyGuildMarkingMember();
        base.Close();
    }

    protected override void OnCreate()
    {
        base.OnCreate();
        foreach (var page in mTabPages)
            page?.SetParent(this);
        this.ListenUntilDestroyed<EventGuildRefresh>(OnRefresh);
    }

    protected override bool HasNews(int tab) => tab == (int)GuildManagementTab.JOINWAIT && Guilds.IsExistMyGuildJoinWaitMember();

    private void OnRefresh(IEvent? data)
    {
        if (Node.Active)
            ShowTabPage();
    }

    [GallerySample]
    internal static void Sample() => OpenSample(GuildManagementTab.MEMBER);

    [GallerySample("applicants")]
    internal static void ApplicantsSample() => OpenSample(GuildManagementTab.JOINWAIT);

    private static void OpenSample(GuildManagementTab tab)
    {
        GuildSamples.Join();
        UIManager.Instance.OpenModalWindow<UIGuildManagementPopup>()?.ChangeTab((int)tab);
    }
}
