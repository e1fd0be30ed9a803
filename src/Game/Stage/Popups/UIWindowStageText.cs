using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core;
using Brambello.Game.Core.Pools;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Popups;

/// <summary>Scores and hits that float over the board.</summary>
public sealed class UIWindowStageText : UIBaseWindow
{
    /// <summary>Texts of each kind that every opening adds.</summary>
    private const int mCreateCount = 5;

    private readonly PoolList<UIStageTextItem> mDestoryPools = new(), mScorePools = new();

    /// <summary>The hidden models of all texts, and what holds their copies.</summary>
    public Node? mDestoryObject, mScoreObject, mDestoryParent, mScoreParent;

    public override void SetInfo(IUIInfoData? data)
    {
        base.SetInfo(data);
        for (int i = 0; i < mCreateCount; i++)
        {
            Create(StageTextType.Destory);
            Create(StageTextType.Score);
        }
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        this.ListenWhileEnabled<EventStageText>(ShowText);
    }

    private void ShowText(IEvent? data)
    {
        if (data is not StageTextData { mTextType: StageTextType.Destory or StageTextType.Score } text)
            return;

        var pool = PoolOf(text.mTextType);
        if (pool.GetAvailableCount() == 0)
            Create(text.mTextType);
        pool.Use()?.Show(text, item => pool.Collect(item));
    }

    private PoolList<UIStageTextItem> PoolOf(StageTextType type) => type == StageTextType.Score ? mScorePools : mDestoryPools;

    private void Create(StageTextType type)
    {
        var (model, parent) = type == StageTextType.Score ? (mScoreObject, mScoreParent) : (mDestoryObject, mDestoryParent);
        if (model is not null && SceneWorld.Builder.Clone(model, parent)?.Get<UIStageTextItem>() is { } item)
            PoolOf(type).Add(item);
    }

    [GallerySample(Seconds = 0.3)]
    internal static void Sample()
    {
        var window = UIManager.Instance.OpenModalWindow<UIWindowStageText>();
        window?.ShowText(new StageTextData(StageTextType.Score, new Color(1, 1, 1), "1200", window.Node.ToWorldPoint(new(-160, 0, 0))));
        window?.ShowText(new StageTextData(StageTextType.Destory, new Color(1, 0, 0), "-3", window.Node.ToWorldPoint(new(160, 0, 0))));
    }
}

/// <summary>One floating text.</summary>
public sealed class UIStageTextItem : Component
{
    public Label? mTextLabel;

    /// <summary>Seconds that it is shown.</summary>
    public float mLife = 1;

    /// <param name="ended">Called when the text can be used again.</param>
    public void Show(in StageTextData text, Action<UIStageTextItem> ended)
    {
        Node.Active = true;
        Node.Position = text.mPos;
        if (mTextLabel is not null)
            (mTextLabel.Text, mTextLabel.Color) = (text.mText, text.mColor.WithAlpha(mTextLabel.Color.A));
        // Goes on when the window is hidden: else the text would stand there when it opens again.
        SceneWorld.Calls.After(this, mLife, () =>
        {
            Node.Active = false;
            ended(this);
        });
    }
}
