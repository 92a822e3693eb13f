namespace Crownmere;

/// <summary>Boons: items that help the whole city for a time.</summary>
public static class BoonRules
{
    /// <summary>Whether only one of two boons can be at work. Items of one type bring the same, so a new one ends the other.</summary>
    public static bool AreRivals(ITables tables, string one, string other)
    {
        return one == other || TypeOf(one) is > 0 and var type && type == TypeOf(other);

        int TypeOf(string item) => tables["item"].GetInt(item + ".type");
    }
}
