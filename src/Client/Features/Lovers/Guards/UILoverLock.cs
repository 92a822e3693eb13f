/*
 * Pages through the lovers from GetAllGirlsIdSort(2), beginning with the one handed to Show.
 * OnShow takes the list and the place in it, the two arrows move that place through Step, and
 * ChangeLover redraws the window for it, including what the find button opens.
 */
namespace Crownmere;

/// <summary>A lover who is still to be won: who she is, and the way to her.</summary>
public sealed class UILoverLock : XUI
{
    string LoverId = "";
    List<string> loverIdList = [];
    int curIndex;

    public static void Show(string id) => UIMgr.instance.ShowUI("LoverLockUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        xButton("leftBtn").SetListener(_ => Step(-1));
        xButton("rightBtn").SetListener(_ => Step(1));
    }

    public override void OnShow(XEvent e)
    {
        loverIdList = Lovers.GetAllGirlsIdSort(2);
        // IndexOf gives -1 for an id that isn't listed; the first lover is shown then.
        curIndex = Math.Max(0, loverIdList.IndexOf(e.ps.GetString("id")));
        ChangeLover();
    }

    public void ChangeLover()
    {
        if (loverIdList.ElementAtOrDefault(curIndex) is not { } id)
            return;
        var row = LoverController.GetRow(LoverId = id);
        xLabel("title").SetText(Lovers.NameOf(id));
        xLabel("desc").SetTextKey(row.GetString("desc_bg"));
        xLabel("way").SetText(LoverCard.WayTo(id, row));
        xSubObject("needs").LayRow();
        xWidget<LoverStage>("stage").Show("model_" + id);
        // The first match wins: with vip_lv 3 and a payment_id, the button leads to VIP, not to
        // the pack.
        var (text, open) = row switch
        {
            _ when row.GetInt("vip_lv") is >= 1 and var level => ($"{Localization.Get("word_VIP")} {level}", UIVIP.Show),
            _ when row.GetInt("payment_id") >= 1 || row.GetBool("favorability_show") =>
                (Localization.Get("lover_exchange"), () => UILoveBuy.Show(LoverId)),
            _ => (Localization.Get("Maincity_499"), (Action)UISearchLover.Show),
        };
        xSubObject("findBtn").SetListener(_ =>
        {
            open();
            CloseUI();
        });
        xLabel("findBtn/Label").SetText(text);
    }

    void Step(int by)
    {
        if (loverIdList.Count == 0)
            return;
        // Adding the count keeps the remainder from going negative: of 5, from 0 by -1 gives 4,
        // and from 4 by 1 gives 0.
        curIndex = (curIndex + by + loverIdList.Count) % loverIdList.Count;
        ChangeLover();
    }
}
