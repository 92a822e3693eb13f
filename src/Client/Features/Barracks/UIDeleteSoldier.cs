namespace Crownmere;

/// <summary>Dismisses soldiers for good: healthy ones or wounded ones, or the souls of fallen ones.</summary>
public sealed class UIDeleteSoldier : XUI
{
    const int Soldiers = 1, Souls = 2;

    public UIDeleteSoldier() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string SoldierId => viewData!.GetString("soldier_id");

    /// <summary>How many wounded soldiers or souls there are; 0 for healthy soldiers, who are counted here.</summary>
    int Others => viewData!.GetInt("hurtNum");

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <param name="type">1 for soldiers, 2 for souls.</param>
    public static void Show(string soldier_id, int hurtNum, Action? callBack, int type = Soldiers) =>
        UIMgr.instance.ShowUI("DeleteSoldierUI",
            JsonTree.Create("soldier_id", soldier_id, "hurtNum", hurtNum, "type", type, "callBack", callBack));

    public override void OnStart()
    {
        xButton("DeleteBtn").SetListener(_ =>
        {
            if (Amount.curNum < 1)
                UIMgr.instance.ShowMessage("Maincity_136");
            else
                UIMgr.instance.ShowOKCancelMessageBox(
                    Localization.Get("soldier_dismissal_tips1", XUtil.ToFormatString(Amount.curNum, 1), xLabel("Name").Text), Dismiss);
        });
        RefreshOn("soldier_list");
    }

    public override void OnShow(XEvent e)
    {
        var isSoul = e.ps.GetInt("type") == Souls;
        var text = isSoul ? "word_Dismiss" : "castle_fire";
        xLabel("title").SetTextKey(text);
        xButton("DeleteBtn").SetTextKey(text);
        xSubObject("DeathIcon").SetActive(isSoul);
        xWidget<Sprite>("Soldier").SetSpriteName("Mini" + SoldierId);
        xLabel("Name").SetTextKey("arms_name_" + SoldierId);
        ShowCount();
        Amount.SetNum(1);
        if (Count == 0)
            UIMgr.instance.ShowMessage("formation_tips5");
    }

    /// <summary>Some have fallen or marched away. What the player has chosen stays, as far as there are still so many.</summary>
    protected override void Refresh()
    {
        var chosen = Amount.curNum;
        ShowCount();
        Amount.SetNum(chosen);
    }

    int Count => Others != 0 ? Others : City.GetSoldierCurNum(SoldierId);

    void ShowCount()
    {
        xLabel("Num").SetText($"{Localization.Get("word_number")}: {XUtil.ToFormatString(Count, 1)}");
        Amount.SetNum(Count, XNumSelectProcessBar.NumDisplayFormat.Num);
    }

    public override void OnClose(XEvent e) => UIMgr.instance.OnEvent("HospitalCureSoldierUI", "UpdateList");

    void Dismiss()
    {
        var count = Amount.curNum;
        if (viewData!.GetInt("type") == Souls)
            Church.DisbandSoulSoldier(SoldierId, count, _ => End());
        else
            City.DeleteSoldier(SoldierId, count, Others != 0 ? 1 : 0, _ =>
            {
                UIMgr.instance.ShowMessage(Localization.Get("barracks_tips2", count, Localization.Get("arms_name_" + SoldierId)));
                End();
            });
    }

    void End()
    {
        CloseUI();
        (viewData!["callBack"] as Action)?.Invoke();
    }
}
