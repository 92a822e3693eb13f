/*
 * Heals fallen soldiers in rounds until the hour when all wake up. GetCureState derives the state
 * from the clock and cure_time, and UpdateUI draws rows, countdowns and buttons to match. Act
 * takes the step that fits the state: start a cure, speed it up, or collect the healed, which sets
 * cure_time to 0 so that another round can begin. FieldHospital writes each answer into Player
 * before it calls back, and Tell then redraws from there. Refresh serves the countdowns and keeps
 * the player's own choice through a redraw.
 */
namespace Crownmere;

/// <summary>The field hospital: heals those who fell in the battle of the alliances, and in the end wakes all who are left.</summary>
public sealed class UIFieldHospital : XUI
{
    /// <summary>The field hospital that there is.</summary>
    public const int InAllianceBattle = 1;

    const int OwnText = -1;

    /// <summary>Who was proposed last. Where the player has chosen otherwise since, that stays.</summary>
    string m_proposed = "";

    public UIFieldHospital() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public enum CureState { Idle, Curing, Finished, AllResurgence }

    static JsonTree Times => Player.GetTree("UnionBattle.times");

    static int CureEnd => Player.GetInt("fieldHospitalView.cure_time");

    static JsonTree SoldierRows => ConfigManager.GetTable("soldier");

    /// <summary>The kinds of soldiers who lie here, the best first.</summary>
    static List<(string Id, JsonTree Bed)> Beds => [.. Player.GetTree("fieldHospitalView.hospital_soldier").Rows
        .Where(static one => one.Row.GetInt64("num") > 0)
        .OrderByDescending(static one => SoldierRows.GetInt(one.Id + ".grade"))
        .ThenByDescending(static one => SoldierRows.GetInt(one.Id + ".type"))];

    List<SoldierChoice> Rows => [.. xWidget<XList>("list").Select(static row => row.gameObject.GetComponent<SoldierChoice>()!)];

    /// <summary>
    /// The rows are drawn from Player, not from the view passed along. The controller has stored an
    /// answer there before this callback runs, unless it was empty.
    /// </summary>
    public static void Show(int type) => FieldHospital.GetFieldHospitalView(type, static view =>
        UIMgr.instance.ShowUI("FieldHospitalUI", JsonTree.Create("data", view)));

    public override void OnStart()
    {
        xButton("ReviveBtn").SetListener(_ => Act());
        xButton("allReviveBtn").SetListener(_ => FieldHospital.wakeUpFieldHospital(InAllianceBattle, new(this, _ =>
        {
            UIMgr.instance.ShowMessage("hasResurreced"); // sic
            Leave();
        })));
        xButton("DetailBtn")
            .SetListener(static _ => UIRule.Show(OwnText, Localization.Get("wold_Field_Hospital_desc1"), "word_ruleDescription"));
        RefreshOn("fieldHospitalView.hospital_soldier");
    }

    public override void OnShow(XEvent e)
    {
        xWidget<Sprite>("scene").SetSpriteName(CityBuildings.OwnViewOf("B17"));
        UpdateUI();
    }

    /// <summary>
    /// The wake-up hour is tested first, so it overrides a cure that is still running. Before that
    /// hour cure_time decides: 0 means Idle, while 1000 means Curing at 999 and Finished from 1000
    /// on.
    /// </summary>
    public static CureState GetCureState() => Now >= Times.GetInt("hospital_wakeup_st") ? CureState.AllResurgence
        : CureEnd < 1 ? CureState.Idle : Now < CureEnd ? CureState.Curing : CureState.Finished;

    /// <summary>Shows everything anew, and whom to heal; leaves when the battle is over.</summary>
    public void UpdateUI()
    {
        var day = Times.GetInt("weekNumber");
        // The start belongs to the battle and the end doesn't: with 100 and 200, the panel stays
        // at 100 and leaves at 200. Within that span the day must be the rest day or the player's
        // battle_week.
        if (Now < Times.GetInt("league_st") || Now >= Times.GetInt("league_et")
            || day != BattleRules.RestDay && day != Times.GetInt("battle_week"))
        {
            Leave();
            return;
        }
        xWidget<XCountdown>("ActCountdown")
            .StartCountdown(Math.Max(0, Times.GetInt("hospital_show_et") - Now), XCountdown.MODE.D_H_M_S, Refresh, false);
        TimerMgr.instance.SetEndTimeTimer(this, "field hospital wakes up", Times.GetInt("hospital_wakeup_st"), Refresh);
        var (state, beds) = (GetCureState(), Beds);
        // Just the Idle rows below use the proposal. If all wake up in 3600 seconds, it may take
        // up to 1800 by the sum of SecondsFor.
        var proposed = Propose(beds);
        xWidget<XList>("list").Fill(beds, (row, one) =>
        {
            var all = one.Bed.GetInt("num");
            var chosen = state switch
            {
                CureState.Idle => proposed.GetInt(one.Id),
                CureState.AllResurgence => all,
                _ => one.Bed.GetInt("cure"),
            };
            row.GetComponent<SoldierChoice>()!.Show(one.Id, all, chosen, UpdateBtn, null, state != CureState.Idle);
        });
        // Noted after the rows are filled and in the form that Refresh compares, so a difference
        // there means that the choice has changed since. A null from ChosenInPart becomes an empty
        // text on both sides.
        m_proposed = $"{SoldierChoice.ChosenInPart(Rows)}";
        xWidget<EmptyState>("ListTips").Show(beds.Count == 0);
        UpdateBtn();
    }

    /// <summary>Seconds that it takes to heal those who are chosen.</summary>
    public int GetTotalNeedTime() => Rows.Sum(static row => SecondsFor(row.Soldier, row.Chosen));

    /// <summary>
    /// Rounded up for each kind by itself, so the total can exceed the rounded sum: two kinds of 3
    /// soldiers at 0.5 seconds take 2 + 2 = 4 seconds, not 3.
    /// </summary>
    static int SecondsFor(string soldier, long count) => (int)MathF.Ceiling(SoldierRows.GetFloat(soldier + ".cure_time") * count);

    /// <summary>
    /// The best, as many as are healed in half the time until all wake up anyway. They come back together, and more would come too late.
    /// </summary>
    static JsonTree Propose(List<(string Id, JsonTree Bed)> beds) => SoldierChoice.Within(
        beds.ConvertAll(static one => (one.Id, one.Bed.GetInt64("num"))),
        static some => some.GetKeys().Sum(id => SecondsFor(id, some.GetInt64(id))) <= (Times.GetInt("hospital_wakeup_st") - Now) / 2);

    /// <summary>More may fall while the player looks on. How many he has chosen stays.</summary>
    protected override void Refresh()
    {
        // Both values must be read before UpdateUI, which fills the rows with a new proposal and
        // overwrites m_proposed. Read afterwards, the player's choice would be lost.
        var chosen = SoldierChoice.ChosenInPart(Rows);
        var isHis = GetCureState() == CureState.Idle && $"{chosen}" != m_proposed;
        UpdateUI();
        if (isHis)
            Rows.ForEach(row => row.Choose(chosen is null ? int.MaxValue : chosen.GetInt(row.Soldier)));
    }

    void UpdateBtn()
    {
        var (state, hasSoldiers) = (GetCureState(), Rows.Count > 0);
        xSubObject("allReviveBtn").SetActive(state == CureState.AllResurgence && hasSoldiers);
        // While a cure runs or waits to be collected the button stays even without rows, or the
        // player couldn't reach the end of it.
        xSubObject("ReviveBtn").SetActive(state != CureState.AllResurgence && (hasSoldiers || state != CureState.Idle));
        if (state == CureState.AllResurgence)
            return;
        xButton("ReviveBtn").IsEnabled = state != CureState.Idle || Rows.Exists(static row => row.Chosen > 0);
        xLabel("TopLabel").SetTextKey(state switch
        {
            CureState.Finished => "word_receive",
            CureState.Curing => "Maincity_157",
            _ => "hospital_treatment",
        });
        var time = xWidget<XCountdown>("Countdown");
        // Stopped in every state that gets this far, so that a countdown from an earlier cure
        // can't write over the text set below.
        time.StopCountDown();
        if (state == CureState.Curing)
            time.StartCountdown(CureEnd - Now, XCountdown.MODE.D_H_M_S, Refresh);
        else
            time.Label.SetText(state == CureState.Finished ? Localization.Get("field_ready")
                : XCountdown.GetTimeString(XCountdown.MODE.D_H_M_S, GetTotalNeedTime()));
    }

    void Act()
    {
        // The state is worked out anew at the click, as time may have passed since the button was
        // drawn. The default case is meant for Curing; in AllResurgence this button is hidden.
        switch (GetCureState())
        {
            case CureState.Finished:
                FieldHospital.FinishFieldHospital(InAllianceBattle, new(this, info =>
                {
                    var healed = info.GetTree("cure_soldier");
                    UIMgr.instance.ShowMessage(Localization.Get("wold_Field_Hospital_ok",
                        XUtil.ToFormatString(healed.GetKeysArray().Sum(id => healed.GetInt64(id)), 1)));
                    Tell();
                }));
                break;
            case CureState.Idle:
                // Kinds with 0 chosen may go in, since CureFieldHospital leaves them out of the
                // request.
                var chosen = new JsonTree();
                foreach (var row in Rows)
                    chosen[row.Soldier] = row.Chosen;
                FieldHospital.CureFieldHospital(InAllianceBattle, chosen, new(this, _ => Tell()));
                break;
            default:
                Supplies.Open((int)enItemType.HOSPITAL_SPEED_UP, CureEnd, CureEnd - Now, "", choice =>
                    FieldHospital.SpeedCureFieldHospital(choice.GetString("itemId"), choice.GetInt("use_num"), new(this, _ => Tell())));
                break;
        }
    }

    void Tell()
    {
        UpdateUI();
        UIMgr.instance.OnEvent("UIMainUI", "UpdateTipsBtns");
    }

    void Leave()
    {
        UIMgr.instance.OnEvent("UIMainUI", "HideWAR_HOSPITAL");
        CloseUI();
    }
}
