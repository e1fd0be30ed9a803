using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Time;
using Brambello.Game.Core.Logs;
using Brambello.Game.Puzzle.Boosters;
using Brambello.Game.Stage.Skills.Shows;
using Brambello.Game.Tables;
using Brambello.Game.Ui;

namespace Brambello.Game.Stage.Skills;

/// <summary>Applies the items that were ticked before the stage, and shows what they bring. They have been spent by then.</summary>
public sealed class UIStageSkillItemBoosterPopup : UIBasePopup
{
    private const int Sound = 20401;
    private const double ShowTime = 1.2;

    /// <summary>The cells that the items have taken so far, and where they are.</summary>
    private readonly List<int> mTileIndexList = [];
    private readonly List<Vector3> mPosList = [];

    /// <summary>The items whose pieces are still being replaced.</summary>
    private int replacing;

    /// <summary>The effects: one for each piece that is replaced, as far as there are enough.</summary>
    public List<Node?> mReplaceFxObjects = [];
    public DirectingEffect? mTurnFxObjects;

    private static PuzzleStageManager Session => PuzzleStageManager.Instance;

    /// <summary>Opens the popup, unless no item was ticked.</summary>
    public static void Open(Action? closeCallback)
    {
        if (Session.StageStartUseItemList.Count == 0)
            return;

        if (UIManager.Instance.OpenModalWindow<UIStageSkillItemBoosterPopup>() is { } popup)
            popup.OpenPopup(closeCallback);
        else
            closeCallback?.Invoke();
    }

    public override void OpenPopup(Action? closeCallback)
    {
        base.OpenPopup(closeCallback);
        mPosList.Clear();
        mTileIndexList.Clear();
        replacing = 0;
        mTurnFxObjects?.Node.Active = false;
        SoundManager.Instance.PlaySound(Sound);
        foreach (int item in Session.StageStartUseItemList)
            UseItem(item);
        Session.StageStartUseItemList = [];
        for (int i = 0; i < mReplaceFxObjects.Count; i++)
        {
            if (i < mPosList.Count)
                mReplaceFxObjects[i]?.Position = mPosList[i];
            mReplaceFxObjects[i].SetActiveSelf(i < mPosList.Count);
        }

        Start(CloseLater());
    }

    /// <summary>Closing early would let what comes next take the blocks that the items are about to replace.</summary>
    public override bool OnKeyEscapeExcute() => true;

    /// <summary>Applies the item's row and those that follow it. A chain that leads back into itself ends there.</summary>
    private void UseItem(int item)
    {
        LogManager.GetLogValue().SkillItemUse(item);
        HashSet<int> applied = [];
        for (int next = item; next != 0 && applied.Add(next) && GameTableManager.GetData<SkillTable>(next, out var skill); next = skill.nextskill)
        {
            if (skill.action == SkillActionType.Replace)
                Replace(skill.actionValue, skill.actionId);
            else if (skill.action == SkillActionType.AddTurn)
                AddTurn(skill.actionValue);
        }
    }

    private void Replace(int count, int[]? blocks)
    {
        if (Session.CurrentPhaseBoard is not { CurrentLevel: { } level } board)
            return;

        var candidates = board.CollectTopLayerTilesByColor([.. level.availableColors], colorCheck: true);
        var tiles = SkillTargets.Draw(candidates.Where(tile => !mTileIndexList.Contains(tile.GetCoord())), count);
        mTileIndexList.AddRange(tiles.Cells());
        var booster = new ReplaceBooster();
        booster.SetResolveData(board, new(tiles.Types(), count, tiles.Cells(), blockIndex: null, blocks), effectIndex: 0);
        mPosList.AddRange(booster.GetReplaceTilePostion());
        replacing++;
        booster.Resolve(board, () => replacing--);
    }

    private void AddTurn(int count)
    {
        if (Session.CurrentStage?.limitType == LimitType.Time)
            count *= GameTableManager.Instance.SystemConf?.exchangeTime ?? 1;
        Session.SkillAddTurn(count, finishCallBack: null);
        mTurnFxObjects?.SetLabelChange($"+{count}");
        mTurnFxObjects?.Show();
    }

    private IEnumerator<Wait> CloseLater()
    {
        yield return ShowTime;
        yield return Wait.Until(() => replacing == 0);
        Close();
    }

    [GallerySample]
    internal static void Sample()
    {
        var moves = UIManager.Instance.OpenModalWindow<UIStageSkillItemBoosterPopup>()?.mTurnFxObjects;
        moves?.SetLabelChange("+3");
        moves?.Show();
    }
}
