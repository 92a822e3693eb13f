namespace Crownmere.Server;

/// <summary>A round of the mine war.</summary>
/// <param name="War">The war to which it belongs.</param>
/// <param name="Number">1 for the war's first.</param>
/// <param name="SignEnd">Until when lords sign up for it.</param>
/// <param name="Ready">Until when armies wait.</param>
/// <param name="Opening">When the great smeltery opens.</param>
/// <param name="Bursts">When minerals burst out of the ground.</param>
public sealed record MineRound(int War, int Number, long SignEnd, long Start, long Ready, long Opening, long End, List<long> Bursts)
{
    /// <summary>The name of all that belongs to it.</summary>
    public string Id => $"{War}-{Number}";
}

/// <summary>How far the operator has moved the mine war ahead, in seconds.</summary>
public sealed class MineClock : Record;

/// <summary>When the rounds of the mine war take place. Each day is a war of its own, with the same rounds.</summary>
public sealed class MineRounds(GameServer server) : ActionGroup(server)
{
    /// <summary>The wars that lords had fought before the world began that players know.</summary>
    const int Earlier = 11;

    readonly Records<MineClock> m_clocks = new(server, "mine_clock");

    /// <summary>The number of today's war.</summary>
    internal int War => (int)((Now + Ahead - World) / Span.Day) + 1 + Earlier;

    /// <summary>The round that is played now; none between two.</summary>
    internal MineRound? Running => Of(War).Find(round => round.Start <= Now && Now < round.End);

    long Ahead => m_clocks.Find("1")?.State.GetInt64("ahead") ?? 0;

    long World => Server.Clock.DayOf(Server.Realm.Born);

    /// <summary>The rounds of a war, the first one first.</summary>
    internal List<MineRound> Of(int war) =>
        Server.Tables["mine_war_rule"].GetKeys().ConvertAll(number => Of(war, int.Parse(number)));

    internal MineRound Of(int war, int number)
    {
        var row = Server.Tables.Row("mine_war_rule", $"{number}");
        var start = World + (war - 1L - Earlier) * Span.Day + row.GetInt64("start") - Ahead;
        return new(war, number, start - row.GetInt64("sign_end"), start, start + row.GetInt64("ready_time"),
            start + Server.Tables["mine_war_coordinate"].GetInt64(WonderRules.Smeltery + ".first_time_open"), start + row.GetInt64("time"),
            row.GetIntList("bursts").ConvertAll(time => start + time));
    }

    /// <summary>The players have the mines for themselves.</summary>
    internal bool IsCalm
    {
        get => m_clocks.Find("1")?.State.GetBool("calm") == true;
        set => TakeClock().State["calm"] = value;
    }

    /// <summary>Brings a moment of the war about now.</summary>
    internal void Bring(long moment) => TakeClock().State.AddInt64("ahead", Math.Max(0, moment - Now));

    MineClock TakeClock() => m_clocks.Find("1") is { } known ? m_clocks.Take(known) : m_clocks.Create("1");
}
