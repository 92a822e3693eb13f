namespace Crownmere;

/// <summary>What client and server both name of the passes that events sell.</summary>
public static class PassRules
{
    /// <summary>Its lists: levels, tasks of the day and of the whole time, and what all lords reach together.</summary>
    public const string Levels = "1", Daily = "2", Tasks = "3", Goals = "4";

    /// <summary>The pass itself, once it is the player's.</summary>
    public const int Bought = 2;

    /// <summary>The halves of a step's reward on the transport cart, as bits.</summary>
    public const int Free = 1, Paid = 2;
}
