/*
 * Hands each request on to the rules in Courts, with the court of the ancient realm in place of
 * that of the player's home kingdom. Views read it through Courts.Of; whatever changes it goes
 * through TakeCourt.
 */
namespace Crownmere.Server;

/// <summary>What the lord of the holy city does in the ancient realm: titles and gifts, and the choice of an heir.</summary>
[Answers("AncientAction")]
public sealed class HolyCourt(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// Searched anew at each use; First throws if no kingdom has the ancient plan.
    /// </summary>
    int Realm => Kingdoms.Numbers.First(k => Kingdoms.Plan(k) == LandPlan.Ancient);

    public JsonTree? ancientTitleView(Player player, JsonTree request) => Courts.ViewOf(Courts.Of(Realm, Courts.OfRealm));

    public void setAncientTitle(Player player, JsonTree request) => Courts.Give(player, TakeCourt(), request.Id("id"), Named(request));

    public void cancelAncientTitle(Player player, JsonTree request) => Courts.Cancel(player, TakeCourt(), request.Id("id"));

    public JsonTree? holyRewardView(Player player, JsonTree request) => Courts.GiftsOf(Courts.Of(Realm, Courts.OfRealm));

    public void setHolyReward(Player player, JsonTree request) => Courts.Reward(player, TakeCourt(), request.Id("id"), Named(request));

    public void transferHoly(Player player, JsonTree request) => Courts.HandOver(player, TakeCourt(), Named(request));

    Court TakeCourt() => Courts.Take(Realm, Courts.OfRealm);

    /// <summary>
    /// Looks only at the key, so the lord may be at home in any kingdom.
    /// </summary>
    Player Named(JsonTree request) => Alliances.ByKey(request.Id("uid"));
}
