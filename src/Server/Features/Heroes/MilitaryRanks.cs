namespace Crownmere.Server;

/// <summary>Military ranks: heroes whose armies win rise, and lead more soldiers.</summary>
public sealed class MilitaryRanks(GameServer server) : ActionGroup(server)
{
    const string Wins = "hero_wins", Rank = "military_lv";

    /// <summary>So many ranks lie between a veteran's hero and the next one.</summary>
    const int VeteranSteps = 5;

    JsonTree Ranks => Server.Tables["hero_military_quality"];

    /// <summary>Some of his heroes have won many fights.</summary>
    public override void MakeVeteran(Player player)
    {
        foreach (var (i, (id, hero)) in player.State.GetSubJsonTree(HeroActions.Roster)!.Rows.Index())
        {
            hero[Rank] = 1 + i * VeteranSteps % Ranks.Count;
            player.Notes.SetInt($"{Wins}.{id}", Ranks.GetInt($"{hero[Rank]}.wins"));
        }
    }

    /// <summary>The heroes of all armies that have won together.</summary>
    internal void Win(FightSide side)
    {
        foreach (var army in side.Armies)
            Win(army.Lord, army.Heroes);
    }

    /// <summary>Heroes have led an army that won.</summary>
    internal void Win(Player lord, List<string> heroes)
    {
        foreach (var id in heroes)
        {
            var (wins, hero) = (lord.Notes.AddInt($"{Wins}.{id}", 1), lord.State.GetSubJsonTree($"{HeroActions.Roster}.{id}"));
            var next = (hero?.GetInt(Rank) ?? 0) + 1;
            if (hero is not null && Ranks.GetSubJsonTree($"{next}") is { } row && wins >= row.GetInt("wins"))
                hero[Rank] = next;
        }
    }
}
