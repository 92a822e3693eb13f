namespace Crownmere.Server;

/// <summary>Military ranks: heroes whose armies win rise, and lead more soldiers.</summary>
public sealed class MilitaryRanks(GameServer server) : ActionGroup(server)
{
    const string Wins = "hero_wins", Rank = "military_lv";

    JsonTree Ranks => Server.Tables["hero_military_quality"];

    /// <summary>How many more soldiers a hero leads for his rank.</summary>
    internal int ArmyLimit(JsonTree hero) => Ranks.GetInt($"{hero.GetInt(Rank)}.extra_soldier_num");

    /// <summary>Heroes have led an army that won.</summary>
    internal void Win(Player lord, List<string> heroes)
    {
        foreach (var id in heroes)
        {
            var (wins, hero) = (lord.Notes.AddInt($"{Wins}.{id}", 1), lord.State.GetSubJsonTree($"{HeroActions.Roster}.{id}"));
            var next = (hero?.GetInt(Rank) ?? 0) + 1;
            if (hero is null || Ranks.GetSubJsonTree($"{next}") is not { } row || wins < row.GetInt("wins"))
                continue;
            hero[Rank] = next;
            lord.Tell($"{HeroActions.Roster}.{id}", JsonTree.Create(Rank, next));
            lord.Tell("new_ranks", JsonTree.Create(id, next));
        }
    }
}
