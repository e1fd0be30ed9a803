using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Net;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Ui.Dialogs;

/// <summary>
/// Covers the screen while the game waits for a server. Touches are blocked at once; that it waits is shown after a second.
/// It goes away after a time-out, also when nobody stops it.
/// </summary>
public sealed class UIIndicator : MonoSingleton<UIIndicator>
{
    private const string TemplatePath = ResourceUtils.UI_TEMPLATES_DIR + "/UIIndicator";

    /// <summary>Seconds before it is shown, so that a quick reply passes unseen.</summary>
    private const float Grace = 1;

    private Node? mIndicator, mIndicatorAni;
    private Routine? mCorPlay;

    /// <summary>Does nothing before anybody has asked for the indicator itself.</summary>
    public static void SetIndicator(bool isShow, bool isImmediate)
    {
        if (!IsInstance())
            return;

        if (isShow)
            Instance.StartIndicator(isImmediate, -1, TextId.PleaseWait);
        else
            Instance.StopIndicator(isCheckPacket: false);
    }

    public static bool IsIndicate() => IsInstance() && Instance.mIndicator.Alive() is { Active: true };

    /// <summary>Without a time-out of its own it waits as long as a request may take.</summary>
    public void StartIndicator(bool isImmediate, float timeoutSec, int strKey)
    {
        if (mIndicator.Gone() && UIRootDontDestory.GetTransform() is { } root)
        {
            mIndicator = SceneObjectFactory.CreateObejct(ResourcesManager.LoadResource<Template>(TemplatePath, cache: false), root);
            mIndicatorAni = mIndicator?.Find("ani");
        }

        if (mIndicatorAni.Alive()?.GetBelow<UILocailLabel>(hiddenToo: true) is { } label)
            label.Text = GameTableManager.GetText(strKey);
        mIndicator.SetActiveSelf(true);
        Stop(mCorPlay);
        mCorPlay = Start(Play(isImmediate, timeoutSec));
    }

    /// <summary>With <paramref name="isCheckPacket"/> it stays while other requests wait for their turn.</summary>
    public void StopIndicator(bool isCheckPacket)
    {
        if (isCheckPacket && WebManager.IsExistReqQueue())
            return;
        Stop(mCorPlay);
        mIndicator.SetActiveSelf(false);
    }

    private IEnumerator<Wait> Play(bool isImmediate, float timeoutSec)
    {
        if (timeoutSec <= 0)
            timeoutSec = GameTableManager.Instance.PlatformWebRequestTimeOut + 0.1f;
        mIndicatorAni.SetActiveSelf(isImmediate);
        if (!isImmediate)
        {
            timeoutSec -= Grace;
            yield return Wait.Real(Grace);
            mIndicatorAni.SetActiveSelf(true);
        }

        yield return Wait.Real(timeoutSec);
        StopIndicator(isCheckPacket: false);
    }

    [GallerySample(Seconds = 1.6)]
    internal static void Sample() => Instance.StartIndicator(isImmediate: false, timeoutSec: 4, TextId.PleaseWait);
}
