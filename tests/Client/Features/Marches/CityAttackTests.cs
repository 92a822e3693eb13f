/*
 * Attacks, shields and scouts between the player's lord and the weakest other city on the map are
 * played from the client and checked on both sides. The constructor gives the lord soldiers and a
 * truce before he goes into the world, and every test builds on that. Change alters the other lord
 * on the server, and Attack sends the army but returns before it gets there. Each call of Arrival
 * then lets one stage of the march pass, first the way there and then the way home.
 */
using Crownmere.Server;
using static Crownmere.Game;

namespace Crownmere.Tests;

/// <summary>A lord attacks the city of another one.</summary>
public sealed class CityAttackTests : GameTest
{
    const int Kingdom = 2, Soldiers = 5000;

    /// <summary>
    /// Shared by all tests, so each use takes a clone and no two lords hold the same tree.
    /// </summary>
    static readonly JsonTree s_truce = JsonTree.Create("add", 1, "endTime", 2_000_000_000);

    public CityAttackTests()
    {
        Given(static state =>
        {
            state.SetInt("maincity.building_list.1.build_lv", 10);
            state.SetSubJsonTree("maincity.building_list.24", JsonTree.Create("build_idu", "24", "build_id", "B25", "build_lv", 1));
            state.SetSubJsonTree("soldier_list.S1",
                JsonTree.Create("soldier_id", "S1", "sum", Soldiers, "curnum", Soldiers, "hurt", 0, "cnum", 0));
            // The lord has a truce of his own from the start, so the tests can tell whether an
            // attack has ended it.
            state.SetSubJsonTreeList("time_buff.10_peace_condition", [s_truce.Clone()]);
        });
        GoIntoTheWorld();
    }

    /// <summary>Of all cities in sight.</summary>
    static JsonTree Weakest => WorldMap.mapGridList.Values
        .Where(static cell => cell.GetInt("tp") == (int)MAP_TP.CITY && cell.GetString("uid") != Player.GetString("uidk"))
        .MinBy(static cell => cell.GetInt("lv"))!;

    [Fact]
    public void A_city_under_a_shield_is_not_attacked()
    {
        // Weakest searches the map anew at each reading, so the city is taken once and kept.
        var city = Weakest;
        Change(city, static lord => lord.State.SetSubJsonTreeList("time_buff.10_peace_condition", [s_truce.Clone()]));
        Attack(city);
        Assert.Equal("This city is under a shield.", Messages[^1]);
        // An attack that is refused must not cost the attacker his own truce.
        Assert.True(Buffs.IsPeaceState());
    }

    [Fact]
    public void Whoever_sees_the_shield_of_a_city_need_not_make_up_an_army_first()
    {
        var city = Weakest;
        Change(city, static lord => lord.State.SetSubJsonTreeList("time_buff.10_peace_condition", [s_truce.Clone()]));
        // The shield was set on the server alone. After a new login the map is loaded with it, and
        // the game can refuse before any army is made up.
        LogIn();
        GoIntoTheWorld();
        UIPlayerCastle.Show(WorldMap.GetMapGridData(Kingdom, city.GetInt("x"), city.GetInt("y"))!);
        Settle();
        Tap("AttachBtn");
        Assert.Equal("attack_shield", Messages[^1]);
    }

    [Fact]
    public void A_shield_from_the_bag_stands_over_the_city_for_all_to_see()
    {
        Give("TRUCE_1", 1);
        Do(static _ => Bag.bagUseItem("TRUCE_1"));
        // The shield is stored as the time when it ends, so it stands as long as that is later
        // than Now.
        Assert.True(WorldMap.GetMapGridData(Kingdom, Player.GetInt("x"), Player.GetInt("y"))!.GetInt("info.shield") > Now);
    }

    [Fact]
    public void A_scout_costs_gold_and_brings_a_report()
    {
        var (city, gold) = (Weakest, TheLord.Count("G"));
        WorldMap.ReqGetMapGridDetail(Kingdom, city.GetInt("x"), city.GetInt("y"), WorldMap, (int)MAP_TP.CITY,
            static detail => UIWorldScout.Show(detail!));
        Settle();
        Tap("ScoutBtn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
        Assert.True(TheLord.Count("G") < gold);
        var mails = TheLord.Notes.GetInt("mails");
        // On the first arrival the scout reaches the city and one mail comes; on the second he is
        // home and no march is left.
        Arrival();
        Assert.Equal(mails + 1, TheLord.Notes.GetInt("mails"));
        Arrival();
        Assert.Empty(WorldMap.marchQueueList);
    }

    [Fact]
    public void An_attack_brings_loot_wounded_and_fire_and_ends_the_own_truce()
    {
        var (city, wealth, told) = (Weakest, TheLord.Count("R") + TheLord.Count("W"), new SortedSet<int>());
        // The handler must be there before the attack, or it would miss early notices. The set
        // keeps each type once, however often it is told.
        Actor.GetComponent<ZemMsgDispatch>()!.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE, WorldMap, e =>
            told.Add(JsonTree.Parse(e.ps.GetString("taskInfo"))!.GetInt("type")));
        Give("TRUCE_1", 1);
        Do(static _ => Bag.bagUseItem("TRUCE_1"));
        Assert.True(Buffs.GetShieldTime() > 0);
        Attack(city);
        // The attack ends both the first truce and the shield from the bag, and the server's own
        // list of shields is empty too.
        Assert.Equal((false, 0, 0), (Buffs.IsPeaceState(), Buffs.GetShieldTime(), Truth.GetSubJsonTreeList("time_buff.10_shield").Count));
        Arrival();
        Assert.Equal(2, WorldMap.GetMapGridData(Kingdom, city.GetInt("x"), city.GetInt("y"))!.GetInt("info.attack"));
        Assert.Contains(WorldController.GetMapGridKey(Kingdom, city.GetInt("x"), city.GetInt("y")), WorldMap.battleInfo);
        // The loot counts only once the army is home again, so the wealth is compared after this
        // second arrival.
        Arrival();
        Assert.True(TheLord.Count("R") + TheLord.Count("W") > wealth);
        // The lord of that city came along.
        Assert.Equal(1, Player.GetInt("jail_num"));
        var left = Truth.GetSubJsonTree("soldier_list.S1")!;
        // Whoever is left is either fit or wounded: of 4,900 left, 200 may be hurt, and then 4,700
        // must be fit.
        Assert.Equal(left.GetInt("sum"), left.GetInt("curnum") + left.GetInt("hurt"));
        // Some must have fallen, but no more than half: from 2,500 to 4,999 of the 5,000 are left.
        Assert.InRange(left.GetInt("sum"), Soldiers / 2, Soldiers - 1);
        // Events hear of the loot, the fallen and the attack.
        Assert.Superset(new SortedSet<int> { 5, 6, 7 }, told);
    }

    [Fact]
    public void Whoever_takes_a_city_has_the_hallows_that_are_not_safe()
    {
        var city = Weakest;
        Change(city, static lord =>
        {
            lord.Change("HALLOWS_3", 1);
            // The p_t of the first is 0 and so long past, while that of the second lies 30 days
            // ahead. Only the first may change hands.
            lord.State.SetSubJsonTree("lord.hallows.list", JsonTree.Create("HALLOWS_3", JsonTree.Create("on", 1, "p_t", 0),
                "HALLOWS_4", JsonTree.Create("on", 0, "p_t", Now + 30 * Span.Day)));
        });
        Attack(city);
        Arrival();
        Arrival();
        Assert.Equal(["HALLOWS_3"], Truth.GetSubJsonTree("lord.hallows.list")!.GetKeys());
    }

    /// <summary>
    /// The map knows the other lord by his key, through which the server finds the player. The
    /// change runs in the server's turn, so it does not cut into other work there.
    /// </summary>
    void Change(JsonTree city, Action<Player> change) =>
        Server.InTurn(() => change(Server.Players.Take(Server.Players.ByKey(city.GetString("uid"))!)));

    void Attack(JsonTree city)
    {
        UISelectArmyToMarch.Show(MARCH_TP.MARCH_TP_ATK_PLAYER, JsonTree.Create("k", Kingdom, "x", city.GetInt("x"), "y", city.GetInt("y")),
            MAP_TP.CITY);
        Settle();
        Tap("SelectSoldier");
        Tap("BattleBtn");
        if (Screens.IsUIActive("MessageBox"))
            Tap("OK");
    }
}
