namespace Crownmere;

/// <summary>
/// What players do and reach. Tasks, events and wars are table rows that ask for it, by these numbers in their column "deed" or by numbers
/// of their own, see <see cref="DeedNumbers"/>. The server counts each deed, and the client knows the way to it.
/// </summary>
public enum Deed
{
    /// <summary>A task that its feature counts by itself.</summary>
    None = 0,

    Level = 1, Talk = 2, Building = 3, Harvest = 4, BuildingLevel = 5, Train = 6, Wear = 7, HeroRank = 8, Hero = 9, HeroStar = 10,
    HeroLevel = 11, LordLevel = 12, Kill = 13, ResearchedCount = 15, Cure = 16, LordGear = 17, FineGear = 18, HeroSkill = 20,
    Arena = 23, HelpAlly = 25, Donate = 26, Draw = 28, OnlineGift = 29, Purchase = 34, ResearchLevel = 35, Talent = 36, NameChange = 37,
    WorldMap = 38, Gather = 39, HeroAgain = 43, BuildTraps = 44, StreetVisit = 45, LoverCall = 46, StreetDecision = 47,
    ChildName = 48, FirstResearchLevel = 49, HeroCount = 50, MonsterLevel = 51, MonsterKind = 52, LairLevel = 53, LairKind = 54, Dance = 55,
    ChildLevel = 56, JoinRally = 61, CallRally = 62, SentToRally = 63, VolunteerForRallies = 64,
    Plunder = 106,
    RoseGame = 110, StreetVisitOfDay = 111, Bless = 112, QuickYield = 113, Alchemy = 114, Dig = 115, DailyTask = 200,

    /// <summary>Battles with another lord, whoever wins them.</summary>
    Attack = 107, Defend = 108,

    /// <summary>The player is here on another day. Events count that by themselves.</summary>
    Visit = 201,

    /// <summary>Energy that hunters have spent.</summary>
    Energy = 202,

    /// <summary>Wonders that the player's army has won.</summary>
    Wonder = 207,

    /// <summary>Items bought for diamonds.</summary>
    Shopping = 203,

    /// <summary>Seconds by which items have cut work short.</summary>
    Haste = 204,

    /// <summary>A bargain of the day, taken.</summary>
    Bargain = 205,

    /// <summary>A trade with the merchant ship.</summary>
    ShipTrade = 206,

    /// <summary>A level of the castle, the lord's power, a certain level of the campaign, and a place in the arena.</summary>
    CastleLevel = 208, Power = 209, LevelWon = 210, ArenaPlace = 211,

    /// <summary>Guests whom letters have brought to the tavern, and those whom seals have brought.</summary>
    LetterDraw = 212, SealDraw = 213,

    /// <summary>Roses for another lord.</summary>
    GiveRoses = 214,
}
