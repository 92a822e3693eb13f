namespace Crownmere.Server;

/// <summary>The levels of a pass. Each has a reward for all players, one for those who have bought the pass, or both.</summary>
/// <param name="free">What a level's row calls the reward for all.</param>
/// <param name="paid">What it calls the other one.</param>
public sealed class PassTrack(string free, string paid)
{
    const int Half = 1, Whole = 2;

    /// <summary>Takes out of some levels what they still have for a player.</summary>
    /// <param name="taken">Holds 1 for a level without its free part, 2 for one that is empty.</param>
    public JsonTree Take(JsonTree levels, JsonTree taken, int first, int last, bool hasPass)
    {
        var rewards = new JsonTree();
        for (var level = first; level <= last; level++)
        {
            var (row, state) = (levels.GetSubJsonTree($"{level}"), taken.GetInt($"{level}"));
            var own = state < Half ? row?.GetSubJsonTree(free) : null;
            var bought = state < Whole && hasPass ? row?.GetSubJsonTree(paid) : null;
            if (own is null && bought is null)
                continue;
            foreach (var (item, count) in (own ?? JsonTree.Empty).Concat(bought ?? JsonTree.Empty))
                rewards.AddInt64(item, Convert.ToInt64(count));
            taken[$"{level}"] = hasPass ? Whole : Half;
        }
        return rewards;
    }

    /// <summary>Takes out of some levels what they still have, for an action, which is refused when there is nothing to take.</summary>
    public List<JsonTree> Claim(Player player, JsonTree levels, JsonTree taken, int first, int last, bool hasPass) =>
        Take(levels, taken, first, last, hasPass) is { Count: > 0 } rewards
            ? player.Receive(rewards)
            : throw new Refusal(Refusal.BadRequest);
}
