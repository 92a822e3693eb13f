namespace Crownmere.Server;

/// <remarks>Members read in their mail who has built, scouted, attacked or destroyed something on their land.</remarks>
public sealed partial class SiteActions
{
    /// <summary>What is written of, and which kind of mail that is at home and in the ancient realm.</summary>
    static readonly Dictionary<string, (MailKind AtHome, MailKind InRealm)> s_news = new()
    {
        ["built"] = (MailKind.Built, MailKind.AncientBuilt), ["scouted"] = (MailKind.Scouted, MailKind.AncientScouted),
        ["attacked"] = (MailKind.Attacked, MailKind.AncientAttacked), ["destroyed"] = (MailKind.Destroyed, MailKind.AncientDestroyed),
        ["gone"] = (MailKind.Gone, MailKind.AncientGone), ["pulled"] = (MailKind.Destroyed, MailKind.AncientDestroyed),
    };

    /// <summary>Writes to all members of the alliance that has set up a building.</summary>
    /// <param name="who">The lord who has done it, if anybody has.</param>
    void Write(Site site, Kingdom kingdom, (int X, int Y) place, string news, string? who)
    {
        if (Alliances.Find(site.Builder) is not { } alliance)
            return;
        var isInRealm = Kingdoms.Plan(kingdom.Number) == LandPlan.Ancient;
        var param = JsonTree.Create("k", kingdom.Number, "x", place.X, "y", place.Y, "buildId", site.BuildId);
        if (!string.IsNullOrEmpty(who))
        {
            var lord = Group<ArmyReports>().Describe(Neighbours.Get(who));
            foreach (var trait in (ReadOnlySpan<string>)["uidk", "name", "head", "p_head", "headBox", "lordShow"])
                param[trait] = lord[trait];
            param["gSName"] = lord["g_shortname"];
        }
        if (news == "built")
            param["needRes"] = BuildingCosts.Of(site.Row, isInRealm, 0);
        foreach (var member in alliance.People.ConvertAll(Server.Players.Find).FindAll(static member => member?.HasAccount == true))
            Mail.Send(Server.Players.Take(member!), news, isInRealm ? s_news[news].InRealm : s_news[news].AtHome,
                JsonTree.Create("type", (int)EnumEmailType.UnionEmail, "param", param));
    }
}
