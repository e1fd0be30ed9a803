using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Time;
using Brambello.Game.Ui;

namespace Brambello.Game.Tools.Developer;

/// <summary>Holds the developer's components and switches them one by one, since some would cover each other or take the mouse.</summary>
public sealed class DeveloperScene : Component
{
    /// <summary>Everything that shows a text waits in here until the fonts are loaded.</summary>
    public Node Tools = null!;

    [Operation]
    public void Switch(Node tool)
    {
        tool.Active = !tool.Active;
        WindowDebugLog.AddLogText($"{tool.Name}: {(tool.Active ? "on" : "off")}");
    }

    [Operation]
    public void OpenTesterLogin() =>
        UIManager.Instance.OpenModalWindow<UIWindowTesterLogin>()
            ?.SetCloseCallBack(static () => WindowDebugLog.AddLogText($"PIN: {UIWindowTesterLogin.PlayerPIN}"));

    protected override void OnFirstFrame() => Start(Open());

    private IEnumerator<Wait> Open()
    {
        yield return Wait.For(ToolContent.LoadForPanels());
        UIManager.Instance.Initialize();
        SceneWorld.Builder.Build("developer_toys");
        Tools.Active = true;
        WindowDebugLog.AddLogText("W A S D: move. Left Shift, left Control: shake. Escape: free the cursor.");
    }
}
