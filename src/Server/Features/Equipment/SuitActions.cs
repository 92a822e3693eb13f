namespace Crownmere.Server;

/// <summary>
/// Suits whose parts are raised star by star, and what six pieces of one line of equipment do together. A suit can have its next
/// star once all its parts are ahead of it.
/// </summary>
[Answers("LordAction")]
public sealed class SuitActions(GameServer server) : ActionGroup(server)
{
    const string Suits = "pokedex"; // sic
    const int PowerOfPart = 60, PowerOfSuit = 500;

    public override void Prepare(Player player)
    {
        player.Default(Suits, new JsonTree());
        TellTypes(player);
    }

    /// <summary>The first suit is nearly whole, the second one begun.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var (suit, stars) in new[] { ("S1", 4), ("S2", 1) })
        {
            player.State.SetInt($"{Suits}.{suit}.star", stars);
            foreach (var (number, part) in Parts(suit).Index())
                player.State.SetInt($"{Suits}.{suit}.part.{part}", stars + (number == 4 ? 0 : 1));
        }
    }

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        foreach (var (suit, record) in player.State.GetSubJsonTree(Suits)!.Rows)
        {
            Add("lord_suit_star", $"{suit}.{record.GetInt("star")}");
            foreach (var part in record.GetSubJsonTree("part")?.Keys ?? [])
                Add("lord_suit_part_advance", $"{part}.{record.GetInt("part." + part)}");
        }
        foreach (var (line, quality) in WholeLines(player))
            Add("lord_eq_suit_effect", $"{line}.{quality}");

        void Add(string table, string row) => buffs.AddNumberic(Effects.Sum(Server.Tables[table].GetSubJsonTree(row)));
    }

    public override long Power(Player player) => player.State.GetSubJsonTreeList(Suits).Sum(static record =>
        PowerOfSuit * record.GetInt64("star") + PowerOfPart * (record.GetSubJsonTree("part")?.ToIntList().Sum() ?? 0));

    public JsonTree? PokedexView(Player player, JsonTree request) => Answer(player);

    /// <summary>Gives a part its next star.</summary>
    public JsonTree? activePokedex(Player player, JsonTree request)
    {
        var part = request.Id("part");
        var suit = Server.Tables["lord_suit"].Keys.FirstOrDefault(suit => Parts(suit).Contains(part))
            ?? throw new Refusal(Refusal.BadRequest);
        var (stars, place) = (Stars(player, suit), $"{Suits}.{suit}.part.{part}");
        var own = player.State.GetInt(place);
        var need = Server.Tables["lord_suit_part_star"].GetSubJsonTree($"{part}.{own + 1}.need_item");
        if (own > stars || need is null)
            throw new Refusal(Refusal.BadRequest);
        if (need.Keys.Any(item => player.Count(item) < need.GetInt64(item)))
            throw new Refusal(Refusal.NotEnough);
        player.State.SetInt(place, own + 1);
        return Answer(player, [.. need.Keys.Select(item => player.Change(item, -need.GetInt64(item)))]);
    }

    /// <summary>Gives a whole suit its next star.</summary>
    public JsonTree? pokedexEnhance(Player player, JsonTree request)
    {
        var suit = request.Id("suit");
        var stars = Stars(player, suit);
        if (Parts(suit).Any(part => player.State.GetInt($"{Suits}.{suit}.part.{part}") <= stars))
            throw new Refusal(Refusal.BadRequest);
        player.State.SetInt($"{Suits}.{suit}.star", stars + 1);
        return Answer(player);
    }

    /// <summary>Notes in the lord's record which types of suits he may have by now, and which there are.</summary>
    internal void TellTypes(Player player)
    {
        player.State.SetInt("lord.atlas", Highest(player));
        player.State.SetInt("lord.big_atlas",
            Server.Tables["lord_suit"].Values.OfType<JsonTree>().Max(static suit => suit.GetInt("type")));
    }

    /// <summary>It grows with the castle.</summary>
    int Highest(Player player) =>
        Rules.GetIntList("suit_castle").Count(level => level <= CityOf(player).Level(City.Castle));

    /// <summary>The stars of a suit that can be raised.</summary>
    int Stars(Player player, string suit)
    {
        var stars = player.State.GetInt($"{Suits}.{suit}.star");
        var row = Server.Tables["lord_suit"].GetSubJsonTree(suit);
        return row is null || row.GetInt("type") > Highest(player) || stars >= GearRules.MostStars
            ? throw new Refusal(Refusal.BadRequest) : stars;
    }

    IEnumerable<string> Parts(string suit) => Server.Tables["lord_suit_part"].Values.OfType<JsonTree>()
        .Where(row => row.GetString("suit_id") == suit).Select(static row => row.GetString("icon"));

    JsonTree Answer(Player player, List<JsonTree>? paid = null)
    {
        Server.Standing.Renew(player);
        return JsonTree.Create(Suits, player.State.GetSubJsonTree(Suits), "syncItem", paid ?? []);
    }

    /// <summary>The lines of equipment of which the lord has a piece for every place, and the quality of the plainest.</summary>
    IEnumerable<(string Line, int Quality)> WholeLines(Player player) =>
        from line in PieceActions.All(player).Select(piece => Server.Tables["item"].GetSubJsonTree(piece.GetString("id"))!)
            .GroupBy(static kind => kind.GetString("eq_kind"))
        let best = line.GroupBy(static kind => kind.GetInt("effect.site"))
            .Select(static place => place.Max(static kind => kind.GetInt("quality"))).ToList()
        where best.Count == GearRules.Places
        select (line.Key, best.Min());
}
