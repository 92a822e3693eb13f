namespace Crownmere;

/// <summary>
/// Lets texts such as damage rise over a unit and fade. None lies on another: older ones make room for newer ones, whichever unit they
/// belong to.
/// </summary>
public sealed class FlowTextController : Component
{
    const int SmallestFont = 12;

    /// <summary>More texts over one unit are a tower that nobody reads.</summary>
    const int Most = 4;

    /// <summary>So many times faster texts go when the battle is over.</summary>
    const float Hurry = 2;

    /// <summary>What lies over a battle at the top of the screen.</summary>
    const float Panels = 104;

    /// <summary>Free records by template, for all units.</summary>
    static readonly Dictionary<string, Stack<FlowObject>> s_freeCache = [];

    /// <summary>Those of all units.</summary>
    static readonly List<FlowObject> s_all = [];

    /// <summary>Texts in flight, the oldest first.</summary>
    readonly List<FlowObject> m_flowList = [];

    public AnimationCurve offsetYCurve { get; set; } = new(new(0, 0), new(3, 40));

    public AnimationCurve offsetXCurve { get; set; } = new(new(0, 0), new(3, 40));

    public AnimationCurve alphaCurve { get; set; } = new(new(1, 1), new(3, 0));

    public AnimationCurve scaleCurve { get; set; } = new(new(0, 0), new(0.25f, 1));

    public bool HaveFlowVisible => m_flowList.Count > 0;

    static float Ceiling => Desktop.Size.Y / 2 - Panels;

    float Lifetime => Math.Max(Math.Max(offsetYCurve.Length, offsetXCurve.Length), Math.Max(alphaCurve.Length, scaleCurve.Length));

    protected override void Update()
    {
        var lifetime = Lifetime;
        for (var i = m_flowList.Count - 1; i >= 0; i--)
        {
            var text = m_flowList[i];
            // The camera turns to the winners, and should find nothing in their picture.
            if (GlobalManager.isBattleEnd)
                text.born_time -= Time.Delta * Hurry;
            var age = (float)(Time.Now - text.born_time);
            if (age > lifetime || text.flowUI is not { Destroyed: false })
                Free(text);
            else if (age >= 0)
                Animate(text, age);
        }
    }

    protected override void LateUpdate()
    {
        // Whoever has the newest text makes room for all, from that one on: each then meets those before it where they stay.
        if (m_flowList.Count == 0 || m_flowList[^1] != s_all[^1])
            return;
        for (var i = s_all.Count - 1; i >= 0; i--)
            if (s_all[i].startPos is not null)
                MakeRoom(s_all[i]);
    }

    protected override void OnDisable()
    {
        if (GlobalManager.isQuitting)
            return;
        for (var i = m_flowList.Count - 1; i >= 0; i--)
            Free(m_flowList[i]);
    }

    public void AddText(string text, string template, string color, int font_size, float delay)
    {
        if (!IsActive)
            return;
        if (HudMgr.instance.yVpPercent is var share and not 1)
            font_size = Math.Max((int)MathF.Round(share * font_size), SmallestFont);
        var flow = AllocateFlowObject(template);
        flow.Init(gameObject, text, color, font_size, delay);
        m_flowList.Add(flow);
        s_all.Add(flow);
        if (m_flowList.Count > Most)
            Free(m_flowList[0]);
    }

    public FlowObject AllocateFlowObject(string template_name)
    {
        var flow = s_freeCache.TryGetValue(template_name, out var free) && free.TryPop(out var used) ? used : new(template_name);
        flow.Take(XStyleMgr.AddWidget(gameObject, template_name));
        return flow;
    }

    public void Free(FlowObject flowObject)
    {
        m_flowList.Remove(flowObject);
        s_all.Remove(flowObject);
        if (flowObject.flowUI is { Destroyed: false } widget)
            XStyleMgr.DestroyWidget(widget);
        flowObject.Clear();
        if (!s_freeCache.TryGetValue(flowObject.template_name, out var free))
            s_freeCache[flowObject.template_name] = free = [];
        free.Push(flowObject);
    }

    public void TestAnimations() => AddText("-222", "flow_enemy_dmg", "red", 24, 0);

    void Animate(FlowObject text, float age)
    {
        var widget = text.flowUI!;
        // It stays where the blow fell, also when the camera goes on.
        var start = text.startPos + text.Drift() ?? text.Begin(gameObject, gameObject.GetComponentInParent<UIFollowTarget>()?.Place);
        text.SetScale(scaleCurve.At(age));
        // A long word over a fighter at the edge moves inwards.
        var side = Math.Max((Desktop.Size.X - text.Place.Width) / 2, 0);
        widget.LocalPosition = new(Math.Clamp(start.X + offsetXCurve.At(age), -side, side),
            Math.Min(start.Y + offsetYCurve.At(age), Ceiling), start.Z * 2);
        text.startPos = start;
        text.SetAlpha(alphaCurve.At(age));
    }

    static void MakeRoom(FlowObject text)
    {
        var (widget, y) = (text.flowUI!, AboveNewer(text));
        text.startPos += new Vector3(0, y - widget.LocalPosition.Y, 0);
        // Where newer ones have reached the top there is no more room.
        if (y > Ceiling)
            text.SetAlpha(0);
        widget.LocalPosition = widget.LocalPosition with { Y = Math.Min(y, Ceiling) };
    }

    /// <summary>The lowest place from where a text is now that keeps it off all that came after it.</summary>
    static float AboveNewer(FlowObject text)
    {
        var place = text.Place;
        for (var i = s_all.IndexOf(text) + 1; i < s_all.Count; i++)
        {
            if (s_all[i].startPos is null || s_all[i].Place is var other && !place.IntersectsWith(other))
                continue;
            // Higher up it may meet one that it has passed.
            place.Offset(0, other.Bottom - place.Top);
            i = s_all.IndexOf(text);
        }
        return place.MidY;
    }
}
