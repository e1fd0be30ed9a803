using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Core.Language;
using Brambello.Game.Flow;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Ready;
using Brambello.Game.Stage.Results;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Fades;

namespace Brambello.App;

/// <summary>A list of the game's windows, to open them and look at them. Scripts tap its buttons by name.</summary>
internal sealed class Gallery : Component
{
    private const int Columns = 3;
    private const float ColumnWidth = 350, RowHeight = 120;

    private static readonly string[] archives = ["boards", "effects", "images", "levels", "sounds", "tables", "tiles", "uitemplates"];

    private static readonly (string Name, Action Show)[] entries =
    [
        ("dialog", () => UIWindowDialogCommon.BaseOpen(100000089, null)),
        ("dialog_long", () => UIWindowDialogCommon.BaseOpen(100000164, 100001102, null)),
        ("toast", () => UIWindowToast.Open(GameTableManager.GetText(100000116), 2)),
        ("toast_long", () => UIWindowToast.Open(GameTableManager.GetText(100000173), 2)),
        ("network", () => UINetworkErrorPopup.Open(100000146, 100000094, 100000145, null, 1004)),
        ("indicator", () => UIIndicator.Instance.StartIndicator(false, 4, 100000095)),
        ("loading", () =>
        {
            UIWindowSceneLoading.Show();
            GameSceneManager.Instance.DelayAction(3, () => UIWindowSceneLoading.End(null));
        }),
        ("fade_alpha", () => UIFade.FadeInOut(FadeState.ALPHA, null, 0.5f, 0, 0.5f)),
        ("fade_scale", () => UIFade.FadeInOut(FadeState.SCALE, null, 0.7f, 0, 0.5f)),
        ("ready", static () =>
        {
            CachingManager.Instance.Stages.SetLastSelectStage(StageModeType.Normal, 10002);
            UIManager.Instance.OpenModalWindow<UIWindowStageReady>()?.SetStageEnterEvent(false, null);
        }),
        ("won", static () => ShowResult(first: true, 3, (6, 25), (9020, 1), (10, 1200))),
        ("won_again", static () => ShowResult(first: false, 1, (6, 4))),
        ("english", () => Speak(LanguageType.English)),
        ("korean", () => Speak(LanguageType.Korean)),
        ("german", () => Speak(LanguageType.German)),
    ];

    /// <summary>Takes the login's place, where all that is built in is loaded.</summary>
    public static void Open(SceneWorld world) => GameSceneManager.Instance.Start(Wait(world));

    private static IEnumerator<Wait> Wait(SceneWorld world)
    {
        yield return Engine.Time.Wait.Until(() => GameSceneManager.Instance.GetCurSceneType() == GameSceneType.LoginScene);
        yield return 0.5;
        UIManager.Instance.RemoveUISubTopLayer();
        foreach (string archive in archives) AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables()) { }
        CachingManager.Instance.ExpireDataInitialize();
        world.Builder.Build(world.Templates.Read("ground", """<panel order="-1"><use template="lobby_meadow"/></panel>""")!);
        var list = world.Builder.Build(world.Templates.Read("gallery", "<panel/>")!);
        for (int i = 0; i < entries.Length; i++)
        {
            var (name, show) = entries[i];
            var button = world.Builder.Build(world.Templates.Read(name, $"""<button style="button.blue" text="={name}" size="330,110" textStyle="number.light"/>""")!, list);
            button.LocalPosition = new((i % Columns - 1) * ColumnWidth, 850 - i / Columns * RowHeight, 0);
            button.Get<Button>()!.Clicked.Add(_ => show());
        }
    }

    private static void ShowResult(bool first, short stars, params ReadOnlySpan<(int Item, int Count)> rewards)
    {
        CachingManager.Instance.Stages.SetLastSelectStage(StageModeType.Normal, 10002);
        var result = new UIGameReultData { mMode = StageModeType.Normal, mFirstClear = first, mResult = 1, mGrade = stars, mStageId = 10002, mEventRate = 2, mScore = 25867 };
        foreach (var (item, count) in rewards) result.AddReceived(item, count);
        UIManager.Instance.OpenModalWindow<UIWindowGameResultNormal>(result);
    }

    private static void Speak(LanguageType language)
    {
        LocailManager.Instance.ChangeLanguage(language, false);
        GameTableManager.Instance.LoadReourceLocailTable();
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables()) { }
        LocailManager.Instance.LoadFont(true);
    }
}
