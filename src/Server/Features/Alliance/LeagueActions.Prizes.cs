namespace Crownmere.Server;

/// <remarks>How alliances and members do, and what it brings them.</remarks>
public sealed partial class LeagueActions
{
    const int BoardSize = 8;

    /// <summary>
    /// The lords of an alliance without players do so much of what the players' allies do, also when they are fewer, but not fewer than
    /// these. The rest is luck, and the players' part.
    /// </summary>
    const double Fit = 0.75;

    const int Fewest = 6;

    /// <summary>
    /// What a player had reached before he or an ally left: the alliance's points, and if it was he, his own place among the members.
    /// </summary>
    const string Parted = "parted";

    const string Share = "share", Reached = "reached";

    /// <summary>Things from stages of which a player has chosen none when he took his prizes.</summary>
    const string NotChosen = "not_chosen";

    void ISharedByAllies.Keep(Player member, Alliance alliance)
    {
        if (BookOf(member) is not { } book || book.GetString(Home) != alliance.Id || RoundOf(member) is not { } round)
            return;
        Part(book, Parted)[Score] = ReachedBy(book, alliance, round);
        CountForNextLeague(alliance, book);
    }

    void ISharedByAllies.Part(Player player, Alliance alliance)
    {
        if (BookOf(player) is not { } book || book.GetString(Home) != alliance.Id || RoundOf(player) is not { } round)
            return;
        if (Now < round.End && book.GetSubJsonTree(Task) is { } task && task.GetInt("status") == 1)
            HandIn(book, task, alliance);
        var (before, standing) = (book.GetInt64($"{Parted}.{Score}"), Standing(book, alliance, Length(round)));
        standing[Score] = Math.Max(before, standing.GetInt64(Score));
        book[Parted] = standing;
    }

    IEnumerable<SharedPrize> ISharedByAllies.PrizesOf(Player player) => BookOf(player) is { } book ? [PrizeOf(book)] : [];

    /// <summary>What the place of his alliance brings a player who has played for it.</summary>
    SharedPrize PrizeOf(JsonTree book) => new("union_tasks_place", book.GetInt64(PlayStart), book.GetInt64(PlayEnd), alliance =>
    {
        var (number, level) = (book.GetInt("round"), Math.Max(1, book.GetInt("level")));
        var ranking = Calendar.RoundOf(Key) is { } round && round.Number == number ? Rank(round) : Rank(number, 1);
        var place = ranking.FindIndex(one => one.Alliance.Id == alliance.Id) + 1;
        var score = Math.Max(ranking[place - 1].Score, book.GetInt64($"{Parted}.{Score}"));
        return book.GetInt64(Score) > 0 && alliance.Id == book.GetString(Home)
            && score >= Server.Tables["union_activity_rank"].GetInt64($"{level}.1.union_score")
            && Server.Tables["union_match"].GetSubJsonTree($"{NextLevel(level, score)}.{place}.reward") is { } prize
                ? new(-place, MailActions.Letter("union_tasks_place", prize, $"{place}")) : null;
    });

    /// <summary>He plays on with his new allies in the higher one of both leagues, and his points are theirs, unless play is over.</summary>
    void ISharedByAllies.GoOver(Player player, Alliance from, Alliance to)
    {
        if (BookOf(player) is not { } book || book.GetString(Home) != from.Id)
            return;
        book[Home] = to.Id;
        CountForNextLeague(to, book);
        if (PlayOf(player) is not null)
            BoardOf(to).AddInt64($"points.{book.GetInt("round")}", book.GetInt64(Score));
    }

    /// <summary>The next league is no lower than a member's page says: what all had before somebody left them counts.</summary>
    void CountForNextLeague(Alliance alliance, JsonTree book)
    {
        var board = BoardOf(alliance);
        board["level"] = Math.Max(board.GetInt("level"), book.GetInt("level"));
        board[Reached] = Math.Max(board.GetInt64(Reached), book.GetInt64($"{Parted}.{Score}"));
    }

    /// <summary>
    /// Takes all milestones that are reached. The first part is for what the alliance has done, the second for the player's own share.
    /// </summary>
    public JsonTree? getLandmarkReward(Player player, JsonTree request)
    {
        // He may still look at them when the tasks are over.
        var (book, alliance) = (TakePlay(player, isPlay: false), Alliances.TakeOf(player));
        var reward = TakeMilestones(book, ReachedBy(book, alliance, RoundOf(player)!));
        return reward.IsEmpty() ? throw new Refusal(Refusal.BadRequest)
            : JsonTree.Create("landMark", book.GetSubJsonTree(Marks)!.Clone(), "syncItem", player.Receive(reward));
    }

    /// <summary>Hands over what the player has chosen from the stages that his alliance has reached.</summary>
    public JsonTree? getStageReward(Player player, JsonTree request) => TakeStages(player, request, isOwn: false);

    /// <summary>Hands over what the player has chosen from the stages that he has reached himself.</summary>
    public JsonTree? getUserStageReward(Player player, JsonTree request) => TakeStages(player, request, isOwn: true);

    /// <summary>All members, also those who have done nothing yet.</summary>
    public JsonTree? MemberRank(Player player, JsonTree request)
    {
        TakeBook(player);
        var (alliance, round) = (Alliances.TakeOf(player), RoundOf(player)!);
        var ranking = Group<Contest>().Rank(Alliances.Members(alliance), member =>
            PointsOf(alliance, member, round.Number, Length(round)));
        foreach (var (row, member) in ranking.Select(row => (row, Alliances.ByKey(row.GetString("uid")))))
        {
            var book = member.HasAccount ? BookOf(member, round.Number) ?? JsonTree.Empty : JsonTree.Empty;
            var done = member.HasAccount ? CountDone(book)
                : (int)Math.Ceiling(row.GetInt("score") / Rules.GetDouble("union_actvt_task_score"));
            row.Merge(JsonTree.Create("uidk", member.Key, "finish_num", done,
                "accept_num", member.HasAccount ? book.GetInt("accepted") : done + done / 5));
        }
        return JsonTree.Create("rank_list", ranking, "my_rank", ranking.Find(row => row.GetString("uidk") == player.Key)!.Clone());
    }

    public JsonTree? GroupRank(Player player, JsonTree request)
    {
        TakeBook(player);
        var alliance = Alliances.TakeOf(player);
        var page = request.Number("page", 1);
        var size = request.Number("page_num", 1, 100);
        var ranking = Rank(RoundOf(player)!);
        var own = ranking.FindIndex(one => one.Alliance.Id == alliance.Id);
        return JsonTree.Create(
            "rank_list", ranking.Index().Skip((page - 1) * size).Take(size).Select(static one => JsonTree.Create("rank", one.Index + 1,
                "gid", one.Item.Alliance.Id, "g_s_name", one.Item.Alliance.State.GetString("g_s_name"),
                "g_name", one.Item.Alliance.State.GetString("g_name"),
                "g_img", one.Item.Alliance.State.GetString("g_img"), "score", one.Item.Score)).ToList(),
            "my_rank", JsonTree.Create("rank", own + 1, "score", ranking[own].Score, "img", alliance.State.GetString("g_img")));
    }

    /// <summary>A task that is done when play ends counts, although nobody has handed it in.</summary>
    void HandInLast(Player player, JsonTree book)
    {
        if (Now >= book.GetInt64(PlayEnd) && book.GetSubJsonTree(Task) is { } task && task.GetInt("status") == 1)
            HandIn(book, task, HomeOf(player, book) is { } alliance ? Alliances.Take(alliance.Id) : null);
    }

    /// <summary>What a member has left behind comes by mail, and what his alliance's place brings.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        if (!book.ContainsKey(Home))
            return;
        HandInLast(player, book);
        var (level, own) = (Math.Max(1, book.GetInt("level")), book.GetInt64(Score));
        var standing = HomeOf(player, book) is { } alliance ? Standing(book, alliance, 1) : book.GetTree(Parted);
        // What the alliance had before it became another's isn't lost, and at least his own points were its.
        var score = Math.Max(own, Math.Max(standing.GetInt64(Score), book.GetInt64($"{Parted}.{Score}")));
        var left = TakeMilestones(book, score);
        Add(left, book.GetTree(NotChosen));
        foreach (var isOwn in (ReadOnlySpan<bool>)[false, true])
            if (book.GetInt(isOwn ? "user_stage_rewarded" : "stage_rewarded") == 0)
                foreach (var stage in OpenStages(level, isOwn ? book.GetInt64(Score) : score, isOwn))
                    Add(left, FirstOf(stage.GetSubJsonTree(isOwn ? "p_reward" : "reward")!));
        if (!left.IsEmpty())
            Mail.Send(player, "union_tasks_left", left);
        Alliances.Pay(player, PrizeOf(book));
        if (Server.Tables["union_activity_rank"].GetSubJsonTree($"{level}") is not { } bands
            || own < Math.Max(1, bands.GetInt64("1.personal_score")))
            return;
        var place = standing.GetInt(Share);
        if (Contest.PrizeOf(bands, place) is { } share)
            Mail.Send(player, "union_tasks_member", share, $"{place}");
    }

    /// <summary>The alliance for which a player has played, if he still belongs to it.</summary>
    Alliance? HomeOf(Player player, JsonTree book) =>
        Alliances.Of(player) is { } alliance && alliance.Id == book.GetString(Home) ? alliance : null;

    JsonTree Standing(JsonTree book, Alliance alliance, double length)
    {
        var (number, own) = (book.GetInt("round"), book.GetInt64(Score));
        return JsonTree.Create(Score, ScoreOf(alliance, number, length),
            Share, Alliances.Members(alliance).Count(member => PointsOf(alliance, member, number, length) > own) + 1);
    }

    /// <summary>The alliances, the best first.</summary>
    List<(Alliance Alliance, long Score)> Rank(Round round) => Rank(round.Number, Length(round));

    List<(Alliance Alliance, long Score)> Rank(int number, double length) =>
        [.. Alliances.All.Select(alliance => (alliance, ScoreOf(alliance, number, length)))
            .OrderByDescending(static one => one.Item2)];

    /// <summary>How much of a round's play is over, from 0 to 1.</summary>
    double Length(Round round) => Math.Clamp((Now - round.Start) / (double)(round.End - round.Start), 0, 1);

    /// <summary>The points of a player's alliance, or those that it had before somebody left.</summary>
    long ReachedBy(JsonTree book, Alliance alliance, Round round) =>
        Math.Max(ScoreOf(alliance, round), book.GetInt64($"{Parted}.{Score}"));

    long ScoreOf(Alliance alliance, Round round) => ScoreOf(alliance, round.Number, Length(round));

    /// <summary>What members have handed in, and what the server's lords have done by now.</summary>
    long ScoreOf(Alliance alliance, int number, double length) => alliance.Notes.GetInt64($"league.points.{number}") + (long)(Zeal(alliance)
        * alliance.People.Where(Neighbours.Has).Sum(id => PointsOf(alliance, Neighbours.Get(id), number, length)));

    /// <summary>How much more the lords of an alliance do than others, so that numbers alone win nothing.</summary>
    double Zeal(Alliance alliance) => Alliances.HasPlayers(alliance) ? 1
        : Fit * Alliances.All.Where(Alliances.HasPlayers).Select(static one => one.People.Count).DefaultIfEmpty().Max()
            / Math.Max(Fewest, alliance.People.Count);

    long PointsOf(Alliance alliance, Player member, int number, double length)
    {
        if (member.HasAccount)
            return BookOf(member, number) is { } book && book.GetString(Home) == alliance.Id
                ? book.GetInt64(Score) : 0;
        return Contest.ScoreOf(member, Rules.GetInt64("union_actvt_best"), number, length);
    }

    /// <summary>What hangs at the alliance's board in this round. The league in which it plays follows from the round before.</summary>
    JsonTree BoardOf(Alliance alliance)
    {
        var number = Calendar.RoundOf("LEAGUE")!.Number;
        var board = alliance.Notes.GetSubJsonTree("league");
        if (board is not null && board.GetInt("round") == number)
            return board;
        var (level, tasks) = (LevelOf(alliance, number), new JsonTree());
        while (tasks.Count < BoardSize)
            tasks[AnyTask(tasks.GetKeys())] = 0;
        return (JsonTree)(alliance.Notes["league"] = JsonTree.Create("round", number, "level", level, "tasks", tasks,
            "points", board?.GetSubJsonTree("points") ?? new()))!;
    }

    int LevelOf(Alliance alliance, int number) => alliance.Notes.GetSubJsonTree("league") is not { } board ? 1
        : board.GetInt("round") == number ? board.GetInt("level")
        : NextLevel(board.GetInt("level"), Math.Max(ScoreOf(alliance, board.GetInt("round"), 1), board.GetInt64(Reached)));

    /// <summary>An alliance rises with the points of the first row of its league, and falls below those of the last.</summary>
    int NextLevel(int level, long score) => Server.Tables["union_match"].GetSubJsonTree($"{level}") is not { } places ? level
        : score >= places.GetInt64("1.union_score") ? Math.Min(AllianceRules.Leagues, level + 1)
        : score < places.GetInt64($"{places.GetKeys()[^1]}.union_score") ? Math.Max(1, level - 1) : level;

    JsonTree TakeMilestones(JsonTree book, long score)
    {
        var reward = new JsonTree();
        if (book.GetSubJsonTree(Marks) is null)
            book[Marks] = JsonTree.Create("g", new JsonTree(), "p", new JsonTree(), "b", 0);
        var marks = book.GetSubJsonTree(Marks)!;
        var league = JsonTree.Create("groupLevel", Math.Max(1, book.GetInt("level")), "groupScore", score, "my_score", book.GetInt64(Score),
            "landmarkReward", marks);
        foreach (var step in Milestone.All(Server.Tables, league).Where(static step => step.IsReached))
        {
            if (!step.IsTaken)
                Take("g", step, "reward_union");
            if (step.HasShare && !step.IsShareTaken)
                Take("p", step, "reward_personal");
        }
        while (Milestone.ChestOf(Server.Tables, league).IsFull)
        {
            marks.AddInt("b", 1);
            Add(reward, Rules.GetSubJsonTree("milestone_infinite_reward")!);
        }
        return reward;

        void Take(string side, Milestone step, string gift)
        {
            marks.SetInt($"{side}.{step.Number}", 1);
            Add(reward, step.Row.GetSubJsonTree(gift)!);
        }
    }

    JsonTree? TakeStages(Player player, JsonTree request, bool isOwn)
    {
        var book = TakeBook(player);
        var alliance = Alliances.TakeOf(player);
        var chosen = request.Tree("reward_ids");
        var (round, taken) = (RoundOf(player)!, isOwn ? "user_stage_rewarded" : "stage_rewarded");
        if (HasChanged(player, book))
            throw new Refusal("msg_clan_tips6");
        if (Now < round.End)
            throw new Refusal("msg_clan_tips5");
        if (book.GetInt(taken) == 1)
            throw new Refusal("msg_code_703");
        var score = isOwn ? book.GetInt64(Score) : ReachedBy(book, alliance, round);
        var (reward, open) = (new JsonTree(), OpenStages(book.GetInt("level"), score, isOwn));
        foreach (var stage in chosen.GetKeys())
        {
            var gifts = Server.Tables["union_integral"].GetSubJsonTree(stage);
            var item = chosen.GetString(stage);
            if (gifts is null || !open.Contains(gifts) || gifts.GetSubJsonTree(isOwn ? "p_reward" : "reward") is not { } choice
                || !choice.ContainsKey(item))
                throw new Refusal(Refusal.BadRequest);
            Add(reward, JsonTree.Create(item, choice[item]));
        }
        if (reward.IsEmpty())
            throw new Refusal(Refusal.BadRequest);
        book[taken] = 1;
        // He can't come back for the others, which follow with all else that is left.
        foreach (var (stage, gifts) in Server.Tables["union_integral"].Rows.Where(stage => open.Contains(stage.Row)
            && !chosen.ContainsKey(stage.Id)))
            Add(Part(book, NotChosen), FirstOf(gifts.GetTree(isOwn ? "p_reward" : "reward")));
        return JsonTree.Create("syncItem", player.Receive(reward));
    }

    /// <summary>The stages that points have opened, as far as the league allows.</summary>
    List<JsonTree> OpenStages(int level, long score, bool isOwn) => Server.Tables["union_integral"].Values.OfType<JsonTree>()
        .Take(Server.Tables["union_condition"].GetInt($"{Math.Max(1, level)}.stage"))
        .Where(stage => stage.GetInt64(isOwn ? "p_integral" : "integral") <= score).ToList();

    static JsonTree FirstOf(JsonTree choice) => JsonTree.Create(choice.GetKeys()[0], choice[choice.GetKeys()[0]]);

    static void Add(JsonTree sum, JsonTree more)
    {
        foreach (var item in more.GetKeys())
            sum.AddInt64(item, more.GetInt64(item));
    }
}
