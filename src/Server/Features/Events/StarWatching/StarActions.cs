/*
 * Runs a player's lamp, tasks and blessings on one book, which also keeps the state of the hoard's
 * chests. Rubbing the lamp adds energy that raises its level and opens chests, deeds move the
 * tasks, and star points, held as an item, decide which blessings are reached. The request methods
 * fetch the book with TakeBook, mark in it what is taken and hand the goods to the player.
 * EndRound uses the same helpers for what was left, so a rule changed in them changes both ways.
 */
namespace Crownmere.Server;

/// <summary>
/// Star watching: a lamp that is rubbed for energy and coins, tasks, and a ladder of blessings for star points. A pack doubles what
/// the tasks bring and opens the second half of the blessings.
/// </summary>
[Answers("FeedAction")]
public sealed partial class StarActions(GameServer server) : TaskEvent(server, "STARGAZING", "star_task", "stars_left"), ISellPacks
{
    const string View = "starGazingView", Family = "pick_star";
    /// <summary>
    /// Two counts of energy grow together: "energy_num" is the score for the chests and isn't
    /// spent, while "lamp_energy_num" is used up by each new level.
    /// </summary>
    const string Double = "double", Level = "lamp_lv", Rubbed = "lamp_time", LampEnergy = "lamp_energy_num", Energy = "energy_num";
    const string UsedToday = "lamp_used", LastEnergy = "chafe_energy_num", LastCoins = "add_star_money";
    const string Blessed = "get_star_bless";

    static readonly Chests s_energyChests = new("star_box", Energy, "star_en_reward", "score");
    static readonly Shelf s_festivalShelf = new("store_sun", "store_sun", ItemIds.LampCoin, "star_money");
    /// <summary>
    /// The tasks name the same column for both halves, which is how the pack doubles them; the
    /// blessings have a column of their own for the second half.
    /// </summary>
    static readonly PassTrack s_tasks = new("reward", "reward"), s_blessings = new("free_reward", "reward");

    JsonTree Blessings => Server.Tables["star_bless"];

    public override void MakeVeteran(Player player)
    {
        Calendar.Bring(Key);
        player.Receive(JsonTree.Create(ItemIds.LampCoin, 360, ItemIds.HoardCoin, 420, ItemIds.SunCoin, 130, ItemIds.StarPoint, 340));
        Settle(player);
        // Without a book the items above are still given, but there is no lamp or task to advance.
        if (BookOf(player) is not { } book)
            return;
        (book[Level], book[LampEnergy], book[Energy], book[Opened]) = (3, 40, 190, 14);
        foreach (var (deed, times) in (ReadOnlySpan<(Deed, int)>)
            [(Deed.Draw, 24), (Deed.MonsterKind, 31), (Deed.Train, 2600), (Deed.Gather, 180000), (Deed.LairKind, 1)])
            Count(player, deed, "", times);
    }

    /// <summary>The calendar shows a dot before the player has looked in.</summary>
    public override void Greet(Player player, JsonTree info)
    {
        if (BookOf(player) is not null)
            info[View] = starGazingView(player, info);
    }

    public override void Count(Player player, Deed deed, string what, long count)
    {
        base.Count(player, deed, what, count);
        // A payment may come in late.
        if (deed == Deed.Purchase && what == PackIds.DoubleStars && BookOf(player) is { } book)
            book[Double] = 1;
    }

    public JsonTree? starGazingView(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        var pack = HasDouble(book) ? 2 : 1;
        var lamp = Lamp(player, book);
        // These two lists are merged here and not in Lamp, so the reply to a rub goes without
        // them.
        lamp.Merge(JsonTree.Create(s_energyChests.Taken, Part(book, s_energyChests.Taken),
            s_festivalShelf.Bought, Part(book, s_festivalShelf.Bought)));
        return JsonTree.Create("end_time", RoundOf(player)!.End, "star_gazing_data", lamp,
            "star_task_data", JsonTree.Create("double_status", pack, "star_task", DoneOf(book), "get_star_task", Part(book, Taken)),
            "star_bless_data", JsonTree.Create("double_status", pack, "asterisk_num", player.Count(ItemIds.StarPoint),
                Blessed, Part(book, Blessed)),
            "star_secret_data", HoardOf(player, book));
    }

    /// <summary>Rubs the lamp. Then it rests for a while.</summary>
    public JsonTree? starRubChafe(Player player, JsonTree request)
    {
        var book = TakeBook(player, isPlay: true);
        var (level, left) = (LevelOf(book), EnergyLeft(book));
        // Both limits are checked before anything changes. When the day's energy is used up and
        // the lamp also rests, the message about energy wins.
        if (left <= 0 || Now < book.GetInt64(Rubbed) + Rules.GetInt64("lamp_cd"))
            throw new Refusal(left <= 0 ? "starGaEnNo" : "starGaCanntUse");
        // The last rub of a day is cut to what is left: with 5 left and a lamp that gives 20, it
        // brings 5 energy, but the full coins.
        var energy = Math.Min(left, LampAt(level).GetInt64("energy"));
        var coins = LampAt(level).GetInt64("coins");
        // The same amount goes to three counts: today's, which EnergyLeft subtracts from the daily
        // limit, the score for the chests, and the store for the next level.
        Part(book, Today).AddInt64(UsedToday, energy);
        book.AddInt64(Energy, energy);
        book.AddInt64(LampEnergy, energy);
        (book[Rubbed], book[LastEnergy], book[LastCoins]) = (Now, energy, coins);
        // One rub may raise several levels, so the level is read anew each time. If the next two
        // ask for 50 and 60, a store of 120 pays both and leaves 10. A next level whose score is 0
        // ends the loop; without that test it would be climbed for nothing.
        while (LampAt(LevelOf(book) + 1).GetInt64("score") is > 0 and var need && need <= book.GetInt64(LampEnergy))
        {
            book.AddInt64(LampEnergy, -need);
            book[Level] = LevelOf(book) + 1;
        }
        // The coins are added before Lamp is built, so that "star_money" in the reply already has
        // them.
        List<JsonTree> changes = [player.Change(ItemIds.LampCoin, coins)];
        var lamp = Lamp(player, book);
        lamp["syncItem"] = changes;
        return lamp;
    }

    /// <summary>Opens a chest for energy.</summary>
    public JsonTree? getStarGazingBox(Player player, JsonTree request) => Open(player, s_energyChests, request.Id("index"));

    /// <summary>Trades festival coins.</summary>
    public JsonTree? convertStarGazingAward(Player player, JsonTree request) =>
        Trade(player, s_festivalShelf, request.Id("index"), request.Count("num"));

    /// <summary>
    /// Give is evaluated before book[Taken] is read, so the reply shows the new marks. An unknown,
    /// unfinished or already taken task yields an empty reward, which Give refuses.
    /// </summary>
    public JsonTree? getStarTaskReward(Player player, JsonTree request)
    {
        var book = TakeBook(player);
        return JsonTree.Create("syncItem", Give(player, TakeTasks(book, request.Id("index"))), "get_star_task", book[Taken]);
    }

    /// <summary>Takes the blessings of a step, of all, or one of those for the points beyond the last.</summary>
    public JsonTree? getStarBlessReward(Player player, JsonTree request)
    {
        // The index for the points beyond takes one extra reward per request; others go to the
        // rows of the table, where it may name one row or all.
        var (book, index) = (TakeBook(player), request.Id("index"));
        var reward = index == StarGifts.Beyond ? TakeExtra(book, player.Count(ItemIds.StarPoint), 1)
            : TakeBlessings(book, index, player.Count(ItemIds.StarPoint));
        return JsonTree.Create("syncItem", Give(player, reward), Blessed, book[Blessed]);
    }

    /// <summary>
    /// Packs outside this event get no objection here. The others need a round in play, and the
    /// doubling pack is refused once the book has its mark.
    /// </summary>
    string? ISellPacks.WhyNot(Player player, string pack, JsonTree row) =>
        pack != PackIds.DoubleStars && row.GetString("type") != Family ? null
        : PlayOf(player) is not { } book ? "activity_alreadyEnd"
        : pack == PackIds.DoubleStars && HasDouble(book) ? "pack_sold_out" : null;

    protected override void TellProgress(Player player, JsonTree book) =>
        player.Tell(View + ".star_task_data", JsonTree.Create("star_task", DoneOf(book)));

    /// <summary>What was reached and left comes by mail. Points are counted anew next time; coins stay good.</summary>
    protected override void EndRound(Player player, JsonTree book)
    {
        var left = new JsonTree();
        // Each kind of chest has its own score, energy or the number of opened chests, and Open
        // marks each one in the book as it adds the reward.
        foreach (var chests in (ReadOnlySpan<Chests>)[s_energyChests, s_hoardChests])
            foreach (var id in Steps.Waiting(StepsOf(chests), Part(book, chests.Taken), book.GetInt64(chests.Score)))
                left.AddNumberic(Open(book, chests, id));
        left.AddNumberic(TakeTasks(book, RewardState.All));
        // Tasks must be taken first, since their rewards may hold star points that aren't in the
        // bag yet: 340 in the bag and 60 from tasks reach the blessings for 400.
        var points = player.Count(ItemIds.StarPoint) + left.GetInt64(ItemIds.StarPoint);
        left.AddNumberic(TakeBlessings(book, RewardState.All, points));
        left.AddNumberic(TakeExtra(book, points, int.MaxValue));
        // These points have been counted above. Left in the mail, they would come into the bag
        // after it is emptied below and count for the next round.
        left.Remove(ItemIds.StarPoint);
        Mail.SendGoods(player, "stars_left", left);
        player.Change(ItemIds.StarPoint, -player.Count(ItemIds.StarPoint));
    }

    /// <summary>How much is done of each kind of task.</summary>
    JsonTree DoneOf(JsonTree book)
    {
        var done = new JsonTree();
        // The result is keyed by the kind of task and not by its id, so tasks of one kind share an
        // entry and the last one read sets it.
        foreach (var id in Tasks.GetKeys())
            done[Tasks.GetString(id + ".task_type")] = ProgressOf(book, id);
        return done;
    }

    static bool HasDouble(JsonTree book) => book.GetInt(Double) > 0;

    /// <summary>
    /// A book without a level stands for a lamp of level 1, so a new book needs no entry.
    /// </summary>
    static int LevelOf(JsonTree book) => book.GetInt(Level, 1);

    /// <summary>
    /// An empty reward means that nothing was reached or all of it was taken before, and becomes a
    /// refusal. EndRound doesn't come through here, as having nothing left is no error there.
    /// </summary>
    static List<JsonTree> Give(Player player, JsonTree reward) =>
        reward.Count > 0 ? player.Receive(reward) : throw new Refusal(Refusal.BadRequest);

    /// <summary>Takes what is reached and still there, of one row or of all.</summary>
    static JsonTree Take(PassTrack track, JsonTree rows, JsonTree taken, string index, Predicate<string> isReached, bool withPack)
    {
        // Rows must be numbered from 1 without gaps, because the loop goes by their count. Each is
        // passed to the track as a range of one, since a later task may be done while an earlier
        // one isn't.
        var rewards = new JsonTree();
        for (var row = 1; row <= rows.Count; row++)
            if ((index == RewardState.All || index == $"{row}") && isReached($"{row}"))
                rewards.AddNumberic(track.Take(rows, taken, row, row, withPack));
        return rewards;
    }

    JsonTree LampAt(int level) => Server.Tables["star_lamp_lv"].GetTree($"{level}");

    long EnergyLeft(JsonTree book) => Rules.GetInt64("lamp_day") - Part(book, Today).GetInt64(UsedToday);

    JsonTree Lamp(Player player, JsonTree book) => JsonTree.Create("star_money", player.Count(ItemIds.LampCoin), Level, LevelOf(book),
        Rubbed, book.GetInt64(Rubbed), "today_energy_num", EnergyLeft(book), LampEnergy, book.GetInt64(LampEnergy),
        Energy, book.GetInt64(Energy), LastEnergy, book.GetInt64(LastEnergy), LastCoins, book.GetInt64(LastCoins));

    /// <summary>What each chest asks for.</summary>
    JsonTree StepsOf(Chests chests)
    {
        // Reduces the table to id and needed score, for example "3" to 150, the form that
        // Ladder.Take and Steps.Waiting are given here.
        var (steps, rows) = (new JsonTree(), Server.Tables[chests.Table]);
        foreach (var id in rows.GetKeys())
            steps[id] = rows.GetInt64($"{id}.{chests.Column}");
        return steps;
    }

    JsonTree Open(JsonTree book, Chests chests, string id)
    {
        // Runs before the reward is read. Its result isn't used, so just an exception from it can
        // hold the reward back.
        Ladder.Take(StepsOf(chests), Part(book, chests.Taken), id, book.GetInt64(chests.Score));
        return Server.Tables.Row(chests.Table, id).GetSubJsonTree("reward")!;
    }

    JsonTree Open(Player player, Chests chests, string id)
    {
        var book = TakeBook(player);
        var reward = Open(book, chests, id);
        return JsonTree.Create(chests.Taken, book[chests.Taken], "syncItem", player.Receive(reward));
    }

    JsonTree TakeTasks(JsonTree book, string index) => Take(s_tasks, Tasks, Part(book, Taken), index,
        id => ProgressOf(book, id) >= Tasks.GetInt64(id + ".condition"), HasDouble(book));

    /// <summary>
    /// The points come as a parameter and not from the bag, because EndRound also counts those that
    /// the tasks have just brought.
    /// </summary>
    JsonTree TakeBlessings(JsonTree book, string index, long points) => Take(s_blessings, Blessings, Part(book, Blessed), index,
        id => points >= Blessings.GetInt64(id + ".need_score"), HasDouble(book));

    /// <summary>Takes rewards for the points beyond the last blessing.</summary>
    JsonTree TakeExtra(JsonTree book, long points, long most)
    {
        // The count of extra rewards lies in the same tree as the marks of the blessings, under a
        // key of its own, so both go to the client together.
        var (taken, reward) = (Part(book, Blessed), new JsonTree());
        // Waiting is given the number already taken, so that isn't paid twice; "most" is 1 for a
        // request and without real limit at the end of the round.
        var count = Math.Min(StarGifts.Waiting(Server.Tables, points, taken.GetInt64(StarGifts.Beyond)), most);
        if (count <= 0)
            return reward;
        taken[StarGifts.Beyond] = taken.GetInt64(StarGifts.Beyond) + count;
        // Each item is multiplied by the count: 3 rewards of 2 pieces make 6.
        foreach (var item in Rules.GetSubJsonTree("extra_reward")!.Keys)
            reward[item] = Rules.GetInt64("extra_reward." + item) * count;
        return reward;
    }

    JsonTree Trade(Player player, Shelf shelf, string id, long count)
    {
        // The row names both the price and the goods. The amount bought so far is kept in the book
        // by the row's id, and goes to the exchange with the row's limit.
        var (book, row) = (TakeBook(player), Server.Tables.Row(shelf.Table, id));
        var changes = Group<Exchange>().Trade(player, JsonTree.Create(row.GetString("need_item"), row["need_num"]),
            JsonTree.Create(row.GetString("item"), row["num"]), Part(book, shelf.Bought), id, count, row.GetInt64("limit"));
        // Built after the trade, so that the coins and the amounts bought are the new ones.
        return JsonTree.Create(shelf.Bought, book[shelf.Bought], shelf.Coins, player.Count(shelf.Coin), "syncItem", changes);
    }

    /// <summary>Chests that open as a score grows.</summary>
    /// <param name="Taken">Where the book keeps which were taken.</param>
    /// <param name="Score">Where it keeps the score.</param>
    /// <param name="Column">What a row of the table calls the score that it asks for.</param>
    readonly record struct Chests(string Taken, string Score, string Table, string Column);

    /// <summary>What can be had for one kind of coin.</summary>
    /// <param name="Bought">Where the book keeps how much was bought.</param>
    /// <param name="Coins">What the player's coins are called in a reply.</param>
    readonly record struct Shelf(string Bought, string Table, string Coin, string Coins);
}
