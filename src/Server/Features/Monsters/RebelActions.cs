using ZemPb3;

namespace Crownmere.Server;

/// <summary>
/// Alliances lure rebels out of hiding, once in each round. They come in waves, a larger one every few minutes, and attack the cities of
/// the members. Each wave that a member beats back counts for himself and for his alliance.
/// </summary>
[Answers("WorldwarAction")]
public sealed partial class RebelActions(GameServer server) : TimedEvent(server, Event), IMapCells, ILife, ISharedByAllies
{
    const string Event = "REBEL", Lair = "lair9_1", Nobody = "rebel";

    const string TooSmall = "rebels_castle", Called = "rebels_called", TooLate = "rebels_too_late";

    /// <summary>
    /// Where a lord keeps what was done in a round before he or an ally left: his own score with alliances that he has lost since, and
    /// that of all.
    /// </summary>
    const string Parted = "rebels", Score = "score", Whole = "all";

    /// <summary>What he had scored in each of the last rounds when it ended. Whatever becomes of his allies, that stays.</summary>
    const string Past = "rebels_past";

    const string Paid = "paid";

    /// <summary>An attack, as the watchtower counts its warnings.</summary>
    const int Attack = 2;

    const int PointsOfWave = 10;

    /// <summary>How far from the leader's city they gather, in steps.</summary>
    const int Near = 6, Far = 16;

    JsonTree Levels => Server.Tables["rebel_lv"];

    int Waves => Rules.GetInt("rebel_group_num");

    long Pause => Rules.GetInt64("rebel_wave_time");

    Round Round => Calendar.RoundOf(Event)!;

    IEnumerable<MapCellData> IMapCells.In(Kingdom kingdom, MapView area)
    {
        foreach (var alliance in Alliances.All)
            if (Running(alliance) is { } attack && attack.GetInt("k") == kingdom.Number && area.Has(attack.GetInt("x"), attack.GetInt("y")))
                yield return new()
                {
                    K = kingdom.Number, X = attack.GetInt("x"), Y = attack.GetInt("y"), Tp = (int)MAP_TP.BOSS, Lv = attack.GetInt("level"),
                    Uid = Nobody, Gid = alliance.Id, Info = new() { Id = Lair, ET = (int)EndOf(attack) },
                };
    }

    void IMapCells.Describe(MapCellData cell, ACK_MAP_GRID_DETAIL detail)
    {
        var (alliance, attack) = (Alliances.Find(cell.Gid)!, Running(Alliances.Find(cell.Gid)!)!);
        detail.MapBossDetail = new() { Id = Lair, Lv = cell.Lv, EndTime = $"{cell.Info.ET}" };
        detail.MapRebelDetail = new()
        {
            Index = attack.GetInt("wave") + 1, NextTime = (int)(NextOf(attack) - Now), LastTime = (int)(EndOf(attack) - Now),
            GSName = alliance.State.GetString("g_s_name"), GFName = alliance.State.GetString("g_name"),
        };
    }

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Event);
        if (Alliances.Of(player) is { } alliance)
            Alliances.Take(alliance.Id).Notes.SetInt("rebels.level", 3);
    }

    int ILife.Pause(Player player)
    {
        return Server.Chance.Next(5 * Span.Minute, 20 * Span.Minute);
    }

    /// <summary>Where players can't call them, a lord of the server does so for his allies while somebody is there to see it.</summary>
    void ILife.Act(Player player)
    {
        if (BookOf(player) is not null && Alliances.Of(player) is { } alliance && alliance.PostOf(player.Id) < Alliance.Deputy
            && Neighbours.Has(alliance.LeaderId) && MayCall(alliance, Round))
            Call(Alliances.Take(alliance.Id), LevelOf(alliance));
    }

    public JsonTree? rebelView(Player player, JsonTree request)
    {
        var (alliance, round) = (Alliances.TakeOf(player), Round);
        var (attack, isOn) = (AttackOf(alliance, round.Number), round.Start <= Now);
        var (lords, allies) = isOn ? (RankLords(round.Number, Length(round)), RankAlliances(round.Number, Length(round))) : ([], []);
        var (own, shared) = ScoresOf(player, round.Number, Length(round));
        var view = JsonTree.Create("fn", isOn ? RebelRules.Running : RebelRules.StartingSoon,
            "last_time", (isOn ? round.End : round.Start) - Now, "rebel_lv", LevelOf(alliance),
            "open_lv", attack?.GetInt("level") ?? 0, "call_rebel", isOn && MayCall(alliance, round) ? 1 : 0,
            "guild_score", allies.Find(row => row.GetString("gid") == alliance.Id)?.GetInt64("score") ?? 0,
            "shared_score", shared, "person_score", own, "win_num", attack?.GetInt($"members.{player.Id}.won") ?? 0,
            "guild_rank", $"{allies.FindIndex(row => row.GetString("gid") == alliance.Id) + 1}",
            "person_rank", $"{lords.FindIndex(row => row.GetString("uidk") == player.Key) + 1}");
        if (Running(alliance) is { } running)
            view.Merge(Show(running));
        return view;
    }

    /// <summary>An officer calls the rebels.</summary>
    public JsonTree? callRebel(Player player, JsonTree request)
    {
        TakeBook(player, isPlay: true);
        var alliance = Alliances.TakeOf(player);
        var level = request.Number("rebel_lv", 1, LevelOf(alliance));
        if (alliance.PostOf(player.Id) < Alliance.Deputy)
            throw new Refusal(Alliances.NoRight);
        if (CityOf(player).Level(City.Castle) < Levels.GetInt("1.b1_lv"))
            throw new Refusal(TooSmall);
        return Show(Call(alliance, level));
    }

    [Command("call [level]|wave: the alliance of everyone who is here is attacked by rebels, or their next wave comes at once")]
    public string rebels(string arguments)
    {
        var (words, told) = (arguments.Split(' '), "");
        foreach (var alliance in Server.Players.Present.Select(Alliances.Of).OfType<Alliance>().Distinct().ToList())
            if (words[0] == "call" && MayCall(alliance, Round))
                told = $"{Call(Alliances.Take(alliance.Id), words.Length > 1 ? int.Parse(words[1]) : 1)}";
            else if (words[0] == "wave" && Running(alliance) is { } attack)
                Strike(Alliances.Take(alliance.Id), Round.Number, attack.GetInt("wave") + 1);
            else
                told = "Not now.";
        return told;
    }

    /// <summary>The next wave has reached the cities.</summary>
    internal void Arrive(JsonTree about)
    {
        if (Alliances.Find(about.GetString("gid")) is { } alliance)
            Strike(Alliances.Take(alliance.Id), about.GetInt("round"), about.GetInt("wave"));
    }

    /// <summary>What a player's score, his place and his alliance's have brought.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var number = book.GetInt(Number);
        var (own, all) = ScoresOf(player, number, 1);
        if (own == 0)
            return;
        player.Notes.SetInt64($"{Past}.{number}", own);
        var past = player.Notes.GetTree(Past);
        past.GetKeys().SkipLast(Periods).ToList().ForEach(round => past.Remove(round));
        var lords = RankLords(number, 1);
        var mails = Mail;
        var prizes = Server.Tables["rebel_rank"];
        if (Server.Tables["rebel_union_reward"].Values.OfType<JsonTree>()
            .LastOrDefault(step => own >= step.GetInt64("integral_p") && all >= step.GetInt64("integral_u")) is { } reached)
            mails.Send(player, "rebels_score", reached.GetSubJsonTree("reward"), $"{own}", $"{all}");
        Alliances.Pay(player, PrizeOf(player, book));
        var place = lords.FindIndex(row => row.GetString("uidk") == player.Key) + 1;
        if (Contest.PrizeOf(prizes.GetSubJsonTree("personal"), place) is { } prize)
            mails.Send(player, "rebels_place", prize, $"{place}");
    }

    IEnumerable<SharedPrize> ISharedByAllies.PrizesOf(Player player) => BookOf(player) is { } book ? [PrizeOf(player, book)] : [];

    /// <summary>What the place of his alliance brings a player who has beaten rebels back for it.</summary>
    SharedPrize PrizeOf(Player player, JsonTree book) => new("rebels_alliance", book.GetInt64(PlayStart), book.GetInt64(PlayEnd), alliance =>
    {
        var number = book.GetInt(Number);
        var ranking = RankAlliances(number, number == Round.Number ? Length(Round) : 1);
        var place = ranking.FindIndex(row => row.GetString("gid") == alliance.Id) + 1;
        return AttackOf(alliance, number)?.GetInt($"members.{player.Id}.won") > 0
            && Contest.PrizeOf(Server.Tables["rebel_rank"].GetSubJsonTree("union"), place) is { } prize
                ? new(-place, MailActions.Letter("rebels_alliance", prize, $"{place}")) : null;
    });

    /// <summary>What all have scored together still counts, although one of them takes his score along.</summary>
    void ISharedByAllies.Keep(Player member, Alliance alliance)
    {
        var number = Round.Number;
        if (AttackOf(alliance, number) is null)
            return;
        var parted = PartedOf(member, number);
        member.Notes[Parted] = JsonTree.Create(Number, number, Score, parted.GetInt64(Score),
            Whole, Math.Max(parted.GetInt64(Whole), ScoreOf(alliance, number, 1)));
    }

    /// <summary>What a lord has scored stays his, and the waves that he has beaten back are paid.</summary>
    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        var number = Round.Number;
        if (AttackOf(alliance, number) is not { } attack || attack.GetSubJsonTree("members." + player.Id) is not { } own)
            return;
        if (Running(alliance) is not null)
            PayWaves(player, attack, own);
        PartedOf(player, number).AddInt64(Score, own.GetInt64("score"));
        own["score"] = 0;
    }

    JsonTree Call(Alliance alliance, int level)
    {
        var round = Round;
        if (AttackOf(alliance, round.Number) is not null)
            throw new Refusal(Called);
        if (!MayCall(alliance, round))
            throw new Refusal(TooLate);
        var (k, x, y) = Castles.FreePlaceNear(Neighbours.Get(alliance.LeaderId), Near, Far);
        var attack = JsonTree.Create("level", level, "start", Now, "wave", 0, "k", k, "x", x, "y", y, "members", new JsonTree());
        alliance.Notes.SetSubJsonTree($"rebels.rounds.{round.Number}", attack);
        foreach (var old in alliance.Notes.GetSubJsonTree("rebels.rounds")!.GetKeys().SkipLast(Periods + 1))
            alliance.Notes.Remove("rebels.rounds." + old);
        Plan(alliance, round.Number, 1);
        Kingdoms.Tell(k, x, y);
        ShowMarches(alliance, attack);
        Group<AllianceNews>().TellPages(alliance);
        return attack;
    }

    void Plan(Alliance alliance, int round, int wave) =>
        Server.Agenda.Add(Now + Pause, Arrive, JsonTree.Create("gid", alliance.Id, "round", round, "wave", wave));

    void Strike(Alliance alliance, int round, int wave)
    {
        // One that was hurried has been here already.
        if (AttackOf(alliance, round) is not { } attack || attack.GetInt("wave") != wave - 1)
            return;
        foreach (var member in Alliances.Members(alliance).Where(member => IsMeant(member, attack)))
            if (IsBeaten(member, attack, wave))
            {
                attack.AddInt($"members.{member.Id}.won", 1);
                attack.AddInt64($"members.{member.Id}.score", wave * attack.GetInt64("level") * PointsOfWave);
            }
        (attack["wave"], attack["last"]) = (wave, Now);
        if (wave < Waves)
            Plan(alliance, round, wave + 1);
        else
            End(alliance, attack);
        ShowMarches(alliance, attack);
        Kingdoms.Tell(attack.GetInt("k"), attack.GetInt("x"), attack.GetInt("y"));
    }

    /// <summary>Rebels leave players alone whose castles are too small for them.</summary>
    bool IsMeant(Player member, JsonTree attack) =>
        !member.HasAccount || CityOf(member).Level(City.Castle) >= Levels.GetInt($"{attack.GetInt("level")}.b1_lv");

    /// <summary>Whether a member beats a wave back. For the lords of the server luck decides, and the height of their castles.</summary>
    bool IsBeaten(Player member, JsonTree attack, int wave)
    {
        var row = Levels.GetSubJsonTree(attack.GetString("level"))!;
        if (!member.HasAccount)
            return Server.Chance.Next(100) < 75 + 5 * (CityOf(member).Level(City.Castle) - row.GetInt("b1_lv")) - 4 * wave;
        var (lord, soldiers) = (Server.Players.Take(member), new JsonTree());
        foreach (var id in row.GetSubJsonTree("soldiers")!.GetKeys())
            soldiers[id] = row.GetInt64("soldiers." + id) * wave;
        var rebels = new Host(soldiers, static _ => 0);
        var (isLost, side) = Group<AttackActions>().Defend(lord, [rebels]);
        if (!isLost)
            Group<MilitaryRanks>().Win(side);
        Group<ArmyReports>().TellRebels(side, !isLost, (attack.GetInt("k"), attack.GetInt("x"), attack.GetInt("y")), rebels, wave);
        return !isLost;
    }

    /// <summary>The last wave is over: whoever has stood firm is rewarded, and the next level may open.</summary>
    void End(Alliance alliance, JsonTree attack)
    {
        var (level, members) = (attack.GetInt("level"), attack.GetSubJsonTree("members")!);
        foreach (var lord in Alliances.Members(alliance).Where(static lord => lord.HasAccount).Select(Server.Players.Take).ToList())
            if (members.GetSubJsonTree(lord.Id) is { } own)
                PayWaves(lord, attack, own);
        if (level == LevelOf(alliance) && Levels.GetSubJsonTree($"{level + 1}") is { } next
            && members.GetKeys().Count(id => members.GetInt(id + ".won") >= next.GetInt("need_diff")) >= next.GetInt("num"))
            alliance.Notes.SetInt("rebels.level", level + 1);
    }

    /// <summary>Rewards a lord for the waves that he has beaten back, once.</summary>
    void PayWaves(Player lord, JsonTree attack, JsonTree own)
    {
        var won = own.GetInt("won");
        if (own.ContainsKey(Paid) || Server.Tables["rebel_def_reward"].GetTree(attack.GetString("level")).Values.OfType<JsonTree>()
            .LastOrDefault(step => step.GetInt("lve") <= won) is not { } reached)
            return;
        own[Paid] = 1;
        Mail.Send(lord, "rebels_beaten", reached.GetSubJsonTree("reward"), $"{won}", $"{Waves}");
    }

    JsonTree Show(JsonTree attack) => JsonTree.Create("guild_last_time", EndOf(attack) - Now, "rebel", JsonTree.Create(
        "index", attack.GetInt("wave") + 1, "k", attack["k"], "x", attack.GetString("x"), "y", attack.GetString("y"),
        "next_time", Math.Max(1, NextOf(attack) - Now)));

    /// <summary>Once in a round, and not so late that it would be over before the last wave.</summary>
    bool MayCall(Alliance alliance, Round round) =>
        round.Start <= Now && Now + Waves * Pause < round.End && AttackOf(alliance, round.Number) is null;

    static JsonTree PartedOf(Player lord, int round) =>
        lord.Notes.GetSubJsonTree(Parted) is { } parted && parted.GetInt(Number) == round ? parted : JsonTree.Empty;

    static int LevelOf(Alliance alliance) => Math.Max(1, alliance.Notes.GetInt("rebels.level"));

    static JsonTree? AttackOf(Alliance alliance, int round) => alliance.Notes.GetSubJsonTree($"rebels.rounds.{round}");

    /// <summary>The attack that goes on.</summary>
    JsonTree? Running(Alliance alliance) => AttackOf(alliance, Round.Number) is { } attack && attack.GetInt("wave") < Waves ? attack : null;

    long NextOf(JsonTree attack) => Math.Max(attack.GetInt64("start"), attack.GetInt64("last")) + Pause;

    long EndOf(JsonTree attack) => NextOf(attack) + (Waves - attack.GetInt("wave") - 1) * Pause;
}
