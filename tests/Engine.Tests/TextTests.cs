using Xunit;

namespace Hollowmarch.Engine.Tests;

public sealed class TextTests : ScreenFixture
{
    [Theory]
    [InlineData("plain", "plain")]
    [InlineData("FINISH <size=70>FREE", "FINISH FREE")]
    [InlineData("<b>a</b><s>b</s><color=#102030>c</color><color=red>d</color>", "abcd")]
    [InlineData("<link=\"terms\">Terms</link> apply", "Terms apply")]
    [InlineData("a<br>b\nc", "a\nb\nc")]
    [InlineData("<noparse><b>as written</b></noparse> <b>bold</b>", "<b>as written</b> bold")]
    [InlineData("1 < 2 and 3 > 2, <unknown> <size=big>", "1 < 2 and 3 > 2, <unknown> <size=big>")]
    public void Tags_are_not_read(string source, string plain) =>
        Assert.Equal(plain, RichText.Parse(source, 40).Plain);

    [Fact]
    public void Tags_may_cross_and_stay_open()
    {
        var text = RichText.Parse("<size=+10>a<color=red>b</size>c</color>d<size=50%>e", 40);

        Assert.Equal(
            [("a", 50f, false), ("b", 50, true), ("c", 40, true), ("d", 40, false), ("e", 20, false)],
            text.Spans.Select(span => (text.Plain[span.Start..span.End], span.Style.Size ?? 40, span.Style.Color != null)));
    }

    [Fact]
    public void Links_are_found_under_the_finger()
    {
        var label = Box("label", 800, 200).Add<Label>(text => text.Text = "Read the <link=\"terms\">terms of service</link> first");

        Assert.Null(label.LinkAt(PlaceOf("Read")));
        Assert.Equal("terms", label.LinkAt(PlaceOf("service")));
        Assert.Null(label.LinkAt(PlaceOf("first")));

        label.Rect.Size = new Vector2(200, 400);
        label.Rect.AnchoredPosition = new Vector2(100, 300);
        Assert.Equal("terms", label.LinkAt(PlaceOf("service")));

        Vector2 PlaceOf(string word) => label.Rect.LocalToScreen(label.PlaceOf(label.PlainText.IndexOf(word) + 1));
    }

    [Theory]
    [InlineData("A line that has to break at blanks", ' ')]
    [InlineData("日本語の文章は、どこでも改行できますが、句読点は行頭に来ません。", null)]
    public void Lines_break_where_the_language_allows(string source, char? before)
    {
        var shaped = new ShapedText(RichText.Parse(source, 40), 40, null, bold: true);
        for (var width = 160; width < 600; width += 7)
        {
            var lines = new TextLayout(shaped, width, wrap: true, scale: 1, align: 0).Lines;
            foreach (var line in lines.Skip(1))
            {
                if (before != null)
                    Assert.Equal(before, source[line.Start - 1]);
                else
                    Assert.DoesNotContain(source[line.Start], "、。");
            }
            Assert.Equal(source.Length, lines[^1].End);
        }
    }

    [Fact]
    public void Balanced_lines_need_no_more_room_and_leave_no_word_alone()
    {
        var label = Box("label", 600, 300).Add<Label>(text => text.Text = "Everybody who sits around the evening fire gets some coins.");
        foreach (var width in new[] { 900, 1000, 1020, 560, 100 })
        {
            (label.Balances, label.Rect.Size) = (false, new Vector2(width, 300));
            var usual = label.TextSize;
            label.Balances = true;
            Assert.Equal(usual.y, label.TextSize.y);
            Assert.InRange(label.TextSize.x, 0, usual.x);
        }
        label.Rect.Size = new Vector2(1000, 300);
        Assert.NotEqual(label.PlaceOf(0).y, label.PlaceOf(label.Text.IndexOf("gets", StringComparison.Ordinal)).y);

        (label.AutoSize, label.Rect.Size) = (true, label.PreferredSize * new Vector2(0.9f, 2));
        Assert.Equal(2 * label.PreferredSize.y, label.TextSize.y); // no letter shrinks where two lines have room
    }

    [Fact]
    public void Revealing_never_cuts_a_character_or_moves_the_text()
    {
        var label = Box("label", 600, 100).Add<Label>(text => text.Text = "a😀b");
        var place = label.PlaceOf(3);
        var shaped = new ShapedText(RichText.Parse(label.Text, 36), 36, null, bold: true);
        var layout = new TextLayout(shaped, 600, wrap: true, scale: 1, align: 0.5f);

        float Shown(int characters)
        {
            using var blobs = new TextBlobs(shaped, layout, characters);
            return blobs.Everything?.Bounds.Width ?? 0;
        }

        Assert.Equal(0, Shown(0));
        Assert.Equal(Shown(1), Shown(2));
        Assert.True(Shown(3) > Shown(2));
        label.VisibleCharacters = 1;
        Assert.Equal(place, label.PlaceOf(3));
    }

    [Fact]
    public void Text_shrinks_before_it_wraps()
    {
        var label = Box("label", 200, 60).Add<Label>(text => (text.Text, text.AutoSize) = ("Some words", true));
        var natural = label.PreferredSize;

        label.Rect.Size = new Vector2(natural.x * 0.8f, natural.y);
        Assert.Equal(natural.y / 2, label.Rect.Rect.YMax - label.PlaceOf(9).y, 1f);
        label.Rect.Size = new Vector2(natural.x * 0.7f, natural.y * 2);
        Assert.True(label.PlaceOf(9).y < label.PlaceOf(0).y, "the second word stands on a second line");
    }
}
