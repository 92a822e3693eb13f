namespace Crownmere;

/// <summary>A team that is being formed: heroes and the slots that they stand in.</summary>
/// <param name="heroList">The heroes; the same list is edited.</param>
/// <param name="totalSword">The power to show for an opponent's team; 0 for the sum of its heroes.</param>
public sealed class TeamInfo(List<HeroInfo>? heroList, int totalSword)
{
    public List<HeroInfo> team { get; private set; } = heroList ?? [];

    public int totalSword { get; } = totalSword;

    public bool IsConcat(string heroID) => team.Exists(info => IdOf(info) == heroID);

    public bool IsConcat(JsonTree hero) => IsConcat(hero.GetString("id"));

    public HeroInfo? GetHeroInfo(JsonTree hero) => team.Find(info => IdOf(info) == hero.GetString("id"));

    public HeroInfo? GetHeroInfo(int heroPos) => team.Find(info => info.heroPos == heroPos);

    /// <summary>Puts a hero into a slot; he joins the team if he isn't there yet.</summary>
    public void SetHero(JsonTree hero, int heroPos)
    {
        if (GetHeroInfo(hero) is { } info)
            info.heroPos = heroPos;
        else
            team.Add(new(hero, heroPos));
    }

    public void RemoveHero(JsonTree hero)
    {
        if (GetHeroInfo(hero) is { } info)
            team.Remove(info);
    }

    /// <summary>Exchanges what stands in two slots; one of them may be empty.</summary>
    public void ChangeHeroPos(int heroPosA, int heroPosB)
    {
        var (a, b) = (GetHeroInfo(heroPosA), GetHeroInfo(heroPosB));
        if (a is not null)
            a.heroPos = heroPosB;
        if (b is not null)
            b.heroPos = heroPosA;
    }

    /// <summary>Compares with a saved formation, which holds the slot of each hero by his id.</summary>
    public bool IsSameTeam(JsonTree? saved) =>
        (saved?.Count ?? 0) == team.Count && team.TrueForAll(info => saved!.GetInt(IdOf(info), -1) == info.heroPos);

    /// <summary>The formation as it is saved.</summary>
    public JsonTree GetTeamsData()
    {
        var slots = new JsonTree();
        foreach (var info in team)
            slots[IdOf(info)] = info.heroPos;
        return slots;
    }

    public void SetTeams(List<HeroInfo> heroes) => team = heroes;

    static string IdOf(HeroInfo info) => info.hero.GetString("id");
}
