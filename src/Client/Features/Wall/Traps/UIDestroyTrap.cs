namespace Crownmere;

/// <summary>Tears down traps, whole or damaged ones, to make room for others.</summary>
public sealed class UIDestroyTrap : XUI
{
    /// <summary>The number that stands for damaged traps; any other means whole ones.</summary>
    public const int Damaged = 2;

    public UIDestroyTrap() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    string Trap => viewData!.GetString("trap_id");

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("NumSelectBar");

    public static void Show(string trap_id, int trap_num, int type) =>
        UIMgr.instance.ShowUI("DestroyTrapUI", JsonTree.Create("trap_id", trap_id, "trap_num", trap_num, "type", type));

    public override void OnStart()
    {
        xButton("DestroyTrapBtn").SetListener(_ =>
        {
            if (Amount.curNum < 1)
                UIMgr.instance.ShowMessage("guild_inputNumber");
            else
                UIMgr.instance.ShowOKCancelMessageBox(
                    Localization.Get("trap_destroy_ask", XUtil.ToFormatString(Amount.curNum, 1), xLabel("trapName").Text), TearDown);
        });
    }

    public override void OnShow(XEvent e)
    {
        var (id, count) = (e.ps.GetString("trap_id"), e.ps.GetInt("trap_num"));
        xWidget<Sprite>("trapIcon").SetSpriteName("Rect" + id);
        xLabel("trapName").SetTextKey("arms_name_" + id);
        xLabel("Num").SetText($"{Localization.Get("word_number")}: {XUtil.ToFormatString(count, 1)}");
        Amount.SetNum(count, XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum);
        Amount.SetNum(1);
    }

    void TearDown()
    {
        if (viewData!.GetInt("type") == Damaged)
            City.DelRepairTraps(Amount.curNum, Trap, _ => End());
        else
            City.DelTraps(Amount.curNum, Trap, _ => End());
    }

    void End()
    {
        CloseUI();
        UIMgr.instance.OnEvent("CityDefenseWallUI", "UpdateUI");
    }
}
