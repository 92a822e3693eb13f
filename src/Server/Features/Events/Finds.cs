namespace Crownmere.Server;

/// <summary>What events let players find by the way, such as cakes and eggs.</summary>
public static class Finds
{
    /// <param name="sources">Which deeds ("type") bring how many ("num").</param>
    /// <param name="item">What is found.</param>
    public static void Give(Player player, JsonTree sources, string item, Deed deed, long count)
    {
        var found = sources.Values.OfType<JsonTree>().FirstOrDefault(row => row.GetInt("type") == (int)deed)?.GetInt64("num") * count ?? 0;
        player.Change(item, found);
    }
}
