namespace Crownmere;

/// <summary>The numbers that some tables of tasks have for the deeds that they count. All others name the deed itself.</summary>
public sealed class DeedNumbers
{
    /// <summary>The tasks of the day, in which only what armies do far away has other numbers.</summary>
    public static DeedNumbers Daily { get; } = new(new() { [Deed.Gather] = 57, [Deed.MonsterKind] = 101, [Deed.LairKind] = 105 }, true);

    /// <summary>The tasks of a newcomer's first two weeks.</summary>
    public static DeedNumbers FirstWeeks { get; } = new(new()
    {
        [Deed.HeroRank] = 8, [Deed.HeroStar] = 10, [Deed.LordLevel] = 12, [Deed.FineGear] = 18, [Deed.Visit] = 27, [Deed.Purchase] = 34,
        [Deed.Train] = 35, [Deed.LevelWon] = 36, [Deed.ArenaPlace] = 37, [Deed.Bargain] = 46, [Deed.CastleLevel] = 48, [Deed.Power] = 49,
        [Deed.MonsterKind] = 101, [Deed.ShipTrade] = 102, [Deed.Gather] = 103, [Deed.LairKind] = 105, [Deed.Plunder] = 106,
        [Deed.Attack] = 107, [Deed.Defend] = 108, [Deed.Kill] = 109,
    });

    /// <summary>The tasks of a season.</summary>
    public static DeedNumbers Season { get; } = new(new()
    {
        [Deed.DailyTask] = 1, [Deed.Gather] = 2, [Deed.MonsterKind] = 3, [Deed.LairKind] = 4, [Deed.JoinRally] = 6, [Deed.CallRally] = 6,
        [Deed.Train] = 7,
    });

    /// <summary>The tasks of a festival. What is done in the festival itself isn't here.</summary>
    public static DeedNumbers Festival { get; } =
        new(new() { [Deed.Train] = 3, [Deed.Draw] = 4, [Deed.Energy] = 5, [Deed.Purchase] = 6 });

    readonly Dictionary<Deed, int> m_numbers;

    readonly bool m_hasOthers;

    /// <param name="hasOthers">Whether all other deeds keep their own numbers; else the table doesn't count them.</param>
    DeedNumbers(Dictionary<Deed, int> numbers, bool hasOthers = false) => (m_numbers, m_hasOthers) = (numbers, hasOthers);

    public IEnumerable<int> All => m_numbers.Values.Distinct();

    /// <summary>The number of a deed; 0 for one that isn't counted.</summary>
    public int this[Deed deed] => m_numbers.GetValueOrDefault(deed, m_hasOthers ? (int)deed : 0);

    /// <summary>How often a deed was done. A purchase is told by its diamonds, and yet it is one.</summary>
    public static long Times(Deed deed, long count) => deed == Deed.Purchase ? 1 : count;

    /// <summary>How often a deed was done in all, by what a lord's data hold of it: some deeds are counted for each kind of thing.</summary>
    public static long Total(object? count) => count is JsonTree kinds ? kinds.Values.Sum(Total) : Convert.ToInt64(count ?? 0L);

    /// <summary>The deed behind a number, or the first of several.</summary>
    public Deed DeedOf(int number)
    {
        var deed = m_numbers.FirstOrDefault(pair => pair.Value == number).Key;
        return deed == Deed.None && m_hasOthers ? (Deed)number : deed;
    }
}
