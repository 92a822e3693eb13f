namespace Crownmere;

/// <summary>What the mineral tycoon's men can find, and how many carts of each kind are left for today.</summary>
public sealed class UIMineralTycoonReward : XUI
{
    public UIMineralTycoonReward() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="get_limit">How many carts of each kind were found today.</param>
    public static void Show(JsonTree? get_limit) => UIMgr.instance.ShowUI("MineralTycoonRewardUI", get_limit ?? new());

    public override void OnShow(XEvent e)
    {
        var kinds = ConfigManager.GetTable("mineral_tycoon").GetKeys()
            .ToLookup(static id => UIMineralTycoon.ItemOf(id)?.GetInt("type") == (int)enItemType.Minecart);
        xWidget<XList>("ItemList").Fill(kinds[false].Select(UIMineralTycoon.Row), static (cell, row) =>
            cell.FindComponent<XZemViewBox>()!.SetItem(row.GetString("item"), row.GetInt("num")));
        xWidget<XList>("MinecartList").Fill(kinds[true], (cell, id) =>
        {
            var row = UIMineralTycoon.Row(id);
            cell.GetWidget<Sprite>("Icon").SetSpriteName(ZemItemController.GetItemIcon(row.GetString("item")));
            cell.GetWidget<Label>("Num").SetText(Localization.Get("minerCarTodayLeft", row.GetInt("get_limit") - e.ps.GetInt(id)));
            cell.GetWidget<XList>("List").Fill(
                UIMineralTycoon.Loads(id).SelectMany(static thing => JsonTree.ToID_CountArray(thing).Take(1)),
                static (box, one) => box.FindComponent<XZemViewBox>()!.SetItem(one.id, one.count));
        });
    }
}
