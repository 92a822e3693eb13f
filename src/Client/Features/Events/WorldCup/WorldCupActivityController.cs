/*
 * Sends the cup's requests and keeps the red dots, the timers and the local records in step with
 * the answers. The three views (guesses, stake boxes, shots) go through Fetch, which runs a check
 * on the player's data before the caller's callback; the other actions use Ask and patch or
 * announce what changed. Two timers fetch views again by themselves: one for the next shot to
 * recover, one for the next moment at which a match changes. Panels read the records from the
 * player's data and hear of changes through events.
 */
namespace Crownmere;

/// <summary>The festival's cup: what the player guesses, and his shots at the goal. All of it lies in his data.</summary>
public sealed class WorldCupActivityController : XActorBehaviour
{
    internal const string Guesses = "worldCupGuessView", Targets = "worldCupGuessTargetView", Shots = "worldCupShootView",
        BetMade = "WorldCupGuessBetSuccess", BetPaid = "WorldCupGuessClaimSuccess", Played = "CupMatchPlayed";

    /// <summary>
    /// Nodes of the two summary dots. The dots of single matches use the path of the guess view
    /// followed by the match id.
    /// </summary>
    const string GuessNode = "festivalActivity.WorldCupGuess", ShotNode = "festivalActivity.WorldCupGuessShoot";

    /// <summary>What the server says of the shots when some were bought.</summary>
    static readonly string[] s_shotFields =
        ["max_remain", "buy_num", "can_buy_num", "next_recover_time", "next_buy_price", "kick_total"];

    /// <summary>Nobody can bet any more.</summary>
    public static bool IsClosed => Player.GetInt(Guesses + ".times.fn") == 2;

    /// <summary>
    /// The shot check comes after the guess view has arrived, because without a shot record it
    /// falls back on that view.
    /// </summary>
    public override void OnStart() => WorldCupGuessView(_ => CheckWorldCupShootRed());

    /// <summary>The sprite of a country's flag; "" for one that has none.</summary>
    public static string GetFlagSpriteName(string team) => CupRules.Flags.TryGetValue(team, out var code) ? "flag_" + code : "";

    /// <summary>
    /// The localization key is the team without its hyphens; if that gives no text, the team string
    /// itself is shown.
    /// </summary>
    public static string GetCountryName(string team) => team == "" ? "" : Localization.Get(team.Replace("-", "")) is { Length: > 0 } name
        ? name : team;

    /// <summary>Whether a match waits for the player: for his bet, or to be paid.</summary>
    internal static bool IsWaiting(JsonTree match) =>
        match.GetInt("can_claim") == 1 || CanBet(match) && match.GetString("bet_team") == "";

    /// <summary>
    /// The clock is compared as well as the flag, so betting ends at bet_stop_time even while the
    /// stored record still says can_bet 1.
    /// </summary>
    internal static bool CanBet(JsonTree match) => match.GetInt("can_bet") == 1 && Now < match.GetInt("bet_stop_time");

    public void WorldCupGuessView(UIEventCallback? cb) => Fetch(Guesses, "worldCupGuessView", () =>
    {
        CheckWorldCupGuessRed();
        AwaitMatch();
    }, cb);

    public void WorldCupGuessBetView(string matchId, UIEventCallback? cb) =>
        Ask("WorldCupAction.worldCupGuessMatch", JsonTree.Create("match_id", matchId), cb);

    /// <param name="side">"a" or "b".</param>
    public void WorldCupGuessBet(string matchId, string side, int amount, UIEventCallback? cb) =>
        Ask("WorldCupAction.worldCupGuessBet", JsonTree.Create("match_id", matchId, "side", side, "amount", amount), info =>
        {
            CheckWorldCupGuessRed();
            // Raises the stored stake by hand, so the boxes move on without another request for
            // them.
            CountStake(amount);
            cb?.Invoke(info);
        });

    public void WorldCupGuessClaim(string matchId, UIEventCallback? cb) =>
        Ask("WorldCupAction.worldCupGuessClaim", JsonTree.Create("match_id", matchId), info =>
        {
            UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
            // XWorldCupGuess answers this by setting can_claim to 0 in the match and checking the
            // red dots again, which is why no check is made here.
            UIMgr.instance.eventService.FireEvent(BetPaid, JsonTree.Create("match_id", matchId));
            cb?.Invoke(info);
        });

    public void WorldCupGuessTargetView(UIEventCallback? cb) => Fetch(Targets, "worldCupGuessTargetView", CheckWorldCupGuessRed, cb);

    public void WorldCupGuessTargetReward(string targetId, UIEventCallback? cb) =>
        Ask("WorldCupAction.worldCupGuessTargetReward", JsonTree.Create("target_id", targetId), info =>
        {
            UITaskReward.ShowGetRewardsFlowToTopLeft(info.GetSubJsonTreeList("syncItem"));
            cb?.Invoke(info);
        });

    public void WorldCupShootView(UIEventCallback? cb) => Fetch(Shots, "worldCupShootView", () =>
    {
        CheckWorldCupShootRed();
        CheckRegisterWorldCupShootNum();
    }, cb);

    /// <param name="direction">1 left, 2 right, 3 centre.</param>
    public void WorldCupShootKick(int direction, UIEventCallback? cb) =>
        Ask("WorldCupAction.worldCupShootKick", JsonTree.Create("direction", direction), info =>
        {
            CheckWorldCupShootRed();
            cb?.Invoke(info);
            Festival.UpdateTaskProgress("DailyTask", 1, "7");
        });

    public void WorldCupShootBuy(int num, UIEventCallback? cb) =>
        Ask("WorldCupAction.worldCupShootBuy", JsonTree.Create("num", num), info =>
        {
            // One change that all hear of comes last, when the rest is in its place.
            foreach (var field in s_shotFields)
                Player.SetInt($"{Shots}.{field}", info.GetInt(field), false);
            Player.SetInt(Shots + ".remain", info.GetInt("remain"), true);
            CheckWorldCupShootRed();
            cb?.Invoke(info);
        });

    /// <param name="rank_type">"1" to "4" for a stage, "99" for the whole cup.</param>
    public void WorldCupGuessRank(string rank_type, UIEventCallback? cb) =>
        Ask("WorldCupAction.worldCupGuessRank", JsonTree.Create("rank_type", rank_type), cb);

    /// <summary>
    /// Sets a dot for each match and one for the whole, which is lit if a match waits or a box can
    /// be claimed. Either record may be missing, and then the other decides.
    /// </summary>
    public void CheckWorldCupGuessRed()
    {
        var view = Player.GetSubJsonTree(Guesses);
        var boxes = Player.GetSubJsonTree(Targets);
        var waits = false;
        if (view is not null)
        {
            // An empty list ends the check here and leaves the dots as they were.
            if (view.GetSubJsonTreeList("matches") is not { Count: > 0 } matches)
                return;
            foreach (var match in matches)
            {
                Guide.SetHandleState($"{Guesses}.{match.GetString("id")}", IsWaiting(match));
                waits |= IsWaiting(match);
            }
        }
        // Until the boxes themselves are loaded, the flag in the guess view speaks for them.
        if (boxes is null)
            waits |= view?.GetInt("target_can_claim") == 1;
        else if (boxes.GetSubJsonTreeList("targets") is { Count: > 0 } targets)
            waits |= targets.Exists(static box => box.GetInt("can_claim") == 1);
        else
            return;
        Guide.SetHandleState(GuessNode, waits);
    }

    /// <summary>
    /// The shot record decides once it is there; before that, shoot_has_remain in the guess view
    /// does. With neither, the dot is off.
    /// </summary>
    public void CheckWorldCupShootRed() => Guide.SetHandleState(ShotNode, Player.GetSubJsonTree(Shots) is { } shots
        ? shots.GetInt("times.fn") != 2 && shots.GetInt("remain") > 0
        : Player.GetSubJsonTree(Guesses) is { } guesses && guesses.GetInt("times.fn") != 2 && guesses.GetInt("shoot_has_remain") == 1);

    /// <summary>Looks again when the next shot has come back.</summary>
    public void CheckRegisterWorldCupShootNum()
    {
        if (Player.GetSubJsonTree(Shots) is not { } shots)
            return;
        // Setting and removing use the same timer name. A time of 0 means that no shot is on its
        // way back, so a timer left from before is removed.
        if (shots.GetInt("next_recover_time") is > 0 and var time)
            TimerMgr.instance.SetEndTimeTimer(this, nameof(OnWorldCupShootNumRecover), time, OnWorldCupShootNumRecover);
        else
            TimerMgr.instance.RemoveTimer(nameof(OnWorldCupShootNumRecover));
    }

    /// <summary>
    /// The fetch ends in CheckRegisterWorldCupShootNum, which sets the timer for the following
    /// shot, so the chain runs on until next_recover_time is 0.
    /// </summary>
    public void OnWorldCupShootNumRecover() => WorldCupShootView(null);

    /// <summary>Looks again when it is too late for a bet, or a match is over, and tells it to whoever shows them.</summary>
    void AwaitMatch()
    {
        // Takes the earliest time that has not passed. At 100, with times 90, 100 and 150, this is
        // 100; if none is left it is -1.
        var next = Player.GetTree(Guesses).GetSubJsonTreeList("matches")
            .SelectMany(static match => (int[])[match.GetInt("bet_stop_time"), match.GetInt("end_time")])
            .Where(static time => time >= Now).DefaultIfEmpty(-1).Min();
        // Waits one past that time, since a time equal to Now would be picked again. In the
        // example it fires at 101, when the next pick is 150. The fetch calls AwaitMatch anew
        // before Played is fired.
        TimerMgr.instance.SetEndTimeTimer(this, Played, next + 1, () => ZemBridge.Quietly(() =>
            WorldCupGuessView(static _ => UIMgr.instance.eventService.FireEvent(Played, new()))));
    }

    void Fetch(string place, string action, Action check, UIEventCallback? cb) =>
        ActivityController.AskFor(place, "WorldCupAction." + action, null, info =>
        {
            check();
            cb?.Invoke(info);
        });

    /// <summary>Boxes that the stake has reached open at once.</summary>
    void CountStake(int amount)
    {
        // Without a loaded box record there is nothing to update; a later fetch brings the boxes.
        if (Player.GetSubJsonTree(Targets) is not { } boxes)
            return;
        boxes["cost_num"] = boxes.GetInt("cost_num") + amount;
        // With 80 staked and 30 added, the sum is 110: an unclaimed box with target 100 opens, one
        // with target 200 stays shut. Boxes that are already open or claimed are passed over.
        var reached = boxes.GetSubJsonTreeList("targets").FindAll(box => box.GetInt("claimed") == 0 && box.GetInt("can_claim") == 0
            && box.GetInt("target") <= boxes.GetInt("cost_num"));
        reached.ForEach(static box => box["can_claim"] = 1);
        // The caller checked the dots before the stake was counted, so newly opened boxes need a
        // second check.
        if (reached.Count > 0)
            CheckWorldCupGuessRed();
    }
}

public static partial class Game
{
    public static WorldCupActivityController WorldCup => GlobalManager.main_actor.GetComponent<WorldCupActivityController>()!;
}
