/*
 * Feeds purchase messages straight to the pay controller and checks what they change in the
 * player's data. The constructor adds two packs for each family to the shared pack table, and
 * Dispose unloads that table again. First and Last derive the ids of these packs from the family's
 * position in s_families, and Buy sends the message for one of them.
 */
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>What a purchase does to the offers that the player sees. Each family here has two packs.</summary>
public sealed class OfferChainTests : GameTest
{
    const string Packs = "payment_pc_h5";

    static readonly string[] s_families = ["quick", "hero_special2", "kingdom_sale", "daily_res", "back", "flash", "skin", "call", "wabao",
        "festival_gift"];

    int m_time;

    public OfferChainTests()
    {
        ZemShopController.NeedPopupReward = false;
        var table = ConfigManager.GetConfig(Packs)!;
        table.frozen = false;
        foreach (var family in s_families)
            (table[Last(family)], table[First(family)]) = (JsonTree.Create("type", family, "sort", 1),
                JsonTree.Create("type", family, "sort", 1));
    }

    public override void Dispose()
    {
        base.Dispose();
        // Drops the table along with the added rows, so that they don't stay for tests that run
        // later.
        ConfigManager.UnloadConfig(Packs);
    }

    /// <summary>
    /// Each row names a family, the place that holds the pack on offer, and the place and value
    /// that mark its end. For daily_res both places are the same: it is simply emptied.
    /// </summary>
    [Theory]
    [InlineData("quick", "payment_first.quick_id", "payment_first.quick_fn", "1")]
    [InlineData("hero_special2", "payment_first.h7_id", "payment_first.h7_fn", "1")]
    [InlineData("kingdom_sale", "kingdomSale.pay_id", "kingdomSale", "False")]
    [InlineData("daily_res", "res_pay_id", "res_pay_id", "")]
    public void The_next_pack_of_a_family_follows_and_the_last_ends_it(string family, string place, string end, string ended)
    {
        Player.SetString(place, First(family), true);
        Buy(First(family));
        Assert.Equal(Last(family), Player.GetString(place));
        Buy(Last(family));
        Assert.Equal(ended, Player.GetString(end));
    }

    [Fact]
    public void Other_offers_close_or_count()
    {
        SetsByHand("buySkinPack.list");
        Player.UpdatePropertySet(new()
        {
            ["payment_first.ice_id"] = "3", ["panic_buying.last_time"] = 500, ["back_payment_open"] = 1,
            ["buySkinPack.list"] = JsonTree.Create("1", "8", "2", First("skin")),
            ["limit_call"] = JsonTree.Create("st", Now - 10, "et", Now + 1000),
            ["limit_treasure"] = JsonTree.Create("st", Now - 10, "et", Now),
            ["easterActivityView.times.prize_time"] = Now + 1000,
            [$"easterActivityView.time_limit_gift.pack_list.{First("festival_gift")}"] = 1,
        });
        foreach (var pack in (string[])["3", First("flash"), First("call"), First("call"), First("wabao"), First("festival_gift"),
            First("festival_gift"), First("back")])
            Buy(pack);
        Buy(First("skin"), next: "9");
        string[] places = ["payment_first.ice_fn", "panic_buying.last_time", "limit_call.buy_list." + First("call"),
            "limit_treasure.buy_list." + First("wabao"),
            "easterActivityView.time_limit_gift.pack_list." + First("festival_gift"), "back_payment_open", "buySkinPack.list.1",
            "buySkinPack.list.2"];
        // The call pack was bought twice within its time and counts 2, while the treasure's time
        // ends at Now and nothing is counted. The gift had one left and stays at 0 after two
        // purchases. Of the skins only the one bought gives way to the next, 9.
        Assert.Equal(["1", "0", "2", "", "0", "1", "8", "9"], places.Select(place => Player.GetString(place)));

        // The first pack left this offer open; only the last one closes it.
        Buy(Last("back"));
        Assert.Equal(0, Player.GetInt("back_payment_open"));
    }

    /// <summary>Ids are numbers: 1009 comes after 999.</summary>
    static string First(string family) => $"{Array.IndexOf(s_families, family) + 1}0999";

    /// <summary>
    /// The family's position, counted from one, leads the id: quick has 10999 and 11009,
    /// festival_gift 100999 and 101009. A family must be in s_families, or its number would be 0.
    /// </summary>
    static string Last(string family) => $"{Array.IndexOf(s_families, family) + 1}1009";

    void Buy(string pack, string next = "")
    {
        SetsByHand("user_info.vip_score", "sevenTaskView1");
        // The time grows with each message, so two purchases of the same pack still differ. The
        // money is a copy of the player's present score, which keeps the message from sharing a
        // tree with his data.
        Actor.GetComponent<ZemPayController>()!.Recive1116(JsonTree.Create("time", ++m_time,
            "info", JsonTree.Create("id", pack, "skin_pay_id", next, "money", Player.GetSubJsonTree("user_info.score")!.Clone())));
    }
}
