/*
 * Turns themes into the text of seven tables, keyed by table name. Of is the way in: it passes the
 * themes, and a flat list of their animals, to one row maker per table and lets RecordWriter write
 * the results. The rows refer to each other by ids derived from the theme, step and animal ids, so
 * a formula for an id must stay the same wherever it is used. An animal's leader is looked up by
 * name among the steps of its theme, and is 0 if no step has that name.
 */
using System.Numerics;
using Brambello.Game.Tables;
using Brambello.Game.WorldMap;
using Brambello.Game.WorldMap.Animals;

namespace Brambello.ContentBuilder.Themes;

/// <summary>Makes the table rows of themes and their animals.</summary>
internal static class ThemeTables
{
    /// <summary>A name's text has the id of what it names plus this.</summary>
    private const int NameTexts = 5000000;

    /// <summary>
    /// The number of a special is the last digit of its id: animal 12 has 121, 122 and 123. More
    /// than nine would run into the ids of the next animal, as number 11 would give 131.
    /// </summary>
    private const int Specials = 3;
    /// <summary>
    /// Both factors apply to running in water: a speed of 2 gives 2 and 4.4 on land, 1.4 and 3.08
    /// when swimming.
    /// </summary>
    private const float RunFactor = 2.2f, SwimFactor = 0.7f;

    /// <summary>Where the lobby's scene holds the world.</summary>
    private static readonly Vector3 Origin = new(0, 500, 0);

    /// <summary>The text of each table by its name.</summary>
    /// <param name="themes">In the order in which the player gets them.</param>
    public static Dictionary<string, string> Of(IReadOnlyList<Theme> themes)
    {
        // Three tables are made from this one list, so their animals come in the same order.
        var animals = themes.SelectMany(static theme => theme.Steps.OfType<Animal>().Select(animal => (Theme: theme, Animal: animal))).ToList();
        // Each theme names the one before it in the list as its themeLimit, and the first has 0.
        // Reordering the themes therefore changes these links as well as the sort numbers.
        return new()
        {
            ["theme"] = RecordWriter.Write(themes.Select((theme, i) => ThemeRow(theme, i + 1, before: i == 0 ? 0 : themes[i - 1].Id))),
            ["theme_ground"] = RecordWriter.Write(themes.SelectMany(GroundRows)),
            ["theme_deco"] = RecordWriter.Write(themes.SelectMany(DecorationRows)),
            ["theme_navi"] = RecordWriter.Write(themes.SelectMany(StepRows)),
            ["actor"] = RecordWriter.Write(animals.Select(static each => AnimalRow(each.Theme, each.Animal))),
            ["actor_models"] = RecordWriter.Write(animals.Select(static each => ModelRow(each.Theme, each.Animal))),
            ["actor_timeline"] = RecordWriter.Write(animals.SelectMany(static each => SpecialRows(each.Animal))),
        };
    }

    /// <summary>The camera may be dragged as far as it glides: to every step.</summary>
    private static WorldTable ThemeRow(Theme theme, int order, int before)
    {
        // Heights are dropped, so the camera's box is flat. The added zero point keeps the world's
        // middle inside the box, and gives Aggregate something to start from when a theme has no
        // steps.
        var places = theme.Steps.Select(static step => step.At with { Y = 0 }).Append(Vector3.Zero).ToList();
        // With steps at x = -4 and x = 10 this gives a width of 14 around x = 3, to which Origin
        // is then added.
        var (min, max) = (places.Aggregate(Vector3.Min), places.Aggregate(Vector3.Max));
        // A theme needs at least one ground, as the stage of the first one decides when the theme
        // opens.
        int firstStage = theme.Grounds[0].Stage;

        return new()
        {
            index = theme.Id,
            sort = (short)order,
            show = 1,
            name = NameTexts + theme.Id,
            stageLimit = (short)(firstStage == Step.NoStageWon ? 0 : firstStage),
            themeLimit = before,
            moneyType = (int)GoodsType.Gold,
            price = theme.Price,
            naviStartId = theme.Id + Worlds.FirstStep,
            cameraSize = max - min,
            cameraCenter = Origin + (min + max) / 2,
            camPosition = Origin,
            sound = theme.Sound,
            path = theme.TemplatePath,
            fxLand = "maps/VFX_dust.prefab",
            fxWater = "maps/VFX_ripple.prefab",
            icon = $"theme_{theme.Name}",
            img = $"theme_{theme.Name}",
            pictogram = $"theme_{theme.Name}_sign",
        };
    }

    private static IEnumerable<WorldGroundTable> GroundRows(Theme theme) =>
        theme.Grounds.Select(ground => new WorldGroundTable { index = ground.Id, theme = theme.Id, path = ground.Name, camPosition = Origin + ground.At });

    private static IEnumerable<WorldDecoTable> DecorationRows(Theme theme) =>
        from ground in theme.Grounds
        from step in ground.Steps.OfType<Decoration>()
        select new WorldDecoTable
        {
            index = step.Id,
            theme = theme.Id,
            gachaType = step.Gacha,
            pathGround = ground.Name,
            pathDeco = $"/{step.Name}",
            camPosition = Origin + step.At,
        };

    private static IEnumerable<WorldNaviTable> StepRows(Theme theme)
    {
        // This one row is changed from step to step. What is yielded is a copy made by "with", so
        // rows that were already handed out keep their values.
        var row = new WorldNaviTable { index = theme.Id + Worlds.FirstStep, theme = theme.Id };
        foreach (var step in theme.Steps)
        {
            // Whatever is neither a ground nor a decoration counts as an animal here, so a new
            // kind of step needs its own arm.
            row.type = (ushort)(step switch { Ground => NaviType.LAND_BUY, Decoration => NaviType.DECO_BUY, _ => NaviType.ACTOR_BUY });
            row.stageRequire = step.Stage;
            yield return row with { objectId = step.Id };
            row.index++;
        }

        // The closing row takes the index after the last step: three steps use the offsets 0 to 2
        // from the first, and this one 3. It keeps the last step's stageRequire, but gets no
        // objectId, as that is set in the copies only.
        yield return row with { type = (ushort)NaviType.COMPLETE };
    }

    /// <summary>Every animal has all needs and all specials.</summary>
    private static ActorTable AnimalRow(Theme theme, Animal animal) => new()
    {
        index = animal.Id,
        actorModels = animal.Id,
        name = NameTexts + animal.Id,
        animalObj = animal.Name,
        icon = $"animal_{animal.Name}",
        genPosition = animal.At,
        baseAreaSize = animal.Roams,
        wanderDistance = new(2, 3),
        IdleTime = new(3, 8),
        idle2Rate = 25,
        runRate = 2,
        speedMove = [animal.Speed, animal.Speed * RunFactor],
        speedSwim = [animal.Speed * SwimFactor, animal.Speed * SwimFactor * RunFactor],
        threatObject = (short)(animal.Temper == Temper.Fierce ? 1 : 0),
        threatVoid = (short)(animal.Temper == Temper.Shy ? 1 : 0),
        threatScale = 2.5f,
        leaderTarget = theme.Steps.FirstOrDefault(step => step.Name == animal.Follows)?.Id ?? 0,
        leaderDistance = 4.5f,
        stateTic = [(int)ActorState.HUNGRY, (int)ActorState.SLEEP, (int)ActorState.PAIN, (int)ActorState.PRODUCE],
        specialSet = [.. SpecialRows(animal).Select(static special => special.index)],
    };

    private static ActorModelsTable ModelRow(Theme theme, Animal animal) =>
        new() { index = animal.Id, template = theme.TemplateOf(animal), buyTemplate = theme.PreviewOf(animal), foodsTemplate = $"food_{animal.Eats}.prefab" };

    /// <summary>An animal plays its specials at its own place, which is known to be dry and free.</summary>
    private static IEnumerable<ActorTimeLineTable> SpecialRows(Animal animal) => Enumerable.Range(1, Specials)
        .Select(number => new ActorTimeLineTable { index = animal.Id * 10 + number, eventNum = (short)number, targetPosition = animal.At, worldAni = "0" });
}
