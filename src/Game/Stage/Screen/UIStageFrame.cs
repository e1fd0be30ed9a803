using Brambello.Engine.Scenes;
using Brambello.Game.Core;
using Brambello.Game.Ui.Events;

namespace Brambello.Game.Stage.Screen;

/// <summary>Looks different in each mode of play.</summary>
public sealed class UIStageFrame : Component
{
    /// <summary>One object for each mode; only that of the present one is shown.</summary>
    public List<Node> mFrame = [];

    protected override void OnCreate() => this.ListenUntilDestroyed<EventStageFrameMode>(ChangeFrame);

    private void ChangeFrame(IEvent? data)
    {
        if (data is IntEventData mode)
            mFrame.ShowGroupArrayObject(mode.mValue);
    }
}
