using System.Globalization;

namespace Crownmere;

/// <summary>
/// A bar of several layers, such as the health of a strong enemy: it drains one layer after another, and a trail behind the
/// front shows what was lost. Below "Bar" lies one bar for each look, with a front and a back slider.
/// </summary>
public sealed class XMultiSmoothSlideBar : XUIBehaviour
{
    public enum STATE { START_SLIDE, STOP_SLIDE }

    const float Near = 0.00001f;

    readonly List<GameObject> m_bars = [];
    readonly List<int> m_barIdxs = [];
    int m_barCount;
    int m_foreBarObjDepth, m_backBarObjDepth;
    float m_targetRealValue, m_curRealValue;
    bool m_init;
    GameObject? m_barInfo;
    CsCallbackFunc? m_cb;

    /// <summary>Layers a second.</summary>
    public float speed { get; set; } = 1;

    /// <summary>Leaves a trail behind a drop.</summary>
    public bool doubleDeck { get; set; } = true;

    public STATE m_state { get; private set; } = STATE.STOP_SLIDE;

    /// <summary>How many layers there are. The first look is for the last layer, the others take turns above it.</summary>
    public int barCount
    {
        get => m_barCount;
        set
        {
            if (value == m_barCount)
                return;
            Init();
            m_barCount = value;
            m_barIdxs.Clear();
            var others = m_bars.Count - 1;
            for (var layer = 0; layer < value; layer++)
                m_barIdxs.Add(layer == 0 || others < 1 ? 0 : 1 + (layer - 1) % others);
        }
    }

    public override void OnStart() => Init();

    public void Init()
    {
        if (m_init)
            return;
        m_init = true;
        m_barInfo = Elements.Find(gameObject, "BarInfo");
        m_barInfo?.SetActive(false);
        m_bars.AddRange(Elements.Find(gameObject, "Bar")?.Children ?? []);
        foreach (var bar in m_bars)
            bar.SetActive(false);
        m_backBarObjDepth = m_bars.Count > 0 ? UIMgr.GetDepth(m_bars[0]) : 0;
        m_foreBarObjDepth = m_bars.Count > 1 ? UIMgr.GetDepth(m_bars[1]) : m_backBarObjDepth + 1;
    }

    /// <summary>Goes to a part of the whole bar, from 0 to 1.</summary>
    public void SetTargetValue(float f, bool animation, int count = 1)
    {
        Init();
        barCount = count;
        m_targetRealValue = f;
        m_state = animation ? STATE.START_SLIDE : STATE.STOP_SLIDE;
        if (animation)
            return;
        m_curRealValue = f;
        SetBar(f);
        SetBarInfo();
    }

    public void ShowBarInfo(bool b)
    {
        Init();
        m_barInfo?.SetActive(b);
        SetBarInfo();
    }

    /// <summary>Sets who hears that a move has ended.</summary>
    public void SetListenter(CsCallbackFunc? cb) => m_cb = cb; // sic

    public void SetBarForegroundSprite(string spriteName)
    {
        Init();
        if (m_bars.Count > 0)
            Part<Sprite>(m_bars[0], "ForeBar/Foreground").SetSpriteName(spriteName);
    }

    protected override void Update()
    {
        base.Update();
        if (m_state == STATE.STOP_SLIDE)
            return;
        var left = m_targetRealValue - m_curRealValue;
        if (Math.Abs(left) < Near)
        {
            SetTargetValue(m_targetRealValue, false, m_barCount);
            m_cb?.Invoke(XEvent.Create("progress", "value", m_targetRealValue));
            return;
        }
        m_curRealValue += left * Math.Clamp(speed * Time.Delta / Math.Abs(left) / m_barCount, 0, 1);
        SetBar(m_curRealValue);
        SetBarInfo();
    }

    /// <summary>The part of its layer that a value in layers fills; a whole number is a full layer.</summary>
    static float GetRealVal(float relativeVal) => relativeVal % 1 is var part and not 0 ? part : relativeVal > 0 ? 1 : 0;

    void SetBar(float curRealVal)
    {
        if (m_bars.Count == 0 || m_barCount < 1)
            return;
        var (shown, target) = (m_barCount * curRealVal, m_barCount * m_targetRealValue);
        // Three full layers of five are the third one at its end, not the fourth at its start.
        var layer = Math.Clamp((int)MathF.Ceiling(shown) - 1, 0, m_barCount - 1);
        var back = GetRealVal(shown);
        var isDropping = m_targetRealValue < curRealVal;
        var front = !doubleDeck || !isDropping ? back : target > layer + 1 ? 1 : target <= layer ? 0 : GetRealVal(target);
        AdjustBar(layer);
        Fill(m_bars[m_barIdxs[layer]], front, back);
    }

    void SetBarInfo()
    {
        if (m_barInfo.Alive() is { Active: true } info)
            info.FindComponent<Label>().SetText(MathF.Ceiling(m_curRealValue * m_barCount).ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>Shows the bar of a layer in front of the full one below it.</summary>
    void AdjustBar(int layer)
    {
        var front = m_bars[m_barIdxs[layer]];
        var behind = layer > 0 ? m_bars[m_barIdxs[layer - 1]] : null;
        foreach (var bar in m_bars)
        {
            if (bar != front && bar != behind)
                bar.SetActive(false);
        }
        ShowBar(m_foreBarObjDepth, front);
        if (behind is null || behind == front)
            return;
        ShowBar(m_backBarObjDepth, behind);
        Fill(behind, 1, 1);
    }

    static void ShowBar(int depth, GameObject bar)
    {
        var now = UIMgr.GetDepth(bar);
        if (now != depth)
            Widget.ShiftDepths(bar, depth - now);
        bar.SetActive(true);
    }

    /// <summary>A hidden bar is filled too, so that it is right when it shows.</summary>
    static T? Part<T>(GameObject bar, string name) where T : class =>
        Elements.Find(bar, name)?.GetComponentInChildren<T>(inactiveToo: true);

    static void Fill(GameObject bar, float front, float back)
    {
        Set("ForeBar", front);
        Set("BackBar", back);

        void Set(string name, float value)
        {
            if (Part<Slider>(bar, name) is { } slider)
                slider.Value = value;
        }
    }
}
