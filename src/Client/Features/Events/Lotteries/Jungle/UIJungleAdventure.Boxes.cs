/*
 * Draws the tab of boxes and lets the player open or fuse them. UpdateBox fills the list from the
 * table "jungle_lottery", and ShowBox sets up a cell with the number owned at that time. Both
 * buttons go through Choose, which asks for a number, and Confirm; the replies lead back to
 * UpdateBox, so that the boxes are counted anew.
 */
namespace Crownmere;

/// <remarks>The boxes that parties have brought.</remarks>
public sealed partial class UIJungleAdventure
{
    void UpdateBox()
    {
        var boxes = ConfigManager.GetTable("jungle_lottery");
        xWidget<XList>("Boxes").Fill(boxes.GetKeys(), (cell, id) =>
        {
            if (ZemItemController.GetItemCfg(id) is { Count: > 0 } item)
                ShowBox(cell, id, item, boxes);
        });
    }

    void ShowBox(GameObject cell, string id, JsonTree item, JsonTree boxes)
    {
        var (row, owned) = (boxes.GetSubJsonTree(id)!, (int)Bag.GetItemCount(id));
        var needed = row.GetInt("num");
        // A num below 1 rules fusing out, which also keeps the division below from dividing by
        // zero.
        var canFuse = needed >= 1 && row.GetSubJsonTree("exchange") is { Count: > 0 };
        cell.GetWidget<Label>("Name").SetText(Localization.Get(item.GetString("name")));
        cell.GetWidget<Label>("Description").SetText(GetDes(row.GetDouble("explore_odds"), id, boxes));
        cell.GetWidget<Label>("Owned").SetText(Localization.Get("Maincity_120", owned));
        cell.GetWidget<Sprite>("Icon").SetSpriteName("baoxiang_" + id);
        XListEx.UpdateReward(cell.GetWidget<XList>("Contents"), row.GetSubJsonTree("reward"));

        var (open, fuse) = (cell.GetElement("Open"), cell.GetElement("Fuse"));
        fuse.SetActive(canFuse);
        open.SetPossible(owned >= 1);
        open.SetListener(_ => Choose(id, owned, "", "word_useItems", count => Bag.Openbag(count, id, WhileOpen(_ => UpdateBox()).Invoke)));
        fuse.SetPossible(owned >= needed);
        // The number counts fusions, not boxes: with 7 owned and 3 needed for each, 7 / 3 allows
        // 2, and one box is left over.
        fuse.SetListener(_ => Choose(id, canFuse ? owned / needed : 0,
            Localization.Get("wold_fusionTruhe_rule", needed, ZemItemController.GetItemName(item, true)), "wold_fusionTruhe",
            count => ActivityController.JungleExchange(id, count, WhileOpen(_ => UpdateBox()))));
    }

    /// <summary>Asks how many boxes to use, if there are any.</summary>
    static void Choose(string id, int most, string text, string title, Action<int> go)
    {
        if (most < 1)
            UIMgr.instance.ShowMessage("no_enough_item");
        else
            UIUseItems.ShowUI(id, most, 1, false, chosen => Confirm(chosen, go), title, "word_number", itemDesc: text);
    }

    /// <summary>Where a box comes from.</summary>
    static string GetDes(double explore_odds, string itemId, JsonTree jungle_lottery)
    {
        // The rows searched are those of the boxes that are fused: a box can be made if the
        // exchange of some row gives it a value above 0.
        var isMade = jungle_lottery.Values.OfType<JsonTree>().Any(row => row.GetInt("exchange." + itemId) > 0);
        return (explore_odds > 0, isMade) switch
        {
            (true, true) => Localization.Get("JungleAvCanGet1"),
            (true, false) => Localization.Get("JungleAvCanGet"),
            (false, true) => Localization.Get("JungleAvCanGet2"),
            _ => "",
        };
    }
}
