using Brambello.Engine.Scenes;
using Brambello.Engine.Time;

namespace Brambello.Game.Tools.Simulator.Panels;

/// <summary>Loads what the panels need, and opens them with the saved tasks.</summary>
public sealed class SimulatorScene : Component
{
    public PuzzleSimulatorMainUI Panels = null!;

    protected override void OnFirstFrame() => Start(Open());

    private IEnumerator<Wait> Open()
    {
        yield return Wait.For(ToolContent.LoadForPanels());
        Panels.LogUI.Node.Active = true;
        Panels.Initialize();
        Panels.LoadTask();
        Panels.Open();
    }
}
