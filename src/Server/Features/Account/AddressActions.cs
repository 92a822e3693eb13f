namespace Crownmere.Server;

/// <summary>Links an e-mail address to an account, so that it opens on any device.</summary>
[Answers("ClientAction")]
public sealed class AddressActions(GameServer server) : ActionGroup(server)
{
    const string MailTaken = "mail_taken", Change = "change";
    const int ProofSeconds = 10 * Span.Minute;

    /// <summary>Who has just proved that the old address is his, and until when he may name another one.</summary>
    readonly Dictionary<string, long> m_proved = [];

    /// <summary>Sends a code to a new address.</summary>
    public void sendBindingMail(Player player, JsonTree request)
    {
        Group<Codes>().Send(FreeMail(player, request), player.Id);
        // Who has asked for a code has the time to use it.
        if (m_proved.ContainsKey(player.Id))
            m_proved[player.Id] = Now + ProofSeconds;
    }

    /// <summary>Links the address that the code was sent to, with a password of its own.</summary>
    public JsonTree? setBindingMail(Player player, JsonTree request)
    {
        var (account, mail) = (Group<Accounts>().Of(player), FreeMail(player, request));
        Group<Codes>().Check(mail, player.Id, request.Text("code", 16));
        Group<Accounts>().Keep(account, Accounts.MailPassword, request.Text("pw") is { Length: > 0 } password ? password
            : throw new Refusal(Refusal.BadRequest));
        Server.Turn.Then(() => m_proved.Remove(player.Id));
        var info = JsonTree.Create("mail", mail, "mail_bind", 1, "m_b_time", Now);
        if (account.State.GetSubJsonTree("mailBindInfo") is { } known)
            known.Merge(info);
        else
            account.State["mailBindInfo"] = info.Clone();
        Accounts.Show(account, player);
        return info;
    }

    /// <summary>Sends a code to the old address, before there may be another one.</summary>
    public void sendChangeCode(Player player, JsonTree request) => Group<Codes>().Send(MailOf(player), Change);

    public void checkChangeCode(Player player, JsonTree request)
    {
        Group<Codes>().Check(MailOf(player), Change, request.Text("code", 16));
        m_proved[player.Id] = Now + ProofSeconds;
    }

    string MailOf(Player player) =>
        Group<Accounts>().Of(player).Mail is { Length: > 0 } mail ? mail : throw new Refusal(Accounts.NoSuchMail);

    /// <summary>An address that nobody has yet, from somebody who may name one.</summary>
    string FreeMail(Player player, JsonTree request)
    {
        var mail = Accounts.MailOf(request, "mail");
        if (Group<Accounts>().ByMail(mail) is not null)
            throw new Refusal(MailTaken);
        if (Group<Accounts>().Of(player).Mail != "" && m_proved.GetValueOrDefault(player.Id) < Now)
            throw new Refusal(m_proved.ContainsKey(player.Id) ? "mail_proof_over" : Refusal.BadRequest);
        return mail;
    }
}

/// <summary>Lets those in who have an e-mail address and its password, or a code that was sent there.</summary>
[Answers("ClientAction2")]
public sealed class AddressLogin(GameServer server) : ActionGroup(server)
{
    const string Login = "login";

    public JsonTree? sendMailLogin(JsonTree request)
    {
        Group<Codes>().Send(OwnMail(request, "mail").Mail, Login);
        return null;
    }

    /// <summary>Tries what the player has typed before his game remembers it. From then on the code opens it there.</summary>
    public JsonTree? checkAccounts(JsonTree request)
    {
        var (accounts, code) = (Group<Accounts>(), request.Text("code", 16).Trim());
        if (code == "")
        {
            accounts.Check(OwnMail(request, "fid"), Accounts.MailPassword, request.Text("pw"));
            return null;
        }
        var account = OwnMail(request, "l_mail");
        Group<Codes>().Check(account.Mail, Login, code);
        accounts.Keep(account, Accounts.MailCode, code);
        return null;
    }

    Account OwnMail(JsonTree request, string field) =>
        Group<Accounts>().ByMail(Accounts.MailOf(request, field)) ?? throw new Refusal(Accounts.NoSuchMail);
}

/// <summary>Gives an e-mail address another password, by a code.</summary>
[Answers("SiteAction")]
public sealed class AddressPassword(GameServer server) : ActionGroup(server)
{
    const string Reset = "password";

    public JsonTree? mailPwdForget(JsonTree request)
    {
        Group<Codes>().Send(Find(request).Mail, Reset);
        return null;
    }

    public JsonTree? mailPwdReset(JsonTree request)
    {
        var account = Find(request);
        Group<Codes>().Check(account.Mail, Reset, request.Text("code", 16));
        Group<Accounts>().Keep(account, Accounts.MailPassword, request.Text("mpw") is { Length: > 0 } password ? password
            : throw new Refusal(Refusal.BadRequest));
        return null;
    }

    Account Find(JsonTree request) => Group<Accounts>().ByMail(Accounts.MailOf(request, "mail")) ?? throw new Refusal(Accounts.NoSuchMail);
}
