namespace Crownmere;

/// <summary>An essence in the alchemist's workshop: begin with it, or throw it away.</summary>
public sealed class UIAlchemyDetail : XUI
{
    public UIAlchemyDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    int pos_id => viewData!.GetInt("pos_id");

    static bool IsBusy => City.GetOnChangeAlchemyData() is not null;

    public static void Show(int pos_id, JsonTree data) =>
        UIMgr.instance.ShowUI("AlchemyDetailUI", JsonTree.Create("pos_id", pos_id, "data", data));

    public override void OnStart()
    {
        xButton("del").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("alchemy_4", xLabel("title").Text), ThrowAway));
    }

    public override void OnShow(XEvent e)
    {
        var slot = e.ps.GetSubJsonTree("data")!;
        var (essence, left) = (slot.GetString("id"), slot.GetInt("end_time") - Now);
        xWidget<XZemViewBox>("vb").SetItem(essence, 1);
        xLabel("what").SetText(ZemItemController.GetItemDes(ZemItemController.GetItemCfg(essence)));
        xLabel("title").SetText(Localization.Get("queue_info_7", ConfigManager.GetRow("tolvar_lair_de", essence).GetInt("lv")));
        var time = xWidget<XCountdown>("countdown");
        time.StopCountDown();
        time.Label.SetText(XCountdown.GetTimeString(UIAlchemy.ChangeTime(essence)));
        // What he is asked about stays until he has answered.
        if (left > 0)
            time.StartCountdown(left, () => UIMgr.instance.ShowNews(this, nameof(Leave), Leave), false);
        if (left <= 0 && IsBusy)
            UIMgr.instance.ShowMessage("Maincity_422");
        xButton("btn").SetTextKey(left > 0 ? "word_ok" : "alchemy_5");
        xButton("btn").SetListener(_ =>
        {
            if (left > 0)
                CloseUI();
            else if (IsBusy)
                UIMgr.instance.ShowMessage("Maincity_422");
            else
                City.AlchemyRun(pos_id, Leave);
        });
    }

    /// <summary>While the player was asked, it may have become what he waited for. Then it waits for him in its chest.</summary>
    void ThrowAway()
    {
        if (City.GetAlchemyData().GetInt($"{pos_id}.end_time") is > 0 and var end && end <= Now)
            Leave();
        else
            City.DelAlchemy(pos_id, Leave);
    }

    void Leave()
    {
        CloseUI();
        UIMgr.instance.OnEvent("AlchemyUI", "UpdateUI");
    }
}
