namespace Crownmere.Server;

/// <summary>What the lord of the holy city does in the ancient realm: titles and gifts, and the choice of an heir.</summary>
[Answers("AncientAction")]
public sealed class HolyCourt(GameServer server) : ActionGroup(server)
{
    int Realm => Kingdoms.Numbers.First(k => Kingdoms.Plan(k) == LandPlan.Ancient);

    public JsonTree? ancientTitleView(Player player, JsonTree request) => Courts.ViewOf(Courts.Of(Realm, Courts.OfRealm));

    public JsonTree? setAncientTitle(Player player, JsonTree request)
    {
        Courts.Give(player, TakeCourt(), request.Id("id"), Named(request));
        return null;
    }

    public JsonTree? cancelAncientTitle(Player player, JsonTree request)
    {
        Courts.Cancel(player, TakeCourt(), request.Id("id"));
        return null;
    }

    public JsonTree? holyRewardView(Player player, JsonTree request) => Courts.GiftsOf(Courts.Of(Realm, Courts.OfRealm));

    public JsonTree? setHolyReward(Player player, JsonTree request)
    {
        Courts.Reward(player, TakeCourt(), request.Id("id"), Named(request));
        return null;
    }

    public JsonTree? transferHoly(Player player, JsonTree request)
    {
        Courts.HandOver(player, TakeCourt(), Named(request));
        return null;
    }

    Court TakeCourt() => Courts.Take(Realm, Courts.OfRealm);

    Player Named(JsonTree request) => Alliances.ByKey(request.Id("uid"));
}
