namespace Crownmere;

/// <summary>How the city's rules and screens lead the player to a building. Tests of them do without a city to look at.</summary>
public static class CityLinks
{
    /// <summary>Brings a building into view and then goes on; the place is its number as text.</summary>
    public static Action<string, Action?> MoveTo { get; set; } = UIMainCity.MoveToBuildIdu;

    /// <summary>Brings a building into view above a screen that is about to open, so much higher than usual, and then goes on.</summary>
    public static Action<string, int, Action> CloseUp { get; set; } = ScreenshotsManager.GetBuildingShots;
}
