namespace Crownmere.Tests;

/// <summary>
/// A new lord does what his tasks tell him, for an hour at first and then for ten minutes some times a day, until his castle is as
/// high as it goes. He has nothing but what the game gives him.
/// </summary>
public sealed partial class FirstWeeksTests : GameTest
{
    /// <summary>The last level before the stars, and the weeks in which he wants to get there.</summary>
    const int HighestCastle = 30, Weeks = 9;

    /// <summary>
    /// The levels of the campaign, the weeks that they last at least, and the days that one of them holds him up at most.
    /// </summary>
    const int LastLevel = 120, Campaign = 3, LongestSiege = 5;

    /// <summary>The experience that may lie about unused, about a week's finds.</summary>
    const int MostUnused = 1_500_000;

    /// <summary>So many days he tries a task before he gives the game up.</summary>
    const int MostDays = 14;

    /// <summary>Whoever does what he is shown is refused only when his clock is a moment ahead.</summary>
    const int MostRefusals = 3;

    /// <summary>After so many visits his builders may be left without work, since goods are missing now and then.</summary>
    const int MostIdle = 12;

    const int VisitLength = 10 * Span.Minute;

    /// <summary>To find something, to read and to tap takes him so long.</summary>
    const int DeedLength = 10;

    /// <summary>
    /// The first evening, the castle that it may bring, the level of the campaign that it should, and how long he waits then until
    /// there is something to do.
    /// </summary>
    const int Evening = 3 * Span.Hour, FirstEvening = 11, FirstFights = 32, LongestWait = 5 * Span.Minute;

    /// <summary>From this castle on he has so long to look forward to the next one, on the first evening too.</summary>
    const int SlowCastle = 9, Anticipation = 15 * Span.Minute;

    /// <summary>When he looks in during the first week, in hours after he first came.</summary>
    static readonly int[] s_hours = [0, 4, 12, 16];

    /// <summary>When he looks in, in hours after he first came.</summary>
    static readonly int[] s_visits = [0, 6, 13];

    readonly int m_start;

    /// <summary>What happened, for whoever has to find out why he is stuck.</summary>
    readonly List<string> m_diary = [];

    /// <summary>How far he has come with something, and since when.</summary>
    readonly Dictionary<string, (int Value, int Since)> m_progress = [];

    /// <summary>When he had each castle.</summary>
    readonly SortedDictionary<int, int> m_castles = [];

    /// <summary>The task that leads him now, and since when.</summary>
    (string? Id, int Since) m_task;

    public FirstWeeksTests()
    {
        WakeNeighbours();
        m_start = Now;
    }

    [Fact]
    public void His_tasks_lead_a_new_lord_to_the_highest_castle()
    {
        GoTo(Span.Hour);
        Assert.True(City.castleLevel >= 6, "The first hour is dull.\n" + Diary());
        for (var (visit, idle) = (1, 0); City.castleLevel < HighestCastle; visit++)
        {
            var next = m_start + visit / s_visits.Length * Span.Day + s_visits[visit % s_visits.Length] * Span.Hour;
            Assert.True(next - m_start < Weeks * Span.Week, "His castle hardly grows.\n" + Diary());
            Wait(next - Now);
            GoTo(VisitLength);
            idle += City.GetIdleBuildingQueue() > 0 ? 1 : 0;
            Assert.True(idle <= MostIdle, "His builders have nothing to do.\n" + Diary());
            Assert.True(Game.Lord.Hep < MostUnused, "Nobody needs what his heroes learn.\n" + Diary());
            if (Game.Campaign.GetCurLevelSort() < LastLevel)
                AssertGrows("He stands before the same level of the campaign.", Game.Campaign.GetCurLevelSort(), LongestSiege);
            else
                // A lucky lord may save a day.
                Assert.True(Now - m_start > Campaign * Span.Week - Span.Day, "Nobody is left to fight.\n" + Diary());
        }
    }

    /// <summary>He stays for the first evening, and comes back four times a day.</summary>
    [Fact]
    public void Each_day_of_the_first_week_brings_him_on()
    {
        Stay(Evening);
        Assert.True(City.castleLevel <= FirstEvening, "All is built on the first evening.\n" + Diary());
        // At midnight he gets what the second day brings, and builds faster.
        var midnight = Server.Clock.DayOf(m_start) + Span.Day;
        var times = m_castles.Where(castle => castle.Key >= SlowCastle && castle.Value < midnight)
            .Select(static castle => castle.Value).ToList();
        // What he has found may just be enough to spare him one of the waits, and shorten another.
        Assert.True(times.Count < 3 || times[^1] - times[0] >= (times.Count - 2.5) * Anticipation,
            $"Castles come all at once: {string.Join(' ', times.Zip(times.Skip(1), static (a, b) => b - a))}\n" + Diary());
        // Whoever had much to build until now hasn't fought yet with what his heroes can learn.
        GrowHeroes();
        while (Fight())
            Pause();
        Assert.True(Game.Campaign.GetCurLevelSort() >= FirstFights, "His first fights end too soon.\n" + Diary());
        AssertGrowth();
        for (var day = 1; day < 7; day++)
        {
            foreach (var hour in s_hours)
            {
                Wait(m_start + day * Span.Day + hour * Span.Hour - Now);
                Stay(VisitLength * 2);
            }
            AssertGrowth();
        }
        AssertInStep();

        void AssertGrowth()
        {
            AssertGrows("His castle stands still.", City.castleLevel, 2);
            // Without luck he needs two days for the stones of another star.
            AssertGrows("His heroes learn nothing more.", Team.Sum(static hero => hero.GetInt("lv")), 2);
        }
    }

    /// <summary>He gets on with something within so many days.</summary>
    void AssertGrows(string complaint, int value, int days)
    {
        if (!m_progress.TryGetValue(complaint, out var last) || value > last.Value)
            m_progress[complaint] = last = (value, Now);
        Assert.True(Now - last.Since < days * Span.Day, $"{complaint}\n{Diary()}");
    }

    /// <summary>
    /// Looks again and again what there is to do. On the first evening he always finds something, until his castle is as high as it gets then.
    /// </summary>
    void Stay(int seconds)
    {
        var isFirst = seconds == Evening;
        for (var (end, busy) = (Now + seconds, Now); Now < end; Wait(2 * Span.Minute))
        {
            var known = m_diary.Count;
            GrowHeroes();
            while (Now < end && (Act() || Fight() || isFirst && Arm()))
                Pause();
            busy = m_diary.Count > known ? Now : busy;
            Assert.True(!isFirst || City.castleLevel >= FirstEvening || Now - busy <= LongestWait, "There is nothing to do.\n" + Diary());
        }
    }

    /// <summary>Does all there is to do, and waits for work that ends soon.</summary>
    void GoTo(int seconds)
    {
        GrowHeroes();
        for (var end = Now + seconds; Now < end;)
        {
            while (Now < end && (Act() || Fight()))
                Pause();
            var next = Ends().Where(time => time > Now).DefaultIfEmpty(int.MaxValue).Min();
            // At first he stays to see his fields grow.
            if (seconds == Span.Hour)
                next = Math.Min(next, Now + 5 * Span.Minute);
            if (next >= end)
                return;
            Wait(next - Now + 1);
        }
    }

    /// <summary>
    /// Work is over for the game when the server has said so, some moments after its clock. Until then builders are free beside a building
    /// that still has its old level, and nobody is quick enough to tap there.
    /// </summary>
    protected override void Settle()
    {
        base.Settle();
        // The first log-in comes before there is a city.
        for (; m_start > 0 && Ends().Any(static end => Now - end is >= 0 and < InStep.ClockError); base.Settle())
            Step(0.5f);
    }

    void Pause()
    {
        Screens.CloseAllUI();
        Wait(DeedLength);
        Assert.True(Refused.Count <= MostRefusals, $"He isn't shown what he can do: {string.Join(' ', Refused)}\n{Diary()}");
        m_castles.TryAdd(City.castleLevel, Now);
    }

    /// <summary>When his builders, his scholars and his soldiers are done.</summary>
    static IEnumerable<int> Ends() => City.BuildingQueueList.Values.OfType<JsonTree>().Select(static queue => queue.GetInt("time"))
        .Concat(City.BuildingList!.Values.OfType<JsonTree>()
            .SelectMany(static place => (int[])[place.GetInt("end_time"), place.GetInt("train.time")]));

    void Note(string what)
    {
        var time = Now - m_start;
        var hour = $"{time % Span.Day / Span.Hour}:{time % Span.Hour / Span.Minute:00}";
        m_diary.Add($"day {time / Span.Day + 1}, {hour}, castle {City.castleLevel}: {what}");
    }

    string Diary() => string.Join('\n', m_diary);
}
