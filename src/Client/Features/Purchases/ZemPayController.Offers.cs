/*
 * Brings the player's offers up to date after a purchase. UpdateOffers first looks for the packs
 * of the first offers and passes the others to UpdateOffer, which chooses by family. The helpers
 * below write the new state into Player and close or redraw the windows concerned. After finds the
 * successor within a family, and Thank shows the contents of what was bought.
 */
namespace Crownmere;

/// <remarks>What a purchase does to the offers: most lead to the next one of their family, or close.</remarks>
public sealed partial class ZemPayController
{
    /// <summary>The two packs of tokens, and what each adds to "pay_type".</summary>
    static readonly Dictionary<string, int> s_tokens = new() { ["48204"] = 1, ["48205"] = 2 };

    /// <summary>
    /// The order matters: a pack that is the current first offer is handled by its id, and its
    /// family's own case is then skipped.
    /// </summary>
    void UpdateOffers(string pack, JsonTree notice, int points)
    {
        var row = ConfigManager.GetRow(Packs, pack);
        var family = row.GetString("type");
        // With a "pop_type" of 3 this gives "payment_first.pop_data.3", under which ".id" is the
        // pack on offer and ".fn" the mark that it is done.
        var popUp = $"payment_first.pop_data.{Player.GetInt("payment_first.pop_type")}";
        if (pack == Player.GetString("payment_first.ice_id"))
            EndFirst("payment_first.ice_fn", pack);
        else if (pack == Player.GetString(popUp + ".id"))
            EndFirst(popUp + ".fn", pack);
        else if (family == "quick" && row.GetInt("sort") == 1)
            GoOn("quick", pack, static next => next.GetInt("sort") == 1);
        else if (family == "hero_special2")
            GoOn("h7", pack, static _ => true);
        else
            UpdateOffer(family, pack, notice, points);
    }

    void UpdateOffer(string family, string pack, JsonTree notice, int points)
    {
        // A family without a case, or whose condition fails, changes nothing here.
        switch (family)
        {
            case "royal_privilege":
                Thank(pack, "KingdomSaleUI");
                TakeOffPrivileges(pack);
                break;
            case "kingdom_sale":
                Thank(pack, "KingdomSaleUI");
                // After skips the family's rows up to and including the bought one. Of packs 1, 2
                // and 3, buying 2 gives 3 and buying 3 gives null, which ends the sale. The id
                // must be a whole number to be parsed.
                if (After(pack, family) is { } sale)
                    Player.SetInt("kingdomSale.pay_id", int.Parse(sale), true);
                else
                    Player.SetObject("kingdomSale", false, true);
                break;
            case "daily_res":
                // An empty id means that the family has no further pack.
                Player.SetString("res_pay_id", After(pack, family) ?? "", true);
                break;
            case "avenge":
                // The successor isn't taken from the table here: the shop is asked again, and
                // UpdateRevenge reads the answer.
                ZemShopController.GetStoredValueInfo(UpdateRevenge);
                break;
            case "restore":
                UIMgr.instance.CloseUI("FlashSaleUI");
                break;
            case "flash":
                Player.SetInt("panic_buying.last_time", 0, true);
                UIMgr.instance.CloseUI("FlashSaleUI");
                break;
            // Closes only after the family's last pack; an earlier one leaves the offer open.
            case "back" when After(pack, family) is null:
                Player.SetInt("back_payment_open", 0, true);
                break;
            case "jungle":
                UIJungleAdventure.ShowNews();
                break;
            case "skin" or "march" or "sign":
                UpdateSkinList(pack, notice.GetString("info.skin_pay_id"));
                break;
            // The condition holds for all four families. Only a month card passes on its points;
            // the gifts pass 0.
            case "month" or "daily_gift" or "weekly_gift" or "monthly_gift" when !ZemShopController.NeedPopupReward:
                ShowGains(notice.GetSubJsonTree("info")!, family == "month" ? points : 0);
                break;
            case "call":
                UpdateWeekActivityData("limit_call", pack);
                break;
            case "wabao":
                UpdateWeekActivityData("limit_treasure", pack);
                break;
            case "festival_gift" when Now < Player.GetInt("easterActivityView.times.prize_time"):
                Lower("easterActivityView.time_limit_gift.pack_list." + pack);
                break;
            case "festival_token" when s_tokens.TryGetValue(pack, out var token):
                const string Tokens = "easterActivityView.discount_token.";
                Player.SetInt($"{Tokens}pay_list.{pack}", 1, false);
                // The tokens are bits: the first pack gives 1, the second 2, both together 3.
                // Joining them with "or" keeps the sum right even if a notice comes twice.
                Player.SetInt(Tokens + "pay_type", Player.GetInt(Tokens + "pay_type") | token, true);
                break;
            // Matches by pack and takes nearly any family, so it has to stay behind the cases that
            // name theirs.
            case not ("festival_gift" or "festival_token") when pack == PackIds.Honour:
                Lower("ancientView.honorStoreView.honor_pack_num");
                break;
        }
    }

    void EndFirst(string mark, string pack)
    {
        Player.SetInt(mark, 1, true);
        Thank(pack, "FirstStoredUI");
    }

    /// <summary>The next pack of the first offers takes the place of the one that was bought.</summary>
    void GoOn(string offer, string pack, Predicate<JsonTree> fits)
    {
        Thank(pack, "FirstStoredUI");
        // For "quick" the paths are "payment_first.quick_id", the pack on offer, and
        // "payment_first.quick_fn", the mark that the offer is over. Without a successor the mark
        // is set only if the bought pack is the one on offer, so that buying another doesn't end
        // it.
        var path = "payment_first." + offer;
        if (After(pack, ConfigManager.GetConfig(Packs, pack)!.GetString("type"), fits) is { } next)
            Player.SetString(path + "_id", next, false);
        else if (Player.GetString(path + "_id") == pack)
            Player.SetInt(path + "_fn", 1, true);
    }

    /// <summary>Shows what the pack held and closes its offer, unless whoever sold it does so.</summary>
    static void Thank(string pack, string offer)
    {
        if (ZemShopController.NeedPopupReward)
            return;
        UIFirstStoreReward.ShowInQueue(pack);
        UIMgr.instance.CloseUI(offer);
    }

    /// <summary>The pack of a family that comes after another one.</summary>
    static string? After(string pack, string family, Predicate<JsonTree>? fits = null) => ZemShopController.GetAllConfigByType(family)
        .SkipWhile(row => row.GetString("id") != pack).Skip(1).FirstOrDefault(row => fits?.Invoke(row) != false)?.GetString("id");

    void TakeOffPrivileges(string pack)
    {
        // Works on a copy and hands the whole list back through UpdatePropertySet; a pack that
        // isn't in it leaves the property untouched.
        var offers = Player.GetSubJsonTreeList("kingdomSpecialSale.list").ToList();
        if (offers.Find(offer => offer.GetString("pay_id") == pack) is not { } bought)
            return;
        offers.Remove(bought);
        Player.UpdatePropertySet(new() { ["kingdomSpecialSale.list"] = offers });
    }

    void UpdateRevenge(JsonTree view)
    {
        var offer = view.GetSubJsonTreeList("activity")
            .Find(static entry => ConfigManager.GetConfig(Packs, entry.GetString("id"))?.GetString("type") == "avenge");
        // The shop counts the seconds left from now, but this property counts from the log-in: 600
        // seconds left, 100 seconds after the log-in, become 700. When no such pack is on sale
        // both values are set to null.
        Player.UpdatePropertySet(new()
        {
            ["revenge_pay.pay_id"] = offer?.GetString("id"),
            ["revenge_pay.last_time"] = offer is null ? null : offer.GetInt("last_time") + Now - TimeMgr.instance.LoginTime,
        });
        // Comes after the properties, since the window is to draw the new ones.
        UIMgr.instance.OnEvent("FlashSaleUI", "RefreshView");
    }

    /// <summary>Another skin takes the place of the one that was bought; "0" when there is none.</summary>
    void UpdateSkinList(string pack, string next)
    {
        const string Skins = "buySkinPack.list";
        // No successor, or the same pack again, means that nothing follows.
        var isLast = next == "" || next == pack;
        // The list maps places to packs. If place 2 holds "701", a next of "702" is written there,
        // and a next of "701" writes "0". An empty next leaves the list alone and only closes the
        // window.
        if (next != "" && Player.GetSubJsonTree(Skins) is { } skins
            && skins.GetKeys().Find(key => skins.GetString(key) == pack) is { } place)
            Player.UpdatePropertySet(new() { [$"{Skins}.{place}"] = isLast ? "0" : next });
        if (isLast)
            UIMgr.instance.CloseUI("SkinPaymentUI");
        else
            UIMgr.instance.OnEvent("SkinPaymentUI", "RefreshUI", next);
    }

    static void ShowGains(JsonTree info, int points)
    {
        // A new list, so that adding the diamonds doesn't change the notice. They come as a plain
        // number beside the items, and 0 adds no entry.
        List<JsonTree> gains = [.. info.GetSubJsonTreeList("syncItem")];
        if (info.GetInt("diamond") is > 0 and var diamonds)
            gains.Add(JsonTree.Create("itemId", "D", "diff", diamonds));
        UITaskReward.ShowGetRewardsFlowToTopLeft(gains, points);
    }

    /// <summary>Counts a purchase in a week's offer while that goes on.</summary>
    void UpdateWeekActivityData(string week, string pack)
    {
        // The start belongs to the week and the end doesn't; outside it, or without the offer, the
        // purchase isn't counted.
        if (Player.GetSubJsonTree(week) is { } offer && Now >= offer.GetInt("st") && Now < offer.GetInt("et"))
            Player.SetInt($"{week}.buy_list.{pack}", offer.GetInt("buy_list." + pack) + 1, true);
    }

    /// <summary>
    /// Stops at 0, so a repeated notice can't make the number left negative.
    /// </summary>
    void Lower(string path) => Player.SetInt(path, Math.Max(0, Player.GetInt(path) - 1), true);
}
