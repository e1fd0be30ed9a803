using System.Numerics;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;

namespace Brambello.Game.Ui.Widgets;

/// <summary>Fits parts of a window to a screen that is wider or higher than the design.</summary>
public sealed class UIRatioScreenStretch : Component
{
    public List<Panel> mStrechScroll = [], mStrechScrollHalfBottom = [], mStrechScrollAnchorBottom = [];
    public List<Widget> mStrechBottom = [], mStrechWidht = [];
    public List<Node> mAnchorLeft = [], mAnchorRight = [];

    /// <summary>An action for each part, which fits that part to the screen from its authored size.</summary>
    private List<Action<Vector2>>? mParts;

    /// <summary>Half of what the screen shows beyond the design, to the side and up.</summary>
    public Vector2 mStrectchValue { get; private set; }

    /// <summary>Enters an object by the word that templates have for it; false when it lacks the panel or widget for that.</summary>
    public bool Add(string way, Node node) => way switch
    {
        "scroll" => Add(mStrechScroll, node.Get<Panel>()),
        "scrollHalf" => Add(mStrechScrollHalfBottom, node.Get<Panel>()),
        "scrollBottom" => Add(mStrechScrollAnchorBottom, node.Get<Panel>()),
        "bottom" => Add(mStrechBottom, node.Get<Widget>()),
        "width" => Add(mStrechWidht, node.Get<Widget>()),
        "left" => Add(mAnchorLeft, node),
        "right" => Add(mAnchorRight, node),
        _ => false,
    };

    public void PlayStrech()
    {
        mParts ??=
        [
            .. mStrechScroll.Select(panel => Clip(panel, higher: 2, moved: 0)),
            .. mStrechScrollHalfBottom.Select(panel => Clip(panel, 1, -0.5f)),
            .. mStrechBottom.Select(widget => Resize(widget, 1)),
            .. mStrechScrollAnchorBottom.Select(panel => Clip(panel, higher: 0, moved: -1)),
            .. mStrechWidht.Select(widget => Resize(widget, higher: null)),
            .. mAnchorLeft.Select(node => Move(node, -1)),
            .. mAnchorRight.Select(node => Move(node, 1)),
        ];
        mStrectchValue = (SceneWorld.Screen.Visible - new Vector2(Screen.DesignWidth, Screen.DesignHeight)) / 2;
        foreach (var part in mParts)
            part(mStrectchValue);
    }

    protected override void OnEnable() => PlayStrech();

    protected override void OnFrame()
    {
        if (SceneWorld.Screen.Resized)
            PlayStrech();
    }

    private static bool Add<T>(List<T> parts, T? part) where T : class
    {
        if (part is not null)
            parts.Add(part);
        return part is not null;
    }

    private static Action<Vector2> Clip(Panel panel, float higher, float moved)
    {
        var (clip, place) = (panel.BaseClip, panel.Node.LocalPosition);
        return stretch =>
        {
            if (panel.Destroyed)
                return;

            var before = panel.BaseClip;
            panel.BaseClip = new(0, 0, clip.Z + 2 * stretch.X, clip.W + higher * stretch.Y);
            panel.ClipOffset = default;
            panel.Node.LocalPosition = place + new Vector3(0, moved * stretch.Y, 0);
            if (panel.BaseClip != before)
                panel.Get<UIListView>()?.FitView();
        };
    }

    private static Action<Vector2> Resize(Widget widget, float? higher)
    {
        var size = widget.Size;
        return stretch =>
        {
            if (widget.Destroyed)
                return;

            widget.Width = MathF.Ceiling(size.X + 2 * stretch.X);
            if (higher is { } share)
                widget.Height = MathF.Ceiling(size.Y + share * stretch.Y);
        };
    }

    private static Action<Vector2> Move(Node node, float side)
    {
        var place = node.LocalPosition;
        return stretch =>
        {
            if (!node.Destroyed)
                node.LocalPosition = place + new Vector3(side * stretch.X, 0, 0);
        };
    }
}
