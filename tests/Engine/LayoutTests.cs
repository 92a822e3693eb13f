/*
 * Checks that layouts written as XML become objects of the right size, place and wiring. Build
 * parses a text and builds it without a parent; Size and Where then find objects by name and read
 * their numbers. Positions are those of centres, measured from the parent's centre with Y upwards.
 * The window is shared, so it is set to 640 by 1138 before and after each test.
 */
namespace Crownmere.Tests.Engine;

[Collection("World")]
public sealed class LayoutTests : IDisposable
{
    public LayoutTests()
    {
        World.Reset();
        Desktop.Resize(640, 1138);
    }

    public void Dispose()
    {
        World.Reset();
        Desktop.Resize(640, 1138);
    }

    [Fact]
    public void Rows_and_columns_share_their_room()
    {
        var screen = Build("""
            <screen name="S">
              <column name="UI" size="400 300" pad="10" gap="5">
                <row name="top" height="50" gap="10"><box name="a" width="100"/><box name="b"/><box name="c" share="2"/></row>
                <box name="rest" height="fill"/>
                <label name="foot" style="body 20"/>
              </column>
            </screen>
            """);

        // The column has 380 by 280 inside its pad. The row gives 100 to a and 20 to gaps, so b
        // and c share 260 as 1 to 2: 87 and 173. In height, 280 - 50 - 27 - 10 leaves 193 for
        // rest.
        Assert.Equal((100, 50, -140f, 0f), Where(screen, "a"));
        Assert.Equal((87, 50), Size(screen, "b"));
        Assert.Equal((173, 50), Size(screen, "c"));
        Assert.Equal((380, 193), Size(screen, "rest"));
        Assert.Equal(27, Where(screen, "foot").Height);
    }

    [Fact]
    public void Edges_hold_their_distance_when_the_window_grows()
    {
        var screen = Build("""
            <screen name="S">
              <box name="bar" left="10" right="10" bottom="0" height="100"><box name="knob" size="20 20" right="5" top="5"/></box>
              <box name="fill" top="50" bottom="100"/>
            </screen>
            """);
        Assert.Equal((620, 100, 0f, -519f), Where(screen, "bar"));
        Assert.Equal((20, 20, 295f, 35f), Where(screen, "knob"));

        // Growing by 200 moves the bottom edge from -569 to -669, so the bar follows to -619. The
        // other box becomes 1338 - 50 - 100 = 1188 high.
        Desktop.Resize(640, 1338);

        Assert.Equal((620, 100, 0f, -619f), Where(screen, "bar"));
        Assert.Equal((640, 1188, 0f, 25f), Where(screen, "fill"));
    }

    public sealed class Wired : Component
    {
        public GameObject? node;
        public Widget? widget;
        public Template? template;
        public List<int> numbers = [];
        public string atAwake = "";
        /// <summary>
        /// Notes what is wired at this moment; a field filled later would leave a gap in the text.
        /// </summary>
        protected override void Awake() => atAwake = $"{node?.Name} {widget?.Width} {template?.Width} {numbers.Count}";
    }

    [Fact]
    public void Fields_are_wired_before_the_first_hook_and_shared_parts_take_settings()
    {
        Layouts.AddAssembly(typeof(LayoutTests).Assembly);
        // The target comes after w and is inactive, yet w must find it. The template must not
        // become a child.
        var screen = Build("""
            <screen name="S">
              <templates><box name="row" size="55 10"/></templates>
              <Wired name="w" size="10 10" node="#target" widget="#target" template="@row" numbers="1 2 3"/>
              <box name="target" size="70 10" active="no"/>
            </screen>
            """);
        Assert.Equal("target 70 55 3", screen.Find("w")!.GetComponent<Wired>()!.atAwake);
        Assert.Equal(["w", "target"], screen.Children.Select(c => c.Name));

        // With n given, t stays and u goes, and the slot gives way to the children of the use.
        // Without size2, the value after the colon counts.
        var shared = LayoutNode.Parse("part",
            """<box size="{size2:20 20}"><box name="t{n}" if="n"/><box name="u" if="!n"/><slot inset="2"/></box>""");
        var use = LayoutNode.Parse("use", """<part n="7"><box name="mine"/></part>""");
        var filled = shared.Fill(use, use.Children);
        Assert.Equal("20 20", filled["size"]);
        Assert.Equal(["t7", "mine"], filled.Children.Select(c => c.Name));

        Layouts.Add("bare_part", """<box size="{size2:20 20}"><box name="t" if="n"/><slot/></box>""");
        var bare = Layouts.Find("bare_part")!;
        Assert.Equal((20, 0), (bare.Width, bare.Build(null).Children.Count));

        Layouts.Add("low_part", """<box height="62"/>""");
        // A size given at the use beats the part's own; a width alone leaves the height of 62.
        var sized = Build("""<screen name="S"><low_part name="a" size="90 40"/><low_part name="b" width="70"/></screen>""");
        Assert.Equal([(90, 40), (70, 62)], sized.Children.Select(c => c.GetComponent<Widget>()!).Select(w => (w.Width, w.Height)));
    }

    [Fact]
    public void Mistakes_say_where_they_are()
    {
        var wrong = Assert.Throws<LayoutException>(() => Build("<screen name=\"S\">\n<box name=\"a\" colour=\"red\"/></screen>"));
        Assert.Contains("S(2)", wrong.Message);
        Assert.Contains("colour", wrong.Message);
    }

    static GameObject Build(string xml) => new LayoutTemplate(LayoutNode.Parse("S", xml)).Build(null);

    static (int Width, int Height) Size(GameObject screen, string name) => (Where(screen, name).Width, Where(screen, name).Height);

    static (int Width, int Height, float X, float Y) Where(GameObject screen, string name)
    {
        var at = screen.FindDeep(name)!;
        var widget = at.GetComponent<Widget>()!;
        return (widget.Width, widget.Height, at.LocalPosition.X, at.LocalPosition.Y);
    }
}
