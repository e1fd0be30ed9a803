using Brambello.Engine.Assets;
using Brambello.Engine.Hosting;
using Brambello.Engine.Scenes;
using Brambello.Engine.Templates;
using Brambello.Engine.Text;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Language;
using Brambello.Game.Lobby.Stories;
using Brambello.Game.Tables;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tools;
using Brambello.Game.Ui;
using Brambello.Game.Ui.Dialogs;
using Brambello.Game.Ui.Rewards;
using Brambello.Game.Ui.Widgets;

namespace Brambello.Game.Tests.Languages;

/// <summary>No text is cut off, runs over an edge or shrinks beyond reading, in any language.</summary>
public sealed class TextFitTests : WholeGameTest
{
    /// <summary>Long steps, in which a window opens and lays itself out.</summary>
    private const int FramesToSettle = 5;
    private const float FrameSeconds = 0.1f;

    private const int TapToGoOn = 2040008;

    private readonly FitInspector inspector = new();
    private readonly Gallery gallery;

    public TextFitTests() : base("FirstScene")
    {
        Gallery.Open(SceneWorld);
        Play("until Gallery");
        gallery = SceneWorld.Find<Gallery>()!;
    }

    [Fact]
    public void The_texts_that_templates_name_fit()
    {
        var hidden = SceneWorld.AddRoot("hidden");
        hidden.Active = false;
        SceneWorld.Templates.Problem = static (_, _, _) => { };

        var templates = SceneWorld.Assets.Names(AssetKind.Template).Where(static name => !TemplateLibrary.IsStyleSheet(name))
            .Select(name => (Name: name, Labels: SceneWorld.Builder.Build(name, hidden.AddChild(name))?.GetAllBelow<UICustomLabel>(hiddenToo: true) ?? []))
            .ToList();

        InEachLanguage(() =>
        {
            foreach (var (name, labels) in templates)
            {
                labels.ForEach(Translate);
                labels.ForEach(label => inspector.Inspect(name, label));
            }
        });
    }

    [Fact]
    public void Every_sample_of_the_gallery_fits_on_all_its_tabs_with_whatever_the_tables_put_there() => InEachLanguage(() =>
    {
        var families = TextFamily.All();
        var met = new HashSet<TextFamily>();
        foreach (string sample in gallery.Samples.Keys)
        {
            foreach (var label in LabelsOf(sample))
            {
                inspector.Inspect(sample, label);
                if (families.FirstOrDefault(family => TryFamily(sample, label, family)) is { } found)
                    met.Add(found);
            }
        }

        foreach (var family in families.Except(met))
            inspector.Miss(family);
    });

    [Fact]
    public void Every_line_of_the_story_fits() => InEachLanguage(() =>
    {
        Show(nameof(UIWindowStoryLobby));
        var labels = Shown<UIWindowStoryLobby>().Single().mLabelArray;
        foreach (var line in TextCatalogue.Rows<StoryTable>())
        {
            var label = (UILocailLabel)labels[line.title];
            Translate(label);
            label.Text = GameTableManager.GetText(line.script);
            inspector.Inspect(nameof(UIWindowStoryLobby), label);
        }
    });

    [Fact]
    public void Texts_of_states_that_no_sample_shows_fit() => InEachLanguage(() =>
    {
        (string Sample, string Label, int Text)[] places =
        [
            ("UIMissionContinuePopup", "mEventPersentLabel", 1019037),
            ("UINicknamePopup", "mDescLabel", 1000132),
            ("UIWindowStageScreen", "amountText", 2120100),
            ("UIEventWakePopup", "lbl_text", 1019095),
        ];
        foreach (var (sample, name, text) in places)
        {
            Show(sample);
            var label = Windows.GetAllBelow<UILocailLabel>(hiddenToo: true).First(label => label.Node.Name == name);
            Translate(label);
            label.Text = TextCatalogue.Filled(text);
            inspector.Inspect(sample, label);
        }
    });

    /// <summary>Code all over the game opens these two with texts of its own, so they have to take every sentence that isn't a page.</summary>
    [Fact]
    public void Every_sentence_fits_a_dialog_and_a_toast()
    {
        int[] sentences = [.. TextCatalogue.All.Where(static text => text.Text is [not '[', .., '.' or '!' or '?'] && !text.Text.Contains('\n'))
            .Select(static text => text.Id)];
        InEachLanguage(() =>
        {
            Show(nameof(UIWindowDialogCommon));
            var dialog = Shown<UIWindowDialogCommon>().Single();
            foreach (int sentence in sentences)
            {
                dialog.mDescription!.Text = TextCatalogue.Filled(sentence);
                inspector.Inspect(nameof(UIWindowDialogCommon), dialog.mDescription);
            }

            gallery.Show(nameof(UIWindowToast));
            var toast = Shown<UIWindowToast>().Last();
            foreach (int sentence in sentences)
            {
                toast.SetInfo(new UIWindowToastData(mMessage: 0, mDuration: 1, mStartDelay: 0, TextCatalogue.Filled(sentence)));
                inspector.Inspect(nameof(UIWindowToast), toast.mLabelToastMessage!);
            }
        });
    }

    /// <summary>An event's reward lies over the event, which shines through.</summary>
    [Theory]
    [InlineData("UIEventRoulettePopup")]
    [InlineData("UIEventMarblePopup")]
    [InlineData("UIEventFortunePopup")]
    [InlineData("UIEventFloristPopup")]
    [InlineData("UIEventNightShiftPopup")]
    public void The_call_to_tap_lies_across_no_button(string sample)
    {
        Show(sample);
        var captions = Shown<Button>().SelectMany(static button => button.Node.GetAllBelow<Label>()).ToList();
        gallery.Samples[nameof(UIEventRewardPopup)]();
        Settle();
        var call = Rectangle.Of(Shown<UICustomLabel>().Single(static label => label.StringKey == TapToGoOn), Windows);
        Assert.NotEmpty(captions);
        Assert.DoesNotContain(captions, caption => Rectangle.Of(caption, Windows).OverlapWith(call) > 0);
    }

    private static Node Windows => UIRootDontDestory.GetTransform()!;

    private static List<T> Shown<T>() where T : class => Windows.GetAllBelow<T>();

    /// <summary>Does for a hidden label what it would do itself when it is shown.</summary>
    private static void Translate(UILocailLabel label)
    {
        if (label.mFontType != UILocailLabel.FontType.None)
            label.Font = Run.Of<Fonts>()[(FontRole)(label.mFontType - 1)];
        if (label is UICustomLabel { StringKey: > 0 and var id })
            label.Text = TextCatalogue.Filled(id);
    }

    private void InEachLanguage(Action look)
    {
        foreach (string language in LocailManager.CountryCodes.OrderBy(static code => code != "en"))
        {
            Gallery.Speak(language);
            look();
        }

        Assert.True(!inspector.Faults.Any(), $"Shorten these texts, or give them more room:\n{string.Join('\n', inspector.Faults)}");
    }

    private void Show(string sample)
    {
        gallery.Show(sample);
        Settle();
    }

    private void Settle()
    {
        for (int i = 0; i < FramesToSettle; i++)
            SceneWorld.Frame(FrameSeconds);
    }

    /// <summary>Opens the sample, and then each of its tabs in turn.</summary>
    private IEnumerable<Label> LabelsOf(string sample)
    {
        Show(sample);
        var seen = new HashSet<(Label, string)>();
        var tabs = Shown<Toggle>().Where(static toggle => toggle is { Group: not 0, Value: false }).DistinctBy(static toggle => toggle.Node.Name).ToList();
        foreach (var label in NewLabels())
            yield return label;
        foreach (var tab in tabs.Where(static tab => tab.Node.Shown))
        {
            tab.Set(on: true);
            Settle();
            foreach (var label in NewLabels())
                yield return label;
        }

        IEnumerable<Label> NewLabels() => Shown<Label>().Where(label => label.Text.Any(char.IsLetter) && seen.Add((label, label.Text)));
    }

    /// <summary>False when the label shows no member of the family, or shows it as its fixed text.</summary>
    private bool TryFamily(string sample, Label label, TextFamily family)
    {
        string shown = label.Text;
        if (label is UICustomLabel fixedText && GameTableManager.GetText(fixedText.StringKey) == shown)
            return false;

        string[] variants = [.. family.VariantsOf(shown)];
        foreach (string variant in variants)
        {
            label.Text = variant;
            inspector.Inspect(sample, label);
        }

        label.Text = shown;
        return variants.Length > 0;
    }
}
