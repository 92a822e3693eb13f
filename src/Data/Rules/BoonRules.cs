namespace Crownmere;

/// <summary>Boons: items that help the whole city for a time.</summary>
public static class BoonRules
{
    const string Time = "time", Shield = "10_shield";

    /// <summary>Whether only one of two boons can be at work. Items of one type bring the same, so a new one ends the other.</summary>
    public static bool AreRivals(ITables tables, string one, string other)
    {
        return one == other || TypeOf(one) is > 0 and var type && type == TypeOf(other);

        int TypeOf(string item) => tables["item"].GetInt(item + ".type");
    }

    /// <summary>
    /// Whether the time of a boon comes on top of what a running one has left: both bring the same. Nobody is safe for longer than one
    /// truce lasts.
    /// </summary>
    public static bool GoesOn(ITables tables, string running, string boon)
    {
        var (old, more) = (tables["item"].GetTree(running + ".effect"), tables["item"].GetTree(boon + ".effect"));
        return AreRivals(tables, running, boon) && !more.ContainsKey(Shield)
            && more.GetKeys().TrueForAll(key => key == Time || old.GetDouble(key) == more.GetDouble(key));
    }
}
