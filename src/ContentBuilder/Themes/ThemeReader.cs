using System.Numerics;
using System.Xml.Linq;
using Brambello.ContentBuilder.Art;
using Brambello.Engine.Drawing;

namespace Brambello.ContentBuilder.Themes;

/// <summary>Reads a theme's file, and refuses one whose steps or ids are out of order. docs/world.md explains the form.</summary>
internal sealed class ThemeReader
{
    // A theme owns 10000 ids, a thousand for each kind of row.
    private const int IdRange = 10000, FirstGround = 1, FirstDecoration = 1001, FirstAnimal = 2001, LastAnimal = 2999;

    private const string Sand = "f8e2aa";

    private readonly int theme;
    private readonly HashSet<string> names = [];
    private int grounds, decorations, lastAnimal;
    private int? lastStage;

    private ThemeReader(int theme) => this.theme = theme;

    /// <exception cref="ArtException">The file has a mistake.</exception>
    public static Theme Read(string file, string name)
    {
        var source = XDocument.Load(Path.GetFullPath(file), LoadOptions.SetLineInfo | LoadOptions.SetBaseUri).Root!;
        var root = new ArtElement(source, Scope.Empty);
        var (sky, shore) = (Colour(root, "sky", "ffffff"), Colour(root, "shore", Sand));
        var theme = new Theme(source, Whole(root, "id"), name, Whole(root, "price"), Whole(root, "sound"), sky, shore, [], []);
        root.RefuseOthers();
        if (theme.Id <= 0 || theme.Id % IdRange != 0)
            throw root.Error($"a theme's id is a multiple of {IdRange}");

        var reader = new ThemeReader(theme.Id);
        foreach (var child in source.Elements())
        {
            if (child.Name == "ground")
                theme.Grounds.Add(reader.ReadGround(child));
            else
                theme.Sea.AddRange(ReadToys(child, Vector3.Zero));
        }

        var last = theme.Steps.LastOrDefault();
        if (last is not Decoration)
            throw new ArtException(last?.Source ?? source, "a theme ends with a decoration, which starts its show");

        foreach (var ground in theme.Grounds)
            CheckLeaders([.. ground.Steps.OfType<Animal>()]);
        return theme;
    }

    private Ground ReadGround(XElement source)
    {
        var read = new ArtElement(source, Scope.Empty);
        string name = NewName(read);
        int id = theme + FirstGround + grounds++;
        var ground = new Ground(source, id, name, NextStage(read), Place(read), $"ground_{name}", read.Text("outline"), Positive(read, "scale"));
        read.RefuseOthers();
        foreach (var child in source.Elements())
        {
            switch (child.Name.LocalName)
            {
                case "water": ground.Waters.Add(ReadWater(child, ground.At)); break;
                case "step": ground.Steps.Add(ReadDecoration(child, ground.At)); break;
                case "animal": ground.Steps.Add(ReadAnimal(child, ground.At)); break;
                default: ground.Scenery.AddRange(ReadToys(child, ground.At)); break;
            }
        }

        return ground;
    }

    private static Water ReadWater(XElement source, Vector3 origin)
    {
        var read = new ArtElement(source, Scope.Empty);
        var size = read.Size("size");
        var water = new Water(origin + Place(read), new(size.Width, size.Height));
        read.RefuseOthers();
        return water;
    }

    private Decoration ReadDecoration(XElement source, Vector3 origin)
    {
        var read = new ArtElement(source, Scope.Empty);
        List<Toy> toys = [.. source.Elements().SelectMany(child => ReadToys(child, origin))];
        if (toys.Count == 0)
            throw read.Error("a step needs something to build");

        var middle = new Vector3(toys.Average(static toy => toy.At.X), 0, toys.Average(static toy => toy.At.Z));
        var at = read.Has("at") ? origin + Place(read) : middle;
        var step = new Decoration(source, theme + FirstDecoration + decorations++, NewName(read), NextStage(read), at, Whole(read, "gacha"), toys);
        read.RefuseOthers();
        return step;
    }

    private Animal ReadAnimal(XElement source, Vector3 origin)
    {
        var read = new ArtElement(source, Scope.Empty);
        int id = Whole(read, "id");
        if (id - theme is < FirstAnimal or > LastAnimal)
            throw read.Error($"this theme's animals have the ids {theme + FirstAnimal} to {theme + LastAnimal}");
        if (id <= lastAnimal)
            throw read.Error($"the id {id} is used twice, or stands behind the higher {lastAnimal}");

        lastAnimal = id;
        if (!Enum.TryParse<Temper>(read.Text("temper", "calm"), ignoreCase: true, out var temper))
            throw read.Error("a temper is calm, fierce or shy");

        var animal = new Animal(source, id, NewName(read), NextStage(read), origin + Place(read))
        {
            Size = Positive(read, "size"),
            Roams = Positive(read, "roams"),
            Speed = Positive(read, "speed"),
            Temper = temper,
            Eats = read.Text("eats", "apple"),
            Follows = read.Text("follows", ""),
        };
        read.RefuseOthers();
        return animal;
    }

    /// <summary>One toy, or with <c>count</c> and <c>step</c> a row of them.</summary>
    private static IEnumerable<Toy> ReadToys(XElement source, Vector3 origin)
    {
        var read = new ArtElement(source, Scope.Empty);
        var (first, step, solid) = (origin + Place(read), Place(read, "step"), read.Number("solid", otherwise: 0));
        var element = new XElement(source);
        element.Attributes().Where(static attribute => attribute.Name.LocalName is "at" or "step" or "count" or "solid").Remove();
        return Enumerable.Range(0, Math.Max(1, (int)read.Number("count", 1))).Select(i => new Toy(source, element, first + step * i, solid));
    }

    /// <summary>Animals can't leave their ground, so a leader has to live on the same one.</summary>
    private static void CheckLeaders(Animal[] neighbours)
    {
        foreach (var animal in neighbours)
            if (animal.Follows != "" && !neighbours.Any(other => other.Id != animal.Id && other.Name == animal.Follows))
                throw new ArtException(animal.Source, $"no other animal of this ground is called '{animal.Follows}'");
    }

    private string NewName(ArtElement read)
    {
        string name = read.Text("name");
        if (name.Length == 0 || !name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter == '_'))
            throw read.Error("a name is made of letters, digits and '_'");
        return names.Add(name) ? name : throw read.Error($"the name '{name}' is used twice");
    }

    private int NextStage(ArtElement read)
    {
        int stage = Whole(read, "stage");
        if (stage < Step.NoStageWon)
            throw read.Error($"a step waits for a stage from {Step.NoStageWon} on");
        if (stage < lastStage)
            throw read.Error($"stage {stage} comes before the {lastStage} of the step before");
        if (stage > lastStage + 1)
            throw read.Error($"a gap in the steps: nothing is built after stage {lastStage + 1}");
        lastStage = stage;
        return stage;
    }

    private static int Whole(ArtElement read, string name) =>
        int.TryParse(read.Text(name), out int number) && number >= 0 ? number : throw read.Error($"{name} takes a whole number");

    private static string Colour(ArtElement read, string name, string usual)
    {
        string text = read.Text(name, usual);
        return Color.TryParse(text, out _) ? text : throw read.Error($"{name} takes a colour like ffe6c0");
    }

    private static float Positive(ArtElement read, string name)
    {
        float number = read.Number(name, otherwise: 0);
        return number > 0 ? number : throw read.Error($"{read.Name} needs '{name}', above 0");
    }

    private static Vector3 Place(ArtElement read, string name = "at") =>
        read.Numbers(name, [0, 0, 0]) is [var x, var y, var z] ? new(x, y, z) : throw read.Error($"{name} takes three numbers");
}
