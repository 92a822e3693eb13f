/*
 * Fills four tabs of the hub: VIP gifts, cards, chests and the linked address. The first three get
 * their view from the answer to a request, the last reads the player's data directly. Gifts of VIP
 * levels and cards redraw the tab through RefreshView after a claim, while the address relies on
 * the hub listening to mailBindInfo. Cards and chests also read m_isNew, which the hub sets just
 * before it calls them, so that scrolling to a card or picking a chest happens only when the tab
 * comes into view.
 */
namespace Crownmere;

/// <remarks>Gifts for VIP levels, cards that bring something each day, chests, and the gift for an address.</remarks>
public sealed partial class UIWelfareActivity
{
    /// <summary>
    /// The first two are the kinds sent when a card's gift is taken; the third is compared with
    /// "sort" in the pack's row.
    /// </summary>
    const int FirstCard = 4, OtherCard = 5, ForReturners = 3;

    void WireVipInfo() => xButton("vipBtn").SetListener(static _ => UIVIP.Show());

    /// <summary>Gifts that wait come first, those that were taken last.</summary>
    void UpdateVipInfo(JsonTree view)
    {
        // A gift that is ready sorts as -1, before the other states, which go by their own number;
        // equal states go by level. With levels 5 and 2 ready, 2 stands before 5.
        var levels = view.GetTree("list").GetKeys()
            .Select(level => (Level: int.Parse(level), State: view.GetInt($"list.{level}.fn")))
            .OrderBy(static gift => gift.State == RewardState.Ready ? -1 : gift.State).ThenBy(static gift => gift.Level);
        xLabel("yourVip").SetText(Localization.Get("welfare_your_vip", Lord.vip_level));
        var list = xWidget<XList>("vipList");
        list.Fill(levels, (cell, gift) =>
        {
            cell.GetWidget<Sprite>("badge").SetSpriteName($"vip_{gift.Level}");
            RewardRow.Wrap(cell, "gifts", ConfigManager.GetConfig("payment_vip_effect", gift.Level)?.GetSubJsonTree("item"));
            cell.GetElement("taken").SetActive(gift.State == RewardState.Taken);
            var button = cell.GetWidget<Button>("take");
            button.gameObject.SetActive(gift.State != RewardState.Taken);
            button.SetButtonSpriteName(gift.State == RewardState.Ready ? "button_teal" : "button_amber");
            button.SetTextKey(gift.State == RewardState.Ready ? "word_receive" : "prison_51");
            button.SetListener(_ =>
            {
                // A gift that isn't ready has nothing to claim, so its button leads to the VIP
                // window.
                if (gift.State != RewardState.Ready)
                {
                    UIVIP.Show();
                    return;
                }
                UIMgr.instance.PlayClaim();
                Activities.GetVipGift(gift.Level, WhileOpen(_ => RefreshView()));
            });
        });
        list.Layout(false);
    }

    /// <summary>Cards whose gift waits come first, then those that can be bought.</summary>
    void UpdateMonthInfo(JsonTree view)
    {
        var cards = view.GetTree("month_card_list");
        // Ids without a row are dropped, because UpdateMonth counts on the row being there. Values
        // of 0 sort before 1: is_get 0 with can_buy 0, then is_get 0 with can_buy 1, then is_get
        // 1. Ids are compared as numbers, so 9 stands before 10.
        var order = cards.GetKeys().Where(static id => ConfigManager.GetConfig("payment_pc_h5", id) is not null)
            .OrderBy(id => cards.GetInt(id + ".is_get")).ThenBy(id => cards.GetInt(id + ".can_buy"))
            .ThenBy(static id => int.Parse(id));
        var list = xWidget<XList>("cardList");
        var wanted = viewData?.GetString("extPara.monthCardId") ?? "";
        list.Fill(order, (cell, id) =>
        {
            // The name lets the wanted card be found among the cells below.
            cell.Name = id;
            UpdateMonth(cell, cards.GetSubJsonTree(id)!, id);
        });
        // Only when the tab has just come into view; a refresh after a claim must not move the
        // list under the player's hand.
        if (m_isNew && list.FirstOrDefault(cell => cell.gameObject.Name == wanted) is { } card)
            xWidget<ScrollView>("cardList").SetGameObjectOnView(card.gameObject, instant: true);
    }

    void UpdateMonth(GameObject cell, JsonTree card, string paymentId)
    {
        var row = ConfigManager.GetConfig("payment_pc_h5", paymentId)!;
        var isElite = paymentId == ZemShopController.PAYMENT_VIP_PASS_ID;
        var gifts = isElite ? Shop.GetEliteMonthCardReward() : row.GetTree("item");
        var isOn = Now < card.GetInt("end_time");
        // Three things must hold: the card still runs, next_time is 0 and is_get is 0. If it runs
        // but one of the others fails, the button stays visible, disabled, with "word_aReceive".
        var isReady = isOn && card.GetInt("next_time") == 0 && card.GetInt("is_get") == 0;
        cell.GetWidget<Sprite>("ground").SetSpriteName(PackPage.LoadTextureName(row.GetString("background_key")));
        cell.GetComponent<PackOffer>()!.Show(paymentId);
        XListEx.UpdateReward(cell.GetWidget<XList>("gifts"), gifts);
        cell.GetWidget<Button>("details").SetListener(_ =>
            UIMgr.instance.ShowMessageBox($"{Localization.Get("month_tips2")}: {Words(gifts)}"));
        cell.GetElement("atOnce").SetActive(!isOn);
        cell.GetWidget<Label>("diamonds").SetText(XUtil.ToFormatString(PackExtras.Diamonds(row), 1));
        cell.GetWidget<Label>("points").SetText(XUtil.ToFormatString(row.GetInt("score"), 1));
        cell.GetElement("sale").SetActive(!isOn);
        // Cards with sort 3 can be bought only while the RETURN feature is unlocked; the others
        // always can.
        cell.GetWidget<Button>("Buy").IsEnabled = row.GetInt("sort") != ForReturners || Features.CheckFeatureIsUnlock("RETURN");

        var (clock, take) = (cell.GetWidget<XCountdown>("runs"), cell.GetWidget<Button>("take"));
        // Stopped even if the card has run out, so that no countdown from an earlier drawing goes
        // on in this cell.
        clock.StopCountDown();
        clock.gameObject.SetActive(isOn);
        if (isOn)
        {
            clock.before_string = Localization.Get("word_validityPeriod") + " ";
            clock.StartCountdown(card.GetInt("end_time") - Now, RefreshView);
        }
        take.gameObject.SetActive(isOn);
        take.IsEnabled = isReady;
        take.SetTextKey(isReady ? "word_receive" : "word_aReceive");
        take.SetListener(_ =>
        {
            UIMgr.instance.PlayClaim();
            // "month1" gives 4, any other key 5; the payment id goes along to name the card
            // itself.
            var kind = card.GetString("list.background_key") == "month1" ? FirstCard : OtherCard;
            Activities.TakeRewards(kind, WhileOpen(_ => RefreshView()), paymentId);
        });
    }

    /// <summary>When their time is over there are others. The hub closes when there are none.</summary>
    void UpdateRandomBox(JsonTree view)
    {
        var chests = ZemActivityController.GetRandomItems();
        var left = view.GetInt("rand_gift_data.last_time");
        // Must come before the random pick and the carousel, which need at least one chest.
        if (chests.Count == 0 || left < 1)
        {
            CloseUI();
            return;
        }
        // One time holds for the whole set, so each chest gets the same.
        foreach (var chest in chests)
            chest["last_time"] = left;
        // On a refresh null is passed instead of a new random position. Next gives 0 to Count - 1.
        xSubObject("chests").GetComponent<PackCarousel>()!.Show(chests, RefreshView,
            m_isNew ? GlobalManager.random.Next(chests.Count) : null);
        // Cells and chests are paired by position, so this follows Show and relies on both having
        // the same order.
        foreach (var (cell, chest) in xWidget<XList>("ActivityList").Zip(chests))
            cell.gameObject.GetWidget<Label>("desc_key2").SetText(Localization.Get("D_payment_tips5",
                XUtil.ToFormatString(PackExtras.Diamonds(chest), 1),
                XUtil.ToFormatString(chest.GetInt("item_diamond_value"), 1)));
    }

    void UpdateBindMail()
    {
        Activities.RealBindMailPanel();
        var isBound = Activities.IsBindEmail();
        var isTaken = Player.GetInt("mailBindInfo.reward") > 0;
        // The address can't be changed again until bind_mail_time has passed since m_b_time: with
        // a rule of 600, a link made 200 ago still disables the button.
        var isSoon = isBound && isTaken && Now - Player.GetInt("mailBindInfo.m_b_time") < ConfigManager.rules.GetInt("bind_mail_time");
        UpdateBindMailReward(!isBound || !isTaken);
        xLabel("address").SetText(isBound && isTaken ? Markup.Escape(Activities.BoundMail) : "");
        xLabel("addressWords").SetTextKey(isBound && isTaken ? "emailBindChange" : "bindMailgetBonus");
        var main = xButton("addressBtn");
        // Three states in turn: not linked, linked with the gift waiting, linked with the gift
        // taken. The listener below tests the same flags and must stay in step.
        main.SetTextKey(!isBound ? "bindMail" : isTaken ? "emailBindNew" : "word_reclaim");
        main.IsEnabled = !isSoon;
        main.SetListener(_ =>
        {
            if (!isBound)
                UIBindMailSetPassWord.Show(UIBindMailSetPassWord.First);
            else if (isTaken)
                UIBindMail.Show(UIBindMail.ChangeAddress);
            else
                Activities.GetBindMailReward(null);
        });
        xSubObject("passwordBtn").SetActive(isBound);
        xSubObject("addressBtns").LayRow(gap: 16);
        xButton("passwordBtn").SetListener(static _ => UIBindMailSetPassWord.Show(UIBindMailSetPassWord.NewPassword));
    }

    /// <summary>
    /// The gifts are listed until the address is linked and the gift taken; after that the list
    /// gets null.
    /// </summary>
    void UpdateBindMailReward(bool isShow) =>
        XListEx.UpdateReward(xWidget<XList>("addressGifts"), isShow ? ConfigManager.GetConfig("mail_reward", "1") : null);

    static string Words(JsonTree gifts) =>
        string.Join(", ", gifts.GetKeys().Select(id => $"{ZemItemController.GetItemName(id)} ×{gifts.GetInt(id):N0}"));
}
