using System.Collections;
using System.Globalization;

namespace Crownmere;

/// <remarks>What pops up by itself after a log-in, one screen after the other.</remarks>
public sealed partial class CityMgr
{
    /// <summary>After so many pop-ups the player has seen enough for now.</summary>
    const int FewPopups = 2;

    const float Breath = 0.5f;

    /// <summary>What pops up for a player, by the kind that the server chose.</summary>
    static readonly Dictionary<int, Action> s_offers = new()
    {
        [1] = static () => UIFirstStored.ShowInQueue("GIFT"),
        [2] = static () => UIFirstStored.ShowInQueue("H3"),
        [3] = static () => UIWelfareActivity.ShowInQueue("RandomGift"),
        [4] = static () => UIStoredValueNew.ShowInQueue(),
        [5] = static () => UIKingdomSale.Show(UIKingdomSale.EKingdomSaleType.KINGDOM_SALE),
        [6] = static () => UIFirstStored.ShowInQueue("H7"),
        [7] = static () => UIFirstStored.ShowInQueue("7"),
        [8] = static () => UIWelfareActivity.ShowInQueue("MonthCardGift"),
    };

    /// <summary>Whoever only looks around finds nothing in his way.</summary>
    public static bool IsVisit { get; set; }

    /// <summary>The city opens after a log-in, and what pops up then is still to come.</summary>
    public bool IsArriving { get; private set; }

    public void LoginPopup()
    {
        var queue = UIShowQueueMgr.instance!;
        if (GlobalManager.main_actor?.GetPropController() is not { } player)
        {
            GlobalManager.LogException(new InvalidOperationException("LoginPopup, main actor is null"));
            return;
        }
        if (player.GetInt("del_account_time") > 0)
            queue.ShowUI("DeleteAccountTipUI");
        GuideActionManager.MeetLate();
        if (player.GetSubJsonTree("player_return_back") is { Count: > 0 } back)
            queue.ShowUI("NewServerTipsUI", back);
        if (player.GetBool("show_star"))
        {
            UIPingFen.Show();
            player.SetBool("show_star", false, false);
        }
        TellOfGift(player);
        Alliance.CheckShowUnionBattleTip();
        if (Features.CheckFeatureIsUnlock("SIGNIN_DAILY") && UIDailySignIn.IsDue)
            UIDailySignIn.ShowInQueue();
        UIGuideBind.Remind();
        UILoginShowVip.Greet();
        UIAncientHerald.Announce();
        UICrossWarTips.Announce();
        StartRoutine(OfferAtLast(player, queue.ShownCount));
    }

    /// <summary>
    /// An offer waits until all that is of use was seen. It doesn't come after many others, nor to somebody who has begun to play or
    /// whom an arrow leads.
    /// </summary>
    static IEnumerator OfferAtLast(PropController player, int shownBefore)
    {
        var queue = UIShowQueueMgr.instance!;
        do
            yield return new WaitSeconds(Breath);
        while (!queue.IsIdle);
        if (player.IsAlive() && queue.ShownCount - shownBefore < FewPopups && UIShowQueueMgr.IsCityFree
            && ArrowManager.GetNameArrowShow() is null)
            ShowOffer(player);
    }

    static void ShowOffer(PropController player)
    {
        var kind = player.GetInt("payment_first.pop_type");
        if (player.GetInt("kingdomSale.pop") == 1)
            UIKingdomSale.Show(UIKingdomSale.EKingdomSaleType.KINGDOM_SALE);
        else if (s_offers.TryGetValue(kind, out var offer))
            offer();
        else if (player.GetSubJsonTree($"payment_first.pop_data.{kind}") is { } other && other.GetInt("fn") == 0)
            UIStoredValueNew.ShowIdInQueue(other.GetString("id"), "boss_tips11");
    }

    /// <summary>
    /// The message names the first thing only; all of them fly to the bag. Whoever left before its turn reads of it the next time.
    /// </summary>
    static void TellOfGift(PropController player)
    {
        const string New = "res_send";
        var untold = $"{Lord.uid}_untold_gift";
        var gift = JsonTree.Parse(PlayerPrefs.GetString(untold)) ?? new();
        foreach (var (id, count) in player.GetTree(New))
            gift[id] = gift.GetInt64(id) + Convert.ToInt64(count, CultureInfo.InvariantCulture);
        if (gift.Count == 0)
            return;
        player.SetSubJsonTree(New, new(), false);
        PlayerPrefs.SetString(untold, gift.ToString());
        var item = gift.GetKeysArray()[0];
        var name = Localization.Get(ConfigManager.GetConfig("item", item)?.GetString("name") ?? item);
        UIMessageBox.ShowInQueue(MessageBoxMode.OK,
            $"{Localization.Get("blast_warehouse_03")} {Tints.Better}[{name}]x{gift.GetInt(item):N0}",
            "blast_warehouse_01", _ =>
            {
                PlayerPrefs.DeleteKey(untold);
                UITaskReward.ShowGetRewardsFlowToTopLeft(gift);
            });
    }
}
