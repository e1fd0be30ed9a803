using Brambello.Game.Ui.Events;

namespace Brambello.Game.Ui;

/// <summary>A window that the back key closes.</summary>
public abstract class UIBasePopup : UIBaseWindow
{
    public virtual void OpenPopup(Action? closeCallback) => SetCloseCallBack(closeCallback);

    public virtual void ClosePopup() => Close();

    public override bool OnKeyEscapeExcute()
    {
        ClosePopup();
        return true;
    }

    public override bool IsKeyEscapeExcute() => true;
}

/// <summary>A window in which the player's goods or progress change: its closing writes them.</summary>
public abstract class UIWindowCache : UIBaseWindow
{
    public override void Close()
    {
        UIEvent.Invoke<UIWriteCacingEvent>();
        base.Close();
    }
}
