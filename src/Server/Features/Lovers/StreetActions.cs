/*
 * Runs the walks that lords pay for from a stock of calls, the game of cups played for roses, and
 * the decisions that people in the street ask for. FindOne and FindAll both spend walks and then
 * go through Meet, which picks a person and gives the gift, while EventOf picks a question. After
 * a single walk the question is kept in the player's notes, and StreetEventActions later removes
 * it there and pays out the chosen answer. FindAll settles questions on the spot and leaves none
 * in the notes.
 */
namespace Crownmere.Server;

/// <summary>Walks through the street: whom the lord meets there, and what becomes of it.</summary>
[Answers("LadyAction")]
public sealed class StreetActions(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// The first two name the stocks that LoverCallActions counts; the last is the key in the
    /// player's notes for open questions.
    /// </summary>
    const string Walks = "SEARCH", Luck = "LUCK", Asked = "street_event";

    /// <summary>Without luck one visit in four leads to a lover; each point of luck is worth half a percent more.</summary>
    const double ChanceOfLover = 0.25, ChanceOfLuck = 0.005;

    /// <summary>What the street knows of a lord, so far.</summary>
    const int Limit = 1;

    /// <summary>
    /// Wild roses that a stranger brings on joining the lord; someone already won gives one per
    /// meeting.
    /// </summary>
    const int Dowry = 10;

    /// <summary>
    /// One row per person, keyed by id. The events, the acquaintance needed and the gain of each
    /// meeting are read from here.
    /// </summary>
    JsonTree Rows => Server.Tables["girls"];

    public override void MakeVeteran(Player player) =>
        player.Receive(JsonTree.Create(ItemIds.WildRose, 40, "SEARCH_DAN", 12, "LUCK_DAN", 8));

    /// <summary>
    /// The walk is spent before anybody is met, so a refusal there leaves luck, acquaintance and
    /// notes as they were.
    /// </summary>
    public JsonTree? FindOne(Player player, JsonTree request)
    {
        Group<LoverCallActions>().Spend(player, Walks, 1);
        var (id, isWon, gift) = Meet(player);
        var reply = Reply(player, 1);
        (reply["Id"], reply["Flag"]) = (id, isWon ? 1 : 0);
        if (gift.Count > 0)
            reply["syncItem"] = player.Receive(gift);
        if (EventOf(id) is { } question)
        {
            // Adds to the open questions instead of replacing them, and writes a list even where
            // the notes still held a single string.
            player.Notes[Asked] = (List<string>)[.. Questions(player), question];
            (reply["task_id"], reply["task_limit"]) = (question, Limit);
        }
        return reply;
    }

    /// <summary>Uses all walks at once. People who ask for a decision get the simple one.</summary>
    public JsonTree? FindAll(Player player, JsonTree request)
    {
        var (calls, vip) = (Group<LoverCallActions>(), player.State.GetInt("user_info.vip_lv"));
        // Only the presence of the entry for the lord's VIP level counts, not its value.
        if (!Server.Tables["payment_vip_effect"].HaveOwnValue($"{vip}.vip_effect.search_a"))
            throw new Refusal(Refusal.BadRequest);
        // With no walks left this still asks Spend for one, so the call never passes as a walk of
        // zero visits.
        var visits = Math.Max(1, calls.Left(player, Walks));
        calls.Spend(player, Walks, visits);
        var (met, gains, decisions) = (new List<JsonTree>(), new JsonTree(), 0);
        for (var i = 0; i < visits; i++)
        {
            var (id, isWon, gift) = Meet(player);
            if (EventOf(id) is { } question)
            {
                // The first choice that has a reward stands for the decision, and its reward takes
                // the place of what Meet gave. First throws when no choice has one.
                gift = ChoicesOf(question).Select(static choice => choice.GetSubJsonTree("reward")).First(static reward =>
                    reward is not null)!;
                decisions++;
            }
            // Sums equal items over all visits, so that they are received in one go, while each
            // visit keeps its own gift for the reply.
            foreach (var item in gift.Keys)
                gains.AddInt64(item, gift.GetInt64(item));
            met.Add(JsonTree.Create("Id", id, "Flag", isWon ? 1 : 0, "Reward", gift));
        }
        if (decisions > 0)
            Report(player, Deed.StreetDecision, count: decisions);
        var reply = Reply(player, visits);
        (reply["Rewards"], reply["syncItem"]) = (met, player.Receive(gains));
        return reply;
    }

    /// <summary>Stakes roses on a cup. Whoever has lost again and again has only two cups to choose from.</summary>
    public JsonTree? guessRose(Player player, JsonTree request)
    {
        const int Cups = 3, PatientFrom = 3;
        const string Wins = LoverActions.Info + ".guessWinCount", Losses = LoverActions.Info + ".guessLoseCount";
        var (id, roses) = (request.Id("girlId"), request.Count("num"));
        var lover = LoverActions.Lover(player, id);
        if (player.Count(ItemIds.WildRose) < roses)
            throw new Refusal("Rose_event_game2");
        // How much intimacy is still missing to this person's limit. It caps both the stake and
        // the gain.
        var room = Rows.GetInt64(id + ".intimacy_limit") - lover.GetInt64(LoverActions.Intimacy);
        if (room < 1)
            throw new Refusal("rose_full");
        // No more roses are taken than could count. With room for 5, a stake of 8 becomes 5; a
        // stake of 3 stays, and winning gives 5 instead of 6.
        roses = Math.Min(roses, room);
        // The chance is one in three, and one in two from the third loss in a row until a win sets
        // the count back to 0.
        var isFound = Server.Chance.Next(player.State.GetInt(Losses) >= PatientFrom ? Cups - 1 : Cups) == 0;
        player.State.SetInt(Wins, isFound ? player.State.GetInt(Wins) + 1 : 0);
        player.State.SetInt(Losses, isFound ? 0 : player.State.GetInt(Losses) + 1);
        Group<LoverActions>().Raise(player, id, LoverActions.Intimacy, Math.Min(room, isFound ? 2 * roses : roses));
        Report(player, Deed.RoseGame, count: roses);
        var reply = Group<LoverActions>().Reply(player);
        reply["guessResult"] = isFound;
        reply["guessWinCount"] = player.State.GetInt(Wins);
        reply["guessLoseCount"] = player.State.GetInt(Losses);
        // The stake is gone whether the rose was found or not; losing still brings one intimacy
        // for each rose.
        reply["syncItem"] = new List<JsonTree> { player.Change(ItemIds.WildRose, -roses) };
        return reply;
    }

    /// <summary>The answers to a question, as the client shows them.</summary>
    internal List<JsonTree> ChoicesOf(string question) => [.. Server.Tables["event_task"].Values.OfType<JsonTree>()
        .Select(static row => row.Values.FirstOrDefault()).OfType<JsonTree>()
        .Where(choice => choice.GetString("task") == question && choice.GetInt("task_limit") == Limit)];

    /// <summary>Who still waits for an answer of the lord, and for which.</summary>
    internal List<JsonTree> Waiting(Player player) => [.. Questions(player)
        .Select(question => (Question: question, Who: Rows.Keys.FirstOrDefault(id => Rows.GetStringList(id + ".events").Contains(question))))
        .Where(static one => one.Who is not null)
        .Select(static one => JsonTree.Create("Id", one.Who, "task_id", one.Question, "task_limit", Limit))];

    /// <summary>Takes back what the lord was asked; false when it was something else.</summary>
    internal static bool TakeQuestion(Player player, string question)
    {
        // Takes out one entry only, so a question asked twice can be answered twice.
        var questions = Questions(player);
        if (!questions.Remove(question))
            return false;
        player.Notes[Asked] = questions;
        return true;
    }

    /// <summary>What the lord was asked and hasn't answered. Old notes hold a single question.</summary>
    static List<string> Questions(Player player) =>
        player.Notes.GetObject(Asked) is string { Length: > 0 } question ? [question] : player.Notes.GetStringList(Asked);

    /// <summary>
    /// Draws anew at each call, so callers ask once per meeting and keep the result. Null means
    /// that this person has no questions.
    /// </summary>
    string? EventOf(string id) =>
        Rows.GetStringList(id + ".events") is { Count: > 0 } events ? Server.Chance.Pick(events) : null;

    /// <summary>Somebody crosses the lord's way. Those he has won come closer; strangers join him when they know him well enough.</summary>
    (string Id, bool IsWon, JsonTree Gift) Meet(Player player)
    {
        // Luck is read before a point of it is spent, so the last point still counts. With 10
        // points the chance is 0.25 + 10 * 0.005 = 0.30, and the next visit has 9 points and
        // 0.295.
        var luck = Group<LoverCallActions>().Left(player, Luck);
        // Strangers are included if they can be won by acquaintance at all, which needs a
        // threshold above 0.
        var lovers = Rows.Keys.Where(id => LoverActions.IsWon(player, id) || Rows.GetInt(id + ".acquaintance") > 0).ToList();
        var isLover = Server.Chance.NextDouble() < ChanceOfLover + luck * ChanceOfLuck;
        if (luck > 0)
            Group<LoverCallActions>().Spend(player, Luck, 1);
        // On the other visits only people with events are met; they bring no gift, just the
        // question that the caller draws.
        var people = isLover ? lovers : [.. Rows.Keys.Where(id => Rows.HaveOwnValue(id + ".events"))];
        var who = Server.Chance.Pick(people);
        if (!isLover)
            return (who, false, new());
        if (LoverActions.IsWon(player, who))
        {
            Group<LoverActions>().Raise(player, who, LoverActions.Intimacy, Rows.GetInt64(who + ".train_add_intimacy"));
            return (who, false, JsonTree.Create(ItemIds.WildRose, 1));
        }
        var stranger = LoverActions.Met(player, who);
        // Added before the comparison, so the meeting that reaches the threshold already wins.
        // With a threshold of 30 and 10 per meeting, it is the third.
        stranger.AddInt64(LoverActions.Acquaintance, Rows.GetInt64(who + ".train_add"));
        if (stranger.GetInt(LoverActions.Acquaintance) < Rows.GetInt(who + ".acquaintance"))
            return (who, false, new());
        Group<LoverActions>().Win(player, who);
        LoverActions.Announce(player, who);
        return (who, true, JsonTree.Create(ItemIds.WildRose, Dowry));
    }

    /// <summary>
    /// Belongs after the spending of walks and luck, since it tells the client about both. It also
    /// counts the visits towards two deeds, so it runs once per request.
    /// </summary>
    JsonTree Reply(Player player, int visits)
    {
        Report(player, Deed.StreetVisit, count: visits);
        Report(player, Deed.StreetVisitOfDay, count: visits);
        var reply = Group<LoverActions>().Reply(player);
        LoverCallActions.Tell(player, Walks, reply);
        LoverCallActions.Tell(player, Luck, reply);
        return reply;
    }
}

/// <summary>What the lord decides when somebody in the street asks him.</summary>
[Answers("TaskAction")]
public sealed class StreetEventActions(GameServer server) : ActionGroup(server)
{
    public JsonTree? getEventReward(Player player, JsonTree request)
    {
        var (question, answer) = (request.Id("event_id"), request.Id("choice_id"));
        // The choice is looked up before the question is taken, so an unknown answer leaves the
        // question open. Taking it comes before the reward, so one asking pays once.
        var choice = Group<StreetActions>().ChoicesOf(question).Find(choice => choice.GetString("id_num") == answer);
        if (choice is null || !StreetActions.TakeQuestion(player, question))
            throw new Refusal(Refusal.BadRequest);
        var gains = player.Receive(choice.GetSubJsonTree("reward"));
        var experience = choice.GetInt64("lord_exp");
        Group<LordActions>().AddExperience(player, experience);
        Report(player, Deed.StreetDecision);
        // EXP_L is what this answer brought; lord_exp and lord_lv are read after adding it and
        // show the new standing.
        return JsonTree.Create("syncItem", gains, "EXP_L", experience,
            "lord_exp", player.State.GetInt64("lord.exp"), "lord_lv", player.State.GetInt("lord.lv"));
    }
}
