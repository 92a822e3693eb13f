/*
 * Keeps gift codes as records, each with its gift and the accounts that have redeemed it. Codes
 * come from the operator's command and from a first subscription; both are stored by Make and
 * redeemed through activateSerialNumber. View works out an account's state from its address, its
 * subscribed mark and the redeemed list of its first code, and setSubscribe goes on only from two
 * of those states.
 */
using System.Security.Cryptography;

namespace Crownmere.Server;

/// <summary>What a gift code brings, and who has redeemed it.</summary>
public sealed class GiftCode : Record;

/// <summary>Codes for gifts. The operator gives them out, and whoever subscribes to letters finds one in the first.</summary>
[Answers("FeedAction")]
public sealed class GiftCodes(GameServer server) : ActionGroup(server)
{
    /// <summary>
    /// Codes are upper case because typed ones are turned to upper case before the search. I, O, 0
    /// and 1 are left out, as they are easily confused.
    /// </summary>
    const string Letters = "ABCDEFGHJKLMNPQRSTUVWXYZ23456789", Gift = "gift", Redeemed = "redeemed";
    const string Subscribed = "subscribed", First = "first_letter";
    const int Length = 10, NoAddress = 0, Done = 1, Possible = 2, Unread = 3;

    readonly Records<GiftCode> m_codes = new(server, "gift_code");

    /// <summary>Gives what a code brings, once to each account.</summary>
    public JsonTree? activateSerialNumber(Player player, JsonTree request)
    {
        var text = request.Text("code").Trim().ToUpperInvariant();
        var owner = player.Notes.GetString(Player.Owner);
        var code = m_codes.Find(text) is { } known ? m_codes.Take(known) : throw new Refusal("gift_code_wrong");
        var accounts = code.Notes.GetStringList(Redeemed);
        if (accounts.Contains(owner))
            throw new Refusal("gift_code_used");
        // The list holds owners and not players, so a second player of the same owner is refused
        // while other accounts can still use the code. View looks for the account's id in this
        // list, so both must stay the same kind of id.
        code.Notes.SetStringList(Redeemed, [.. accounts, owner]);
        return JsonTree.Create("syncItem", player.Receive(code.Notes.GetSubJsonTree(Gift)));
    }

    /// <summary>Whether the player may have letters by e-mail, which takes an address.</summary>
    public JsonTree? subscribeView(Player player, JsonTree request) => View(Group<Accounts>().Of(player));

    /// <summary>Subscribes. The first letter comes again for whoever has lost it with his gift.</summary>
    public JsonTree? setSubscribe(Player player, JsonTree request)
    {
        var account = Group<Accounts>().Of(player);
        var state = View(account).GetInt("subscribe");
        if (state is not (Possible or Unread))
            throw new Refusal(Refusal.BadRequest);
        // Only the first subscription makes a code. In the state Unread the stored one is sent
        // again, so asking repeatedly never brings a second gift.
        if (state == Possible)
        {
            account.Notes.SetInt(Subscribed, 1);
            account.Notes[First] = RandomNumberGenerator.GetString(Letters, Length);
            Make(account.Notes.GetString(First), Server.Tables.Row("mail_reward", "2"));
        }
        // Both values are read now, so the delivery handed to Turn.Then does not depend on what
        // the account holds by then.
        var (mail, code) = (account.Mail, account.Notes.GetString(First));
        Server.Turn.Then(() => Server.Options.Deliver(mail, code));
        return View(account);
    }

    [Command("<code> <item> [count]: makes a gift code; alone it tells those that nobody has redeemed")]
    public string giftcode(string arguments)
    {
        if (arguments == "")
            return string.Join('\n',
                m_codes.All.Where(static code => code.Notes.GetStringList(Redeemed).Count == 0).Select(static code => code.Id));
        if (arguments.Split(' ') is not [var code, var item, .. var more] || !Server.Tables["item"].ContainsKey(item))
            return "A code, and an item that there is";
        if (m_codes.Find(code.ToUpperInvariant()) is not null)
            return "There is such a code";
        // The third word is the count, and without it the gift is one: "abc 200 5" stores code ABC
        // with five of item 200.
        Make(code.ToUpperInvariant(), JsonTree.Create(item, more is [var count, ..] ? long.Parse(count) : 1));
        return "";
    }

    /// <summary>
    /// A missing address comes before all else, even for an account that has subscribed. Unread
    /// needs a code that exists and lacks this account; if the record is gone, the comparison with
    /// false fails and the state is Done.
    /// </summary>
    JsonTree View(Account account) => JsonTree.Create("subscribe", account.Mail == "" ? NoAddress
        : account.Notes.GetInt(Subscribed) != 1 ? Possible
        : m_codes.Find(account.Notes.GetString(First))?.Notes.GetStringList(Redeemed).Contains(account.Id) == false ? Unread : Done);

    /// <summary>
    /// The gift is cloned because it can be a row of a shared table, which the record must not hold
    /// as its own.
    /// </summary>
    void Make(string code, JsonTree gift) => m_codes.Create(code).Notes[Gift] = gift.Clone();
}
