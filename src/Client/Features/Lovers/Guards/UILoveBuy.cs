namespace Crownmere;

/// <summary>The ways to a lover who doesn't come by herself: her tokens, and her pack.</summary>
public sealed class UILoveBuy : XUI
{
    string id = "";

    public UILoveBuy() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string id) => UIMgr.instance.ShowUI("LoveBuyUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        base.OnStart();
        xButton("yulanBtn").LeadTo(Features.CheckFeatureIsUnlock("GIRL_PREVIEW") ? () => UILoverPreview.Show(id, null) : null);
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        id = e.ps.GetString("id");
        Refresh();
    }

    protected override void Refresh()
    {
        var row = LoverController.GetRow(id);
        xWidget<Sprite>("npcIcon").SetSpriteName("bust_" + Lovers.FigureOf(id));
        xLabel("npcName").SetText(Lovers.NameOf(id));
        xLabel("npcDesc").SetTextKey(Lovers.KeyFor(id, row.GetString("desc_bg")));
        var (token, need) = (row.GetString("h_favorability"), row.GetInt("need_favorability"));
        xSubObject("tokens").SetActive(row.GetBool("favorability_show"));
        if (!row.GetBool("favorability_show"))
            return;
        var owned = Bag.GetItemCount(token);
        xWidget<XZemViewBox>("vb").SetItem(token, 0);
        xWidget<Slider>("ProgressBar").Value = need > 0 ? Math.Min(1, owned / (float)need) : 1;
        xLabel("ProgressBar/Label").SetText($"{owned}/{need}");
        xSubObject("Btn").SetPossible(owned >= need);
        xButton("Btn").SetListener(_ =>
        {
            if (Bag.GetItemCount(token) < need)
                UIMgr.instance.ShowMessage("crushNo");
            else
                LoverController.AddGirlDebris(id, WhileOpen(_ =>
                {
                    CloseUI();
                    UILover.Show();
                }));
        });
    }
}
