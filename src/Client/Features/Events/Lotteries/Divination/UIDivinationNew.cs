/*
 * Runs the main window of the divination. Show asks the server for the view before it opens the
 * window, and from then on the methods read the player's data through View, not the message.
 * OnStart builds the cards and chests and sets the listeners; OnShow and the closing of the prize
 * window go through ShowAll, which refreshes buttons, chests, stones, dots and cards. Later
 * answers and events redraw just what they touch, such as ShowStones when the bag changes.
 */
namespace Crownmere;

/// <summary>
/// The divination: nine cards are shuffled, and the player turns up one after the other for a price that rises. He chooses the great
/// prize among them himself.
/// </summary>
public sealed partial class UIDivinationNew : XUI
{
    internal const string Screen = "DivinationNewUI";

    const string Family = "luck_draw", ChestReward = "4";

    public UIDivinationNew() => (m_modal, m_event) = (MODAL_TYPE.MODAL_WITH_DARK, new("LUCK_DRAW"));

    public static void Show() => Activities.UpdateDivinationView(static view => Show(view));

    public static void Show(JsonTree msg) => UIMgr.instance.ShowUI(Screen, msg);

    public static void Close() => UIMgr.instance.CloseUI(Screen);

    static JsonTree View => Player.GetTree(ZemActivityController.Divination);

    public override void OnStart()
    {
        InitCards();
        var chests = ZemActivityController.GetDivineLotteryGameCostRewardCfg();
        xWidget<XBoxProgressBar>("Chests").InitBox([.. chests.GetKeys().Select(id =>
            new BoxItem { id = id, score = chests.GetInt(id + ".cost_num"), reward = chests.GetSubJsonTree(id + ".reward")! })]);
        xButton("ChestBtn").SetListener(_ => ShowTip(!xSubObject("ChestTip").ActiveSelf));
        xButton("CloseChests").SetListener(_ => ShowTip(false));
        xButton("PayBtn").SetListener(_ => TakePack());
        xButton("TaskBtn").SetListener(static _ => UIDivinationNewTask.Show(View));
        xButton("StoreBtn").SetListener(static _ => UIDivinationMysteryStore.Show(View));
        xButton("RuleBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("Divine_play_event5"), "word_ruleDescription"));
        xButton("StartBtn").SetListener(_ => StartRound());
        // The callback runs when the prize window closes, with or without a new choice, so ShowAll
        // must cope with an unchanged round.
        xButton("FinishBtn").SetListener(_ => UIDivinationNewSelectReward.Show(WhileOpen(_ => ShowAll())));
        xButton("RecordBtn").SetListener(_ => UIDivinationRecord.Show(Record));
        Guide.SetEventListener("divination", this, _ => ShowDots());
        Player.SetPropertyChangeEventListener("bagView.item_list", this, _ => ShowStones());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
    }

    public override void OnShow(XEvent e) => ShowAll();

    public override void OnEscape()
    {
        base.OnEscape();
        UIMgr.instance.CloseUI("WeekBoxRewardUI");
    }

    /// <summary>The chests take the place of the cards. Those that were moving lie still when they come back.</summary>
    void ShowTip(bool isShown)
    {
        xSubObject("ChestTip").SetActive(isShown);
        xSubObject("Cards").SetActive(!isShown);
        if (!isShown)
            ShowCards();
    }

    void ShowAll()
    {
        // The shuffle is known only to this window. Once it is forgotten, a round counts as begun
        // only if a card was turned.
        m_isShuffled = false;
        ShowPayButton();
        ShowChests();
        ShowStones();
        ShowDots();
        Phase.Count(xWidget<XCountdown>("EndTime"), null, ("personal_activity_3", View.GetInt("end_time")));
        ShowTip(false);
    }

    void ShowPayButton() => xSubObject("PayBtn").SetActive(View.GetString("pay_id") is not ("" or "0"));

    void ShowDots()
    {
        xSubObject("PayBtn").SetGuidePoint(Guide.IsNeedHandle("divination.freeReward"));
        xSubObject("TaskBtn").SetGuidePoint(Guide.IsNeedHandle("divination.daily"));
    }

    void ShowStones()
    {
        xLabel("Stones").SetText(XUtil.ToFormatString(Bag.GetItemCount(ItemIds.StarStone), 1));
        // Each card turned can change the price, so the backs that still show one are brought up
        // to date.
        foreach (var card in m_tarots)
            card.ChangeNum($"{Cost}");
    }

    void ShowChests()
    {
        var chests = ZemActivityController.GetDivineLotteryGameCostRewardCfg();
        var spent = View.GetInt("cost_num");
        var goals = chests.GetKeys().ConvertAll(id => chests.GetInt(id + ".cost_num"));
        // A chest waits when its goal is reached, equality included, and its reward isn't marked
        // 1.
        var waits = chests.GetKeys().Exists(id => chests.GetInt(id + ".cost_num") <= spent && View.GetInt("cost_reward." + id) != 1);
        // Find gives 0 when no goal is left. With goals 10, 30 and 60, spending 30 shows 60 as the
        // next one; spending 70 finds none and falls back to the greatest, 60. Without chests it
        // is 0.
        var next = goals.Find(goal => goal > spent);
        xLabel("ChestNum").SetText(XUtil.OutOf(spent, next > 0 ? next : goals.DefaultIfEmpty(0).Max()));
        xSubObject("ChestGlow").SetActive(waits);
        xWidget<TweenRotation>("ChestIcon").Enabled = waits;
        // The turning may have stopped at some angle, so the icon is set straight again.
        xSubObject("ChestIcon").LocalAngles = default;
        // The answer's "cost_reward" is in the player's data before the callback runs, so
        // ShowChests draws from the new state.
        xWidget<XBoxProgressBar>("Chests").SetProgress(spent, View.GetSubJsonTree("cost_reward"), id =>
            Activities.GetDivineReward(ChestReward, id, WhileOpen(reply =>
            {
                Fly(reply);
                ShowChests();
            })));
    }

    /// <summary>The first pack is free, and others can be bought.</summary>
    void TakePack()
    {
        var pack = View.GetString("pay_id");
        // The free pack comes first: its answer sets "free_reward" to 1, so the next click offers
        // the paid one.
        if (View.GetInt("free_reward") == 0)
            UISpecialReward.ShowUI(ConfigManager.rules.GetTree("poker_free_pack"), _ => Activities.GetDivineReward("1", "1", Fly));
        else
            UIBuyGiftMessageBox.Show(pack, _ => Shop.BuyItem(pack));
    }

    void OnPayNotice(XEvent e)
    {
        // Payments of another type, and ids that the table doesn't know, are passed over. The view
        // is asked for anew because PayBtn depends on its "pay_id".
        if (ConfigManager.GetConfig("payment_pc_h5", e.ps.GetString("data.info.id"))?.GetString("type") == Family)
            Activities.UpdateDivinationView(WhileOpen(_ => ShowPayButton()));
    }

    static void Fly(JsonTree reply) => ZemItemController.FlowAddItem(reply.GetSubJsonTreeList("syncItem"));
}
