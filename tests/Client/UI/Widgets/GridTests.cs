/*
 * Builds a container with a 400 by 300 frame, hangs sized members under it and compares the places
 * that the layouts give them with worked numbers. The frame sits on the container itself, so the
 * members' local positions count from its centre, with y growing upwards. Cells makes the members
 * in the order given, and Places joins their positions into one string, so that a failure shows
 * the whole layout. The arc is plain arithmetic on points and needs no objects.
 */
namespace Crownmere.Tests;

/// <summary>Where tables, rows and arcs put their members, down to the unit: layouts are drawn for these places.</summary>
public sealed class GridTests : CoreTest
{
    readonly GameObject m_container;
    readonly Widget m_frame;

    public GridTests()
    {
        m_container = new("container");
        m_frame = Add(m_container, 400, 300);
    }

    /// <summary>
    /// Neighbours stand one size plus the padding of 25 apart: in the first case 100 + 25 = 125
    /// across and 50 + 25 = 75 down. With 0 columns the members share one row, which from the top
    /// left begins at -200 + 50 = -150.
    /// </summary>
    [Theory]
    [InlineData(2, Pivot.Center, 100, 50, 3, "-62,37 63,37 -62,-38")]
    [InlineData(0, Pivot.TopLeft, 100, 50, 3, "-150,125 -25,125 100,125")]
    [InlineData(9, Pivot.BottomRight, 101, 51, 2, "24,-124 150,-124")] // halves go to the even neighbour
    [InlineData(1, Pivot.Left, 60, 30, 2, "-170,27 -170,-28")]
    public void A_table_fills_its_rows(int columns, Pivot align, int width, int height, int count, string places)
    {
        var cells = Cells(Enumerable.Repeat((width, height, 1f), count));

        UIGridEx.TableLayout(m_frame, cells, columns, 25, 25, align);

        Assert.Equal(places, Places(cells));
    }

    [Fact]
    public void A_grid_follows_its_largest_members_and_passes_over_hidden_ones()
    {
        var cells = Cells([(50, 50, 2), (80, 80, 2), (10, 10, 1), (30, 40, 1)]);
        cells[2].gameObject.SetActive(false);
        var grid = m_container.AddComponent<UIGridEx>();
        (grid.m_columns, grid.x_padding, grid.y_padding) = (2, 10, 10);

        grid.ResetPositionAndAdjustParentSize();

        // A scaled row is compared with unscaled widgets: 80 doesn't exceed 100, so the row stays 100 high.
        Assert.Equal((270, 150), (m_frame.Width, m_frame.Height));
        // The width of 100 + 10 + 160 = 270 puts the left edge at -135, hence the second centre at
        // -135 + 100 + 10 + 80 = 55. The hidden member keeps 0,0 and uses up no cell.
        Assert.Equal("-85,25 55,-5 0,0 -120,-55", Places(cells));
    }

    [Fact]
    public void A_row_aligns_each_member_in_its_cell()
    {
        var cells = Cells([(100, 20, 1), (50, 61, 1)]);

        UIGridEx.RowLayout(m_frame, cells, horizontal: true, 8, 5, Pivot.Left, adjustParentSize: false);
        // The 5 is a margin before the first member, the 8 a gap between members: -200 + 5 + 50 =
        // -145, then -200 + 5 + 100 + 8 + 25 = -62.
        Assert.Equal("-145,-0.5 -62,-0.5", Places(cells));

        UIGridEx.RowLayout(m_frame, cells, horizontal: false, 8, 0, Pivot.TopRight, adjustParentSize: true);
        Assert.Equal((100, 89), (m_frame.Width, m_frame.Height));
        Assert.Equal("0,34 25,-14.5", Places(cells));
    }

    [Fact]
    public void An_arc_keeps_its_middle_on_the_anchor()
    {
        // The first point lies 3 * 40 / 2 = 60 left of the anchor. The circle around (0, -100)
        // through it has a radius of about 116.6, so the middle point rises to 16.6, rounded 17. A
        // single member stands right on the anchor.
        var points = UIArcLayout.GetLayoutPoint(new(0, -100), Vector2.Zero, 3, 40, 0);

        Assert.Equal(3, points.Count);
        Assert.Equal((-60, 0), ((int)MathF.Round(points[0].X), (int)MathF.Round(points[0].Y)));
        Assert.Equal((0, 17), ((int)MathF.Round(points[1].X), (int)MathF.Round(points[1].Y)));
        Assert.Equal([new Vector2(3, 4)], UIArcLayout.GetLayoutPoint(default, new(3, 4), 1, 40, 0));
    }

    List<Widget> Cells(IEnumerable<(int Width, int Height, float Scale)> sizes) => [.. sizes.Select(size =>
    {
        var cell = Add(new GameObject("cell", m_container), size.Width, size.Height);
        cell.gameObject.LocalScale = new(size.Scale);
        return cell;
    })];

    /// <summary>
    /// The invariant culture keeps the decimal point in places such as -0.5 on machines that write
    /// a comma.
    /// </summary>
    static string Places(IEnumerable<Widget> cells) => string.Join(' ', cells.Select(cell =>
        FormattableString.Invariant($"{cell.gameObject.LocalPosition.X},{cell.gameObject.LocalPosition.Y}")));

    static Widget Add(GameObject at, int width, int height)
    {
        var widget = at.AddComponent<Widget>();
        (widget.Width, widget.Height) = (width, height);
        return widget;
    }
}
