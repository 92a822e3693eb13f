namespace Crownmere;

/// <summary>An essence in the alchemist's workshop: begin with it, or throw it away.</summary>
public sealed class UIAlchemyDetail : XUI
{
    public UIAlchemyDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    int pos_id => viewData!.GetInt("pos_id");

    public static void Show(int pos_id, JsonTree data) =>
        UIMgr.instance.ShowUI("AlchemyDetailUI", JsonTree.Create("pos_id", pos_id, "data", data));

    public override void OnStart()
    {
        base.OnStart();
        xButton("del").SetListener(_ => UIMgr.instance.ShowOKCancelMessageBox(
            Localization.Get("alchemy_4", xLabel("title").Text), () => City.DelAlchemy(pos_id, Leave)));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        var slot = e.ps.GetSubJsonTree("data")!;
        var (essence, left) = (slot.GetString("id"), slot.GetInt("end_time") - Now);
        var isOtherMaturing = left <= 0 && City.GetOnChangeAlchemyData() is not null;
        xWidget<XZemViewBox>("vb").SetItem(essence, 1);
        xLabel("what").SetText(ZemItemController.GetItemDes(ZemItemController.GetItemCfg(essence)));
        xLabel("title").SetText(Localization.Get("queue_info_7", ConfigManager.GetRow("tolvar_lair_de", essence).GetInt("lv")));
        var time = xWidget<XCountdown>("countdown");
        time.StopCountDown();
        time.Label.SetText(XCountdown.GetTimeString(UIAlchemy.ChangeTime(essence)));
        if (left > 0)
            time.StartCountdown(left, Leave, false);
        if (isOtherMaturing)
            UIMgr.instance.ShowMessage("Maincity_422");
        xButton("btn").SetTextKey(left > 0 ? "word_ok" : "alchemy_5");
        xButton("btn").SetListener(_ =>
        {
            if (left > 0)
                CloseUI();
            else if (isOtherMaturing)
                UIMgr.instance.ShowMessage("Maincity_422");
            else
                City.AlchemyRun(pos_id, Leave);
        });
    }

    void Leave()
    {
        CloseUI();
        UIMgr.instance.OnEvent("AlchemyUI", "UpdateUI");
    }
}
