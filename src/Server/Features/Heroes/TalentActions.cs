/*
 * Binds the shared talent logic to heroes. The request handlers only forward to the base class,
 * which calls back here for state paths, item names, table rows and the hero himself. A hero's
 * grade decides which line of the tables he follows, and with it his places, his effects and his
 * partners for an exchange.
 */
namespace Crownmere.Server;

/// <summary>Talents of heroes who have come as far as they can.</summary>
[Answers("HeroTalentAction")]
public sealed class TalentActions(GameServer server) : PlacedTalents(server)
{
    /// <summary>The combat power of a talent whose value is 1.</summary>
    const double Strength = 20_000;

    protected override string View => "heroView";

    protected override string Roster => HeroActions.Roster;

    protected override string IdKey => "hero_id";

    /// <summary>
    /// With no prefix, the rules are read under their bare names, such as "reset_times" and
    /// "line_limit.1".
    /// </summary>
    protected override string RulePrefix => "";

    protected override string Odds => "hero_gift_odds";

    protected override (string Book, string Stone, string Bond) Items => ("GIFT_REEL", "GIFT_STONE", "GIFT_EXCHANGE");

    /// <summary>Every hero who may have talents has found his first one.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var hero in HeroActions.Owned(player).Where(hero => IsReady(hero.GetString("id"), hero)))
        {
            Discover(player, hero.GetString("id"), hero, "1");
            // Discover only writes the place, so the power must be reckoned here; Unlock gets this
            // from Changed.
            Group<HeroActions>().SetPower(hero);
        }
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var hero in HeroActions.Owned(player))
            foreach (var place in hero.GetSubJsonTreeList(Data))
                HeroActions.AddEffects(buffs,
                    Server.Tables["hero_gift"].GetSubJsonTree($"{place.GetString("id")}.{Line(hero.GetString("id"))}"),
                    place.GetDouble("values"));
    }

    /// <summary>
    /// Sums first and rounds once: a newly found talent of 0.005 gives 100, and values of 0.25 and
    /// 0.1 give 7000.
    /// </summary>
    internal static long PowerOf(JsonTree hero) =>
        (long)Math.Round(hero.GetSubJsonTreeList(Data).Sum(static place => place.GetDouble("values")) * Strength);

    public JsonTree? unlockHeroTalent(Player player, JsonTree request) => Unlock(player, request);

    public JsonTree? studyHeroTalent(Player player, JsonTree request) => Study(player, request);

    public JsonTree? refreshHeroTalent(Player player, JsonTree request) => Refresh(player, request);

    public JsonTree? replaceTalent(Player player, JsonTree request) => Replace(player, request);

    public JsonTree? selectTalent(Player player, JsonTree request) => Select(player, request);

    public JsonTree? exchangeTalent(Player player, JsonTree request) => Exchange(player, request);

    protected override JsonTree Find(Player player, string id) => HeroActions.Find(player, id);

    protected override bool IsReady(string id, JsonTree owner) => HeroGrowth.FindsTalents(Server.Tables, owner);

    protected override bool AreAlike(string id, string other) => Line(id) == Line(other);

    protected override (JsonTree? Row, int Times) PlaceOf(string id, string slot)
    {
        // Below grade 3 there is no row, so Unlock and Ready refuse the request before the 0 times
        // matter.
        var row = Server.Tables["hero"].GetInt(id + ".grade") < 3 ? null
            : Server.Tables["hero_gift_line"].GetSubJsonTree($"{Line(id)}.{slot}");
        return (row, row?.GetInt("times") ?? 0);
    }

    /// <summary>
    /// Study takes these first and Items.Stone for the rest: at a price of 30 with 12 owned, it
    /// takes 12 and 18.
    /// </summary>
    protected override string StoneOf(string id) => Server.Tables["hero"].GetString(id + ".soulstone");

    protected override void Renew(Player player, string id, JsonTree owner) => Group<HeroActions>().SetPower(owner);

    string Line(string id) => Server.Tables["hero"].GetInt(id + ".grade") == 4 ? "2" : "1";
}
