using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Scenes;
using Brambello.Engine.Touch;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Logs;
using Brambello.Game.Tables;

namespace Brambello.Game.Core.Extensions;

/// <summary>Changes widgets that may be missing.</summary>
public static class UIExtension
{
    private static readonly Color grey = new(0.5f, 0.5f, 0.5f);

    public static void SetText(this Label? label, string text)
    {
        if (!label.Gone())
            label.Text = text;
    }

    /// <param name="snap">Whether the widget takes the size of its image, also when that is no sprite of an atlas.</param>
    public static void SetSprite(this Widget? widget, string name, bool snap = false)
    {
        if (widget.Gone())
            return;

        if (widget is AtlasSprite sprite)
            sprite.SpriteName = name;
        if (snap)
            widget.MakePixelPerfect();
    }

    public static void SetColor(this Widget? widget, Color color)
    {
        if (!widget.Gone())
            widget.Color = color;
    }

    public static void SetTexture(this TextureView? widget, Texture? texture)
    {
        if (!widget.Gone())
            widget.Texture = texture;
    }

    public static void SetValue(this Slider? slider, float value)
    {
        if (!slider.Gone())
            slider.Value = value;
    }

    /// <summary>Replaces everything that a click on the button does.</summary>
    public static void OnClickEvent(this Button? button, Action? callback)
    {
        if (button.Gone())
            return;
        button.Clicked.Clear();
        button.Clicked.Add(_ => callback?.Invoke());
    }

    /// <summary>Replaces everything that a click on the object does.</summary>
    public static void SetOnClickEvent(this Node? node, Action? callback)
    {
        if (node.Gone())
            return;

        if (node.Name.Contains("startbutton"))
            DLogger.Log("Event being set to startbutton");
        ClickListener.On(node).Clicked = _ => callback?.Invoke();
    }

    /// <summary>Shows only the object at this index.</summary>
    public static void ShowGroupArrayObject(this IReadOnlyList<Node?>? objects, int index)
    {
        for (int i = 0; i < objects?.Count; i++)
            objects[i].SetActiveSelf(i == index);
    }

    public static void ShowGroupListObject(this IReadOnlyList<Node?>? objects, int index) => objects.ShowGroupArrayObject(index);

    /// <summary>
    /// Lets a button take clicks or not. One that doesn't turns grey, which enabling it again does not undo.
    /// </summary>
    /// <param name="notApplySprites">Sprites that keep their colour.</param>
    /// <param name="isOnlyCol">Whether all sprites keep their colour.</param>
    public static void SetButtonEnable(this Button? button, bool enable, string[]? notApplySprites = null, bool isOnlyCol = false)
    {
        if (button.Gone())
            return;

        button.SetButtonEnable_State(enable);
        if (enable || isOnlyCol)
            return;

        foreach (var widget in button.Node.GetAllBelow<Widget>(hiddenToo: true))
            if (widget is PictureWidget or TextureView && !(widget is AtlasSprite sprite && notApplySprites?.Contains(sprite.SpriteName) == true))
                widget.Color = grey;
    }

    public static void SetButtonEnable(this Node? node, bool enable, string[]? notApplySprites = null, bool isOnlyCol = false) =>
        node.Alive()?.Get<Button>().SetButtonEnable(enable, notApplySprites, isOnlyCol);

    /// <summary>Lets a button take clicks or not, and shows that by its sprite, in normal colours.</summary>
    public static void SetButtonEnable_image(this Button? button, bool enable, string active, string deactive)
    {
        if (button.Gone())
            return;

        button.SetButtonEnable_State(enable);
        button.NormalSprite = enable ? active : deactive;
        if (enable)
            return;
        button.SetColor(ButtonState.Disabled, Color.White);
        button.SetState(ButtonState.Normal);
    }

    public static void SetButtonEnable_State(this Button? button, bool enable)
    {
        if (button.Gone())
            return;
        button.SetState(enable ? ButtonState.Normal : ButtonState.Disabled);
        button.Get<TouchArea>().SetEnableSelf(enable);
    }

    /// <summary>Brings a point of the world into the middle of the view, as far as the content allows.</summary>
    public static void ScrollToTarget(this ScrollView? view, Vector3 target, bool isImmediately, Action? onFinished = null) =>
        Scroll(view, target, isImmediately, onFinished, constrain: true);

    /// <summary>Brings a point of the world into the middle of the view, also beyond the content's ends.</summary>
    public static void ScrollToTargetDontConstrain(this ScrollView? view, Vector3 target, bool isImmediately, Action? onFinished = null) =>
        Scroll(view, target, isImmediately, onFinished, constrain: false);

    /// <summary>Returns a random piece of the stage's music, 0 when it has none.</summary>
    public static int GetBgmSound(this StageTableBase? stage) => stage?.bgmSound.GetRandomItem() ?? 0;

    private static void Scroll(ScrollView? view, Vector3 target, bool isImmediately, Action? onFinished, bool constrain)
    {
        if (view.Gone() || view.Panel is not { } panel)
            return;

        const float strength = 10;
        var way = view.Node.ToLocal(panel.WorldCorners.Centre) - view.Node.ToLocal(target);
        var by = new Vector2(way.X, way.Y);
        view.InvalidateBounds();
        if (constrain)
            by += panel.ConstrainOffset(view.Bounds.Min + by, view.Bounds.Max + by);
        if (isImmediately)
        {
            view.MoveContent(by);
            onFinished?.Invoke();
        }
        else
            PanelSpring.Begin(view.Node, view.Node.LocalPosition + new Vector3(by, 0), strength).Finished = onFinished;
    }
}
