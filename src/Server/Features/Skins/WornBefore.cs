namespace Crownmere.Server;

/// <summary>What of one kind a lord has worn, the latest first. When something runs out, he wears the latest that he still has.</summary>
/// <param name="note">Where it is noted.</param>
/// <param name="lasting">Older saves have a note of their own for the last one that doesn't run out.</param>
sealed class WornBefore(string note, string lasting)
{
    internal void Add(Player player, string look) =>
        player.Notes.SetString(note, string.Join(' ', All(player).Where(other => other != look).Prepend(look)));

    internal string Latest(Player player, Func<string, bool> has, string otherwise) => All(player).FirstOrDefault(has, otherwise);

    IEnumerable<string> All(Player player) => $"{player.Notes.GetString(note)} {player.Notes.GetString(lasting)}"
        .Split(' ', StringSplitOptions.RemoveEmptyEntries).Distinct();
}
