namespace Crownmere;

/// <summary>
/// A block of texts, pictures and buttons that code puts together, in one row or one column; layouts inside layouts give rows of
/// columns. How it looks comes from a named style: <c>layout.SetCSSTag("tip_desc"); layout.AddHorizontal().AddText("Costs");</c>
/// A sprite set on the layout itself is its background.
/// </summary>
public partial class XLayout : Sprite
{
    public enum Direction { Horizontal, Vertical }

    const string PoolType = "xlayout";

    public Direction m_dir = Direction.Vertical;

    readonly List<Widget> m_children = [];

    /// <summary>The parts in order; layouts are among them.</summary>
    public IReadOnlyList<Widget> children => m_children;

    /// <summary>The layout that this one is a part of.</summary>
    public XLayout? parentLayout => gameObject.Parent?.GetComponentInParent<XLayout>();

    /// <summary>Makes an empty block of one direction.</summary>
    public void Init(Direction dir) => (m_dir, Width, Height) = (dir, 0, 0);

    public XLayout AddVertical() => AddLayout(Direction.Vertical);

    public XLayout AddHorizontal() => AddLayout(Direction.Horizontal);

    public XLayout AddLayout(Direction dir)
    {
        var child = AllocateLayout(gameObject);
        child.Init(dir);
        m_children.Add(child);
        return child;
    }

    public static XLayout AllocateLayout(GameObject parent)
    {
        var go = UIObjectPool.instance.Allocate(parent, PoolType, Vector3.Zero, Quaternion.Identity, static () =>
        {
            var made = new GameObject(PoolType);
            made.AddComponent<XLayout>();
            return made;
        })!;
        var layout = go.GetComponent<XLayout>()!;
        (layout.Width, layout.Height, layout.Depth) = (100, 100, NextDepth(parent));
        return layout;
    }

    /// <summary>An empty row of a height.</summary>
    public void AddEmptyRow(int height) => AddHorizontal().min_size = new(0, height);

    public void AddEmptyWidthRow(int width) => AddHorizontal().min_size = new(width, 0);

    /// <summary>A line between two rows. <paramref name="name"/> is the style's key for it.</summary>
    public void AddSeperateBar(string name, int width, int height) // sic
    {
        var row = AddHorizontal();
        row.min_size = new(0, height);
        row.AddSprite(name, out var line);
        if (line is null)
            return;
        line.Width = width;
        Layout();
    }

    public void SetBkSprite(string name) => this.SetSpriteName(name);

    /// <summary>
    /// Sizes and places everything at and below this layout. Adding something does so for the layout that it is added to; who has
    /// built nested ones calls this for the outermost.
    /// </summary>
    public void Layout()
    {
        Arrange();
        UIMgr.AdjustDepthRecursive(gameObject, true);
    }

    /// <summary>Empties the layout and forgets its style. One that came from the pool goes back there.</summary>
    public void Clear()
    {
        ResetStyle();
        SpriteName = "";
        if (GetComponent<PoolController>() is { state: PoolController.STATE.IN_USE })
            UIObjectPool.instance.Free(gameObject);
        else
            OnDestroyObjectNoRecursive();
    }

    /// <summary>The pool sends this when the layout goes back.</summary>
    public void OnDestroyObjectNoRecursive()
    {
        foreach (var child in m_children.ToArray())
        {
            if (child is XLayout layout)
                layout.Clear();
            else
                child.gameObject.Discard();
        }
        m_children.Clear();
    }

    void Arrange()
    {
        var (adjusts, stretches, content) = (auto_adjust_size, adjust_widget, Vector2.Zero);
        var (least, most) = (min_size, max_size);
        foreach (var child in m_children)
        {
            if (child is XLayout layout)
                layout.Arrange();
            if (child is Label label)
                Dress(label, adjusts, (int)most.X);
            if (adjusts)
            {
                (child.Width, child.Height) = (Math.Min(child.Width, (int)most.X), Math.Min(child.Height, (int)most.Y));
                content = m_dir == Direction.Vertical
                    ? new(Math.Max(content.X, child.Width), content.Y + child.Height)
                    : new(content.X + child.Width, Math.Max(content.Y, child.Height));
            }
            if (stretches)
                (child.Width, child.Height) = (Math.Max(child.Width, (int)least.X), Math.Max(child.Height, (int)least.Y));
        }
        if (adjusts)
        {
            Width = (int)Math.Min(Math.Max(content.X, least.X), most.X);
            Height = (int)Math.Min(Math.Max(content.Y, least.Y), most.Y);
        }
        UIGridEx.RowLayout(this, m_children, m_dir == Direction.Horizontal, padding, margin, align, adjustParentSize: false);
    }
}
