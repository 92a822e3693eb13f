/*
 * Draws the hoard's chests, their prices and the bar of rewards for opening many, and handles the
 * clicks on them. WireHoard sets up the lasting listeners and the bar's steps once, while
 * UpdateStarHoard redraws what changes. Paid actions go through Pay, which compares the price with
 * the coins in the view before the server is asked. The answers are copied into the hoard's
 * section by Take or Gain, which then draw the chosen tab again.
 */
namespace Crownmere;

/// <remarks>The hoard: nine chests of different worth, and rewards for opening many.</remarks>
public sealed partial class UIWatchStar
{
    JsonTree Hoard => m_data.GetSubJsonTree(HoardData)!;

    /// <summary>
    /// Counts the open ones among the chests that stand now. The reward bar goes by open_box_num
    /// instead, which Renew doesn't touch.
    /// </summary>
    int Opened => Enumerable.Range(1, StarGifts.Chests).Count(chest => Hoard.GetInt($"get_secret_box.{chest}") > 0);

    static int ChestPrice => ConfigManager.rules.GetInt("secret_shop_coin");

    static int NewChestsPrice => ConfigManager.rules.GetInt("secret_shop_reset." + ITEM_ID_SECRET);

    public void UpdateStarHoard(JsonTree data)
    {
        var view = Content("StarHoard");
        ShowTime(view);
        ShowRule("starGaSeReRule", ConfigManager.rules.GetInt("secret_shop_free"));
        view.GetWidget<Label>("Title01").SetText(Localization.Get("starGaClickOpen", ChestPrice));
        view.GetWidget<Label>("Num").SetText(XUtil.ToFormatString(data.GetInt("secret_num"), 1));
        UpdateStarHoardSchedule(data);
        UpdateStarHoardBox(data);
    }

    void WireHoard()
    {
        var rows = Table("star_secret_num");
        xButton("AwardBtn").SetListener(static _ => UIWatchStarHoardMayGain.Show());
        xButton("ShopBtn").SetListener(_ => CelebrationOnClick("StarStore"));
        xWidget<XBoxProgressBar2>("XBoxProgressBar").InitBox([.. rows.GetKeys().Select(id => new BoxItem
        {
            id = id, score = rows.GetInt(id + ".num"), reward = rows.GetSubJsonTree(id + ".reward")!,
        })], static (cell, step) =>
        {
            cell.GetWidget<Label>("Label").SetText($"{step.score}");
            // The cell has room for the first item of the reward; a click on a step not yet
            // reached shows the whole.
            if (JsonTree.ToID_CountArray(step.reward) is [var (item, count), ..])
                cell.GetWidget<XZemViewBox>("vb").SetItem(item, count);
        });
        for (var chest = 1; chest <= StarGifts.Chests; chest++)
        {
            // Made inside the loop so that each listener keeps its own number. Capturing the loop
            // variable would give them all the value after the last chest.
            var id = $"{chest}";
            xSubObject("Boxs/" + id).SetListener(_ =>
            {
                // Looked up at the click, since chests open and are renewed after the wiring. A
                // click on an open one does nothing.
                if (Hoard.GetInt("get_secret_box." + id) == 0)
                    UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("starGaOpenTruhe2", ChestPrice),
                        () => Pay(ChestPrice, () => OpenChests(id)));
            });
        }
        xButton("Btns/Btn1").SetListener(_ => Pay(NewChestsPrice, Renew));
        xButton("Btns/Btn1_free").SetListener(_ => Renew());
        // Charges for the closed chests alone: with 4 of 9 open, five times the price of one.
        xButton("Btns/Btn2").SetListener(_ => Pay(ChestPrice * (StarGifts.Chests - Opened), () => OpenChests(StarGifts.AllChests)));
    }

    void UpdateStarHoardSchedule(JsonTree data)
    {
        var opened = data.GetInt("open_box_num");
        xLabel("Jindu").SetText($"{Localization.Get("rank_key_6")} {opened}");
        // With 12 opened, an untaken step at 10 glows and can be claimed, while one at 20 is grey
        // and only shows its contents. The listeners are set at each drawing because they hold the
        // count and the taken mark of that moment.
        xWidget<XBoxProgressBar2>("XBoxProgressBar").UpdateProgress(opened, (cell, step) =>
        {
            var box = cell.GetWidget<XZemViewBox>("vb");
            var isTaken = data.GetInt("get_store_secret." + step.id) != 0;
            box.SetGray(opened < step.score);
            cell.GetElement("Guo").SetActive(isTaken);
            cell.GetElement("glow").SetActive(!isTaken && opened >= step.score);
            box.gameObject.SetListener(_ =>
            {
                if (isTaken)
                    return;
                if (opened < step.score)
                    UISpecialReward.ShowUI(step.reward);
                else
                    Activities.GetStoreSecretReward(step.id, Gain(HoardData, null, "get_store_secret"));
            });
        });
    }

    void UpdateStarHoardBox(JsonTree data)
    {
        for (var chest = 1; chest <= StarGifts.Chests; chest++)
        {
            var worth = data.GetInt($"box_quality.{chest}") switch { 1 => "putong", 2 => "gaoji", _ => "teji" };
            var isOpen = data.GetInt($"get_secret_box.{chest}") > 0;
            // The last digit is 1 for closed and 2 for open, so an open chest of quality 2 gets
            // "baoxiang_gaoji2".
            xWidget<Sprite>($"Boxs/{chest}/icon").SetSpriteName($"baoxiang_{worth}{(isOpen ? 2 : 1)}");
            xSubObject($"Boxs/{chest}/glow").SetActive(!isOpen);
        }
        // New chests are free once all are open, even with the day's free ones used up. Otherwise
        // free_reset_num must still be below the limit.
        var isFree = Opened == StarGifts.Chests || data.GetInt("free_reset_num") < ConfigManager.rules.GetInt("secret_shop_free");
        xSubObject("Btns/Btn1").SetActive(!isFree);
        xSubObject("Btns/Btn1_free").SetActive(isFree);
        var (coins, rest) = (Hoard.GetInt("secret_num"), ChestPrice * (StarGifts.Chests - Opened));
        xWidget<PriceTag>("Btns/Btn1").Show(ITEM_ID_SECRET, NewChestsPrice, coins >= NewChestsPrice);
        if (rest > 0)
            xWidget<PriceTag>("Btns/Btn2").Show(ITEM_ID_SECRET, rest, coins >= rest);
        else
            xWidget<PriceTag>("Btns/Btn2").Hide();
        xButton("Btns/Btn2").IsEnabled = Opened < StarGifts.Chests;
        // At midnight the free ones are back.
        var wait = isFree ? 0 : TimeMgr.instance.GetNextDayStartTimeStamp() - Now;
        // The wait is 0 while renewing is free. Otherwise it ends with the day, and the count is
        // then set to 0 in the view without asking the server, so that the free button can come
        // back.
        Phase.Show(null, xWidget<XCountdown>("refreshTime"), Localization.Get("stars_free_in"), wait, () =>
        {
            Hoard["free_reset_num"] = 0;
            UpdateStarHoardBox(Hoard);
        });
    }

    /// <summary>
    /// Only checks; it takes no coins from the view. The new count comes with the server's answer
    /// to the action in "then".
    /// </summary>
    void Pay(int price, Action then)
    {
        if (Hoard.GetInt("secret_num") < price)
            UIMgr.instance.ShowMessage("starGaCoinNo");
        else
            then();
    }

    void Renew() => Activities.ResetStoreSecretBox(Take(HoardData, null, "get_secret_box", "box_quality", "free_reset_num", "secret_num"));

    /// <summary>
    /// Sun coins are among the copied parts because the store reads its purse from this same
    /// section.
    /// </summary>
    void OpenChests(string id) =>
        Activities.OpenStoreSecretBox(id, Gain(HoardData, null, "get_secret_box", "secret_num", "open_box_num", "sun_num"));
}
