using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Game.Assets.Effects;
using Brambello.Game.Core.Logs;
using Brambello.Game.Daily.Quests;
using Brambello.Game.Events;
using Brambello.Game.Puzzle;
using Brambello.Game.State;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage;

/// <summary>Gives the boards of a stage their sounds and effects, and counts what happens on them.</summary>
public sealed class StagePuzzleServices : PuzzleServices
{
    private const float DragHapticDelay = 0.1f;

    public override int ConsecutiveDefeats => CachingManager.Instance.Stages.GetConsDefeats();

    public override ResumedStage? Resumed => CrashPuzzleDataManager.Instance is var saved && saved.IsCrashContinueStatus()
        ? new(saved.mStageCachingFile.GetPhaseNum(), saved.mStageCachingFile.level)
        : null;

    public override object? PlaySound(int sound) => SoundManager.Instance.PlaySound(sound);

    public override void StopSound(object? playing) => SoundManager.Instance.StopSound(playing as AudioInfo);

    public override Node? GetFxInstanceObject(int effect, Node? parent = null, Vector3? localPosition = null) =>
        EffectManager.Instance.GetPoolOrInstanceObject(effect, parent, localPosition, sounds: false);

    public override Node? CreateSkillEffect(int effect, Node? parent = null) => EffectManager.CreateSkillEffectTemplate(effect, parent);

    public override void AddEffectPool(int effect, Node parent) => EffectManager.Instance.AddPool(effect, parent);

    public override void SetEffectRoot(Node? root) => EffectManager.Instance.RegistFxFools(root);

    public override void ResetEffects() => EffectManager.Instance.EffectPoolReset();

    public override void CountThreeMatches(int count) => LogManager.GetLogValue().AddThreeMatchCount(count);

    public override void ShowScore(int score, Vector3 position, string color) => UIEvent.SendStageScore(score, position.X, position.Y, position.Z, color);

    public override void ShowHits(int count, Vector3 position) => UIEvent.SendStageDstory(count, position.X, position.Y, position.Z);

    public override void ShowIdle() => UIEvent.SendExpression(ExpressionAni.IDLE);

    public override void ShowSuggestion() => UIEvent.SendExpression(ExpressionAni.SUGGEST);

    public override void Touched() => UIEvent.Invoke<EventStageHandleInputTouch>();

    public override void Dragged()
    {
        VibrationManager.Instance.Haptic(HapticTypes.LightImpact, DragHapticDelay);
        UIEvent.Invoke<EventStageHandleInputDrag>();
    }

    public override void SpecialExploded() => VibrationManager.Instance.TriggerSelection();

    public override void ShowUiCamera(bool shown) => UIManager.SetActiveUICamera(shown);

    public override void CountBlock(int block) => QuestManager.Instance.AddBlockData(block);

    public override void CountMarked(CollectEvent kind)
    {
        if (kind == CollectEvent.Waffle)
            QuestManager.Instance.AddWaffleCount(1);
        else
            QuestManager.Instance.AddFloristCount(1);
    }

    public override int OpenEventRow(CollectEvent kind) => CachingManager.Instance.Events.GetEventFirstParam((LimitedEvent)kind);
}
