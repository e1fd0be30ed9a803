using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>A button that sounds.</summary>
public class UICustomButton : Button
{
    /// <summary>A row of the sound tables; none when it is negative.</summary>
    public int mSoundIndex = -1;

    /// <summary>Only the main mouse button counts, and no click while another is handed out or after the window has begun to close.</summary>
    protected bool TakesClick =>
        IsEnabled && SceneWorld.Touches.CurrentButton is null && SceneWorld.Touches.CurrentId is not (Input.MouseRight or Input.MouseMiddle)
        && Node.GetAbove<UIBaseWindow>() is not { mIsClose: true };

    public override void OnClick()
    {
        if (!TakesClick)
            return;

        base.OnClick();
        if (mSoundIndex >= 0)
            SoundManager.Instance.PlaySound(mSoundIndex);
    }
}
