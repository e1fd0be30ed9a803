/*
 * Builds the XML templates of a theme: Model gives the whole world, Animal and AnimalPreview give
 * a single animal. Model puts together shores, sea, grounds, previews and a hidden step object,
 * and the small helpers at the end write names, places and flags as attributes. Everything rests
 * on how XElement takes content: nested sequences are flattened, nulls are skipped, and a node or
 * attribute that already has a parent is copied. Element and group names are looked up by the
 * game, so they can't be changed here alone.
 */
using System.Numerics;
using System.Xml.Linq;
using Brambello.Game.WorldMap;

namespace Brambello.ContentBuilder.Themes;

/// <summary>Writes the templates of a theme's model and animals, with the names that <see cref="World"/> looks for.</summary>
internal static class ThemeTemplates
{
    /// <summary>
    /// Shores start at -0.95 and sink by ShoreStagger per ground, so order 25 would reach -1.25,
    /// the height of the shallows.
    /// </summary>
    private const float ShoreLevel = -0.95f, SeaLevel = -1.25f, ShoreWidth = 2, ShallowsScale = 1.5f;

    /// <summary>Shores overlap, and would flicker at one height.</summary>
    private const float ShoreStagger = 0.012f;

    /// <summary>A closed ground lies this low; the animator "ground_rises" lifts it by as much.</summary>
    private const float SunkenLevel = -0.55f;

    private const float PreviewAlpha = 0.7f, WaterHeight = 2;

    public static XElement Model(Theme theme, IReadOnlyList<Land> lands) => Group(theme.Name,
        new XElement("World", Set("mSkyGridientColor", theme.Sky)),
        lands.Select((land, i) => Shore(land.Ground, i, theme.Shore)),
        theme.Sea.Select(Placed),
        lands.Select(Ground),
        theme.Grounds.Select(Previews),
        new XElement("use", Set("template", "build_puff"), Set("name", "mStepObject"), Hidden));

    public static XElement Animal(Animal animal) =>
        new("use", Set("template", "animal"), Set("name", animal.Name), Set("toy.image", ToyOf(animal)), Set("Graphic.scale", animal.Size));

    public static XElement AnimalPreview(Animal animal) => new("group",
        new XElement("model", Set("image", ToyOf(animal)), Set("scale", animal.Size), Set("alpha", PreviewAlpha), Set("animator", "preview_floats")));

    public static string ToyOf(Animal animal) => $"toy_{animal.Name}";

    public static string ShoreOf(Ground ground) => $"shore_{ground.Outline}";

    private static XElement[] Shore(Ground ground, int order, string colour)
    {
        // A ground 10 wide gets a shore of 12 and shallows of 18, since the shallows scale the
        // widened shore.
        float width = ground.Width + ShoreWidth;
        var shore = Lying(ShoreOf(ground), ground.At with { Y = ShoreLevel - order * ShoreStagger }, width, "Ground");
        shore.Add(Set("color", colour));
        return [shore, Lying($"shallows_{ground.Outline}", ground.At with { Y = SeaLevel }, width * ShallowsScale, "Film")];
    }

    /// <summary>
    /// A ground is written in three states: "Ground" at its full height with walkable cells and
    /// water, "CloudAni" sunken under still clouds, and "GroundAni" rising while the clouds part.
    /// Only "CloudAni" starts visible. The decorations follow as hidden groups of their own.
    /// </summary>
    private static XElement Ground(Land land)
    {
        var ground = land.Ground;
        // Used in two groups below; the second gets a copy, because an attribute has one parent
        // only.
        var sunken = At(new(0, SunkenLevel, 0));
        return Group(ground.Name,
            Group("Ground", Hidden,
                new XElement("WalkableGround", Set("Cells", land.Walkable)), Slab(ground), ground.Scenery.Select(Placed), ground.Waters.SelectMany(Water)),
            Group("CloudAni",
                Group("land", sunken, Slab(ground)),
                Group("clouds", At(ground.At), Set("animator", "toy_drift"), Puffs(land, animator: null))),
            Group("GroundAni", Hidden,
                Group("land", sunken, Set("animator", "ground_rises"), Slab(ground), ground.Scenery.Select(Sprouting)),
                Group("clouds", At(ground.At), Set("animator", "clouds_part"), Puffs(land, "puff_fades")),
                new XElement("use", Set("template", "ground_sparkle"), At(ground.At))),
            ground.Steps.OfType<Decoration>().Select(static step => Group(step.Name, Hidden, Group("Toys", step.Toys.Select(Placed)))));
    }

    private static XElement Previews(Ground ground) => Group(ground.Name + "_VFX", Hidden, ground.Steps.OfType<Decoration>().Select(static step =>
        Group(step.Name, At(new(0, World.mHideYDepth, 0)), Group("Toys", Hidden, Set("animator", "preview_floats"), step.Toys.SelectMany(SeeThrough)))));

    /// <summary>Their sizes and places vary, but alike in every build.</summary>
    private static IEnumerable<XElement> Puffs(Land land, string? animator)
    {
        // The seed is the ground's id and is set anew for each enumeration, so the still clouds
        // and the parting ones have the same puffs in the same places.
        var random = new Random(land.Ground.Id);
        float Between(float from, float to) => float.Lerp(from, to, random.NextSingle());
        foreach (var place in land.CloudPlaces())
        {
            // Each puff takes four random numbers in a fixed order: size, x, z, flatness. Adding
            // or moving a call changes all puffs after it. A size of 4 gives 4 wide, 2.32 to 2.96
            // high and 3.4 deep.
            float size = Between(3.2f, 5.2f);
            // The group around the puffs is already placed at the ground, so the ground's place is
            // taken off here.
            var at = place - land.Ground.At + new Vector3(Between(-0.5f, 0.5f), -0.9f, Between(-0.5f, 0.5f));
            yield return new("model", Set("image", "toy_puff"), At(at), Set("scale", Text(new(size, size * Between(0.58f, 0.74f), size * 0.85f))),
                animator is null ? null : Set("animator", animator));
        }
    }

    private static XElement Slab(Ground ground) => Lying(ground.Image, ground.At, ground.Width, "Ground");

    private static XElement Lying(string image, Vector3 at, float width, string surface) =>
        new("model", Set("image", image), At(at), Set("scale", width), Set("surface", surface));

    /// <summary>
    /// A box is flat: its Y is the depth along z, and the height is the same for all water.
    /// </summary>
    private static IEnumerable<XElement> Water(Water water) => water.Boxes.Select(box =>
        Group("water", Set("tag", "sWater"), At(water.At), new XElement("TriggerVolume", Set("Size", Text(new(box.X, WaterHeight, box.Y))))));

    private static XElement Placed(Toy toy)
    {
        // The copy leaves the theme's own element unchanged, as the same toy is written several
        // times. The element must not have an "at" already, or Add throws.
        var element = new XElement(toy.Element);
        element.Add(At(toy.At));
        return element;
    }

    private static XElement Sprouting(Toy toy) => Group("toy", At(toy.At), Set("animator", "toy_sprouts"), new XElement(toy.Element));

    /// <summary>A preview has the models only, without smoke and the like.</summary>
    private static IEnumerable<XElement> SeeThrough(Toy toy)
    {
        // The holder makes the toy's own element a descendant too. A toy that is itself a "use" is
        // thus removed, and yields nothing.
        var holder = new XElement("group", Placed(toy));
        holder.Descendants("use").Remove();
        foreach (var model in holder.Descendants("model"))
            model.SetAttributeValue("alpha", PreviewAlpha);
        return holder.Elements();
    }

    private static XAttribute Hidden => Set("hidden", true);

    private static XElement Group(string name, params object?[] content) => new("group", Set("name", name), content);

    private static XAttribute Set(string name, object value) => new(name, value);

    private static XAttribute At(Vector3 place) => Set("at", Text(place));

    /// <summary>
    /// Three decimals are enough to keep the ShoreStagger steps apart. The invariant culture keeps
    /// a decimal comma from mixing with the commas between the numbers.
    /// </summary>
    private static string Text(Vector3 value) => FormattableString.Invariant($"{value.X:0.###},{value.Y:0.###},{value.Z:0.###}");
}
