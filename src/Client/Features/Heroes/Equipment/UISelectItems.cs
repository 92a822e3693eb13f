namespace Crownmere;

/// <summary>How many of a pile a piece of gear is to learn from.</summary>
public sealed class UISelectItems : XUI
{
    public UISelectItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <param name="data">
    /// The item ("itemId"), how many there are ("itemMaxNums"), what each teaches ("TotalExp") and who wants to know ("cb"). The number
    /// begins with "itemSelectNums" and comes back there.
    /// </param>
    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("SelectItemsUI", data);

    public override void OnStart()
    {
        xButton("use").SetListener(_ =>
        {
            viewData!["itemSelectNums"] = Number.curNum;
            CloseUI();
            viewData.GetUIEventCallback("cb")?.Invoke(viewData);
        });
    }

    public override void OnShow(XEvent e)
    {
        var (id, each) = (e.ps.GetString("itemId"), e.ps.GetInt("TotalExp"));
        xWidget<XZemViewBox>("vb").SetItem(id, e.ps.GetInt("itemMaxNums"));
        xLabel("itemName").SetText(ZemItemController.GetItemName(id));
        Number.SetNum(e.ps.GetInt("itemMaxNums"), XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum,
            () => xLabel("num").SetInt(Number.curNum * each));
        Number.SetNum(e.ps.GetInt("itemSelectNums"));
    }
}
