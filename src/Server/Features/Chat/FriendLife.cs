namespace Crownmere.Server;

/// <summary>Lords of the server who would like to know a player better ask him now and then, while he is here.</summary>
public sealed class FriendLife(GameServer server) : ActionGroup(server)
{
    const string Next = "next_friend";
    const int Soonest = 5 * 60, Latest = 25 * 60, MostAsks = 3, Enough = 12;

    public override void Welcome(Player player)
    {
        if (player.Notes.GetInt64(Next) <= Now)
            Wait(player);
    }

    internal void Come(JsonTree about)
    {
        var player = Server.Players.Take(about.GetString("uid"));
        var friends = Group<FriendActions>();
        if (player.Gate is null)
            return;
        if (FriendActions.Count(player, "asks") < MostAsks && FriendActions.Count(player, "friends") < Enough
            && friends.Strangers(player) is [var lord, ..])
            friends.Receive(player, lord);
        Wait(player);
    }

    void Wait(Player player)
    {
        player.Notes[Next] = OnWaking + Server.Chance.Next(Soonest, Latest);
        PlanDeed(player.Notes.GetInt64(Next), Come, JsonTree.Create("uid", player.Id));
    }
}
