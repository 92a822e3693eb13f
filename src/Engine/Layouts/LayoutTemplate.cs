using System.Reflection;

namespace Crownmere.Engine;

/// <summary>Builds scene objects from a layout: the nodes that were written and no others, in their order, back to front.</summary>
public sealed class LayoutTemplate : Template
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
        var size = isScreen ? Desktop.Size : Size;
        var plan = LayoutPlan.Make(m_node, size.X, size.Y);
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
            .Select(v => v.Key == "add" ? new("add", $"{filled["add"]} {v.Value}") : v));
    }

    sealed class Builder(LayoutTemplate template, int depth, int panelDepth)
    {
        readonly List<(Component Target, MemberInfo Member, string Text, LayoutNode Node)> m_links = [];
        int m_panelDepth = panelDepth;

        public Dictionary<LayoutPlan, GameObject> Made { get; } = [];

        public static bool IsKnown(string kind) =>
            kind is "screen" or "templates" or "box" or "row" or "column" or "panel" or "sprite" or "icon" or "label" or "scroll" or "with";

        public void Make(LayoutPlan plan, GameObject at) => Make(plan, at, ref depth);

        /// <summary>Connects the fields that name other nodes or templates.</summary>
        public void Wire(GameObject root)
        {
            foreach (var (target, member, text, node) in m_links)
            {
                var type = LayoutValues.TypeOf(member);
                if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
                {
                    var list = (System.Collections.IList)Activator.CreateInstance(type)!;
                    foreach (var link in text.Split(' ')) list.Add(Linked(link, type.GenericTypeArguments[0]));
                    LayoutValues.Set(target, member, list);
                }
                else LayoutValues.Set(target, member, Linked(text, type));

                object Linked(string link, Type kind) =>
                    (link[0] == '@' ? template.m_templates.GetValueOrDefault(link[1..]) ?? Layouts.Find(link[1..]) : Find(root, target.gameObject, link[1..], kind))
                    ?? throw new LayoutException($"{node.Place}: {member.Name} wants \"{link}\", which isn't there");
            }
        }

        static object? Find(GameObject root, GameObject near, string name, Type type)
        {
            var found = near.FindDeep(name) ?? (near.Parent ?? near).FindDeep(name) ?? root.FindDeep(name);
            if (found is null || type == typeof(GameObject)) return found;
            return found.GetComponent(type) ?? found.GetComponentsInChildren<Component>(true).Find(type.IsInstanceOfType);
        }

        void Make(LayoutPlan plan, GameObject at, ref int next)
        {
            var node = plan.Node;
            Made[plan] = at;
            Dress(plan, at, ref next);
            foreach (var word in (node["add"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries)) Component(at, word, node);
            if (Layouts.ComponentType(node.Kind) is not null && !IsKnown(node.Kind)) Component(at, node.Kind, node);
            if (node["class"] is { } name) Component(at, name, node);
            foreach (var extra in node.Children.Where(c => c.Kind == "with"))
                SetFields(extra, at, Component(at, extra["type"] ?? "", extra));
            SetFields(node, at, null);
            // Widgets inside a panel of its own are counted anew: they lie in front by the panel's depth.
            var inner = 0;
            // Places were worked out from the middle, but a widget with a pivot has its origin there.
            var origin = at.GetComponent<Widget>() is { } own ? (own.Pivot.Offset() - new Vector2(.5f)) * new Vector2(plan.Width, plan.Height) : default;
            foreach (var child in plan.Children)
            {
                var made = new GameObject(child.Node.Name, at) { Layer = at.Layer, LocalPosition = new(child.Center - origin, 0) };
                if (at.GetComponent<Panel>() is not null) Make(child, made, ref inner);
                else Make(child, made, ref next);
                if (child.Node["stretch"] is not null) Stretch(plan, child, at, made);
            }
            if (node["active"] is "no" or "false") at.SetActive(false);
        }

        /// <summary>Keeps the distances from the parent's edges, all or the named ones, also when code resizes the parent.</summary>
        static void Stretch(LayoutPlan parent, LayoutPlan plan, GameObject at, GameObject made)
        {
            if (made.OwnBox is not { } box) return;
            var (center, room) = (plan.Center, new Vector2(parent.Width - plan.Width, parent.Height - plan.Height) / 2);
            Tie(box.LeftAnchor, box.RightAnchor, Keeps("left"), Keeps("right"), center.X, room.X, plan.Width);
            Tie(box.BottomAnchor, box.TopAnchor, Keeps("bottom"), Keeps("top"), center.Y, room.Y, plan.Height);
            box.UpdateAnchors();
            Panel.NoteAnchored(box);

            bool Keeps(string edge) => plan.Node["stretch"] is "yes" or "true" || plan.Node["stretch"]!.Split(' ').Contains(edge);

            // An element that keeps its distance from one edge only keeps its size too.
            void Tie(Anchor low, Anchor high, bool toLow, bool toHigh, float middle, float room, float size)
            {
                if (toLow || toHigh) low.Set(at, toLow ? 0 : 1, (int)(toLow ? middle + room : middle - room - size));
                if (toLow || toHigh) high.Set(at, toHigh ? 1 : 0, (int)(toHigh ? middle - room : middle + room + size));
            }
        }

        void Dress(LayoutPlan plan, GameObject at, ref int next)
        {
            var node = plan.Node;
            if (node["scale"] is { } scale) at.LocalScale = new(LayoutValues.Numbers(scale)[0]);
            if (node["turn"] is { } turn) at.LocalAngles = new(0, 0, LayoutValues.Numbers(turn)[0]);
            if (node["tag"] is { } tag) at.Tag = tag;
            if (node.Kind is "screen" or "panel" or "scroll")
            {
                var panel = at.AddComponent<Panel>();
                panel.Depth = node.Kind == "screen" ? 0 : ++m_panelDepth;
                if (node.Kind == "screen") return;
                panel.BaseClipRegion = new(0, 0, plan.Width, plan.Height);
                if (node.Kind == "scroll") at.AddComponent<ScrollView>();
                if (node.Kind == "scroll" || node["clip"] is not null)
                    panel.Clipping = node["clip"] == "hard" ? Clipping.Hard : node["clip"] == "none" ? Clipping.None : Clipping.Soft;
                if (node.Kind == "scroll") at.AddComponent<Collider>();
                return;
            }
            var sprite = LayoutPlan.SpriteOf(node);
            var type = Layouts.ComponentType(node.Kind) is { } own && own.IsSubclassOf(typeof(Widget)) ? own
                : node.Kind == "label" ? typeof(Label) : sprite is null ? typeof(Widget) : typeof(Sprite);
            var widget = (Widget)at.AddComponent(type);
            if (widget is Label label) Write(node, label);
            else if (widget is Sprite picture && sprite is not null) picture.SpriteName = sprite;
            widget.Depth = (int?)node.Number("depth") ?? next;
            next = Math.Max(next, widget.Depth) + 1;
            if (node["pivot"] is { } pivot)
            {
                widget.Pivot = Enum.Parse<Pivot>(pivot, true);
                var offset = widget.Pivot.Offset() - new Vector2(.5f);
                at.LocalPosition += new Vector3(offset.X * plan.Width, offset.Y * plan.Height, 0);
            }
            widget.Width = (int)plan.Width;
            widget.Height = (int)plan.Height;
            if (node["color"] is { } color) widget.Color = LayoutValues.Colour(color);
            if (node["tap"] is "yes" or "true") at.AddComponent<Collider>();
        }

        static void Write(LayoutNode node, Label label)
        {
            label.Style = TextStyles.Find(node["style"]);
            label.Align = node["align"] switch { "center" => .5f, "right" => 1, _ => 0 };
            if (node["width"] == "wrap") label.Overflow = Overflow.ResizeFreely;
            if (node.Number("lines") is { } lines) label.MaxLines = (int)lines;
            if (node["text"] is { } text) label.Text = Layouts.Translate(text);
        }

        static Component Component(GameObject at, string name, LayoutNode node)
        {
            var type = Layouts.ComponentType(name) ?? throw new LayoutException($"{node.Place}: no component \"{name}\"");
            return at.GetComponent(type) ?? at.AddComponent(type);
        }

        void SetFields(LayoutNode node, GameObject at, Component? only)
        {
            foreach (var (key, text) in node.Values)
            {
                if (s_own.Contains(key) || key == "type") continue;
                var parts = key.Split('.');
                var target = parts.Length == 2 ? Component(at, parts[0], node) : only;
                var member = target is null ? null : LayoutValues.Member(target.GetType(), parts[^1]);
                if (target is null)
                    foreach (var component in at.Components.Reverse())
                        if ((member = LayoutValues.Member(component.GetType(), key)) is not null) { target = component; break; }
                if (target is null || member is null) throw new LayoutException($"{node.Place}: nothing here has a field \"{key}\"");
                if (text.Length > 1 && text[0] is '#' or '@' && LayoutValues.TypeOf(member) != typeof(Color)) m_links.Add((target, member, text, node));
                else LayoutValues.Set(target, member, LayoutValues.Convert(text, LayoutValues.TypeOf(member)));
            }
        }
    }
}

/// <summary>Moves and sizes the elements of an open screen when the window's shape changes, as far as the layout differs.</summary>
sealed class LayoutKeeper : Component
{
    LayoutTemplate m_template = null!;
    LayoutPlan m_plan = null!;
    Dictionary<LayoutPlan, GameObject> m_made = [];

    public void Set(LayoutTemplate template, LayoutPlan plan, Dictionary<LayoutPlan, GameObject> made) =>
        (m_template, m_plan, m_made) = (template, plan, made);

    protected internal override void Awake() => Desktop.Resized += Adapt;

    protected internal override void OnDestroy() => Desktop.Resized -= Adapt;

    void Adapt()
    {
        var plan = m_template.Plan();
        var made = new Dictionary<LayoutPlan, GameObject>();
        Compare(m_plan, plan);
        (m_plan, m_made) = (plan, made);

        void Compare(LayoutPlan before, LayoutPlan now)
        {
            var at = m_made[before];
            made[now] = at;
            if (at.Destroyed) return;
            at.LocalPosition += new Vector3(now.Center - before.Center, 0);
            if (at.GetComponent<Widget>() is { } widget)
            {
                if (now.Width != before.Width) widget.Width += (int)(now.Width - before.Width);
                if (now.Height != before.Height) widget.Height += (int)(now.Height - before.Height);
            }
            else if (at.GetComponent<Panel>() is { } panel && before != m_plan)
                panel.BaseClipRegion += new Vector4(0, 0, now.Width - before.Width, now.Height - before.Height);
            for (var i = 0; i < now.Children.Count; i++) Compare(before.Children[i], now.Children[i]);
        }
    }
}
