/*
 * Builds the console window from a template and hands lines of text to the ConsoleController below
 * it. Initialize has to come first: until a window exists, Controller is null and Output,
 * OutputColor and Clean have no effect. Initialize also registers two commands with
 * ConsoleCommands, which runs them and returns their answer to its caller instead of printing it
 * here. While enabled, the manager draws a small button in the overlay pass.
 */
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Assets;
using Brambello.Game.Core;

namespace Brambello.Game.Tools;

/// <summary>Cheats that a developer may switch on.</summary>
[Flags]
public enum CheatKey { None }

/// <summary>The developer's console. The game itself never opens it.</summary>
public sealed class ConsoleManager : MonoSingleton<ConsoleManager>
{
    private const string Template = "UI/Console Root", Help = "도움말", CleanUp = "콘솔정리";

    private static readonly Color yellow = new(1, 0.92f, 0.016f);

    private CheatKey mConsoleCheat;
    private Node? mConsoleWindow;

    /// <summary>
    /// Looked up anew at each use, so a window that has gone gives null instead of a stale
    /// controller.
    /// </summary>
    private ConsoleController? Controller => mConsoleWindow.Alive()?.GetBelow<ConsoleController>(hiddenToo: true);

    /// <summary>Without its template there is no console, and what is told to it is lost.</summary>
    public void Initialize()
    {
        // While a window lives, a second call ends here. After it has gone, registering again just
        // replaces the commands of the same name.
        if (!mConsoleWindow.Gone() || ResourcesManager.Load<Template>(Template, bundle: false) is not { } template)
            return;

        mConsoleWindow = SceneObjectFactory.CreateObejct(template, Node);
        var commands = ConsoleCommands.Instance;
        commands.Register(Help, "등록된 코맨드 리스트 출력", "도움말 [코맨드]", commands.Help);
        commands.Register(CleanUp, "콘솔창 텍스트 초기화", "콘솔정리", CleanConsole);
    }

    public void Output(string text, params object?[] args) => Controller?.AddLine(Text.Format(text, args));

    public void OutputColor(Color color, string text, params object?[] args) => Controller?.AddLine(Text.Format(text, args).ToColorTag(color));

    public void Clean() => Controller?.Clear();

    /// <summary>Does nothing: the console is always open.</summary>
    public void Toggle() { }

    public void AddCheat(CheatKey cheat) => mConsoleCheat |= cheat;

    public void RemoveCheat(CheatKey cheat) => mConsoleCheat &= ~cheat;

    /// <summary>
    /// Asks IsInstance before touching Instance, so the answer without a manager is false. None is
    /// 0 and therefore also gives false.
    /// </summary>
    public static bool HasCheat(CheatKey cheat) => IsInstance() && (Instance.mConsoleCheat & cheat) != 0;

    public static string CleanConsole(string[] args)
    {
        if (IsInstance())
            Instance.Clean();
        return "입력된 코맨드 키워드 정리".ToColorTag(yellow);
    }

    protected override void OnEnable() => SceneWorld.Overlay.Pass.Add(DrawButton);

    protected override void OnDisable() => SceneWorld.Overlay.Pass.Remove(DrawButton);

    private void DrawButton(Overlay overlay)
    {
        // The button scales with the window: at 1000 by 2000 pixels it starts at y 1600 and is 60
        // by 80.
        float width = SceneWorld.Screen.Width, height = SceneWorld.Screen.Height;
        if (overlay.Button(new(5, height * 0.8f, width * 0.06f, height * 0.04f), "..."))
            Toggle();
    }
}
