/*
 * Builds a number from key presses in the label Number, whose text is the state. OnShow resets it
 * to 0 and puts the keys at a corner of the target; AddNum and RemoveNum edit it, and Confirm
 * parses it, calls the callback and closes.
 */
namespace Crownmere;

/// <summary>Keys to type a whole number, next to the field that it is for. Limits are the caller's affair.</summary>
public sealed class UINumInput : XUI
{
    /// <summary>
    /// The largest entry, 999999999, still fits an int, so Confirm can parse it.
    /// </summary>
    const int MostDigits = 9;

    public UINumInput() => m_modal = MODAL_TYPE.MODAL;

    Label Number => xLabel("numBG/num");

    /// <param name="target">The field.</param>
    /// <param name="callback">Gets "num" when the player confirms, and nothing otherwise.</param>
    public static void Show(GameObject target, UIEventCallback? callback) =>
        UIMgr.instance.ShowUI("NumInputUI", JsonTree.Create("target", target, "cb", callback));

    public override void OnStart()
    {
        for (var digit = 0; digit < 10; digit++)
        {
            // A copy for each turn; the listeners would otherwise share digit and all add 10.
            var key = digit;
            xButton($"{digit}Btn").SetListener(_ => AddNum(key));
        }
        xButton("clearBtn").SetListener(_ => RemoveNum());
        xButton("SureBtn").SetListener(_ => Confirm());
        xSubObject("CloseBgButton").SetListener(_ => CloseUI());
    }

    public override void OnShow(XEvent e)
    {
        CleanNum();
        if (e.ps.GetGameObject("target")?.GetComponentInChildren<Widget>() is not { } target)
        {
            CloseUI();
            return;
        }
        var keys = xSubObject("CalculatorBG");
        keys.Position = target.WorldCorners[0];
        UIMgr.EnsureUIInDesktop(keys);
    }

    public override void OnClickScreen() => CloseUI();

    public void AddNum(int num)
    {
        // A lone 0 is replaced, not extended: 0 then 5 gives 5, 12 then 3 gives 123.
        var typed = Number.Text == "0" ? "" : Number.Text;
        if (typed.Length < MostDigits)
            Number.Text = typed + num;
    }

    /// <summary>
    /// Removing the only digit left gives 0, so Confirm doesn't meet an empty text.
    /// </summary>
    public void RemoveNum() => Number.Text = Number.Text.Length > 1 ? Number.Text[..^1] : "0";

    public void CleanNum() => Number.Text = "0";

    void Confirm()
    {
        var number = int.Parse(Number.Text);
        viewData!.GetUIEventCallback("cb")?.Invoke(JsonTree.Create("num", number));
        CloseUI();
    }
}
