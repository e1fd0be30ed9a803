using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Assets;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core;
using Brambello.Game.Core.Language;
using Brambello.Game.Flow;
using Brambello.Game.Stage;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Tools;

/// <summary>Plays one stage for a developer, without login, patch and lobby. There is no lobby behind it: leaving the stage ends the game.</summary>
public sealed class PuzzleKickStart : Component
{
    private sealed class Statics
    {
        public PuzzleKickStart? instance;
    }

    public StageModeType mode = StageModeType.Normal;
    public short stageId = 10001;

    /// <summary>The first level of the stage, when it has started.</summary>
    public short levelId = 1;

    public short charcterIndex = 120;
    public short charcterLevel = 1;
    public bool useSkill;

    private int RowBeforeFirst => mode == StageModeType.Challenge ? 0 : GameTableManager.mStartStageIndex - 1;

    public static PuzzleKickStart? Instance
    {
        get => Run.Of<Statics>().instance;
        set => Run.Of<Statics>().instance = value;
    }

    public static bool IsInstance() => Instance is not null;

    public static bool IsUseSkill() => Instance is { useSkill: true };

    /// <summary>Takes the number in the first line of the stage's text.</summary>
    public void Choose(short number) => stageId = (short)(number + RowBeforeFirst);

    protected override void OnEnable() => Instance = this;

    protected override void OnDisable() => Instance = null;

    protected override void OnFirstFrame()
    {
        Node.Root.SurvivesSceneLoad = true;
        Start(KickStart());
    }

    /// <summary>In the whole game, the present scene hears the key.</summary>
    protected override void OnFrame()
    {
        if (SceneWorld.Input.Back)
            UIEvent.Invoke<EventEscape>();
    }

    private IEnumerator<Wait> KickStart()
    {
        yield return Wait.Frame;
        InitializeManagers();
        yield return Wait.For(ToolContent.Load());
        if (GameTableManager.Instance.GetStageTable(mode, stageId) is null)
        {
            HostSettings.Instance.Fail($"There is no stage {(short)(stageId - RowBeforeFirst)}.");
            yield break;
        }

        LocailManager.Instance.LoadResourceFont();
        CachingManager.Instance.Initialize();
        CachingManager.Instance.ExpireDataInitialize();
        CachingManager.Instance.Stages.SetLastSelectStage(mode, stageId);
        yield return Wait.Frame;

        var scene = SceneWorld.Scenes.Load("StageScene");
        yield return Wait.Until(() => scene.IsDone);
        var stage = PuzzleStageManager.Instance;
        (stage.LastSelectedStage, stage.LastStageType) = (stageId, mode);
        stage.OnEnterScene();
        if (stage.CurrentMap.mapId is [var first, ..])
            levelId = (short)first;
    }

    private static void InitializeManagers()
    {
        _ = GameSceneManager.Instance; // made on demand it plays no scenes, but hears messages
        SystemManager.Instance.Initialize();
        ResourcesManager.Instance.Initialize();
        AssetBundleManager.Instance.Initialize();
        GameTableManager.Instance.Initialize();
        UIManager.Instance.Initialize();
        SoundManager.Instance.Initialize();
        LocailManager.Instance.Initialize();
        PuzzleStageManager.Instance.Initialize();
        EffectManager.Instance.Initialize();
    }
}
