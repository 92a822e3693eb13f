/*
 * Shows the alliance's stock and the log of what was spent from it. Show requests the view and
 * opens the window with the reply; ShowStock then fills both lists, and runs again with a fresh
 * reply whenever the renewal registered in OnStart fires. Goods come as keys of a tree, with
 * amounts beneath them, and are turned into item ids for names and icons.
 */
namespace Crownmere;

/// <summary>What the alliance has in store, what its land yields, and who has spent what.</summary>
public sealed class UIUnionWarehouse : XUI
{
    /// <summary>
    /// These are the type numbers of log entries. They decide in Describe which table the entry's
    /// id belongs to, so they must agree with the data.
    /// </summary>
    const int ResearchUse = 1, BuildingUse = 2, ItemUse = 3;
    const string Points = "Score";

    public UIUnionWarehouse() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Alliance.ReqUnionWarehouseView(static stock => UIMgr.instance.ShowUI("UnionWarehouseUI", stock));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ =>
            UIRule.Show(-1, Localization.Get("desc_warehouse_clan"), "word_ruleDescription"));
        RenewOn(() => Alliance.ReqUnionWarehouseView(WhileOpen(ShowStock)), AlliesDeeds);
    }

    public override void OnShow(XEvent e)
    {
        ShowStock(e.ps);
    }

    void ShowStock(JsonTree view)
    {
        // A reply without stock empties the list instead of failing.
        var stock = view.GetSubJsonTree("warehouseView") ?? new();
        xWidget<XList>("UnionResList").Fill(stock.GetKeys(), (row, good) =>
            ShowGood(row, good, stock.GetSubJsonTree(good) ?? new()));
        // The newest use comes first, whatever the order of the reply.
        xWidget<XList>("UsingDetailList").Fill(
            view.GetSubJsonTreeList("warehouseLog").OrderByDescending(static entry => entry.GetInt64("useTime")), ShowUse);
    }

    static void ShowGood(GameObject row, string good, JsonTree amount)
    {
        var id = WorldController.GetUnionResId(good);
        var owned = Text(amount.GetInt64("curCap"));
        // Points have neither a limit nor a yield here, so their row shows the bare amount and
        // "--" where goods show amount/cap and speed.
        var isPoints = good == Points;
        row.GetWidget<Sprite>("Icon").SetSpriteName(ZemItemController.GetItemIcon(id));
        row.GetWidget<Label>("Name").SetText(ZemItemController.GetItemName(id));
        row.GetWidget<Label>("Capacity").SetText(isPoints ? owned : $"{owned}/{Text(amount.GetInt64("cap"))}");
        row.GetWidget<Label>("Yield").SetText(isPoints ? "--" : ZemUnionController.GetYieldSpeed(amount.GetFloat("speed")));
    }

    static void ShowUse(GameObject row, JsonTree entry)
    {
        row.GetWidget<XLordHeadIcon>("HeadIcon").SetHead2(entry.GetString("head"), "", 0, "", "");
        row.GetWidget<Label>("Time").SetText(ZemUnionController.GetTimeStr(entry.GetInt("useTime")));
        row.GetWidget<Label>("Des").SetText(Describe(entry));
        var spent = entry.GetSubJsonTree("useList") ?? new();
        // One cell for each good spent: {UR: 4000, UW: 4000} gives two. Without a useList the
        // inner list stays empty.
        row.GetWidget<XList>("List").Fill(spent.GetKeys(), (cell, good) =>
        {
            cell.GetWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(WorldController.GetUnionResId(good)));
            cell.GetWidget<Label>("Label").SetText(XUtil.ToFormatString(spent.GetInt64(good), 1));
        });
    }

    static string Describe(JsonTree entry)
    {
        // The name is chosen by a player and goes into a label that understands markup, so it is
        // escaped first.
        var (name, id) = (Markup.Escape(entry.GetString("userName")), entry.GetString("id"));
        switch (entry.GetInt("type"))
        {
            case ResearchUse:
                return Localization.Get("msg_recherche_tech", name, Localization.Get("technology_name_" + id));
            case BuildingUse:
                // For a building that the table doesn't know, the empty row keeps the entry
                // readable, with the player's name still shown.
                var row = ConfigManager.GetConfig("union_build", id) ?? new();
                // Crystal is what flags of the ancient realm are made of.
                var isExpedition = row.GetInt("map_type") == (int)MAP_TP.GUILD_FLAG && entry.GetInt64("useList.U_CRYSTAL") > 0;
                return Localization.Get("clanBuild_tips_14", name,
                    Localization.Get(isExpedition ? "flag_expedition" : row.GetString("id_key")));
            case ItemUse:
                // The bought item's id is itself the key of its number, so {SPDA2: 3} gives the id
                // SPDA2 and then the count 3. An item missing from the table leaves its name
                // empty.
                var bought = entry.GetSubJsonTree("buyList") ?? new();
                var item = JsonTreeEx.GetId(bought) ?? "";
                return Localization.Get("msg_buy_objet", name,
                    ConfigManager.GetConfig("item", item) is { } known ? ZemItemController.GetItemName(known) : "",
                    bought.GetInt64(item).ToString());
            // An unknown type loses only its sentence; the row still shows head, time and goods.
            default:
                return "";
        }
    }

    static string Text(long amount) => Amount.Text(amount);
}
