namespace Crownmere.Server;

/// <summary>
/// The lords who live here beside those who log in. They are players like any other but for the account, and settle here when somebody
/// first asks for them. Their cities grow with the age of the world.
/// </summary>
public sealed class Neighbours(GameServer server) : ActionGroup(server)
{
    /// <summary>So long a lord stays when he looks in, in seconds.</summary>
    internal const int Visit = 40 * Span.Minute;

    const int LevelsOfQuality = 6;

    /// <summary>When a castle has grown by so much, others talk of it.</summary>
    const int Storey = 5;

    /// <summary>When a lord has again what he has lost; 0 when he lacks nothing.</summary>
    const string Recovery = "recovery";

    /// <summary>The castle with which a lord last got what belongs to it.</summary>
    const string Grown = "grown";

    /// <summary>An embassy and a hall for rallies.</summary>
    static readonly string[] s_forAllies = [EnumBuildName.Embassy, EnumBuildName.Mass_Hall];

    Census? m_today;

    /// <summary>What follows from the table and from the day: each lord's castle, and who lives in a kingdom, the weakest first.</summary>
    sealed record Census(long Day, Dictionary<string, int> Castles, ILookup<int, string> Homes);

    /// <summary>All of them, in whatever kingdom they live, to look at; the weakest come first.</summary>
    internal List<Player> Everywhere => [.. Group<Realms>().Homes.SelectMany(In).OrderBy(CastleOf).Select(Get)];

    /// <summary>Those of them who compete with lords of other kingdoms.</summary>
    internal List<Player> Ambitious => Everywhere.FindAll(lord => !IsModest(lord));

    /// <summary>
    /// Those against whom players of all kingdoms compete in events and arenas: lords of all strengths, from where most players begin.
    /// </summary>
    internal List<Player> Competitors => Of(EntryActions.Kingdom);

    /// <summary>
    /// Those of them who were there from the first day, in an order that stays. What is drawn anew from a day or a round takes these.
    /// </summary>
    internal List<Player> Elders => EldersOf(EntryActions.Kingdom);

    /// <summary>Those whose day has come and who haven't settled yet.</summary>
    internal List<string> Expected => Table.GetKeys().FindAll(id =>
        !IsElder(id) && Table.GetInt(id + ".comes") <= Today && Server.Players.Find(id) is null);

    JsonTree Table => Server.Tables["neighbour"];

    /// <summary>The days since the world began.</summary>
    long Today => (Now - Server.Realm.Born) / Span.Day;

    /// <summary>One of them, or any other player, by his id.</summary>
    internal Player Get(string id) => Server.Players.Find(id) is not { } lord ? Found(id)
        : Recovers(lord) || Grows(lord) ? Server.Players.Take(lord) : lord;

    /// <summary>The lords of a kingdom, to look at; the weakest come first.</summary>
    internal List<Player> Of(int k) => In(k).ConvertAll(Get);

    /// <summary>Those who live in a player's own kingdom, wherever his city stands now.</summary>
    internal List<Player> Around(Player player) => Of(MoveActions.HomeOf(player));

    /// <summary>Those whose cities stand in a land now, wherever they come from; the weakest come first.</summary>
    internal List<Player> Standing(int k) => [.. Server.Players.All.Where(lord => Has(lord.Id) && Castles.Place(lord).K == k)
        .Select(static lord => lord.Id).ToList().OrderBy(CastleOf).Select(Get)];

    /// <summary>Those of a kingdom who were there from the first day.</summary>
    internal List<Player> EldersOf(int k) =>
        Table.GetKeys().FindAll(id => Table.GetInt(id + ".k") == k && IsElder(id)).ConvertAll(Get);

    /// <summary>The ids of those who live in a kingdom; the weakest come first.</summary>
    internal List<string> In(int k) => [.. Reckon().Homes[k].Where(id => Server.Players.Find(id) is not null || IsElder(id))];

    /// <summary>
    /// Those who hunt, gather and fight in a land: its own lords, unless they are at war elsewhere. In a realm nobody lives, and all who have
    /// come do so. The mines have a life of their own.
    /// </summary>
    internal List<Player> AtHome(int k) => Kingdoms.Plan(k) == LandPlan.MineWar ? []
        : Group<Realms>().IsRealm(k) ? Standing(k) : Of(k).FindAll(lord => Castles.Place(lord).K == k);

    /// <summary>The castle that a lord has by now. Small ones grow fast, and great ones slowly.</summary>
    internal int CastleOf(string id) => Reckon().Castles[id];

    /// <summary>What belongs to a lord's castle.</summary>
    internal JsonTree MeansOf(string id) => Server.Tables.Row("neighbour_castle", $"{CastleOf(id)}");

    /// <summary>Whether the server plays this lord.</summary>
    internal bool Has(string id) => Server.Tables["neighbour"].ContainsKey(id);

    /// <summary>
    /// When a lord last looked in. Each has hours of his own. Some go on journeys, and one has been away since before the world began.
    /// </summary>
    internal long LastVisit(string id) => Server.Tables["neighbour"].GetInt(id + ".away_days") is > 0 and var days
        ? Server.Realm.Born - days * Span.Day
        : DaysOnJourney(id) is > 0 and var gone ? Server.Realm.Born + (Today - gone) * Span.Day
        : Now - (Now + int.Parse(id) * 997) % (Span.Hour * (1 + int.Parse(id) % 5));

    /// <summary>Whether a lord hasn't looked in for days, and so neither talks nor fights.</summary>
    internal bool IsOnJourney(string id) => Has(id) && (Table.GetInt(id + ".away_days") > 0 || DaysOnJourney(id) > 0);

    /// <summary>Whether a lord competes in his own kingdom only. Where all compete, players would win less with each who settles.</summary>
    internal bool IsModest(Player lord) => Table.GetInt(lord.Id + ".is_modest") == 1;

    /// <summary>Whether the server plays a lord who does something these days.</summary>
    internal bool IsActive(string id) => Has(id) && !IsOnJourney(id);

    [Command(": who lives around here")]
    public string neighbours(string arguments) =>
        string.Join('\n', Kingdoms.Played.SelectMany(Of).Select(static lord => $"{lord.Id} {lord.Name}, power {lord.State.GetInt64("lord.sword")}"));

    public override void Prepare(Player player)
    {
        if (Has(player.Id))
            player.State.SetString("lord.head", FaceOf(player.Id));
    }

    /// <summary>A lord's city grows. A day after he has lost soldiers or goods, wherever that was, he has all of them again.</summary>
    public override void Settle(Player player)
    {
        if (Grows(player))
            Grow(player);
        if (!Recovers(player))
            return;
        player.Notes[Recovery] = 0;
        Equip(player);
    }

    public override void Adjust(Player player)
    {
        if (!Has(player.Id))
            return;
        var row = MeansOf(player.Id);
        var isWhole = PurseRules.Goods.All(good => player.Count(good) >= row.GetInt64("goods"))
            && player.State.GetSubJsonTreeList("soldier_list").TrueForAll(kind =>
                kind.GetInt64("hurt") == 0 && kind.GetInt64("sum") >= row.GetInt64("soldiers"));
        if (isWhole)
            player.Notes[Recovery] = 0;
        else if (player.Notes.GetInt64(Recovery) == 0)
            player.Notes[Recovery] = Now + Span.Day;
    }

    /// <summary>
    /// Whether it is time for a lord to have again what he has lost. Who comes from an old save may have waited for long.
    /// </summary>
    bool Recovers(Player lord) => Has(lord.Id) && lord.Notes.GetInt64(Recovery, 1) is > 0 and var time && time <= Now;

    /// <summary>One lord in three is away for twenty days of every sixty, and nobody in the first weeks.</summary>
    long DaysOnJourney(string id)
    {
        const int Travellers = 3, Length = 20, Between = 60, Earliest = 10;
        var number = int.Parse(id);
        var gone = (Today + number) % Between;
        return number % Travellers == 0 && gone < Length && Today - gone >= Earliest ? gone : 0;
    }

    bool IsElder(string id) => Table.GetInt(id + ".comes") == 0;

    bool Grows(Player lord) => Has(lord.Id) && lord.Notes.GetInt(Grown) < CastleOf(lord.Id);

    Census Reckon()
    {
        if (m_today?.Day == Today)
            return m_today;
        var castles = Server.Tables["neighbour_castle"];
        var days = Enumerable.Range(0, LevelRules.LastLevel + 1).Select(castle => castles.GetDouble(castle + ".days")).ToArray();
        var lords = Table.Rows.Select(lord => (lord.Id, Home: lord.Row.GetInt("k"), Castle: Reckon(lord.Row, days))).ToList();
        return m_today = new(Today, lords.ToDictionary(static lord => lord.Id, static lord => lord.Castle),
            lords.OrderBy(static lord => lord.Castle).ToLookup(static lord => lord.Home, static lord => lord.Id));
    }

    /// <param name="lord">His row.</param>
    /// <param name="days">After how many the fastest have each castle.</param>
    int Reckon(JsonTree lord, double[] days)
    {
        var castle = lord.GetInt("castle");
        var time = days[castle] + (Today - lord.GetInt("comes")) * lord.GetDouble("pace");
        while (castle < LevelRules.LastLevel && days[castle + 1] <= time)
            castle++;
        return castle;
    }

    /// <summary>Lords wear the faces of heroes, ladies those of heroines, and each another one than those who live nearby.</summary>
    string FaceOf(string id)
    {
        var faces = Group<HeroActions>().All.FindAll(hero => IsAlike(Server.Tables["hero"].GetTree(hero)));
        return faces[Table.GetKeys().FindAll(lord => IsAlike(Table.GetTree(lord))).IndexOf(id) % faces.Count];

        bool IsAlike(JsonTree one) => one.GetInt("is_woman") == Table.GetInt(id + ".is_woman");
    }

    /// <summary>Gives a lord all soldiers and goods that he should have.</summary>
    void Equip(Player lord)
    {
        var row = MeansOf(lord.Id);
        foreach (var kind in lord.State.GetSubJsonTreeList("soldier_list"))
        {
            (kind["curnum"], kind["hurt"]) = (kind.GetInt64("curnum") + kind.GetInt64("hurt"), 0L);
            BarracksActions.AddSoldiers(lord, kind.GetString("soldier_id"), Math.Max(0, row.GetInt64("soldiers") - kind.GetInt64("sum")));
        }
        foreach (var good in PurseRules.Goods)
            lord.Change(good, Math.Max(0, row.GetInt64("goods") - lord.Count(good)));
    }

    /// <summary>Lets a lord found his city.</summary>
    Player Found(string id)
    {
        if (!Has(id))
            throw new ArgumentException($"Nobody is called {id}.");
        var lord = Server.Players.Create(id);
        lord.State["name"] = Table.GetString(id + ".name");
        lord.Notes[Recovery] = 0;
        return Server.Players.Take(lord);
    }

    /// <summary>Gives a lord what belongs to the castle that he has by now: buildings, soldiers, heroes and gear.</summary>
    void Grow(Player lord)
    {
        var (number, first, castle) = (int.Parse(lord.Id), Table.GetInt(lord.Id + ".castle"), CastleOf(lord.Id));
        var before = lord.Notes.GetInt(Grown);
        lord.Notes[Grown] = castle;
        var buildings = Server.Tables["building"];
        foreach (var building in CityOf(lord).Buildings.Values.OfType<JsonTree>())
            building["build_lv"] = Math.Max(building.GetInt("build_lv"),
                Math.Min(castle, buildings.GetSubJsonTree(building.GetString("build_id"))?.Keys.Max(int.Parse) ?? 1));
        foreach (var kind in s_forAllies.Where(kind => CityOf(lord).LevelOf(kind) == 0))
            Group<BuildingActions>().Found(lord, kind, castle);
        var means = MeansOf(lord.Id);
        lord.State.SetInt("lord.lv", Math.Max(lord.State.GetInt("lord.lv"), means.GetInt("lord_lv")));
        // He has fought on the way.
        lord.State.AddInt64("lord.kill_num",
            Table.GetInt64(lord.Id + ".kills") * (castle * castle - Square(Math.Max(first, before))) / Square(first));
        var levels = Server.Tables["barrier"].GetKeys();
        lord.State.SetString(CampaignActions.Progress + ".dungeon", levels[levels.Count * castle / (LevelRules.LastLevel + 1)]);
        // The table has traps too, which don't march.
        foreach (var soldier in Server.Tables["soldier"].Keys.Where(kind => kind.StartsWith('S')
            && Server.Tables["soldier"].GetInt(kind + ".up_need_buildlv") <= castle))
            BarracksActions.AddSoldiers(lord, soldier, 0);
        Equip(lord);
        var heroes = Group<HeroActions>().All;
        var led = heroes.Skip(number % heroes.Count).Concat(heroes).Prepend(FaceOf(lord.Id)).Distinct();
        foreach (var hero in led.Take(means.GetInt("heroes")))
            Group<HeroActions>().Lead(lord, hero, 1 + castle / LevelsOfQuality, means.GetInt("hero_lv"));
        var grade = castle / LevelsOfQuality;
        if (grade > before / LevelsOfQuality)
            Group<PieceActions>().Give(lord, $"EQ{1 + number % GearRules.Places}_{grade}", castle / 2);

        if (before > 0 && castle % Storey == 0)
            Group<ChatLife>().Spread(Castles.Place(lord).K, "grown", lord);

        static long Square(long castle) => castle * castle;
    }
}
