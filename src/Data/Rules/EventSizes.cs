namespace Crownmere;

/// <summary>How much there is in the games of events: their screens have places for so many.</summary>
public static class EventSizes
{
    public const int BlastBoxes = 3, DigCells = 5, WarCrates = 9, PicturePieces = 35, BenefitsLevels = 5;

    /// <summary>How often a player throws, draws or studies with one tap.</summary>
    public const int Many = 10;
}
