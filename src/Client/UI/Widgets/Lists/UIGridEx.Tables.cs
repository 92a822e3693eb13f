namespace Crownmere;

/// <remarks>
/// The tables themselves, which lists and styled layouts share. Places are whole units: the corner of a table is cut toward
/// zero, the place of each widget rounded, halves to the even neighbour.
/// </remarks>
public partial class UIGridEx
{
    static float[] row_heights = new float[10], col_widths = new float[10];

    /// <summary>Fills a table row by row.</summary>
    public static void TableLayout(Widget? parent, IReadOnlyList<Widget> ws, int columns, int x_padding, int y_padding, Pivot align,
        bool adjustParentSize = false, bool calcChildrenRealSize = false)
    {
        if (!parent.IsAlive())
            return;
        parent.gameObject.GetComponentInParent<ScrollView>()?.OnLaidOut();
        var (across, down) = Divide(ws.Count, columns);
        for (var k = 0; k < ws.Count; k++)
        {
            var size = calcChildrenRealSize ? GetChildBounds(ws[k]).Size : SizeOf(ws[k]);
            var scale = ws[k].gameObject.LocalScale;
            ref var height = ref row_heights[k / across];
            ref var width = ref col_widths[k % across];
            // A scaled cell is compared with an unscaled widget: layouts with scaled elements are drawn for that.
            if ((int)size.Y > height)
                height = (int)size.Y * scale.Y;
            if ((int)size.X > width)
                width = (int)size.X * scale.X;
        }
        var table = TableSize(across, down, x_padding, y_padding);
        if (adjustParentSize)
            Fit(parent, ws.Count == 0 ? default : table);
        if (ws.Count == 0)
            return;

        var start = Corner(parent, table, align, parent.gameObject.LocalScale);
        var at = start;
        for (var k = 0; k < ws.Count; k++)
        {
            var (pivot, place) = (ws[k].Pivot.Offset(), ws[k].gameObject.LocalPosition);
            var size = SizeOf(ws[k]) * ws[k].gameObject.LocalScale;
            ws[k].gameObject.LocalPosition =
                new(MathF.Round(at.X + size.X * pivot.X), MathF.Round(at.Y - size.Y + size.Y * pivot.Y), place.Z);
            at = Next(k, at, start, across, x_padding, y_padding);
        }
    }

    /// <summary>
    /// Lays out a table of items that all have the size of one template, before there are objects for them. The container grows only along
    /// the list: in height (<paramref name="dir"/> 0) or in width (1).
    /// </summary>
    internal static UniformTable TableLayout(Widget parent, VirtualElement[] virtualElements, Template m_element, int columns, float scale,
        int x_padding, int y_padding, Pivot align, bool adjustParentSize, int dir)
    {
        parent.gameObject.GetComponentInParent<ScrollView>()?.OnLaidOut();
        var count = virtualElements.Length;
        var across = Math.Max(1, columns >= 1 ? Math.Min(columns, count) : count);
        var down = (count + across - 1) / across;
        var cell = new Vector2(m_element.Width, m_element.Height) * scale;
        var gap = new Vector2(x_padding, y_padding);
        var table = count == 0 ? Vector2.Zero : new Vector2(across, down) * (cell + gap) - gap;
        if (adjustParentSize && dir == 0)
            parent.Height = (int)MathF.Ceiling(table.Y);
        else if (adjustParentSize)
            parent.Width = (int)MathF.Ceiling(table.X);

        var made = new UniformTable(across, down, Corner(parent, table, align, parent.gameObject.LocalScale), cell, cell + gap);
        var pivot = m_element.Pivot.Offset();
        for (var i = 0; i < count; i++)
        {
            var at = made.CornerOf(i);
            virtualElements[i].localPosition = new(MathF.Round(at.X + cell.X * pivot.X), MathF.Round(at.Y - cell.Y + cell.Y * pivot.Y), 0);
        }
        return made;
    }

    /// <summary>One row or one column. Each widget lies in its cell as the whole lies in the container.</summary>
    public static void RowLayout(Widget? parent, IReadOnlyList<Widget> ws, bool horizontal, int padding, int margin, Pivot align,
        bool adjustParentSize)
    {
        if (!parent.IsAlive() || horizontal && ws.Count == 0)
            return;
        var (across, down) = Divide(ws.Count, horizontal ? 0 : 1);
        for (var k = 0; k < ws.Count; k++)
        {
            row_heights[k / across] = Math.Max(row_heights[k / across], ws[k].Height);
            col_widths[k % across] = Math.Max(col_widths[k % across], ws[k].Width);
        }
        var table = TableSize(across, down, padding, padding);
        if (adjustParentSize)
            Fit(parent, table);

        var start = Corner(parent, table, align, Vector3.One, margin);
        var (at, share) = (start, align.Offset());
        for (var k = 0; k < ws.Count; k++)
        {
            var (width, height) = (ws[k].Width, ws[k].Height);
            ws[k].SetRect(at.X + share.X * (col_widths[k % across] - width),
                at.Y + (share.Y - 1) * (row_heights[k / across] - height) - height, width, height);
            at = Next(k, at, start, across, padding, padding);
        }
    }

    /// <summary>How many columns and rows a table has, with cleared sizes for each.</summary>
    static (int Columns, int Rows) Divide(int count, int columns)
    {
        columns = Math.Max(1, columns >= 1 ? Math.Min(columns, count) : count);
        var rows = (count + columns - 1) / columns;
        Clear(ref row_heights, rows);
        Clear(ref col_widths, columns);
        return (columns, rows);

        static void Clear(ref float[] sizes, int count)
        {
            if (sizes.Length < count)
                sizes = new float[Math.Max(count, sizes.Length * 2)];
            else
                Array.Clear(sizes, 0, count);
        }
    }

    static Vector2 TableSize(int columns, int rows, int x_padding, int y_padding)
    {
        var size = new Vector2(x_padding * (columns - 1), y_padding * (rows - 1));
        for (var i = 0; i < columns; i++)
            size.X += col_widths[i];
        for (var i = 0; i < rows; i++)
            size.Y += row_heights[i];
        return size;
    }

    /// <summary>The upper left corner of a table in the container's space.</summary>
    static Vector2 Corner(Widget parent, Vector2 table, Pivot align, Vector3 scale, int margin = 0)
    {
        var (left, _, _, top) = parent.Sides;
        var (share, room) = (align.Offset(), SizeOf(parent) * scale);
        return new((int)(left + share.X * (room.X - table.X - 2 * margin) + margin),
            (int)(top + (share.Y - 1) * (room.Y - table.Y - 2 * margin) - margin));
    }

    static Vector2 Next(int k, Vector2 at, Vector2 start, int columns, int x_padding, int y_padding) => (k + 1) % columns == 0
        ? new(start.X, at.Y - row_heights[k / columns] - y_padding)
        : new(at.X + col_widths[k % columns] + x_padding, at.Y);

    static void Fit(Widget parent, Vector2 table) =>
        (parent.Width, parent.Height) = ((int)MathF.Ceiling(table.X), (int)MathF.Ceiling(table.Y));

    static Vector3 SizeOf(Widget widget) => new(widget.Width, widget.Height, 0);
}
