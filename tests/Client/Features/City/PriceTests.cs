namespace Crownmere.Tests;

/// <summary>What the game says beforehand, from its own copy of the player, is what the server takes.</summary>
public sealed class PriceTests() : GameTest(asVeteran: true)
{
    const int Cases = 25, Plenty = 2_000_000_000;

    readonly Random m_dice = new(17);

    [Fact]
    public void Soldiers_cost_what_their_barracks_say()
    {
        SetsByHand("soldier_list", "growth_stat", "TaskView");
        for (var i = 0; i < Cases; i++)
        {
            var soldier = $"S{m_dice.Next(1, 31)}";
            var barracks = City.GetBuildIduById(Game.Soldiers.GetBuildingIDBySoldierID(soldier));
            var count = m_dice.Next(1, Row(City.GetBuildByIdu(barracks)!.GetString("build_id"), City.GetBuildLvByIdu(barracks))
                .GetInt("effect.every_soldier_limit"));
            Strengthen(TrainingRules.Saving(Game.Tables, soldier), BuffKeys.SPD_TRAIN);
            var price = City.UpdateByBuff(soldier, Game.Tables["soldier"].GetTree(soldier + ".need_res"));
            var seconds = TrainingRules.Seconds(Game.Tables, soldier, count, ZemCityController.TrainingHaste);
            var request = JsonTree.Create("build_idu", barracks, "soldier_id", soldier, "num_soldier", count);

            var (taken, reply) = Take("trainSoldier", request, Plenty);
            Assert.Equal(Say(price.GetKeys().Select(good => (good, WholePrice.Of(price, good, count)))), taken);
            Assert.Equal(seconds, reply.GetInt("total_time"));

            // Hourglasses end it at once, or as much of it as the bag can.
            var bag = Some("SPDT1", "SPDT2", "SPDT3", "SPDT5", "SPDT6", "SPDA2", "SPDA4");
            Both(state => state.SetSubJsonTree("bagView.item_list", bag.Clone()));
            Stop();
            request["quick"] = 2;
            var plan = City.CheckTrainItems(seconds);
            Assert.Equal(Say(plan.Select(static item => (item.GetString("id"), item.GetInt64("num")))),
                Say(Take("trainSoldier", request, Plenty).Reply.GetSubJsonTreeList("syncItem")
                    .Select(static item => (item.GetString("itemId"), item.GetInt64("diff")))));
            Stop();

            void Stop() => Change(state => state.GetSubJsonTree("maincity.building_list." + barracks)!.Remove("train"));
        }
    }

    [Fact]
    public void The_wounded_and_damaged_traps_cost_what_their_screens_say()
    {
        SetsByHand("soldier_list", "growth_stat");
        var hospital = City.GetBuildIduById(EnumBuildName.Hospital);
        for (var i = 0; i < Cases; i++)
        {
            Strengthen(BuffKeys.CUER_CR, "10_spd_treat");
            var (patients, traps) = (Some("S1", "S7", "S13", "S18", "S24", "S30"), Some("T10", "T11", "T12", "T13", "T14", "T15"));
            Change(state =>
            {
                foreach (var id in patients.GetKeys())
                    state.SetInt64($"soldier_list.{id}.hurt", patients.GetInt64(id));
                foreach (var id in traps.GetKeys())
                    state.SetInt64($"wall_data.traps_list.{id}.hurt", traps.GetInt64(id));
                state.GetSubJsonTree("wall_data")!.Remove("repair_data");
            });
            var rate = WarRules.CureRate(Game.Tables, Player.__GetJsonTree(), Now, false, out _);
            var price = Goods(Healing.Price(Game.Tables, patients, rate, Game.Buffs.GetTotalBuffValue(BuffKeys.CUER_CR)));
            var seconds = Healing.Seconds(Game.Tables, patients, Game.Buffs.GetTotalBuffValue("10_spd_treat"));
            var purse = m_dice.Next(20_000);
            var diamonds = DiamondPrices.AtOnce(Game.Tables, seconds, price.Select(good => (good.Id, good.Count - purse)));
            Assert.Equal(Say(price.Select(good => (good.Id, Math.Min(good.Count, purse))).Append(("D", diamonds))),
                Take("cureSoldier", JsonTree.Create("build_idu", hospital, "cure_json", patients, "type", 1), purse).Taken);

            Assert.Equal(Say(Goods(Healing.TrapPrice(Game.Tables, traps))),
                Take("trapsRepair", JsonTree.Create("traps_list", traps), Plenty).Taken);
        }
    }

    [Theory]
    [InlineData("T")]
    [InlineData("W")]
    [InlineData("I")]
    public void Less_never_costs_more_than_more(string what)
    {
        var row = Game.Tables["f_res_buy"].GetTree(what);
        var prices = Enumerable.Range(1, 13).Select(tier => row.GetInt64($"limit_num{tier}"))
            .SelectMany(static limit => (long[])[limit * 9 / 10, limit, limit + 1, limit * 11 / 10]).Order()
            .Select(amount => DiamondPrices.Of(Game.Tables, what, amount)).ToList();
        Assert.Equal(prices.Order(), prices);
    }

    static List<(string Id, long Count)> Goods(JsonTree price) => price.GetKeys().ConvertAll(id => (id, price.GetInt64(id)));

    static string Say(IEnumerable<(string Id, long Count)> goods) =>
        string.Join(' ', goods.Where(static good => good.Count != 0).Select(static good => $"{good.Id}{good.Count}").Order());

    /// <summary>Some of these, and how many of each.</summary>
    JsonTree Some(params string[] ids)
    {
        var some = JsonTree.Create(ids[m_dice.Next(ids.Length)], 1L);
        foreach (var id in ids.Where(_ => m_dice.Next(2) == 0))
            some[id] = (long)m_dice.Next(1, 300);
        return some;
    }

    /// <summary>Gives the lord other bonuses for a while.</summary>
    void Strengthen(params string[] bonuses)
    {
        foreach (var bonus in bonuses)
        {
            var boon = JsonTree.Create("add", m_dice.NextSingle(), "startTime", Now, "endTime", Now + Plenty / 4);
            Both(state => state.SetSubJsonTreeList("time_buff." + bonus, [boon.Clone()]));
        }
    }

    /// <summary>Changes what the server knows of the player, and what the game does.</summary>
    void Both(Action<JsonTree> change)
    {
        Change(change);
        change(Player.__GetJsonTree());
    }

    /// <summary>What an action takes of a purse that holds so much of each good.</summary>
    (string Taken, JsonTree Reply) Take(string action, JsonTree request, int purse)
    {
        var goods = JsonTree.Create("W", purse, "R", purse, "S", purse, "I", purse, "G", purse, "D", Plenty);
        Change(state => state.SetSubJsonTree("user_info.score", goods.Clone()));
        var reply = JsonTree.Parse(Server.Answer("BuildingAction." + action, TheLord, request))!.GetTree("info");
        var left = Truth.GetTree("user_info.score");
        return (Say(goods.GetKeys().Select(id => (id, goods.GetInt64(id) - left.GetInt64(id)))), reply);
    }
}
