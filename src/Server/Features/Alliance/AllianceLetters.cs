namespace Crownmere.Server;

/// <summary>Mails about who belongs together: officers read who has gone quiet, and a lord alone which alliances would take him.</summary>
public sealed class AllianceLetters(GameServer server) : ActionGroup(server), ILife
{
    /// <summary>So many alliances are shown to a lord alone.</summary>
    const int Offered = 5;

    /// <summary>When an officer may read of quiet members again, and whether a lord alone has had his mail.</summary>
    const string NextRoll = "next_roll", Recommended = "alliances_shown";

    int ILife.Pause(Player player) => Server.Chance.Next(10 * Span.Minute, 20 * Span.Minute);

    void ILife.Act(Player player)
    {
        if (Alliances.Of(player) is { } alliance)
            TellOfQuiet(player, alliance);
        else
            Recommend(player);
    }

    void ILife.CatchUp(Player player, long since) => ((ILife)this).Act(player);

    void TellOfQuiet(Player player, Alliance alliance)
    {
        if (alliance.PostOf(player.Id) < Alliance.Deputy || player.Notes.GetInt64(NextRoll) > Now)
            return;
        var quiet = Alliances.Members(alliance).FindAll(member => Group<Visits>().LastSeen(member) <= Now - Span.Week);
        if (quiet.Count == 0)
            return;
        player.Notes[NextRoll] = Now + Span.Week;
        Mail.Send(player, "members", MailKind.QuietMembers, JsonTree.Create("type", (int)EnumEmailType.UnionEmail,
            "param", quiet.ConvertAll(member => JsonTree.Create("name", member.Name, "sword", member.State.GetInt64("lord.sword"),
                "blv", CityOf(member).Level(City.Castle), "offline", Now - Group<Visits>().LastSeen(member)))));
    }

    /// <summary>From his second day on, once he may join one.</summary>
    void Recommend(Player player)
    {
        if (player.Notes.GetInt(Recommended) == 1 || player.Notes.GetInt64("created") + Span.Day > Now
            || CityOf(player).Level(City.Castle) < Server.Tables["f_funtion_unlock_h5"].GetInt("UNION.build_lv"))
            return;
        var open = Alliances.All.Where(alliance => MembershipActions.WhyNot(alliance, player) is null)
            .OrderByDescending(Alliances.Power).Take(Offered).ToList();
        if (open.Count == 0)
            return;
        player.Notes[Recommended] = 1;
        Mail.Send(player, "alliances", MailKind.OpenAlliances, JsonTree.Create("param", open.ConvertAll(alliance =>
        {
            var card = JsonTree.Create("gid", alliance.Id, "sword", Alliances.Power(alliance), "member", alliance.People.Count);
            foreach (var part in (ReadOnlySpan<string>)["g_s_name", "g_name", "g_img", "lang", "country_code", "maxmember"])
                card[part] = alliance.State[part];
            return card;
        })));
    }
}
