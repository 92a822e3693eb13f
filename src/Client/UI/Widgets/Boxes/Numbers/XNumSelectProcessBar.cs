namespace Crownmere;

/// <summary>
/// Chooses how many, with a slider and buttons: <c>bar.SetNum(max, NumDisplayFormat.Num_MaxNum, Refresh)</c>, then read
/// <see cref="curNum"/>. Its layout is the part "num_bar".
/// </summary>
public sealed partial class XNumSelectProcessBar : XUIBehaviour, ITypedAmount
{
    public enum NumDisplayFormat { Num, Num_MaxNum }

    NumDisplayFormat displayFormat;
    StdCallbackFunc? onValueChange;
    Slider? m_slider;
    Label? m_num;

    /// <summary>The showing of the page in which the player has chosen.</summary>
    int m_visit;

    public int curNum { get; private set; }

    public int MaxNum { get; set; }

    /// <summary>The smallest number that can be chosen, where there is one.</summary>
    public int Least { get; set; }

    /// <summary>The number only tells, and the player can't change it.</summary>
    public bool IsFixed { get; set; }

    int MinNum => Math.Min(Least, MaxNum);

    /// <summary>Where the slider stands for the chosen number.</summary>
    float Place => MaxNum < 1 ? 0 : (float)curNum / MaxNum;

    int ITypedAmount.Typed { get => curNum; set => SetNum(IsFixed ? curNum : value); }

    /// <summary>
    /// Starts anew with the largest number; the callback only hears what the player changes later. News on an open page leave him what he
    /// has chosen, as far as it is still there.
    /// </summary>
    public void SetNum(int maxNum, NumDisplayFormat displayFormat, StdCallbackFunc? onValueChange = null, JsonTree? consumeCfg = null,
        JsonTree? SelfRes = null, int TrainTime = 0)
    {
        if (resUpdate)
            StartCosts(consumeCfg, SelfRes, TrainTime);
        var visit = gameObject.GetComponentInParent<XUI>()?.ShownTimes ?? 0;
        var isNews = ZemBridge.IsQuiet && visit == m_visit && MaxNum > 0;
        (this.displayFormat, MaxNum, this.onValueChange, m_visit) = (displayFormat, maxNum, onValueChange, visit);
        m_num = Elements.Find<Label>(gameObject, "num");
        m_slider = gameObject.FindComponent<Slider>();
        if (m_slider is { } slider)
        {
            slider.OnChange.Remove(OnDrag);
            slider.OnChange.Add(OnDrag);
            slider.OnDragFinished = OnDragFinish;
        }
        gameObject.GetWidget<Button>("Reduce").SetListener(_ => Step(Reduce));
        gameObject.GetWidget<Button>("Add").SetListener(_ => Step(Add));
        MaxButton.SetListener(_ => SetNum(MaxNum, true));
        gameObject.Find("numArea").SetListener(field => UINumInput.Show(field, answer => SetNum(answer.GetInt("num"))));
        curNum = isNews ? Math.Min(curNum, maxNum) : maxNum;
        FixSliderPos();
        UpdateUI();
    }

    /// <summary>Chooses a number, as far as the maximum allows.</summary>
    public void SetNum(int num = 1, bool fireEvent = true)
    {
        curNum = MaxNum < 1 ? 0 : Math.Clamp(num, MinNum, MaxNum);
        FixSliderPos();
        UpdateUI();
        if (fireEvent)
            onValueChange?.Invoke();
    }

    public void Add()
    {
        if (curNum < MaxNum)
            curNum++;
    }

    public void Reduce()
    {
        if (curNum > MinNum)
            curNum--;
    }

    public void OnDrag()
    {
        // Millions lie closer together than the places of a slider: one that was put at a number must not change it.
        if (MaxNum == 0 || m_slider is not { } slider || slider.Value == Place)
            return;
        var chosen = IsFixed ? curNum : Math.Clamp((int)Math.Round((double)slider.Value * MaxNum), MinNum, MaxNum);
        if (chosen == curNum)
            return;
        curNum = chosen;
        UpdateUI();
        onValueChange?.Invoke();
    }

    public void OnDragFinish() => FixSliderPos();

    public void FixSliderPos()
    {
        if (m_slider.IsAlive())
            m_slider.Value = Place;
    }

    public void UpdateUI()
    {
        var number = XUtil.ToFormatString(curNum, 1);
        m_num.SetText(displayFormat == NumDisplayFormat.Num_MaxNum ? $"{number}/{XUtil.ToFormatString(MaxNum, 1)}" : number);
        Enable(gameObject.GetWidget<Button>("Reduce"), curNum > MinNum);
        Enable(gameObject.GetWidget<Button>("Add"), curNum != MaxNum);
        Enable(MaxButton, curNum != MaxNum);
        if (m_slider.IsAlive())
            m_slider.IsEnabled = curNum != 0 || MaxNum != 0;
        if (resUpdate)
            UpdateRes();
    }

    Button? MaxButton => Elements.Find<Button>(gameObject, "Max");

    static void Enable(Button? button, bool enabled)
    {
        if (button is not null)
            button.IsEnabled = enabled;
    }

    void OnDrag(Slider slider) => OnDrag();

    void Step(Action change)
    {
        change();
        FixSliderPos();
        UpdateUI();
        onValueChange?.Invoke();
    }
}
