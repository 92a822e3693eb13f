/*
 * Adds to the base box a message with a chosen pivot and alignment, and a check box. OnShow places
 * the message, fits the frame to it and sets up the check box; Complete later puts its state into
 * the answer.
 */
namespace Crownmere;

/// <summary>A box that may ask one more thing with a check box. Closing it without a button answers 0.</summary>
public sealed class UIMessageBox3 : UIMessageBoxBase
{
    GameObject CheckBox => xSubObject("checkbox_bg");

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var label = xLabel("Message");
        label.Pivot = e.ps["pivot"] is Pivot pivot ? pivot : Pivot.Top;
        SetMessageAlignment(e.ps["alignment"] is TextAlignment alignment ? alignment : TextAlignment.Automatic);
        label.gameObject.LocalPosition = new((label.Pivot.Offset().X - 0.5f) * label.Width, 0, 0);
        var view = xWidget<ScrollView>("Panel");
        // Comes after pivot and alignment are set, and before the clip region is read, since
        // fitting can change that region.
        topFrame!.FitTo(view, label.Height, LeastHeight);
        // A short message stands in the middle.
        var clip = view.Panel.FinalClipRegion;
        // The pivot is moved by its distance from the label's middle: offset 1 and height 40 put
        // it 20 above the clip's centre. Taller messages keep Y at 0.
        if (label.Height < clip.W)
            label.gameObject.LocalPosition = label.gameObject.LocalPosition with
            {
                Y = clip.Y + (label.Pivot.Offset().Y - 0.5f) * label.Height,
            };

        var question = e.ps.GetString("check_box_desc") is { Length: > 0 } text ? text : "prison_55";
        CheckBox.Find("desc")?.GetComponent<Label>().SetTextKey(question);
        CheckBox.SetActive(e.ps.GetBool("check_box"));
        CheckBox.LayRow();
        CheckBox.GetComponent<Toggle>()!.Value = e.ps.GetBool("default_check_box");
    }

    protected override bool HasCross(MessageBoxMode mode) => base.HasCross(mode) || mode == MessageBoxMode.OK_CANCLE_CUSTOM;

    protected override int DefaultIndex(int buttons) => 0;

    protected override void Complete(JsonTree answer)
    {
        // Only a shown check box adds the key, so an answer without check_box means that nothing
        // more was asked.
        if (CheckBox.ActiveSelf)
            answer["check_box"] = CheckBox.GetComponent<Toggle>()!.Value;
    }
}
