namespace Crownmere;

/// <summary>Lets soldiers of the emergency room go for good.</summary>
public sealed class UIDisbandSoldier : XUI
{
    string soldierKey = "";

    public UIDisbandSoldier() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <param name="soldierKey">Their group in the emergency room.</param>
    /// <param name="num">How many there are.</param>
    public static void Show(string soldierKey, int num, UIEventCallback? cb) => UIMgr.instance.ShowUI("DisbandSoldierUI",
        JsonTree.Create("soldier_key", soldierKey, "num", num, "cb", cb));

    public override void OnStart()
    {
        xButton("DeleteBtn").SetListener(_ =>
        {
            if (Amount.curNum < 1)
                UIMgr.instance.ShowMessage("Maincity_136");
            else
                UIMgr.instance.ShowOKCancelMessageBox(
                    Localization.Get("soldier_dismissal_tips1", XUtil.ToFormatString(Amount.curNum, 1), xLabel("Name").Text),
                    () => Church.DisbandICU(soldierKey, Amount.curNum, _ =>
                    {
                        CloseUI();
                        viewData!.GetUIEventCallback("cb")?.Invoke(JsonTree.Empty);
                    }));
        });
    }

    public override void OnShow(XEvent e)
    {
        soldierKey = e.ps.GetString("soldier_key");
        var soldier = ConfigManager.GetConfig("soldier", Church.soliderReviveList.GetString(soldierKey + ".id"));
        xWidget<Sprite>("Soldier").SetSpriteName("Rect" + soldier?.GetString("head"));
        xLabel("Name").SetTextKey(soldier?.GetString("name"));
        xLabel("Num").SetText($"{Localization.Get("word_number")}: {XUtil.ToFormatString(e.ps.GetInt("num"), 1)}");
        Amount.SetNum(e.ps.GetInt("num"), XNumSelectProcessBar.NumDisplayFormat.Num);
        Amount.SetNum(1);
    }
}
