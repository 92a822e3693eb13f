using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>All accounts, and who may enter them.</summary>
public sealed class Accounts(GameServer server) : ActionGroup(server)
{
    internal const string NoSuchMail = "wold_Email_not_linked", WrongPassword = "pw_uid_error";

    /// <summary>What an account keeps secret: the password of its address, the last code used there, and its phone's password.</summary>
    internal const string MailPassword = "mail_password", MailCode = "mail_code", PhonePassword = "phone_password";

    const string UnknownAccount = "tcp_msg_10011", CodeOver = "codeFlase", AccountDeleted = "del_account"; // sic

    internal const string AccountTaken = "account_taken", LastWay = "account_last_way", TriesOver = "account_tries_over";

    /// <summary>The account of a device: whoever holds the device's id is its player.</summary>
    const string Guest = "GU";

    const string Publisher = "marlo", PublisherShop = "jinzhu";

    /// <summary>What an old save has in place of <see cref="Player.Owner"/>.</summary>
    internal const string OldNames = "accounts";

    const string Names = "names", Bindings = "binding_data";

    /// <summary>So long a deleted account says that it is gone. Then its names are free for a new one.</summary>
    const int Mourning = Span.Day;

    readonly Records<Account> m_records = new(server, "account");

    readonly Guesses m_wrong = new(server.Clock);

    /// <summary>Gives a player's game what it shows of his account.</summary>
    public override void Prepare(Player player)
    {
        // Before one could have several lords, each held the names that let his player in.
        if (player.Notes.GetStringList(OldNames) is { Count: > 0 } names)
        {
            player.Notes.Remove(OldNames);
            Begin(player, names[0], EntryActions.Kingdom);
        }
        if (m_records.Find(player.Notes.GetString(Player.Owner)) is { } account)
            Show(account, player);
    }

    /// <summary>The account of a player, to change. His game learns what has changed by the reply.</summary>
    internal Account Of(Player player) => m_records.Take(player.Notes.GetString(Player.Owner));

    /// <summary>Whether somebody can still enter the game as this lord.</summary>
    internal bool Exists(Player player) =>
        m_records.Find(player.Notes.GetString(Player.Owner)) is not null || player.Notes.ContainsKey(OldNames);

    internal Account? ByMail(string mail) => m_records.All.FirstOrDefault(account => mail != "" && account.Mail == mail);

    /// <summary>Of two who once had the same number written in two ways, each still finds his own.</summary>
    internal Account? ByPhone(string phone) => NameRules.NumberOf(phone) is { Length: > 0 } number
        ? m_records.All.Where(account => NameRules.NumberOf(account.Phone) == number).MaxBy(account => account.Phone == phone) : null;

    /// <summary>The account behind a name such as "GU:device-id".</summary>
    internal Account? ByName(string name)
    {
        var mark = Mark(name);
        if (m_records.All.FirstOrDefault(account => account.Notes.GetStringList(Names).Contains(mark)) is { } known)
            return known;
        return Server.Players.All.FirstOrDefault(player => player.Notes.GetStringList(OldNames).Contains(mark)) is { } old
            ? Of(Server.Players.Take(old)) : null;
    }

    /// <summary>The lord whom a log-in names, if it proves whose he is. An address or a phone never brings a new account.</summary>
    internal Player Admit(JsonTree request)
    {
        var (type, uid, password) = (request.GetString("uid_type"), request.GetString("uid"), request.GetString("pw"));
        var name = type switch
        {
            "MAIL" or "PASSWORD" or "PH" => "",
            Guest or Publisher or PublisherShop => uid == "" ? "" : $"{type}:{uid}",
            // A firm's players may also be guests of their device.
            _ when uid != "" && uid == request.GetString("c_device_id") => $"{Guest}:{uid}",
            // This firm's players type in both parts of their ticket.
            "brisel" => Group<TicketActions>().Holder(type, uid + password),
            _ => Group<TicketActions>().Holder(type, uid),
        };
        var account = type switch
        {
            "MAIL" => Prove(ByMail(MailOf(request, "l_mail")), MailCode, request.GetString("code")) ?? throw new Refusal(CodeOver),
            "PASSWORD" => ByMail(MailOf(request, "uid")) is not { } owner ? throw new Refusal(NoSuchMail)
                : Check(owner, MailPassword, password, name: uid),
            "PH" => Check(ByPhone(uid), PhonePassword, password, name: uid, whyNot: UnknownAccount),
            _ => name == "" ? null : ByName(name),
        };
        // Everybody may learn the publisher's ids, so his own log-in must have come before.
        if (type is Publisher or PublisherShop && !Group<PublisherActions>().HasProved(uid))
            throw new Refusal(UnknownAccount);
        if (account is null)
            return name != "" ? Begin(name) : throw new Refusal(UnknownAccount);
        if (account.End > 0 && account.End <= Now)
            throw new Refusal(AccountDeleted, JsonTree.Create("uid", account.Id, "code", "account_begin_anew"));
        return Enter(m_records.Take(account), request.Number("world"));
    }

    /// <summary>The account that a device's id or the ticket of another firm's player opens.</summary>
    internal Account? ByKey(string key) => key == "" ? null : ByName($"{Guest}:{key}") ?? ByName(Group<TicketActions>().Holder(key));

    /// <summary>The account if the secret is its own; wrong ones are counted.</summary>
    /// <param name="purpose">Where anybody may try, his mistakes mustn't shut out the owner elsewhere.</param>
    /// <param name="name">A device that has forgotten the secret sends this in its place. That is no guess.</param>
    internal Account? Prove(Account? account, string which, string secret, string purpose = "", string name = "")
    {
        if (account?.Notes.GetString(which) is not { Length: > 0 } kept)
            return null;
        var tries = account.Id + which + purpose;
        if (m_wrong.AreOver(tries))
            return null;
        if (Server.Passwords.Fits(secret, kept))
        {
            m_wrong.Forget(tries);
            return account;
        }
        if (secret != "" && secret != name)
            m_wrong.Note(tries);
        return null;
    }

    /// <summary>From now on a publisher's account opens this one too, in his own game and in that of his shop.</summary>
    /// <param name="id">The publisher's id of the player.</param>
    internal void LinkPublisher(Account account, string id)
    {
        string[] names = [$"{Publisher}:{id}", $"{PublisherShop}:{id}"];
        if (account.End > 0 && account.End <= Now)
            throw new Refusal(UnknownAccount);
        if (names.Any(name => ByName(name) is { } other && other.Id != account.Id))
            throw new Refusal(AccountTaken);
        m_records.Take(account).Notes.SetStringList(Names, [.. account.Notes.GetStringList(Names).Union(names.Select(Mark))]);
    }

    /// <summary>From now on a name such as "GP:aldric" opens the player's account too.</summary>
    /// <param name="shown">What the player calls that account.</param>
    internal void Link(Player player, string firm, string name, string shown)
    {
        if (ByName(name) is not null)
            throw new Refusal(AccountTaken);
        var account = Of(player);
        account.Notes.SetStringList(Names, [.. account.Notes.GetStringList(Names), Mark(name)]);
        Attach(account, player, firm, name[(firm.Length + 1)..], shown);
    }

    /// <summary>From now on such a name opens the player's account no longer.</summary>
    internal void Unlink(Player player, string firm, string name)
    {
        var account = Of(player);
        var names = account.Notes.GetStringList(Names);
        if (name == "" || !names.Remove(Mark(name)))
            throw new Refusal(Refusal.BadRequest);
        account.Notes.SetStringList(Names, names);
        Detach(account, player, firm);
    }

    /// <summary>Notes a firm's account or the phone among what is linked.</summary>
    internal static void Attach(Account account, Player player, string way, string id, string shown)
    {
        account.State.SetString($"{Bindings}.{way}", id);
        account.State.SetString($"binding_name.{way}", shown);
        Show(account, player);
    }

    /// <summary>Takes a firm's account or the phone out of what is linked, as long as another way in is left.</summary>
    internal static void Detach(Account account, Player player, string way)
    {
        foreach (var part in (string[])[Bindings, "binding_name"])
            account.State.GetSubJsonTree(part)?.Remove(way);
        if (account.Notes.GetStringList(Names).Count == 0 && account.Mail == "" && account.Phone == "")
            throw new Refusal(LastWay);
        Show(account, player);
    }

    /// <summary>
    /// The account if the secret that its player has typed is its own, and else a refusal. After too many wrong ones he hears that even
    /// the right one has to wait.
    /// </summary>
    internal Account Check(Account? account, string which, string secret, string purpose = "", string name = "",
        string whyNot = WrongPassword) => Prove(account, which, secret, purpose, name)
            ?? throw new Refusal(account is not null && m_wrong.AreOver(account.Id + which + purpose) ? TriesOver : whyNot);

    /// <summary>Whether a device's own guest comes to this account.</summary>
    internal bool IsGuestOf(Account account, string device) => ByName($"{Guest}:{device}")?.Id == account.Id;

    /// <summary>Whether its player finds it again on any device.</summary>
    internal static bool OpensAnywhere(Account account) =>
        account.Mail != "" || account.Phone != "" || account.State.GetTree(Bindings).Count > 0;

    internal void Keep(Account account, string which, string secret)
    {
        var notes = m_records.Take(account).Notes;
        notes.SetString(which, Server.Passwords.Make(secret));
        // Whoever chooses another password shuts out all who came by a code.
        if (which == MailPassword)
            notes.Remove(MailCode);
        m_wrong.Forget(account.Id + which);
    }

    /// <summary>Lets the player's game know at its next log-in what has changed now.</summary>
    internal static void Show(Account account, Player player)
    {
        player.State["mailBindInfo"] = account.State.GetSubJsonTree("mailBindInfo")?.Clone() ?? JsonTree.Create("mail_bind", 0);
        foreach (var part in (string[])[Bindings, "binding_name"])
            player.State.SetSubJsonTree($"{Bindings}.{part}", account.State.GetSubJsonTree(part)?.Clone() ?? new());
        player.State["del_account_time"] = account.End;
    }

    /// <summary>The lords of a player's account as his game lists them, himself first.</summary>
    internal List<JsonTree> Lords(Player player) => m_records.Find(player.Notes.GetString(Player.Owner)) is not { } account ? []
        : [.. account.Kingdoms.Select(k => (K: k, Lord: Server.Players.Find(account.LordIn(k))!))
            .OrderByDescending(one => one.Lord == player)
            .Select(one => JsonTree.Create("back_id", one.K, "front_id", one.K, "bornKid", one.K,
                "curKid", MoveActions.HomeOf(one.Lord), "forbid", 0, "lv", one.Lord.State.GetInt("lord.lv"),
                "svip", one.Lord.State.GetInt("svip_lv"),
                "name", one.Lord.Name, "B1Lv", CityOf(one.Lord).Level(City.Castle), "D", one.Lord.Count("D")))];

    /// <summary>
    /// The youngest kingdom in which a lord's player can begin, or go on with another lord; 0 when none is younger than his own.
    /// </summary>
    internal int YoungerFor(Player player)
    {
        var (account, kingdoms) = (Of(player), Kingdoms);
        return kingdoms.Numbers.Where(IsFor).OrderByDescending(kingdoms.StartOf).FirstOrDefault();

        // Where he has come from, he would only find himself. What has become part of another kingdom isn't young any more.
        bool IsFor(int k) => kingdoms.StartOf(k) > kingdoms.StartOf(player) && account.LordIn(k) != player.Id
            && Server.Tables["kingdom"].GetInt($"{k}.combine") == 0 && (account.LordIn(k) != "" || MayBegin(account, k));
    }

    /// <summary>Deletes an account later, or not at all.</summary>
    internal void End(Player player, long time)
    {
        var account = Of(player);
        account.State["del_account_time"] = time;
        if (time > 0)
            Server.Agenda.Add(time + Mourning, Forget, JsonTree.Create("id", account.Id, "time", time));
        Show(account, player);
    }

    /// <summary>An account is over. The cities of its lords stay where they are, and nobody comes home.</summary>
    internal void Forget(JsonTree about)
    {
        if (m_records.Find(about.GetString("id")) is { } account && account.End == about.GetInt64("time"))
            m_records.Remove(account);
    }

    /// <summary>An e-mail address as it is compared: one letter case, no blanks.</summary>
    internal static string MailOf(JsonTree request, string field)
    {
        const int Longest = 64;
        var mail = request.Text(field, Longest).Trim().ToLowerInvariant();
        return mail.Contains('@') && !mail.Any(char.IsWhiteSpace) ? mail : throw new Refusal("rightEmail");
    }

    /// <summary>How a save names an account. A device's id opens its player's door, so no file holds it.</summary>
    static string Mark(string name) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(name)));

    Player Begin(string name)
    {
        var lord = Found(EntryActions.Kingdom);
        Begin(lord, Mark(name), EntryActions.Kingdom);
        if (name.Split(':', 2) is [var firm, var id] && TicketActions.Firms.Contains(firm))
            Attach(Of(lord), lord, firm, id, id);
        return lord;
    }

    void Begin(Player lord, string name, int k)
    {
        var account = m_records.Create(lord.Id);
        account.Notes.SetStringList(Names, [name]);
        (account.LastKingdom, lord.Notes[Player.Owner]) = (k, account.Id);
        account.Add(k, lord);
    }

    /// <param name="account">To change.</param>
    /// <param name="k">Where to play; 0 for where he played last. He begins anew in a kingdom that doesn't know him.</param>
    Player Enter(Account account, int k)
    {
        if (k > 0)
            account.LastKingdom = k;
        if (Server.Players.Find(account.LordIn(account.LastKingdom)) is { } lord)
            return lord;
        if (!MayBegin(account, k))
            throw new Refusal(Refusal.BadRequest);
        lord = Found(k);
        lord.Notes[Player.Owner] = account.Id;
        account.Add(k, lord);
        return lord;
    }

    bool MayBegin(Account account, int k) => Kingdoms.TakesNewcomers(k)
        && MoveRules.MayFound(Server.Tables, Server.Tables["kingdom"].GetSubJsonTree($"{k}"),
            account.Kingdoms.Max(other => Server.Players.Find(account.LordIn(other))!.State.GetInt("svip_lv")));

    Player Found(int k)
    {
        var player = Server.Players.Create();
        player.Notes.SetInt(Castles.Born, k);
        player.State.SetString("client_data.task", Server.Tables["new_player"].GetString("guide"));
        if (!Server.Options.Veterans)
            return player;
        // Events only know lords whom somebody plays.
        player.Notes[Player.Owner] = player.Id;
        foreach (var group in Server.Actions.Groups)
            group.Prepare(player);
        foreach (var group in Server.Actions.Groups)
            group.MakeVeteran(player);
        return player;
    }
}
