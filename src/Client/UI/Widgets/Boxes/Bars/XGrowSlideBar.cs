/*
 * Turns a running amount into a level, a text and a bar position. The setters only store a target
 * and start the slide; Update then moves the shown amount there, at once or by steps, and Draw
 * splits it along the ladder. Amounts count from the level last given to SetTargetValue, so that
 * call comes before adding or reducing.
 */
namespace Crownmere;

/// <summary>
/// Shows an amount on a ladder of levels, such as experience: the bar is the way through the present level. A new amount can be
/// approached smoothly, and each new level is announced.
/// </summary>
public sealed class XGrowSlideBar : XUIBehaviour
{
    public enum STATE { START_SLIDE, STOP_SLIDE }

    const float Near = 0.0001f;

    IReadOnlyDictionary<int, int> m_growList = new Dictionary<int, int>();
    int m_targetValue, m_initLevel, m_maxLevel = int.MaxValue;
    float m_curValue;
    bool m_anim;
    Slider? m_sliderBar;
    UIEventCallback? m_levelChangeCb;

    /// <summary>The share of the way that is left which the bar makes in a second.</summary>
    public float speed { get; set; } = 30;

    public int curLevel { get; private set; }

    public STATE m_state { get; private set; } = STATE.STOP_SLIDE;

    public GameObject? labelObj => Elements.Find(gameObject, "Label");

    public override void OnStart() => m_sliderBar = gameObject.GetComponentInChildren<Slider>(inactiveToo: true);

    /// <summary>Shows an amount that counts from a level; the ladder tells what fills each level.</summary>
    public void SetTargetValue(int val, int level, int maxLevel, IReadOnlyDictionary<int, int> growList) =>
        SetTargetValue(val, level, false, maxLevel, growList);

    public void SetTargetValue(int value, int level, bool anim, int maxLevel, IReadOnlyDictionary<int, int> growList)
    {
        (m_growList, m_maxLevel, m_initLevel) = (growList, maxLevel, level);
        Aim(value, anim);
    }

    /// <summary>
    /// Adds to the target, not to the amount shown, so calls made during a slide add up.
    /// </summary>
    public void AddValue(int value, bool anim) => Aim(m_targetValue + value, anim);

    /// <summary>
    /// Stops at 0, which is the start of m_initLevel, so a reduction can't lead below that level.
    /// </summary>
    public void ReduceValue(int value, bool anim) => Aim(Math.Max(0, m_targetValue - value), anim);

    public void SetLevelChangeCallback(UIEventCallback? cb) => m_levelChangeCb = cb;

    public void SetTextKey(string text) => SetText(Localization.Get(text));

    public void SetText(string text)
    {
        labelObj?.SetActive(true);
        labelObj?.FindComponent<Label>().SetText(text);
    }

    public void SetBarColor(string colorName) => gameObject.Find("Foreground")?.GetComponent<Sprite>().SetSpriteName("Bar_" + colorName);

    protected override void Update()
    {
        base.Update();
        if (m_state == STATE.STOP_SLIDE)
            return;
        if (!m_anim)
        {
            // Must come before Draw, which writes "MAX" only in the stopped state.
            m_state = STATE.STOP_SLIDE;
            Draw(m_curValue = m_targetValue);
        }
        else if (Math.Abs(m_curValue - m_targetValue) > Near)
        {
            // At speed 30, a frame of 0.02 s makes 0.6 of the rest: 0, 60, 84 towards 100. The cap
            // of 1 keeps a long frame from overshooting.
            m_curValue += (m_targetValue - m_curValue) * Math.Min(1, speed * Time.Delta);
            Draw(m_curValue);
        }
        else
        {
            m_state = STATE.STOP_SLIDE;
        }
    }

    void Aim(int value, bool anim) => (m_targetValue, m_anim, m_state) = (value, anim, STATE.START_SLIDE);

    void Draw(float amount)
    {
        var level = m_initLevel;
        // With needs of 100 at level 3 and 150 at level 4, 120 from level 3 becomes 20 of 150 at
        // level 4. If level 3 is the last, it stays at 100 of 100.
        while (amount >= NeedOf(level))
        {
            if (level >= m_maxLevel || !m_growList.ContainsKey(level + 1))
            {
                amount = NeedOf(level);
                m_state = STATE.STOP_SLIDE;
                break;
            }
            amount -= NeedOf(level++);
        }
        // Several levels passed in one frame give one call, with the last level; falling back
        // counts as a change too.
        if (level != curLevel)
        {
            curLevel = level;
            m_levelChangeCb?.Invoke(JsonTree.Create("level", level));
        }
        var need = NeedOf(level);
        if (labelObj is { Active: true } label)
        {
            var isFull = m_state == STATE.STOP_SLIDE && (int)amount == need;
            label.FindComponent<Label>().SetText(isFull ? "MAX" : XUtil.OutOf((int)amount, need));
        }
        if (m_sliderBar.Alive() is { } bar)
            bar.Value = need == 0 ? 1 : amount / need;
    }

    /// <summary>
    /// A level that the ladder lacks needs 0, which Draw shows as a full bar instead of dividing by
    /// it.
    /// </summary>
    int NeedOf(int level) => m_growList.GetValueOrDefault(level);
}
