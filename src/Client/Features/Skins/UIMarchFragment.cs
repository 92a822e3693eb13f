/*
 * Shows one skin with the items that bring it, and lets the player make such an item from its
 * pieces. Show puts the kind, the skin and a callback into the view data, from which everything
 * else reads them. Refresh fills the list through ShowItem, whose button leads to Make, and Make
 * offers to put the new skin on at once. A change in the bag draws it all again.
 */
namespace Crownmere;

/// <summary>The items that bring a skin, for days or for good, with the pieces from which each is made.</summary>
public sealed class UIMarchFragment : XUI
{
    public UIMarchFragment() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// A value of another type counts as none.
    /// </summary>
    enItemType Kind => viewData!["itemType"] is enItemType type ? type : enItemType.none;

    /// <summary>
    /// Null when the caller gave no callback.
    /// </summary>
    Action? CancelMap => viewData!["cancelMapCb"] as Action;

    /// <param name="cate_id">The skin.</param>
    /// <param name="cancelMapCb">Told when the player lets the map show what he wears.</param>
    public static void Show(enItemType itemType, string cate_id, Action? cancelMapCb = null) => UIMgr.instance.ShowUI("MarchFragmentUI",
        JsonTree.Create("itemType", itemType, "cate_id", cate_id, "cancelMapCb", cancelMapCb));

    /// <summary>
    /// Runs before any particular skin is known to the listeners: they read the view data when
    /// pressed, so they fit whatever skin is shown then.
    /// </summary>
    public override void OnStart()
    {
        RefreshOn("bagView.item_list");
        xButton("look").SetListener(_ => MarchSkinController.AskFirst("Marsch_stuckdesc2", () =>
        {
            // Kind and skin are read before the window closes, as they are needed after it.
            var (kind, skin) = (Kind, viewData!.GetString("cate_id"));
            CloseUI();
            if (!UIMgr.instance.IsUIActive("MarchSkinUI"))
                UIMarchSkin.Show(kind, skin);
        }));
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    protected override void Refresh()
    {
        var skin = viewData!.GetString("cate_id");
        // A skin whose id isn't a number asks for the icon of 0.
        xWidget<Sprite>("picture").SetSpriteName(MarchSkinController.GetSkinIcon(Kind, int.TryParse(skin, out var number) ? number : 0));
        xLabel("skinName").SetText(MarchSkinController.GetMarchSkinName(Kind, skin));
        // Only items with at least one piece are listed. ShowItem counts on that, as it takes the
        // pieces without a check and reads the first of them.
        xWidget<XList>("list").Fill(MarchSkinController.GetSkinCfg(Kind, skin)
            .Where(static item => item.Row.GetSubJsonTree("exchange") is { Count: > 0 }), ShowItem);
    }

    void ShowItem(GameObject row, (string Item, JsonTree Row) item)
    {
        var (pieces, owned) = (item.Row.GetSubJsonTree("exchange")!, Bag.GetItemCount(item.Item));
        row.Name = item.Item;
        row.GetWidget<XZemViewBox>("vb").SetItem(item.Item, 1);
        row.GetWidget<Label>("name").SetText(GetItemName(item));
        row.GetWidget<Label>("owned").SetText($"{Localization.Get("castle_have")}: {(owned > 0 ? Tints.Better : "")}{owned}");
        row.GetWidget<XList>("pieces").Fill(pieces.GetKeysArray(), (cell, id) =>
        {
            // A piece is grey while the player has fewer than needed: 4 of 10 is grey, 10 of 10
            // isn't.
            var (has, need) = (Bag.GetItemCount(id), pieces.GetInt(id));
            cell.GetWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(id));
            cell.GetWidget<Sprite>("icon").SetGrey(has < need);
            cell.GetWidget<Label>("num").SetText(XUtil.OutOf(has, need, Tints.Worse, Tints.Better));
        });
        // A skin that is the player's for good, be it in his bag, can't be put on a second time.
        var isNeeded = Bag.CheckLimitItemUnlock(item.Item) && !Skins.ActivatedPerpetualSkin(Kind, item.Item);
        // Having the pieces isn't enough, for an item that is no longer needed can't be made
        // either.
        var canMake = isNeeded && Bag.HasAll(pieces);
        row.GetElement("make").SetPossible(canMake);
        // The listener is set in every case, since it also answers when nothing can be made: it
        // says that the skin is his already, or offers pieces to buy.
        row.GetElement("make").SetListener(_ =>
        {
            if (!isNeeded)
                UIMgr.instance.ShowMessage("skin_is_yours");
            else if (canMake)
                MarchSkinController.AskFirst(Kind == enItemType.CastleSkin ? "schloss_effekt6" : "Marsch_effekte4",
                    () => Make(item), GetItemName(item));
            else
                UIBuyItem.Show(pieces.GetKeys()[0], pieces.GetInt(pieces.GetKeys()[0]));
        });
    }

    /// <summary>
    /// A time limit of 0 means for good, and only then is that added to the name.
    /// </summary>
    static string GetItemName((string Item, JsonTree Row) item) =>
        ZemItemController.GetItemName(item.Item) + (item.Row.GetInt("time_limit") == 0 ? $" ({Localization.Get("Marsch_ewig")})" : "");

    /// <summary>What is made can be put on at once. Armies that are out are a reason to think twice.</summary>
    void Make((string Item, JsonTree Row) item) => MarchSkinController.ComposeMarchSkin(Kind, item.Item, 1, WhileOpen(_ =>
    {
        // Taken once, before the question, so that the answer acts on the skin that was made. Only
        // kinds other than army skins ask, and only while a march is out; the fourth argument is
        // false after that question and true without it.
        var (kind, then) = (Kind, CancelMap);
        if (kind != enItemType.MarchSkin && WorldMap.marchQueueList.Count > 0)
            MarchSkinController.AskFirst("effektMarchDesc1", () => Bag.UseMarchSkinItemBox(kind, item.Item, null, false, then));
        else
            Bag.UseMarchSkinItemBox(kind, item.Item, null, true, then);
    }));
}
