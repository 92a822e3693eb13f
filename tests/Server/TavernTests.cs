/*
 * Draws lots at the tavern through the server's own actions, and checks the prizes, the seals they
 * cost and the limits on drawing. InitializeAsync gives the one player a known bag and a known
 * luck before a test. The tests then load Server.Chance with a fixed fall, so that the result of a
 * draw can be told beforehand, and read the answers through Draw, the stored outcome through State
 * and the reasons for a refusal through Refused. Days and weeks pass by skipping Server.Clock.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Lots cost what they cost, keep what the tavern promises, and fall as often as the tables say.</summary>
public sealed class TavernTests : ServerTest
{
    const int SoulStone = 2;

    JsonTree State => Server.Players.All.Single().State;

    public override async Task InitializeAsync()
    {
        await base.InitializeAsync();
        await LogIn();
        // Later sums rest on exactly 20 seals: two draws of ten must leave 0, one paid single draw
        // 19.
        Change(static state => state.SetSubJsonTree("bagView.item_list", JsonTree.Create("CALL_SEAL", 20, "CALL_STAR", 150)));
        // With a luck already noted, the gift of the very first lot stays out of the other tests;
        // the test of that gift clears the note again.
        Remember(JsonTree.Create("luck", JsonTree.Create("3", 0)));
    }

    /// <summary>What the tavern knows of the player; nothing of a new guest.</summary>
    void Remember(JsonTree? visits) =>
        Server.InTurn(() => Server.Players.Take(Server.Players.All.Single().Id).Notes["tavern"] = visits);

    [Fact]
    public void The_odds_of_each_pool_are_whole_and_its_heroes_can_come()
    {
        string[] pools = ["f_lottery_list.1", "f_lottery_list.3", "hero_mythic_call.1.1", "hero_mythic_call.2.1", "hero_mythic_call.3.1"];
        // The first dot parts the table from the path within it: hero_mythic_call.2.1 is looked up
        // as 2.1 in hero_mythic_call.
        Assert.All(pools, path =>
        {
            var prizes = Server.Tables[path[..path.IndexOf('.')]].GetSubJsonTree(path[(path.IndexOf('.') + 1)..])!.Values.Cast<JsonTree>()
                .ToList();
            Assert.Equal(1, prizes.Sum(static prize => prize.GetDouble("odds")), 6);
            // A prize holds a tree of items or names a single one with its num; both become a tree
            // of counts, so that one check fits either shape.
            var counts = prizes.ConvertAll(static prize =>
                prize.GetSubJsonTree("item") ?? JsonTree.Create(prize.GetString("item"), prize.GetInt("num")));
            Assert.Contains(counts, count =>
                Server.Tables["item"].GetInt(count.Keys.First() + ".type") == SoulStone && count.GetInt(count.Keys.First()) == 10);
        });
    }

    [Fact]
    public void Lots_fall_as_often_as_their_odds_say()
    {
        var prizes = new List<JsonTree> { JsonTree.Create("odds", 0.2), JsonTree.Create("odds", 0.5), JsonTree.Create("odds", 0.3) };
        // The odds add up to the bounds 0.2, 0.7 and 1: 0.19 is still in the first lot, 0.21 and
        // 0.69 are in the second, 0.71 is in the third.
        Assert.Equal([0, 0, 1, 1, 2, 2], new[] { 0, 0.19, 0.21, 0.69, 0.71, 0.999 }
            .Select(fall => prizes.IndexOf(Lots.Draw(prizes, new LoadedDice(fall)))));
    }

    [Fact]
    public async Task The_very_first_lot_brings_somebody_who_fought_beside_the_newcomer()
    {
        Server.Chance = new LoadedDice(0.9999);
        Remember(null);
        var team = Server.Tables["newbie_guide_type"].GetString("newbie_combat_guide.teams").Split(' ')[0].Split(',');
        // The dice fall alike both times, and the second draw shows that they bring no hero; the
        // first owes its hero to the missing note.
        Assert.Contains((await Draw(3)).GetString("reward.1.hero_idu"), team);
        Assert.Equal("", (await Draw(3)).GetString("reward.1.hero_idu"));
    }

    [Fact]
    public async Task Bad_luck_ends_with_a_hero_and_a_hero_who_is_here_sends_his_stones()
    {
        Server.Chance = new LoadedDice(0.9999);
        var first = await Draw(4);
        Assert.All(Enumerable.Range(1, 9), i => Assert.Equal("", first.GetString($"reward.{i}.hero_idu")));
        var hero = first.GetString("reward.10.hero_idu");
        Assert.True(State.HaveOwnValue("heroView.had." + hero));

        var again = await Draw(4);
        Assert.Equal((hero + "S", "", 10),
            (again.GetString("reward.10.id"), again.GetString("reward.10.hero_idu"), again.GetInt($"soulstone_list.{hero}S")));
        // Two draws of ten have used up the 20 seals, hence the refusal of a third.
        Assert.Equal((0, 20), (State.GetInt("bagView.item_list.CALL_SEAL"), State.GetInt("growth_stat.28")));
        Assert.Equal("msg_code_1412", await Refused(4));
    }

    [Fact]
    public async Task One_sealed_draw_is_free_each_day()
    {
        Assert.Equal(1, (await Do("FeedAction.viewLottery")).GetInt("free_one"));
        await Draw(3);
        Assert.Equal((0, 20), ((await Do("FeedAction.viewLottery")).GetInt("free_one"), State.GetInt("bagView.item_list.CALL_SEAL")));
        await Draw(3);
        Assert.Equal(19, State.GetInt("bagView.item_list.CALL_SEAL"));
        Server.Clock.Skip(Span.Day);
        Assert.Equal(1, (await Do("FeedAction.viewLottery")).GetInt("free_one"));
    }

    [Fact]
    public async Task While_the_stars_call_they_count_draws_open_boxes_and_bring_the_chosen_hero()
    {
        Assert.Equal("msg_code_1", await Refused("FeedAction.setMythicCallHero", "hero_id", "H8S"));
        await Do("FeedAction.setMythicCallHero", "hero_id", "H16S");
        Assert.Equal("msg_code_1", await Refused("FeedAction.setMythicCallHero", "hero_id", "H5S"));

        Server.Chance = new LoadedDice(0);
        Assert.Equal("H16", (await Draw(9)).GetString("reward.1.hero_idu"));
        Assert.Equal("msg_code_1", await Refused("FeedAction.getMythicCallBox", "index", 10));
        await Draw(10);
        // Read only after the draws, as they may bring stones of H16 too; what the box adds is
        // then exactly 5.
        var before = State.GetInt("bagView.item_list.H16S");
        await Do("FeedAction.getMythicCallBox", "index", 10);
        Assert.Equal(before + 5, State.GetInt("bagView.item_list.H16S"));
        Assert.Equal("msg_code_1", await Refused("FeedAction.getMythicCallBox", "index", 10));

        await Draw(12);
        Assert.Equal("every_soldier_limit_cs", await Refused(12));
        Server.Clock.Skip(Span.Week);
        Assert.Equal("msg_event_end", await Refused(9));
        Assert.Null((await Do("FeedAction.viewLottery")).GetSubJsonTree("mythic_call"));
        Server.Console.Run("events MYTHIC_CALL start");
        Assert.Equal("2", (await Do("FeedAction.viewLottery")).GetString("mythic_call.cfg_index"));
    }

    Task<JsonTree> Draw(int type) => Do("FeedAction.lottery", "type", type);

    Task<string> Refused(int type) => Refused("FeedAction.lottery", "type", type);

    async Task<string> Refused(string action, params object[] request) => (await Ask(action, request)).GetString("msg");
}
