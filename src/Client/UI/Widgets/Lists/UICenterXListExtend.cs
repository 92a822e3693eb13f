namespace Crownmere;

/// <summary>
/// A strip of tabs that scrolls sideways, with an arrow at each end where there is more. Fill its list, call <see cref="Init"/>, then
/// choose the first tab with <see cref="SetTab"/>.
/// </summary>
public sealed class UICenterXListExtend : Component
{
    public enum Alignment { Left, Right }

    public enum ToggleType { Toggle, Imprint }

    const float Strength = 8;
    const string ClickSound = "sound/click_button2_public";

    public XList? toggleList;

    public GameObject? preBtn, nextBtn;

    ScrollView m_view = null!;
    Alignment m_alignment;
    Action<string>? m_cb;
    float m_step, m_panelWidth;

    public List<ToggleItem> ToggleItems { get; } = [];

    /// <summary>The strip's place when its first and its last tab show.</summary>
    public float leftLimitVal { get; private set; }

    public float rightLimitVal { get; private set; }

    protected override void Awake()
    {
        m_view = GetComponent<ScrollView>()!;
        toggleList ??= gameObject.GetComponentInChildren<XList>(inactiveToo: true);
        preBtn ??= gameObject.Parent?.Find("preBtn");
        nextBtn ??= gameObject.Parent?.Find("nextBtn");
        leftLimitVal = gameObject.LocalPosition.X;
        preBtn.SetListener(_ => Turn(1));
        nextBtn.SetListener(_ => Turn(-1));
        m_view.MoveCallBack = () => ShowToggleBtn(gameObject.LocalPosition.X);
    }

    public void Init(Action<string>? clickCallBack, Alignment alignment = Alignment.Left, ToggleType toggleType = ToggleType.Toggle)
    {
        (m_cb, m_alignment) = (clickCallBack, alignment);
        UpdateToggle(toggleType);
        MoveTo(leftLimitVal, true);
    }

    /// <summary>Scrolls to a tab at once, chooses it and tells the screen.</summary>
    public void SetTab(string btnName, float selectOffset = 0)
    {
        CenterTo(btnName, true, selectOffset);
        ToggleOnClick(btnName);
    }

    /// <summary>Scrolls until a tab stands at the edge that the strip is aligned to, as far as there are tabs.</summary>
    public void CenterTo(string btnName, bool instant, float selectOffset = 0)
    {
        var index = ToggleItems.FindIndex(item => item.Name == btnName);
        if (index < 0)
            return;
        var (left, fits) = (leftLimitVal - index * m_step, index * m_step + Width <= m_panelWidth);
        MoveTo(fits ? leftLimitVal : m_alignment == Alignment.Left ? left + selectOffset
            : left + m_panelWidth - Width - selectOffset, instant);
    }

    public void UpdateSelectTab(string tabName)
    {
        foreach (var item in ToggleItems)
            item.Toggle(item.Name == tabName);
    }

    public void ToggleOnClick(string btnName)
    {
        UpdateSelectTab(btnName);
        m_cb?.Invoke(btnName);
    }

    /// <summary>Of one tab.</summary>
    float Width => toggleList!.m_scale * (toggleList.m_element?.Width ?? 0);

    void UpdateToggle(ToggleType type)
    {
        (m_step, m_panelWidth) = (Width + toggleList!.x_padding, m_view.Panel.Width);
        rightLimitVal = Math.Min(leftLimitVal, leftLimitVal + m_panelWidth - (m_step * toggleList.count - toggleList.x_padding));
        ToggleItems.Clear();
        foreach (var tab in toggleList)
        {
            var item = type == ToggleType.Imprint ? new ImprintToggleItem() : new ToggleItem();
            item.Init(tab.gameObject, tab.gameObject.Name);
            ToggleItems.Add(item);
            tab.SetListener(clicked => ToggleOnClick(clicked.Name), ClickSound);
        }
    }

    void Turn(int way)
    {
        m_view.Browse();
        MoveTo(SpringMove.GoalOf(gameObject).X + way * m_step, false);
    }

    void MoveTo(float x, bool instant)
    {
        var place = gameObject.LocalPosition with { X = Math.Clamp(x, rightLimitVal, leftLimitVal) };
        if (instant)
        {
            if (m_view.IsBrowsed)
                return;
            GetComponent<SpringMove>()?.Stop();
            m_view.MoveTo(place);
        }
        else
        {
            SpringMove.Begin(gameObject, place, Strength);
        }
        ShowToggleBtn(place.X);
    }

    void ShowToggleBtn(float x)
    {
        preBtn.Alive()?.SetActive(x < leftLimitVal - 1);
        nextBtn.Alive()?.SetActive(x > rightLimitVal + 1);
    }
}
