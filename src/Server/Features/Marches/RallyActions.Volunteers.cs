namespace Crownmere.Server;

/// <remarks>Lords can let their soldiers join the rallies of their allies by themselves, for some hours and so many times a day.</remarks>
public sealed partial class RallyActions
{
    const string Wish = "auto_rally", Joined = "auto_rally_joined", Renewal = "auto_rally_midnight";

    const int Lasts = 8 * Span.Hour, BestStay = 2;

    public JsonTree? GetAutoJoinMassSetting(Player player, JsonTree request)
    {
        var wish = player.Notes.GetSubJsonTree(Wish)?.Clone() ?? new();
        wish.SetInt("state", IsVolunteer(player) ? 1 : 0);
        wish.SetInt("cur_queue_pos", Volunteers(player).IndexOf(player) + 1);
        return JsonTree.Create("autoMassJoinSetting", wish);
    }

    /// <summary>Switches it on or off: "type" lists the kinds of targets, and "soldier" says whether the best stay at home.</summary>
    public JsonTree? AutoJoinMassSetting(Player player, JsonTree request)
    {
        var (isOn, kinds) = (request.Number("state", 0, 1), request.Ids("type"));
        if (Alliances.Of(player) is null || kinds.Exists(kind => Rules.GetInt("rally_type." + kind) != 1))
            throw new Refusal(Refusal.BadRequest);
        player.Notes[Wish] = JsonTree.Create("state", isOn, "soldier", request.Number("soldier", 0, BestStay),
            "type", string.Join(',', kinds),
            "since", Now, "e_t", isOn * (Now + Lasts));
        if (isOn > 0)
            Report(player, Deed.VolunteerForRallies);
        foreach (var call in Calls.Where(call => call.IsWaiting && Alliances.AreAllies(player, Server.Players.Find(call.Owner)!)))
            Call(player, call);
        return GetAutoJoinMassSetting(player, request);
    }

    public JsonTree? getJoinMassAwardInfo(Player player, JsonTree request) => JsonTree.Create("award_num", JoinedToday(player));

    /// <summary>The soldiers of a lord who wishes it join a rally.</summary>
    internal void Volunteer(JsonTree about)
    {
        var call = Marches.Find(about.GetString("massId"));
        var player = Server.Players.Take(about.GetString("uid"));
        if (call is not { IsWaiting: true } || !IsVolunteer(player)
            || !player.Notes.GetString(Wish + ".type").Split(',').Contains($"{call.State.GetInt("mapTp")}")
            || JoinedToday(player) >= Rules.GetInt("rally_lair_reward") || !Marches.HasFree(player)
            || !call.IsForLair && Castles.HasTruce(player)
            || call.Owner == player.Id || Members(call).Any(member => member.Owner == player.Id))
            return;
        var (k, place) = (Castles.Place(player).K, Castles.Place(Server.Players.Find(call.Owner)!));
        var kinds = player.State.GetSubJsonTreeList("soldier_list")
            .OrderBy(kind => Server.Tables["soldier"].GetInt(kind.GetString("soldier_id") + ".grade"));
        var army = Marches.Muster(new(player), Room(call), player.Notes.GetInt(Wish + ".soldier") == BestStay ? kinds : kinds.Reverse());
        if (army.IsEmpty() || k != place.K || Wonders.Way(player, (place.X, place.Y)) is null)
            return;
        Marches.Send(player, MARCH_TP.MARCH_TP_MASS_JOIN, place, army, [], false, order: JsonTree.Create("massId", call.Id));
        Report(player, Deed.SentToRally);
        player.Notes[Joined] = JoinedToday(player) + 1;
        player.Notes[Renewal] = Server.Clock.NextMidnight;
        // Whoever has been called goes to the end of the queue.
        player.Notes.SetInt64(Wish + ".since", Now);
    }

    void Call(Player volunteer, March call) =>
        Server.Agenda.Add(Now + 1, Volunteer, JsonTree.Create("massId", call.Id, "uid", volunteer.Id));

    /// <summary>A lord's allies and he himself, as far as they wish to join, in the order in which they are called.</summary>
    List<Player> Volunteers(Player lord) => Alliances.Of(lord) is not { } alliance ? []
        : [.. Alliances.Members(alliance).Where(IsVolunteer).OrderBy(static member => member.Notes.GetInt64(Wish + ".since"))];

    bool IsVolunteer(Player player) => player.Notes.GetInt(Wish + ".state") == 1 && player.Notes.GetInt64(Wish + ".e_t") > Now;

    int JoinedToday(Player player) => player.Notes.GetInt64(Renewal) > Now ? player.Notes.GetInt(Joined) : 0;
}
