/*
 * Simulates the first half hour of a new city on the shipped tables and checks that the builders
 * seldom wait and the castle gets far enough. The constructor sets up buildings and goods; then
 * the test steps through time, collects from the fields and, when the builders are free, takes
 * rewards and starts the first affordable choice. City, goods, rewarded tasks and diary are fields
 * that these steps change, so their order within a step matters.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Data;

/// <summary>
/// Plays a new city by the tables alone: one team of builders, the first supplies, goods for finished building tasks, fields
/// emptied when their goods show. Whoever plays better than this thrifty lord has it easier.
/// </summary>
public sealed class FirstHalfHourTests
{
    /// <summary>
    /// Times are in seconds.
    /// </summary>
    const int Step = 5, CollectedAfter = 240, HalfHour = 1800, LongestWait = 120;

    readonly GameTables m_tables = new(ContentFolder.Locate("tables"), message => Assert.Fail(message));
    /// <summary>
    /// By plot: what stands there and its level. Plot "1" holds the castle, of kind "B1".
    /// </summary>
    readonly Dictionary<string, (string Kind, int Level)> m_city = [];
    readonly Dictionary<string, double> m_goods = [];
    readonly HashSet<string> m_rewarded = [];
    readonly List<string> m_diary = [];
    int m_collected;

    int Castle => m_city["1"].Level;

    public FirstHalfHourTests()
    {
        foreach (var (plot, kind) in m_tables["new_player"].GetSubJsonTree("buildings")!)
            m_city[plot] = ((string)kind!, 1);
        foreach (var (good, amount) in m_tables["new_player"].GetSubJsonTree("score")!)
            m_goods[good] = Convert.ToDouble(amount);
        // Supplies are used up at once: each item adds its effect times its count to the goods.
        // Items without an effect add nothing.
        foreach (var (item, count) in m_tables["new_player"].GetSubJsonTree("items")!)
            foreach (var (good, amount) in m_tables["item"].GetSubJsonTree(item + ".effect") ?? [])
                m_goods[good] = m_goods.GetValueOrDefault(good) + Convert.ToDouble(amount) * Convert.ToDouble(count);
    }

    [Fact]
    public void There_is_always_something_to_build_and_the_castle_reaches_level_5()
    {
        var (free, longestWait, waited) = (0, 0, 0);
        for (var now = 0; now <= HalfHour; now += Step)
        {
            Collect(now);
            // Fields are emptied while the builders work, but nothing new is begun before they are
            // free.
            if (now < free)
                continue;
            CollectRewards();
            // With no affordable choice FirstOrDefault gives an empty tuple, whose Kind is null.
            // The time then goes on until fields or rewards bring enough.
            if (Choices().FirstOrDefault(IsAffordable) is { Kind: not null } choice)
            {
                longestWait = Math.Max(longestWait, now - free);
                waited += now - free;
                foreach (var (good, amount) in Costs(choice))
                    m_goods[good] -= Convert.ToDouble(amount);
                // The new level counts at once, for rewards and for what fields bring, though the
                // builders stay busy until the time below.
                m_city[choice.Plot] = (choice.Kind, choice.Level);
                free = now + Row(choice).GetInt("need_time");
                m_diary.Add($"{now / 60}:{now % 60:00} {choice.Kind} {choice.Level}");
            }
        }

        var diary = string.Join(", ", m_diary);
        // No single wait may exceed 120 s, and all of them together 1800 / 8 = 225 s.
        Assert.True(longestWait <= LongestWait && waited <= HalfHour / 8, $"Nothing to do for {longestWait} s, {waited} s in all: {diary}");
        Assert.True(Castle >= 5, $"The castle only reached level {Castle}: {diary}");
        Assert.True(Row(("1", "B1", 2)).GetInt("need_time") is >= 5 and <= 30);
    }

    /// <summary>
    /// A level beyond the last has no row; the empty tree makes IsAllowed refuse it.
    /// </summary>
    JsonTree Row((string Plot, string Kind, int Level) choice) =>
        m_tables["building"].GetSubJsonTree($"{choice.Kind}.{choice.Level}") ?? new();

    JsonTree Costs((string Plot, string Kind, int Level) choice) => Row(choice).GetSubJsonTree("need_res")!;

    /// <summary>
    /// Expects a choice that has passed IsAllowed, as Costs relies on the row being there.
    /// </summary>
    bool IsAffordable((string Plot, string Kind, int Level) choice) =>
        Costs(choice).All(cost => m_goods.GetValueOrDefault(cost.Key) >= Convert.ToDouble(cost.Value));

    bool IsAllowed((string Plot, string Kind, int Level) choice) =>
        Row(choice) is { Count: > 0 } row
        && (row.GetSubJsonTree("need_build") ?? []).All(need => Best(need.Key) >= Convert.ToInt32(need.Value));

    /// <summary>What the rules allow now: the castle first, then what it waits for, then the cheapest.</summary>
    IEnumerable<(string Plot, string Kind, int Level)> Choices()
    {
        // What the next castle level asks for. A kind is awaited while its best building is below
        // that level.
        var awaited = Row(("1", "B1", Castle + 1)).GetSubJsonTree("need_build") ?? [];
        // The order is a wish, not a plan to save: if the castle is allowed but too dear, the test
        // takes the next choice that it can pay, and the goods are gone.
        return m_city.Select(pair => (pair.Key, pair.Value.Kind, pair.Value.Level + 1)).Concat(NewBuildings())
            .Where(IsAllowed)
            .OrderBy(choice => choice.Kind == "B1" ? 0 : awaited.GetInt(choice.Kind) > Best(choice.Kind) ? 1 : 2)
            .ThenBy(choice => Costs(choice).Sum(cost => Convert.ToDouble(cost.Value)));
    }

    /// <summary>
    /// Pairs each empty plot that the castle has unlocked with the kinds of its type, as long as
    /// the city has fewer of a kind than this castle allows. Without an entry in "building_num" one
    /// is allowed.
    /// </summary>
    IEnumerable<(string Plot, string Kind, int Level)> NewBuildings() =>
        from plot in m_tables["building_pos"]
        where !m_city.ContainsKey(plot.Key) && ((JsonTree)plot.Value!).GetInt("unlock_b1_lv") <= Castle
        from kind in m_tables["building"]
        where m_tables["building"].GetString(kind.Key + ".1.type") == ((JsonTree)plot.Value!).GetString("type")
            && m_city.Values.Count(building => building.Kind == kind.Key) < m_tables["building_num"].GetInt($"{Castle}.{kind.Key}", 1)
        select (plot.Key, kind.Key, 1);

    /// <summary>
    /// 0 if the city has no such building.
    /// </summary>
    int Best(string kind) =>
        m_city.Values.Where(building => building.Kind == kind).Select(building => building.Level).DefaultIfEmpty().Max();

    void Collect(int now)
    {
        // More than 240 s must have passed. In steps of 5 that is first the case at 245, and the
        // yield below is speed * 245.
        if (now - m_collected <= CollectedAfter)
            return;
        foreach (var (_, (kind, level)) in m_city)
            if (Row(("", kind, level)).GetString("effect.p_target") is { Length: > 0 } good)
                m_goods[good] = m_goods.GetValueOrDefault(good) + Row(("", kind, level)).GetFloat("effect.p_speed") * (now - m_collected);
        m_collected = now;
    }

    void CollectRewards()
    {
        foreach (var (id, task) in m_tables["task_growth"].Rows)
        {
            var (kind, level) = (task.GetString("target"), task.GetInt("target_state"));
            var done = m_city.Values.Count(building => building.Kind == kind && building.Level >= level);
            // The test for done comes first: Add on its own would mark an unfinished task as
            // rewarded. Add is false for a task that was already paid.
            if (done >= task.GetInt("target_num") && m_rewarded.Add(id))
                foreach (var (good, amount) in task.GetSubJsonTree("res")!)
                    m_goods[good] = m_goods.GetValueOrDefault(good) + Convert.ToDouble(amount);
        }
    }
}
