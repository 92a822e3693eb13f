/*
 * Tries the ways into an account: device, address with password or code, phone, firm and
 * publisher. Link gives the logged-in player the address in Mail, Code reads the code that was
 * sent last from the console, and Enter asks the web page and returns its message, "ok" or the
 * reason for a refusal. Limits on time are tested by moving the server's clock with the skip
 * command. The order of steps matters, since wrong tries, codes and proofs of ownership leave
 * traces that later steps rely on.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>Who gets into an account, and who doesn't.</summary>
public sealed class AccountTests : ServerTest
{
    const string Mail = "aldric@crownmere.example";

    [Fact]
    public async Task Only_its_password_opens_an_address_and_not_for_ever_by_guessing()
    {
        await Link("right");
        var owner = Player.Id;
        // The address was linked in small letters, so this also shows that case doesn't count.
        Assert.Equal("ok", await Enter("uid_type=PASSWORD&uid=Aldric@Crownmere.example&pw=right"));
        Assert.Equal("wold_Email_not_linked", await Enter("uid_type=PASSWORD&uid=other@crownmere.example&pw=right"));
        Assert.Equal("codeFlase", await Enter($"uid_type=MAIL&l_mail={Mail}&code="));
        // Knowing a player's id must not be enough to pass as somebody who comes from a firm.
        Assert.Equal("tcp_msg_10011", await Enter($"uid_type=FB&uid={owner}&pw={owner}"));
        // A device without a store of passwords knows only the address at each start.
        for (var i = 0; i < 10; i++)
            Assert.Equal("pw_uid_error", await Enter($"uid_type=PASSWORD&uid={Mail}&pw={Mail}"));
        // The ten tries above, with the address as password, haven't used up the allowance, or the
        // right password would be refused here.
        Assert.Equal("ok", await Enter($"uid_type=PASSWORD&uid={Mail}&pw=right"));
        // Wrong passwords do count: the first nine are merely wrong, and the tenth closes the
        // address.
        for (var i = 1; i <= 10; i++)
            Assert.Equal(i < 10 ? "pw_uid_error" : "account_tries_over", await Enter($"uid_type=PASSWORD&uid={Mail}&pw=wrong{i}"));
        // While the address is closed even the right password is refused, and with the same
        // message. After 601 seconds it opens again.
        Assert.Equal("account_tries_over", await Enter($"uid_type=PASSWORD&uid={Mail}&pw=right"));
        Server.Console.Run("skip 601");
        Assert.Equal("ok", await Enter($"uid_type=PASSWORD&uid={Mail}&pw=right"));

        await Server.Stop();
        // The password may appear as plain text neither in the saves nor in the log.
        Assert.DoesNotContain("right", string.Concat(Directory.GetFiles(SaveFolder).Select(File.ReadAllText)) + string.Concat(Log));
    }

    /// <summary>
    /// Four wrong tries still leave room for the right code, the fifth uses it up, and at 600
    /// seconds it has expired even if nobody guessed.
    /// </summary>
    [Theory]
    [InlineData(0, 0, "ok")]
    [InlineData(4, 0, "ok")]
    [InlineData(5, 0, "phone_code_over")]
    [InlineData(0, 600, "phone_code_over")]
    public async Task A_code_allows_few_tries_and_little_time(int wrongTries, int seconds, string answer)
    {
        await Link("old");
        await Do("ClientAction2.sendMailLogin", "mail", Mail);
        // Kept now, because Code gives only the latest code and the reset below sends another.
        var login = Code();
        await Do("ClientAction2.checkAccounts", "l_mail", Mail, "code", login);
        await Do("SiteAction.mailPwdForget", "mail", Mail);
        // The refused second request sends nothing new, so the code read next is still the one
        // from the first.
        Assert.Equal("code_too_soon", (await Ask("SiteAction.mailPwdForget", "mail", Mail)).GetString("msg"));
        var code = Code();
        for (var i = 0; i < wrongTries; i++)
            await Ask("SiteAction.mailPwdReset", "mail", Mail, "mpw", "new", "code", "x");
        Server.Console.Run($"skip {seconds}");
        Assert.Equal(answer, (await Ask("SiteAction.mailPwdReset", "mail", Mail, "mpw", "new", "code", code)).GetString("msg"));
        // The new password must open the account only if the reset went through; otherwise nothing
        // has changed.
        Assert.Equal(answer == "ok" ? "ok" : "pw_uid_error", await Enter($"uid_type=PASSWORD&uid={Mail}&pw=new"));
        // Another password shuts out whoever came by a code.
        Assert.Equal(answer == "ok" ? "codeFlase" : "ok", await Enter($"uid_type=MAIL&l_mail={Mail}&code={login}"));
    }

    [Fact]
    public async Task An_address_belongs_to_one_account_and_changes_only_when_the_old_one_agrees()
    {
        await Link("pw");
        // With change set to 1 the old address has to agree first, so this is refused before any
        // code is checked.
        Assert.Equal(Refusal.BadRequest,
            (await Ask("ClientAction.sendBindingMail", "mail", "new@crownmere.example", "change", 1)).GetString("msg"));
        await Do("ClientAction.sendChangeCode");
        await Do("ClientAction.checkChangeCode", "code", Code());
        // From the proof of the old address to the last step 590 + 300 = 890 seconds pass, but
        // only 300 since the new address was sent its code.
        Server.Console.Run("skip 590");
        await Do("ClientAction.sendBindingMail", "mail", "new@crownmere.example", "change", 1);
        Server.Console.Run("skip 300");
        // The action is fetched as a delegate so that it can run inside a turn that fails
        // afterwards, which a request from outside couldn't bring about.
        var (link, wish) = ((PlayerAction)Server.Actions.Action("ClientAction.setBindingMail")!,
            JsonTree.Create("mail", "new@crownmere.example", "change", 1, "code", Code(), "pw", "pw"));
        // The link itself succeeds and then the store fails, so the turn has to undo everything,
        // the used code and the proof included. The same code works below only because of that.
        Assert.Throws<StoreException>(() => Server.InTurn(() =>
        {
            link(Server.Players.Take(Player), wish);
            throw new StoreException("full");
        }));
        // He has made room, and needn't prove again whose the old address is.
        await Do("ClientAction.setBindingMail", "mail", "new@crownmere.example", "change", 1, "code", Code(), "pw", "pw");
        Assert.Equal("wold_Email_not_linked", await Enter($"uid_type=PASSWORD&uid={Mail}&pw=pw"));

        // A second account can't take the address, now that the first one holds it.
        await LogIn("device-2");
        Assert.Equal("mail_taken",
            (await Ask("ClientAction.sendBindingMail", "mail", "new@crownmere.example", "change", 0)).GetString("msg"));
    }

    [Fact]
    public async Task Only_its_player_brings_a_lord_to_the_publisher()
    {
        await Link("right");
        // Relies on the lord who has just logged in being the last of those with an account.
        var lord = Server.Players.WithAccount.Last();
        Assert.Equal("publisher_no_lord", (await Bring("thief", "")).GetString("msg"));
        Assert.Equal("account_binding_tips14",
            (await Ask("marloUserMgr/bindMarloAccount", "userID", lord.Id, "username", "thief", "password", "x")).GetString("msg"));
        // These wrong proofs close the way through the publisher, but not the login by address.
        for (var i = 0; i < 10; i++)
            await Bring("thief", $"wrong{i}");
        // Whoever guesses is stopped, but the owner still gets in with his address.
        Assert.Equal("account_tries_over", (await Bring("owner", "right")).GetString("msg"));
        Assert.Equal("ok", await Enter($"uid_type=PASSWORD&uid={Mail}&pw=right"));
        Server.Console.Run("skip 601");
        var account = await Bring("owner", "right");
        // The id in the answer is what logs the lord in from now on.
        Assert.Equal("ok", await Enter($"uid_type=marlo&uid={account.GetString("info.userID")}"));

        // The same account can't have another city too.
        await LogIn("device-2");
        Assert.Equal("account_taken",
            (await Ask("marloUserMgr/bindMarloAccount", "userID", "device-2", "username", "owner", "password", "owner")).GetString("msg"));
        Assert.DoesNotContain("right", string.Concat(Log));

        // The name serves as the publisher's password too; proof is the password of the address
        // that is linked to the city.
        Task<JsonTree> Bring(string name, string proof) => Ask("marloUserMgr/checkBindMarloAccount", "id", lord.Id, "name", lord.Name,
            "level", "1", "exp", "Max", "username", name, "password", name, "pw", proof);
    }

    [Fact]
    public async Task Whoever_asks_again_before_he_is_logged_in_hears_the_same_and_nobody_else_does()
    {
        // Both attempts carry the same request_id, and only act_unique_version differs, so the
        // second must be answered like the first and not with a name already taken. Another
        // password under the same id is no repetition and is refused.
        var answer = await Register("right", attempt: 1);
        Assert.Equal("ok", answer.GetString("msg"));
        Assert.Equal($"{answer}", $"{await Register("right", attempt: 2)}");
        Assert.Equal("publisher_name_taken", (await Register("guess", attempt: 1)).GetString("msg"));

        Task<JsonTree> Register(string password, int attempt) => Ask("marloUserMgr/register", "username", "aldric", "password", password,
            "request_id", "c-1-1", "act_unique_version", attempt);
    }

    [Fact]
    public async Task A_phone_belongs_to_one_account_and_the_last_way_in_stays()
    {
        await LogIn();
        // The number is written differently in the two calls, but both come down to the digits
        // 15550123.
        await Do("UserAction.sendPhoneCode", "phone", "+1 (555) 0123");
        await Do("UserAction.bindPhone", "phone", "1555-0123", "code", Code());
        Assert.Equal("wold_Re_enter", await BindPhone("one", "other"));
        // Neither dashes alone nor letters make a number, as no digits are left.
        Assert.Equal(Refusal.BadRequest, await BindPhone("one", "one", "-------"));
        Assert.Equal(Refusal.BadRequest, await BindPhone("one", "one", "telephone"));
        Assert.Equal("ok", await BindPhone("one", "one"));
        await LogIn("device-2");
        Assert.Equal("account_taken", await BindPhone("two", "two"));
        // The second account was refused this number, so its password doesn't open it, while the
        // first one's does, however the digits are spaced.
        Assert.Equal("tcp_msg_10011", await Enter("uid_type=PH&uid=555-0123&pw=two"));
        Assert.Equal("ok", await Enter("uid_type=PH&uid=555 01 23&pw=one"));

        // Somebody who came by way of a firm has no device of his own to come back with.
        var ticket = Server.Console.Run("ticket GP aldric");
        // This is bound to the account of device-2. It has no GP ticket, so the attempt to unbind
        // one is a bad request.
        await Do("UserAction.MbAccountsBinding", "bind_uid", Server.Console.Run("ticket FB godwin"), "type", "FB", "bind_name", "Godwin");
        Assert.Equal(Refusal.BadRequest, await Unbind(ticket));
        await LogIn(ticket, "GP");
        // The ticket is his only way in until a phone is bound; after that the same request
        // succeeds.
        Assert.Equal("account_last_way", await Unbind(ticket));
        await BindPhone("two", "two", "555-0124");
        Assert.Equal("ok", await Unbind(ticket));

        async Task<string> BindPhone(string password, string again, string phone = "555-0123") =>
            (await Ask("UserAction.phoneAccountsBinding", "phone", phone, "pw", password, "confirm_pw", again)).GetString("msg");
        async Task<string> Unbind(string uid) =>
            (await Ask("UserAction.MbAccountsUnbinding", "bind_uid", uid, "type", "GP")).GetString("msg");
    }

    [Fact]
    public async Task A_city_of_older_saves_finds_its_player()
    {
        var id = "";
        // Accounts are noted as the SHA-256 of kind and id in small hex letters, GU being the kind
        // that devices log in with.
        var mark = Convert.ToHexStringLower(System.Security.Cryptography.SHA256.HashData("GU:device-old"u8));
        Server.InTurn(() =>
        {
            var old = Server.Players.Take(Server.Players.Create());
            old.Notes.SetStringList("accounts", [mark]);
            id = old.Id;
        });
        // The restart makes the server find the account again from what it has saved.
        await Server.Stop();
        await StartServer();
        await LogIn("device-old");
        Assert.Equal(id, (await Do("IndexAction.run", "lord", 1001)).GetString("id"));
    }

    [Fact]
    public async Task Whoever_begins_in_another_realm_founds_his_alliance_there_and_is_compared_with_its_lords()
    {
        await LogIn();
        // The world is chosen on the page before the second login, which then leads to the lord
        // there.
        Assert.Equal("ok", await Enter("uid_type=GU&uid=device-1&world=3"));
        await LogIn();
        var lord = Server.Players.WithAccount.Last();
        // Founding an alliance costs money, so he is given some first.
        Server.InTurn(() => Server.Players.Take(lord).State.SetInt64("user_info.money", 5000));
        await Do("GroupAction.create", "name", "Far Lanterns", "shortName", "FLN", "img", "BAN1", "lang", "en");
        var alliances = (await Do("RankingAction.rankView", "type", "4", "page", 1, "page_num", 50)).GetSubJsonTreeList("rank_list");
        Assert.Contains(alliances, static row => row.GetString("gName") == "Far Lanterns");
    }

    async Task Link(string password)
    {
        await LogIn();
        await Do("ClientAction.sendBindingMail", "mail", Mail, "change", 0);
        await Do("ClientAction.setBindingMail", "mail", Mail, "change", 0, "code", Code(), "pw", password);
    }

    /// <summary>
    /// Takes what follows the last ": " in the output of the codes command.
    /// </summary>
    string Code() => Server.Console.Run("codes").Split(": ")[^1];

    /// <summary>
    /// The text goes into the query as it stands, so a caller has to escape whatever needs it.
    /// </summary>
    async Task<string> Enter(string who)
    {
        using var http = new HttpClient();
        return JsonTree.Parse(await http.GetStringAsync($"{Server.Url}index.php?method=IndexAction.index&{who}"))!.GetString("msg");
    }
}
