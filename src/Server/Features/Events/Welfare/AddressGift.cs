/*
 * Gives a gift once to an account that has a mail address; the mark is kept with the account and
 * not in the player's notes, so it holds for whichever of its players asks.
 */
namespace Crownmere.Server;

/// <summary>The gift for linking an e-mail address, once for each account.</summary>
[Answers("ClientAction")]
public sealed class AddressGift(GameServer server) : ActionGroup(server)
{
    const string Taken = "mailBindInfo.reward";

    public JsonTree? getMailBindReward(Player player, JsonTree request)
    {
        var account = Group<Accounts>().Of(player);
        if (account.Mail == "" || account.State.GetInt(Taken) > 0)
            throw new Refusal(Refusal.BadRequest);
        // Marked before Show, so that the account is shown with its gift taken.
        account.State.SetInt(Taken, 1);
        Accounts.Show(account, player);
        return JsonTree.Create("syncItem", player.Receive(Server.Tables.Row("mail_reward", "1")));
    }
}
