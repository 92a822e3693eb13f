using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>Somebody whom another firm or a shop has announced, with what his tickets look like.</summary>
public sealed class PartnerUser : Record;

/// <summary>
/// Accounts of other firms and shops. In place of a plain id their applications hand over a ticket: the id, and a secret that this server
/// gave them. So nobody gets in by knowing somebody's id.
/// </summary>
[Answers("UserAction")]
public sealed class TicketActions(GameServer server) : ActionGroup(server)
{
    const int SecretLength = 32, LongestTicket = 128;
    const string Tickets = "tickets";

    /// <summary>The firms whose accounts a city can be linked to.</summary>
    internal static readonly string[] Firms = ["GP", "FB", "HW"];

    readonly Records<PartnerUser> m_users = new(server, "partner_user");

    [Command("<firm> <id>: the ticket with which a player of another firm or shop gets in, such as \"ticket GP aldric\"")]
    public string ticket(string arguments)
    {
        var parts = arguments.Split(' ');
        var name = $"{parts[0]}:{parts[1]}";
        var secret = RandomNumberGenerator.GetHexString(SecretLength, lowercase: true);
        var user = m_users.Find(name) is { } known ? m_users.Take(known) : m_users.Create(name);
        user.Notes.SetStringList(Tickets, [.. user.Notes.GetStringList(Tickets), Mark(secret)]);
        return parts[1] + secret;
    }

    /// <summary>Links the city to an account of another firm, so that this opens it too.</summary>
    public void MbAccountsBinding(Player player, JsonTree request)
    {
        var firm = request.Text("type", 2);
        var name = Holder(firm, request.Text("bind_uid", LongestTicket));
        if (!Firms.Contains(firm) || name == "" || player.State.GetString("binding_data.binding_data." + firm) != "")
            throw new Refusal(Refusal.BadRequest);
        Group<Accounts>().Link(player, firm, name, request.Text("bind_name", 64));
    }

    /// <summary>Takes the account of another firm off the city. Its ticket shows that it is the player's own.</summary>
    public void MbAccountsUnbinding(Player player, JsonTree request)
    {
        var firm = request.Text("type", 2);
        if (!Firms.Contains(firm))
            throw new Refusal(Refusal.BadRequest);
        Group<Accounts>().Unlink(player, firm, Holder(firm, request.Text("bind_uid", LongestTicket)));
    }

    /// <summary>Whether a ticket opens a city.</summary>
    public JsonTree? checkBindingExist(Player player, JsonTree request)
    {
        var ticket = request.Text("fid", LongestTicket);
        return JsonTree.Create("is_exist",
            Firms.Any(firm => Holder(firm, ticket) is { Length: > 0 } name && Group<Accounts>().ByName(name) is not null) ? 1 : 0);
    }

    /// <summary>Whose ticket it is, such as "GP:aldric"; "" when it is none.</summary>
    internal string Holder(string firm, string ticket)
    {
        if (ticket.Length <= SecretLength)
            return "";
        var name = $"{(firm == "hms" ? "HW" : firm)}:{ticket[..^SecretLength]}";
        return m_users.Find(name)?.Notes.GetStringList(Tickets).Contains(Mark(ticket[^SecretLength..])) == true ? name : "";
    }

    /// <summary>Whose ticket it is when nobody says from which firm it comes.</summary>
    internal string Holder(string ticket) => m_users.All.Select(static user => user.Id[..user.Id.IndexOf(':')]).Distinct()
        .Select(firm => Holder(firm, ticket)).FirstOrDefault(static name => name != "", "");

    static string Mark(string secret) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(secret)));
}

/// <summary>Tells a shop's players who they are, since their game knows no more than a token.</summary>
[Answers("userMgr")]
public sealed class ShopUsers(GameServer server) : ActionGroup(server)
{
    public JsonTree? getUserID(JsonTree request)
    {
        var token = request.Text("token", 128);
        return Group<TicketActions>().Holder(request.Text("login_platform_id", 32), token) is { Length: > 0 } name
            ? JsonTree.Create("uid", token, "username", name[(name.IndexOf(':') + 1)..]) : throw new Refusal("tcp_msg_10011");
    }
}
