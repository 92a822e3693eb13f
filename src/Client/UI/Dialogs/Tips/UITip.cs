namespace Crownmere;

/// <summary>
/// A bubble that explains what the finger touches: <c>UITip.ShowTextTip(text)</c> inside a click handler. The next touch closes it.
/// The layout has a bubble for each kind of thing, named after the kind.
/// </summary>
public sealed partial class UITip : XUI
{
    const string Screen = "TipUI";
    const int Pad = 16, Gap = 8, PointerHeight = 14, PointerEdge = 34;

    /// <summary>What fills each kind of bubble.</summary>
    readonly Dictionary<string, Action<GameObject, JsonTree>> m_kinds;

    JsonTree m_context = JsonTree.Empty;
    bool isShow;

    public UITip()
    {
        m_clickThrough = true;
        m_kinds = new()
        {
            ["zemSuitPart"] = ShowSuitPart, ["zemLordSkill"] = ShowLordSkill, ["zemHeroSkill"] = ShowHeroSkill, ["zemItem"] = ShowItem,
            ["lbl"] = ShowText, ["effect"] = ShowEffect, ["zemStoneItem"] = ShowStone, ["hallow"] = ShowHallow,
            ["simpleShowDesc"] = ShowDescription,
        };
    }

    public override void OnStart()
    {
        foreach (var kind in m_kinds.Keys)
            AddSwitchUI("tip", kind);
        RefreshOn("bagView.item_list");
    }

    protected override void OnEnable()
    {
        base.OnEnable();
        if (!isShow)
            Touches.Pressed += OnPress;
        isShow = true;
    }

    protected override void OnDisable()
    {
        base.OnDisable();
        Touches.Pressed -= OnPress;
        isShow = false;
    }

    public override void OnShow(XEvent e)
    {
        m_context = e.ps;
        Refresh();
    }

    protected override void Refresh() => GlobalManager.Guard(() =>
    {
        if (m_context.GetGameObject("pos_object")?.GetComponentInChildren<Widget>() is { } target)
            Show(m_context.GetString("type"), target);
        else
            Close();
    });

    public override void OnEscape()
    {
        base.OnEscape();
        Close();
    }

    void Show(string kind, Widget target)
    {
        SwitchUI("tip", kind);
        if (!m_kinds.TryGetValue(kind, out var fill) || topFrame!.Find(kind) is not { } bubble)
            return;
        fill(bubble, m_context.GetTree("object"));
        Stack(bubble);
        Place(bubble, target);
    }

    /// <summary>Puts the shown parts of a bubble below each other and wraps the bubble around them.</summary>
    static void Stack(GameObject bubble)
    {
        var parts = UIGridEx.ShownChildren(bubble);
        var frame = bubble.GetComponent<Widget>()!;
        frame.Width = parts.Max(static part => part.Width) + 2 * Pad;
        frame.Height = parts.Sum(static part => part.Height + Gap) - Gap + 2 * Pad;
        var (left, _, _, top) = frame.Sides;
        top -= Pad;
        foreach (var part in parts)
        {
            var corner = part.LocalCorners[1];
            part.gameObject.LocalPosition = new(left + Pad - corner.X, top - corner.Y, 0);
            top -= part.Height + Gap;
        }
    }

    /// <summary>Lets the bubble stand on the corner of what it explains, or hang below it where there is no room above.</summary>
    void Place(GameObject bubble, Widget target)
    {
        var frame = topFrame!;
        var corners = target.WorldCorners;
        var (low, high) = (frame.ToLocal(corners[0]), frame.ToLocal(corners[2]));
        var height = bubble.GetComponent<Widget>()!.Height;
        bubble.LocalPosition = high + new Vector3(0, PointerHeight, 0);
        var hangs = high.Y + PointerHeight + height > Desktop.Size.Y / 2;
        if (hangs)
            bubble.LocalPosition = bubble.LocalPosition with { Y = low.Y - PointerHeight - height };
        UIMgr.EnsureUIInDesktop(bubble);

        var pointer = xSubObject("pointer");
        var at = bubble.LocalPosition;
        var half = Math.Max(0, bubble.GetComponent<Widget>()!.Width / 2 - PointerEdge);
        var edge = hangs ? at.Y + height : at.Y;
        // A bubble that had to move over its object points nowhere.
        pointer.SetActive(hangs ? edge <= low.Y : edge >= high.Y);
        var middle = Math.Clamp((low.X + high.X) / 2, at.X - half, at.X + half);
        pointer.LocalPosition = new(middle, edge + (hangs ? PointerHeight : -PointerHeight) / 2f, 0);
        pointer.LocalAngles = new(0, 0, hangs ? 180 : 0);
    }

    void OnPress(GameObject pressed, bool isDown)
    {
        if (isDown)
            CloseUI();
    }
}
