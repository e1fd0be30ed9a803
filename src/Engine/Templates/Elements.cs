using System.Numerics;
using Brambello.Engine.Drawing;
using Brambello.Engine.Hosting;
using Brambello.Engine.Text;
using Brambello.Engine.Widgets;

namespace Brambello.Engine.Templates;

/// <summary>The lower-case elements of templates: each makes an object with one widget.</summary>
public static class Elements
{
    internal static Dictionary<string, Action<ElementBuild>> All() => new()
    {
        ["group"] = Group,
        ["scene"] = Group,
        ["panel"] = static b => Panel(b),
        ["scroll"] = Scroll,
        ["piece"] = static _ => { },
        ["sprite"] = static b =>
        {
            if (b.IsInWorld)
                WorldSprite(b);
            else
                Sprite<AtlasSprite>(b);
        },
        ["picture"] = Picture,
        ["texture"] = Texture,
        ["label"] = static b =>
        {
            if (b.IsInWorld)
                WorldLabel(b);
            else
                Label<Label>(b);
        },
        ["button"] = static b => Button<Button>(b),
        ["toggle"] = static b => Toggle<Toggle>(b),
        ["slider"] = Slider,
        ["bar"] = Bar,
        ["input"] = Input,
        ["table"] = Table,
        ["grid"] = Grid,
        ["effect"] = Effect,
        ["trail"] = Trail,
        ["model"] = Model,
    };

    private static void Group(ElementBuild b)
    {
        if (b.Size is { } size)
            b.Add<Area>().Size = size;
    }

    /// <summary>Takes the nearest panel's place in the drawing order unless it gives a layer and an order of its own.</summary>
    public static Panel Panel(ElementBuild b)
    {
        var panel = b.Add<Panel>();
        if (b.Take<SortingLayer>("layer") is { } layer)
            panel.SortingLayer = layer;
        if (b.Take<int>("order") is { } order)
            panel.SortingOrder = order;
        if (b.Take<int>("depth") is { } depth)
            panel.Depth = depth;
        if (b.Take<float>("alpha") is { } alpha)
            panel.Alpha = alpha;

        if (b.Take<Vector2>("soft") is { } soft)
            (panel.Clipping, panel.Softness) = (Clipping.Soft, soft);
        else if (b.Flag("clip"))
            panel.Clipping = Clipping.Hard;
        if (b.Size is { } size)
            panel.BaseClip = new(0, 0, size.X, size.Y);

        return panel;
    }

    private static void WorldSprite(ElementBuild b)
    {
        var renderer = b.Add<SpriteRenderer>();
        renderer.Sprite = b.Image;
        if (b.Take<int>("order") is { } order)
            renderer.SortingOrder = order;
    }

    public static void WorldLabel(ElementBuild b)
    {
        var renderer = b.Add<TextRenderer>();
        if (b.Take<int>("order") is { } order)
            renderer.SortingOrder = order;
    }

    /// <summary>A clipping panel whose content can be dragged.</summary>
    public static void Scroll(ElementBuild b)
    {
        var panel = Panel(b);
        if (panel.Clipping == Clipping.None)
            panel.Clipping = Clipping.Hard;
        var view = b.AddPart<ScrollView>();
        view.Movement = b.Take<Movement>("move") ?? Movement.Vertical;
    }

    /// <summary>A sprite with borders is drawn sliced, any other simple, unless a type is written.</summary>
    public static T Sprite<T>(ElementBuild b) where T : AtlasSprite, new()
    {
        var sprite = b.Add<T>();
        if (b.Take("atlas") is { } atlas)
            sprite.Atlas = b.SceneWorld.Assets.Atlas(atlas);
        if (b.Take("image") is { } image)
        {
            sprite.SpriteName = image;
            if (sprite.ShownSprite is null)
                b.Report($"There is no picture \"{image}\".", image);
        }

        Shape(b, sprite);
        return sprite;
    }

    private static void Shape(ElementBuild b, PictureWidget widget)
    {
        widget.Type = b.Take<Filling>("type") ?? (widget.ShownSprite is { Border.IsEmpty: false } ? Filling.Sliced : Filling.Simple);
        if (b.Take<float>("amount") is { } amount)
            widget.FillAmount = amount;
        if (b.Take<FillWay>("way") is { } way)
            widget.FillWay = way;
        if (b.Flag("aspect"))
            widget.FixedAspect = true;
        Common(b, widget);
    }

    /// <summary>Size, pivot and colour of any widget. Without a size it takes that of its sprite.</summary>
    public static void Common(ElementBuild b, Widget widget)
    {
        if (b.Take<Vector2>("pivot") is { } pivot)
            widget.Pivot = pivot;
        if (b.Size is { } size)
            widget.Size = size;
        else
            widget.MakePixelPerfect();
        if (b.Take<Color>("color") is { } color)
            widget.Color = color;
        if (b.Take<float>("alpha") is { } alpha)
            widget.Alpha = alpha;
    }

    /// <summary>A text as it stands, or without the "=" it may begin with.</summary>
    public static T Label<T>(ElementBuild b) where T : Label, new()
    {
        var label = b.Add<T>();
        if (b.Take<FontRole>("font") is { } role)
            label.Font = Run.Of<Fonts>()[role];
        if (b.Take<float>("fontSize") is { } fontSize)
            label.FontSize = fontSize;
        if (b.Take("align") is { } align)
        {
            var fraction = Alignment(b, align);
            label.Align = fraction with { Y = 1 - fraction.Y };
        }

        if (b.Take<Color>("outline") is { } outline)
            (label.Effect, label.EffectColor) = (TextEffect.Outline, outline);
        else if (b.Take<Color>("shadow") is { } shadow)
            (label.Effect, label.EffectColor) = (TextEffect.Shadow, shadow);
        if (b.Take<Vector2>("distance") is { } distance)
            label.EffectDistance = distance;
        if (b.Take<Overflow>("overflow") is { } overflow)
            label.Overflow = overflow;
        else if (b.Element["size"] is null)
            label.Overflow = Overflow.ResizeFreely;
        if (b.Take("text") is { } text)
            label.Text = (text.StartsWith('=') ? text[1..] : text).Replace("\\n", "\n");
        Common(b, label);
        return label;
    }

    private static void Picture(ElementBuild b)
    {
        var picture = b.Add<ImageSprite>();
        picture.Sprite = b.Image;
        Shape(b, picture);
    }

    private static void Texture(ElementBuild b) => Common(b, b.Add<TextureView>());

    /// <summary>A sprite that takes clicks. <c>text</c> puts a label on it, and so does a name for the label as <c>label</c>.</summary>
    public static void Button<T>(ElementBuild b) where T : Button, new()
    {
        var sprite = Sprite<AtlasSprite>(b);
        b.AddPart<T>();
        string? name = b.Take("label"), text = b.Take("text"), style = b.Take("textStyle"), at = b.Take("textAt");
        if ((name ?? text) is not null)
            b.AddChild("label", ("name", name ?? "label"), ("text", text), ("style", style), ("at", at),
                ("size", Written(new(sprite.Width - 40, sprite.Height - 20))));
    }

    /// <summary>A sprite that takes clicks, with <c>mark</c> as the sprite that shows while it is on.</summary>
    public static void Toggle<T>(ElementBuild b) where T : Toggle, new()
    {
        Sprite<AtlasSprite>(b);
        var toggle = b.AddPart<T>();
        if (b.Take("mark") is { } mark)
            toggle.Mark = b.AddChild("sprite", ("name", "mark"), ("image", mark), ("at", b.Take("markAt"))).Get<Widget>();
        if (b.Take<int>("group") is { } group)
            toggle.Group = group;
        if (b.Flag("value"))
            toggle.Set(true, notify: false);
    }

    /// <summary>A track with <c>fill</c> as the sprite that fills it and <c>thumb</c> as the one that is dragged.</summary>
    private static void Slider(ElementBuild b)
    {
        var track = Sprite<AtlasSprite>(b);
        var slider = b.Node.Add<Slider>();
        slider.Vertical = b.Flag("vertical");
        float inset = b.Take<float>("inset") ?? 0;
        if (b.Take("fill") is { } fill)
        {
            var size = track.Size - new Vector2(2 * inset);
            var at = slider.Vertical ? new Vector2(0, -size.Y / 2) : new(-size.X / 2, 0);
            slider.Fill = b.AddChild("sprite", ("name", "fill"), ("image", fill), ("pivot", slider.Vertical ? "0.5,0" : "0,0.5"),
                ("at", Written(at)), ("size", Written(size))).Get<Widget>();
        }

        if (b.Take("thumb") is { } thumb)
            slider.Thumb = b.AddChild("sprite", ("name", "thumb"), ("image", thumb));
        if (b.Take<float>("value") is { } value)
            slider.Value = value;
    }

    private static void Bar(ElementBuild b)
    {
        var track = Sprite<AtlasSprite>(b);
        var bar = b.Node.Add<ScrollBar>();
        bar.Vertical = track.Height > track.Width;
        if (b.Take("fill") is { } fill)
            bar.Fill = b.AddChild("sprite", ("name", "fill"), ("image", fill), ("size", Written(new(track.Width, track.Height)))).Get<Widget>();
    }

    /// <summary>
    /// A text field: a sprite with its text <c>inset</c> from the edges. <c>caret</c> is a sprite; <c>placeholder</c> is written like a label's
    /// text.
    /// </summary>
    private static void Input(ElementBuild b)
    {
        var ground = Sprite<AtlasSprite>(b);
        var input = b.AddPart<TextInput>();
        b.Main = input;
        input.Multiline = b.Flag("multiline");
        var room = ground.Size - 2 * (b.Take<Vector2>("inset") ?? default);
        string size = Written(room);
        string align = b.Take("align") ?? (input.Multiline ? "topleft" : "left");
        var (style, hintStyle) = (b.Take("textStyle"), b.Take("placeholderStyle"));
        input.Placeholder = AddLabel("placeholder", hintStyle ?? style, b.Take("placeholder"));
        input.ValueLabel = AddLabel("value", style, text: null);
        if (b.Take("caret") is not { } caret)
            return;

        input.Caret = b.AddChild("sprite", ("name", "caret"), ("image", caret)).Get<Widget>()!;
        input.Caret.Size = new(4, input.ValueLabel.FontSize * 1.1f);
        input.Caret.Color = input.ValueLabel.Color;

        Label AddLabel(string name, string? style, string? text) =>
            b.AddChild("label", ("name", $"input_{name}"), ("style", style), ("text", text), ("size", size), ("align", align)).Get<Label>()!;
    }

    private static void Grid(ElementBuild b)
    {
        var grid = b.Add<GridLayout>();
        if (b.Take("align") is { } align)
            grid.Align = Alignment(b, align);
    }

    private static void Table(ElementBuild b)
    {
        var table = b.Add<Table>();
        if (b.Take<int>("columns") is { } columns)
            table.Columns = columns;
        if (b.Take<Vector2>("pad") is { } pad)
            table.Padding = pad;
        if (b.Take("align") is { } align)
            table.Align = Alignment(b, align);
    }

    /// <summary>Particles: "a,b" is a range that each picks from, "a&gt;b" changes over its life. Other attributes are members of the renderer.</summary>
    private static void Effect(ElementBuild b)
    {
        if (b.Element["image"] is null)
            return; // only holds other effects
        var particles = b.Add<ParticleRenderer>();
        if (b.Node.GetAbove<Panel>() is not null)
            b.Node.Add<EffectWidget>();
        particles.Image = b.Image;
        if (b.Take<SortingLayer>("layer") is { } layer)
            particles.SortingLayer = layer;
        if (b.Take<int>("order") is { } order)
            particles.SortingOrder = order;
        if (b.Take<FloatRange>("angle") is { } angle)
            particles.Angle = angle;
        if (b.Take<FloatRange>("alpha") is { } alpha)
            particles.Fade = alpha;
        if (b.Take("color") is not { } colors)
            return;

        string[] parts = colors.Split('>');
        if (!Color.TryParse(parts[0], out var color) | !Color.TryParse(parts[^1], out var last))
            b.Report($"color=\"{colors}\" can't be read.", colors);
        (particles.Color, particles.LastColor) = (color, last);
    }

    /// <summary>A ribbon behind what moves. <c>width</c> and <c>alpha</c> run from the object to the tail.</summary>
    private static void Trail(ElementBuild b)
    {
        var trail = b.Add<TrailRenderer>();
        trail.Image = b.Image;
        if (b.Take<int>("order") is { } order)
            trail.SortingOrder = order;
        if (b.Take<FloatRange>("alpha") is { } alpha)
            trail.Fade = alpha;
    }

    private static void Model(ElementBuild b)
    {
        var renderer = b.Add<ModelRenderer>();
        string name = b.Take("image") ?? "";
        renderer.Model = b.SceneWorld.Assets.Model(name);
        if (renderer.Model is null)
            b.Report($"There is no model \"{name}\".", name);
    }

    /// <summary>Writes a pair of numbers as a template does.</summary>
    private static string Written(Vector2 pair) => FormattableString.Invariant($"{pair.X},{pair.Y}");

    /// <summary>Reads "topleft", "centre", "right" and the like as fractions from the top left.</summary>
    private static Vector2 Alignment(ElementBuild b, string name)
    {
        if (!Enum.TryParse<Side>(name, ignoreCase: true, out var side))
            b.Report($"There is no alignment \"{name}\".", name);
        var offset = side.FromMiddle();
        return new(0.5f + offset.X, 0.5f - offset.Y);
    }
}
