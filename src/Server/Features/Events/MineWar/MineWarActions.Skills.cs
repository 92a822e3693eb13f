using System.Globalization;

namespace Crownmere.Server;

/// <remarks>What lords learn there, and what it does for them.</remarks>
public sealed partial class MineWarActions
{
    public JsonTree? SkillUpgrade(Player player, JsonTree request)
    {
        var (war, id) = (TakeRound(player), request.Id("id"));
        var skills = Server.Tables["mine_war_skill"];
        var row = Server.Tables.Row("mine_war_skill", id);
        if (war.GetInt64(Experience) < row.GetInt64("exp")
            || skills.GetKeys().Exists(other => skills.GetInt(other + ".lv") == row.GetInt("lv") && Knows(war, other)))
            throw new Refusal(Refusal.BadRequest);
        // What he learns now adds nothing to what the smeltery has brought until now.
        Group<MineField>().BookHold(player);
        war.SetSubJsonTree($"{Skills}.{id}", JsonTree.Create("add_time", Now, "used_cd_expire_time", 0));
        Group<MineField>().Hurry(player);
        return JsonTree.Create(Skills, war[Skills]);
    }

    public JsonTree? SkillUse(Player player, JsonTree request)
    {
        var (war, id) = (TakeRound(player), request.Id("id"));
        var row = Server.Tables.Row("mine_war_skill", id);
        if (!Knows(war, id) || row.GetInt("isActv") == 0 || war.GetInt64($"{Skills}.{id}.used_cd_expire_time") > Now)
            throw new Refusal(Refusal.BadRequest);
        war.SetInt64($"{Skills}.{id}.used_cd_expire_time", Now + row.GetInt64("cool_time"));
        war.AddInt64(Conjured, row.GetInt64("effect"));
        // His client forgets an injury only when it hears of its end.
        if (row.GetEnum<MineSkill>("type") == MineSkill.Revival)
            foreach (var hero in war.GetSubJsonTree(Injured)!.GetKeys())
                war.SetInt64($"{Injured}.{hero}", Now);
        Tell(player);
        return JsonTree.Create(Skills, war[Skills]);
    }

    /// <summary>What a player's skills of a kind come to.</summary>
    internal double Effect(Player player, MineSkill kind) =>
        MineSkills.Effect(Server.Tables, WarOf(player)?.GetSubJsonTree(Skills), kind);

    /// <summary>Lets the player's client know what he has there.</summary>
    internal void Tell(Player player)
    {
        if (WarOf(player) is not { } war)
            return;
        var injured = war.GetSubJsonTree(Injured)!;
        player.Push(ZemMsgNo.ACK_MINE_WAR_INFO, JsonTree.Create(
            "mineralExp", war[Experience], "mineralCrystal", war[Found], "mineralCrystalByCollecting", war[Dug],
            "mineralCrystalBySkill", war[Conjured], "moveCdExpireTime", war["move_cd_expire_time"], "moveTimes", war["move_times"],
            "heroInjuryCd", injured.GetKeys().ConvertAll(hero => JsonTree.Create("k", hero, "v", injured.GetInt64(hero)))));
    }

    static bool Knows(JsonTree war, string skill) => MineSkills.Knows(war.GetSubJsonTree(Skills), skill);

    /// <summary>The player's war, while his round is played.</summary>
    internal JsonTree TakeRound(Player player)
    {
        var war = TakeWar(player);
        return war.GetInt(Joined) > 0 && Rounds.Running?.Number == war.GetInt(Joined) ? war : throw new Refusal("msg_event_end");
    }
}
