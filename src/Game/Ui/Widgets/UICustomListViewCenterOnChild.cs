using System.Globalization;
using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Logs;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Lets a list come to rest with a cell in the middle; a quick swipe turns to the next one. The game doesn't use it yet.</summary>
public sealed class UICustomListViewCenterOnChild : CentreOnChild
{
    public UIListView? mListView;

    /// <summary>Units that a swipe must be longer than; 0 for no such swipes.</summary>
    public float nextPageThreshold;

    public override void Recenter()
    {
        if (mListView.Gone())
        {
            base.Recenter();
            return;
        }

        if (View is not { } view)
        {
            DLogger.Warning("{0} has no scroll view around it.", Node);
            Enabled = false;
            return;
        }

        view.CentreOnChild = this;
        if (view.Panel is { } panel && Nearest(PickingPoint(panel, view)) is { } nearest)
            CentreOn(NextPage(view) ?? nearest);
    }

    private Node? NextPage(ScrollView view)
    {
        if (nextPageThreshold <= 0 || Centred.Gone() || !int.TryParse(Centred.Name, NumberStyles.Integer, CultureInfo.InvariantCulture, out int index))
            return null;

        var turned = Vector3.Transform(new(SceneWorld.Touches.CurrentDrag, 0), Node.Rotation);
        float swipe = view.Movement switch { Movement.Horizontal => turned.X, Movement.Vertical => -turned.Y, _ => turned.Length() };
        if (MathF.Abs(swipe) <= nextPageThreshold)
            return null;
        return mListView!.GetItemObject(swipe > 0 ? index - 1 : index + 1) is { Shown: true } next ? next : Centred;
    }
}
