/*
 * Keeps the skills of lovers: trains them for hearts, raises them for talents, takes them back
 * once, and turns them into buffs and a "skill_sword" value. A record under SkillList holds the
 * level "lv" and the training "culture" within that level; the two together find a row of effects,
 * whose quality and level in turn find the costs. Requests go through Open, which checks the skill
 * and makes sure that a record is stored, then change that record and end in Reply, which reckons
 * the lover's power anew.
 */
namespace Crownmere.Server;

/// <summary>What the lovers learn for their lord.</summary>
[Answers("LadyAction")]
public sealed class LoverSkillActions(GameServer server) : ActionGroup(server)
{
    const string List = LoverActions.Info + ".SkillList", Resets = LoverActions.Info + ".resetSkillLog", Talent = "TALENT";
    const int PowerOfStep = 40, StepsOfLevel = 6;

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var lover in LoverActions.Won(player))
            foreach (var (skill, needs) in SkillsOf(lover))
                if (player.State.GetInt($"{LoverActions.List}.{lover}.{LoverActions.Intimacy}") >= needs)
                {
                    // Known stands in level 1 with no training for a skill without a record, so a
                    // skill gives its first effect as soon as the intimacy suffices.
                    var row = Effect(skill, Known(player, lover, skill))!;
                    var effects = row.GetSubJsonTree("effect")!;
                    // The sign comes from "judge": 1 adds the effect, anything else takes it away.
                    foreach (var key in effects.Keys)
                        buffs.AddFloat($"{row.GetInt("target_f")}_{key}", (row.GetInt("judge") == 1 ? 1 : -1) * effects.GetFloat(key));
                }
    }

    /// <summary>Trains a skill by some steps, which take hearts.</summary>
    public JsonTree? SkillAddCulture(Player player, JsonTree request)
    {
        var (id, skill, record) = Open(player, request);
        var (lover, costs) = (LoverActions.Lover(player, id), Costs(skill, record));
        // Asking for too much is cut to what the level still needs: with "train" 10 and "culture"
        // 8, a request for 5 trains 2 and pays for 2. A level that is fully trained leaves 0 steps
        // and is refused below.
        var steps = Math.Min(request.Count("num"), costs.GetInt("train") - record.GetInt("culture"));
        if (steps < 1)
            throw new Refusal(Refusal.BadRequest);
        var price = costs.GetSubJsonTree("train_consume")!.GetInt64("HEART") * steps;
        if (lover.GetInt64(LoverActions.Hearts) < price)
            throw new Refusal("lover_hearts_short");
        lover.AddInt64(LoverActions.Hearts, -price);
        record["culture"] = record.GetInt("culture") + (int)steps;
        return Reply(player, id);
    }

    /// <summary>Raises a skill that is fully trained, which takes talents.</summary>
    public JsonTree? SkillUp(Player player, JsonTree request)
    {
        var (id, skill, record) = Open(player, request);
        var costs = Costs(skill, record);
        // The first test matters where the row asks for no training: a "culture" of 0 would
        // otherwise count as fully trained.
        if (costs.GetInt("train") < 1 || record.GetInt("culture") < costs.GetInt("train"))
            throw new Refusal(Refusal.BadRequest);
        // Costs were read at the old level, so the price is that of leaving it, not of the level
        // reached.
        var price = costs.GetSubJsonTree("need_talent")!;
        player.Pay(price);
        (record["lv"], record["culture"]) = (record.GetInt("lv") + 1, 0);
        var reply = Reply(player, id);
        reply["syncItem"] = new List<JsonTree> { Spent(player, -price.GetInt64(Talent)) };
        return reply;
    }

    /// <summary>She forgets a skill, and all that it took comes back. Once for each.</summary>
    public JsonTree? resetSkill(Player player, JsonTree request)
    {
        var (id, skill, record) = Open(player, request);
        var log = $"{Resets}.{id}.{skill}";
        // The log holds one mark for each lover and skill. A skill still at level 1 without
        // training is refused too, so that the one reset isn't used up for nothing.
        if (player.State.GetInt(log) != 0 || record.GetInt("lv") == 1 && record.GetInt("culture") == 0)
            throw new Refusal("lover_nothing_learned");
        var (hearts, talents) = (0L, 0L);
        for (var level = 1; level <= record.GetInt("lv"); level++)
        {
            var costs = Costs(skill, JsonTree.Create("lv", level, "culture", 0));
            var isPast = level < record.GetInt("lv");
            // Past levels give back their whole training, the present one just the steps taken. At
            // level 3 with 4 steps, where the levels take 10 steps at 5 hearts, 10 at 8, and 10
            // hearts a step, that is 50 + 80 + 40 = 170 hearts. Talents come back for levels 1 and
            // 2, since the third hasn't been left.
            hearts += costs.GetInt64("train_consume.HEART") * (isPast ? costs.GetInt("train") : record.GetInt("culture"));
            talents += isPast ? costs.GetInt64("need_talent." + Talent) : 0;
        }
        LoverActions.Lover(player, id).AddInt64(LoverActions.Hearts, hearts);
        (record["lv"], record["culture"]) = (1, 0);
        player.State.SetInt(log, 1);
        player.Change(Talent, talents);
        var reply = Reply(player, id);
        reply["resetSkillLog"] = player.State.GetSubJsonTree(Resets);
        reply["syncItem"] = new List<JsonTree> { Spent(player, talents) };
        return reply;
    }

    /// <summary>Lets a lover know the skills that are open to her, up to a level.</summary>
    internal void Teach(Player player, string id, int level)
    {
        // Writes over any record that is there. The one number sets both values: 12 gives "lv" 8
        // and "culture" 2, 5 gives 5 and 0, and 0 gives 1 and 0.
        foreach (var (skill, needs) in SkillsOf(id))
            if (player.State.GetInt($"{LoverActions.List}.{id}.{LoverActions.Intimacy}") >= needs)
                player.State.SetSubJsonTree($"{List}.{id}.{skill}", JsonTree.Create("lv", Math.Clamp(level, 1, 8), "culture", level % 5));
        Reckon(player, id);
    }

    /// <summary>
    /// The count is read at the moment of the call, so call this after the talents have been paid
    /// or given back.
    /// </summary>
    static JsonTree Spent(Player player, long difference) =>
        JsonTree.Create("itemId", Talent, "num", player.Count(Talent), "diff", difference);

    static JsonTree Known(Player player, string id, string skill) =>
        player.State.GetSubJsonTree($"{List}.{id}.{skill}") ?? JsonTree.Create("lv", 1, "culture", 0);

    JsonTree? Effect(string skill, JsonTree record) =>
        Server.Tables["g_skill_effect"].GetSubJsonTree($"{skill}_{record.GetInt("lv")}.{record.GetInt("culture")}");

    /// <summary>
    /// A level and training without a row of effects is refused here, which also stops requests for
    /// a skill past the end of the table.
    /// </summary>
    JsonTree Costs(string skill, JsonTree record) => Effect(skill, record) is { } row
        ? Server.Tables["g_skill_advance"].GetSubJsonTree($"{row.GetInt("quality")}.{row.GetInt("lv")}")!
            : throw new Refusal(Refusal.BadRequest);

    /// <summary>
    /// Reads "skill_1" to "skill_4" and leaves out those that a lover lacks. The last key of an
    /// entry is the skill's id, and its value the intimacy needed.
    /// </summary>
    IEnumerable<(string Id, int Needs)> SkillsOf(string lover) => Enumerable.Range(1, 4)
        .Select(number => Server.Tables["girls"].GetSubJsonTree($"{lover}.skill_{number}")).OfType<JsonTree>()
        .Select(static skill => (skill.Keys.Last(), skill.GetInt(skill.Keys.Last())));

    /// <summary>The skill that a request names, if the two are close enough for it.</summary>
    (string Lover, string Skill, JsonTree Record) Open(Player player, JsonTree request)
    {
        var (id, skill) = (request.Id("id"), request.Id("skill_id"));
        var lover = LoverActions.Lover(player, id);
        if (!SkillsOf(id).Any(known => known.Id == skill && lover.GetInt(LoverActions.Intimacy) >= known.Needs))
            throw new Refusal(Refusal.BadRequest);
        var path = $"{List}.{id}.{skill}";
        // Callers change the record they get and expect the player's state to change with it, so
        // the starting record is stored first and then read back.
        if (player.State.GetSubJsonTree(path) is null)
            player.State.SetSubJsonTree(path, Known(player, id, skill));
        return (id, skill, player.State.GetSubJsonTree(path)!);
    }

    JsonTree Reply(Player player, string id)
    {
        Reckon(player, id);
        var reply = Group<LoverActions>().Reply(player);
        reply["SkillList"] = player.State.GetSubJsonTree(List);
        return reply;
    }

    /// <summary>
    /// Counts the steps beyond the start, with 6 for a level: level 3 with 2 trained gives (18 + 2
    /// - 6) * 40 = 560, and level 1 untrained gives 0. A skill without a record thus adds nothing,
    /// the same as an untrained one.
    /// </summary>
    void Reckon(Player player, string id) => LoverActions.Lover(player, id)["skill_sword"] = SkillsOf(id)
        .Select(skill => player.State.GetSubJsonTree($"{List}.{id}.{skill.Id}")).OfType<JsonTree>()
        .Sum(static skill => (skill.GetInt64("lv") * StepsOfLevel + skill.GetInt64("culture") - StepsOfLevel) * PowerOfStep);
}
