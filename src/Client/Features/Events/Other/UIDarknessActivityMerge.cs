/*
 * Lets the player pick how many of an item to compose, shows the ingredients for that number and
 * sends the request. Show passes the item id, OnShow stores it and sets up the number bar with
 * Refresh as its callback, and a change in the bag redraws as well. Recipes and the reckoning of
 * what can be made come from UIDarknessActivity.
 */
namespace Crownmere;

/// <summary>Makes some of an item out of others.</summary>
public sealed class UIDarknessActivityMerge : XUI
{
    /// <summary>
    /// Limits the bar whatever the bag holds, so Compose has to check the ingredients itself.
    /// </summary>
    const int Most = 99;

    string mItemid = "";

    public UIDarknessActivityMerge() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    JsonTree Needs => UIDarknessActivity.Recipes.GetTree(mItemid);

    public static void Show(string itemid) => UIMgr.instance.ShowUI("DarknessActivityMergeUI", JsonTree.Create("itemid", itemid));

    public override void OnStart()
    {
        xButton("btn_merge").SetListener(_ => Compose());
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        // Comes before the bar is set up, because Refresh looks up the recipe by this id.
        mItemid = e.ps.GetString("itemid");
        Number.SetNum(Most, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, Refresh);
        Number.SetNum();
        Refresh();
    }

    bool IsEnoughForItem() => UIDarknessActivity.Composable(Needs, static item => Bag.GetItemCount(item)) >= Number.curNum;

    protected override void Refresh()
    {
        xWidget<XZemViewBox>("item3").SetItem(mItemid, Bag.GetItemCount(mItemid));
        xLabel("item_name3").SetText(ZemItemController.GetItemName(mItemid));
        UIDarknessActivity.ShowNeeds(gameObject, Needs, Number.curNum);
    }

    void Compose()
    {
        if (!IsEnoughForItem())
            UIMgr.instance.ShowMessage("bk_tips4");
        else
            Activities.RequestCompose(mItemid, Number.curNum, null);
    }
}
