namespace Crownmere.Server;

/// <summary>The coins that lords earn among their allies. They keep them when they leave.</summary>
public sealed class AllianceCoins(GameServer server) : ActionGroup(server)
{
    const string Purse = "alliance_coins";

    public override void MakeVeteran(Player player) => player.Notes.SetInt64(Purse, AllianceRules.MostCoins);

    internal static long Of(Player player) => player.Notes.GetInt64(Purse);

    internal long Today(Player player) =>
        player.Notes.GetInt64(Purse + "_reset") == Server.Clock.NextMidnight ? player.Notes.GetInt64(Purse + "_today") : 0;

    /// <summary>Thanks a player for his help with coins, as far as he may still earn some today.</summary>
    internal void Reward(Player player, long coins)
    {
        coins = Math.Min(coins, AllianceRules.MostCoins - Today(player));
        player.Notes[Purse + "_today"] = Today(player) + coins;
        player.Notes[Purse + "_reset"] = Server.Clock.NextMidnight;
        Earn(player, coins);
        player.State.SetInt64("group.group_gold_cur", Today(player));
    }

    /// <summary>Gives a player coins that no day's limit counts.</summary>
    internal static void Earn(Player player, long coins)
    {
        player.Notes.AddInt64(Purse, coins);
        player.State.SetInt64("group.group_gold", Of(player));
    }

    internal static void Spend(Player player, long coins)
    {
        if (Of(player) < coins)
            throw new Refusal(Refusal.NotEnough);
        Earn(player, -coins);
    }
}
