namespace Crownmere.Server;

/// <summary>The player's heroes. The first ones come with his castle.</summary>
[Answers("HeroAction")]
public sealed partial class HeroActions(GameServer server) : ActionGroup(server), ISellPacks, IKeepForGood
{
    public const string Roster = "heroView.had";

    /// <summary>Where a hero has power that later rules wouldn't give him.</summary>
    internal const string KeptPower = "kept_power";

    const string Marked = "heroView.tag_hero", OldStone = "SOUL_", Own = "old_lv";

    public override void Prepare(Player player)
    {
        player.Default(Roster, new JsonTree());
        player.Default(HeroGear.Bag, new JsonTree());
        foreach (var id in Server.Tables["new_player"].GetStringList("heroes"))
            player.Default($"{Roster}.{id}", Recruit(id));
        // Soul stones had other names once.
        if (player.State.GetSubJsonTree("bagView.item_list") is { } bag)
            foreach (var stone in bag.GetKeys().FindAll(static id => id.StartsWith(OldStone, StringComparison.Ordinal)))
            {
                bag[SoulStone(stone[OldStone.Length..])] = bag[stone];
                bag.Remove(stone);
            }
    }

    /// <summary>The ids of all heroes that there are.</summary>
    internal List<string> All => Server.Tables["hero"].GetKeys().FindAll(id => Row(id).GetString("type") == "hero");

    /// <summary>Heroes of all qualities; every fifth is still to be won.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var (i, id) in All.Index().Where(static hero => hero.Index % 5 != 4))
            Join(player, id, HeroGrowth.Columns.Count - 1 - i % 4, int.MaxValue);
        GiveClothes(player);
        MakeGear(player);
    }

    /// <summary>Gives a player a hero with all stars of a quality, at a level or the highest that he can reach with them.</summary>
    internal void Join(Player player, string id, int quality, int level) =>
        player.State.SetSubJsonTree($"{Roster}.{id}", Make(id, quality, level));

    /// <summary>Gives a player a hero who may be there already and do something else. He never becomes weaker.</summary>
    internal void Lead(Player player, string id, int quality, int level)
    {
        if (player.State.GetSubJsonTree($"{Roster}.{id}") is { } hero)
            Raise(hero, quality, Math.Max(level, hero.GetInt("lv")));
        else
            Join(player, id, quality, level);
    }

    /// <summary>The same hero without a lord.</summary>
    internal JsonTree Make(string id, int quality, int level)
    {
        var hero = Recruit(id);
        Raise(hero, quality, level);
        return hero;
    }

    void Raise(JsonTree hero, int quality, int level)
    {
        hero["star"] = hero["max_star"];
        hero["quality"] = Math.Clamp(quality, hero.GetInt("quality"), LastQuality(hero.GetString("id")));
        SetLevel(hero, Math.Min(level, LevelLimit(hero)));
        hero["exp"] = Math.Max(hero.GetInt64("exp"), Level(hero.GetInt("lv")).GetInt64("exp_need"));
    }

    /// <summary>How many soldiers a hero can lead.</summary>
    internal int ArmyLimit(JsonTree hero) => ArmyRules.LedBy(Server.Tables, Row(hero.GetString("id")).GetInt("grade"), hero);

    /// <summary>How many of them he leads for his quality and its stars.</summary>
    internal int StarLimit(JsonTree hero) =>
        ArmyRules.ByStar(Server.Tables, Row(hero.GetString("id")).GetInt("grade"), hero.GetInt("quality"), hero.GetInt("star"));

    /// <summary>What heroes do for the soldiers of their lord: five things, each better with the quality and its star.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        var skills = Server.Tables["skill_legion"];
        foreach (var hero in Owned(player))
        {
            var row = Row(hero.GetString("id"));
            var quality = hero.GetInt("quality");
            var star = hero.GetInt("star");
            for (var i = 1; i <= HeroGrowth.LegionSkills; i++)
                AddEffects(buffs, skills.GetSubJsonTree(
                    row.GetString($"sk{HeroGrowth.LegionSkills * (star >= i ? quality : quality - 1) + i}")), 1);
            var awake = Awakening(hero, hero.GetInt("awake_lv"))?.GetSubJsonTree("buff") ?? [];
            foreach (var buff in awake.GetKeys())
                AddEffects(buffs, Server.Tables["hero_gift_ur_buff"].GetSubJsonTree(buff), awake.GetDouble(buff));
            AddClothes(buffs, hero);
        }
    }

    /// <summary>Adds what a row of a table does ("effect") for those whom it concerns ("target_f").</summary>
    internal static void AddEffects(JsonTree buffs, JsonTree? row, double factor)
    {
        if (row?.GetSubJsonTree("effect") is not { } effects)
            return;
        var whom = row.GetString("target_f");
        foreach (var (effect, _) in effects)
        {
            var buff = $"{whom}_{effect}";
            buffs[buff] = buffs.GetDouble(buff) + factor * effects.GetDouble(effect);
        }
    }

    public override long Power(Player player) => Owned(player).Sum(static hero => hero.GetInt64("sword"));

    public JsonTree? heroView(Player player, JsonTree request) => player.State.GetSubJsonTree("heroView");

    /// <summary>Calls a hero who isn't here yet, for soul stones of his.</summary>
    public JsonTree? summonHero(Player player, JsonTree request)
    {
        var id = request.Id("hero_id");
        if (Row(id).GetString("type") != "hero" || player.State.HaveOwnValue($"{Roster}.{id}") || !IsOpen(player, id))
            throw new Refusal(Refusal.BadRequest);
        var hero = Recruit(id);
        PayStones(player, hero, hero.GetInt("star"));
        player.State.SetSubJsonTree($"{Roster}.{id}", hero);
        var news = hero.Clone();
        news["soul_stone"] = player.Count(SoulStone(id));
        return JsonTree.Create("summon", JsonTree.Create(id, news));
    }

    /// <summary>Marks a hero as one whom the player likes, also one who hasn't joined him yet.</summary>
    public JsonTree? fagHero(Player player, JsonTree request)
    {
        var id = request.Id("hero_id");
        if (Row(id).GetString("type") != "hero")
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt($"{Marked}.{id}", 1);
        return JsonTree.Create("tag_hero", player.State.GetSubJsonTree(Marked));
    }

    public JsonTree? delFagHero(Player player, JsonTree request)
    {
        player.State.GetSubJsonTree(Marked)?.Remove(request.Id("hero_id"));
        return JsonTree.Create("tag_hero", player.State.GetSubJsonTree(Marked) ?? new());
    }

    /// <summary>The records of a player's heroes.</summary>
    internal static List<JsonTree> Owned(Player player) => player.State.GetSubJsonTreeList(Roster);

    internal static JsonTree Find(Player player, string id) =>
        id.Length > 0 && player.State.GetSubJsonTree($"{Roster}.{id}") is { } hero ? hero : throw new Refusal(Refusal.BadRequest);

    JsonTree Row(string id) => Server.Tables["hero"].GetTree(id);

    JsonTree Level(int level) => Server.Tables["hero_exp"].GetTree($"herolv_{level}");

    /// <summary>Whether the player's kingdom is old enough for a hero.</summary>
    internal bool IsOpen(Player player, string id) =>
        Now - Kingdoms.StartOf(player) >= Row(id).GetInt64("open_day") * Span.Day;

    int LastQuality(string id) => HeroGrowth.LastQuality(Server.Tables, id);

    string SoulStone(string id) => Row(id).GetString("soulstone");

    /// <summary>Takes what a star costs a hero at his quality.</summary>
    void PayStones(Player player, JsonTree hero, int star) =>
        player.Pay(JsonTree.Create(SoulStone(hero.GetString("id")), Soulstones.ForStar(Server.Tables, hero, star)));

    JsonTree Recruit(string id)
    {
        var row = Row(id);
        var hero = new JsonTree
        {
            ["id"] = id,
            ["exp"] = 0,
            ["star"] = row.GetInt("star"),
            ["max_star"] = 5,
            ["quality"] = row.GetInt("quality"),
            ["brech"] = 0,
            ["military_lv"] = 1,
            ["skin_id"] = 0,
            ["skin_list"] = new JsonTree { ["0"] = 1 },
        };
        SetLevel(hero, 1);
        return hero;
    }
}
