using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Game.Core;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Tutorials;

/// <summary>A page in a step window, with a button that confirms it.</summary>
public sealed class UITutorialPopupStory : Component
{
    public TutorialPage mPage = null!;

    private Action<bool>? mEndCallback;

    /// <summary>A page that doesn't exist ends at once.</summary>
    public void SetStoryIndex(int id, Action<bool>? endCallback)
    {
        mEndCallback = endCallback;
        if (GameTableManager.GetData<TutorialPageTable>(id, out var page))
            mPage.Show(page);
        else
            OnConfirmClick();
    }

    [Operation]
    public void OnConfirmClick()
    {
        Once.Take(ref mEndCallback)?.Invoke(false);
    }
}
