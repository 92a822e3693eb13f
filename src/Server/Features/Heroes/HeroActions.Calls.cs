namespace Crownmere.Server;

/// <remarks>Heroes who come without being summoned, such as those who sit in the tavern.</remarks>
public sealed partial class HeroActions
{
    /// <summary>The hero whom soul stones call; none when they are too few, or no soul stones.</summary>
    internal string? CalledBy(string stone, long count) =>
        Server.Tables["hero"].GetKeys().Find(id => SoulStone(id) == stone) is { } hero && count >= PriceOf(hero) ? hero : null;

    long PriceOf(string hero) => Soulstones.ToCall(Server.Tables, Row(hero));

    /// <summary>What a player gets in place of a hero who is with him already: the soul stones that would have called him.</summary>
    internal JsonTree InPlaceOf(string hero) => JsonTree.Create(SoulStone(hero), PriceOf(hero));

    /// <summary>Lets a hero join a player; none when he is there already, or when nobody is named.</summary>
    internal JsonTree? Join(Player player, string id)
    {
        if (id == "" || player.State.HaveOwnValue($"{Roster}.{id}"))
            return null;
        var hero = Recruit(id);
        player.State.SetSubJsonTree($"{Roster}.{id}", hero);
        return hero;
    }

    /// <summary>
    /// Gives a player something. Soul stones that would call a hero bring him in person, and what is left of them, unless he is there
    /// already.
    /// </summary>
    /// <returns>The entry that a reply's "syncItem" list needs.</returns>
    internal JsonTree Bring(Player player, string item, long count)
    {
        if (CalledBy(item, count) is not { } id || Join(player, id) is not { } hero)
            return player.Change(item, count);
        var gain = player.Change(item, count - PriceOf(id));
        gain["newHeroInfo"] = hero.Clone();
        return gain;
    }
}
