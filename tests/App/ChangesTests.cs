/*
 * Checks that Changes.Find names the areas to paint again when one DrawList follows another, and
 * that a list's Covers and ShowsSpecial tell what solid boxes hide. List and Add turn plain boxes
 * into quads of four vertices, and Show and ShowBehind pass such lists to the test's one Changes
 * object. That object compares with the list it was given before, so the order of calls within a
 * test matters, and the constructor sets the first state. The random test goes further and paints
 * a coarse picture from the areas found, to compare it with one painted in full.
 */
using Crownmere.App;
using Crownmere.Engine.Figures;
using SkiaSharp;

namespace Crownmere.Tests.App;

public sealed class ChangesTests
{
    /// <summary>
    /// The man and the sign both lie within the land and apart from each other; the land leaves the
    /// window's lowest 138 units free.
    /// </summary>
    static readonly SKRect s_land = new(0, 0, 640, 1000), s_man = new(100, 100, 140, 160), s_sign = new(400, 700, 500, 740);

    static readonly SKRect s_window = new(0, 0, 640, 1138);

    readonly Changes m_changes = new();

    public ChangesTests() => Show(s_land, s_man, s_sign);

    [Fact]
    public void Only_what_moved_came_or_went_is_drawn_anew()
    {
        Assert.Empty(Show(s_land, s_man, s_sign));
        // The area joins the old and the new place: 100 to 140 and 102 to 142 make 100 to 142.
        Assert.Equal([new SKRect(100, 100, 142, 160)], Show(s_land, s_man with { Left = 102, Right = 142 }, s_sign));
        // The newcomer goes in below the man, who also steps back from 102 to 100. The sign has
        // only moved up in the list, which must not count as a change.
        Assert.Equal([new SKRect(300, 0, 310, 10), new SKRect(100, 100, 142, 160)], Show(s_land, new(300, 0, 310, 10), s_man, s_sign));
        Assert.Equal([new SKRect(300, 0, 310, 10)], Show(s_land, s_man, s_sign));
    }

    [Fact]
    public void What_moves_behind_a_page_is_not()
    {
        // Reaches down to 600, so it hides the man wholly, while the sign, which begins at 700,
        // stays in view.
        var page = new SKRect(50, 50, 600, 600);
        // The page itself is new here, so this call must find something; it also sets the state
        // that the next ones are compared with.
        Assert.NotEmpty(ShowBehind(page, s_land, s_man, s_sign));

        Assert.Empty(ShowBehind(page, s_land, s_man with { Left = 110 }, s_sign));
        Assert.Single(ShowBehind(page, s_land, s_man with { Left = 110 }, s_sign with { Left = 410 }));
    }

    [Fact]
    public void A_scene_hides_what_lies_behind_it_and_is_hidden_by_the_very_next_page()
    {
        var list = List([new(s_man, 1, false)]);
        list.Add(new SceneView { Theme = Theme.Meadow, Box = s_land }, DrawList.NoClip);
        // The man's four vertices come first and the scene after them, so nothing of him is left
        // to draw.
        Assert.False(list.Covers.Leave(0, s_man));
        Assert.True(list.ShowsSpecial(s_window));

        Add(list, new(s_sign, 1, true));
        // The sign's vertices begin at 4, right after the man's. A solid box must not count as
        // hidden by its own cover.
        Assert.True(list.Covers.Leave(4, s_sign));
        Assert.True(list.ShowsSpecial(s_window));

        // With no box before them, scene and page both stand at vertex 0. The page must still hide
        // the scene, and not itself.
        list = List([]);
        list.Add(new SceneView { Theme = Theme.Meadow, Box = s_land }, DrawList.NoClip);
        Add(list, new(s_window, 1, true));
        Assert.True(list.Covers.Leave(0, s_window));
        Assert.False(list.ShowsSpecial(s_window));
    }

    [Theory]
    [InlineData(4, false), InlineData(20, true)]
    public void A_figure_behind_a_page_is_painted_when_enough_of_it_sticks_out(float below, bool isPainted)
    {
        // The man is 60 high and ends at 160. A page that ends at 156 leaves a strip of 4 that
        // isn't worth painting; one that ends at 140 leaves 20, which is.
        var list = new DrawList();
        list.Add(new SceneView { Box = s_man, Effects = { default! } }, DrawList.NoClip);
        Add(list, new(s_land with { Bottom = s_man.Bottom - below }, 1, true));
        Assert.Equal(isPainted, list.ShowsSpecial(s_window));
    }

    [Fact]
    public void What_lies_beyond_the_window_never_is()
    {
        // Begins at 700, to the right of a window that is 640 wide.
        Assert.Empty(Show(s_land, s_man, s_sign, new(700, 100, 800, 200)));
        // The land now spans -900 to 900, but the area found is cut to the window's 0 to 640.
        Assert.Equal([s_window with { Bottom = 1000 }], Show(s_land with { Left = -900, Right = 900 }, s_man, s_sign));
    }

    /// <summary>Things come, go and move at random, and a picture of some points is painted as the window is.</summary>
    [Fact]
    public void A_picture_that_grows_from_its_changes_is_the_one_that_is_drawn_at_once()
    {
        // The fixed seed makes a failure come back in the same round.
        var chance = new Random(7);
        // One point for each square of 20 units: 32 columns make 640, and 57 rows make 1140,
        // enough for the window's 1138.
        var (things, grown) = (new List<Thing>(), new uint[32 * 57]);
        for (var round = 0; round < 400; round++)
        {
            // The list fills up to 40 things; from then on every third round takes one away and
            // the next puts one in.
            if (things.Count < 40) things.Insert(chance.Next(things.Count + 1), Any());
            else if (round % 3 == 0) things.RemoveAt(chance.Next(things.Count));
            var one = chance.Next(things.Count);
            var box = things[one].Box;
            things[one] = things[one] with { Box = new(box.Left + 7, box.Top, box.Right + 7, box.Bottom) };

            var list = List(things);
            // What is outside the areas stays from earlier rounds, and things that Covers calls
            // hidden are left out. An area missed or a thing wrongly hidden thus shows as a
            // difference.
            foreach (var area in m_changes.Find(list, s_window)) Paint(grown, area, thing => IsSeen(list, thing, area));
            var atOnce = new uint[grown.Length];
            Paint(atOnce, s_window, static _ => true);
            Assert.Equal(atOnce, grown);
        }

        Thing Any()
        {
            // Boxes may begin left of or above the window, and about a quarter are solid. Colors
            // start at 1, as 0 is a point that nothing covers.
            var (x, y, isSolid) = (chance.Next(-300, 640), chance.Next(-300, 1138), chance.Next(4) == 0);
            var side = isSolid ? 500 : 200;
            return new(new(x, y, x + chance.Next(20, side), y + chance.Next(20, side)), (uint)chance.Next(1, 1 << 24), isSolid);
        }

        // What isn't solid mixes with all that lies below it.
        void Paint(uint[] picture, SKRect area, Func<int, bool> isSeen)
        {
            var shown = Enumerable.Range(0, things.Count).Where(isSeen).Select(i => things[i]).ToList();
            for (var i = 0; i < picture.Length; i++)
            {
                // The middle of its square: point 33 is column 1 in row 1, so it lies at (30, 30).
                var point = new SKPoint(i % 32 * 20 + 10, i / 32 * 20 + 10);
                if (area.Contains(point))
                    picture[i] = shown.Where(thing => thing.Box.Contains(point))
                        .Aggregate(0u, static (below, thing) => thing.IsSolid ? thing.Color : below * 31 + thing.Color);
            }
        }

        // Add gives each thing four vertices, so thing 3 begins at vertex 12. Only its part within
        // the area is asked about.
        static bool IsSeen(DrawList list, int thing, SKRect area) =>
            list.Covers.Leave(thing * 4, SKRect.Intersect(Vertex.Around(list.Vertices.Slice(thing * 4, 4)), area));
    }

    /// <summary>
    /// An empty page is left out of the list, so that none of the boxes is solid.
    /// </summary>
    IReadOnlyList<SKRect> Show(params SKRect[] boxes) => ShowBehind(SKRect.Empty, boxes);

    /// <param name="page">Lies in front of all boxes.</param>
    IReadOnlyList<SKRect> ShowBehind(SKRect page, params SKRect[] boxes) =>
        m_changes.Find(List((page.IsEmpty ? boxes : [.. boxes, page]).Select(box => new Thing(box, 1, box == page))), s_window);

    static DrawList List(IEnumerable<Thing> things)
    {
        var list = new DrawList();
        foreach (var thing in things) Add(list, thing);
        return list;
    }

    static void Add(DrawList list, Thing thing)
    {
        var (box, color, isSolid) = thing;
        // Must come before the quad is added, since the count is then the number of the quad's
        // first vertex.
        if (isSolid) list.Covers.Add(list.VertexCount, box);
        list.Add([new(box.Left, box.Top, 0, 0, color), new(box.Right, box.Top, 1, 0, color), new(box.Right, box.Bottom, 1, 1, color),
            new(box.Left, box.Bottom, 0, 1, color)], 0, Blend.Normal, DrawList.NoClip, 0);
    }

    readonly record struct Thing(SKRect Box, uint Color, bool IsSolid);
}
