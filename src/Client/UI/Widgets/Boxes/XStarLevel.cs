namespace Crownmere;

/// <summary>A row of full and empty stars; the full ones can pop in one after another. Its layout is the part "star_level".</summary>
public sealed class XStarLevel : XUIBehaviour
{
    const float PopEvery = 0.4f, PopSeconds = 0.2f, PopSize = 4;

    bool m_changed;
    string m_starSpriteName = "";

    public int m_maxStarCount { get; set; } = 10;

    public int m_curStarLevel { get; set; } = 3;

    /// <summary>What the stars are made from.</summary>
    public Template? m_star { get; set; }

    public float m_scale { get; set; } = 1;

    /// <summary>Fills the row from its end.</summary>
    public bool m_reverseOrder { get; set; }

    /// <summary>Missing stars show their places.</summary>
    public bool showSlot
    {
        get;
        set => (field, m_changed) = (value, true);
    } = true;

    XList Stars => gameObject.GetOrAdd<XList>();

    public void SetMaxStarLevel(int n) => (m_maxStarCount, m_changed) = (n, true);

    public void SetStarLevel(int n) => (m_curStarLevel, m_changed) = (Math.Min(n, m_maxStarCount), true);

    /// <summary>
    /// Makes room for more stars than there were. They pop in unless the animation is the empty text; "1" lets them shrink into
    /// place.
    /// </summary>
    public void SetStarLevel(int n, string? anim_type)
    {
        (m_curStarLevel, m_maxStarCount, m_changed) = (n, Math.Max(n, m_maxStarCount), true);
        if (anim_type != "")
            PopIn(anim_type);
    }

    public void SetStarSpriteName(string spriteName) => m_starSpriteName = spriteName;

    public void ReGenerate()
    {
        m_changed = false;
        var list = Stars;
        list.m_element = m_star ?? list.m_element;
        m_curStarLevel = Math.Min(m_curStarLevel, m_maxStarCount);
        list.Resize(m_maxStarCount);
        for (var i = 0; i < list.count; i++)
        {
            if (list[m_reverseOrder ? list.count - 1 - i : i].GetComponent<XStar>() is not { } star)
                continue;
            if (m_starSpriteName != "")
                star.SetStarSpriteName(m_starSpriteName);
            star.gameObject.LocalScale = new(m_scale);
            star.ShowStar(i < m_curStarLevel);
            star.ShowStarSlot(i >= m_curStarLevel && showSlot);
        }
        list.Layout(true);
    }

    protected override void Update()
    {
        base.Update();
        if (m_changed)
            ReGenerate();
    }

    void PopIn(string? animation)
    {
        ReGenerate();
        var sequence = gameObject.GetOrAdd<TimeSequence>();
        sequence.Clear();
        for (var i = 0; i < m_curStarLevel; i++)
        {
            if (Stars[i].GetComponent<XStar>() is not { } star)
                continue;
            star.ShowStar(false);
            sequence.AddDelayedAction(i * PopEvery, star, (_, _) => Pop(star, animation));
        }
        sequence.Begin();
    }

    static void Pop(XStar star, string? animation)
    {
        star.ShowStar(true);
        if (animation != "1")
            return;
        var size = star.gameObject.LocalScale;
        star.gameObject.LocalScale = size * PopSize;
        TweenScale.Begin(star.gameObject, PopSeconds, size);
    }
}
