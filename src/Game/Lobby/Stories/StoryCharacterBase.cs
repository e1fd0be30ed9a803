using System.Numerics;
using Brambello.Engine.Animation;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Tables;

namespace Brambello.Game.Lobby.Stories;

/// <summary>
/// A figure in a story, made of sprite renderers. Its template is authored at 1/960 of its size on the screen,
/// and its animator has a state for each <see cref="Emotion"/>.
/// </summary>
public class StoryCharacterBase : Component
{
    private const float Scale = 960, UnfocusedScale = Scale * 0.95f;

    public Node? mRoot;
    public Animator? mAni;
    public Color mWhite = Color.White, mBlack = new(150 / 255f, 150 / 255f, 150 / 255f);

    private List<SpriteRenderer> mRenderer = [];

    /// <summary>Puts a figure into a window, where it is drawn in the place of the given widget. Null when the character has no template.</summary>
    public static StoryCharacterBase? Create(int character, Widget? place)
    {
        if (character == 0 || place is null)
            return null;

        var template = ResourcesManager.LoadCache<Template>($"characters/story/{character}.prefab", bundle: true);
        if (template is null || SceneObjectFactory.CreateObejct(template, place.Node)?.Get<StoryCharacterBase>() is not { } figure)
            return null;

        foreach (var renderer in figure.Node.GetAllBelow<SpriteRenderer>(hiddenToo: true))
            renderer.Node.Add<EffectWidget>().Depth = place.Depth;
        figure.SetFocus(true);
        return figure;
    }

    public void SetEmotion(Emotion emotion) => mAni.SetPlayEvent(emotion.ToString());

    /// <summary>A figure that listens steps back into the shade.</summary>
    public void SetFocus(bool isFocused)
    {
        foreach (var renderer in mRenderer)
            renderer.Color = isFocused ? mWhite : mBlack;
        Node.LocalScale = new(isFocused ? Scale : UnfocusedScale);
    }

    /// <summary>Figures are drawn for the right side, and turned around on the left.</summary>
    public virtual void SetChacterDirection(Direction direction)
    {
        Node.LocalPosition = Vector3.Zero;
        mRoot?.LocalAngles = new(0, direction == Direction.Right ? 0 : 180, 0);
    }

    protected override void OnCreate() => mRenderer = Node.GetAllBelow<SpriteRenderer>(hiddenToo: true);
}

/// <summary>A figure with a mark of its mood beside the head, which must not be mirrored with it.</summary>
public sealed class StoryMarkedCharacter : StoryCharacterBase
{
    public Node? mPoint;
    public Vector3 mLeftPoint = new(0.127f, 0.381f, 0), mRightPoint = new(0.085f, 0.375f, 0);

    public override void SetChacterDirection(Direction direction)
    {
        mPoint?.LocalPosition = direction == Direction.Right ? mRightPoint : mLeftPoint;
        base.SetChacterDirection(direction);
    }
}
