using System.Diagnostics;

namespace Crownmere.Tests;

/// <summary>
/// How long tests wait for what happens beside the game, such as an answer through a real line: longer than a machine needs that
/// is busy with much else. Whoever waits in vain says for what.
/// </summary>
static class Patience
{
    public static readonly TimeSpan Longest = TimeSpan.FromMinutes(3);

    /// <summary>Lets frames pass until something has happened.</summary>
    /// <param name="happened">Whether it has.</param>
    /// <param name="frame">Runs a frame.</param>
    /// <param name="what">What is awaited, in words or in code.</param>
    /// <param name="details">What helps to see why it didn't happen.</param>
    public static void Until(Func<bool> happened, Action frame, string what, Func<string> details)
    {
        for (var start = Stopwatch.GetTimestamp(); !happened(); Thread.Sleep(1))
        {
            Assert.True(Stopwatch.GetElapsedTime(start) < Longest, $"This was awaited in vain: {what}\n{details()}");
            frame();
        }
    }
}
