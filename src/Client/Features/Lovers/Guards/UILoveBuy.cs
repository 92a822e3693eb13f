/*
 * Offers up to two ways to win a lover, a pack and an exchange of tokens, as her configuration row
 * allows. Show passes her id, OnShow stores it, and Refresh fills the window from it, again when
 * the bag's items change. Exchange sends the request for tokens, while OnPayNotice answers a
 * purchase; both can end in GoToHer, which swaps this window for the list of lovers.
 */
namespace Crownmere;

/// <summary>The ways to a lover who doesn't come by herself: her tokens, and her pack.</summary>
public sealed class UILoveBuy : XUI
{
    /// <summary>What each way takes of the window, with the room below it.</summary>
    const int PackHeight = 124, TokensHeight = 190;

    string id = "";

    public UILoveBuy() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string id) => UIMgr.instance.ShowUI("LoveBuyUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        // Reads id at the press, so it follows what OnShow stored last.
        xButton("yulanBtn").LeadTo(Features.CheckFeatureIsUnlock("GIRL_PREVIEW") ? () => UILoverPreview.Show(id, null) : null);
        xButton("Btn").SetListener(_ => Exchange());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        id = e.ps.GetString("id");
        Refresh();
    }

    protected override void Refresh()
    {
        var row = LoverController.GetRow(id);
        xWidget<Sprite>("npcIcon").SetSpriteName("bust_" + Lovers.FigureOf(id));
        xLabel("npcName").SetText(Lovers.NameOf(id));
        xLabel("npcDesc").SetTextKey(Lovers.KeyFor(id, row.GetString("desc_bg")));
        var (pack, hasTokens) = (row.GetString("payment_id"), row.GetBool("favorability_show"));
        var hasPack = ConfigManager.GetConfig("payment_pc_h5", pack) is { Count: > 0 };
        xSubObject("pack").SetActive(hasPack);
        if (hasPack)
            xSubObject("pack").GetComponent<PackOffer>()!.Show(pack);
        xSubObject("tokens").SetActive(hasTokens);
        if (hasTokens)
            ShowTokens(row.GetString("h_favorability"), row.GetInt("need_favorability"));
        // Both ways together take 124 + 190 = 314, tokens alone 190.
        topFrame!.FitTo(xWidget<Widget>("ways"), (hasPack ? PackHeight : 0) + (hasTokens ? TokensHeight : 0));
    }

    void ShowTokens(string token, int need)
    {
        var owned = Bag.GetItemCount(token);
        xWidget<XZemViewBox>("vb").SetItem(token, 0);
        // The cast keeps the fraction: 30 of 40 gives 0.75, and 50 of 40 stops at 1. A need of 0
        // gives a full bar without dividing.
        xWidget<Slider>("ProgressBar").Value = need > 0 ? Math.Min(1, owned / (float)need) : 1;
        xLabel("ProgressBar/Label").SetText(XUtil.OutOf(owned, need));
        xSubObject("Btn").SetPossible(owned >= need);
    }

    void Exchange()
    {
        // Counts the tokens anew at the press instead of relying on the button's look.
        var row = LoverController.GetRow(id);
        if (Bag.GetItemCount(row.GetString("h_favorability")) < row.GetInt("need_favorability"))
            UIMgr.instance.ShowMessage("crushNo");
        else
            LoverController.AddGirlDebris(id, WhileOpen(_ => GoToHer()));
    }

    void GoToHer()
    {
        CloseUI();
        UILover.Show();
    }

    /// <summary>Her pack may be bought from the window with its contents, too.</summary>
    void OnPayNotice(XEvent e)
    {
        // Goes by the bought pack's type; an id without a row gives null, which doesn't match.
        if (ConfigManager.GetConfig("payment_pc_h5", e.ps.GetString("data.info.id"))?.GetString("type") == "girl")
            GoToHer();
        UIMgr.instance.CloseUI("ShowStoredValueItemsUI");
    }
}
