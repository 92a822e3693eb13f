/*
 * Lists the hallows of the config table and joins to each its holder from the server's
 * "rank_list", which viewData keeps. Show asks the server first and opens the screen with the
 * answer, so the list is there before OnShow draws. Later deeds of others make RenewOn's callback
 * ask again. Clicks on rows change m_selected and redraw, and a click on the place leads to the
 * map through GoThere.
 */
namespace Crownmere;

/// <summary>All hallows of the world, who holds them and where he lives.</summary>
public sealed class UIHallowRank : XUI
{
    string m_selected = "";

    public UIHallowRank() => m_modal = MODAL_TYPE.MODAL;

    public static void Show() => HallowController.requestHallowRank(static holders =>
        UIMgr.instance.ShowUI("HallowsRankUI", JsonTree.Create("rank_list", holders)));

    public override void OnStart()
    {
        xButton("DetailBtn").SetListener(static _ => HallowTexts.ShowRules());
        xSubObject("label_pos").SetListener(_ => GoThere());
        // Others win hallows and move their cities while he looks.
        RenewOn(() => HallowController.requestHallowRank(WhileOpen(holders =>
        {
            // Only the list is exchanged; m_selected stays, so the player keeps his place while
            // the data changes.
            viewData!["rank_list"] = holders;
            Refresh();
        })), FarDeeds, OthersDeeds);
    }

    public override void OnShow(XEvent e)
    {
        // The one with the lowest number, as getHallowIdsList sorts them; "" when the table is
        // empty.
        m_selected = HallowController.getHallowIdsList().FirstOrDefault("");
        Refresh();
    }

    /// <summary>Who holds a hallow; nothing when nobody does.</summary>
    JsonTree HolderOf(string id) =>
        viewData!.GetSubJsonTreeList("rank_list.list").Find(holder => holder.GetString("id") == id) ?? JsonTree.Empty;

    protected override void Refresh()
    {
        xWidget<XList>("rows").Fill(HallowController.getHallowIdsList(), ShowRow);
        // HolderOf gives an empty tree, not null, for a hallow that nobody holds, so the fields
        // below can be read without a test.
        var (holder, name) = (HolderOf(m_selected), ZemItemController.GetItemName(m_selected));
        xWidget<Sprite>("cur_hallow").SetSpriteName(m_selected);
        xLabel("label_name").SetText(name);
        xLabel("label_buff").SetText(HallowTexts.EffectOf(m_selected));
        xLabel("label_pos").SetText(holder.IsEmpty() ? ""
            : $"[u]{Localization.Get("Maincity_147", holder.GetInt("pos.k"), holder.GetInt("pos.x"), holder.GetInt("pos.y"))}[-]");
        // The player's own hallow comes first, because he is a holder too and would otherwise get
        // "Super_hallow_tips7". Without a holder, "Hallow_getway" appears only if the hallow is
        // missing from "unowned_list".
        xLabel("label_des").SetText(Localization.Get(holder.GetString("owner") == Lord.uidk ? ""
            : !holder.IsEmpty() ? "Super_hallow_tips7"
            : viewData!.GetStringList("rank_list.unowned_list").Contains(m_selected) ? "" : "Hallow_getway"));
    }

    void ShowRow(GameObject row, string id)
    {
        var holder = HolderOf(id);
        // Passes false because the choice is marked by the row's "selectedBg", not on the icon.
        HallowTexts.ShowIcon(row.GetElement("hallow_item"), id, false);
        row.GetElement("selectedBg").SetActive(id == m_selected);
        row.GetWidget<Label>("label_key").SetText(ZemItemController.GetItemName(id));
        row.GetWidget<Label>("label_ownner").SetText(OwnerOf(holder)); // sic
        HallowTexts.Count(row.GetElement("safe"), holder.GetInt("p_t"), Refresh);
        row.SetListener(_ =>
        {
            m_selected = id;
            Refresh();
        });
    }

    /// <summary>While the player's kingdom fights others, their lords keep their names to themselves.</summary>
    static string OwnerOf(JsonTree holder)
    {
        // The name is hidden only when three things hold: home is above 0, its war is on, and the
        // holder's city stands in another kingdom. With home 12 at war, a holder in 15 shows as
        // "owner_out", one in 12 by tag and name.
        var home = CrossWarController.GetPreKid();
        return holder.IsEmpty() ? Localization.Get("Maincity_384")
            : home > 0 && Servers.CheckIsCrossWarTime(home) && holder.GetInt("pos.k") != home ? Localization.Get("owner_out")
            : XPlayerName.WithTag(holder.GetString("g_n"), holder.GetString("u_n"));
    }

    void GoThere()
    {
        var place = HolderOf(m_selected);
        // The label can be clicked even when its text is empty, so a hallow without a holder must
        // stop here, before any screen closes.
        if (place.IsEmpty())
            return;
        CloseUI();
        foreach (var screen in (ReadOnlySpan<string>)["OtherUI", "HallowsUI", "LordInfoUI"])
            UIMgr.instance.CloseUI(screen);
        UIWorldMap.ShowAndMove(place.GetInt("pos.x"), place.GetInt("pos.y"), k: place.GetInt("pos.k"));
    }
}
