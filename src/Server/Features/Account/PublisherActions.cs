using System.Security.Cryptography;

namespace Crownmere.Server;

/// <summary>Somebody who has an account with the publisher, under the name that he logs in with.</summary>
public sealed class PublisherUser : Record;

/// <summary>The publisher's own accounts, which open his games by a name and a password.</summary>
[Answers("marloUserMgr")]
public sealed class PublisherActions(GameServer server) : ActionGroup(server)
{
    const string NameTaken = "publisher_name_taken", BadName = "s_username_format_error", NoLord = "publisher_no_lord";
    const int LongestName = 64, IdLength = 32;

    readonly Records<PublisherUser> m_users = new(server, "publisher_user");

    /// <summary>Who has proved himself since the server started. Knowing somebody's id opens nothing.</summary>
    readonly HashSet<string> m_proved = [];

    readonly Guesses m_wrong = new(server.Clock);

    /// <summary>Makes an account. A guest gets a name and a password, and may choose his own later.</summary>
    public JsonTree? register(JsonTree request)
    {
        if (request.GetString("login_mode") == "guest")
        {
            var (name, password) = ("guest_" + Secret()[..12], Server.Passwords.Invented);
            var info = Open(Create(name, password, Secret()));
            info.Merge(JsonTree.Create("username", name, "password", password));
            return info;
        }
        // A guest who names himself stays who he is.
        var id = request.GetString("guest_username") == "" ? Secret()
            : Find(request.GetString("guest_username"), request.GetString("guest_password")).Notes.GetString("id");
        var chosen = request.Text("password");
        return chosen == "" ? throw new Refusal(Refusal.BadRequest) : Open(Create(NameOf(request), chosen, id));
    }

    public JsonTree? login(JsonTree request) => Open(Find(NameOf(request), request.Text("password")));

    public JsonTree? changePassword(JsonTree request)
    {
        var user = Find(NameOf(request), request.Text("password"));
        var password = request.Text("new_password");
        m_users.Take(user).Notes["password"] = password != "" ? Server.Passwords.Make(password) : throw new Refusal(Refusal.BadRequest);
        return null;
    }

    /// <summary>
    /// Opens a lord's city with a publisher's account. All can read his name, number and level, so the password of his address must show
    /// that he is the player's.
    /// </summary>
    public JsonTree? checkBindMarloAccount(JsonTree request)
    {
        var lord = Server.Players.Find(request.Text("id", IdLength));
        var isMeant = lord is { HasAccount: true } && lord.Name == request.Text("name").Trim()
            && Read("level") <= lord.State.GetInt("lord.lv") && Read("exp") <= lord.State.GetInt64("lord.exp");
        var account = isMeant
            ? Group<Accounts>().Check(Group<Accounts>().Of(lord!), Accounts.MailPassword, request.Text("pw"), "publisher", whyNot: NoLord)
            : null;
        return Bind(account, request, NoLord);

        // He copies what his lord's page shows: "1,200", or "Max" after the last level.
        long Read(string field) =>
            long.TryParse(string.Concat(request.Text(field, 32).Where(char.IsAsciiDigit)), out var number) ? number : 0;
    }

    /// <summary>Binds a publisher's account to the city that a device's id or a firm's ticket opens. Nobody else has those.</summary>
    public JsonTree? bindMarloAccount(JsonTree request) =>
        Bind(Group<Accounts>().ByKey(request.Text("userID", 128)), request, "account_binding_tips14");

    internal bool HasProved(string id) => m_proved.Contains(id);

    PublisherUser Create(string name, string password, string id)
    {
        if (m_users.Find(name) is not null)
            throw new Refusal(NameTaken);
        var user = m_users.Create(name);
        user.Notes["id"] = id;
        user.Notes["password"] = Server.Passwords.Make(password);
        return user;
    }

    PublisherUser Find(string name, string password)
    {
        if (m_users.Find(name) is not { } user)
            throw new Refusal(Accounts.WrongPassword);
        if (m_wrong.AreOver(name))
            throw new Refusal(Accounts.TriesOver);
        if (Server.Passwords.Fits(password, user.Notes.GetString("password")))
        {
            m_wrong.Forget(name);
            return user;
        }
        m_wrong.Note(name);
        throw new Refusal(Accounts.WrongPassword);
    }

    /// <summary>Lets a new account of the publisher, or one whose password the player knows, open a city too.</summary>
    JsonTree Bind(Account? account, JsonTree request, string whyNot)
    {
        if (account is null)
            throw new Refusal(whyNot);
        var (name, password) = (NameOf(request), request.Text("password"));
        var user = m_users.Find(name) is not null ? Find(name, password)
            : password != "" ? Create(name, password, Secret()) : throw new Refusal(Refusal.BadRequest);
        Group<Accounts>().LinkPublisher(account, user.Notes.GetString("id"));
        return Open(user);
    }

    JsonTree Open(PublisherUser user)
    {
        m_proved.Add(user.Notes.GetString("id"));
        return JsonTree.Create("userID", user.Notes["id"], "token", Secret());
    }

    static string NameOf(JsonTree request) => request.Text("username", LongestName).ToLowerInvariant() is { Length: > 0 } name
        && name.All(static letter => char.IsAsciiLetterOrDigit(letter) || letter is '@' or '.' or '_') ? name : throw new Refusal(BadName);

    static string Secret() => RandomNumberGenerator.GetHexString(IdLength, lowercase: true);
}
