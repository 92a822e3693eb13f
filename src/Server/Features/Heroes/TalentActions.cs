namespace Crownmere.Server;

/// <summary>Talents of heroes who have come as far as they can: places for them, studies, and books that bring others.</summary>
[Answers("HeroTalentAction")]
public sealed class TalentActions(GameServer server) : ActionGroup(server)
{
    const string Data = "talent_data", Tries = "talent_refresh", View = "heroView", AllTries = "total_refresh_num", Day = "talent_day";
    const string Book = "GIFT_REEL", Stone = "GIFT_STONE", Bond = "GIFT_EXCHANGE";
    const string Found = "talent_found";
    const int Once = 1, Many = 10;
    const long SecondsOfDay = 24 * 60 * 60;

    /// <summary>The combat power of a talent whose value is 1.</summary>
    const double Strength = 20_000;

    JsonTree Rules => Server.Tables["tolvar_rule"];

    /// <summary>A new day brings new tries.</summary>
    public override void Settle(Player player)
    {
        if (player.Notes.GetInt64(Day) == Server.Clock.NextMidnight)
            return;
        player.Notes[Day] = Server.Clock.NextMidnight;
        player.State.SetInt($"{View}.{AllTries}", 0);
        player.Tell(View, JsonTree.Create(AllTries, 0));
        foreach (var hero in HeroActions.Owned(player).Where(static hero => hero.ContainsKey(Data)))
        {
            foreach (var slot in hero.GetSubJsonTree(Data)!.GetKeys())
            {
                hero.SetInt($"{Data}.{slot}.refresh", 0);
                hero.SetInt($"{Data}.{slot}.choose", 0);
                hero.SetInt($"{Tries}.{slot}", 0);
            }
            player.Tell($"{HeroActions.Roster}.{hero.GetString("id")}", JsonTree.Create(Data, hero[Data], Tries, hero[Tries]));
        }
    }

    /// <summary>Every hero who may have talents has found his first one.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var hero in HeroActions.Owned(player).Where(hero => Places(hero) is not null && Group<HeroActions>().IsComplete(hero)))
        {
            Find(hero, "1");
            Group<HeroActions>().RenewPower(player, hero);
        }
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var hero in HeroActions.Owned(player))
            foreach (var place in hero.GetSubJsonTreeList(Data))
                HeroActions.AddEffects(buffs, Server.Tables["hero_gift"].GetSubJsonTree($"{place.GetString("id")}.{Line(hero)}"), place.GetDouble("values"));
    }

    internal static long PowerOf(JsonTree hero) => (long)Math.Round(hero.GetSubJsonTreeList(Data).Sum(static place => place.GetDouble("values")) * Strength);

    public JsonTree? unlockHeroTalent(Player player, JsonTree request)
    {
        var (hero, place) = (HeroActions.Find(player, request.Id("hero_id")), request.Number("line_id", 1));
        if (!Group<HeroActions>().IsComplete(hero) || Places(hero)?.GetSubJsonTree($"{place}") is not { } row
            || Talent(hero, $"{place}") is not null || place > 1 && Talent(hero, $"{place - 1}") is null)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(row.GetInt64("line_cost"));
        Find(hero, $"{place}");
        return Changed(player, hero, "D");
    }

    public JsonTree? studyHeroTalent(Player player, JsonTree request)
    {
        var (hero, place, row) = Ready(player, request);
        var studies = Math.Min(request.Number("type", 1, 2) == Once ? Once : Many, row.GetInt("times") - place.GetInt("times"));
        if (studies < 1)
            throw new Refusal("heroTaComOver");
        var soul = Server.Tables["hero"].GetString(hero.GetString("id") + ".soulstone");
        var price = studies * row.GetInt64("stone_cost");
        var own = Math.Min(price, player.Count(soul));
        player.Pay(JsonTree.Create(soul, own, Stone, price - own));

        var (gains, top) = (new List<float>(), row.GetDouble("top"));
        for (var i = 0; i < studies; i++)
        {
            var left = row.GetInt("times") - place.GetInt("times");
            // The last study reaches the top, whatever luck the others had.
            var gain = (top - place.GetDouble("values")) / left * (left == 1 ? 1 : 0.5 + Server.Chance.NextDouble());
            place["values"] = place.GetDouble("values") + gain;
            place["times"] = place.GetInt("times") + 1;
            gains.Add((float)gain);
        }
        var reply = Changed(player, hero, soul, Stone);
        reply["add_values"] = gains;
        return reply;
    }

    /// <summary>Finds another talent, which the player may take or leave.</summary>
    public JsonTree? refreshHeroTalent(Player player, JsonTree request)
    {
        var (hero, place, _) = Ready(player, request);
        var all = player.State.GetInt($"{View}.{AllTries}") + 1;
        if (place.GetInt("refresh") >= Rules.GetInt("reset_times") || all > Rules.GetInt("day_limit"))
            throw new Refusal("heroTaResetLimit");
        player.Pay(JsonTree.Create(Book, Rules.GetInt64("reset_cost")));
        var (slot, found) = ($"{request.Number("line_id")}", Draw(hero));
        place["refresh"] = place.GetInt("refresh") + 1;
        hero.SetInt($"{Tries}.{slot}", place.GetInt("refresh"));
        player.State.SetInt($"{View}.{AllTries}", all);
        player.Notes.SetString(FoundFor(hero, slot), found);
        return JsonTree.Create("line_refresh_num", place["refresh"], AllTries, all, "talent_id", found, "talent_values", place["values"],
            "syncItem", new List<JsonTree> { player.Change(Book, 0) });
    }

    public JsonTree? replaceTalent(Player player, JsonTree request)
    {
        var (hero, place, _) = Ready(player, request);
        var found = FoundFor(hero, $"{request.Number("line_id")}");
        if (request.Id("talent_id") != player.Notes.GetString(found))
            throw new Refusal(Refusal.BadRequest);
        place["id"] = player.Notes.GetString(found);
        player.Notes.Remove(found);
        return Changed(player, hero);
    }

    public JsonTree? selectTalent(Player player, JsonTree request)
    {
        var (hero, place, _) = Ready(player, request);
        var wanted = request.Id("select_id");
        if (place.GetInt("refresh") < Rules.GetInt("reset_times") || place.GetInt("choose") >= Rules.GetInt("choose_time")
            || !Free(hero).Contains(wanted))
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(Rules.GetInt64("choose_consum"));
        (place["id"], place["choose"]) = (wanted, place.GetInt("choose") + 1);
        return Changed(player, hero, "D");
    }

    public JsonTree? exchangeTalent(Player player, JsonTree request)
    {
        var (hero, other) = (HeroActions.Find(player, request.Id("hero_id")), HeroActions.Find(player, request.Id("target_id")));
        if (hero == other || Line(hero) != Line(other) || Talent(hero, "1") is null || Talent(other, "1") is null
            || hero.GetInt("march") == 1 || other.GetInt("march") == 1)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(Bond, Rules.GetInt64("exchange_cost." + Bond)));
        (hero[Data], other[Data], hero[Tries], other[Tries]) = (other[Data], hero[Data], other[Tries] ?? new JsonTree(), hero[Tries] ?? new JsonTree());
        // What was found for one of them is no longer for him.
        player.Notes.Remove(Found);
        Group<HeroActions>().RenewPower(player, other);
        var reply = Changed(player, hero, Bond);
        reply["target_talent_data"] = other[Data];
        return reply;
    }

    static string FoundFor(JsonTree hero, string slot) => $"{Found}.{hero.GetString("id")}.{slot}";

    static JsonTree? Talent(JsonTree hero, string slot) => hero.GetSubJsonTree($"{Data}.{slot}");

    string Line(JsonTree hero) => Server.Tables["hero"].GetInt(hero.GetString("id") + ".grade") == 4 ? "2" : "1";

    JsonTree? Places(JsonTree hero) => Server.Tables["hero"].GetInt(hero.GetString("id") + ".grade") < 3 ? null
        : Server.Tables["hero_gift_line"].GetSubJsonTree(Line(hero));

    /// <summary>An open place that the kingdom is old enough for, and its row.</summary>
    (JsonTree Hero, JsonTree Place, JsonTree Row) Ready(Player player, JsonTree request)
    {
        var (hero, slot) = (HeroActions.Find(player, request.Id("hero_id")), $"{request.Number("line_id", 1)}");
        var age = Now - Group<Kingdoms>().StartOf(player.State.GetInt("k"));
        return Talent(hero, slot) is { } place && age > Rules.GetInt64("line_limit." + slot) * SecondsOfDay
            ? (hero, place, Places(hero)!.GetSubJsonTree(slot)!) : throw new Refusal(Refusal.BadRequest);
    }

    void Find(JsonTree hero, string slot) =>
        hero.SetSubJsonTree($"{Data}.{slot}", JsonTree.Create("id", Draw(hero), "values", 0.005, "times", 0, "choose", 0, "refresh", 0));

    /// <summary>A talent that the hero doesn't have.</summary>
    string Draw(JsonTree hero) => Lots.Draw([.. Free(hero).Select(id =>
        JsonTree.Create("id", id, "odds", Server.Tables["hero_gift_odds"].GetDouble(id + ".odds")))], Server.Chance).GetString("id");

    List<string> Free(JsonTree hero)
    {
        var own = hero.GetSubJsonTreeList(Data).ConvertAll(static place => place.GetString("id"));
        return Server.Tables["hero_gift_odds"].GetKeys().FindAll(id => !own.Contains(id));
    }

    /// <summary>The reply to a change: the hero's talents, and what is left of what it took.</summary>
    JsonTree Changed(Player player, JsonTree hero, params ReadOnlySpan<string> paid)
    {
        Group<HeroActions>().RenewPower(player, hero);
        var left = new List<JsonTree>();
        foreach (var item in paid)
            left.Add(player.Change(item, 0));
        return JsonTree.Create(Data, hero[Data], "syncItem", left);
    }
}
