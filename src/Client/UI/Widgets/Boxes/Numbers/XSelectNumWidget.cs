/*
 * Holds one number and the bounds and interval for moving it; buttons, typed input and setup all
 * end in Set, which stores the number, redraws the label and tells the callback.
 */
namespace Crownmere;

/// <summary>Steps through numbers between two bounds and tells each one. Its layout is the part "num_steps".</summary>
public sealed class XSelectNumWidget : XUIBehaviour, ITypedAmount
{
    int m_minNum, m_maxNum, m_interval = 1, m_num;
    UIEventCallback? m_cb;

    /// <summary>
    /// The inner Max keeps Math.Clamp from throwing when the maximum lies below the minimum: bounds
    /// 5 and 3 turn any typed number into 5.
    /// </summary>
    int ITypedAmount.Typed { get => m_num; set => Set(Math.Clamp(value, m_minNum, Math.Max(m_minNum, m_maxNum))); }

    public override void OnStart()
    {
        if (gameObject.Find("MaxBtn") is { ActiveSelf: true } most)
            most.SetListener(_ => Set(m_maxNum));
        gameObject.GetWidget<Button>("ReduceBtn").SetListener(_ => Set(Math.Max(m_minNum, m_num - m_interval)));
        gameObject.GetWidget<Button>("AddBtn").SetListener(_ => Set(Math.Min(m_maxNum, m_num + m_interval)));
    }

    public void SetSelectNumWidget(int min, int max, UIEventCallback? cb) => SetSelectNumWidget(min, max, min, 1, cb);

    public void SetSelectNumWidget(int min, int max, int defaultNum, int interval, UIEventCallback? cb)
    {
        (m_minNum, m_maxNum, m_interval, m_cb) = (min, max, interval, cb);
        // The callback already hears the starting number here, so whatever it uses must be ready
        // before setup.
        Set(defaultNum);
    }

    public int GetNum() => m_num;

    public void UpdateUI()
    {
        gameObject.GetWidget<Label>("Label").SetText($"{m_num}/{Tints.Strong}{m_maxNum}");
        m_cb?.Invoke(JsonTree.Create("num", m_num));
    }

    void Set(int num)
    {
        m_num = num;
        UpdateUI();
    }
}
