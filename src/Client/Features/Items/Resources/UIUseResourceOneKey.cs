/*
 * Plans packs for each resource that is still short and shows them with the totals they lead to.
 * Refresh rebuilds the plan through Plan, which leaves the choice to SupplyPlan, and Use sends the
 * plan that was built last.
 */
namespace Crownmere;

/// <summary>Shows which packs of the bag would bring all that a price asks for, and uses them in one go.</summary>
public sealed class UIUseResourceOneKey : XUI
{
    /// <summary>
    /// Pack ids with the number to use, for all short resources together.
    /// </summary>
    JsonTree m_plan = new();

    public UIUseResourceOneKey() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="list_need_res">Resources ("itemId") and their amounts ("need_num").</param>
    public static void ShowResMultipleType(List<JsonTree> list_need_res) =>
        UIMgr.instance.ShowUI("UseResourceOneKeyUI", JsonTree.Create("list_need_res", list_need_res));

    public override void OnStart()
    {
        xButton("btn_cancle").SetListener(_ => CloseUI()); // sic
        xButton("btn_ok").SetListener(_ => Use());
        RefreshOn("user_info.score", "bagView.item_list", "wall_data.wall_info");
    }

    /// <summary>Goods that have come meanwhile need no packs.</summary>
    protected override void Refresh()
    {
        // Plan only adds entries, so old ones would stay without a new tree.
        m_plan = new();
        var missing = viewData!.GetSubJsonTreeList("list_need_res").FindAll(UIUseResourceItems.IsShort);
        // ConvertAll runs at once and fills m_plan on the way; the list of packs below depends on
        // that.
        var results = missing.ConvertAll(need => (Need: need, Total: Plan(need.GetString("itemId"), need.GetInt64("need_num"))));

        xWidget<XList>("xlist").Fill(m_plan.GetKeys(), (box, id) => box.GetComponent<XZemViewBox>()!.SetItem(id, m_plan.GetInt64(id)));
        xWidget<XList>("ContainerRes").Fill(results, static (row, result) =>
        {
            var needed = result.Need.GetInt64("need_num");
            row.GetWidget<Sprite>("icon").SetSpriteName(ZemCityController.ResNameToResIcon(result.Need.GetString("itemId")));
            var total = Amount.Text(result.Total);
            var color = result.Total < needed ? Tints.Worse : Tints.Better;
            row.GetWidget<Label>("value").SetText($"{color}{total}[-] / {Amount.Text(needed)}");
        });
        xSubObject("ContainerTip").SetActive(results.Exists(static result => result.Total < result.Need.GetInt64("need_num")));
    }

    /// <summary>Adds the packs for one resource; gives what there will be then.</summary>
    long Plan(string res, long needed)
    {
        var owned = UIUseResourceItems.Owned(res);
        var packs = Bag.GetBagItemIdsByType(ZemItemController.ResName_Type(res)).ConvertAll(id =>
            (Id: id, Holds: ZemItemController.GetItemCfg(id)!.GetInt64($"effect.{res}"), Owned: Bag.GetItemCount64(id)));
        // SupplyPlan divides by what a pack holds, so a 0 must not reach it.
        packs.RemoveAll(static pack => pack.Holds < 1);
        // SupplyPlan wants the largest packs first, so this relies on the bag listing them from
        // small to large.
        packs.Reverse();
        // With 2000 owned, 8000 needed and packs of 5000 (two) and 1000 (three), the gap is 6000.
        // Two large packs would waste 4000, so the plan is one of each, and the total comes to
        // 8000.
        foreach (var (id, count) in SupplyPlan.For(needed - owned, packs))
        {
            m_plan[id] = count;
            owned += count * packs.Find(pack => pack.Id == id).Holds;
        }
        // Stays below the need when all packs together don't suffice, which turns the row's colour
        // and shows the tip.
        return owned;
    }

    /// <summary>
    /// The dialog closes only when the bag calls back.
    /// </summary>
    void Use()
    {
        if (m_plan.IsEmpty())
            UIMgr.instance.ShowMessage("event_item_fail");
        else
            Bag.UseMultisItems(m_plan.ToString(), _ => CloseUI());
    }
}
