namespace Crownmere.Server;

/// <summary>
/// Talents that lie in places: opening the places, studies, and books that bring other talents. Who has them is a hero or a lover.
/// </summary>
public abstract class PlacedTalents(GameServer server) : ActionGroup(server)
{
    protected const string Data = "talent_data", Tries = "talent_refresh";
    const string AllTries = "total_refresh_num";

    /// <summary>Where the tries of all of them are counted, and where they are kept.</summary>
    protected abstract string View { get; }

    protected abstract string Roster { get; }

    /// <summary>What a request calls the one whom it is about.</summary>
    protected abstract string IdKey { get; }

    protected abstract string RulePrefix { get; }

    protected abstract string Odds { get; }

    protected abstract (string Book, string Stone, string Bond) Items { get; }

    string Day => View + "_talent_day";

    /// <summary>What books have found and nobody has decided on yet, by owners and places.</summary>
    string Found => View + "_talent_found";

    /// <summary>Whoever left before he had decided is asked again.</summary>
    public override void Greet(Player player, JsonTree info) => info[Found] = player.Notes.GetTree(Found).Clone();

    /// <summary>A new day brings new tries.</summary>
    public override void Settle(Player player)
    {
        if (player.Notes.GetInt64(Day) == Server.Clock.NextMidnight)
            return;
        player.Notes[Day] = Server.Clock.NextMidnight;
        player.State.SetInt($"{View}.{AllTries}", 0);
        foreach (var (_, owner) in player.State.GetTree(Roster).Rows)
        {
            if (owner.GetSubJsonTree(Data) is not { } places
                || places.Values.FirstOrDefault() is not JsonTree)
                continue;
            foreach (var slot in places.GetKeys())
            {
                owner.SetInt($"{Data}.{slot}.refresh", 0);
                owner.SetInt($"{Data}.{slot}.choose", 0);
                owner.SetInt($"{Tries}.{slot}", 0);
            }
        }
    }

    protected abstract JsonTree Find(Player player, string id);

    /// <summary>Somebody may have talents in places.</summary>
    protected abstract bool IsReady(string id, JsonTree owner);

    /// <summary>Two of them may exchange their talents.</summary>
    protected abstract bool AreAlike(string id, string other);

    /// <summary>A place as the tables describe it, and how many studies it takes.</summary>
    protected abstract (JsonTree? Row, int Times) PlaceOf(string id, string slot);

    /// <summary>What somebody's studies take.</summary>
    protected abstract string StoneOf(string id);

    /// <summary>Reckons the power anew.</summary>
    protected abstract void Renew(Player player, string id, JsonTree owner);

    protected JsonTree Unlock(Player player, JsonTree request)
    {
        var (id, place) = (request.Id(IdKey), request.Number("line_id", 1));
        var owner = Find(player, id);
        if (!IsReady(id, owner) || PlaceOf(id, $"{place}").Row is not { } row
            || Talent(owner, $"{place}") is not null || place > 1 && Talent(owner, $"{place - 1}") is null)
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(row.GetInt64("line_cost"));
        Discover(player, id, owner, $"{place}");
        return Changed(player, id, owner);
    }

    protected JsonTree Study(Player player, JsonTree request)
    {
        var (id, owner, place, row, times) = Ready(player, request);
        var studies = Math.Min(request.Number("type", 1, 2) == HeroGrowth.Once ? HeroGrowth.Once : HeroGrowth.Many,
            times - place.GetInt("times"));
        if (studies < 1)
            throw new Refusal("heroTaComOver");
        var (stone, price) = (StoneOf(id), studies * row.GetInt64("stone_cost"));
        var own = Math.Min(price, player.Count(stone));
        player.Pay(JsonTree.Create(stone, own, Items.Stone, price - own));

        var (gains, top) = (new List<float>(), row.GetDouble("top"));
        for (var i = 0; i < studies; i++)
        {
            var left = times - place.GetInt("times");
            // The last study reaches the top, whatever luck the others had.
            var gain = (top - place.GetDouble("values")) / left * (left == 1 ? 1 : 0.5 + Server.Chance.NextDouble());
            place["values"] = place.GetDouble("values") + gain;
            place["times"] = place.GetInt("times") + 1;
            gains.Add((float)gain);
        }
        var reply = Changed(player, id, owner);
        reply["add_values"] = gains;
        return reply;
    }

    /// <summary>Finds another talent, which the player may take or leave.</summary>
    protected JsonTree Refresh(Player player, JsonTree request)
    {
        var (id, owner, place, _, _) = Ready(player, request);
        var all = player.State.GetInt($"{View}.{AllTries}") + 1;
        if (place.GetInt("refresh") >= Rules.GetInt(RulePrefix + "reset_times") || all > Rules.GetInt("day_limit"))
            throw new Refusal("heroTaResetLimit");
        player.Pay(JsonTree.Create(Items.Book, Rules.GetInt64("reset_cost")));
        var slot = $"{request.Number("line_id")}";
        var found = Draw(player, id, owner, slot);
        place["refresh"] = place.GetInt("refresh") + 1;
        owner.SetInt($"{Tries}.{slot}", place.GetInt("refresh"));
        player.State.SetInt($"{View}.{AllTries}", all);
        player.Notes.SetString($"{Found}.{id}.{slot}", found);
        return JsonTree.Create("line_refresh_num", place["refresh"], AllTries, all, "talent_id", found, "talent_values", place["values"]);
    }

    /// <summary>Takes what was found. Whoever names the talent that is there keeps it, and what was found is lost.</summary>
    protected JsonTree Replace(Player player, JsonTree request)
    {
        var (id, owner, place, _, _) = Ready(player, request);
        var (found, wanted) = ($"{Found}.{id}.{request.Number("line_id")}", request.Id("talent_id"));
        if (wanted != place.GetString("id") && (wanted != player.Notes.GetString(found) || !Free(owner).Contains(wanted)))
            throw new Refusal(Refusal.BadRequest);
        place["id"] = wanted;
        player.Notes.Remove(found);
        return Changed(player, id, owner);
    }

    protected JsonTree Select(Player player, JsonTree request)
    {
        var (id, owner, place, _, _) = Ready(player, request);
        var wanted = request.Id("select_id");
        if (place.GetInt("refresh") < Rules.GetInt(RulePrefix + "reset_times")
            || place.GetInt("choose") >= Rules.GetInt(RulePrefix + "choose_time") || !Free(owner).Contains(wanted))
            throw new Refusal(Refusal.BadRequest);
        player.PayDiamonds(Rules.GetInt64(RulePrefix + "choose_consum"));
        player.Notes.Remove($"{Found}.{id}.{request.Number("line_id")}");
        (place["id"], place["choose"]) = (wanted, place.GetInt("choose") + 1);
        return Changed(player, id, owner);
    }

    protected JsonTree Exchange(Player player, JsonTree request)
    {
        var (id, otherId) = (request.Id(IdKey), request.Id("target_id"));
        var (owner, other) = (Find(player, id), Find(player, otherId));
        if (owner == other || !AreAlike(id, otherId) || Talent(owner, "1") is null || Talent(other, "1") is null
            || owner.GetInt("march") == 1 || other.GetInt("march") == 1)
            throw new Refusal(Refusal.BadRequest);
        player.Pay(JsonTree.Create(Items.Bond, Rules.GetInt64("exchange_cost." + Items.Bond)));
        (owner[Data], other[Data], owner[Tries], other[Tries]) =
            (other[Data], owner[Data], other[Tries] ?? new JsonTree(), owner[Tries] ?? new JsonTree());
        // What was found for a place goes with it, and whoever has it now is asked.
        if (player.Notes.GetSubJsonTree(Found) is { } found)
            (found[id], found[otherId]) = (found.GetSubJsonTree(otherId) ?? new(), found.GetSubJsonTree(id) ?? new());
        Renew(player, otherId, other);
        var reply = Changed(player, id, owner);
        reply["target_talent_data"] = other[Data];
        return reply;
    }

    protected void Discover(Player player, string id, JsonTree owner, string slot) => owner.SetSubJsonTree($"{Data}.{slot}",
        JsonTree.Create("id", Draw(player, id, owner, slot), "values", 0.005, "times", 0, "choose", 0, "refresh", 0));

    static JsonTree? Talent(JsonTree owner, string slot) => owner.GetSubJsonTree($"{Data}.{slot}");

    /// <summary>An open place that the kingdom is old enough for, and its row.</summary>
    (string Id, JsonTree Owner, JsonTree Place, JsonTree Row, int Times) Ready(Player player, JsonTree request)
    {
        var (id, slot) = (request.Id(IdKey), $"{request.Number("line_id", 1)}");
        var owner = Find(player, id);
        var age = Now - Kingdoms.StartOf(player);
        return Talent(owner, slot) is { } place && PlaceOf(id, slot) is ({ } row, var times)
            && age > Rules.GetInt64($"{RulePrefix}line_limit.{slot}") * Span.Day
            ? (id, owner, place, row, times) : throw new Refusal(Refusal.BadRequest);
    }

    /// <summary>A talent that isn't there yet, and that no book has found for another place.</summary>
    string Draw(Player player, string id, JsonTree owner, string slot)
    {
        var found = player.Notes.GetTree($"{Found}.{id}");
        var promised = found.GetKeys().FindAll(other => other != slot).ConvertAll(found.GetString);
        return Lots.Draw([.. Free(owner).Except(promised).Select(talent =>
            JsonTree.Create("id", talent, "odds", Server.Tables[Odds].GetDouble(talent + ".odds")))], Server.Chance).GetString("id");
    }

    List<string> Free(JsonTree owner)
    {
        var own = owner.GetSubJsonTreeList(Data).ConvertAll(static place => place.GetString("id"));
        return Server.Tables[Odds].GetKeys().FindAll(id => !own.Contains(id));
    }

    /// <summary>The reply to a change.</summary>
    JsonTree Changed(Player player, string id, JsonTree owner)
    {
        Renew(player, id, owner);
        return JsonTree.Create(Data, owner[Data]);
    }
}
