/*
 * Turns a tree of layout nodes into a tree of sizes and centres, which the builder later makes
 * into objects. Make settles the root's size and starts Arrange, which hands a child to Place or,
 * inside a row or column, to Flow. Both end in Add, which makes the child's plan and arranges that
 * in turn, so room is passed down from parent to child. Where a size is neither set nor stretched,
 * Natural and ContentSize measure the other way, from the children up. Width and Height must be
 * set before Arrange runs, since the children's room is taken from them.
 */
namespace Crownmere.Engine;

/// <summary>
/// Where each element of a layout stands: sizes and places worked out from the element's settings, its content and the room
/// that its parent has. Rows and columns place their children one after another; everything else by distances from its edges.
/// </summary>
sealed class LayoutPlan
{
    /// <summary>
    /// Height of a text line as a multiple of the style's size: size 18 on one line gives 24.3,
    /// rounded up to 25.
    /// </summary>
    const float LineHeight = 1.35f;

    LayoutPlan(LayoutNode node) => Node = node;

    public LayoutNode Node { get; }

    public float Width { get; private set; }

    public float Height { get; private set; }

    /// <summary>The centre, measured from the parent's centre, y up.</summary>
    public Vector2 Center { get; private set; }

    public List<LayoutPlan> Children { get; } = [];

    /// <summary>
    /// The width and height passed in count only for a side that the node doesn't set itself.
    /// </summary>
    public static LayoutPlan Make(LayoutNode node, float width, float height)
    {
        var plan = new LayoutPlan(node);
        plan.Width = Size(node, false) ?? width;
        plan.Height = Size(node, true) ?? height;
        plan.Arrange();
        return plan;
    }

    /// <summary>The size that an element takes when nothing stretches it.</summary>
    public static Vector2 Natural(LayoutNode node)
    {
        var (width, height) = (Size(node, false), Size(node, true));
        if (width is { } w && height is { } h) return new(w, h);
        var content = ContentSize(node, width);
        return new(width ?? content.X, height ?? content.Y);
    }

    static bool IsFlow(LayoutNode node) => node.Kind is "row" or "column";

    static bool IsText(LayoutNode node) => node.Kind == "label";

    /// <summary>Elements that fill their parent's breadth unless they say otherwise.</summary>
    static bool IsWide(LayoutNode node) => node.Kind is not ("sprite" or "icon") && node["width"] != "wrap";

    /// <summary>Frames take all the room they are given; a box with a sprite is one too.</summary>
    static bool IsFrame(LayoutNode node) => IsWide(node) && !IsText(node);

    /// <summary>
    /// "x" and "y" don't make an element free: they shift it after it has been placed, and it still
    /// takes its turn in a row or column.
    /// </summary>
    static bool IsFree(LayoutNode node) => node["left"] is not null || node["right"] is not null || node["top"] is not null
        || node["bottom"] is not null || node["free"] is not null;

    /// <summary>
    /// A number in "width" or "height" goes before the pair in "size". Words such as "fill" and
    /// "wrap" don't parse as numbers, so they too end at "size" or at null.
    /// </summary>
    static float? Size(LayoutNode node, bool high) =>
        node.Number(high ? "height" : "width") ?? (node.Numbers("size") is { Length: 2 } size ? size[high ? 1 : 0] : null);

    static bool Fills(LayoutNode node, bool high) => node[high ? "height" : "width"] == "fill";

    /// <summary>Left, top, right and bottom: one number for all, two for sides and ends, or four.</summary>
    static (float Left, float Top, float Right, float Bottom) Edges(float[] n) => n switch
    {
        [var all] => (all, all, all, all),
        [var across, var along] => (across, along, across, along),
        [var l, var t, var r, var b] => (l, t, r, b),
        _ => default,
    };

    static Vector2 ContentSize(LayoutNode node, float? width)
    {
        if (IsText(node))
        {
            var style = TextStyles.Find(node["style"]);
            var lines = Math.Max(1, node.Number("lines") ?? 1);
            var text = node["text"] is { } key ? Layouts.Translate(key) : "";
            var block = text == "" ? null : TextBlock.Shape(style with { Text = text, Overflow = Overflow.ResizeFreely });
            // The width follows the translated text, but the height follows the "lines" setting,
            // however long the text is. A label without text is 40 wide.
            return new(block?.Width + 2 ?? 40, MathF.Ceiling(style.Size * LineHeight * lines));
        }
        if (SpriteOf(node) is { } sprite && SpriteBook.Find(sprite) is { } recipe && node.Kind is "sprite" or "icon")
            return new(recipe.Width, recipe.Height);
        var pad = Edges(node.Numbers("pad"));
        var gap = node.Number("gap") ?? 0;
        var sum = Vector2.Zero;
        var most = Vector2.Zero;
        var count = 0;
        // Free children of a row or column take none of its length, so they don't count; in other
        // elements they do.
        foreach (var child in node.Children.Where(c => c.Kind != "with" && !(IsFlow(node) && IsFree(c))))
        {
            var size = Natural(child);
            sum += size;
            most = Vector2.Max(most, size);
            count++;
        }
        // The gap is added to both axes, but just the one along the row or column is read below.
        // Children of 30x10 and 50x20 in a row with gap 5 and pad 4 give 85x20, then 93x28.
        // Without the Max, an empty row would lose a gap.
        sum += new Vector2(gap * Math.Max(0, count - 1));
        var content = node.Kind == "row" ? new Vector2(sum.X, most.Y) : node.Kind == "column" ? new Vector2(most.X, sum.Y) : most;
        return content + new Vector2(pad.Left + pad.Right, pad.Top + pad.Bottom);
    }

    internal static string? SpriteOf(LayoutNode node) => node.Kind == "icon" ? "icon_" + node["icon"] : node["sprite"];

    void Arrange()
    {
        var pad = Edges(Node.Numbers("pad"));
        var flowing = new List<LayoutNode>();
        foreach (var child in Node.Children)
        {
            if (child.Kind == "with") continue;
            // An inset left by a slot replaces the parent's pad for this child; the two aren't
            // added.
            if (IsFlow(Node) && !IsFree(child)) flowing.Add(child);
            else Place(child, child["slot-inset"] is null ? pad : Edges(child.Numbers("slot-inset")));
        }
        if (flowing.Count > 0) Flow(flowing, Node.Kind == "column", pad);
        // Children are built in the order in which they were written, since later ones lie in front.
        var order = Node.Children.Select((child, index) => (child, index)).ToDictionary(p => p.child, p => p.index);
        // Children placed by distances were added before the flowing ones, so the written order
        // has to be restored here.
        Children.Sort((a, b) => order[a.Node].CompareTo(order[b.Node]));
    }

    void Place(LayoutNode child, (float Left, float Top, float Right, float Bottom) inset)
    {
        var (roomX, roomY) = (Width - inset.Left - inset.Right, Height - inset.Top - inset.Bottom);
        var (left, right, top, bottom) = (child.Number("left"), child.Number("right"), child.Number("top"), child.Number("bottom"));
        var natural = Natural(child);
        // The sum of left and right is null unless both are given, so two distances stretch the
        // child between them. With room 380, left 20 and right 30 the width is 330 and x is 20 +
        // 165 - 190 = -5. With one distance, a filling child takes the room that remains.
        var width = Size(child, false) ?? (left + right is { } sides ? roomX - sides
            : Fills(child, false) || IsWide(child) ? roomX - (left ?? right ?? 0) : natural.X);
        // Labels aren't frames, so without "fill" or two distances they keep their natural height,
        // though they take the full width.
        var height = Size(child, true) ?? (top + bottom is { } ends ? roomY - ends
            : Fills(child, true) || IsFrame(child) && child["height"] != "wrap" ? roomY - (top ?? bottom ?? 0) : natural.Y);
        var x = left is { } l ? l + width / 2 - roomX / 2 : right is { } r ? roomX / 2 - r - width / 2 : 0;
        var y = top is { } t ? roomY / 2 - t - height / 2 : bottom is { } b ? b + height / 2 - roomY / 2 : 0;
        // The place was worked out in the middle of the inset room; uneven insets move that middle
        // away from the parent's centre.
        Add(child, width, height, new(x + (inset.Left - inset.Right) / 2, y + (inset.Bottom - inset.Top) / 2));
    }

    void Flow(List<LayoutNode> nodes, bool down, (float Left, float Top, float Right, float Bottom) pad)
    {
        var gap = Node.Number("gap") ?? 0;
        var (roomX, roomY) = (Width - pad.Left - pad.Right, Height - pad.Top - pad.Bottom);
        var (length, breadth) = down ? (roomY, roomX) : (roomX, roomY);
        var sizes = nodes.ConvertAll(node => Length(node, down));
        // What fixed sizes and gaps leave over. It is negative when the children don't fit.
        var free = length - sizes.Sum(s => s ?? 0) - gap * (nodes.Count - 1);
        var shares = nodes.Where((_, i) => sizes[i] is null).Sum(n => n.Number("share") ?? 1);
        // Children with a share use up the free length, so aligning matters only without them.
        var at = shares > 0 ? 0 : free * Node["align"] switch { "center" => .5f, "end" => 1, _ => 0 };
        // Widens the gaps until the last child ends at the far edge: three children of 20 in a
        // length of 100 with gap 5 leave 30, so the gap becomes 20.
        if (Node["align"] == "spread" && shares == 0 && nodes.Count > 1) gap += free / (nodes.Count - 1);
        for (var i = 0; i < nodes.Count; i++)
        {
            var node = nodes[i];
            // With 120 free, shares of 1 and 2 get 40 and 80. When nothing is free they get 0, not
            // a negative size.
            var size = sizes[i] ?? Math.Max(0, free) * (node.Number("share") ?? 1) / shares;
            var across = Size(node, !down) ?? (Fills(node, !down) || (down ? IsWide(node) : IsFrame(node))
                ? breadth
                : down ? Natural(node).X : Natural(node).Y);
            // The child's own "cross" goes before the parent's. Breadth 100 and a child of 40 give
            // -30 for "start": to the left in a column and, as the sign is turned below, to the
            // top in a row.
            var slack = (breadth - across) * ((node["cross"] ?? Node["cross"]) switch { "start" => -.5f, "end" => .5f, _ => 0 });
            var middle = at + size / 2;
            Add(node, down ? across : size, down ? size : across, down
                ? new((pad.Left - pad.Right) / 2 + slack, Height / 2 - pad.Top - middle)
                : new(pad.Left + middle - Width / 2, (pad.Bottom - pad.Top) / 2 - slack));
            // Moves on by the unrounded size, so the rounding in Add doesn't add up along the row.
            at += size + gap;
        }
    }

    /// <summary>How much of the row or column an element takes; null for a share of what is left.</summary>
    static float? Length(LayoutNode node, bool down)
    {
        if (Size(node, down) is { } size) return size;
        if (Fills(node, down) || node["share"] is not null) return null;
        // In a row, a wide element without a width, labels included, shares the free length;
        // "wrap" makes it keep its natural width.
        if (!down && IsWide(node)) return null;
        return down ? Natural(node).Y : Natural(node).X;
    }

    void Add(LayoutNode node, float width, float height, Vector2 center)
    {
        var plan = new LayoutPlan(node)
        {
            Width = MathF.Round(width), Height = MathF.Round(height),
            Center = center + new Vector2(node.Number("x") ?? 0, node.Number("y") ?? 0),
        };
        // Runs after the size is rounded, so the children divide the size that this element ends
        // up with.
        plan.Arrange();
        Children.Add(plan);
    }
}
