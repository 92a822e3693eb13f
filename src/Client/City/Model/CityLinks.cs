namespace Crownmere;

/// <summary>What the city's model asks of the parts of the game that stand on top of it. Each sets its own when it starts.</summary>
public static class CityLinks
{
    /// <summary>Draws all places of the city anew.</summary>
    public static Action Redraw { get; set; } = static () => { };

    /// <summary>Brings a building into view and then goes on; the place is its number as text.</summary>
    public static Action<string, Action?> MoveTo { get; set; } = static (_, arrived) => arrived?.Invoke();

    /// <summary>Brings a building into view above a screen that is about to open, so much higher than usual, and then goes on.</summary>
    public static Action<string, int, Action> CloseUp { get; set; } = static (_, _, ready) => ready();

    /// <summary>The last screen above a building has closed: shows the city as before.</summary>
    public static Action<string> EndCloseUp { get; set; } = static _ => { };

    /// <summary>Points the guide's arrow at a building.</summary>
    public static Action<string> PointAt { get; set; } = static _ => { };

    /// <summary>Tells the guide what has happened, such as "BuildComplete", and to what.</summary>
    public static Action<string, string> TellGuide { get; set; } = static (_, _) => { };

    /// <summary>Lets new soldiers walk out of the building that trained them.</summary>
    public static Action<string> SoldiersLeave { get; set; } = static _ => { };
}
