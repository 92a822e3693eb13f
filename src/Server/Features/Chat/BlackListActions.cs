/*
 * Keeps the keys of blocked lords as a list in the blocker's own state, newest first. blackAdd and
 * blackDel change that list, Page reads it in slices, and CheckHears turns a hit from IsBlocked
 * into a refusal. Blocking works one way, as only the blocker's list is asked.
 */
namespace Crownmere.Server;

/// <summary>Whom a player doesn't want to hear any more.</summary>
[Answers("UserAction")]
public sealed class BlackListActions(GameServer server) : ActionGroup(server)
{
    const string Blocked = "BlackListNew";

    public override void Prepare(Player player) => player.Default(Blocked, new List<string>());

    public JsonTree blackAdd(Player player, JsonTree request)
    {
        var other = Server.Players.ByKey(request.Id("uid"));
        if (other is null || other.Key == player.Key)
            throw new Refusal(Refusal.BadRequest);
        // A key that is already there isn't added twice, but the two steps below run even then.
        if (!IsBlocked(player, other.Key))
            player.State.SetStringList(Blocked, [other.Key, .. player.State.GetStringList(Blocked)]);
        Group<FriendActions>().Part(player, other);
        Group<MarriageActions>().RefuseAll(player, other);
        return Describe(other);
    }

    public JsonTree blackDel(Player player, JsonTree request)
    {
        var key = request.Id("uid");
        // This needs only the key, so a lord who can't be found can still be unblocked; the reply
        // is empty then.
        player.State.SetStringList(Blocked, player.State.GetStringList(Blocked).FindAll(other => other != key));
        return Server.Players.ByKey(key) is { } lord ? Describe(lord) : new();
    }

    internal static bool IsBlocked(Player by, string key) => by.State.GetStringList(Blocked).Contains(key);

    /// <summary>Refuses whatever a lord would hear from one whom he has blocked.</summary>
    internal static void CheckHears(Player lord, Player from)
    {
        if (IsBlocked(lord, from.Key))
            throw new Refusal("letter_blocked");
    }

    internal JsonTree Page(Player player, int offset, int limit)
    {
        // The total also counts keys whose lord isn't found and drops out below, so a page can be
        // shorter than its limit.
        var all = player.State.GetStringList(Blocked);
        return JsonTree.Create("total", all.Count,
            "black_list", all.Skip(offset).Take(limit).Select(Server.Players.ByKey).OfType<Player>().Select(Describe).ToList());
    }

    static JsonTree Describe(Player lord) => JsonTree.Create("uid", lord.Key, "name", lord.Name, "sword", lord.State.GetInt64("lord.sword"),
        "head", lord.State.GetString("lord.head"), "kill_num", lord.State.GetInt64("lord.kill_num"));
}
