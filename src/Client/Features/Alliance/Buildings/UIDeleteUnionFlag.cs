/*
 * Joins the states of the ticked boxes under "ContainerFlag" into a list of numbers and, once the
 * player confirms, hands it to RemoveUnionFlag, whose callback closes the window and fires the
 * event on which UIUnionBuilding loads its buildings again.
 */
namespace Crownmere;

/// <summary>Takes down many flags of the alliance at once, by the states that they are in.</summary>
public sealed class UIDeleteUnionFlag : XUI
{
    public UIDeleteUnionFlag() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    IEnumerable<GameObject> Boxes => xSubObject("ContainerFlag").Children;

    public static void Show() => UIMgr.instance.ShowUI("DeleteUnionFlagUI");

    public override void OnStart() => xButton("btnDelete").SetListener(_ => Delete());

    public override void OnShow(XEvent e)
    {
        foreach (var box in Boxes)
            box.GetComponent<Toggle>()!.Value = false;
    }

    void Delete()
    {
        // Each box must bear the name of a FlagState member, since Enum.Parse throws on an unknown
        // one. With no box ticked the result is "", which leads to the hint below.
        var states = string.Join(',', Boxes.Where(static box => box.GetComponent<Toggle>()!.Value).Select(static box =>
            (int)Enum.Parse<FlagState>(box.Name)));
        if (states == "")
            UIMgr.instance.ShowMessage("word_sel_delete_flag");
        else
            UIMgr.instance.ShowOKCancelMessageBox("word_delete_flag_desc1", () => ZemUnionController.RemoveUnionFlag(states,
                WhileOpen(_ =>
            {
                UIMgr.instance.ShowMessage("word_delete_flag_desc2");
                CloseUI();
                UIMgr.instance.eventService.FireEvent(CommonEventName.Update_Union_Building_Event);
            })));
    }
}
