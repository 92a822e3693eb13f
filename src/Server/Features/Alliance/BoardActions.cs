/*
 * Keeps a message board and a list of blocked lords in the notes of each alliance. Lords read and
 * post on the board of whichever alliance the request names, while deleting and blocking go
 * through OwnOf, which asks for the right to block in the player's own alliance. New messages pass
 * through Write, which trims the board and tells the members who are present. A post by a player
 * may also put a job on the server's agenda, and Answer later writes the reply of another lord
 * from it.
 */
namespace Crownmere.Server;

/// <summary>The board of each alliance, where lords of all alliances leave a few words, and those whom it doesn't want there.</summary>
[Answers("GroupAction")]
public sealed class BoardActions(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// Write keeps the newest 60 messages, Begin places up to 4 on a new board, and one request
    /// lists at most 100 blocked lords.
    /// </summary>
    const int Most = 60, FirstMessages = 4, Page = 100;

    const string Board = "board", Blocked = "blocked";

    /// <summary>When a player last read the board of his alliance.</summary>
    const string Read = "board_read";

    /// <summary>
    /// The board is filled on the first view, as long as its key is missing from the notes. If
    /// Begin finds nothing old enough to write, the key stays missing and the next view tries
    /// again.
    /// </summary>
    public JsonTree? viewGroupMessage(Player player, JsonTree request)
    {
        var alliance = Alliances.Take(request.Id("gid"));
        if (!alliance.Notes.ContainsKey(Board))
            Begin(alliance, player);
        // Guests leave no mark, since the time of reading only serves to count what is unread in a
        // member's own alliance.
        if (alliance.Has(player.Id))
            player.Notes[Read] = Now;
        return View(alliance);
    }

    /// <summary>A member who has time answers.</summary>
    public void setGroupMessage(Player player, JsonTree request)
    {
        var alliance = Alliances.Take(request.Id("gid"));
        var longest = Server.Tables["text_length"].GetInt("union_diplomacy_message.length");
        // With each bracket comes a sign that nobody sees.
        var text = PlayerText.Clean(request.Text("msg", 2 * longest));
        // Tested after cleaning, so that a text of which Clean leaves nothing is refused too.
        if (text.Length == 0)
            throw new Refusal(Refusal.BadRequest);
        if (IsBlocked(alliance, player))
            throw new Refusal("alliance_blocks_you");
        Write(alliance, player, text, Now);
        // Without an active lord in the alliance there is no answer. The job holds ids instead of
        // objects, because Answer looks everyone up again when its time comes.
        if (alliance.People.FindAll(Neighbours.IsActive) is { Count: > 0 } lords)
            Server.Agenda.Add(Now + Server.Chance.Next(15, 60), Answer,
                JsonTree.Create("gid", alliance.Id, "lord", Server.Chance.Pick(lords), "to", player.Id, "text", text));
    }

    /// <summary>
    /// Author and time together identify a message. If one lord has two with the same time, both
    /// go; if none matches, the board stays as it is.
    /// </summary>
    public JsonTree? delGroupMessage(Player player, JsonTree request)
    {
        var alliance = OwnOf(player);
        var author = Alliances.ByKey(request.Id("fidk")).Id;
        var time = request.Number("time");
        alliance.Notes.SetSubJsonTreeList(Board, alliance.Notes.GetSubJsonTreeList(Board)
            .FindAll(message => message.GetString("lord") != author || message.GetInt("time") != time));
        return View(alliance);
    }

    /// <summary>
    /// The total counts the whole list, not the page: with 130 blocked, an offset of 100 and a
    /// limit of 100 give a total of 130 and 30 entries.
    /// </summary>
    public JsonTree? getGroupBlackList(Player player, JsonTree request)
    {
        var blocked = OwnOf(player).Notes.GetStringList(Blocked);
        return JsonTree.Create("total", blocked.Count,
            "list", blocked.Skip(request.Number("offset")).Take(request.Number("limit", 1, Page)).Select(id =>
        {
            var lord = Neighbours.Get(id);
            var seen = Group<ArmyReports>().Describe(lord);
            seen.Merge(JsonTree.Create("lord_sword", lord.State.GetInt64("lord.sword"),
                "kill_num", lord.State.GetInt64("lord.kill_num")));
            return seen;
        }).ToList());
    }

    /// <summary>
    /// Members can't be blocked. The reply has "exits" 1 if the lord was on the list already, which
    /// changes nothing, and 0 if he is new there.
    /// </summary>
    public JsonTree? setGroupBlackList(Player player, JsonTree request)
    {
        var (alliance, lord) = (OwnOf(player), Alliances.ByKey(request.Id("fidk")));
        if (alliance.Has(lord.Id))
            throw new Refusal(Refusal.BadRequest);
        if (IsBlocked(alliance, lord))
            return JsonTree.Create("exits", 1);
        // The latest comes first, so he is on the first page. His application goes as well, before
        // the news of applicants is sent.
        alliance.Notes.SetStringList(Blocked, [lord.Id, .. alliance.Notes.GetStringList(Blocked)]);
        alliance.Applicants.Remove(lord.Id);
        Group<AllianceNews>().TellOfApplicants(alliance);
        return JsonTree.Create("exits", 0);
    }

    public void delGroupBlackList(Player player, JsonTree request)
    {
        var (alliance, lord) = (OwnOf(player), Alliances.ByKey(request.Id("fidk")));
        alliance.Notes.SetStringList(Blocked, alliance.Notes.GetStringList(Blocked).FindAll(id => id != lord.Id));
    }

    internal static bool IsBlocked(Alliance alliance, Player lord) => alliance.Notes.GetStringList(Blocked).Contains(lord.Id);

    /// <summary>How many messages of others a member hasn't read yet.</summary>
    internal static int CountFor(Alliance alliance, Player member)
    {
        // What was written before he joined doesn't count as unread: if he last read at 500 and
        // joined at 800, a message from 700 is left out.
        var read = Math.Max(member.Notes.GetInt64(Read), alliance.Members.GetInt64(member.Id + ".join_time"));
        return alliance.Notes.GetSubJsonTreeList(Board)
            .Count(message => message.GetInt64("time") > read && message.GetString("lord") != member.Id);
    }

    internal void Answer(JsonTree about)
    {
        // The alliance may be gone by the time the job is due; then the answer is dropped.
        if (Alliances.Find(about.GetString("gid")) is not { } known)
            return;
        var alliance = Alliances.Take(known.Id);
        Write(alliance, Neighbours.Get(about.GetString("lord")),
            Group<ChatLife>().Reply(about.GetString("text"), Neighbours.Get(about.GetString("to")), alliance.Notes), Now);
    }

    /// <summary>Some have been here before the player, but nobody before there was an alliance.</summary>
    void Begin(Alliance alliance, Player player)
    {
        // The earliest time of joining among the present members stands for the founding. Min
        // throws if there is nobody.
        var founded = alliance.People.Min(id => alliance.Members.GetInt64(id + ".join_time"));
        var lines = Group<ChatLife>().Lines(Board, Group<Languages>().Of(player)).OrderBy(_ => Server.Chance.Next());
        var lords = Neighbours.Of(alliance.State.GetInt("s_id")).OrderBy(_ => Server.Chance.Next()).Take(FirstMessages);
        // Zip ends with the shorter of the two lists. The times run from Now - 20000 to Now - 5000
        // in steps of 5000, oldest first, because Write appends. An alliance founded 12000 ago
        // gets just the last two.
        foreach (var (i, (lord, line)) in lords.Zip(lines).Index())
        {
            var time = Now - (FirstMessages - i) * 5000;
            if (time > founded)
                Write(alliance, lord, line, time);
        }
    }

    /// <summary>
    /// Keeps the last 59 messages and adds the new one, so the oldest falls out of a full board.
    /// Members are told after it is stored, as CountFor has to include it.
    /// </summary>
    void Write(Alliance alliance, Player lord, string text, long time)
    {
        alliance.Notes.SetSubJsonTreeList(Board,
            [.. alliance.Notes.GetSubJsonTreeList(Board).TakeLast(Most - 1), JsonTree.Create("lord", lord.Id, "time", time, "msg", text)]);
        foreach (var member in Alliances.Present(alliance).Where(member => member != lord))
            member.Tell((MAIL_RED_TYPE.UNION_MESSAGE, CountFor(alliance, member)));
    }

    /// <summary>
    /// Authors are described as they are now, not as they were when they wrote; one without an
    /// alliance gets an empty "gid".
    /// </summary>
    JsonTree View(Alliance alliance) => JsonTree.Create("msg", alliance.Notes.GetSubJsonTreeList(Board).ConvertAll(message =>
    {
        var lord = Neighbours.Get(message.GetString("lord"));
        var shown = Group<ArmyReports>().Describe(lord);
        shown.Merge(JsonTree.Create("time", message["time"], "msg", message["msg"], "gid", Alliances.Of(lord)?.Id ?? "",
            "g_s_name", shown["g_shortname"], "g_name", shown["gname"] ?? ""));
        return shown;
    }));

    /// <summary>The player's own alliance, if he may keep order there.</summary>
    Alliance OwnOf(Player player) => Alliances.TakeOf(player, Rights.Block);
}
