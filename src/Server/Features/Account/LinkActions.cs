namespace Crownmere.Server;

/// <summary>What a player sees and settles about his own account.</summary>
[Answers("UserAction")]
public sealed class LinkActions(GameServer server) : ActionGroup(server)
{
    /// <summary>So long a player may think his farewell over.</summary>
    const int DaysToThink = 7;

    /// <summary>What is linked to the account.</summary>
    public JsonTree? MbAccountsBindingView(Player player, JsonTree request) => player.State.GetSubJsonTree("binding_data");

    /// <summary>Deletes the account in a few days, unless its player changes his mind.</summary>
    public void delUser(Player player, JsonTree request)
    {
        if (request.Ids("type") is not { Count: > 0 } reasons || !reasons.TrueForAll(Server.Tables["delete_account"].ContainsKey))
            throw new Refusal(Refusal.BadRequest);
        if (player.State.GetInt64("del_account_time") == 0)
            Group<Accounts>().End(player, Now + DaysToThink * Span.Day);
    }

    public void undeleteUser(Player player, JsonTree request) => Group<Accounts>().End(player, 0);

    /// <summary>Gives the account a phone number and a password, which open it anywhere.</summary>
    public void phoneAccountsBinding(Player player, JsonTree request)
    {
        var (phone, password) = (request.Text("phone", 32), request.Text("pw"));
        if (!NameRules.IsNumber(phone) || password == "" || Group<Accounts>().Of(player).Phone != "")
            throw new Refusal(Refusal.BadRequest);
        if (password != request.Text("confirm_pw"))
            throw new Refusal("wold_Re_enter");
        if (Group<Accounts>().ByPhone(phone) is not null)
            throw new Refusal(Accounts.AccountTaken);
        LinkPhone(player, phone, password);
    }

    /// <summary>Takes the phone off the account. From then on it opens in other ways only.</summary>
    public JsonTree? phoneAccountsUnbinding(Player player, JsonTree request)
    {
        var account = Group<Accounts>().Of(player);
        Group<Accounts>().Check(account, Accounts.PhonePassword, request.Text("pw"));
        var isGuest = Group<Accounts>().IsGuestOf(account, Server.Sessions.ByToken(request.GetString("access_token"))?.Device ?? "");
        Accounts.Detach(account, player, "PH");
        // He may no longer have the device on which he began.
        if (request.Number("by_phone") == 1 && !isGuest && !Accounts.OpensAnywhere(account))
            throw new Refusal(Accounts.LastWay);
        return JsonTree.Create("is_guest", isGuest ? 1 : 0);
    }

    /// <summary>Tries a phone and its password before the game changes over to that account.</summary>
    public void checkPhonePassword(Player player, JsonTree request) =>
        Group<Accounts>().Check(Group<Accounts>().ByPhone(request.Text("phone", 32)), Accounts.PhonePassword, request.Text("pw"));

    [Command("<number> <password>: gives everyone who is here a phone account, as the publisher's page does")]
    public void phone(string arguments)
    {
        var parts = arguments.Split(' ');
        foreach (var player in Server.Players.TakePresent())
            LinkPhone(player, parts[0], parts[1]);
    }

    void LinkPhone(Player player, string phone, string password)
    {
        var account = Group<Accounts>().Of(player);
        Group<Accounts>().Keep(account, Accounts.PhonePassword, password);
        Accounts.Attach(account, player, "PH", phone, phone);
    }
}
