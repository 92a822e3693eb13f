/*
 * Lists the materials that a composition would use up and, when the button is pressed, passes the
 * state of the checkbox to the callback.
 */
namespace Crownmere;

/// <summary>Asks before materials of several levels are used up at once.</summary>
public sealed class UISyntheticLordEqMaterial : XUI
{
    public UISyntheticLordEqMaterial() => m_modal = MODAL_TYPE.MODAL;

    /// <param name="material">What is used up: ids and counts.</param>
    /// <param name="cb">Gets "checkbox_value".</param>
    public static void Show(JsonTree material, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("SyntheticLordEqMaterialBox", JsonTree.Create("material", material, "cb", cb));

    public override void OnShow(XEvent e)
    {
        var (material, cb) = (e.ps.GetTree("material"), e.ps["cb"] as UIEventCallback);
        // Cleared at each opening, so that a tick from an earlier question doesn't carry over.
        xWidget<Toggle>("checkbox_bg").Value = false;
        // Ids with a count of zero or less are left out.
        xWidget<XList>("list").Fill(material.GetKeys().FindAll(id => material.GetInt(id) > 0), (cell, id) =>
        {
            var box = cell.GetComponent<XZemViewBox2>()!;
            box.showCount = true;
            box.SetItem(id, material.GetInt(id));
        });
        xButton("btn").SetListener(_ =>
        {
            // The answer is read before the box closes, and the callback runs after that.
            var answer = JsonTree.Create("checkbox_value", xWidget<Toggle>("checkbox_bg").Value);
            CloseUI();
            cb?.Invoke(answer);
        });
    }
}
