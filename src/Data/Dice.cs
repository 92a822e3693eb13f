namespace Crownmere;

/// <summary>What is drawn by chance.</summary>
public static class Dice
{
    /// <summary>One of a list that isn't empty; each is as likely as the others.</summary>
    public static T Pick<T>(this Random chance, IReadOnlyList<T> list) => list[chance.Next(list.Count)];
}
