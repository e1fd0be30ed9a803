using Brambello.Engine.Scripting;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui.Events;
using Brambello.Game.WorldMap.Themes;

namespace Brambello.Game.Tools;

/// <summary>Lets a script look at a theme without playing its stages first.</summary>
public static class WorldSteps
{
    /// <summary>"built 313016" shows the farm with its first fifteen steps taken, and the stage won that the next one waits for.</summary>
    public static ScriptCommand Built { get; } = new("built STEP", Build);

    private static IEnumerable<Step> Build(string argument)
    {
        if (!int.TryParse(argument, out int navi) || !GameTableManager.GetData<WorldNaviTable>(navi, out var next))
            throw new ArgumentException($"\"{argument}\" is no step of a theme.");

        var store = CachingManager.Instance;
        store.Stages.SetFinalStage(next.stageRequire);
        store.Worlds.SetNaviIndex(next.theme, navi);
        store.Actors.GetActorList(next.theme)?.Clear();
        store.Actors.ActorWrappingData();
        UIEvent.Invoke<EventLobbyRefresh>();
        UIWorldWidget.ChangeTheme(next.theme);
        yield return new Step.Until(nameof(UILoadThemeFade), Shown: false, Limit: 10);
    }
}
