/*
 * Runs the wheel's tab, from the price on the buttons to the prizes at the end. Turn checks the
 * turns left and the price, asks for the draw and starts StartRotationRoulette, which blocks the
 * screen, plays ShowDraws unless the player has switched that off, and ends in ShowPrizes. The
 * result is known before the wheel moves, so the animation only acts it out. While m_isTurning is
 * set, Refresh and Renew leave the view alone, and m_prizes holds the gains until they are shown.
 */
using System.Collections;

namespace Crownmere;

/// <remarks>The lucky wheel, which turns a few times a day.</remarks>
public sealed partial class UIDailyActivity
{
    const string RouletteSkip = "RouletteSkip";
    /// <summary>
    /// Rest is the pause in seconds after a stop, and once more after the prizes are marked all at
    /// once.
    /// </summary>
    const float DOUBLE_CLICK_THRESHOLD = 0.5f, Rest = 0.8f;

    /// <summary>How often the second button turns the wheel.</summary>
    int m_turnMultiNum = 5;

    bool m_isTurning, m_skipRoulette;
    double m_lastClickTime;

    /// <summary>What the wheel brings, until it stands still.</summary>
    JsonTree? m_prizes;

    static JsonTree User => DailyEvents.m_userActivityData.GetTree(ZemDailyActivityController.Wheel);

    /// <summary>
    /// The turns done are read from the first task's progress, and count as 0 while there are no
    /// entries. Prices, the box bar and the discount sign all follow from this number.
    /// </summary>
    static int Turned => User.GetSubJsonTreeList("index_arr") is [var first, ..] ? first.GetInt("hasNum") : 0;

    static List<string> Choices => ConfigManager.rules.GetSubJsonTree("turntable_cost2")?.GetKeys() ?? [];

    PrizeWheel Plate => xWidget<PrizeWheel>("wheel");

    /// <summary>Shows what the wheel has brought, also when the player leaves before it stands still.</summary>
    public override void OnClose(XEvent e) => ShowPrizes();

    void WireWheel()
    {
        xSubObject("FullScreenBlock").SetPressListener((_, isDown) => SkipOnDoubleClick(isDown));
        xButton("TurnBtn").SetListener(_ => Turn(1));
        xButton("TurnManyBtn").SetListener(_ => Turn(m_turnMultiNum));
        xWidget<XDropList>("count").SetInfo(Choices,
            static choice =>
                (choice["cell"] as GameObject).GetWidget<Label>("name").SetText(Localization.Get("word_spin0", choice["data"])),
            choice => ChooseTimes(choice.GetString("data")));
        RefreshOn(ZemDailyActivityController.Users, "bagView.item_list");
    }

    /// <summary>Something more is done, or there are other coins. A wheel that turns isn't touched.</summary>
    protected override void Refresh()
    {
        if (isShopView)
            ShowStoreView(m_store.Type, m_store.Info);
        // Only the rows are built anew here; the countdowns and the title of the tab run on as
        // they are.
        if (m_selectName != ZemDailyActivityController.Wheel && !isShopView && GetTaskById(m_selectName) is { } period)
            UpdateTaskList(m_selectName, period);
        // New counts that come in during a turn wait. ShowPrizes clears m_isTurning and calls
        // Refresh, which brings the labels up to date.
        if (m_selectName != ZemDailyActivityController.Wheel || m_isTurning)
            return;
        UpdateRouletteProgress();
        UpdateTurnButtons();
    }

    void ChooseTimes(string times = "")
    {
        // Without an argument the first key of turntable_cost2 is taken. If there is none, or it
        // isn't a number, the second button turns 5 times.
        m_turnMultiNum = int.TryParse(times == "" ? Choices.FirstOrDefault() : times, out var number) ? number : 5;
        xLabel("count/value").SetText(Localization.Get("word_spin0", m_turnMultiNum));
        UpdateTurnButtons();
    }

    void UpdateRoulette()
    {
        ShowArea("Roulette");
        xLabel("title").SetTextKey("daily_activity_" + ZemDailyActivityController.Wheel);
        var skip = xWidget<XCheckBox>("SkipBtn");
        skip.Init(PlayerPrefsManager.GetInt(RouletteSkip, 0) == 1);
        skip.SetListener(static isOn => PlayerPrefsManager.SetInt(RouletteSkip, isOn ? 1 : 0, 0));
        Plate.Show(ConfigManager.GetTable("turntable").Values.OfType<JsonTree>().Select(static row => row.GetSubJsonTree("reward")));
        var period = GetTaskById(ZemDailyActivityController.Wheel) ?? JsonTree.Empty;
        var left = Math.Max(0, period.GetInt("period.end_time") - Now);
        // A period that is already over gets no callback. Renew would lead back here through
        // UpdateView and start the countdown again.
        xWidget<XCountdown>("WheelTime").StartCountdown(left, XCountdown.MODE.D_H_M_S, left > 0 ? Renew : null, false);
        var boxes = xWidget<XBoxProgressBar>("boxes");
        boxes.NeedInit = true;
        boxes.InitBox([.. period.GetTree("level").Values.OfType<JsonTree>().Select(static box => new BoxItem
        {
            id = box.GetString("index"), score = box.GetInt("goalnum"), reward = box.GetSubJsonTree("reward") ?? new(),
        })]);
        UpdateRouletteProgress();
        UpdateTurnButtons();
    }

    void UpdateRouletteProgress()
    {
        // Maps a box's index to its status, where 1 means taken.
        var opened = new JsonTree();
        foreach (var entry in User.GetSubJsonTreeList("index_arr"))
            opened[entry.GetString("index")] = entry.GetInt("status");
        xWidget<XBoxProgressBar>("boxes").SetProgress(Turned, opened, id => DailyEvents.GetDailyActivityReward(
            ZemDailyActivityController.Wheel, int.Parse(id), WhileOpen(_ =>
            {
                UIMgr.instance.PlaySound("sound/sound_success1");
                Tabs.ShowDots();
            })));
    }

    void UpdateTurnButtons()
    {
        var (one, many) = (WheelPrices.Of(Tables, Turned, 1), WheelPrices.Of(Tables, Turned, m_turnMultiNum));
        xLabel("onePrice").SetText(one == 0 ? Localization.Get("free_shop") : XUtil.ToFormatString(one, 1));
        // The hub is red by itself.
        xSubObject("TurnBtn").SetPossible(Lord.diamond >= one);
        xSubObject("oneGem").SetActive(one > 0);
        xSubObject("onePriceRow").LayRow(gap: 4);
        // The sign shows only after exactly one turn, not before it and not after the second.
        xSubObject("discount").SetActive(Turned == 1);
        xLabel("turnsLeft").SetText(Localization.Get("wheel_turns", User.GetInt("lastNum")));
        xWidget<PriceTag>("TurnManyBtn").Show("D", many);
        xLabel("caption").SetText(Localization.Get("word_spin0", m_turnMultiNum));
    }

    void Turn(int times)
    {
        // With 3 turns left, a click for 5 ends here with a message, before any price is put to
        // the player.
        if (User.GetInt("lastNum") < times)
        {
            UIMgr.instance.ShowMessage("time_rest_insuffit");
            return;
        }
        Agreement.To([("D", WheelPrices.Of(Tables, Turned, times))], () =>
            DailyEvents.LuckyWheelLottery(times, WhileOpen(draw => StartRoutine(StartRotationRoulette(draw)))));
    }

    IEnumerator StartRotationRoulette(JsonTree data)
    {
        (m_isTurning, m_skipRoulette, m_lastClickTime) = (true, false, 0);
        // The gains are kept before the first yield, so that OnClose can still show them if the
        // screen goes away in mid-turn.
        m_prizes = ZemItemController.GainsOf(data.GetSubJsonTreeList("syncItem"));
        // Nothing else may be touched until the wheel stands still.
        xSubObject("FullScreenBlock").SetActive(true);
        if (PlayerPrefsManager.GetInt(RouletteSkip, 0) != 1)
            yield return StartRoutine(ShowDraws(data.GetTree("IDs")));
        ShowPrizes();
    }

    /// <summary>Turns the wheel to each prize that was drawn, or shows all at once when the player has seen enough.</summary>
    IEnumerator ShowDraws(JsonTree drawn)
    {
        // The draw maps prize ids, which count from 1, to how often each came up; slots count from
        // 0. So 3 drawn twice and 7 drawn once become the slots 2, 2 and 6, which are then mixed.
        var slots = drawn.GetKeys().SelectMany(id =>
            Enumerable.Repeat(int.Parse(id) - 1, drawn.GetInt(id))).ToList();
        XUtil.Shuffle(slots);
        var hits = new Dictionary<int, int>();
        Plate.Reset();
        foreach (var slot in slots)
        {
            if (m_skipRoulette)
                break;
            yield return Plate.TurnTo(slot);
            Hit(slot);
            if (!m_skipRoulette)
                yield return new WaitSeconds(Rest);
        }
        // Without a skip each slot has been marked in the loop. After one, the marks and counts
        // are cleared first and then all slots are marked anew, since those already reached would
        // otherwise count twice.
        if (!m_skipRoulette)
            yield break;
        Plate.Reset();
        hits.Clear();
        slots.ForEach(Hit);
        yield return new WaitSeconds(Rest);

        void Hit(int slot)
        {
            // For the slots 2, 2 and 6, slot 2 is passed 1 and then 2. A single draw passes 0
            // instead of a count.
            hits[slot] = hits.GetValueOrDefault(slot) + 1;
            Plate.Hit(slot, slots.Count > 1 ? hits[slot] : 0);
        }
    }

    void ShowPrizes()
    {
        // The flag must fall before Refresh below, which otherwise returns without touching the
        // wheel.
        m_isTurning = false;
        xSubObject("FullScreenBlock").SetActive(false);
        if (m_prizes is not { } prizes)
            return;
        // Both the end of the routine and OnClose come here. Emptying the field first makes the
        // second call stop at the check above, so the prizes are shown once.
        m_prizes = null;
        Refresh();
        UIMgr.instance.PlaySound("sound/sound_success1");
        UISpecialReward.ShowUI(prizes, _ => UITaskReward.ShowGetRewardsFlowToTopLeft(prizes));
    }

    /// <summary>Two quick clicks end the show.</summary>
    void SkipOnDoubleClick(bool isDown)
    {
        if (!isDown)
            return;
        // Presses at 10.0 and 10.3 are 0.3 apart and skip; at 10.0 and 10.6 they don't. The |=
        // keeps a skip that was already asked for when a slower press follows.
        m_skipRoulette |= Time.RealNow - m_lastClickTime < DOUBLE_CLICK_THRESHOLD;
        m_lastClickTime = Time.RealNow;
    }
}
