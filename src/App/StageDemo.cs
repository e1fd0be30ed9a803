using System.Text;
using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Core;
using Brambello.Game.Core.Scenes;
using Brambello.Game.Puzzle.Levels;
using Brambello.Game.Stage;
using Brambello.Game.Stage.Popups;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.App;

internal static class StageDemo
{
    public static void Open(World world)
    {
        TemplateElements.AddTo(world.Builder);
        world.Scenes.LoadNow("FirstScene");
        GameSceneManager.Instance.Start(Play(world));
    }

    private static IEnumerator<Wait> Play(World world)
    {
        yield return Wait.Until(() => GameSceneManager.Instance.GetCurSceneType() == GameSceneType.LoginScene);
        yield return 0.3;
        foreach (string file in Directory.EnumerateFiles(ResourceUtils.ToStreamingAssetsPath("assetbundles")))
            if (!file.EndsWith(".txt")) AssetBundleManager.Instance.LoadFileAssetBundle(Path.GetFileName(file));
        string[] words = (Environment.GetEnvironmentVariable("DEMO") ?? "").Split(' ');
        int phases = words.Contains("phases") ? 3 : 1;
        bool time = words.Contains("time");
        int goalCount = words.Contains("goals4") ? 4 : words.Contains("goals3") ? 3 : 2;
        int limit = words.Contains("few") ? 7 : 23;
        var old = Run.Of<TextAssets>().FromArchives;
        var files = new Dictionary<string, string>
        {
            ["tables/stage.csv"] = $"index,phaseWay,name,bossStage,recommendSkill,mapId\n10001,Right,0,0,{{Destroy}},\"{{{string.Join(',', Enumerable.Range(1, phases))}}}\"",
            ["tables/stage_normal.csv"] = $"index,limitType,stage,gold,heart,limitValue,rewardId,rewardCnt,bgmSound,starScore,hintVideoLink,starGold\n10001,{(time ? "Time" : "Moves")},10001,2,0,{limit},0,0,\"{{11}}\",\"{{2000,5000,9000}}\",,\"{{1,1,2}}\"",
        };
        Run.Of<TextAssets>().FromArchives = path => files.TryGetValue(path, out string? text) ? Encoding.UTF8.GetBytes(text) : old?.Invoke(path);
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables()) { }
        var blocks = new[] { 102, 105, 101, 106 };
        for (int phase = 1; phase <= phases; phase++) files[$"levels/{phase}.json"] = LevelFile.Records.Write(MakeLevel(phase, blocks.Take(goalCount)));
        GameSceneManager.Instance.ChangeScene(GameSceneType.StageScene, new StageData { sceneName = "StageScene" }, false);
        yield return Wait.Until(() => GameSceneManager.Instance.GetCurSceneType() == GameSceneType.StageScene);
        yield return 0.5;
        PuzzleStageManager.Instance.LastSelectedStage = 10001;
        CachingManager.Instance.Stages.SetLastSelectStage(StageModeType.Normal, 10001);
        PuzzleStageManager.Instance.OnEnterScene();
        var stage = PuzzleStageManager.Instance;
        Action(world, "good", () => stage.CurrentScreen!.SetCompliment(6));
        Action(world, "great", () => stage.CurrentScreen!.SetCompliment(10));
        Action(world, "excellent", () => stage.CurrentScreen!.SetCompliment(15));
        Action(world, "awesome", () => stage.CurrentScreen!.SetCompliment(21));
        Action(world, "limit5", () => stage.SetLimit(5));
        Action(world, "score", () => stage.UpdateScore(3000));
        Action(world, "skip", () => stage.CurrentScreen!.ShowAwardSpecialSkipBtn(true));
        Action(world, "frame", () => stage.CurrentScreen!.ShowStageFinishFrame(true, null));
        Action(world, "continue0", () => UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>()!.OpenPopup(0));
        Action(world, "continue5", () => UIManager.Instance.OpenModalWindow<UIMissionContinuePopup>()!.OpenPopup(5));
        Action(world, "award", () => UIManager.Instance.OpenModalWindow<UIStageAwardPopup>()!.OpenPopup(null));
        Action(world, "shuffle", () => UIManager.Instance.OpenModalWindow<UIRegenLevelPopup>()!.OpenPopup(null, null));
        Action(world, "shuffled", () => UIManager.Instance.OpenModalWindow<UIRegenLevelPopup>()!.CloseTrigger());
        Action(world, "pause", stage.OnPauseButtonPressed);
        Action(world, "boss", () => UIManager.Instance.OpenModalWindow<UIMissionAlarmPopup>()!.OpenPopup(1, [], null));
        Action(world, "win", () => { foreach (var g in stage.CurrentPhaseBoard!.CurrentLevel!.goals.OfType<CollectBlockGoal>()) for (int i = 0; i < g.amount; i++) stage.CurrentScore.GoalCollectCount(g.collect, g.collect); stage.CurrentScreen!.UpdateGoals(stage.CurrentScore); stage.CheckEndGame(); });
    }

    private static void Action(World world, string name, Action act)
    {
        var node = world.Builder.Build(world.Templates.Read(name, """<panel layer="Top" order="5000"><sprite name="x" size="6,6" block="true"/></panel>""")!);
        node.Name = name + "_panel";
        node.LocalPosition = new(-530 + count++ * 10, 950, 0);
        var button = node.ChildAt(0);
        button.Name = name;
        ClickListener.On(button).Clicked += _ => act();
    }

    private static int count;

    private static Level MakeLevel(int id, IEnumerable<int> goals)
    {
        var level = new Level { id = id, width = 9, height = 9, availableColors = [BlockColor.Red, BlockColor.Green, BlockColor.Blue, BlockColor.Yellow, BlockColor.Orange] };
        foreach (int goal in goals) level.goals.Add(new CollectColorBlockGoal { collect = goal, amount = 18 + goal % 3 });
        level.tileLayers[TileLayer.Center] = [.. Enumerable.Range(0, 81).Select(i => (LevelTile)new ColorTile { color = BlockColor.Random, index = 101, x = i % 9, y = i / 9 })];
        level.SetDefaultSpawnerGroup(1);
        level.spawners.Add(new ColorLevelSpawner { groupID = 1 });
        return level;
    }
}
