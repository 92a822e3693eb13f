namespace Crownmere.Server;

/// <remarks>What lords have done in the war: how long they held its places, whom they have lost, and what that brings.</remarks>
public sealed partial class EmpireWar
{
    /// <summary>Parts of a player's book: points for his losses, and the rewards he has taken.</summary>
    const string Lost = "lost", Taken = "taken";

    const string NotYet = "empire_war_on";

    /// <summary>What only the very best of the server's lords reach in a war.</summary>
    const int BestHolder = 150000, MostLost = 42000;

    /// <summary>Of so many lords one goes for a certain fortress.</summary>
    const int Besiegers = 4;

    const int Shown = 100;

    /// <summary>Who has held a place longest, or with no id the capital and all fortresses.</summary>
    public JsonTree? holdRank(Player player, JsonTree request) =>
        Reply(player, RankHolders(request.Id("empire_id"), request.OptionalId("id")));

    /// <summary>Who has lost most.</summary>
    public JsonTree? dieRank(Player player, JsonTree request) => Reply(player, RankLosses(request.Id("empire_id")));

    public JsonTree? stageRewardView(Player player, JsonTree request) =>
        JsonTree.Create("score", ScoreOf(player), "list", BookOf(player).GetSubJsonTree(Taken)!.Clone());

    /// <summary>Pays all rewards that a player has reached, once the war is over.</summary>
    public JsonTree? getStageReward(Player player, JsonTree request)
    {
        var book = BookOf(player);
        if (IsOn)
            throw new Refusal(NotYet);
        if (Waiting(book, ScoreOf(player)) is not { Count: > 0 } stages)
            throw new Refusal(Refusal.BadRequest);
        var reward = new JsonTree();
        foreach (var stage in stages)
        {
            book.SetInt($"{Taken}.{stage}", 1);
            reward.AddNumberic(Server.Tables["empire_stage_reward"].GetSubJsonTree(stage + ".reward")!);
        }
        var reply = stageRewardView(player, request)!;
        reply["syncItem"] = player.Receive(reward);
        return reply;
    }

    /// <summary>Counts those who have fallen there.</summary>
    /// <param name="losses">"hurt" and "dead" of each kind.</param>
    internal void CountFallen(Player player, JsonTree losses)
    {
        if (!IsFighting(player))
            return;
        var worth = Rules.GetSubJsonTree("empire_score")!;
        foreach (var id in losses.GetKeys())
            BookOf(player).AddInt64(Lost, (losses.GetInt64(id + ".hurt") + losses.GetInt64(id + ".dead"))
                * worth.GetInt64(Server.Tables["soldier"].GetString(id + ".grade")));
    }

    /// <summary>The goddess of war remembers the dead.</summary>
    /// <returns>The same soldiers when they haven't died there.</returns>
    internal JsonTree Admit(Player player, JsonTree dead)
    {
        if (dead.IsEmpty() || !IsFighting(player))
            return dead;
        var rest = Rules.GetInt64("empire_recovery_time");
        return Group<WarGoddess>().Mourn(player, War.Empire, dead, Round.Start, Round.End + rest);
    }

    bool IsFighting(Player player) => player.HasAccount && IsOn && Castles.Place(player).K == Map;

    List<string> Waiting(JsonTree book, long score) => Server.Tables["empire_stage_reward"].GetKeys().FindAll(stage =>
        book.GetInt($"{Taken}.{stage}") != 1 && score >= Server.Tables["empire_stage_reward"].GetInt64(stage + ".score"));

    /// <summary>A player's points for all that he has held and lost.</summary>
    long ScoreOf(Player player) => PointsOf(player) + LostBy(player);

    /// <summary>How much of the war whose scores count is over, from 0 to 1.</summary>
    double Length => Round.Number > Current ? 1 : Math.Clamp((Now - Round.Start) / (double)(Round.End - Round.Start), 0, 1);

    List<JsonTree> RankHolders(string empire, string id) => Rank(empire, lord => lord.HasAccount ? PointsOf(lord, id)
        : id != "" && (lord.Id[^1] + id[^1]) % Besiegers != 0 ? 0 : Contest.ScoreOf(lord, BestHolder, 2 * Current, Length));

    List<JsonTree> RankLosses(string empire) =>
        Rank(empire, lord => lord.HasAccount ? LostBy(lord) : Contest.ScoreOf(lord, MostLost, 2 * Current + 1, Length));

    List<JsonTree> Rank(string empire, Func<Player, long> scoreOf)
    {
        var lords = HomesOf(empire).SelectMany(Neighbours.Of).Where(lord => !Neighbours.IsModest(lord)).ToList();
        if (empire == Own)
            lords.AddRange(Server.Players.WithAccount);
        var ranking = Group<Contest>().Rank(lords, scoreOf);
        ranking.RemoveAll(static row => row.GetInt64("score") == 0);
        ranking.ForEach(static row => row["num"] = row["score"]);
        return ranking;
    }

    static JsonTree Reply(Player player, List<JsonTree> ranking) =>
        Contest.Reply(ranking, row => row.GetString("uid") == player.Key, size: Shown);

    long LostBy(Player lord) => lord.Notes.GetSubJsonTree(Books) is { } book && book.GetInt(Season) == Current ? book.GetInt64(Lost) : 0;

    /// <summary>A player's points for the seconds in which he led those who held a place; for all places without an id.</summary>
    long PointsOf(Player lord, string id = "") => Places.Where(place => id == "" || place.Id == id).Sum(place => place.Row.GetInt64("score")
        * (place.Notes.GetInt64("held.uid." + lord.Id) + (place.Notes.GetString("uid") == lord.Id ? SecondsNow(place) : 0)));

    /// <summary>Until when the time counts for which lords hold places; 0 when the war is over and all is reckoned.</summary>
    internal long EndOfCount => Known.State.GetInt(Over) >= Known.State.GetInt(Season) ? 0 : Known.State.GetInt64(End);

    /// <summary>How long those who hold a place now have done so in this war.</summary>
    long SecondsNow(Wonder place) =>
        Wonders.AllianceOf(place) is null ? 0 : Math.Max(0, Math.Min(Now, EndOfCount) - place.LedSince);
}
