using System.Globalization;
using Brambello.Engine.Animation;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Text;
using Brambello.Game.Puzzle;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Flow;

/// <summary>The elements and attributes of templates that are Brambello's own, beside those of the engine.</summary>
public static class TemplateElements
{
    public static void AddTo(TemplateBuilder builder)
    {
        builder.Classes = new(typeof(SceneWorld).Assembly, typeof(TemplateElements).Assembly);
        builder.SetElement("window", Window);
        builder.SetElement("panel", Panel);
        builder.SetElement("scroll", Scroll);
        builder.SetElement("button", Button);
        builder.SetElement("toggle", static b => Elements.Toggle<UICustomToggle>(b));
        builder.SetElement("label", Label);
        builder.SetAttribute("stretch", Stretch);
        PuzzleElements.AddTo(builder);
    }

    /// <summary>
    /// <c>class</c> is the window's; <c>layer</c> and <c>band</c> say where it opens, <c>destroy</c> that it is used once.
    /// <c>animator</c> plays its opening and closing on the child that <c>animated</c> names.
    /// </summary>
    private static void Window(ElementBuild b)
    {
        b.Node.Layer = Layers.UI;
        var panel = Elements.Panel(b);
        string name = b.Take("class") ?? "";
        if (b.SceneWorld.Builder.Classes.Find(name) is not { } type || !type.IsSubclassOf(typeof(UIBaseWindow)))
        {
            b.Report($"There is no window class \"{name}\".", name);
            return;
        }

        var window = (UIBaseWindow)b.Node.Add((Component)Activator.CreateInstance(type)!);
        b.Main = window;
        window.mPanel = panel;
        window.mAwakeOrder = b.Take<LayerInOrderType>("band") ?? LayerInOrderType.Default;
        window.mCloseDestory = b.Flag("destroy");
        string? animated = b.Take("animated");
        if (b.Take("animator") is { } animator)
            b.WhenComplete(() => Animate(b, window, animator, animated));
    }

    private static void Animate(ElementBuild b, UIBaseWindow window, string animator, string? animated)
    {
        var node = animated is null ? b.Node : b.Node.Find(animated);
        var asset = b.SceneWorld.Animators.Find(animator);
        if (node is null)
            b.Report($"There is no object \"{animated}\" to animate.", animated);
        if (asset is null)
            b.Report($"There is no animator \"{animator}\".", animator);
        if (node is null || asset is null)
            return;

        window.mEnableAni = node.GetOrAdd<Animator>();
        window.mEnableAni.Asset = asset;
        node.GetOrAdd<UIAbleAni>().mParentBaseWindow = window;
    }

    /// <summary>A panel inside a window lies above all before it, unless it is given a place of its own.</summary>
    private static void JoinWindow(ElementBuild b)
    {
        if (b.Element["layer"] is null && b.Element["order"] is null && b.Node.GetAbove<UIBaseWindow>() is { } window)
            window.mChildPanel.Add(b.Node.Get<Engine.Widgets.Panel>()!);
    }

    private static void Panel(ElementBuild b)
    {
        Elements.Panel(b);
        JoinWindow(b);
    }

    private static void Scroll(ElementBuild b)
    {
        Elements.Scroll(b);
        JoinWindow(b);
    }

    private static void Button(ElementBuild b)
    {
        Elements.Button<UICustomButton>(b);
        if (b.Take<int>("sound") is { } sound)
            b.Node.Get<UICustomButton>()!.mSoundIndex = sound;
    }

    /// <summary>A text is an id of the text tables, or stands behind "=" as it is.</summary>
    private static void Label(ElementBuild b)
    {
        if (b.IsInWorld)
        {
            Elements.WorldLabel(b);
            return;
        }

        int? id = int.TryParse(b.Element["text"], NumberStyles.None, CultureInfo.InvariantCulture, out int number) ? number : null;
        if (id is null && b.Element["text"] is { } text && !text.StartsWith('='))
            b.Report($"\"{text}\" is no text id; what stands as it is begins with \"=\".", text);
        var label = id is null ? Elements.Label<UILocailLabel>(b) : Elements.Label<UICustomLabel>(b);
        if (label is UICustomLabel custom && id is not null)
            custom.StringKey = id.Value;
        if (b.Take<FontRole>("font") is { } role)
            label.mFontType = (UILocailLabel.FontType)(role + 1);
    }

    /// <summary>Sets how an object adapts to a screen that is wider or higher than the design.</summary>
    private static void Stretch(ElementBuild b, string way)
    {
        if (b.Node.GetAbove<UIBaseWindow>() is not { } window || !window.Node.GetOrAdd<UIRatioScreenStretch>().Add(way, b.Node))
            b.Report($"This object can't take stretch=\"{way}\".", way);
    }
}
