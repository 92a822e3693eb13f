using ZemPb3;

namespace Crownmere.Server;

/// <summary>How far the lords of a kingdom have rebuilt their part of the realm.</summary>
/// <param name="Since">When this stage began.</param>
/// <param name="Given">What players have given to it. The server's lords give by the clock.</param>
/// <param name="Last">When a player gave last.</param>
/// <param name="Reached">A bit for each stage that was completed in time.</param>
readonly record struct Rebuilding(int Stage, long Since, long Given, long Last, int Reached);

/// <remarks>The lords of a kingdom rebuild the realm together, and whoever holds its fort gives the land a colour.</remarks>
public sealed partial class RealmSeasons
{
    /// <summary>What a book has: materials for gifts, gifts of the day, stages whose reward has come.</summary>
    const string Stock = "stock", GivenToday = "given", Rewarded = "stages";

    const string Work = "work", Colors = "colors", Ghost = "GHOST";

    /// <summary>Once this stage is over, the land can have a colour.</summary>
    const int FortStage = 3;

    int LastStage => RebuildingRules.LastStage(Server.Tables);

    /// <summary>What was rebuilt strengthens the lords who are there.</summary>
    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (BookOf(player) is null || !IsThere(player))
            return;
        var (home, work) = (MoveActions.HomeOf(player), WorkOf(MoveActions.HomeOf(player)));
        Server.Standing.IsAhead(OverAt(home, work));
        for (var stage = 1; stage <= LastStage; stage++)
            if ((work.Reached & 1 << stage) != 0)
                foreach (var (effect, value) in StageRow(stage).GetTree("effect"))
                {
                    var key = $"{StageRow(stage).GetString("target_f")}_{effect}";
                    buffs[key] = buffs.GetDouble(key) + Convert.ToDouble(value);
                }
    }

    public JsonTree? donateView(Player player, JsonTree request)
    {
        var (book, home) = (BookOf(player) ?? JsonTree.Empty, MoveActions.HomeOf(player));
        var work = WorkOf(home);
        var view = JsonTree.Create("state", work.Stage, "value", ValueOf(home, work), "stateEndTime", EndOf(work),
            "donateNum", GiftsLeft(book),
            "donateLastTime", book.GetInt64("gift_time"), "ghost", book.GetInt64($"{Stock}.{Ghost}"), "territoryColor", ColorPairs());
        foreach (var material in RebuildingRules.Materials.Skip(1))
            view[material] = book.GetInt64($"{Stock}.{material}");
        return Show(player, "donateView", view);
    }

    /// <summary>Gives so often what the present stage asks for.</summary>
    public JsonTree? donate(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var home = MoveActions.HomeOf(player);
        var item = request.Id("itemId");
        var (work, count) = (WorkOf(home), request.ContainsKey("num") ? request.Count("num") : 1);
        if (work.Stage != request.Number("state") || IsOver(home, work))
            throw new Refusal("donate_stage_over");
        if (GiftsLeft(book) < count)
            throw new Refusal("p_limit");
        var price = Rules.GetInt64($"{RebuildingRules.CostsOf(work.Stage)}.{item}") is > 0 and var one ? one * count
            : throw new Refusal(Refusal.BadRequest);
        var changes = new List<JsonTree>();
        if (!RebuildingRules.Materials.Contains(item))
        {
            if (player.Count(item) < price)
                throw new Refusal(Refusal.NotEnough);
            changes.Add(player.Change(item, -price));
        }
        else if (Part(book, Stock).AddInt64(item, -price) < 0)
        {
            throw new Refusal(Refusal.NotEnough);
        }
        Part(book, Today).AddInt64(GivenToday, count);
        book.AddInt64(Gifts, count * Rules.GetInt64("ancient_donate_hammer"));
        book["gift_time"] = Now;
        work = work with { Given = work.Given + count * Rules.GetInt64("ancient_donate_value"), Last = Now };
        Part(Take(Season.Number).State, Work)[$"{home}"] = JsonTree.Create(
            "stage", work.Stage, "since", work.Since, "given", work.Given, "last", work.Last, "reached", work.Reached);
        // The stage ends sooner for all of them.
        Server.Players.Renew(Server.Players.WithAccount.Where(lord => MoveActions.HomeOf(lord) == home));
        // The client lets the hammers fly by itself.
        player.Change(ItemIds.Hammer, count * Rules.GetInt64("ancient_donate_hammer"));
        var thanks = Rules.GetTree("ancient_donate_reward");
        changes.AddRange(thanks.Keys.Select(id => player.Change(id, thanks.GetInt64(id) * count)));
        ReceiveStages(player);
        var view = donateView(player, request)!.Clone();
        view["syncItem"] = changes;
        return view;
    }

    /// <summary>The lord who holds the fort of his kingdom chooses its colour, once in a season.</summary>
    public void setTerritoryColor(Player player, JsonTree request)
    {
        TakeBook(player, isPlay: true);
        var k = request.Number("k");
        var place = (request.Number("x"), request.Number("y"));
        var color = request.Id("id");
        var home = MoveActions.HomeOf(player);
        if (Wonders.At(k, place) is not { Type: WonderType.TypeAncientFort } fort
            || Wonders.HolderOf(fort)?.Id != player.Id)
            throw new Refusal("chose_color_tips3");
        if (!HasFort(home))
            throw new Refusal("chose_color_tips2");
        if (!Server.Tables["ancient_honor_colour"].ContainsKey(color) || ColorOf(home) > 0 || Taken().ContainsValue(color))
            throw new Refusal(Refusal.BadRequest);
        Part(Take(Season.Number).State, Colors)[$"{home}"] = color;
        player.State.SetString(View + ".colorId", color);
        Repaint(Kingdoms.Of(k), home);
        foreach (var lord in Server.Players.WithAccount.Where(lord => MoveActions.HomeOf(lord) == home).ToList())
            Mail.Send(Server.Players.Take(lord), "ancient_colour", MailKind.AncientColour,
                JsonTree.Create("param", JsonTree.Create("colorId", color)), player.Name);
    }

    /// <summary>The colour that the land of a kingdom's alliances has on a map; "" for that of their banners.</summary>
    internal string ColorIn(int k, int home) =>
        Kingdoms.Plan(k) == LandPlan.Ancient && ColorOf(home) is > 0 and var color ? $"{color}" : "";

    [Command("<stage>: lets the kingdoms of all who are here reach a stage of rebuilding the ancient realm at once")]
    public void rebuild(string arguments)
    {
        var stage = Math.Clamp(int.Parse(arguments), 1, LastStage);
        foreach (var k in Kingdoms.Played)
            Part(Take(Season.Number).State, Work)[$"{k}"] = JsonTree.Create(
                "stage", stage, "since", Now, "given", 0, "last", Now, "reached", (1 << stage) - 2);
        Server.Players.TakePresent();
    }

    /// <summary>Adds to what the map tells of a fort.</summary>
    internal void Describe(Wonder wonder, ACK_MAP_GRID_DETAIL detail)
    {
        if (wonder.Type != WonderType.TypeAncientFort || !IsNear)
            return;
        var home = Wonders.AllianceOf(wonder)?.State.GetInt("s_id") ?? 0;
        var colors = Taken().Select(static one => new KV { K = one.Value, V = one.Key }).ToList();
        detail.TerritoryColor.AddRange(colors);
        if (home == 0)
            return;
        var work = WorkOf(home);
        detail.DonateView = new() { State = work.Stage, Value = (int)ValueOf(home, work), StateEndTime = (int)EndOf(work) };
        detail.DonateView.TerritoryColor.AddRange(colors);
    }

    JsonTree StageRow(int stage) => Server.Tables["ancient_unity"].GetTree($"{stage}.1");

    long EndOf(Rebuilding work) => work.Since + StageRow(work.Stage).GetInt64("hours") * Span.Hour;

    /// <summary>The part of a stage's time that the server's lords need. Some kingdoms are quicker than others.</summary>
    static double Slowness(int k) => 0.7 + k % 5 * 0.06;

    /// <summary>What they give in a second.</summary>
    double Pace(int k, Rebuilding work) =>
        StageRow(work.Stage).GetDouble("target_num") / (Slowness(k) * Math.Max(1, EndOf(work) - work.Since));

    long ValueOf(int k, Rebuilding work) =>
        Math.Min(StageRow(work.Stage).GetInt64("target_num"), work.Given + (long)(Pace(k, work) * Math.Max(0, Now - work.Since)));

    long FullAt(int k, Rebuilding work) => Math.Max(work.Last,
        work.Since + (long)Math.Ceiling(Math.Max(0, StageRow(work.Stage).GetInt64("target_num") - work.Given) / Pace(k, work)));

    /// <summary>The last stage is followed by none.</summary>
    bool IsOver(int k, Rebuilding work) => Now >= OverAt(k, work);

    long OverAt(int k, Rebuilding work) => Math.Min(EndOf(work), FullAt(k, work));

    Rebuilding WorkOf(int k) => WorkOf(k, Season);

    /// <summary>The rebuilding of a season that may be over. Its stages end before it does.</summary>
    Rebuilding WorkOf(int k, Round season)
    {
        var work = m_seasons.Find($"{season.Number}")?.State.GetSubJsonTree($"{Work}.{k}") is { } known
            ? new Rebuilding(known.GetInt("stage"), known.GetInt64("since"), known.GetInt64("given"), known.GetInt64("last"),
                known.GetInt("reached"))
            : new Rebuilding(1, season.Start, 0, season.Start, 0);
        while (IsOver(k, work))
        {
            var over = OverAt(k, work);
            var reached = work.Reached | (FullAt(k, work) == over ? 1 << work.Stage : 0);
            if (work.Stage >= LastStage)
                return work with { Reached = reached };
            work = new(work.Stage + 1, over, 0, over, reached);
        }
        return work;
    }

    int GiftsLeft(JsonTree book) => Rules.GetInt("ancient_donate_limit") - book.GetInt($"{Today}.{GivenToday}");

    /// <summary>Monsters of the realm guard what the present stage asks for.</summary>
    void Find(Player player, JsonTree book)
    {
        var work = WorkOf(MoveActions.HomeOf(player));
        foreach (var item in RebuildingRules.Found(Server.Tables, work.Stage))
            Part(book, Stock).AddInt64(item, Rules.GetInt64("ancient_find"));
        donateView(player, book);
    }

    /// <summary>Another stage has begun, in which the monsters guard other materials.</summary>
    void RenewStage(Player player)
    {
        if (IsNear && player.State.GetInt(View + ".donateView.state") is > 0 and var known
            && known != WorkOf(MoveActions.HomeOf(player)).Stage)
            donateView(player, JsonTree.Empty);
    }

    void ReceiveStages(Player player)
    {
        if (BookOf(player) is { } book && Now < Season.End)
            ReceiveStages(player, book, Season);
    }

    /// <summary>
    /// All who have helped in a season read what a stage brings, and find goods in that mail if there are any. Whoever comes back after the
    /// season only reads of goods.
    /// </summary>
    void ReceiveStages(Player player, JsonTree book, Round season)
    {
        // A stage brings its share once, also to a lord who has moved to a kingdom that reaches it later.
        var before = book.GetInt(Rewarded);
        var reached = WorkOf(MoveActions.HomeOf(player), season).Reached & ~before;
        if (reached == 0)
            return;
        for (var stage = 1; stage <= LastStage; stage++)
            if ((reached & 1 << stage) != 0 && book.GetInt64(Gifts) > 0)
            {
                var brings = JsonTree.Create("ancientState", stage);
                if (StageRow(stage).GetSubJsonTree("reward") is { Count: > 0 } reward)
                    brings["reward"] = reward;
                else if (Now >= season.End)
                    continue;
                Mail.Send(player, "ancient_stage", MailKind.AncientStage, brings, $"{stage}");
            }
        book[Rewarded] = before | reached;
    }

    /// <summary>Shows all land anew that alliances of a kingdom hold in the realm.</summary>
    void Repaint(Kingdom realm, int home)
    {
        foreach (var alliance in Alliances.All.Where(alliance => alliance.State.GetInt("s_id") == home))
            Group<Territories>().TellAll(realm, alliance.Id);
        foreach (var wonder in Wonders.Of(realm).Where(wonder =>
            Wonders.AllianceOf(wonder)?.State.GetInt("s_id") == home))
            Wonders.Tell(wonder);
    }

    bool HasFort(int k)
    {
        var work = WorkOf(k);
        return work.Stage > FortStage || work.Stage == FortStage && IsOver(k, work);
    }

    int ColorOf(int k) => int.TryParse(Taken().GetValueOrDefault($"{k}"), out var color) ? color : 0;

    /// <summary>
    /// The colours of the kingdoms. Where no player could choose, the server's lords take what is free when they come to it. All keep
    /// theirs, whoever moves from one kingdom to another.
    /// </summary>
    Dictionary<string, string> Taken()
    {
        var colors = new Dictionary<string, string>();
        foreach (var (k, color) in m_seasons.Find($"{Season.Number}")?.State.GetSubJsonTree(Colors) ?? JsonTree.Empty)
            colors[k] = $"{color}";
        var players = Server.Players.WithAccount.Select(MoveActions.HomeOf).ToHashSet();
        foreach (var k in Realms.Homes.Where(k => !colors.ContainsKey($"{k}") && !players.Contains(k) && HasFort(k))
            .OrderBy(Slowness).ToList())
            if (Server.Tables["ancient_honor_colour"].GetKeys().Find(color => !colors.ContainsValue(color)) is { } free)
                Part(Take(Season.Number).State, Colors)[$"{k}"] = colors[$"{k}"] = free;
        return colors;
    }

    List<JsonTree> ColorPairs() => [.. Taken().Select(static one => JsonTree.Create("k", one.Value, "v", one.Key))];
}
