namespace Crownmere;

/// <summary>Turns some of one thing into another. Whoever opens it does it, with the number in "useNum".</summary>
public sealed class UIItemsTrans : XUI
{
    /// <summary>Surplus experience turns into energy, of which there is soon more.</summary>
    const string Experience = "EXP_L", Energy = "EN1";

    int transNum;

    public UIItemsTrans() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    bool IsForEnergy => viewData!.GetString("item2") == Energy;

    /// <summary>How much experience may be turned into energy now: as much as the lord can hold and the day allows.</summary>
    public static int MostForEnergy => (int)Math.Min(Math.Max(1, (Lord.UseItemEnergy - Lord.energy) / EnergyRules.ForExperience(Tables)),
        EnergyRules.MostExperience(Tables, Lord.Over_exp, Player.GetInt("lord.today_exchange")));

    /// <param name="item1">What is given; its id names its picture too.</param>
    /// <param name="transNum">The most that may be given.</param>
    /// <param name="rela">So much of the other comes for each.</param>
    public static void ShowUI(string item1, string item2, int transNum, int rela, string des, UIEventCallback? cb) =>
        UIMgr.instance.ShowUI("ItemsTransUI",
            JsonTree.Create("item1", item1, "item2", item2, "transNum", transNum, "rela", rela, "des", des, "cb", cb));

    public override void OnStart()
    {
        xButton("use").SetListener(_ => Use());
        RefreshOn("lord.today_exchange");
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Cal_Energy_Event, this, OnCalEnergyEvent);
    }

    public override void OnShow(XEvent e)
    {
        transNum = e.ps.GetInt("transNum");
        xWidget<Sprite>("Item1").SetSpriteName(e.ps.GetString("item1"));
        xWidget<Sprite>("Item2").SetSpriteName(e.ps.GetString("item2"));
        xLabel("tf_des").SetText(e.ps.GetString("des"));
        Number.SetNum(transNum, XNumSelectProcessBar.NumDisplayFormat.Num, OnNumber);
        OnNumber();
        Refresh();
    }

    protected override void Refresh() =>
        xLabel("hint").SetText(IsForEnergy ? Localization.Get("pa_exchanged", Player.GetInt("lord.today_exchange")) : "");

    void OnNumber()
    {
        xLabel("item1_value").SetText($"{Number.curNum} / {transNum}");
        xLabel("item2_value").SetInt(Number.curNum * viewData!.GetInt("rela"));
    }

    /// <summary>Energy that has come back meanwhile leaves less room.</summary>
    void OnCalEnergyEvent(XEvent e)
    {
        if (!IsForEnergy || viewData!.GetString("item1") != Experience)
            return;
        transNum = MostForEnergy;
        if (Number.curNum > transNum)
            Number.SetNum(transNum, XNumSelectProcessBar.NumDisplayFormat.Num, OnNumber);
        OnNumber();
    }

    void Use()
    {
        var number = Number.curNum;
        if (number < 1)
        {
            UIMgr.instance.ShowMessage("formation_noSelectN");
            return;
        }
        CloseUI();
        (viewData!["cb"] as UIEventCallback)?.Invoke(JsonTree.Create("useNum", number));
    }
}
