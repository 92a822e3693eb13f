/*
 * Shows the expedition's ring of prizes and the chests for steps taken, on two tabs drawn from
 * m_data. OnShow takes the view from the event and selects the wheel; OnToggle draws the open tab
 * and the guide points. The buttons in ExpeditionSteps ask for a step, whose reply comes to
 * OnStep: it starts ShowHorseRaceLamp or, if the player skips, sets the light at once, and both
 * ways end in ShowPrizes. While m_horseRaceLampCor is set, no further step is accepted.
 */
using System.Collections;

namespace Crownmere;

/// <summary>
/// The heroes' expedition: each step brings a prize of the ring, and the player chooses himself what lies in some of its cells.
/// </summary>
public sealed class UIHeroExpedition : XUI
{
    internal const string Screen = "HeroExpeditionUI";

    const int Laps = 3;

    /// <summary>By the colours of cells, which begin at 1.</summary>
    static readonly string[] s_colours = ["", "image_80_huang", "image_80_zi", "image_80_lan"];

    /// <summary>The light slows down. The values are sixths of a second.</summary>
    static readonly AnimationCurve s_horseRaceLampCurve = AnimationCurve.Parse("0 0.4 0.7 0.6 1 2.4");

    JsonTree m_data = JsonTree.Empty;
    Routine? m_horseRaceLampCor;
    bool m_isSkip;

    public UIHeroExpedition() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("HERO_EVENT"));

    static JsonTree Rules => ConfigManager.rules;

    LuckyTurnReward Ring => xWidget<LuckyTurnReward>("ring");

    UIToggleEx Tabs => xWidget<UIToggleEx>("Tabs");

    public static void Show() => Calendar.HeroicExpeditionView(static view => UIMgr.instance.ShowUI(Screen, JsonTree.Create("data", view)));

    /// <summary>The colour that a cell has by now.</summary>
    internal static int QualityOf(JsonTree data, JsonTree cell) =>
        ExpeditionRing.QualityOf(Tables, cell.GetInt("tag"), data.GetInt("rate1_roll"), data.GetInt("rate2_roll"));

    /// <summary>
    /// A quality outside the table is moved to its nearest end: 5 gives the entry for 3, and -1 the
    /// empty one.
    /// </summary>
    internal static string ColourOf(int quality) => s_colours[Math.Clamp(quality, 0, s_colours.Length - 1)];

    public override void OnStart()
    {
        Tabs.SetListener(OnToggle);
        xButton("DetailBtn").SetListener(static _ => ShowRules());
        xButton("ProbBtn").SetListener(_ => UIHeroExpeditionProb.Show(m_data));
        xWidget<XCheckBox>("SkipBtn").Init(false);
        xWidget<XCheckBox>("SkipBtn").SetListener(isOn => m_isSkip = isOn);
        xWidget<ExpeditionSteps>("steps").Init("clickPlus", () => m_horseRaceLampCor is null, WhileOpen(OnStep));
        Guide.SetEventListener(ActivityController.Expedition, this, _ => UpdateRedPoint());
        // The first step of a day is free.
        RenewOn(() => Calendar.HeroicExpeditionView(WhileOpen(view =>
        {
            // Merged rather than replaced, since the steps and the screens opened from here were
            // given this tree.
            m_data.Merge(view);
            OnToggle();
        })), NewDay);
    }

    public override void OnShow(XEvent e)
    {
        m_data = e.ps.GetTree("data");
        // Stops a run that was cut short by closing, and lights the cell that it had reached.
        Ring.InitStep(Ring.curStep);
        if (Heroes.SortUnLockHeroByLv() is [var first, ..])
            xWidget<XModelPreviewer>("walker").PreviewModel(
                HeroController.GetHeroSkinPath(first.GetString("res_path"), first.GetInt("skin_id")), 1);
        Tabs.SetTab("wheel", true);
    }

    /// <summary>The light goes out with the screen; what it was to show is in the bag already.</summary>
    public override void OnClose(XEvent e)
    {
        StopRoutine(m_horseRaceLampCor);
        // The check passed to ExpeditionSteps refuses steps while this is set, and a stopped
        // routine no longer gets to clear it. Left as it was, it would block the buttons when the
        // screen is reopened.
        m_horseRaceLampCor = null;
    }

    /// <summary>The numbers have changed elsewhere.</summary>
    public void UpdateUI2() => OnToggle();

    /// <summary>Shows the prizes, and how far it is to better ones.</summary>
    public void UpdateMiddle()
    {
        // The digits don't match: type 1 goes with rate2_roll, type 2 with rate1_roll.
        ShowVersion("advanced", "premiumVer1", 1, "rate2_roll", "heroevent_rate2");
        ShowVersion("epic", "epicVer1", 2, "rate1_roll", "heroevent_rate1");
        // The table counts cells from 1, the ring from 0. A cell without a row is left as it is.
        for (var pos = 1; pos <= LuckyTurnReward.Cells; pos++)
            if (ConfigManager.GetConfig("lottery_heroevent", $"{pos}") is { } row)
                ShowCell(Ring.Cell(pos - 1), row, pos);
    }

    static void ShowRules()
    {
        var cells = ConfigManager.GetTable("lottery_heroevent").Values.OfType<JsonTree>()
            .Where(static cell => cell.GetInt("tag") != 0).ToList();
        UIRule.Show(0, Localization.Get("heroExpeditionDesc1", Last(3), Last(2), Rising(1), Rising(2)), "word_ruleDescription");

        int Last(int tag) => cells.FindLast(cell => cell.GetInt("tag") == tag)?.GetInt("up") ?? 0;

        // A cell with tag 3 and up 2 counts for Rising(1), one with tag 3 and up 1 for Rising(2).
        int Rising(int steps) => cells.Count(cell => cell.GetInt("tag") - cell.GetInt("up") == steps);
    }

    void OnToggle()
    {
        var isWheel = Tabs.currentTab?.gameObject.Name != "box";
        xSubObject("WheelInfo").SetActive(isWheel);
        xSubObject("BoxInfo").SetActive(!isWheel);
        if (isWheel)
            UpdateUI();
        else
            UpdateTaskUI();
        UpdateRedPoint();
    }

    void UpdateUI()
    {
        var isRunning = m_data.GetInt("fn") == 1;
        xSubObject("Running").SetActive(isRunning);
        xSubObject("NotStart").SetActive(!isRunning);
        xSubObject("ProbBtn").SetActive(isRunning);
        Phase.Count(xWidget<XCountdown>("CountDown"), null,
            isRunning ? ("personal_activity_3", m_data.GetInt("end_time")) : ("activity_tips3", m_data.GetInt("start_time")));
        if (!isRunning)
            return;
        UpdateMiddle();
        UpdateBottom();
    }

    void UpdateBottom()
    {
        xLabel("TodayNum").SetText(Localization.Get("expedition_today", m_data.GetInt("day_roll")));
        xLabel("LeftNum").SetText(Localization.Get("todayLeftTimes", Rules.GetInt("heroevent_limit") - m_data.GetInt("day_roll")));
        xWidget<ExpeditionSteps>("steps").Show(m_data);
    }

    void UpdateRedPoint()
    {
        xSubObject("Tabs/wheel").SetGuidePoint(Guide.IsNeedHandle(ActivityController.FreeStep));
        xSubObject("Tabs/box").SetGuidePoint(Guide.IsNeedHandle(ActivityController.ExpeditionChest));
    }

    void ShowVersion(string name, string text, int type, string number, string rule)
    {
        // The label stops at need: 35 steps of 30 read as 30 of 30. From 30 on the button is off,
        // as nothing is left to wait for.
        var (done, need) = (m_data.GetInt(number), Rules.GetInt(rule));
        xLabel(name + "/Label").SetText(Localization.Get(text, Math.Min(done, need), need));
        var button = xButton(name);
        button.IsEnabled = done < need;
        button.SetListener(_ => UIHeroExpeditionAdvanced.Show(type, done, need));
    }

    void ShowCell(GameObject cell, JsonTree row, int pos)
    {
        // Only a cell with tag 0 and a reward of its own is fixed. For the others the prize is
        // what the player chose for this position, and null if he hasn't chosen.
        var isFixed = row.GetInt("tag") == 0 && row.ContainsKey("reward");
        var prize = isFixed ? row.GetSubJsonTree("reward") : m_data.GetSubJsonTree($"user_change.{pos}");
        var quality = QualityOf(m_data, row);
        cell.GetElement("vb").SetActive(prize is { Count: > 0 });
        cell.GetElement("empty").SetActive(prize is not { Count: > 0 });
        cell.GetWidget<Sprite>("empty").SetSpriteName(ColourOf(quality));
        cell.GetElement("choose").SetActive(!isFixed);
        cell.GetElement("choose").SetListener(_ => UIHeroExpeditionOptional.Show(m_data, quality, pos));
        // Without a prize there is nothing to put in the box or to compare; of several, only the
        // first is shown.
        if (JsonTree.ToID_CountArray(prize ?? JsonTree.Empty) is not [var (id, count), ..])
            return;
        cell.GetWidget<XZemViewBox>("vb").SetItem(id, count);
        // The colour may have risen since he chose. Then better prizes wait for him.
        cell.GetElement("choose").SetGuidePoint(ConfigManager.GetRow("lottery_heroevent_item", $"{quality}").GetInt64(id) != count);
    }

    void OnStep(JsonTree reply)
    {
        // pos_roll counts from 1. As it is clamped first, 0 gives cell 0 and 15 gives cell 11, so
        // the index stays on the ring.
        var cell = Math.Clamp(reply.GetInt("pos_roll"), 1, LuckyTurnReward.Cells) - 1;
        var prizes = reply.GetSubJsonTreeList("roll_item");
        if (!m_isSkip)
        {
            m_horseRaceLampCor = StartRoutine(ShowHorseRaceLamp(Ring.curStep, cell, prizes));
            return;
        }
        Ring.InitStep(cell);
        ShowPrizes(prizes);
    }

    IEnumerator ShowHorseRaceLamp(int beginCell, int endCell, List<JsonTree> reward)
    {
        // From cell 10 to cell 2 it takes 2 - 10 + 3 * 12 = 28 steps, and (10 + 28) % 12 is 2
        // again; the laps keep the number positive when the prize lies behind the light. The pause
        // begins at 0.4 / 6, about 0.07 seconds, and nears 2.4 / 6 = 0.4 at the end.
        yield return Ring.Run(endCell - beginCell + Laps * LuckyTurnReward.Cells, static way => s_horseRaceLampCurve.At(way) / 6);
        m_horseRaceLampCor = null;
        // A look at the chests puts the light out on its way.
        Ring.InitStep(endCell);
        ShowPrizes(reward);
    }

    void ShowPrizes(List<JsonTree> prizes)
    {
        // Numbers and colours are drawn only now, when the light has come to rest, or at once if
        // the run was skipped.
        UpdateMiddle();
        UpdateBottom();
        UIHeroExpeditionShowRewards.Show(m_data, prizes);
    }

    void UpdateTaskUI()
    {
        var list = xWidget<XList>("tasks");
        list.Fill(ConfigManager.GetTable("lottery_heroevent_target").Where(static row => row.Value is JsonTree),
            (cell, row) => UpdateTaskItem(cell.GetComponent<EventTask>()!, row.Key, (JsonTree)row.Value!));
        list.Layout(false);
    }

    void UpdateTaskItem(EventTask cell, string id, JsonTree row)
    {
        // With need at 30, 29 steps show a button without an action, and 30 let the chest be
        // taken; a box_reward of 1 or more closes it whatever the steps.
        var (steps, need) = (m_data.GetInt("all_roll"), row.GetInt("times"));
        cell.Show(Localization.Get("cumulative_times", need), EventTask.Progress(steps, need), row.GetSubJsonTree("reward"));
        if (m_data.GetInt("box_reward." + id) >= 1)
            cell.Close(isTaken: true);
        else if (steps < need)
            cell.Offer("word_receive", null);
        else
            cell.Offer("word_receive", () => Calendar.HeroicExpeditionBox(id, WhileOpen(reply =>
            {
                // Stored first, because the check of the red point and the redrawn cell both go by
                // m_data; otherwise the cell would offer the chest again.
                m_data["box_reward"] = reply["box_reward"];
                ActivityController.CheckHeroicExpeditionRedPoint(m_data);
                UpdateTaskItem(cell, id, row);
                UITaskReward.ShowGetRewardsFlowToTopLeft(reply.GetSubJsonTreeList("syncItem"));
            })));
    }
}
