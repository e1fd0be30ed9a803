using Brambello.Engine.Animation;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Lobby.Widgets;

/// <summary>A face on a start button, whose animation opens the next stage.</summary>
public sealed class UIFaceAni : UISpriteAniEvent
{
    private sealed class Statics
    {
        public UIFaceAni? instance;
    }

    public Animator? mAni;
    public UIWindowLobby? mLobby;

    /// <summary>Whether the animation ends in the stage's ready window, and not in <see cref="mAniendEvent"/>.</summary>
    public bool mIsShow;

    public Action? mAniendEvent { get; set; }

    /// <summary>The face that was created last.</summary>
    public static UIFaceAni? instance => Run.Of<Statics>().instance.Alive();

    /// <summary>The game doesn't use it yet.</summary>
    public static void OnStageSelectDisable()
    {
        if (instance is { mIsShow: true, Node.Active: true } face)
            face.OnStageClickAniStart();
    }

    [Operation]
    public void OnStageShow()
    {
        UIUtils.SetClickLock(false);
        if (mIsShow)
            OnStageClickAniStart();
        else
            mAniendEvent?.Invoke();
    }

    [Operation]
    public void OnStageClickAniStart() => mLobby.Alive()?.OnBestStage();

    protected override void OnCreate() => Run.Of<Statics>().instance = this;
}
