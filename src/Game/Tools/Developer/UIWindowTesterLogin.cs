using Brambello.Engine.Hosting;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Tools.Developer;

/// <summary>Asks a tester for the PIN of a playtest. The game itself never opens it.</summary>
[GallerySample]
public sealed class UIWindowTesterLogin : UIBaseWindow
{
    private const int SubmitSound = 110000001;

    /// <summary>The last input that was accepted.</summary>
    private string mPreID = "";

    private string uid = "";

    public Label mVersion = null!;
    public TextInput mInput = null!;

    /// <summary>What was submitted; null when no such window was made.</summary>
    public static string? PlayerPIN => UIManager.Instance.FindUIWindow<UIWindowTesterLogin>(active: false)?.uid;

    [Operation]
    public void OnChangeLoginID()
    {
        string text = mInput.Value.Trim();
        if (!GameTableManager.CheckingSpecialText(text))
            mPreID = text;
        mInput.Value = mPreID;
    }

    [Operation]
    public void OnKeySubmitLogin()
    {
        if (mInput.Value.Length == 0)
            return;
        uid = mInput.Value;
        SoundManager.Instance.PlaySound(SubmitSound);
    }

    protected override void OnCreate()
    {
        var configuration = Run.Get<GameConfiguration>() ?? GameConfiguration.Load();
        mVersion.Text = $"{AppInfo.Instance.Version}({configuration?.GetServerInfoDomainType()})";
        base.OnCreate();
    }
}
