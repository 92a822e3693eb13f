namespace Crownmere.Server;

/// <summary>The player's heroes. The first ones come with his castle.</summary>
public sealed class HeroAction(GameServer server) : ActionGroup(server)
{
    const string Roster = "heroView.had";

    public override void Prepare(Player player)
    {
        player.Default(Roster, new JsonTree());
        foreach (var id in Server.Tables["new_player"].GetStringList("heroes"))
            player.Default($"{Roster}.{id}", Recruit(id));
    }

    public override long Power(Player player) => player.State.GetSubJsonTreeList(Roster).Sum(static hero => hero.GetInt64("sword"));

    JsonTree Recruit(string id)
    {
        var (row, level) = (Server.Tables["hero"].GetSubJsonTree(id)!, Server.Tables["hero_exp"].GetSubJsonTree("herolv_1")!);
        var skills = new JsonTree { [row.GetString("sk5")] = 1 };
        for (var place = 1; place <= 4; place++)
            if (level.GetInt($"unlock_lv_sk{place}") is > 0 and var reached && row.GetString($"sk{place}") is { Length: > 0 } skill)
                skills[skill] = reached;
        return new()
        {
            ["id"] = id,
            ["lv"] = 1,
            ["exp"] = 0,
            ["star"] = row.GetInt("star"),
            ["max_star"] = 5,
            ["quality"] = row.GetInt("quality"),
            ["brech"] = 0,
            ["military_lv"] = 1,
            ["skills"] = skills,
            ["sword"] = row.GetInt("sword"),
            ["fsword"] = row.GetInt("sword"),
            ["skin_id"] = 0,
            ["skin_list"] = new JsonTree { ["0"] = 1 },
        };
    }
}
