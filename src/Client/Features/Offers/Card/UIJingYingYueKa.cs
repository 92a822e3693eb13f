/*
 * Shows one month card in two states: with a buy button while it does not run, and with a claim
 * button and countdowns while it does. The window keeps no state of its own: each Refresh reads
 * the player's data under Path and the config tables again. Show waits for the server's answer
 * before it opens, while ShowInQueue uses the data at hand. Purchase, claim and countdowns all end
 * in ViewAccumulateReward, which asks for fresh data.
 */
namespace Crownmere;

/// <summary>The elite card: what it brings each day, how that grows, and today's gift for who has it.</summary>
public sealed class UIJingYingYueKa : XUI
{
    const string paymentId = ZemShopController.PAYMENT_VIP_PASS_ID, Path = "ViewAccumulateReward.month_card_list." + paymentId;
    const int FirstCard = 4, EliteCard = 5;

    static JsonTree Pack => ConfigManager.GetRow("payment_pc_h5", paymentId);

    static JsonTree Card => Player.GetTree(Path);

    static bool IsOn => Activities.IsBuyMonthCard(paymentId);

    /// <summary>
    /// "next_time" is a number of seconds left, not a moment, so it is compared with 0 and not with
    /// Now. It stays as the server last told it, which is why the data must be fetched again when a
    /// countdown ends.
    /// </summary>
    static bool IsReady => IsOn && Card.GetInt("next_time") == 0 && Card.GetInt("is_get") == 0;

    public UIJingYingYueKa() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>Asks first how long it is until the next gift: what the log-in told grows old.</summary>
    public static void Show() => Activities.ViewAccumulateReward(static _ => UIMgr.instance.ShowUI("JingYingYueKaUI"));

    public static void ShowInQueue() => UIShowQueueMgr.instance!.ShowUI("JingYingYueKaUI");

    /// <summary>
    /// Null, an empty tree and a tree whose amounts are all 0 count as no reward; one amount above
    /// 0 is enough.
    /// </summary>
    public static bool CheckHaveReward(JsonTree? reward) => reward?.GetKeys().Exists(item => reward.GetInt(item) > 0) == true;

    public override void OnStart()
    {
        xButton("btn_recive").SetListener(_ => Take()); // sic
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("moreTimeMoreRewards"), "word_ruleDescription"));
        xSubObject("btn_buy").GetComponent<PackOffer>()!.Show(paymentId, static () => Activities.ViewAccumulateReward(null));
        RefreshOn(Path);
    }

    protected override void Refresh()
    {
        xSubObject("DetailBtn").SetActive(Activities.GetMonthCardExtraMul(paymentId) > 0);
        xSubObject("CardInfo").SetActive(!IsOn);
        xSubObject("ContainerTime").SetActive(IsOn);
        xLabel("cardName").SetTextKey(Pack.GetString("name"));
        xLabel("desc").SetTextKey(Pack.GetString("desc_key3"));
        // "end_time" is a moment, so Now is taken off to get seconds; "next_time" in ShowButtons
        // is passed as it is.
        Count("countDown", Card.GetInt("end_time") - Now, IsOn);
        xLabel("label_diamond").SetText($"{Localization.Get("word_D")} +{Pack.GetInt("diamond"):N0}");
        xLabel("VIPScore").SetText($"{Localization.Get("word_VIPPoints")} +{XUtil.ToFormatString(Pack.GetInt("score"), 1)}");
        ShowButtons();
        Fill("list", Shop.GetEliteMonthCardReward());
        ShowExtra();
    }

    void ShowButtons()
    {
        // Read once, so that button, dot, text and countdown agree within one drawing.
        var isReady = IsReady;
        xSubObject("btn_buy").SetActive(!IsOn);
        xSubObject("btn_recive").SetActive(IsOn);
        xSubObject("btn_recive").SetPossible(isReady);
        xSubObject("btn_recive/point").SetActive(isReady);
        xLabel("btn_recive/Label").SetTextKey(isReady ? "word_receive" : "word_aReceive");
        Count("countDownNext", Card.GetInt("next_time"), IsOn && !isReady);
    }

    /// <summary>What waits for somebody who comes back to the card, or how its gifts are about to grow.</summary>
    void ShowExtra()
    {
        var (rules, update) = (ConfigManager.rules, Card.GetInt("update_time"));
        var steps = ConfigManager.GetTable("month_up_reward");
        // With "renew_index" 2 and "update_time" passed, step becomes 3 if the table has a row
        // "3"; otherwise it stays 2, so the last row goes on serving.
        var (gifts, step) = (ConfigManager.GetTable("month_extra_reward"), Card.GetInt("renew_index"));
        // The server may not have gone on yet.
        if (Now >= update && gifts.ContainsKey($"{step + 1}"))
            step++;
        var gift = gifts.GetSubJsonTree($"{step}.reward");
        var paid = Card.GetInt("last_buy_time");
        // Needs a card that was bought once, no longer runs, and was last paid for at least
        // "month_extra" days ago: with 3, two days are too few and three are enough. A step
        // without a row gives a null gift, which counts as none.
        var isMissed = !IsOn && paid > 0 && (Now - paid) / Span.Day >= rules.GetInt("month_extra") && CheckHaveReward(gift);
        if (!isMissed)
            gift = update > Now && (update - Now) / Span.Day < rules.GetInt("month_show") ? Growth(steps, Card.GetInt("ext_index")) : null;
        xSubObject("extraReward").SetActive(CheckHaveReward(gift));
        xSubObject("grows").SetActive(!CheckHaveReward(gift));
        xSubObject("extraTips").SetActive(isMissed);
        // Growth returns a tree even when nothing grows, so this countdown depends on the time
        // window alone, while the boxes above depend on there being goods.
        Count("extraDowntime", update - Now, !isMissed && gift is not null);
        Fill("extraList", gift ?? JsonTree.Empty);
    }

    /// <summary>
    /// Keeps only what rises, as the difference: from 10 wood and 5 stone to 15 wood and 5 stone
    /// gives 5 wood. An item that stays level or falls is left out.
    /// </summary>
    static JsonTree Growth(JsonTree steps, int step)
    {
        var (now, next) = (steps.GetTree($"{step}"), steps.GetTree($"{step + 1}"));
        var more = new JsonTree();
        foreach (var item in next.GetKeys().Where(item => next.GetInt(item) > now.GetInt(item)))
            more[item] = next.GetInt(item) - now.GetInt(item);
        return more;
    }

    /// <summary>
    /// Items with an amount of 0 get no cell.
    /// </summary>
    void Fill(string list, JsonTree rewards) => xWidget<XList>(list).Fill(rewards.GetKeys().FindAll(item => rewards.GetInt(item) > 0),
        (cell, item) => cell.GetComponent<XZemViewBox>()!.SetItem(item, rewards.GetInt(item)));

    void Count(string label, int seconds, bool isShown)
    {
        xSubObject(label).SetActive(isShown);
        if (isShown)
            xWidget<XCountdown>(label).StartCountdown(seconds, static () => Activities.ViewAccumulateReward(null));
    }

    void Take()
    {
        // The button keeps its listener when nothing is ready, so the state is tested again at the
        // tap.
        if (!IsReady)
        {
            UIMgr.instance.ShowMessage("word_aReceive");
            return;
        }
        UIMgr.instance.PlayClaim();
        // The first argument follows the pack's "background_key": "month1" sends 4, any other
        // value sends 5.
        Activities.TakeRewards(Pack.GetString("background_key") == "month1" ? FirstCard : EliteCard,
            static _ =>
            {
                // Marking the gift as taken makes IsReady false at once, so another tap before the
                // next answer only shows the message.
                Player.SetInt(Path + ".is_get", 1, true);
                // Only the server knows how long it is until the next one.
                Activities.ViewAccumulateReward(null);
            }, paymentId);
    }
}
