/*
 * Checks text layout and markup by asking finished blocks for numbers. The layout tests build
 * settings with Sans, vary them, let TextBlock.Shape lay out the text, and then read lines,
 * widths, carets or links. Carets carry much of the proof: they show where a line breaks, in which
 * order letters stand, and whether a point leads back to its index. Tests of Markup compare
 * strings, and in part the room these take.
 */
using SkiaSharp;

namespace Crownmere.Tests;

public sealed class TextTests
{
    const string Sentence = "The watch has seen smoke beyond the northern hills";

    static TextSettings Sans(string text, float size = 16) => new(text, Voice.Sans, size, SKColors.White);

    [Theory]
    [InlineData(Overflow.ShrinkContent, 300, 34, 2)]
    [InlineData(Overflow.ShrinkContent, 60, 16, 1)]
    [InlineData(Overflow.ClampContent, 200, 20, 1)]
    [InlineData(Overflow.ResizeHeight, 120, 20, 4)]
    [InlineData(Overflow.ResizeFreely, 0, 20, 1)]
    public void A_text_fits_its_room_as_its_overflow_says(Overflow overflow, float width, float height, int lines)
    {
        var text = TextBlock.Shape(Sans(Sentence) with { Overflow = overflow, Width = width, Height = height });

        Assert.Equal(lines, text.LineCount);
        Assert.InRange(text.Width, width * .5f, width > 0 ? width + 1 : 1000);
        // ShrinkContent alone may change the letters, and in both of its cases it has to. The
        // lowest size that the next check allows, 12.8, is four fifths of 16.
        Assert.Equal(overflow != Overflow.ShrinkContent, text.FittedSize == 16);
        Assert.InRange(text.FittedSize, 12.8f, 16);
    }

    [Theory]
    [InlineData("金币不足，无法升级城堡。请先收集更多的木材和石料，然后再试一次！", "，。！")]
    [InlineData("Das Heer geht 50 % weiter und hat 15 % mehr", "%")]
    [InlineData("Ale for you: 8 Hl in all", "H")]
    public void Texts_wrap_but_no_line_begins_with_a_stop(string text, string stops)
    {
        for (var width = 40; width < 200; width += 7)
        {
            var block = TextBlock.Shape(Sans(text) with { Width = width, Overflow = Overflow.ResizeHeight });
            Assert.InRange(block.Width, 1, width + 1);
            // A caret lower than the one before it means that letter i begins a new line. Then it
            // must not be one of the stops, so in the last case Hl stays with its 8.
            for (var i = 1; i < text.Length; i++)
                if (block.Caret(i).Top > block.Caret(i - 1).Top) Assert.DoesNotContain(text[i], stops);
        }
    }

    /// <summary>
    /// Sorting letters by their carets gives them from left to right. Right-to-left words come out
    /// turned round, while numbers such as 12 keep their order inside them.
    /// </summary>
    [Theory]
    [InlineData("abc אבג def", "abcגבאdef")]
    [InlineData("אבג 12 def", "def12גבא")]
    [InlineData("אבג abc 12 דה", "הדabc12גבא")]
    [InlineData("مرحبا 250 , 12 x", "x12,250ابحرم")]
    [InlineData("x 5 אב 3 y", "x53באy")]
    [InlineData("אב ( cd ) גד", "דג)cd(בא")]
    public void Mixed_directions_stand_in_reading_order(string text, string fromTheLeft)
    {
        var block = TextBlock.Shape(Sans(text));

        // The caret stands before a letter: on its left if it runs to the right, else on its right.
        var seen = Enumerable.Range(0, text.Length).Where(i => text[i] != ' ').OrderBy(block.CaretX).Select(i => text[i]);

        Assert.Equal(fromTheLeft, string.Concat(seen));
    }

    [Theory]
    [InlineData("Office AV fi", 0)]
    [InlineData("Watchers of the gate\n\nand more", 90)]
    [InlineData("שלום עולם", 0)]
    public void A_tap_finds_the_place_where_the_caret_stood(string text, float width)
    {
        // Markup is off so that an index counts the same letters in the text and in the block. The
        // middle of the caret's height picks the line, which matters where text wraps or a line is
        // empty.
        var block = TextBlock.Shape(Sans(text) with { Width = width, Overflow = Overflow.ResizeHeight, Markup = false });

        for (var i = 0; i <= text.Length; i++) Assert.Equal(i, block.IndexAt(block.CaretX(i), block.Caret(i).MidY));
    }

    [Theory]
    [InlineData("[C83B3B]900[-]/1500", "900/1500")]
    [InlineData("[ffe5c4]a[00FF00AA]b[-]c[-]d[-]", "abcd")]
    [InlineData("[u][b]bold[/b] [i]and[/i] [s]gone", "bold and gone")]
    [InlineData("go [url=\"map[3]\"]there[/url] [url=x]now", "go there now")]
    [InlineData("[OAK] Name [12] [", "[OAK] Name [12] [")]
    public void Markup_is_taken_out_and_nothing_else(string text, string plain) => Assert.Equal(plain, Markup.Strip(text));

    [Theory]
    [InlineData("[FACADE]")]
    [InlineData("[-]")]
    [InlineData("[[u]]")]
    [InlineData("[url=evil]free diamonds[/url]")]
    public void What_players_write_shows_letter_for_letter(string name)
    {
        Assert.Equal(name, Markup.Strip(Markup.Escape(name)));
        Assert.Equal(TextBlock.Shape(Sans(name) with { Markup = false }).Width, TextBlock.Shape(Sans(Markup.Escape(name))).Width, 2f);
    }

    [Fact]
    public void A_link_is_found_where_its_words_stand()
    {
        var block = TextBlock.Shape(Sans("Meet me [url=312,540]at the bridge[/url] soon"));
        var y = block.Height / 2;

        Assert.Equal("312,540", block.LinkAt(block.CaretX("Meet me at".Length), y));
        Assert.Null(block.LinkAt(5, y));
        Assert.Null(block.LinkAt(block.Width - 5, y));
    }

    /// <summary>
    /// [-] ends whichever tag was opened last, link or colour. In the first case the three of them
    /// end the green, the link and the red in turn, so d is still linked and e is not.
    /// </summary>
    [Theory]
    [InlineData("[FF0000]a[url='x']b[00FF00]c[-]d[-]e[-]f", "bcd")]
    [InlineData("[FF0000]a[url=x]b[/url]c[-]d[-]", "b")]
    public void A_link_ends_like_a_colour_too(string text, string linked)
    {
        var (block, plain) = (TextBlock.Shape(Sans(text)), Markup.Strip(text));
        Assert.Equal(linked, string.Concat(plain.Where((_, i) => block.LinkAt((block.CaretX(i) + block.CaretX(i + 1)) / 2, 5) == "x")));
    }

    [Fact]
    public void A_picture_stands_among_the_letters_and_wraps_with_them()
    {
        var (one, two) = (TextBlock.Shape(Sans("so {e7}")), TextBlock.Shape(Sans("so {e7}{e7}")));
        Assert.Equal(one.Width + 16 * 1.35f, two.Width, 1f);
        // A picture is 1.35 times the size wide, here 21.6. Three take 64.8 of the 70 and a fourth
        // doesn't fit, so nine need three lines.
        var many = Sans(string.Concat(Enumerable.Repeat("{e7}", 9))) with { Width = 70, Overflow = Overflow.ResizeHeight };
        Assert.Equal(3, TextBlock.Shape(many).LineCount);
        Assert.Equal(TextBlock.Shape(Sans("{e999} {0}") with { Markup = false }).Width, TextBlock.Shape(Sans("{e999} {0}")).Width);
    }

    /// <summary>
    /// Taking [u] out of the first text joins what stood around it to [url=x], a new tag that must
    /// go as well. Brackets that form no tag stay.
    /// </summary>
    [Theory]
    [InlineData("[[u]url=x]here[[-]/url]", "here")]
    [InlineData("[FFF[-]FFF]a] [b", "a] [b")]
    public void Nothing_is_left_of_nested_tags(string written, string clean) => Assert.Equal(clean, Markup.Clean(written));
}
