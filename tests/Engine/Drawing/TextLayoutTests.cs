/*
 * Builds layouts from text and checks their glyphs, line breaks, reading order and markup. A line
 * is a range from Start to End in the layout's Text, with the space at its end included, so the
 * lines joined give the text back. Several tests first measure a text with Build and derive the
 * width to wrap at from that, which keeps them independent of the exact widths of the letters.
 */
using System.Numerics;
using Nelvora.Engine.Drawing;

namespace Nelvora.Engine.Tests.Drawing;

public class TextLayoutTests
{
    /// <summary>
    /// Static, as xUnit makes a new instance for each case and would otherwise build the chain
    /// every time.
    /// </summary>
    private static readonly FontChain Fonts = FontChain.Shipped();

    [Theory]
    [InlineData("Play")]
    [InlineData("Łukasz Œuf ğşő")]
    [InlineData("Xin chào thế giới")]
    [InlineData("Привет")]
    [InlineData("Καλημέρα")]
    [InlineData("小明同学")]
    [InlineData("さくら")]
    [InlineData("안녕하세요")]
    [InlineData("أمير الحلوى")]
    public void EveryLanguageHasItsGlyphs(string text)
    {
        var layout = TextLayout.Build(text, Fonts, 40);
        // By the font standard, glyph 0 is the one shown for a missing character.
        Assert.All(layout.Glyphs, glyph => Assert.NotEqual(0, glyph.Id));
        Assert.InRange(layout.Size.X, 40, 40 * text.Length);
    }

    [Theory]
    [InlineData("cut off")]
    [InlineData("flipped")]
    [InlineData("emptied")]
    [InlineData("deleted")]
    public void ADamagedTypefaceIsNamed(string damage)
    {
        var file = Path.GetTempFileName();
        var content = File.ReadAllBytes(Path.Combine(AppContext.BaseDirectory, "fonts", "fredoka-latin-600-normal.woff"));
        // "Flipped" keeps the first 100 bytes, so the file still begins like a typeface and fails
        // only further in. "Emptied" and "deleted" both write nothing here; the latter then loses
        // its file too.
        File.WriteAllBytes(file, damage switch
        {
            "cut off" => content[..(content.Length / 2)],
            "flipped" => [.. content.Select(static (value, place) => place < 100 ? value : (byte)~value)],
            _ => [],
        });
        if (damage == "deleted")
            File.Delete(file);
        Assert.Contains(file, Assert.Throws<BadInputException>(() => new FontFace(file, 0)).Message);
        // File.Delete accepts a file that is already gone, so this also suits the "deleted" case.
        File.Delete(file);
    }

    /// <summary>Players can write any characters into their names.</summary>
    [Fact]
    public void HalfAnEmojiDoesNoHarm()
    {
        // These hold single halves of a surrogate pair, at the end, at the start and before a
        // whole pair. Text must return them unchanged.
        foreach (var name in (string[])["Mia\uD83D", "Mia\uD83D|", "\uDE42 Mia", "\uD83D\uD83D\uDE42"])
            Assert.Equal(name, TextLayout.Build(name, Fonts, 40, maxWidth: 60).Text);
    }

    [Fact]
    public void WhatNoTypefaceHasLeavesNoGap() =>
        Assert.Equal(TextLayout.Build("Mia", Fonts, 40).Size.X, TextLayout.Build("M🙂iaก", Fonts, 40).Size.X, 2f);

    [Theory, InlineData("🙂"), InlineData("🙂 "), InlineData("𠮷"), InlineData("𠮷🙂")]
    public void ASingleCharacterFindsItsPlace_HoweverNarrowTheLineIs(string name)
    {
        // Widths of 0 and 20 are too narrow for an emoji at size 40. It must still be placed
        // whole, neither split nor lost.
        foreach (var width in (float[])[0, 20, 350])
            Assert.Equal(name, TextLayout.Build(name, Fonts, 40, width, TextAlign.Left).Text);
    }

    [Fact]
    public void APictureAmongTheLettersOpensNoFurtherTypeface()
    {
        using var fonts = new FontChain(Path.Combine(AppContext.BaseDirectory, "fonts", "fredoka-latin-600-normal.woff"), "never-opened.woff");
        // The picture counts as a glyph beside the 5. If a typeface were sought for it, the chain
        // would have to open its second file.
        Assert.Equal(2, TextLayout.Build("5<sprite=coin>", fonts, 40).Glyphs.Count);
    }

    [Fact]
    public void TypedTextIsShownLiterally_AndDoesntAffectTheTextAroundIt()
    {
        const string typed = "<size=900%>Boo</b><br><sprite=coin><3";
        var markup = Markup.Parse($"<b>{Markup.Escape(typed)}</b>!", 40);
        Assert.Equal(typed + "!", markup.Text);
        // The typed </b> is mere text, so the last typed character is still bold. Only the real
        // tag behind it ends the style, and the "!" is plain.
        Assert.Equal((new MarkupStyle(Bold: true), MarkupStyle.Plain), (markup.StyleAt(typed.Length - 1), markup.StyleAt(typed.Length)));
    }

    [Fact]
    public void ALongTextWrapsAtItsSpacesAndALongWordAnywhere()
    {
        var wide = TextLayout.Build("one two three", Fonts, 40).Size.X;
        // At 0.7 of the full width the first two words fit and the third doesn't. The space stays
        // with the line it ends.
        var layout = TextLayout.Build("one two three", Fonts, 40, wide * 0.7f);
        Assert.Equal(["one two ", "three"], layout.Lines.Select(line => layout.Text[line.Start..line.End]));
        Assert.True(TextLayout.Build("Donaudampfschiff", Fonts, 40, 150).Lines.Count > 1);
        Assert.Equal(3, TextLayout.Build("a\n\nb", Fonts, 40).Lines.Count);
    }

    [Fact]
    public void ChineseBreaksBetweenCharactersButNotBeforeAComma()
    {
        var layout = TextLayout.Build("明明明明，明明", Fonts, 40, 165);
        // The width of 165 holds four characters of 40. The fifth is a comma, which may not begin
        // a line, so the fourth moves down with it and the first line ends after 3.
        Assert.Equal(3, layout.Lines[0].End);
    }

    [Theory]
    [InlineData("Shake it off and play on!", "Shake it off |and play on!")]
    [InlineData("Gagne un prix !", "Gagne |un prix !")]
    [InlineData("Посмотри видео — и это твоё.", "Посмотри видео — |и это твоё.")]
    [InlineData("もう一度お試しください。つぎのレベルには最新バージョンが必要です。", "もう一度お試しください。|つぎのレベルには|最新バージョンが必要です。")]
    public void CentredLinesAreAlikeAndKeepTheirPhrasesWhole(string text, string lines)
    {
        // The width is 0.8 of the full one for a single bar, and 0.4 for two, which needs three
        // lines.
        var layout = TextLayout.Build(text, Fonts, 40, TextLayout.Build(text, Fonts, 40).Size.X / lines.Count(letter => letter == '|') * 0.8f);
        Assert.Equal(lines.Split('|'), layout.Lines.Select(line => layout.Text[line.Start..line.End]));
    }

    [Theory]
    [InlineData("No videos right now. Try again later.", 20, "No videos right now. |Try again later.")]
    [InlineData("Am 3. Juli geht es weiter", 20, "Am 3. Juli geht |es weiter")]
    [InlineData("Win rounds to climb in your league", 30, "Win rounds to climb in |your league")]
    [InlineData("Einstellungen an", 13, "Einstellungen |an")]
    [InlineData("Verlierst du, musst du den Superbooster neu aufladen", 26, "Verlierst du, musst |du den Superbooster |neu aufladen")]
    [InlineData("A\n", 1, "A\n|")]
    [InlineData("\n", 1, "\n|")]
    [InlineData("", 0, "")]
    public void LinesFromTheLeftAreFull_ButASentenceBeginsOneAndTheLastIsNoSingleWord(string text, int room, string lines)
    {
        // The line has room for the first characters, as many as room says, plus 4 to spare. In
        // "Am 3. Juli geht es weiter" 20 of them reach into "weiter", so "es" would fit, but it
        // moves down to keep the last word company. The dot after the 3 ends no sentence.
        var width = TextLayout.Build(text[..room], Fonts, 40).Size.X + 4;
        var layout = TextLayout.Build(text, Fonts, 40, width, TextAlign.Left);
        Assert.Equal(lines.Split('|'), layout.Lines.Select(line => layout.Text[line.Start..line.End]));
    }

    [Fact]
    public void ALetterNeverEatsTheSpaceBeforeIt()
    {
        // Glyph 1 is the space. Kerning between it and the V would show as a smaller advance.
        float SpaceIn(string text) => TextLayout.Build(text, Fonts, 100).Glyphs[1].Advance;
        Assert.Equal(SpaceIn("n n"), SpaceIn("n V"), tolerance: 0.1f);
    }

    [Theory]
    [InlineData("أمير 1,190", "1,190 ريمأ")]
    [InlineData("أمير $4.99", "$4.99 ريمأ")]
    public void RightToLeftTextStandsInReadingOrderWithItsNumbersWhole(string text, string seen)
    {
        var layout = TextLayout.Build(text, Fonts, 40);
        // Sorting by x gives the order seen on screen. The Arabic letters then come out reversed,
        // while the digits of the number keep theirs.
        var byPlace = layout.Glyphs.OrderBy(glyph => glyph.Place.X).Select(glyph => layout.Text[glyph.Character]).ToArray();
        Assert.Equal(seen, new string(byPlace));
    }

    [Fact]
    public void TagsColourSizeAndLinkAndTheRestIsText()
    {
        var layout = TextLayout.Build("a<color=#FF0000>b</color><link=shop>c</link> 1 < 2 <sprite=coin>", Fonts, 40, align: TextAlign.Left);
        Assert.Equal("abc 1 < 2 ￼", layout.Text);
        Assert.Equal(Color.Hex("FF0000"), layout.Glyphs[1].Style.Color);
        var link = layout.BoxOf(2);
        Assert.Equal("shop", layout.LinkAt(link.Center));
        // Aligned to the left, x = 1 falls on the "a", which is outside the link though in the
        // same line.
        Assert.Null(layout.LinkAt(new Vector2(1, link.Center.Y)));
        Assert.Equal("coin", layout.Glyphs[^1].Style.Sprite);
    }
}
