/*
 * Sets up three side events of the ancient realm on shared base classes: RealmPioneers, RealmCarts
 * and RealmAlchemist give their event names, views and tables to PassEvent, CartEvent and
 * AlchemistFair, and add no rules of their own. Requests for the carts arrive at RealmCartActions,
 * a separate group that fetches RealmCarts and passes on the player with the arguments it has
 * read. RealmAlchemist needs no such group, as it answers its requests itself through inherited
 * methods.
 */
namespace Crownmere.Server;

/// <summary>The pioneers of the ancient realm.</summary>
public sealed class RealmPioneers(GameServer server) : PassEvent(server, "ANCIENT_PIONEER", new(
    "ancientPioneerActivity", "ancient_pioneer_reward", "ancient_pioneer_everyday", "ancient_pioneer", HasPlans: true,
        "ancient_pioneer_target", "ancient_pioneer_num"));

/// <summary>The carts that allies load there.</summary>
public sealed class RealmCarts(GameServer server)
    : CartEvent(server, "ANCIENT_CARRY", new("wTransportView", "ancient_carry_reward", "ancient_carry_everyday", "5401"));

/// <summary>What players do with such a cart.</summary>
[Answers("TaskAction")]
public sealed class RealmCartActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? wTransportView(Player player, JsonTree request) => Group<RealmCarts>().View(player);

    /// <summary>
    /// The bounds 1 and 3 given to Number keep the value small enough for the cast to int.
    /// </summary>
    public JsonTree? getWTransportReward(Player player, JsonTree request) =>
        Group<RealmCarts>().Take(player, request.Id("index"), (int)request.Number("type", 1, 3));

    /// <summary>
    /// Only an id is read from the request, so how much is loaded is settled in RealmCarts.
    /// </summary>
    public JsonTree? getWTransportFood(Player player, JsonTree request) => Group<RealmCarts>().Load(player, request.Id("id"));

    public JsonTree? setWTransportABType(Player player, JsonTree request) => Group<RealmCarts>().Choose(player, request.Id("abtype"));

    public JsonTree? wTransportRank(Player player, JsonTree request) => Group<RealmCarts>().Rank(player);
}

/// <summary>The alchemist's fair of the realm.</summary>
[Answers("TaskAction")]
public sealed class RealmAlchemist(GameServer server)
    : AlchemistFair(server, "ANCIENT_BAKING", new("alchemistView", "ancient_baking", "5210"))
{
    public JsonTree? alchemistView(Player player, JsonTree request) => View(player);

    public JsonTree? alchemy(Player player, JsonTree request) => Cook(player, request);

    public JsonTree? buyAlchemistItem(Player player, JsonTree request) => Buy(player, request);

    public JsonTree? getAlchemistReward(Player player, JsonTree request) => Take(player, request);

    public JsonTree? alchemistRankView(Player player, JsonTree request) => Rank(player);

    public JsonTree? setAlchemistABType(Player player, JsonTree request) => Choose(player, request);
}
