namespace Crownmere.Server;

/// <remarks>Levels, stars and qualities: how heroes grow stronger, and what that costs.</remarks>
public sealed partial class HeroActions
{
    /// <summary>
    /// Adds experience, by which a hero rises as far as his lord and his stars; gives his new values as the client reads them.
    /// </summary>
    internal JsonTree AddExperience(Player player, string id, long amount)
    {
        var hero = Find(player, id);
        hero["exp"] = hero.GetInt64("exp") + amount;
        Study(player, hero, LearnedLevel(player, hero));
        return JsonTree.Create("exp", hero["exp"], "lv", hero["lv"], "sword", hero["sword"]);
    }

    /// <summary>What heroes have learned beyond their lord's level counts as soon as he has risen.</summary>
    internal void Follow(Player player)
    {
        foreach (var hero in Owned(player))
            Release(player, hero);
    }

    /// <summary>Something that has held a hero back is gone.</summary>
    void Release(Player player, JsonTree hero)
    {
        if (LearnedLevel(player, hero) is var level && level != OwnLevel(hero))
            Study(player, hero, level);
    }

    void Study(Player player, JsonTree hero, int level)
    {
        NoteFree(player, hero, OwnLevel(hero), level);
        Rise(player, hero, level);
    }

    /// <summary>The level for which a hero has learned enough, as far as his lord and his stars let him use that.</summary>
    int LearnedLevel(Player player, JsonTree hero)
    {
        var (level, most) = (OwnLevel(hero), Math.Min(player.State.GetInt("lord.lv"), LevelLimit(hero)));
        while (level < most && hero.GetInt64("exp") >= Level(level + 1).GetInt64("exp_need"))
            level++;
        return level;
    }

    /// <summary>Levels that battles and books bring cost no coins and no dust, so none come back for them.</summary>
    void NoteFree(Player player, JsonTree hero, int from, int to)
    {
        if (from == to || !player.HasAccount)
            return;
        var (_, coins, dust) = HeroGrowth.Price(Server.Tables, from, to);
        hero.AddInt64(HeroGrowth.FreeCoins, coins);
        hero.AddInt64(HeroGrowth.FreeDust, dust);
    }

    /// <summary>Gives a hero items to learn from.</summary>
    public JsonTree? lvUp(Player player, JsonTree request)
    {
        var (id, items) = (request.Id("hero_idu"), request.Counts("item"));
        if (Find(player, id) is var hero && OwnLevel(hero) >= HeroGrowth.LastLevel(Server.Tables, hero))
            throw new Refusal("castle_tipsB3");
        var exp = items.Keys.Sum(item => items.GetInt64(item) is > 0 and var count
            ? count * Server.Tables["item"].GetInt64(item + ".effect.hero_exp") : throw new Refusal(Refusal.BadRequest));
        if (exp < 1)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(items);
        var news = AddExperience(player, id, exp);
        (news["hero_idu"], news["hero_slot_view"]) = (id, player.State["hero_slot_view"]);
        return news;
    }

    /// <summary>Trains a hero up to a level.</summary>
    public JsonTree? UpLv(Player player, JsonTree request)
    {
        var (hero, level) = (Find(player, request.Id("heroId")), request.Number("lv"));
        if (IsLent(hero) || level <= hero.GetInt("lv") || level > LevelLimit(hero))
            throw new Refusal(Refusal.BadRequest);
        var (exp, coins, dust) = HeroGrowth.Price(Server.Tables, hero.GetInt("lv"), level);
        player.Pay(JsonTree.Create("HEP", exp, "M", coins, "H_DUST", dust));
        // What he learned in battles on the way to his next level isn't lost.
        hero["exp"] = hero.GetInt64("exp") + exp;
        var before = hero.GetInt64("sword");
        Rise(player, hero, level);
        return WithPower(player, hero, before,
            JsonTree.Create("lv", level, "exp", hero["exp"], "hero_slot_view", player.State["hero_slot_view"]));
    }

    /// <summary>One more star, for soul stones.</summary>
    public JsonTree? lvUpStar(Player player, JsonTree request)
    {
        var hero = Find(player, request.Id("hero_idu"));
        if (hero.GetInt("star") >= hero.GetInt("max_star"))
            throw new Refusal(Refusal.BadRequest);
        PayStones(player, hero, hero.GetInt("star") + 1);
        var before = hero.GetInt64("sword");
        hero["star"] = hero.GetInt("star") + 1;
        SetPower(hero);
        Release(player, hero);
        return WithPower(player, hero, before, new());
    }

    /// <summary>Goes one step towards the next quality, or as many as the player can pay. Each may be the one that reaches it.</summary>
    public JsonTree? breachHero(Player player, JsonTree request)
    {
        var (hero, type) = (Find(player, request.Id("hero_id")), request.Number("type"));
        if (type is not (HeroGrowth.OneStep or HeroGrowth.AllSteps) || hero.GetInt("star") < hero.GetInt("max_star")
            || hero.GetInt("quality") >= LastQuality(hero.GetString("id")))
            throw new Refusal(Refusal.BadRequest);

        var before = hero.GetInt64("sword");
        var spent = new JsonTree();
        var steps = 0;
        var isThere = false;
        do
        {
            var step = BreachRules.At(Server.Tables, hero.GetInt("quality"), hero.GetInt("brech")).Row!;
            var price = step.GetSubJsonTree("train_consume");
            if (steps > 0 && !player.Has(price))
                break;
            player.Pay(price);
            foreach (var item in price?.Keys ?? [])
                spent[item] = spent.GetInt64(item) + price!.GetInt64(item);
            steps++;
            hero["brech"] = hero.GetInt("brech") + step.GetInt("train_add");
            isThere = hero.GetInt("brech") >= step.GetInt("train_limit") || Server.Chance.NextDouble() < step.GetDouble("chance");
        }
        while (type == HeroGrowth.AllSteps && !isThere);
        if (isThere)
            (hero["quality"], hero["star"], hero["brech"]) = (hero.GetInt("quality") + 1, 1, 0);
        SetPower(hero);
        Release(player, hero);
        return WithPower(player, hero, before, JsonTree.Create("quality", hero["quality"], "brech", hero["brech"], "break_flag", isThere,
            "add_times", steps, "del_item_list", spent));
    }

    int LevelLimit(JsonTree hero) => HeroGrowth.MostLevels(
        Server.Tables, Row(hero.GetString("id")).GetInt("grade"), hero.GetInt("quality"), hero.GetInt("star"));

    /// <summary>Whether a hero has a level that isn't his own; see <see cref="MagicDoorActions"/>.</summary>
    internal static bool IsLent(JsonTree hero) => hero.GetInt(Own) > 0;

    internal static int OwnLevel(JsonTree hero) => hero.GetInt(IsLent(hero) ? Own : "lv");

    /// <summary>Gives a hero a level of his own. Who is among the best may change by it, and what they lend.</summary>
    void Rise(Player player, JsonTree hero, int level)
    {
        if (IsLent(hero))
            hero[Own] = level;
        else
            SetLevel(hero, level);
        Group<MagicDoorActions>().Lend(player);
    }

    /// <summary>Brings a hero to a level, with the skills that he has there.</summary>
    internal void SetLevel(JsonTree hero, int level)
    {
        var row = Row(hero.GetString("id"));
        var skills = new JsonTree { [row.GetString("sk5")] = 1 };
        for (var place = 1; place <= 4; place++)
            if (row.GetString($"sk{place}") is { Length: > 0 } skill
                && HeroGrowth.SkillLevel(Server.Tables, place, level) is > 0 and var reached)
                skills[skill] = reached;
        (hero["lv"], hero["skills"]) = (level, skills);
        SetPower(hero);
    }

    /// <summary>What a hero has grown, and all that he wears and has learned.</summary>
    internal void SetPower(JsonTree hero) => hero["fsword"] = hero["sword"] =
        HeroGrowth.Power(Server.Tables, hero.GetString("id"), hero.GetInt("lv"), hero.GetInt("quality"), hero.GetInt("star"))
        + (Awakening(hero, hero.GetInt("awake_lv"))?.GetInt64("strength") ?? 0) + hero.GetInt64(KeptPower)
        + Gear(hero) + TalentActions.PowerOf(hero);

    static JsonTree WithPower(Player player, JsonTree hero, long before, JsonTree reply)
    {
        reply["sword"] = hero["sword"];
        reply["lord_sword"] = player.State.GetInt64("lord.sword") + hero.GetInt64("sword") - before;
        return reply;
    }
}
