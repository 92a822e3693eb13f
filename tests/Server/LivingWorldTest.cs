using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>A world in which the neighbours act of their own accord while somebody is there.</summary>
public abstract class LivingWorldTest : SavedWorldTest
{
    const int Moment = 50;

    /// <summary>All records of a kind as they are saved.</summary>
    protected IReadOnlyCollection<T> Read<T>(string kind) where T : Crownmere.Server.Record, new() => new Records<T>(Server, kind).All;

    protected static void Arm(Player lord, string kind, int count) => lord.State.SetSubJsonTree("soldier_list." + kind,
        JsonTree.Create("soldier_id", kind, "sum", count, "curnum", count, "hurt", 0, "cnum", 0));

    /// <summary>Lets time pass as it does while somebody plays.</summary>
    protected void Live(int seconds)
    {
        for (; seconds > 0; seconds -= Moment)
        {
            Clock.Advance(Math.Min(seconds, Moment));
            Server.Tick();
        }
    }

    protected void AssertNothingFailed() =>
        Assert.False(Log.Exists(static line => line.Contains("failed")), Log.Find(static line => line.Contains("failed")));
}
