namespace Crownmere.Server;

/// <summary>
/// Tells a player's game what his armies have done far away, since it doesn't see that. Its tasks and events count it, for the day on
/// which it was done: the game may hear of it later.
/// </summary>
public sealed class FarDeeds(GameServer server) : ActionGroup(server)
{
    /// <summary>The notices of each deed. Tasks of the day and events have one each for gathered goods.</summary>
    static readonly Dictionary<Deed, int[]> s_notices = new()
    {
        [Deed.Gather] = [1, 4], [Deed.MonsterKind] = [2], [Deed.LairKind] = [3], [Deed.Plunder] = [5], [Deed.Kill] = [6],
        [Deed.Attack] = [7],
        [Deed.Defend] = [8], [Deed.Energy] = [23],
    };

    public override void Count(Player player, Deed deed, string what, long count)
    {
        foreach (var notice in s_notices.GetValueOrDefault(deed) ?? [])
            player.Push(ZemMsgNo.ACK_SYS_NOTICE_ACT_STAGE,
                JsonTree.Create("type", "task", "taskInfo",
                    JsonTree.Create("type", notice, "num", count, "day_end", Server.Clock.NextMidnight).ToString()));
    }
}
