/*
 * Shows the given text with a countdown to lockedTime and closes when that ends or the button is
 * pressed; a time already past hides the clock and leaves the button.
 */
namespace Crownmere;

/// <summary>Says that something is locked, and until when.</summary>
public sealed class UICrossKLockedMessageBox : XUI
{
    public UICrossKLockedMessageBox() => m_modal = MODAL_TYPE.MODAL;

    public override void OnStart() => xButton("Btn_ok").SetListener(_ => CloseUI());

    public override void OnShow(XEvent e)
    {
        var (clock, left) = (xWidget<XCountdown>("Xcountdown"), e.ps.GetInt("lockedTime") - Now);
        xLabel("Message").SetTextKey(e.ps.GetString("msg"));
        // A countdown from an earlier showing must not close this one.
        clock.StopCountDown();
        clock.gameObject.SetActive(left > 0);
        if (left > 0)
            clock.StartCountdown(left, CloseUI);
    }
}
