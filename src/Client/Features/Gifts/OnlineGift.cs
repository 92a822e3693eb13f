/*
 * Shows one gift at a time: the first of GiftsThatWait or, failing that, the next online gift with
 * a countdown. Show draws what is already known and then asks the server; changes of the watched
 * properties bring Refresh again. Refresh chooses kind and id, RewardOf finds the contents, and
 * the button hands the kind to Take. After the reply OnTaken refreshes once more and then tells
 * the caller.
 */
using static Crownmere.ZemActivityController;

namespace Crownmere;

/// <summary>
/// The gift that waits for the player, or the one that he gets for staying and how long it is awaited; it hides when there is none.
/// Its layout is the part "online_gift".
/// </summary>
public sealed class OnlineGift : XUIBehaviour
{
    const string Vigour = "icon_energy";

    Action? m_taken;

    /// <param name="taken">Runs when the player has taken the gift.</param>
    public void Show(Action taken)
    {
        m_taken = taken;
        Refresh();
        Activities.ViewAccumulateReward(null);
    }

    /// <summary>
    /// The lord's level is watched too, because a level gift begins to wait once he reaches its
    /// condition, though nothing under ViewAccumulateReward has changed.
    /// </summary>
    public override void OnStart() => RefreshOn("ViewAccumulateReward", "daily_stamina", "first_pay_gift", "lord.lv");

    protected override void Refresh()
    {
        var online = Player.GetString("ViewAccumulateReward.online_reward.id");
        var waiting = GiftsThatWait.Take(1).ToList();
        // The order in GiftsThatWait decides: a first purchase goes before an online gift, and a
        // meal comes last. With none waiting, the coming online gift is previewed under its id.
        var (kind, id) = waiting is [var first] ? first : (Gift.Online, online);
        var reward = RewardOf(kind, id);
        // A meal has no reward tree, so a missing one hides the part for the other kinds only;
        // further down the vigour icon takes the place of the contents.
        gameObject.SetActive(kind == Gift.Meal || reward is not null);
        xLabel("title").SetText(kind switch
        {
            Gift.Login => Localization.Get("shop_gift_login", id),
            Gift.Level => Localization.Get("shop_gift_level", ConfigManager.GetConfig("d_reward_level", id)?.GetInt("condition")),
            Gift.Meal => Localization.Get("shop_gift_meal"),
            Gift.FirstPurchase => Localization.Get("shop_gift_first"),
            _ => Localization.Get("shop_gift"),
        });
        var hero = kind == Gift.FirstPurchase ? GetFirstPaymentGiftHeroID() : "";
        var things = reward?.GetKeys() ?? [Vigour];
        if (hero != "")
            things.Insert(0, hero);
        xWidget<XList>("rewards").Fill(things, (cell, item) =>
        {
            if (item == hero)
                cell.GetComponent<XZemViewBox>()!.SetIcon(ConfigManager.GetRow("hero", hero).GetString("icon"), 1);
            else if (reward is null)
                cell.GetComponent<XZemViewBox>()!.SetIcon(Vigour, ConfigManager.rules.GetInt("daily_stamina"));
            else
                cell.GetComponent<XZemViewBox>()!.SetItem(item, reward.GetInt(item));
        });
        xSubObject("TakeBtn").SetActive(waiting.Count > 0);
        xButton("TakeBtn").SetListener(_ => Take(kind));
        xSubObject("label_countdown").SetActive(waiting.Count == 0);
        if (waiting.Count == 0)
            xWidget<XCountdown>("label_countdown").StartCountdown(Activities.NextOnlineGift - Now, null);
    }

    static JsonTree? RewardOf(Gift kind, string id)
    {
        // While the event runs, its reward replaces that of the online gift; without an entry for
        // this id the usual table counts.
        if (kind == Gift.Online && Now < Player.GetInt("themeActivity.reward_time")
            && Player.GetSubJsonTree($"themeActivity.reward_online.task.{id}.reward") is { } festive)
            return festive;
        return kind == Gift.Meal ? null : kind == Gift.FirstPurchase ? FirstGiftItems
            : ConfigManager.GetConfig(kind switch
            {
                Gift.Login => "d_reward_login",
                Gift.Level => "d_reward_level",
                _ => "d_reward_online",
            }, id)?.GetSubJsonTree("reward");
    }

    void Take(Gift kind)
    {
        if (kind == Gift.Meal)
            Activities.GetDailyStamina(OnTaken);
        else if (kind == Gift.FirstPurchase)
            Activities.GetFirstPaymentGift(OnTaken);
        else
            Activities.TakeRewards((int)kind, OnTaken);
    }

    void OnTaken(JsonTree reply)
    {
        UIMgr.instance.PlaySound("sound/click_finish", OtherManager.Voice_Sound);
        // TakeRewards and GetDailyStamina book the gift before they call back, so this already
        // finds the next one.
        Refresh();
        m_taken?.Invoke();
    }
}
