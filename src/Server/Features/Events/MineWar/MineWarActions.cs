namespace Crownmere.Server;

/// <summary>
/// The mine war. Lords sign up for one of the day's rounds, fight over the mines while it lasts, and are rewarded for their crystals and
/// for their place among all who were there.
/// </summary>
[Answers("MineWarAction")]
public sealed partial class MineWarActions(GameServer server) : TimedEvent(server, Event)
{
    internal const string Event = "MINE_WAR";

    /// <summary>The player's war of the day, as his client knows it, and the wars that are over.</summary>
    const string War = "war", Past = "mine_wars";

    const string Signed = "sign_times_no", Joined = "join_times_no", Taken = "had_collect_reward_list", Skills = "skill_list",
        Injured = "hero_injury_cd";

    /// <summary>Crystals that he found or was given, that he dug, and that he has from a skill.</summary>
    internal const string Found = "mineral_crystal", Dug = "mineral_crystal_by_collecting", Conjured = "mineral_crystal_by_skill";

    /// <summary>His experience, and how long he held the great smeltery.</summary>
    internal const string Experience = "mineral_exp", Held = "hold_time";

    /// <summary>His place, once his round is over.</summary>
    const string Place = "rank";

    /// <summary>What his place among the holders of the smeltery has brought him.</summary>
    const string Smelted = "smelted";

    const string TooLate = "mine_sign_over", NotSigned = "mine_not_signed";

    /// <summary>So many wars are remembered.</summary>
    const int Remembered = 20;

    /// <summary>What only the very best of the server's lords reach in a round, and how long they hold the smeltery.</summary>
    const int BestCrystals = 18000, LongestHold = 420;

    /// <summary>Of so many lords one goes for the smeltery.</summary>
    const int Smelters = 6;

    MineRounds Rounds => Group<MineRounds>();

    /// <summary>Where the mines are.</summary>
    internal int Mines => Kingdoms.Numbers.First(k => Kingdoms.Plan(k) == LandPlan.MineWar);

    /// <summary>Before there was a war, the player's data held a part of this.</summary>
    public override void Prepare(Player player) => player.State.Remove("MineWarAction");

    public override void MakeVeteran(Player player)
    {
        Calendar.Begin(Event);
        var past = Rounds.Of(Rounds.War - 1, 5);
        player.Notes[Past] = new List<JsonTree>
        {
            JsonTree.Create("war_no", past.War, "round", past.Number, "rank", 4, "start_time", past.Start, "collect_num", 13250),
        };
    }

    /// <summary>Reminders, buttons and red dots need it before anybody asks.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        if (WarOf(player) is not null)
            info["MineWarAction"] = View(player);
    }

    public override void Settle(Player player)
    {
        base.Settle(player);
        if (BookOf(player) is not { } book)
            return;
        if (WarOf(player) is { } war)
            EndRound(player, war);
        if (WarOf(player)?.GetInt("war_no") == Rounds.War)
            return;
        SendRest(player, book);
        book[War] = JsonTree.Create("war_no", Rounds.War, Signed, 0, Joined, 0, Found, 0, Dug, 0, Conjured, 0, Taken, new JsonTree(),
            Experience, 0, Skills, new JsonTree(), "move_cd_expire_time", 0, "move_times", 0, Injured, new JsonTree());
    }

    public JsonTree? GetInfo(Player player, JsonTree request)
    {
        TakeBook(player);
        Group<MineField>().BookHold(player);
        return View(player);
    }

    /// <summary>Signs up for a round, or for another one.</summary>
    public JsonTree? Sign(Player player, JsonTree request)
    {
        var (war, number) = (TakeWar(player), request.Number("id", 1));
        if (war.GetInt(Joined) > 0 || Rounds.Of(Rounds.War, number).SignEnd <= Now)
            throw new Refusal(TooLate);
        war[Signed] = number;
        return JsonTree.Create("times_no", number);
    }

    /// <summary>A reward for the crystals of this round.</summary>
    public JsonTree? GetCollectReward(Player player, JsonTree request)
    {
        var (war, id) = (TakeWar(player), request.Id("id"));
        if (!Waiting(war).Contains(id))
            throw new Refusal(Refusal.BadRequest);
        war.SetInt64($"{Taken}.{id}", Now);
        return JsonTree.Create("syncItem", player.Receive(Server.Tables.Row("mine_war_reward", id).GetSubJsonTree("reward")));
    }

    /// <summary>Those who were in the player's round, by their crystals or by how long they held the great smeltery.</summary>
    public JsonTree? GetRankList(Player player, JsonTree request)
    {
        Group<MineField>().BookHold(player);
        var ranking = Rank(RoundOf(player, request.Number("war_no", 1, Rounds.War)), isByCrystals: request.Id("type") != Held);
        return JsonTree.Create("list", ranking, "myRankInfo", ranking.Find(row => row.GetString("uid") == player.Key) ?? Unranked(player));
    }

    public JsonTree? HistoryWarList(Player player, JsonTree request) => JsonTree.Create("list", player.Notes.GetSubJsonTreeList(Past));

    public JsonTree? HistoryRankList(Player player, JsonTree request)
    {
        var ranking = Rank(RoundOf(player, request.Number("war_no", 1, Rounds.War)), isByCrystals: true);
        ranking.ForEach(static row => row["num"] = row.GetString("num"));
        return JsonTree.Create("list", ranking, "myRank", PlaceIn(ranking, player));
    }

    [Command("start|burst|end|calm: begins a round of the mine war, lets minerals burst out, ends it, or keeps other lords away")]
    public string mines(string arguments)
    {
        if (arguments == "start")
        {
            Calendar.Bring(Event);
            Begin(Server.Players.TakePresent());
            return "";
        }
        if (arguments == "calm")
        {
            Rounds.IsCalm = true;
            return "";
        }
        if (Rounds.Running is not { } round)
            return "Nobody fights over the mines now.";
        Rounds.Bring(arguments == "end" ? round.End : round.Bursts.Find(time => time > Now));
        Group<MineField>().Renew(JsonTree.Empty);
        if (arguments == "end")
            Group<Realms>().CloseNow(Mines);
        else
            foreach (var lord in Server.Players.TakePresent().Where(lord => WarOf(lord) is not null))
                lord.Tell("MineWarAction", View(lord));
        return "";
    }

    /// <summary>A lord comes to the mines. Whoever has left can come back while his round lasts.</summary>
    internal void Join(Player player)
    {
        var war = TakeWar(player);
        var number = Rounds.Running!.Number;
        if (war.GetInt(Signed) != number || war.GetInt(Joined) != number && war.GetInt(Joined) > 0)
            throw new Refusal(NotSigned);
        war[Joined] = number;
        foreach (var time in Rounds.Running!.Bursts.Append(Rounds.Running.Opening).Where(time => time > Now))
            Server.Agenda.Add(time, Group<MineField>().Renew, new());
        Server.Agenda.Add(Now, Gather, JsonTree.Create("uid", player.Id));
        player.Tell("MineWarAction", View(player));
    }

    /// <summary>Others come after the player, and he hears how many there are.</summary>
    internal void Gather(JsonTree about)
    {
        if (Rounds.Running is not { } round)
            return;
        var player = Server.Players.Take(about.GetString("uid"));
        Group<MineLife>().Welcome(player, round);
        TellNumber(player, round);
    }

    /// <summary>Tells again who comes back to the game in the middle of a round.</summary>
    public override void Welcome(Player player)
    {
        if (Rounds.Running is { } round && Castles.Place(player).K == Mines)
            TellNumber(player, round);
    }

    void TellNumber(Player player, MineRound round) => player.Push(ZemMsgNo.ACK_SCENE_USER_NUM,
        JsonTree.Create("list", new List<JsonTree> { JsonTree.Create("k", $"{Mines}", "v",
            Rivals(round).Count + PlayersIn(round).Count()) }));

    /// <summary>
    /// What a lord has done in his last war, as long as the event goes on. What was before stands in his records, so others may ask too.
    /// </summary>
    internal JsonTree? WarOf(Player player) => LastBookOf(player)?.GetSubJsonTree(War);

    /// <summary>The lords of the server who are in a round.</summary>
    internal List<Player> Rivals(MineRound round) =>
        [.. Neighbours.Elders.Where((_, i) => (i + round.War + round.Number) % 2 == 0)];

    IEnumerable<Player> PlayersIn(MineRound round) =>
        Server.Players.WithAccount.Where(lord => EntryOf(lord, round.War)?.GetInt("round") == round.Number);

    /// <summary>Whoever was away, or comes after the event, finds what he is owed in his mail.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        if (WarOf(player) is { } war)
            EndRound(player, war, isOver: true);
        SendRest(player, book);
    }

    /// <summary>Begins the next round in which these players can fight. Whoever has fought today does so tomorrow.</summary>
    void Begin(IEnumerable<Player> players)
    {
        var lords = players.ToList();
        var isNewDay = lords.Exists(lord => WarOf(lord)?.GetInt(Joined) > 0);
        var next = Rounds.Of(Rounds.War).Find(round => !isNewDay && round.Start >= Now) ?? Rounds.Of(Rounds.War + 1, 1);
        Rounds.Bring(next.Start);
        foreach (var lord in lords)
        {
            Settle(lord);
            if (WarOf(lord) is { } war)
                war[Signed] = next.Number;
            if (WarOf(lord) is not null)
                lord.Tell("MineWarAction", View(lord));
        }
    }

    /// <summary>Adds to what a player has there. The lords of the server keep no books.</summary>
    internal void Earn(Player player, string what, long amount)
    {
        if (WarOf(player) is not { } war || amount <= 0)
            return;
        war.AddInt64(what, amount);
        Tell(player);
    }

    internal bool IsInjured(Player player, string hero) => WarOf(player)?.GetInt64($"{Injured}.{hero}") > Now;

    internal void Injure(Player player, List<string> heroes, long until)
    {
        if (WarOf(player) is not { } war)
            return;
        heroes.ForEach(hero => war.SetInt64($"{Injured}.{hero}", until));
        Tell(player);
    }

    JsonTree TakeWar(Player player) => TakeBook(player, isPlay: true).GetSubJsonTree(War)!;

    static long Crystals(JsonTree war) => war.GetInt64(Found) + war.GetInt64(Dug) + war.GetInt64(Conjured);

    /// <summary>The rewards that the player has reached and not taken.</summary>
    List<string> Waiting(JsonTree war) => Server.Tables["mine_war_reward"].GetKeys().FindAll(id =>
        war.GetInt64($"{Taken}.{id}") == 0 && Crystals(war) >= Server.Tables["mine_war_reward"].GetInt64(id + ".spar"));

    JsonTree View(Player player)
    {
        var (view, times) = (WarOf(player)!.Clone(), new JsonTree());
        foreach (var round in Rounds.Of(Rounds.War))
            times[$"{round.Number}"] = JsonTree.Create("sign_end_time", round.SignEnd, "matching_start_time", round.SignEnd,
                "times_start_time", round.Start, "times_end_time", round.End, "prepare_start_time", round.Start,
                "prepare_end_time", round.Ready, "burst_mineral_time", round.Bursts);
        view["times_list"] = times;
        view["matching_kid"] = Mines;
        view["collect_sum_rank"] = PlaceOf(player);
        return view;
    }

    /// <summary>0 for somebody who hasn't entered a round.</summary>
    int PlaceOf(Player player) => WarOf(player) is not { } war || war.GetInt(Joined) == 0 ? 0
        : war.ContainsKey(Place) ? war.GetInt(Place) : PlaceIn(Rank(Rounds.Of(Rounds.War, war.GetInt(Joined)), isByCrystals: true), player);

    /// <summary>0 for somebody who isn't there.</summary>
    static int PlaceIn(List<JsonTree> ranking, Player player) =>
        ranking.Find(row => row.GetString("uid") == player.Key)?.GetInt("rank") ?? 0;

    /// <summary>The player's round of a war; the last one that has begun when he was in none.</summary>
    MineRound RoundOf(Player player, int war)
    {
        var (own, rounds) = (EntryOf(player, war)?.GetInt("round") ?? 0, Rounds.Of(war));
        return rounds.Find(round => round.Number == own) ?? rounds.FindLast(round => round.Start <= Now) ?? rounds[0];
    }

    /// <summary>How a player did in a war.</summary>
    JsonTree? EntryOf(Player player, int number) =>
        player.Notes.GetSubJsonTreeList(Past).Find(past => past.GetInt("war_no") == number)
        ?? (WarOf(player) is { } war && war.GetInt("war_no") == number && war.GetInt(Joined) > 0
            ? JsonTree.Create("round", war[Joined], "collect_num", Crystals(war), Held, war.GetInt64(Held)) : null);

    List<JsonTree> Rank(MineRound round, bool isByCrystals)
    {
        var (begin, rivals) = (isByCrystals ? round.Ready : round.Opening, Rivals(round));
        var length = Math.Clamp((Now - begin) / (double)(round.End - begin), 0, 1);
        return Group<Contest>().RankLords(rivals.Union(PlayersIn(round)), lord =>
            lord.HasAccount ? EntryOf(lord, round.War)!.GetInt64(isByCrystals ? "collect_num" : Held)
            : !isByCrystals && rivals.IndexOf(lord) % Smelters > 0 ? 0
            : Contest.ScoreOf(lord, isByCrystals ? BestCrystals : LongestHold, 100 * round.War + round.Number, length));
    }

    /// <summary>The row of somebody who has nothing yet.</summary>
    JsonTree Unranked(Player player)
    {
        var row = Group<Contest>().Rank([player], static _ => 0)[0];
        (row["rank"], row["num"]) = (0, 0);
        return row;
    }

    /// <summary>The player's round is over: crystals for the smeltery, a prize for his place, and a line in his records.</summary>
    void EndRound(Player player, JsonTree war, bool isOver = false)
    {
        if (war.GetInt(Joined) == 0 || war.ContainsKey(Place))
            return;
        var round = Rounds.Of(war.GetInt("war_no"), war.GetInt(Joined));
        if (!isOver && round.End > Now)
            return;
        Group<MineField>().CallHome(player);
        PayHolders(round);
        var place = PlaceIn(Rank(round, isByCrystals: true), player);
        war[Place] = place;
        var past = player.Notes.GetSubJsonTreeList(Past).Prepend(JsonTree.Create("war_no", round.War, "round", round.Number, "rank", place,
            "start_time", round.Start, "collect_num", Crystals(war), Held, war.GetInt64(Held)));
        player.Notes[Past] = past.Take(Remembered).ToList();
        if (place > 0)
            Mail.Send(player, "mine_war_place", Contest.PrizeOf(Server.Tables["mine_war_rank"], place), $"{place}");
        player.Tell("MineWarAction", View(player));
    }

    /// <summary>
    /// What each has held the smeltery for. All have their crystals before anybody gets his place: whoever is taken here calls his armies
    /// home, too.
    /// </summary>
    void PayHolders(MineRound round)
    {
        var lords = PlayersIn(round).ToList().ConvertAll(Server.Players.Take);
        var holders = Rank(round, isByCrystals: false);
        foreach (var lord in lords)
            if (WarOf(lord) is { } war && war.GetInt("war_no") == round.War && !war.ContainsKey(Place) && !war.ContainsKey(Smelted))
            {
                var place = PlaceIn(holders, lord);
                war[Smelted] = Steps.RowAt(Server.Tables["mine_war_occupy_rank"], place)?.GetInt64("spar_reward") ?? 0;
                war.AddInt64(Found, war.GetInt64(Smelted));
            }
    }

    /// <summary>What a war has left to take comes by mail.</summary>
    void SendRest(Player player, JsonTree book)
    {
        if (book.GetSubJsonTree(War) is not { } war || Waiting(war) is not { Count: > 0 } left)
            return;
        var reward = new JsonTree();
        foreach (var id in left)
            reward.AddNumberic(Server.Tables.Row("mine_war_reward", id).GetSubJsonTree("reward")!);
        Mail.Send(player, "mine_war_left", reward);
    }
}
