/*
 * Turns a finished plan into game objects with their components, then connects fields that refer
 * to other nodes or templates. Make walks the plan from the root down: Dress adds the panel or
 * widget, further components follow, SetFields fills them, and then the children are made the same
 * way. Texts that name a node or template are put aside in m_links, and Wire resolves them, so it
 * must run after Make has finished the whole tree. Widget depths are counted through a reference
 * passed down the walk, panel depths in a field of the builder.
 */
using System.Reflection;

namespace Crownmere.Engine;

public sealed partial class LayoutTemplate
{
    /// <summary>Makes the objects and components that a plan describes.</summary>
    sealed class Builder(LayoutTemplate template, int depth, int panelDepth)
    {
        /// <summary>
        /// Fields waiting for Wire, with the node kept so that an error can say where it was
        /// written.
        /// </summary>
        readonly List<(Component Target, MemberInfo Member, string Text, LayoutNode Node)> m_links = [];
        /// <summary>
        /// Depth of the panel made last, starting from the one above the root. Panels are counted
        /// in the order of the walk, so a nested or later one lies in front.
        /// </summary>
        int m_panelDepth = panelDepth;

        /// <summary>
        /// The object for each plan. A screen's keeper is given this together with the plan.
        /// </summary>
        public Dictionary<LayoutPlan, GameObject> Made { get; } = [];

        /// <summary>
        /// Kinds outside this list are taken for the name of a shared part or a component class
        /// when includes are expanded.
        /// </summary>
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
                    // A list field takes several links divided by single blanks, and each must be
                    // found.
                    foreach (var link in text.Split(' ')) list.Add(Linked(link, type.GenericTypeArguments[0]));
                    LayoutValues.Set(target, member, list);
                }
                else LayoutValues.Set(target, member, Linked(text, type));

                object Linked(string link, Type kind) =>
                    (link[0] == '@'
                        ? template.m_templates.GetValueOrDefault(link[1..]) ?? Layouts.Find(link[1..])
                        : Find(root, target.gameObject, link[1..], kind))
                    ?? throw new LayoutException($"{node.Place}: {member.Name} wants \"{link}\", which isn't there");
            }
        }

        static object? Find(GameObject root, GameObject near, string name, Type type)
        {
            // Looks from the near to the far: from the target's object, then from its parent, then
            // from the root. So when a part is used several times, a link finds the name in its
            // own copy first.
            var found = near.FindDeep(name) ?? (near.Parent ?? near).FindDeep(name) ?? root.FindDeep(name);
            if (found is null || type == typeof(GameObject)) return found;
            return found.GetComponent(type) ?? found.GetComponentsInChildren<Component>(true).Find(type.IsInstanceOfType);
        }

        void Make(LayoutPlan plan, GameObject at, ref int next)
        {
            var node = plan.Node;
            Made[plan] = at;
            // The order matters: SetFields looks for fields on components that are already there,
            // so the widget and the added components must come before it.
            Dress(plan, at, ref next);
            foreach (var word in (node["add"] ?? "").Split(' ', StringSplitOptions.RemoveEmptyEntries)) Component(at, word, node);
            if (Layouts.ComponentType(node.Kind) is not null && !IsKnown(node.Kind)) Component(at, node.Kind, node);
            if (node["class"] is { } name) Component(at, name, node);
            // The fields of a "with" go to the component it names, whereas the node's own settings
            // may land on whichever component has the field.
            foreach (var extra in node.Children.Where(c => c.Kind == "with"))
                SetFields(extra, at, Component(at, extra["type"] ?? "", extra));
            SetFields(node, at, null);
            // Widgets inside a panel of its own are counted anew: they lie in front by the panel's depth.
            var inner = 0;
            // Places were worked out from the middle, but a widget with a pivot has its origin there.
            var origin = at.GetComponent<Widget>() is { } own
                ? (own.Pivot.Offset() - new Vector2(.5f)) * new Vector2(plan.Width, plan.Height)
                : default;
            foreach (var child in plan.Children)
            {
                // The child's centre is measured from the middle of this element, so the pivot's
                // offset is taken off again to keep the child in place.
                var made = new GameObject(child.Node.Name, at) { Layer = at.Layer, LocalPosition = new(child.Center - origin, 0) };
                if (at.GetComponent<Panel>() is not null) Make(child, made, ref inner);
                else Make(child, made, ref next);
                // Must follow Make, which gives the child the widget whose anchors are tied.
                if (child.Node["stretch"] is not null) Stretch(plan, child, at, made);
            }
            if (node["active"] is "no" or "false") at.SetActive(false);
        }

        /// <summary>Keeps the distances from the parent's edges, all or the named ones, also when code resizes the parent.</summary>
        static void Stretch(LayoutPlan parent, LayoutPlan plan, GameObject at, GameObject made)
        {
            if (made.OwnBox is not { } box) return;
            var center = plan.Center;
            var room = new Vector2(parent.Width - plan.Width, parent.Height - plan.Height) / 2;
            // An axis with neither edge named keeps its anchors as they are.
            Tie(box.LeftAnchor, box.RightAnchor, Keeps("left"), Keeps("right"), center.X, room.X, plan.Width);
            Tie(box.BottomAnchor, box.TopAnchor, Keeps("bottom"), Keeps("top"), center.Y, room.Y, plan.Height);
            box.UpdateAnchors();

            bool Keeps(string edge) => plan.Node["stretch"] is "yes" or "true" || plan.Node["stretch"]!.Split(' ').Contains(edge);

            // An element that keeps its distance from one edge only keeps its size too.
            void Tie(Anchor low, Anchor high, bool toLow, bool toHigh, float middle, float room, float size)
            {
                // The second argument is the parent's edge, 0 for low and 1 for high; the third is
                // the distance from it. A child of 100 at middle 50 in a parent of 400 has room
                // 150: its low edge is 200 from the left or -200 from the right, its high edge
                // -100 from the right or 300 from the left.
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
                // A panel has no widget of its own, so this branch returns before the widget
                // settings and uses up no widget depth. A screen also goes without a clip region.
                if (node.Kind == "screen") return;
                panel.BaseClipRegion = new(0, 0, plan.Width, plan.Height);
                if (node.Kind == "scroll") at.AddComponent<ScrollView>();
                // A scroll clips softly unless told otherwise; a panel's clipping is touched only
                // if "clip" is set, and words other than "hard" and "none" mean soft.
                if (node.Kind == "scroll" || node["clip"] is not null)
                    panel.Clipping = node["clip"] == "hard" ? Clipping.Hard : node["clip"] == "none" ? Clipping.None : Clipping.Soft;
                if (node.Kind == "scroll") at.AddComponent<Collider>();
                return;
            }
            var sprite = LayoutPlan.SpriteOf(node);
            // A widget class named by the kind goes first, then label. Other elements become a
            // sprite if they name one, or else a bare widget that holds the size.
            var type = Layouts.ComponentType(node.Kind) is { } own && own.IsSubclassOf(typeof(Widget)) ? own
                : node.Kind == "label" ? typeof(Label) : sprite is null ? typeof(Widget) : typeof(Sprite);
            var widget = (Widget)at.AddComponent(type);
            if (widget is Label label) Write(node, label);
            else if (widget is Sprite picture && sprite is not null) picture.SpriteName = sprite;
            widget.Depth = (int?)node.Number("depth") ?? next;
            // Later widgets stay in front of an explicit depth: with next at 3, a depth of 10
            // makes it 11, while a depth of 1 makes it 4.
            next = Math.Max(next, widget.Depth) + 1;
            if (node["pivot"] is { } pivot)
            {
                widget.Pivot = Enum.Parse<Pivot>(pivot, true);
                var offset = widget.Pivot.Offset() - new Vector2(.5f);
                // Moves the object from the centre to the pivot, so the widget still covers the
                // planned area. An offset of (0, 1) on 100x40 moves it by (-50, 20).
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
            // For a label this aligns the text; in a row or column the same setting distributes
            // the children.
            label.Align = node["align"] switch { "center" => .5f, "right" => 1, _ => 0 };
            if (node["width"] == "wrap") label.Overflow = Overflow.ResizeFreely;
            if (node.Number("lines") is { } lines) label.MaxLines = (int)lines;
            if (node["text"] is { } text) label.Text = Layouts.Translate(text);
        }

        static Component Component(GameObject at, string name, LayoutNode node)
        {
            var type = Layouts.ComponentType(name) ?? throw new LayoutException($"{node.Place}: no component \"{name}\"");
            // Naming a component that is already there gives that one, so "add", "class", "with"
            // and dotted keys can speak of the same component.
            return at.GetComponent(type) ?? at.AddComponent(type);
        }

        void SetFields(LayoutNode node, GameObject at, Component? only)
        {
            foreach (var (key, text) in node.Values)
            {
                if (s_own.Contains(key) || key == "type") continue;
                var parts = key.Split('.');
                // A key such as "Name.field" picks the component by its class name and adds it if
                // it is missing.
                var target = parts.Length == 2 ? Component(at, parts[0], node) : only;
                var member = target is null ? null : LayoutValues.Member(target.GetType(), parts[^1]);
                // Without a given component, the list is searched from its end, and the first
                // component that has the field gets it.
                if (target is null)
                    foreach (var component in at.Components.Reverse())
                        if ((member = LayoutValues.Member(component.GetType(), key)) is not null) { target = component; break; }
                if (target is null || member is null) throw new LayoutException($"{node.Place}: nothing here has a field \"{key}\"");
                // For a colour field "#" begins hexadecimal digits, not a link, so it is converted
                // at once. A lone "#" or "@" is plain text.
                if (text.Length > 1 && text[0] is '#' or '@' && LayoutValues.TypeOf(member) != typeof(Color))
                    m_links.Add((target, member, text, node));
                else LayoutValues.Set(target, member, LayoutValues.Convert(text, LayoutValues.TypeOf(member)));
            }
        }
    }
}
