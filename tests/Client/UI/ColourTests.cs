using System.Text.RegularExpressions;
using SkiaSharp;

namespace Crownmere.Tests;

/// <summary>Whatever colour a word has, it can be read where it stands, and it is the colour that its frame has.</summary>
public sealed partial class ColourTests
{
    static readonly SKColor[] s_pages = Ends(Skin.Page, Skin.Row), s_plates = Ends(Skin.Cover, Skin.Panel);

    static readonly string[] s_tags =
        [.. Enumerable.Range(1, 6).Select(XColorTable.ItemQualityToBBCode), Tints.Better, Tints.Worse,
            Tints.BetterOnDark, Tints.WorseOnDark, Tints.Quiet, Tints.Strong, Tints.Link];

    [Theory]
    [InlineData("body", true)]
    [InlineData("heading", true)]
    [InlineData("note", true)]
    [InlineData("light", false)]
    [InlineData("number", false)]
    [InlineData("title", false)]
    public void Every_colour_can_be_read_on_its_ground(string style, bool isOnPage)
    {
        var look = TextStyles.Find(style);
        var asTag = s_tags.Select(tag => (tag, Colours.Ink(look, tag)));
        // A whole label in the colour, as names of heroes are.
        var asLabel = s_tags.Select(tag => ("label " + tag, Colours.Ink(look with { Color = SKColor.Parse(tag[1..^1]) }, "")));
        Assert.All(asTag.Concat(asLabel).Append(("plain", Colours.Ink(look, ""))), word =>
            Assert.All(isOnPage ? s_pages : s_plates, ground =>
                Assert.True(Palette.Contrast(word.Item2, ground) >= Palette.Readable,
                    $"{word.Item1}: {Palette.Contrast(word.Item2, ground):0.0}")));
    }

    /// <summary>An empty page says so on parchment or on plum.</summary>
    [Theory]
    [InlineData("heading Umber", true)]
    [InlineData("heading Sand", false)]
    public void Words_without_an_outline_know_their_ground(string style, bool isOnPage) =>
        Assert.All(isOnPage ? s_pages : s_plates, ground =>
            Assert.True(Palette.Contrast(Colours.Ink(TextStyles.Find(style), ""), ground) >= Palette.Readable));

    /// <summary>Cream on most buttons, and ink on golden ones, from the top of an upper line to the foot of a lower one.</summary>
    [Fact]
    public void What_a_button_says_can_be_read()
    {
        string[] styles = ["teal", "amber", "crimson", "iron", "menu", "leaf", "sky", "violet", "tile", "teal_disabled"];
        Assert.All(styles.Concat(styles.SkipLast(1).Select(static style => style + "_hover")), static style =>
        {
            var button = SpriteBook.Find("button_" + style)!;
            using var bitmap = new SKBitmap(200, 64);
            using var canvas = new SKCanvas(bitmap);
            button.Paint(canvas, new(0, 0, 200, 64));
            var letters = button.IsBright ? Palette.Ink : Palette.Vellum;
            for (var y = 14; y < 52; y++)
                Assert.InRange(Palette.Contrast(letters, bitmap.GetPixel(50, y)), Palette.Readable, 21);
        });
    }

    /// <summary>The guide lays its shade over the very page that explains what to do.</summary>
    [Theory]
    [InlineData("body")]
    [InlineData("heading")]
    [InlineData("note")]
    public void Words_can_be_read_behind_the_shade_of_the_guide(string style)
    {
        var mask = LayoutNode.Parse("ScreenMaskUI", File.ReadAllText(ContentFolder.Locate("../src/Client/Features/Guide/ScreenMaskUI.xml")));
        var shade = LayoutValues.Colour(mask.Children.Single(static part => part.Name == "bg")["color"]!).ToSkia();
        Assert.All(s_pages, page =>
            Assert.True(Palette.Contrast(Behind(Colours.Ink(TextStyles.Find(style), "")), Behind(page)) >= Palette.Readable));

        SKColor Behind(SKColor seen) => seen.Mix(shade.WithAlpha(255), shade.Alpha / 255f);
    }

    /// <summary>What a colour means has a name, so that every page means the same by it.</summary>
    [Fact]
    public void Colours_in_texts_have_names()
    {
        string[] tables = ["Tints.cs", "ColorConst.cs", "XColorTable.cs"];
        var client = ContentFolder.Locate("../src/Client");
        Assert.Empty(Directory.EnumerateFiles(client, "*.cs", SearchOption.AllDirectories)
            .Where(file => !tables.Contains(Path.GetFileName(file))
                && !Path.GetRelativePath(client, file).StartsWith("obj", StringComparison.Ordinal))
            .SelectMany(static file => File.ReadLines(file).Where(static line => Digits().IsMatch(line))
                .Select(line => $"{Path.GetFileName(file)}: {line.Trim()}")));
    }

    [Fact]
    public void Names_have_the_colour_of_their_frames()
    {
        for (var quality = 2; quality <= 6; quality++)
        {
            Assert.InRange(Apart(XColorTable.ItemQualityToColor(quality).ToSkia(), Face(ItemBox.s_itemQualityBg[quality])), 0, 20);
            Assert.InRange(Apart(XColorTable.HeroQualityToColor(quality).ToSkia(), Face(ItemBox.s_heroQualityBorder[quality])), 0, 20);
        }
    }

    /// <summary>Rules, rankings and prizes are behind buttons of one colour, whatever page they stand on.</summary>
    [Fact]
    public void Signs_that_tell_more_are_sky()
    {
        var buttons = Directory.EnumerateFiles(ContentFolder.Locate("../src/Client"), "*.xml", SearchOption.AllDirectories)
            .SelectMany(static file => Telling().Matches(File.ReadAllText(file))
                .Select(match => $"{Path.GetFileName(file)}: {match.Value}"))
            .ToList();
        Assert.NotEmpty(buttons);
        Assert.All(buttons, static button => Assert.Contains("style=\"sky\"", button));
    }

    /// <summary>Cream letters are for dark plates; on a page they glare.</summary>
    [Fact]
    public void No_light_words_stand_on_a_page() =>
        Assert.Empty(Directory.EnumerateFiles(ContentFolder.Locate("../src/Client"), "*UI.xml", SearchOption.AllDirectories)
            .SelectMany(static file => Glaring(LayoutNode.Parse(Path.GetFileName(file), File.ReadAllText(file)), "")));

    [GeneratedRegex(@"^(?!\s*//).*\[[0-9A-Fa-f]{6}\]")]
    private static partial Regex Digits();

    [GeneratedRegex("""<icon_button\b[^>]*\bicon="(Help|Information|Trophy|Podium)[^>]*>""")]
    private static partial Regex Telling();

    /// <param name="ground">What the rows and columns around the element lie on.</param>
    static IEnumerable<string> Glaring(LayoutNode node, string ground)
    {
        const float Glare = 2;
        var own = node.Kind is "row" or "column" ? node["sprite"] ?? ground : "";
        return node.Children.SelectMany(child => Glaring(child, own)).Concat(node.Children
            .Where(child => child.Kind == "label" && own is "page" or "row"
                && Palette.Contrast(TextStyles.Find(child["style"] ?? "body").Color, Skin.Page.Top) < Glare)
            .Select(static child => $"{child.Place} {child.Name}"));
    }

    static SKColor[] Ends(params Skin[] skins) => [.. skins.SelectMany(static skin => new[] { skin.Top, skin.Bottom })];

    /// <summary>The colour in the upper part of a frame, where nothing lies on it.</summary>
    static SKColor Face(string sprite)
    {
        using var bitmap = new SKBitmap(76, 76);
        using var canvas = new SKCanvas(bitmap);
        SpriteBook.Find(sprite)!.Paint(canvas, new(0, 0, 76, 76));
        return bitmap.GetPixel(38, 20);
    }

    /// <summary>How many degrees lie between two hues.</summary>
    static float Apart(SKColor one, SKColor other)
    {
        one.ToHsv(out var a, out _, out _);
        other.ToHsv(out var b, out _, out _);
        return 180 - Math.Abs(180 - Math.Abs(a - b));
    }
}
