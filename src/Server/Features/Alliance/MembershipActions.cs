/*
 * Answers the requests with which a player looks for an alliance, founds one, joins, quits or ends
 * it. Both ways in, join and create, refuse a player who has an alliance already and answer
 * through Admitted. WhyNot decides whether an alliance can take somebody, for inviteUid as well as
 * for join, while Judge rules on names, for checkName directly and for create through Check. Two
 * things outlast a request: the time of an invitation, which inviteUid notes under "invited." and
 * the player's id and join reads later, and the applicants, whom join enters and cancelJoin
 * strikes out.
 */
namespace Crownmere.Server;

/// <summary>Finding an alliance, founding one, joining and leaving.</summary>
[Answers("GroupAction")]
public sealed class MembershipActions(GameServer server) : ActionGroup(server)
{
    const string AllianceIsFull = "alliance_is_full";

    AllianceNews News => Group<AllianceNews>();

    public JsonTree? myGroup(Player player, JsonTree request)
    {
        News.Renew(player);
        if (Alliances.Of(player) is not { } alliance)
            return JsonTree.Create("isMember", 0);
        // Whoever has an alliance must have a "group" tree in his state, since it is read here
        // without a check for null.
        var group = player.State.GetSubJsonTree("group")!;
        var days = Alliances.DaysWithoutLeader(alliance);
        return JsonTree.Create(
            "isMember", 1, "group", group, "status", group["status"], "join_time", group["join_time"],
            "first_move_city", group["first_move_city"],
            "impeach_tip", Group<ImpeachActions>().IsNews(alliance, player),
            "leader_manager", Alliances.MayLead(alliance, player) ? 1 : 0,
            "leader_offline", days,
            "tipNum", Waiting(alliance, player));
    }

    /// <summary>The middle of an alliance is where its leader lives.</summary>
    public JsonTree? findGroupPOS(Player player, JsonTree request)
    {
        // The leader may be a player or a lord of the server; Neighbours.Get is asked for either.
        var leader = Neighbours.Get(Alliances.TakeOf(player).LeaderId).State;
        return JsonTree.Create("pos", JsonTree.Create("k", leader["k"], "x", leader["x"], "y", leader["y"]));
    }

    /// <summary>All alliances; those that would take the player come first.</summary>
    public JsonTree? groupRanking(Player player, JsonTree request) => JsonTree.Create("rank", Cards(player, static _ => true));

    public JsonTree? viewInfo(Player player, JsonTree request) =>
        JsonTree.Create("group", News.Card(Alliances.Find(request.Id("gid")) ?? throw new Refusal("alliance_is_gone"), player));

    public JsonTree? searchGroup(Player player, JsonTree request)
    {
        // A blank name is contained in every text, so such a search lists all alliances of the
        // chosen language.
        var (name, language) = (request.Text("name").Trim(), request.OptionalId("lang"));
        // The language must match exactly, but the name may be any part of the full name, the
        // short name or the id, in upper or lower case.
        return JsonTree.Create("group_arr", Cards(player, alliance => language.Length == 0 || alliance.State.GetString("lang") == language
            ? NamesOf(alliance).Append(alliance.Id).Any(text => text.Contains(name, StringComparison.OrdinalIgnoreCase))
            : false));
    }

    /// <summary>Whoever was invited needs no approval. The lords of the server think about it for a while.</summary>
    public void inviteUid(Player player, JsonTree request)
    {
        var alliance = Alliances.TakeOf(player, Rights.Admit);
        var friend = Alliances.ByKey(request.Id("fidk"));
        if (Alliances.Of(friend) is not null)
            throw new Refusal("alliance_has_one");
        if (BoardActions.IsBlocked(alliance, friend))
            throw new Refusal("alliance_blocks_him");
        // He would stand before a closed door.
        if (WhyNot(alliance, friend) is { } reason)
            throw new Refusal(reason);
        BlackListActions.CheckHears(friend, player);
        // He can still read the last invitation, which would push out his other mail if it came again and again.
        var hasOne = alliance.Notes.GetInt64("invited." + friend.Id) + Span.Day > Now;
        // The time stays as it was while the last invitation is less than a day old, so repeating
        // it doesn't put off the next mail. It also stays the moment that AreFoes compares marches
        // with.
        if (!hasOne)
            alliance.Notes.SetInt64("invited." + friend.Id, Now);
        // A lord of the server is asked every time, even within that day; hasOne holds back only
        // the mail to a player.
        if (Neighbours.Has(friend.Id))
            Group<AllianceLife>().AskToJoin(alliance, friend, 30);
        else if (!hasOne)
            Mail.Send(Server.Players.Take(friend), "invited", MailKind.Invitation,
                JsonTree.Create("type", (int)EnumEmailType.UnionEmail, "param", JsonTree.Create("gid", alliance.Id)),
                player.Name, alliance.State.GetString("g_name"));
    }

    public JsonTree? join(Player player, JsonTree request)
    {
        var alliance = Alliances.Take(request.Id("gid"));
        CheckFree(player);
        // This comes before the question of approval, so nobody becomes an applicant where he
        // couldn't enter. WhyNot looks at room and kingdom before it looks for a kept post, so
        // such a post spares him only the block and the power limit.
        if (WhyNot(alliance, player) is { } reason)
            throw new Refusal(reason);
        var (invited, isKept) = (alliance.Notes.GetInt64("invited." + player.Id), alliance.Members.ContainsKey(player.Id));
        // An invitation or a kept post spares him the wait, and the age of the invitation isn't
        // looked at. Foes have to apply even where "wait" is 0: with an invitation at 400, a
        // hostile march since 500 makes him an applicant, but one since 300 doesn't.
        if (alliance.State.GetInt("wait") == 1 && invited == 0 && !isKept || AreFoes(alliance, player, invited))
        {
            // Entered by id, so whoever applies again only renews his time.
            alliance.Applicants[player.Id] = Now;
            News.TellOfApplicants(alliance);
            Group<AllianceLife>().ConsiderApplicant(alliance, player);
            return JsonTree.Create("pass", 0);
        }
        Alliances.Enter(alliance, player);
        return Admitted(player);
    }

    public void cancelJoin(Player player, JsonTree request)
    {
        var alliance = Alliances.Take(request.Id("gid"));
        alliance.Applicants.Remove(player.Id);
        News.TellOfApplicants(alliance);
    }

    /// <summary>
    /// Only reports the verdict as a number and reserves nothing, which is why create judges both
    /// names again.
    /// </summary>
    public JsonTree? checkName(Player player, JsonTree request) =>
        JsonTree.Create("code", Judge(player, request.Text("name"), request.Number("type", NameRules.ShortName, NameRules.FullName)));

    public JsonTree? create(Player player, JsonTree request)
    {
        var name = request.Text("name").Trim();
        var tag = request.Text("shortName").Trim();
        var badge = request.Id("img");
        var language = request.Id("lang");
        var kind = request.Number("type", 0, AllianceLife.ForBuilders);
        CheckFree(player);
        Check(player, name, NameRules.FullName);
        Check(player, tag, NameRules.ShortName);
        Alliances.PriceOf(badge);
        // Paid only after the player and both names have passed, so a refused name costs nothing.
        player.PayDiamonds(Server.Tables["union"].GetInt64("diamond"));
        var alliance = Alliances.Found(player, JsonTree.Create("g_name", name, "g_s_name", tag, "g_img", badge, "lang", language));
        Group<AllianceLife>().SpreadWord(alliance, kind);
        return Admitted(player);
    }

    public void doQuit(Player player, JsonTree request)
    {
        var alliance = Shown(Alliances.TakeOf(player), request);
        var keepsPost = request.Number("remain_position", 0, 1) == 1;
        if (alliance.PostOf(player.Id) == Alliance.Leader)
            throw new Refusal("alliance_needs_leader");
        // Only a deputy can keep his post; the wish is ignored for others. The post is read before
        // Leave runs, while he still has it.
        Alliances.Leave(alliance, player, keepsPost && alliance.PostOf(player.Id) == Alliance.Deputy, isDismissed: false);
        News.Log(alliance, 2, player);
    }

    public void doDismiss(Player player, JsonTree request)
    {
        var alliance = Shown(Alliances.TakeOf(player, Rights.Dissolve), request);
        Alliances.CheckMayEnd(alliance, player);
        // Whoever ends the alliance isn't in the list that is passed on. Both checks must come
        // before Dissolve, as a refusal after it would be too late.
        Group<WonderWar>().CheckIsOver(alliance, Alliances.Members(alliance).FindAll(member => member != player));
        Alliances.Dissolve(alliance);
    }

    /// <summary>Whoever leaves an alliance, or ends it, means the one that he was asked about.</summary>
    static Alliance Shown(Alliance alliance, JsonTree request)
    {
        request.CheckShown(alliance.Id, "alliance_other_now");
        return alliance;
    }

    /// <summary>Refuses a name that nobody may have, or that another alliance has.</summary>
    internal void Check(Player player, string name, int kind)
    {
        // Judge reports names of the game as taken too, so IsOfGame is asked once more to pick the
        // right text.
        if (Judge(player, name, kind) is not NameRules.Free and var fault)
            throw new Refusal(fault == NameRules.Bad ? "alliance_name_bad"
                : Group<Languages>().IsOfGame(name) ? "lord_name_taken" : "alliance_name_taken");
    }

    /// <summary>Why an alliance can't take a player, as a text key; null when it can. Whose post is kept is always welcome.</summary>
    internal static string? WhyNot(Alliance alliance, Player player) => alliance.IsFullFor(player.Id) ? AllianceIsFull
        : alliance.State.GetInt("s_id") != MoveActions.HomeOf(player) ? "alliance_is_abroad"
        : alliance.Members.ContainsKey(player.Id) ? null
        : BoardActions.IsBlocked(alliance, player) ? "alliance_blocks_you"
        : alliance.State.GetInt64("power_limit") > player.State.GetInt64("lord.sword") ? "alliance_wants_power"
        : null;

    /// <summary>Whether members march against a lord. He doesn't escape them by joining them at once.</summary>
    /// <param name="invited">When they have last invited him. Those who march since then didn't know of it.</param>
    internal bool AreFoes(Alliance alliance, Player lord, long invited = 0) => Marches.To(lord).Any(march =>
        march.IsHostile && march.Phase != MarchTo.MARCH_TO_BACK && march.Since > invited && alliance.Has(march.Owner));

    /// <summary>What waits for a member, by the names of the client's red dots.</summary>
    internal JsonTree Waiting(Alliance alliance, Player player) => JsonTree.Create(
        "help", Group<HelpActions>().CountFor(alliance, player), "gift", Group<AllianceGiftActions>().CountFor(player),
        "message", BoardActions.CountFor(alliance, player),
        "join", Alliances.MayDo(alliance, player, Rights.Admit) ? alliance.Applicants.Count : 0);

    /// <summary>The player's own alliance may have its name written otherwise.</summary>
    int Judge(Player player, string name, int kind)
    {
        // Either current name of his own alliance passes for both kinds, before length or anything
        // else is judged. The match is exact: "iron guard" for "Iron Guard" goes on to the full
        // judgement, where his own alliance is left out of the taken names.
        if (Alliances.Of(player) is { } own && NamesOf(own).Contains(name))
            return NameRules.Free;
        var longest = Server.Tables["text_length"].GetInt((kind == NameRules.ShortName ? "union_short_name" : "union_name") + ".length");
        // Full and short names share one pool, so a short name can clash with another alliance's
        // full name. Former names count as well.
        var fault = Names.Judge(name, NameRules.Shortest, longest,
            Alliances.All.Where(alliance => !alliance.Has(player.Id))
                .SelectMany(alliance => NamesOf(alliance).Concat(Names.FormerOf(alliance, Now)))
                .Concat(Names.FormerOf(Server.Realm, Now, player.Id)));
        // Only a name that is otherwise free is turned into a taken one, so Check can still tell a
        // bad name from it.
        return fault == NameRules.Free && Group<Languages>().IsOfGame(name) ? NameRules.Taken : fault;
    }

    void CheckFree(Player player)
    {
        if (Alliances.Of(player) is not null)
            throw new Refusal("alliance_only_one");
    }

    /// <summary>
    /// False sorts before true: the reader's own kingdom comes first, then alliances with room,
    /// then low power limits, then those without approval. A full alliance at home therefore stands
    /// before an open one abroad. Equal ones keep the order of Alliances.All.
    /// </summary>
    List<JsonTree> Cards(Player reader, Func<Alliance, bool> fits) =>
    [
        .. Alliances.All.Where(fits).OrderBy(alliance => alliance.State.GetInt("s_id") != MoveActions.HomeOf(reader))
            .ThenBy(static alliance => alliance.IsFull)
            .ThenBy(static alliance => alliance.State.GetInt64("power_limit")).ThenBy(static alliance => alliance.State.GetInt("wait"))
            .Select(alliance => News.Card(alliance, reader)),
    ];

    /// <summary>
    /// Search and Judge both rely on this, so a name added here could be searched for and would
    /// also be closed to other alliances.
    /// </summary>
    internal static string[] NamesOf(Alliance alliance) => [alliance.State.GetString("g_name"), alliance.State.GetString("g_s_name")];

    /// <summary>
    /// Call it only after Enter or Found, because it expects the "group" tree of a member.
    /// </summary>
    static JsonTree Admitted(Player player)
    {
        var group = player.State.GetSubJsonTree("group")!;
        return JsonTree.Create("pass", 1, "group", group, "status", group["status"], "join_time", group["join_time"]);
    }
}
