using SkiaSharp;

namespace Crownmere;

/// <summary>One text that floats over a unit. Its record and its widget are used again, each from a pool of its own.</summary>
public sealed class FlowObject(string template_name)
{
    /// <summary>Too small to be seen, yet not nothing.</summary>
    const float Hidden = 0.001f;

    Label? m_label;
    List<Label> m_labels = [];
    Color m_initColor = Color.Black;

    /// <summary>The point of the scene over which it began, and where that showed last.</summary>
    (Vector3 Place, Vector3 Seen)? m_origin;

    public string template_name { get; } = template_name;

    /// <summary>Game time at which it appears.</summary>
    public double born_time { get; set; }

    public GameObject? flowUI { get; private set; }

    /// <summary>Where it began; none until it shows.</summary>
    public Vector3? startPos { get; set; }

    public Label? label => m_label;

    /// <summary>The room that its letters take beside the bars.</summary>
    public SKRect Place
    {
        get
        {
            if (flowUI is null || m_label is null)
                return SKRect.Empty;
            var (at, scale) = (flowUI.LocalPosition, flowUI.LocalScale.X);
            var (width, height) = (m_label.Block.Width * scale, m_label.Block.Height * scale);
            return SKRect.Create(at.X - width / 2, at.Y - height / 2, width, height);
        }
    }

    /// <summary>Takes a fresh widget of the template.</summary>
    public void Take(GameObject? widget)
    {
        flowUI = widget;
        m_labels = widget?.GetComponentsInChildren<Label>() ?? [];
        m_label = Elements.Find<Label>(widget, "val") ?? m_labels.FirstOrDefault();
        m_initColor = m_label?.Color ?? Color.Black;
    }

    /// <summary>Begins beside the bars of a unit, which stand over a point of the scene.</summary>
    public Vector3 Begin(GameObject bars, Vector3? place)
    {
        m_origin = place is { } point ? (point, Seen(point)) : null;
        flowUI!.Position = bars.Position;
        return flowUI.LocalPosition;
    }

    /// <summary>How far its point of the scene has moved under the camera since it was last asked.</summary>
    public Vector3 Drift()
    {
        if (m_origin is not var (place, before))
            return default;
        var now = Seen(place);
        m_origin = (place, now);
        return now - before;
    }

    public void Init(GameObject parent, string text, string color, int font_size, float delay)
    {
        (born_time, startPos) = (Time.Now + delay, null);
        if (flowUI is null)
            return;
        if (flowUI.GetComponent<Widget>() is { } frame)
            frame.Depth = UIMgr.GetMaxDepth(parent) + 1;
        UIMgr.AdjustDepthRecursive(flowUI, true);
        // Beside the bars, so that it no longer moves with the unit.
        GameObjectEx.SetParent(flowUI, GlobalManager.hudRoot);
        m_label?.SetText(text);
        SetColor(color == "" ? m_initColor : XColorTable.NameToColor(color));
        foreach (var each in m_labels)
            each.FontSize = font_size;
        flowUI.SetScale(Hidden);
    }

    public void SetColor(Color color)
    {
        foreach (var each in m_labels)
            each.Color = color;
    }

    public void SetAlpha(float a)
    {
        foreach (var each in m_labels)
            each.Alpha = a;
    }

    public void SetScale(float scale) => flowUI?.SetScale(Math.Max(scale, Hidden));

    public void Clear()
    {
        (flowUI, m_label, born_time) = (null, null, 0);
        m_labels = [];
    }

    static Vector3 Seen(Vector3 place) => GlobalManager.hudRoot.ToLocal(UIFollowTarget.Seen(place));
}
