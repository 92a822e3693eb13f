namespace Crownmere.Server;

/// <summary>A lord's last fights in each arena.</summary>
public sealed class KeptFights : Record;

/// <summary>Keeps the last fights of the arenas to be seen again. They are large, so they lie apart from what a player has.</summary>
public sealed class ArenaReplays(GameServer server) : ActionGroup(server)
{
    const int Most = 3;
    const string Key = "pk_key";

    readonly Records<KeptFights> m_fights = new(server, "replay");

    /// <param name="fight">Named by its "pk_key".</param>
    internal void Keep(Player player, string arena, JsonTree fight)
    {
        var record = m_fights.Find(player.Id) is { } known ? m_fights.Take(known) : m_fights.Create(player.Id);
        record.State.SetSubJsonTreeList(arena, [fight, .. record.State.GetSubJsonTreeList(arena).Take(Most - 1)]);
    }

    internal JsonTree? Find(Player player, string arena, string key) => FightsOf(player, arena).Find(fight => fight.GetString(Key) == key);

    /// <summary>Says of each report whether its fight can still be seen.</summary>
    internal List<JsonTree> Mark(Player player, string arena, List<JsonTree> reports)
    {
        var known = FightsOf(player, arena).ConvertAll(static fight => fight.GetString(Key));
        return reports.ConvertAll(report =>
        {
            var marked = report.Clone();
            marked["video_hide"] = known.Contains(report.GetString(Key)) ? 0 : 1;
            return marked;
        });
    }

    List<JsonTree> FightsOf(Player player, string arena) => m_fights.Find(player.Id)?.State.GetSubJsonTreeList(arena) ?? [];
}
