using System.Text.RegularExpressions;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Net;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Account.Options;

/// <summary>The form for a question to the support. It needs no login.</summary>
[GallerySample]
public sealed partial class UIServiceCenterPopup : UIBasePopup
{
    private const int PlayerName = 1000089, PlayerNumber = 1000066, ChooseType = 1000091, NoInquiry = 1000106, BadAddress = 1000107, Thanks = 1200031;
    private const int LongestInquiry = 256, NoType = -1;
    private const string Word = "[a-zA-Z0-9!#$%&'*+/=?^_`{|}~-]+", DomainLabel = "[a-zA-Z0-9]([a-zA-Z0-9-]*[a-zA-Z0-9])?";

    private static readonly int[] mTypeStringIndexArray = [1000063, 1000093, 1000094, 1000095];
    private static readonly Color promptColor = new(216 / 255f, 18 / 255f, 0), chosenColor = new(165 / 255f, 113 / 255f, 76 / 255f);

    /// <summary>The list of topics, and the tick of each.</summary>
    public Node? mTypeSelectGroup;
    public Node[] mSelectObjectArray = [];
    public Label? mPid, mNickName, mInquireTextCount, mInquireType;
    public TextInput mInquireInput = null!, mMailInput = null!;

    private int mTypeSelectIndex = NoType;
    private string mInquireInputString = "";

    private static WebManager Web => WebManager.Instance;

    /// <summary>Topics count from 1; a player who chose none asks about the last.</summary>
    private short InquiryType => (short)(mTypeSelectIndex == NoType ? mTypeStringIndexArray.Length : mTypeSelectIndex + 1);

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        mNickName.SetText(UIUtils.StringFormat(PlayerName, CachingManager.Instance.Player.GetUserName()));
        mPid.SetText(UIUtils.StringFormat(PlayerNumber, GameAccountManager.Instance.GetPID()));
        mMailInput.Value = "";
        OnInquireChange("");
        OnSelectType(NoType);
    }

    [Operation]
    public void OnInquireChange(string text)
    {
        mInquireInput.Accept(text, ref mInquireInputString);
        mInquireTextCount.SetText($"{mInquireInputString.Length}/{LongestInquiry}");
    }

    [Operation]
    public void OnTypeClick() => mTypeSelectGroup.SetActiveSelf(true);

    [Operation]
    public void OnTypeClose() => mTypeSelectGroup.SetActiveSelf(false);

    [Operation]
    public void OnSelectType(int index)
    {
        mTypeSelectIndex = index;
        foreach (var (i, mark) in mSelectObjectArray.Index())
            mark.Active = i == index;
        mInquireType.SetText(GameTableManager.GetText(index == NoType ? ChooseType : mTypeStringIndexArray[index]));
        mInquireType.SetColor(index == NoType ? promptColor : chosenColor);
        OnTypeClose();
    }

    [Operation]
    public void OnSend()
    {
        if (mIsClose)
            return;

        if (mInquireInput.Value.Length == 0)
            UIWindowToast.Show(NoInquiry);
        else if (!MailAddress().IsMatch(mMailInput.Value))
            UIWindowToast.Show(BadAddress);
        else if (!WebManager.IsConnectInternet())
            UINetworkErrorPopup.OpenNoConnection();
        else if (GameAccountManager.IsLogging())
            Web.RequestCustomerSatisfactionSend(InquiryType, mInquireInput.Value, mMailInput.Value, OnReply);
        else
            Web.RequestServerInfo(SendAsGuest, caching: true);
    }

    public override bool OnKeyEscapeExcute()
    {
        if (mTypeSelectGroup is { Active: true })
            OnTypeClose();
        else
            Close();
        return true;
    }

    [GeneratedRegex($@"{Word}(\.{Word})*@({DomainLabel}\.)+{DomainLabel}")]
    private static partial Regex MailAddress();

    private void SendAsGuest(ResponseError serverInfo)
    {
        if (serverInfo != ResponseError.NONE)
            UINetworkErrorPopup.OpenNoConnection();
        else
            Web.RequestCustomerSatisfactionGuestSend(InquiryType, mInquireInput.Value, mMailInput.Value, OnReply);
    }

    private void OnReply(RSCallBackData reply)
    {
        // The request layer tells of a member's inquiry that got no reply, but not of a guest's.
        if (reply.code == RSCallBackData.NoReply)
            UINetworkErrorPopup.OpenNoConnection();
        if (!reply.success || Destroyed)
            return;
        UIWindowToast.Show(Thanks);
        Close();
    }

    [GallerySample("topics")]
    internal static void TopicsSample() => UIManager.Instance.OpenModalWindow<UIServiceCenterPopup>()?.OnTypeClick();
}
