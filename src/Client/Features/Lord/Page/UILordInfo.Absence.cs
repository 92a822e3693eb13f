/*
 * Fills the part of the page that UpdateLordState shows in the lord's place while he is dead or
 * captive. UpdateLordNoExistInfo reads the jail record and works out from its times, status and
 * ransom what the text says, how the countdown runs and which ways out get a button. Rebirth and
 * poison fetch the lord anew when they are done, while a paid ransom closes the page.
 */
namespace Crownmere;

/// <remarks>What takes the lord's place while he is dead or in somebody's prison: how long it lasts, and what ends it.</remarks>
public sealed partial class UILordInfo
{
    const string Rebirth = "REBIRTH", Poison = "POISON";
    const int Free = 1, ForItem = 0;

    /// <summary>States of a captive in which poison helps.</summary>
    static readonly int[] s_poisonHelps = [2, 4];

    static readonly string[] s_ways = ["ResurgenceBtn", "FreeResurgenceBtn", "RansomBtn", "SpeedDiedBtn"];

    void UpdateLordNoExistInfo(GameObject LordNoExist)
    {
        // Without a jail record the widgets stay as the last pass left them.
        if (m_lordData.GetSubJsonTree("jail") is not { Count: > 0 } jail)
        {
            GlobalManager.LogError("jail data is Null");
            return;
        }
        var isDead = Lord.state == LordState.LORD_STATE_DIED;
        // With eTime 1000, sTime 400 and Now 900, 100 of 600 seconds are left; zero or less means
        // that the time is up.
        var left = jail.GetInt("eTime") - Now;
        var status = jail.GetInt("status");
        var ransom = jail.GetInt("ransom");
        var figure = LordNoExist.GetWidget<XModelPreviewer>("modelPreview");
        figure.PreviewModel(MainActorController.lordResPath, 1.15f, s_turn);
        figure.Alpha = isDead ? 0.5f : 1;
        xSubObject("Fence").SetActive(!isDead);

        xLabel("ProgressBar/Lbl").SetText(Localization.Get(isDead ? left > 0 ? "prison_9" : "prison_10"
            : status is >= 1 and <= 4 ? $"prison_state_{status}" : ""));
        if (left > 0)
        {
            xWidget<XProgressSlideBar>("ProgressBar").StartProgress(left, jail.GetInt("eTime") - jail.GetInt("sTime"), false);
            // The buttons depend on the time left, so its end has to lead to a new pass through
            // this method.
            xWidget<XCountdown>("Time").StartCountdown(left, XCountdown.GetModeBySeconds(left), UpdateLordData);
        }
        else
        {
            // A countdown from an earlier pass could otherwise write over the zeros.
            xWidget<XCountdown>("Time").StopCountDown();
            xLabel("Time").SetText("00:00:00");
        }

        var canPay = !isDead && left > 0 && ransom > 0;
        // A dead lord needs the item until his time is up and then rises free; a captive who can't
        // be ransomed gets none of these three buttons.
        var shown = isDead ? left > 0 ? "ResurgenceBtn" : "FreeResurgenceBtn" : canPay ? "RansomBtn" : "";
        foreach (var way in s_ways)
            xSubObject(way).SetActive(way == shown || way == "SpeedDiedBtn" && !isDead && s_poisonHelps.Contains(status));
        xWidget<PriceTag>("RansomBtn").Show("G", ransom);
        // UpdateLordState has just switched this on; it gives way to the ransom button.
        xSubObject("powerG").SetActive(!canPay);
        xSubObject("ResurgenceBtn").Parent!.LayRow(gap: 12);

        xButton("ResurgenceBtn").SetListener(_ =>
            Spend(Rebirth, () => City.LordRebirth(ForItem, WhileOpen(_ => UpdateLordData()))));
        xButton("FreeResurgenceBtn").SetListener(_ => City.LordRebirth(Free, WhileOpen(_ => UpdateLordData())));
        xButton("RansomBtn").SetListener(_ =>
        {
            // The captor may ask for more meanwhile.
            if (!Supplies.AddGoods([("G", ransom)], "G"))
                Agreement.To([("G", ransom)], () => City.GiveRansom(() =>
                {
                    CloseUI();
                    UIMgr.instance.ShowMessage("lord_free");
                }));
        });
        xButton("SpeedDiedBtn").SetListener(_ => Spend(Poison, () => City.PrisonPoison(WhileOpen(_ => UpdateLordData()))));
    }

    /// <summary>Asks before an item is spent, or bought when there is none.</summary>
    static void Spend(string item, Action then) => UIResetLordGenius.Show(item, "", then, 1);
}
