namespace Crownmere;

/// <summary>An element of a list that folds out: a button shows and hides its details, and the list makes room.</summary>
public sealed class XTree : Component
{
    public GameObject? content;

    /// <summary>The arrow that folds; it turns down when the element is open.</summary>
    public Button? switchButton;

    public XUIBehaviour.BoolDelegate? m_cb;

    public bool isExpand { get; set; }

    /// <summary>The height of the folded element.</summary>
    public int NormalH { get; private set; }

    protected override void Start()
    {
        NormalH = GetComponent<Widget>()?.Height ?? 0;
        isExpand = false;
        switchButton.SetListener(_ =>
        {
            isExpand = !isExpand;
            UpdateUI();
        });
        UpdateUI();
    }

    /// <summary>Shows the element as <see cref="isExpand"/> says.</summary>
    public void UpdateUI()
    {
        if (content.IsAlive())
            content.LocalScale = isExpand ? Vector3.One : Vector3.Zero;
        if (switchButton.IsAlive())
            switchButton.gameObject.LocalAngles = new(0, 0, isExpand ? -90 : 0);
        AdjustSizeByChildren();
        m_cb?.Invoke(isExpand);
    }

    public void AdjustSizeByChildren()
    {
        if (GetComponent<Widget>() is not { } widget || gameObject.Parent?.GetComponentInParent<Widget>() is not { } parent)
            return;
        if (!isExpand)
            Resize(widget, NormalH);
        else if (ShownHeight(widget) is { } height)
            Resize(widget, height);
        parent.GetComponent<XList>()?.Layout(true);
    }

    /// <summary>From the element's upper edge down to the end of what it shows.</summary>
    int? ShownHeight(Widget widget)
    {
        var bounds = Bounds.None;
        foreach (var child in gameObject.Children)
        {
            if (child.ActiveSelf && !Maths.Near(child.LocalScale, Vector3.Zero)
                && Widget.Surround(gameObject, child) is { IsEmpty: false } part)
                bounds = bounds.With(part.Min).With(part.Max);
        }
        return bounds.IsEmpty ? null : (int)MathF.Ceiling(widget.Sides.Top - bounds.Min.Y);
    }

    /// <summary>Grows and shrinks at the lower edge; the children stay where they are.</summary>
    void Resize(Widget widget, int height)
    {
        var top = widget.Sides.Top;
        widget.Height = height;
        var by = widget.Sides.Top - top;
        foreach (var child in gameObject.Children)
            child.LocalPosition += new Vector3(0, by, 0);
    }
}
