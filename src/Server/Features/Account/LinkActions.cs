namespace Crownmere.Server;

/// <summary>What a player sees and settles about his own account.</summary>
[Answers("UserAction")]
public sealed class LinkActions(GameServer server) : ActionGroup(server)
{
    /// <summary>So long a player may think his farewell over.</summary>
    const int DaysToThink = 7, Day = 24 * 60 * 60;

    /// <summary>What is linked to the account.</summary>
    public JsonTree? MbAccountsBindingView(Player player, JsonTree request) => player.State.GetSubJsonTree("binding_data");

    /// <summary>Deletes the account in a few days, unless its player changes his mind.</summary>
    public JsonTree? delUser(Player player, JsonTree request)
    {
        if (request.Ids("type") is not { Count: > 0 } reasons || !reasons.TrueForAll(Server.Tables["delete_account"].ContainsKey))
            throw new Refusal(Refusal.BadRequest);
        if (player.State.GetInt64("del_account_time") == 0)
            Group<Accounts>().End(player, Now + DaysToThink * Day);
        return null;
    }

    public JsonTree? undeleteUser(Player player, JsonTree request)
    {
        Group<Accounts>().End(player, 0);
        return null;
    }

    /// <summary>Takes the phone off the account. From then on it opens in other ways only.</summary>
    public JsonTree? phoneAccountsUnbinding(Player player, JsonTree request)
    {
        var account = Group<Accounts>().Of(player);
        if (Group<Accounts>().Prove(account, Accounts.PhonePassword, request.Text("pw")) is null)
            throw new Refusal(Accounts.WrongPassword);
        account.State.GetSubJsonTree("binding_data")!.Remove("PH");
        Accounts.Show(account, player);
        return null;
    }

    /// <summary>Tries a phone and its password before the game changes over to that account.</summary>
    public JsonTree? checkPhonePassword(Player player, JsonTree request) =>
        Group<Accounts>().Prove(Group<Accounts>().ByPhone(request.Text("phone", 32)), Accounts.PhonePassword, request.Text("pw")) is null
            ? throw new Refusal(Accounts.WrongPassword) : null;

    [Command("<number> <password>: gives everyone who is here a phone account, as the publisher's page does")]
    public string phone(string arguments)
    {
        var parts = arguments.Split(' ');
        foreach (var player in Server.Players.TakePresent())
        {
            var account = Group<Accounts>().Of(player);
            account.State.SetString("binding_data.PH", parts[0]);
            account.State.SetString("binding_name.PH", parts[0]);
            Group<Accounts>().Keep(account, Accounts.PhonePassword, parts[1]);
            Accounts.Show(account, player);
        }
        return "";
    }
}
