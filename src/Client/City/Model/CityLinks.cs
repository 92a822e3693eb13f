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

    /// <summary>Lets the guide find an element of the city by a name of its own.</summary>
    public static Action<string, GameObject> NameForGuide { get; set; } = static (_, _) => { };

    /// <summary>Tells the tasks of a button in a building's menu: the building's place, the button's kind, and the button.</summary>
    public static Action<string, string, GameObject> NameMenuButton { get; set; } = static (_, _, _) => { };

    /// <summary>Whether the player has been led here by a task that asks for a higher building of a kind.</summary>
    public static Func<string, bool> IsTaskFor { get; set; } = static _ => false;

    /// <summary>The player has turned away from what a task led him to.</summary>
    public static Action DropTask { get; set; } = static () => { };

    /// <summary>Whether a lover of the lord waits for him, and whether he may look for another one.</summary>
    public static Func<bool> HasLoverNews { get; set; } = static () => false;

    public static Func<bool> CanSearchLover { get; set; } = static () => false;

    /// <summary>When the smith will be done, and how long his work takes in all; null while he rests.</summary>
    public static Func<(int End, int Total)?> Forging { get; set; } = static () => null;
}
