/*
 * Collects the types and static methods that carry GallerySampleAttribute and offers each as a
 * button. Open starts Prepare, which waits for the login scene, loads archives and tables, and
 * only then creates the component, finds the samples and builds the list. Buttons and script steps
 * both end in Show or Speak. Add fills Samples and waits together under the same names, and the
 * script steps rely on that.
 */
using System.Reflection;
using Brambello.Engine.Scenes;
using Brambello.Engine.Scripting;
using Brambello.Engine.Time;
using Brambello.Engine.Widgets;
using Brambello.Game.Assets;
using Brambello.Game.Core.Language;
using Brambello.Game.Core.Time;
using Brambello.Game.Flow;
using Brambello.Game.State;
using Brambello.Game.Tables;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;

namespace Brambello.Game.Tools;

/// <summary>A list of the game's windows, to open them and look at them. A window brings its sample data with <see cref="GallerySampleAttribute"/>.</summary>
public sealed class Gallery : Component
{
    private const int Columns = 2;
    private const float ColumnWidth = 520, RowHeight = 84, TopRow = 860;

    private static readonly string[] archives = ["boards", "characters", "effects", "images", "levels", "sounds", "tables", "themes", "tiles", "uitemplates"];

    private readonly Dictionary<string, double> waits = [];
    private Node? list;

    /// <summary>The steps that scripts have in the gallery.</summary>
    public static IReadOnlyList<ScriptCommand> Commands { get; } =
        [new("show WINDOW", ShowStep), new("album FOLDER", AlbumStep), new("language CODE", LanguageStep)];

    /// <summary>What can be shown, by name.</summary>
    public SortedDictionary<string, Action> Samples { get; } = new(StringComparer.Ordinal);

    /// <summary>Takes the login's place, where all that is built in is loaded.</summary>
    public static void Open(SceneWorld world) => GameSceneManager.Instance.Start(Prepare(world));

    /// <summary>Takes away all windows and opens one sample, for a new player: no sample sees what another has left.</summary>
    public void Show(string name)
    {
        // The old windows go first, then the clock and the player's data are set up, and the
        // sample runs last so that it finds that state ready.
        CloseWindows();
        var clock = TimeManager.Instance;
        clock.HasLoginSession = true;
        clock.SetRealServerTime(clock.GetCurrentServerTimeLong, isSetDayExpire: true);
        CachingManager.Instance.BeginAnew();
        CachingManager.Instance.Player.SetUserName("Bramble");
        // An unknown name throws here, when the old windows are already gone. The buttons pass
        // only known names, and ShowStep checks its name beforehand.
        Samples[name]();
    }

    private static IEnumerator<Wait> Prepare(SceneWorld world)
    {
        yield return Wait.Until(() => GameSceneManager.Instance.GetCurSceneType() == GameSceneType.LoginScene);
        yield return 0.5;
        UIManager.Instance.RemoveUISubTopLayer();
        // The archive named tables is among these, so LoadTables has to follow the loop.
        foreach (string archive in archives)
            AssetBundleManager.Instance.LoadFileAssetBundle(archive);
        LoadTables();
        world.Builder.Build(world.Templates.Read("ground", """<panel order="-1"><use template="stage_meadow"/></panel>""")!);
        var gallery = world.AddRoot(nameof(Gallery)).Add<Gallery>();
        // BuildList makes its buttons from the names that FindSamples has collected, so the two
        // cannot change places.
        gallery.FindSamples();
        gallery.BuildList();
    }

    private void FindSamples()
    {
        const BindingFlags Static = BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic;
        foreach (var type in typeof(Gallery).Assembly.GetTypes())
        {
            // A marked type is opened as a modal window by its type.
            if (type.GetCustomAttribute<GallerySampleAttribute>() is { } plain)
                Add(type, plain, () => UIManager.Instance.OpenModalWindow(type));
            foreach (var method in type.GetMethods(Static))
                if (method.GetCustomAttribute<GallerySampleAttribute>() is { } sample)
                    Add(type, sample, method.CreateDelegate<Action>());
        }
    }

    private void Add(Type window, GallerySampleAttribute sample, Action open)
    {
        // A variant called Long of UIWindowTesterLogin would be named UIWindowTesterLogin.Long.
        // Names must be unique, since adding one twice throws; several samples of one window
        // therefore need different variants.
        string name = sample.Variant is null ? window.Name : $"{window.Name}.{sample.Variant}";
        Samples.Add(name, open);
        waits.Add(name, sample.Seconds);
    }

    private void BuildList()
    {
        list = Build("""<scroll size="1080,1920" soft="0,20"/>""", parent: null);
        // The languages and samples become pairs of the same type, so they can be joined and
        // numbered as one list, languages first.
        var languages = ((string[])["en", "kr", "de", "jp"]).Select(code => KeyValuePair.Create($"language {code}", (Action)(() => Speak(code))));
        var samples = Samples.Keys.Select(name => KeyValuePair.Create(name, (Action)(() => Show(name))));
        foreach (var (i, (name, show)) in languages.Concat(samples).Index())
        {
            var button = Build($"""
                <button name="sample" style="button.blue" image="button_small_blue" text="={name}" size="510,84" textStyle="body.light">
                  <ScrollForwarder/>
                </button>
                """, list);
            // The columns lie at x -260 and 260, and whole-number division moves down one row
            // after every two buttons. Button 5 has column 1 and row 2, which gives x 260 and y
            // 860 - 2 * 84 = 692.
            button.LocalPosition = new((i % Columns - 0.5f) * ColumnWidth, TopRow - i / Columns * RowHeight, 0);
            button.Get<Button>()!.Clicked.Add(_ => show());
        }
    }

    private Node Build(string xml, Node? parent) => SceneWorld.Builder.Build(SceneWorld.Templates.Read("gallery", xml)!, parent);

    private static void CloseWindows()
    {
        // The windows are copied to an array first, because removing them changes the tree that is
        // being searched.
        foreach (var window in UIRootDontDestory.GetTransform()!.GetAllBelow<UIBaseWindow>(hiddenToo: false).ToArray())
            UIManager.Instance.RemovePoolDestroy(window);
        UIIndicator.SetIndicator(isShow: false, isImmediate: true);
    }

    /// <summary>Loads the texts and fonts of a language, given by its two letters.</summary>
    internal static void Speak(string code)
    {
        var languages = LocailManager.Instance;
        // An unknown code falls back to English. The language is switched before the texts and
        // tables are loaded again, and the fonts come last.
        languages.ChangeLanguage(LocailManager.LanguageOfCountryCode(code) ?? LanguageType.English, isSetPrefs: false);
        GameTableManager.Instance.LoadReourceLocailTable();
        LoadTables();
        languages.LoadFont(isFontChangeEvent: true);
    }

    private static void LoadTables()
    {
        // The loading happens while the sequence is walked, so the empty loop does the work and
        // returns only when all of it is done.
        foreach (object? _ in GameTableManager.Instance.LoadBundleTables())
        {
        }
    }

    private static IEnumerable<Step> ShowStep(string name)
    {
        // The component exists only once Prepare has got that far, so the step waits for it before
        // Find is relied upon.
        yield return new Step.Until(nameof(Gallery), Shown: true, Limit: 30);
        var gallery = SceneWorld.Current.Find<Gallery>()!;
        // Checked before anything is closed or hidden, so a mistyped name ends with a list of the
        // valid ones.
        if (!gallery.Samples.ContainsKey(name))
            throw new ArgumentException($"The gallery has no \"{name}\": {string.Join(", ", gallery.Samples.Keys)}");

        // The list stays hidden after this step, which also keeps it out of the album's pictures.
        gallery.list!.Active = false;
        gallery.Show(name);
        // The sample's own number of seconds passes before the script goes on, for instance to
        // take the picture.
        yield return new Step.Wait(gallery.waits[name]);
    }

    private static IEnumerable<Step> AlbumStep(string folder)
    {
        yield return new Step.Until(nameof(Gallery), Shown: true, Limit: 30);
        // The walk over the names stays open between the steps, so Samples must not change while
        // an album is being made.
        foreach (string name in SceneWorld.Current.Find<Gallery>()!.Samples.Keys)
        {
            // Runs the whole show step for each name, so each picture starts from closed windows
            // and a new player.
            foreach (var step in ShowStep(name))
                yield return step;
            yield return new Step.Shot($"{folder}/{name}.png");
        }
    }

    private static IEnumerable<Step> LanguageStep(string code)
    {
        yield return new Step.Until(nameof(Gallery), Shown: true, Limit: 30);
        // Speak would quietly turn an unknown code into English, so a script's mistake has to be
        // caught here.
        if (LocailManager.LanguageOfCountryCode(code) is null)
            throw new ArgumentException($"The languages are {string.Join(", ", LocailManager.CountryCodes)}.");
        Speak(code);
    }
}
