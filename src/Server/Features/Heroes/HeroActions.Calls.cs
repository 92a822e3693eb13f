namespace Crownmere.Server;

/// <remarks>Heroes who come without being summoned, such as those who sit in the tavern.</remarks>
public sealed partial class HeroActions
{
    /// <summary>The hero whom soul stones call; none when they are too few, or no soul stones.</summary>
    internal string? CalledBy(string stone, long count) => Server.Tables["hero"].GetKeys().Find(id => SoulStone(id) == stone) is { } hero
        && count >= Server.Tables["hero_soulstone"].GetInt64($"{hero}.{Row(hero).GetInt("quality")}.{Row(hero).GetInt("star")}")
            ? hero
            : null;

    /// <summary>Lets a hero join a player; none when he is there already, or when nobody is named.</summary>
    internal JsonTree? Join(Player player, string id)
    {
        if (id == "" || player.State.HaveOwnValue($"{Roster}.{id}"))
            return null;
        var hero = Recruit(id);
        player.State.SetSubJsonTree($"{Roster}.{id}", hero);
        return hero;
    }
}
