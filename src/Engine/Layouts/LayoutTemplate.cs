namespace Crownmere.Engine;

/// <summary>Builds scene objects from a layout: the nodes that were written and no others, in their order, back to front.</summary>
public sealed partial class LayoutTemplate : Template
{
    /// <summary>Settings that say where an element stands; all others are fields of its components.</summary>
    static readonly HashSet<string> s_own =
    [
        "name", "size", "width", "height", "left", "right", "top", "bottom", "x", "y", "pad", "gap", "align", "cross", "share", "free",
        "active", "pivot", "depth", "sprite", "icon", "text", "style", "lines", "add", "class", "slot-inset", "if", "of", "tap", "clip",
        "color", "turn", "scale", "tag", "stretch",
    ];

    /// <summary>Settings that an include passes on to the root of the shared part.</summary>
    static readonly HashSet<string> s_placing =
    [
        "name", "size", "width", "height", "left", "right", "top", "bottom", "x", "y", "share", "free", "active", "depth", "slot-inset",
        "cross", "scale", "tag",
    ];

    readonly LayoutNode m_node;
    readonly Dictionary<string, LayoutTemplate> m_templates;
    Vector2? m_size;
    LayoutPlan? m_plan;

    public LayoutTemplate(LayoutNode node)
    {
        // Templates may name one another, so they share the list while it grows.
        m_templates = [];
        foreach (var own in node.Children.Where(c => c.Kind == "templates").SelectMany(c => c.Children))
            m_templates.Add(own.Name, new(Expand(own), this));
        m_node = Expand(node.With([], [.. node.Children.Where(c => c.Kind != "templates")]));
    }

    LayoutTemplate(LayoutNode node, LayoutTemplate owner) => (m_node, m_templates) = (node, owner.m_templates);

    public override string Name => m_node.Name;

    public override int Width => (int)Size.X;

    public override int Height => (int)Size.Y;

    public override Pivot Pivot => m_node["pivot"] is { } pivot ? Enum.Parse<Pivot>(pivot, true) : Pivot.Center;

    public override bool Active => m_node["active"] is not ("no" or "false");

    /// <summary>The named templates for list elements that the layout brings along.</summary>
    public IReadOnlyDictionary<string, LayoutTemplate> Templates => m_templates;

    Vector2 Size => m_size ??= m_node.Kind == "screen" ? Desktop.Size : LayoutPlan.Natural(m_node);

    public override GameObject Build(GameObject? parent)
    {
        var isScreen = m_node.Kind == "screen";
        // Lists and the map make hundreds of parts, all alike; a screen is as large as the window is then.
        var plan = isScreen ? Plan() : m_plan ??= LayoutPlan.Make(m_node, Size.X, Size.Y);
        // Everything is set before the first hook runs, so the tree is built switched off.
        var root = new GameObject(Name) { Layer = parent?.Layer ?? Layers.Find("UI") };
        root.SetActive(false);
        var depth = parent?.GetComponentInParent<Widget>() is { } above ? above.Depth + 1 : 0;
        var builder = new Builder(this, depth, parent?.GetComponentInParent<Panel>()?.Depth ?? 0);
        builder.Make(plan, root);
        builder.Wire(root);
        if (isScreen) root.AddComponent<LayoutKeeper>().Set(this, plan, builder.Made);
        if (parent is not null) root.SetParent(parent);
        if (Active || isScreen) root.SetActive(true);
        return root;
    }

    internal LayoutPlan Plan() => LayoutPlan.Make(m_node, Desktop.Size.X, Desktop.Size.Y);

    /// <summary>Replaces includes, here and below, by the shared parts they name.</summary>
    static LayoutNode Expand(LayoutNode node)
    {
        var children = node.Children.Select(Expand).ToList();
        var part = node.Kind == "part" ? node["of"] : Builder.IsKnown(node.Kind) ? null : node.Kind;
        if (part is null) return node.With([], children);
        if (Layouts.Node(part) is not { } shared)
        {
            if (Layouts.ComponentType(part) is null) throw new LayoutException($"{node.Place}: no part or component \"{part}\"");
            return node.With([], children);
        }
        var filled = Expand(shared.Fill(node, children));
        // What the part has no place for is a field of its root.
        return filled.With(node.Values.Where(v => s_placing.Contains(v.Key) || v.Key != "of" && !shared.Takes(v.Key))
            .Select(v => v.Key == "add" ? new("add", $"{filled["add"]} {v.Value}") : v).Concat(SidesOf(node)));
    }

    /// <summary>The size that an include asks for counts more than the width and height that the part has by itself.</summary>
    static IEnumerable<KeyValuePair<string, string>> SidesOf(LayoutNode include)
    {
        if (include["size"]?.Split(' ') is not [var width, var height]) yield break;
        if (include["width"] is null) yield return new("width", width);
        if (include["height"] is null) yield return new("height", height);
    }
}
