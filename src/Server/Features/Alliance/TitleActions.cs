/*
 * Lets an alliance leader give titles to deputies and take them back, and turns a held title into
 * buffs. The holder's member entry names his title, while the alliance's notes keep the time until
 * which that title stays locked. Requests that change a title go through Read, which admits only
 * the leader. Both ways of giving, by request or through GiveFree, check post and lock themselves
 * and end in Give, which writes the entry and the lock together.
 */
namespace Crownmere.Server;

/// <summary>The titles that a leader gives to his deputies. Each brings its holder bonuses, and can't change hands again at once.</summary>
[Answers("GroupAction")]
public sealed class TitleActions(GameServer server) : ActionGroup(server)
{
    const int Lock = Span.Day, Given = 6;

    const string Title = ".title";

    AllianceNews News => Group<AllianceNews>();

    public override void AddBuffs(Player player, JsonTree buffs)
    {
        if (Alliances.Of(player)?.Members.GetString(player.Id + Title) is not { Length: > 0 } title)
            return;
        foreach (var entry in (Server.Tables["union_title"].GetSubJsonTree(title) ?? []).Values.OfType<JsonTree>())
            foreach (var effect in entry.GetSubJsonTree("effect_show")!.Keys)
            {
                // Effects add up under one key made of target and effect: two entries that give 5
                // and 10 to the same pair make 15, on top of what the key already held.
                var key = $"{entry.GetString("target_f")}_{effect}";
                buffs[key] = buffs.GetDouble(key) + entry.GetDouble("effect_show." + effect);
            }
    }

    public JsonTree? groupTitleView(Player player, JsonTree request)
    {
        var alliance = Alliances.Of(player) ?? throw new Refusal(Refusal.BadRequest);
        var titles = new JsonTree();
        foreach (var title in Server.Tables["union_title"].GetKeys())
        {
            // A vacant title is still listed, with empty key and name, so that its lock time can
            // be seen.
            var holder = HolderOf(alliance, title) is { } id ? Neighbours.Get(id) : null;
            titles[title] = JsonTree.Create("uidk", holder?.Key ?? "", "name", holder?.Name ?? "",
                "e_t", alliance.Notes.GetInt64("title_locks." + title));
        }
        return JsonTree.Create("title_list", titles);
    }

    public void setGroupTitle(Player player, JsonTree request)
    {
        var (alliance, member, title) = Read(player, request);
        if (alliance.PostOf(member.Id) != Alliance.Deputy)
            throw new Refusal("alliance_title_post");
        // Only the wanted title must be free. A deputy who already has another one loses it, as
        // his entry holds a single title.
        if (!IsFree(alliance, title))
            throw new Refusal("nominate_tips2");
        Give(alliance, player, member, title);
    }

    public void cleanGroupTitle(Player player, JsonTree request)
    {
        var (alliance, member, title) = Read(player, request);
        if (HolderOf(alliance, title) != member.Id)
            throw new Refusal(Refusal.BadRequest);
        // The lock is left alone: a title given at noon and taken at six can't be given again
        // before noon of the next day.
        alliance.Members.GetSubJsonTree(member.Id)!.Remove("title");
        News.Renew(Server.Players.Take(member));
        News.Push(alliance, MemberNews.Changed, member);
        Mail.Send(member, "court_title_taken", null, player.Name, MailWord.Key(Server.Tables["union_title"].GetString(title + ".1.key")));
    }

    /// <summary>Gives a deputy without a title one that is free.</summary>
    internal void GiveFree(Alliance alliance, Player leader, Player member)
    {
        // Takes the first free title in the table's order; if all are held or locked, nothing
        // happens and nobody is refused.
        if (alliance.PostOf(member.Id) == Alliance.Deputy && Alliances.TitleOf(member) == 0
            && Server.Tables["union_title"].GetKeys().Find(title => IsFree(alliance, title)) is { } free)
            Give(alliance, leader, member, free);
    }

    void Give(Alliance alliance, Player leader, Player member, string title)
    {
        // Checks nothing itself, so a caller must first make sure of the post and of IsFree, or
        // two members could hold one title.
        alliance.Members.SetString(member.Id + Title, title);
        alliance.Notes.SetInt64("title_locks." + title, Now + Lock);
        News.Log(alliance, Given, leader, member, JsonTree.Create("title_id", title));
        News.Renew(Server.Players.Take(member));
        News.Push(alliance, MemberNews.Changed, member);
        Mail.Send(member, "alliance_title", MailKind.AllianceTitle,
            JsonTree.Create("type", (int)EnumEmailType.UnionEmail), leader.Name, alliance.State.GetString("g_name"), title);
    }

    bool IsFree(Alliance alliance, string title) =>
        HolderOf(alliance, title) is null && alliance.Notes.GetInt64("title_locks." + title) <= Now;

    (Alliance Alliance, Player Member, string Title) Read(Player player, JsonTree request)
    {
        // The member is looked up only once the post of the one who asks is known to be leader.
        var (alliance, title) = (Alliances.TakeOf(player), request.Id("title_id"));
        Server.Tables.Row("union_title", title);
        return alliance.PostOf(player.Id) == Alliance.Leader ? (alliance, Alliances.ByKey(request.Id("fuidk")), title)
            : throw new Refusal("msg_code_208");
    }

    internal static string? HolderOf(Alliance alliance, string title) =>
        alliance.Members.GetKeys().Find(id => alliance.Members.GetString(id + Title) == title);
}
