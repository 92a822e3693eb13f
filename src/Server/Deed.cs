namespace Crownmere.Server;

/// <summary>
/// What players do and reach. Tasks, events and wars are table rows that ask for it; the numbers are those of the tables.
/// </summary>
public enum Deed
{
    Level = 1, Talk = 2, Building = 3, Harvest = 4, BuildingLevel = 5, Train = 6, Wear = 7, Hero = 9, HeroStar = 10,
    HeroLevel = 11, LordLevel = 12, Kill = 13, ResearchedCount = 15, Cure = 16, LordGear = 17, FineGear = 18,
    HelpAlly = 25, Donate = 26, Draw = 28, OnlineGift = 29, Purchase = 34, Arena = 23, ResearchLevel = 35, Talent = 36, Gather = 39, HeroAgain = 43, BuildTraps = 44, FirstResearchLevel = 49, HeroCount = 50, MonsterLevel = 51,
}
