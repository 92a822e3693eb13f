namespace Crownmere.Server;

/// <summary>What the lord's dragon can do: skills that learn, get stars, and give back what they took.</summary>
[Answers("DragonAction")]
public sealed class DragonSkillActions(GameServer server) : ActionGroup(server)
{
    const int Lore = 711;

    JsonTree Levels => Server.Tables["lair_skill_lv"];

    JsonTree Stars => Server.Tables["lair_skill_effect"];

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var (id, skill) in player.State.GetTree(DragonActions.Skills).Rows)
            buffs.AddNumberic(Effects.Sum(Levels.GetSubJsonTree($"{id}.{skill.GetInt("lv")}"),
                1 + Stars.GetFloat($"{id}.{skill.GetInt("star")}.add")));
    }

    /// <summary>Teaches a skill with so many items of one kind.</summary>
    public JsonTree? updateDragonSkill(Player player, JsonTree request)
    {
        var (id, skill) = SkillOf(player, request);
        var item = request.Id("item");
        var count = (int)request.Count("num");
        var row = Server.Tables.Row("item", item);
        if (row.GetInt("type") != Lore || Next(player, id, skill) is null)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(item, count));
        skill["exp"] = (int)Math.Min(int.MaxValue, skill.GetInt64("exp") + row.GetInt64("effect.LS_EXP") * count);
        Rise(player);
        return DragonActions.Answer(player);
    }

    public JsonTree? updateDragonSkillStar(Player player, JsonTree request)
    {
        var (id, skill) = SkillOf(player, request);
        var need = Stars.GetSubJsonTree($"{id}.{skill.GetInt("star") + 1}.need") ?? throw new Refusal(Refusal.BadRequest);
        player.Pay(need);
        skill.AddInt("star", 1);
        return DragonActions.Answer(player);
    }

    /// <summary>Takes a skill back to its first level. All that it has learned comes back, the largest items first.</summary>
    public JsonTree? resetDragonSkillLv(Player player, JsonTree request)
    {
        var (_, skill) = SkillOf(player, request);
        var exp = skill.GetInt("exp");
        Pay(player, "lair_skill_lv_reset", exp);
        var items = new List<JsonTree>();
        foreach (var item in Server.Tables["item"].Values.OfType<JsonTree>().Where(static item => item.GetInt("type") == Lore)
            .OrderByDescending(static item => item.GetInt("effect.LS_EXP")))
        {
            var each = item.GetInt("effect.LS_EXP");
            if (exp / each is > 0 and var count)
                items.Add(player.Change(item.GetString("id"), count));
            exp %= each;
        }
        (skill["lv"], skill["exp"]) = (1, 0);
        return DragonActions.Answer(player, items);
    }

    /// <summary>Takes all stars off a skill and gives back what they have cost.</summary>
    public JsonTree? resetDragonSkillStar(Player player, JsonTree request)
    {
        var (id, skill) = SkillOf(player, request);
        Pay(player, "lair_skill_star_reset", skill.GetInt("star"));
        var back = new JsonTree();
        for (var star = skill.GetInt("star"); star > 0; star--)
            back.AddNumberic(Stars.GetSubJsonTree($"{id}.{star}.need")!);
        skill["star"] = 0;
        return DragonActions.Answer(player, player.Receive(back));
    }

    /// <summary>Skills that have learned ahead rise as soon as the dragon's own level lets them.</summary>
    internal void Rise(Player player)
    {
        foreach (var (id, skill) in player.State.GetTree(DragonActions.Skills).Rows)
            while (Next(player, id, skill) is { } next && next.GetInt("exp") <= skill.GetInt("exp"))
                skill.AddInt("lv", 1);
    }

    /// <summary>The next level of a skill; null after the last one, and while the dragon is too young for it.</summary>
    JsonTree? Next(Player player, string id, JsonTree skill) => Levels.GetSubJsonTree($"{id}.{skill.GetInt("lv") + 1}.1") is { } next
        && next.GetInt("need_lair_lv") <= DragonActions.BodyOf(player).GetInt("lv") ? next : null;

    /// <summary>What a skill must have learned for a level.</summary>
    internal static int ExpOf(GameTables tables, string skill, int level) => tables["lair_skill_lv"].GetInt($"{skill}.{level}.1.exp");

    /// <summary>There must be something to take back.</summary>
    void Pay(Player player, string price, int there)
    {
        if (there < 1)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(Rules.GetInt64(price));
    }

    static (string Id, JsonTree Skill) SkillOf(Player player, JsonTree request)
    {
        var id = request.Id("sk_id");
        return (id, player.State.GetSubJsonTree($"{DragonActions.Skills}.{id}") ?? throw new Refusal(Refusal.BadRequest));
    }
}
