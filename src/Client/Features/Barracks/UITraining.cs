/*
 * Shows a soldier's values and what a chosen number of them costs in goods and time, without
 * training anyone. Show passes the ids and the limit through the event; OnShow fills the screen
 * and hands UpdateResAndSoldier to the number bar as its callback. The training button closes this
 * screen and opens UITrainingSoldier for the same barracks.
 */
namespace Crownmere;

/// <summary>What a number of soldiers would cost, beside their values. The barracks train them.</summary>
public sealed class UITraining : XUI
{
    string solider_id = ""; // sic

    public UITraining() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree SoldierCfg => ConfigManager.GetRow("soldier", solider_id);

    XNumSelectProcessBar Amount => xWidget<XNumSelectProcessBar>("NumSelectBar");

    public static void Show(string solider_id, string maxSoldierNum, int build_idu) => UIMgr.instance.ShowUI("TrainingUI",
        JsonTree.Create("solider_id", solider_id, "maxSoldierNum", maxSoldierNum, "build_idu", build_idu));

    public override void OnStart()
    {
        xButton("DisbandBtn").SetListener(static _ => UIDisbandTroop.Show());
        xButton("TrainingBtn").SetListener(_ =>
        {
            CloseUI();
            UITrainingSoldier.Show(viewData!.GetString("build_idu"));
        });
    }

    public override void OnShow(XEvent e)
    {
        // SoldierCfg looks up its row by this id, so it is set before anything else here.
        solider_id = e.ps.GetString("solider_id");
        xLabel("title").SetTextKey(SoldierCfg.GetString("name"));
        xWidget<Sprite>("Icon").SetSpriteName("Rect" + solider_id);
        foreach (var fact in (string[])["strength", "food_consume", "weight"])
            xLabel(fact).SetText($"{Localization.Get(fact)}: {XUtil.ToFormatString(SoldierCfg.GetInt(fact), 1)}");
        xWidget<XList>("layout").Fill(SoldierCfg.GetTree("property"), static (row, value) =>
        {
            row.GetWidget<Label>("name").SetTextKey(value.Key);
            row.GetWidget<Label>("value").SetText($"{value.Value}");
        });
        Amount.SetNum(e.ps.GetInt("maxSoldierNum"), XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, UpdateResAndSoldier);
        Amount.SetNum(1);
    }

    void UpdateResAndSoldier()
    {
        var (count, each) = (Amount.curNum, SoldierCfg.GetTree("need_res"));
        // Each price is rounded for one soldier before it is multiplied: 2.4 for each of 10
        // soldiers gives 20, not 24. The cast to long comes first, so the product is not held to
        // the range of int.
        xWidget<Costs>("ResInfo")
            .Show(each.GetKeysArray().Select(id => (id, (long)MathF.Round(each.GetFloat(id)) * count)), UpdateResAndSoldier);
        var seconds = count * SoldierCfg.GetInt("train_time");
        xLabel("needTime").SetText(XCountdown.GetTimeString(seconds));
    }
}
