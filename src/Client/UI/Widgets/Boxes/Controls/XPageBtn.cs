namespace Crownmere;

/// <summary>Two arrows with the page and the number of pages between them. Its layout is the part "pages".</summary>
public sealed class XPageBtn : XUIBehaviour
{
    public delegate void Callback(int page);

    int m_max = 1, m_value = 1;

    public Button? LeftBtn { get; set; }

    public Button? RightBtn { get; set; }

    public Label? ValueLabel { get; set; }

    public Callback? ChangeCb { get; set; }

    /// <summary>The arrows only work while this is on.</summary>
    public bool CanClick { get; set; }

    /// <summary>The page, from 1; 0 when there are none.</summary>
    public int Value
    {
        get => m_value;
        set
        {
            m_value = Math.Clamp(value, 0, m_max);
            ValueLabel.SetText($"{m_value}/{m_max}");
            LeftBtn.Alive()?.GetComponent<Widget>().SetGrey(m_value < 2);
            RightBtn.Alive()?.GetComponent<Widget>().SetGrey(m_value >= m_max);
            ChangeCb?.Invoke(m_value);
        }
    }

    /// <summary>How many pages there are; a new number leads back to the first.</summary>
    public int Max
    {
        get => m_max;
        set
        {
            m_max = Math.Max(0, value);
            Value = Math.Min(m_max, 1);
        }
    }

    public override void OnStart()
    {
        LeftBtn.SetListener(_ => Turn(-1));
        RightBtn.SetListener(_ => Turn(1));
    }

    void Turn(int by)
    {
        if (CanClick && m_value + by >= 1 && m_value + by <= m_max)
            Value += by;
    }
}
