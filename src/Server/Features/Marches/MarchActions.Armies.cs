using ZemPb3;

namespace Crownmere.Server;

/// <remarks>Who may march, how many together, and what they can carry.</remarks>
public sealed partial class MarchActions
{
    const string Size = "10_march_size";

    /// <summary>What lets soldiers carry more.</summary>
    internal const string Weight = "10_wt";

    /// <summary>Whether another army may leave. Carts that fetch minerals don't count.</summary>
    internal bool HasFree(Player player) =>
        Of(player).Count(static march => march.Kind != MARCH_TP.MARCH_TP_MINE_MINERAL) < Limit(player);

    /// <summary>How many armies of a lord can be out at once.</summary>
    internal int Limit(Player player) => ArmyRules.Armies(Server.Tables, CityOf(player).Row(City.Castle)!,
        player.State.GetInt("user_info.vip_lv"), player.Buff("10_array_limit", Now));

    /// <summary>An army of those who are at home, as many as may march.</summary>
    /// <param name="gains">What makes them better.</param>
    /// <param name="most">How many are wanted.</param>
    /// <param name="kinds">Rows of his soldiers; the first ones go first.</param>
    /// <param name="heroes">Who leads them.</param>
    internal JsonTree Muster(ArmyGains gains, long most, IEnumerable<JsonTree> kinds, List<string>? heroes = null)
    {
        var army = new JsonTree();
        var room = Math.Min(most, OwnArmy(gains) + LedBy(gains.Lord, heroes ?? []));
        foreach (var kind in kinds)
            if (Math.Min(room, kind.GetInt64("curnum")) is > 0 and var count)
            {
                army[kind.GetString("soldier_id")] = count;
                room -= count;
            }
        return army;
    }

    /// <summary>Whether a lord's armies at one place are no more than one could be, under all their heroes.</summary>
    internal bool AreOneArmy(List<March> armies)
    {
        var owner = Server.Players.Find(armies[0].Owner)!;
        var heroes = armies.SelectMany(static army => army.Heroes).ToList();
        return heroes.Count <= CityOf(owner).Row(City.Castle)!.GetInt("effect.hero_limit")
            && armies.Sum(RallyActions.Count) <= OwnArmy(new(owner)) + LedBy(owner, heroes);
    }

    /// <summary>How many soldiers a lord can send out together before heroes lead more.</summary>
    internal long OwnArmy(ArmyGains gains) => ArmyRules.Soldiers(CityOf(gains.Lord).Row(City.Castle)!, gains.Gain(Size, Now));

    /// <summary>How much an army can carry.</summary>
    internal long Load(March march) => (long)((1 + ArmyGains.Of(Server, march).Gain(Weight, Now)) * Load(march.Soldiers));

    /// <summary>How much soldiers carry who have no bonuses.</summary>
    internal long Load(JsonTree soldiers) =>
        soldiers.GetKeys().Sum(id => soldiers.GetInt64(id) * Server.Tables["soldier"].GetInt64(id + ".weight"));

    internal static bool IsLordHome(Player player) => player.LordState == LordState.LORD_STATE_NORMAL;

    /// <summary>Whether a lord is neither at home nor out with an army of his: somebody has caught or killed him, or he hides.</summary>
    internal static bool IsLordAbsent(Player player) =>
        player.LordState is not (LordState.LORD_STATE_NULL or LordState.LORD_STATE_NORMAL or LordState.LORD_STATE_MARCH);

    /// <summary>Refuses soldiers and heroes who aren't in the city, and more than may march together.</summary>
    void CheckArmy(ArmyGains gains, MARCH_TP kind, JsonTree soldiers, List<string> heroes, bool withLord, bool isLent, bool isAlone)
    {
        var player = gains.Lord;
        var roster = heroes.ConvertAll(id => player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}"));
        var castle = CityOf(player).Row(City.Castle)!;
        if (!isLent && soldiers.GetKeys().Exists(id => soldiers.GetInt64(id) > player.State.GetInt64($"soldier_list.{id}.curnum"))
            || roster.Exists(static hero => hero is null || hero.GetInt("march") != 0)
            || heroes.Count > castle.GetInt("effect.hero_limit")
            || withLord && (!IsLordHome(player) || !heroes.Contains(player.State.GetString("lord.head"))))
            throw new Refusal(Refusal.BadRequest);
        var sum = soldiers.GetKeys().Sum(id => soldiers.GetInt64(id));
        var limit = isLent ? sum : kind is MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW
            ? heroes.Count * Rules.GetInt64("heros_soldiers")
            : OwnArmy(gains) + LedBy(player, heroes);
        // Scouts, carts and helpers have no army.
        if (isAlone ? sum > 0 || heroes.Count > 0 || withLord : sum < 1 || sum > limit)
            throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>How many more march under these heroes.</summary>
    long LedBy(Player player, List<string> heroes) =>
        heroes.Sum(id => Group<HeroActions>().ArmyLimit(player.State.GetSubJsonTree($"{HeroActions.Roster}.{id}")!));
}
