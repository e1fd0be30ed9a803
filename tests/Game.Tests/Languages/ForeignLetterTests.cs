using Brambello.Engine.Hosting;
using Brambello.Engine.Text;
using Brambello.Engine.Widgets;
using Brambello.Game.Core.Language;
using Brambello.Game.Tests.Flow;
using Brambello.Game.Tools;

namespace Brambello.Game.Tests.Languages;

/// <summary>The content builder knows the game's own texts, but not what players type or how their region writes numbers.</summary>
public sealed class ForeignLetterTests() : WholeGameTest("FirstScene")
{
    private const string Typed = "Ÿßœñã Şığİ Łźę Ёжик Їґ Ωμέγα Nguyễn 똠방각하 뷁 ひらがな ｶﾀｶﾅ 峠働 这简 體灣 ♥★€ 😀❤️👍🏽👩‍👧🎉", GroupSeparators = "\u00a0\u202f\u2019";

    [Fact]
    public void Every_language_draws_the_letters_of_the_others_without_the_fonts_of_the_machine()
    {
        Gallery.Open(SceneWorld);
        Play("until Gallery");
        Assert.All(LocailManager.CountryCodes, static language =>
        {
            Gallery.Speak(language);
            foreach (var role in Enum.GetValues<FontRole>())
                Assert.DoesNotContain((Typed + GroupSeparators).EnumerateRunes(), letter => !Run.Of<Fonts>()[role].Has(letter.Value));
        });
    }

    [Theory]
    [InlineData("👍", "👍🏽")]
    [InlineData("1", "1️⃣")]
    public void What_changes_an_emoji_is_no_letter_of_its_own(string plain, string changed)
    {
        Gallery.Open(SceneWorld);
        Play("until Gallery");
        var label = SceneWorld.AddRoot("label").Add<Label>();
        label.Font = Run.Of<Fonts>()[FontRole.Title];
        label.Text = plain;
        var size = label.PrintedSize;
        label.Text = changed;
        Assert.Equal(size, label.PrintedSize);
    }
}
