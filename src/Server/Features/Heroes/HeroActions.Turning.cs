namespace Crownmere.Server;

/// <remarks>What heroes become by rarer means, and what items turn into for them.</remarks>
public sealed partial class HeroActions
{
    public JsonTree? heroInfo(Player player, JsonTree request) => Find(player, request.Id("hero_idu"));

    /// <summary>Turns items that suit several heroes into the soul stones of one who is here.</summary>
    public JsonTree? herosExchang(Player player, JsonTree request) // sic
    {
        var item = request.Id("id");
        var stone = request.Id("item_id");
        var count = request.Count("num");
        if (Server.Tables["heros_exchang"].GetInt($"{item}.{stone}.exchang") != 1)
            throw new Refusal(Refusal.BadRequest);
        Find(player, stone[..^1]);
        player.Pay(JsonTree.Create(item, count));
        return JsonTree.Create("syncItem", new List<JsonTree> { player.Change(stone, count) });
    }

    /// <summary>Makes items out of others.</summary>
    public void militaryCombine(Player player, JsonTree request)
    {
        var (item, count) = (request.Id("item_id"), request.Count("num_item"));
        var recipe = Server.Tables["hero_mr"].GetSubJsonTree(item) ?? throw new Refusal(Refusal.BadRequest);
        player.Pay(recipe.GetSubJsonTree("need_item"), count);
        player.Pay(JsonTree.Create("G", recipe.GetInt64("need_gold")), count);
        player.Change(item, count);
    }

    /// <summary>Wakes a hero one level further.</summary>
    public JsonTree? setHeroAwakeUp(Player player, JsonTree request)
    {
        var hero = Find(player, request.Id("hero_id"));
        var level = hero.GetInt("awake_lv") + 1;
        var row = Awakening(hero, level) ?? throw new Refusal(Refusal.BadRequest);
        if (!HeroGrowth.HasReached(hero, row.GetInt("grade"), row.GetInt("star")))
            throw new Refusal(Refusal.BadRequest);
        var price = row.GetString("cost_item");
        player.Pay(JsonTree.Create(price, row.GetInt64("cost_num")));
        var before = hero.GetInt64("sword");
        hero["awake_lv"] = level;
        SetPower(hero);
        var reply = WithPower(player, hero, before,
            JsonTree.Create("awake_lv", level));
        reply["hero_sword"] = reply["sword"];
        return reply;
    }

    /// <summary>Lets a hero begin anew, and gives back what his levels have cost.</summary>
    public JsonTree? resetHeroLv(Player player, JsonTree request)
    {
        var hero = Find(player, request.Id("heroId"));
        if (IsLent(hero) || hero.GetInt("lv") < 2)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(Rules.GetInt64("hero_reset_cost"));
        var ((exp, coins, dust), before) = (HeroGrowth.Refund(Server.Tables, hero), hero.GetInt64("sword"));
        var refund = player.Receive(JsonTree.Create("HEP", exp, "M", coins, "H_DUST", dust));
        (hero["exp"], hero[HeroGrowth.FreeCoins], hero[HeroGrowth.FreeDust]) = (0, 0, 0);
        Undress(player, hero);
        Rise(player, hero, 1);
        return WithPower(player, hero, before, JsonTree.Create("lv", 1,
            "hero_equip_new", player.State.GetSubJsonTree("bagView.hero_equip_new"),
            "syncItem", refund, "hero_slot_view", player.State["hero_slot_view"]));
    }

    /// <summary>The row of an awakening of a hero; null when there is none.</summary>
    JsonTree? Awakening(JsonTree hero, int level) =>
        Server.Tables["hero_gift_ur_lv"].GetSubJsonTree($"{Row(hero.GetString("id")).GetString("ur_gift1")}.{level}");
}
