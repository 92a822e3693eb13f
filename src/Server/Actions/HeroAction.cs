namespace Crownmere.Server;

/// <summary>The player's heroes. The first ones come with his castle.</summary>
public sealed class HeroAction(GameServer server) : ActionGroup(server)
{
    public const string Roster = "heroView.had";

    public override void Prepare(Player player)
    {
        player.Default(Roster, new JsonTree());
        foreach (var id in Server.Tables["new_player"].GetStringList("heroes"))
            player.Default($"{Roster}.{id}", Recruit(id));
    }

    public override long Power(Player player) => player.State.GetSubJsonTreeList(Roster).Sum(static hero => hero.GetInt64("sword"));

    /// <summary>Adds experience, by which a hero rises as far as his lord; gives his new values as the client reads them.</summary>
    public JsonTree AddExperience(Player player, string id, long amount)
    {
        var hero = player.State.GetSubJsonTree($"{Roster}.{id}")!;
        hero["exp"] = hero.GetInt64("exp") + amount;
        while (hero.GetInt("lv") < player.State.GetInt("lord.lv") && hero.GetInt64("exp") > Level(hero.GetInt("lv")).GetInt64("exp_need"))
            SetLevel(hero, hero.GetInt("lv") + 1);
        return JsonTree.Create("exp", hero["exp"], "lv", hero["lv"], "sword", hero["sword"]);
    }

    /// <summary>Brings a hero to a level, with the skills that he learns there.</summary>
    void SetLevel(JsonTree hero, int level)
    {
        var row = Server.Tables["hero"].GetSubJsonTree(hero.GetString("id"))!;
        hero["lv"] = level;
        for (var place = 1; place <= 4; place++)
            if (Level(level).GetInt($"unlock_lv_sk{place}") is > 0 and var reached && row.GetString($"sk{place}") is { Length: > 0 } skill)
                hero.SetInt("skills." + skill, reached);
        // The table gives the power at the first level.
        var rise = row.GetDouble($"grow_up.{hero.GetInt("star")}.max_hp") / row.GetDouble("cp.max_hp");
        hero["fsword"] = hero["sword"] = (long)Math.Round(row.GetInt64("sword") * (1 + rise * level) / (1 + rise));
    }

    JsonTree Level(int level) => Server.Tables["hero_exp"].GetSubJsonTree($"herolv_{level}")!;

    JsonTree Recruit(string id)
    {
        var row = Server.Tables["hero"].GetSubJsonTree(id)!;
        var hero = new JsonTree
        {
            ["id"] = id,
            ["exp"] = 0,
            ["star"] = row.GetInt("star"),
            ["max_star"] = 5,
            ["quality"] = row.GetInt("quality"),
            ["brech"] = 0,
            ["military_lv"] = 1,
            ["skills"] = new JsonTree { [row.GetString("sk5")] = 1 },
            ["skin_id"] = 0,
            ["skin_list"] = new JsonTree { ["0"] = 1 },
        };
        SetLevel(hero, 1);
        return hero;
    }
}
