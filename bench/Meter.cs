using System.Diagnostics;

namespace Crownmere.Bench;

/// <summary>Takes times and counts allocated bytes.</summary>
public static class Meter
{
    const int Rounds = 15;

    /// <summary>
    /// Milliseconds for one call of each action: the middle of several rounds. The actions take turns, so that
    /// other work on the machine slows them alike, and garbage collections count where they happen.
    /// </summary>
    public static double[] Milliseconds(params Action[] actions)
    {
        var repeats = Array.ConvertAll(actions, WarmUp);
        var times = Array.ConvertAll(actions, _ => new double[Rounds]);
        for (var round = 0; round < Rounds; round++)
        {
            for (var i = 0; i < actions.Length; i++)
                times[i][round] = Time(actions[i], repeats[i]);
        }
        return Array.ConvertAll(times, rounds => rounds.Order().ElementAt(Rounds / 2));
    }

    public static double Nanoseconds(Action action) => Milliseconds(action)[0] * 1e6;

    /// <summary>Bytes that one call allocates on this thread.</summary>
    public static double AllocatedBytes(Action action)
    {
        const int calls = 1000;
        action();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < calls; i++)
            action();
        return (GC.GetAllocatedBytesForCurrentThread() - before) / (double)calls;
    }

    /// <summary>Runs an action until it is compiled for speed; returns how many calls fill a round.</summary>
    static int WarmUp(Action action)
    {
        var watch = Stopwatch.StartNew();
        var calls = 0;
        for (; watch.ElapsedMilliseconds < 500; calls++)
            action();
        return Math.Max(1, calls / 15);
    }

    static double Time(Action action, int repeats)
    {
        var start = Stopwatch.GetTimestamp();
        for (var i = 0; i < repeats; i++)
            action();
        return Stopwatch.GetElapsedTime(start).TotalMilliseconds / repeats;
    }
}
