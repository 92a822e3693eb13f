/*
 * Keeps a chosen number within bounds and draws it with its two buttons. Plus, minus, the typed
 * answer and ITypedAmount all go through the Number setter, which clamps, switches the buttons and
 * writes the label. Changing the bounds or the dividing value draws nothing by itself; that waits
 * until Number or ShowMax is set again.
 */
namespace Crownmere;

/// <summary>
/// A number between minus and plus that can also be typed. It can show its maximum, and turns grey above a dividing value.
/// Its layout is the part "num_field".
/// </summary>
public sealed class XInputNumLrCtrl : XUI, ITypedAmount
{
    const int NoDividing = -1;

    int m_number;

    public int Max { get; private set; } = int.MaxValue;

    public int Min { get; private set; }

    public int DividingValue { get; private set; } = NoDividing;

    public int Number
    {
        get => m_number;
        set
        {
            // SetMinMax keeps Min from exceeding Max, so the order of these checks does not
            // matter. After SetMinMax(1, 0) both bounds are 0: the number becomes 0, both buttons
            // go off, and with ShowMax the label reads 0/1.
            m_number = value < Min ? Min : Math.Min(value, Max);
            Enable("Add", m_number < Max);
            Enable("Reduce", m_number > Min);
            var (number, max) = (XUtil.ToFormatString(m_number, 1), XUtil.ToFormatString(Max, 1));
            gameObject.Find("NumBtn/num")?.GetComponent<Label>().SetText(!ShowMax ? number
                : Max < 1 ? $"{Tints.Worse}{number}[-]{Tints.Plain}/1[-]"
                : DividingValue >= 0 && m_number > DividingValue ? $"{Tints.Quiet}{number}[-]{Tints.Plain}/{max}[-]"
                : $"{Tints.Plain}{number}/{max}[-]");
        }
    }

    public bool ShowMax
    {
        get;
        set
        {
            field = value;
            // Setting the number to itself clamps it to the present bounds and redraws the label.
            Number = m_number;
        }
    }

    int ITypedAmount.Typed { get => Number; set => Number = value; }

    public override void OnStart()
    {
        m_autoBringFront = false;
        xButton("Add").SetListener(_ => Number++);
        xButton("Reduce").SetListener(_ => Number--);
        xButton("NumBtn").SetListener(field => UINumInput.Show(field, answer => Number = answer.GetInt("num")));
    }

    /// <summary>Sets the bounds for the next number.</summary>
    public void SetMinMax(int min, int max) => (Max, Min) = (max, Math.Min(min, max));

    /// <summary>
    /// The dividing value itself still counts as below: with 10, the number turns grey from 11.
    /// </summary>
    public void SetDividingValue(int value) => DividingValue = value;

    public void ResetDividingValue() => DividingValue = NoDividing;

    void Enable(string button, bool enabled)
    {
        if (Elements.Find<Button>(gameObject, button) is { } found)
            found.IsEnabled = enabled;
    }
}
