/*
 * Checks the texts that the framework's dialogs show and the small text functions beside them. The
 * translation tables of all languages are compared with the English one, then the choice of
 * language, the lookup of phrases and their replacement by a server's JSON are tried on the shared
 * Translator.Instance. The other tests call functions that judge a locale or an e-mail address or
 * turn Markdown into rich text.
 */
using System.Text.RegularExpressions;
using Hollowmarch.Engine;
using Quorvel.Framework;
using Quorvel.Framework.Compliance;
using Xunit;

namespace Hollowmarch.Framework.Tests;

public sealed partial class PhraseTests : IDisposable
{
    private readonly HeadlessHost host = new();

    /// <summary>
    /// xUnit makes a new instance for each case and disposes of it afterwards, so the reset stands
    /// between one case and the next.
    /// </summary>
    public void Dispose()
    {
        host.Dispose();
        QVApp.Reset();
    }

    /// <summary>A lost tag takes a link or a name from a whole language.</summary>
    [Fact]
    public void Every_language_has_every_phrase_with_the_tags_links_and_places_of_the_English_one()
    {
        var english = Translator.Read(SupportedLanguage.EN);
        // Both sides are sorted because reflection promises no order of fields. A field without a
        // phrase fails here as well as a phrase without a field.
        Assert.Equal(typeof(Phrase).GetFields().Select(static field => field.Name).Order(), english.Keys.Order());
        Assert.All(Enum.GetValues<SupportedLanguage>(), language =>
        {
            var table = Translator.Read(language);
            Assert.Equal(english.Keys, table.Keys);
            foreach (var (key, text) in english)
            {
                Assert.True(Marks(text).SequenceEqual(Marks(table[key])), $"{key} in {language}: {table[key]}");
                // A phrase may be empty only where the English one is. The key is in both tuples
                // just so that a failure names the phrase.
                Assert.Equal((key, text == ""), (key, table[key] == ""));
            }
        });
    }

    [Theory]
    [InlineData("German", SupportedLanguage.DE)]
    [InlineData("ChineseTraditional", SupportedLanguage.CH_TW)]
    [InlineData("Chinese", SupportedLanguage.EN)]
    [InlineData("Portuguese", SupportedLanguage.EN)]
    [InlineData("Klingon", SupportedLanguage.FR)]
    public void The_dialogs_speak_the_systems_language(string system, SupportedLanguage spoken)
    {
        // French is set first to tell two outcomes apart: "Chinese" and "Portuguese" switch to
        // English, while the unknown "Klingon" changes nothing and leaves French.
        Translator.SwitchTranslation(SupportedLanguage.FR);
        Translator.SwitchTranslationViaSystemLanguage(system);
        Assert.Equal(spoken, Translator.Instance.Language);
        Assert.Equal(spoken == SupportedLanguage.CH_TW, Translator.Instance.NeedsCustomFont);
    }

    [Fact]
    public void A_missing_phrase_is_seen_as_such_and_a_server_can_replace_those_that_exist()
    {
        Assert.Equal("{K}", Translator.Instance.GetPhrase("K"));
        Assert.Equal("{K with ARGS: [ x, y ]}", Translator.Instance.GetPhrase("K", "x", "y"));
        // The value of languageText is itself JSON, written as a string. Notice_Title exists and
        // is replaced; K does not, so it is ignored and still reads "{K}".
        Translator.Instance.SetTranslationsFromJSON("""{"languageText":"{\"language\":\"English\",\"Notice_Title\":\"Hear!\",\"K\":\"?\"}"}""");
        Assert.Equal(("Hear!", "{K}"), (Translator.Instance.GetPhrase(Phrase.Notice_Title), Translator.Instance.GetPhrase("K")));
    }

    /// <summary>
    /// The country decides and not the language: "de_DE" counts, "de" alone does not. Lower case as
    /// in "fr_fr" is accepted.
    /// </summary>
    [Theory]
    [InlineData("de_DE", true)]
    [InlineData("fr_fr", true)]
    [InlineData("en_US", false)]
    [InlineData("de", false)]
    [InlineData("zh_Hans_CN", false)]
    public void Consent_is_a_matter_of_the_devices_country(string locale, bool isAsked) => Assert.Equal(isAsked, Util.IsEEAUser(locale));

    [Theory]
    [InlineData("pip@example.com", true)]
    [InlineData("pip.the-owl@a.b.co", true)]
    [InlineData("pip@example", false)]
    [InlineData("pip@example.museum", false)]
    [InlineData("pip@example.com\n", false)]
    [InlineData("", false)]
    public void Addresses_are_checked_before_anything_is_sent(string text, bool isEmail) => Assert.Equal(isEmail, ShowMyDataDialog.IsEmail(text));

    [Theory]
    [InlineData("Read **all** of [it](https://a.b)", "Read <b>all</b> of <color=#1078FC><b><link=\"https://a.b\">it</link></b></color>")]
    [InlineData("<a@b.cd>", "<color=#1078FC><b><link=\"mailto:a@b.cd\">a@b.cd</link></b></color>")]
    [InlineData("# Terms\n\nOne\n\nTwo", "<size=+1>Terms</size>\n\nOne\n\nTwo")]
    [InlineData("- a\n- b", "<indent=15%>a</indent>\n<indent=15%>b</indent>")]
    [InlineData("`x`", "<margin=5em><mark=#cecece><color=#000000>x</color></mark></margin>")]
    public void Markdown_becomes_text_with_tags(string markdown, string text) => Assert.Equal(text, Util.MarkDownToRichText(markdown));

    /// <summary>
    /// Sorting lets a translation move its marks to other places in the sentence, while a lost or
    /// doubled one still shows.
    /// </summary>
    private static IEnumerable<string> Marks(string text) => Mark.Matches(text).Select(static mark => mark.Value).Order(StringComparer.Ordinal);

    /// <summary>
    /// Finds tags and places for arguments: "&lt;b&gt;{0}&lt;/b&gt;" gives "&lt;b&gt;", "{0}" and
    /// "&lt;/b&gt;".
    /// </summary>
    [GeneratedRegex("<[^>]*>|\\{[^}]*\\}")]
    private static partial Regex Mark { get; }
}
