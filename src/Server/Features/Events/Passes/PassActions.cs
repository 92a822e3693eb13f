namespace Crownmere.Server;

/// <summary>The pass for who leads heroes into many fights.</summary>
public sealed class HeroPass(GameServer server)
    : PassEvent(server, "HERO_PASS", new("heroPassView", "hero_pass_reward", "hero_pass_task", "hero_pass"));

/// <summary>The one that takes turns with it, for who trains them.</summary>
public sealed class NewHeroPass(GameServer server)
    : PassEvent(server, "NEW_HERO_PASS", new("newHeroPassView", "new_hero_pass_reward", "new_hero_pass_task", "new_hero_pass"));

/// <summary>The pioneers: a pass with two plans, and gifts for all when many lords of the land have bought something.</summary>
public sealed class Pioneers(GameServer server) : PassEvent(server, "PIONEER1",
    new("pioneerActivity", "pioneer_reward", "pioneer_everyday", "pioneer", HasPlans: true, "pioneer_target", "pioneer_num"));

/// <summary>What players do with their passes.</summary>
[Answers("TaskAction")]
public sealed class PassActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? heroPassView(Player player, JsonTree request) => Group<HeroPass>().View(player);

    public JsonTree? newHeroPassView(Player player, JsonTree request) => Group<NewHeroPass>().View(player);

    public JsonTree? pioneerView(Player player, JsonTree request) => PioneersOf(request).View(player);

    public JsonTree? getHeroPassReward(Player player, JsonTree request) => Claim(Group<HeroPass>(), player, request);

    public JsonTree? getNewHeroPassReward(Player player, JsonTree request) => Claim(Group<NewHeroPass>(), player, request);

    public JsonTree? getPioneerReward(Player player, JsonTree request)
    {
        var (pass, list) = (PioneersOf(request), request.Id("type"));
        var info = pass.Claim(player, list, request.Id("index"));
        info["reward"] = pass.ClaimedOf(player, list);
        return info;
    }

    public void setPioneerABType(Player player, JsonTree request) =>
        PioneersOf(request).Choose(player, (int)request.Number("abtype", 1, 2));

    PassEvent PioneersOf(JsonTree request) => request.OptionalId("act_type") == "ancient" ? Group<RealmPioneers>() : Group<Pioneers>();

    static JsonTree Claim(PassEvent pass, Player player, JsonTree request)
    {
        var info = pass.Claim(player, request.Id("type"), request.Id("index"));
        (info["reward"], info["reward2"]) = (pass.ClaimedOf(player, PassRules.Levels), pass.ClaimedOf(player, PassRules.Daily));
        return info;
    }
}
