using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>
/// A world of the test's own: a folder for its saves, a clock that stands still, and a server that opens it again and again.
/// </summary>
public abstract class SavedWorldTest : IDisposable
{
    protected string SaveFolder { get; } = Directory.CreateTempSubdirectory("crownmere-").FullName;

    /// <summary>The clock of the machine. The server's own may be ahead of it.</summary>
    protected ManualClock Clock { get; } = new();

    protected List<string> Log { get; } = [];

    /// <summary>The server that was opened last.</summary>
    protected GameServer Server { get; private set; } = null!;

    protected long Now => Server.Clock.Now;

    /// <summary>The only player. Other lords have no account.</summary>
    protected Player Player => Server.Players.WithAccount.Single();

    protected ServerOptions Usual =>
        new() { SaveFolder = SaveFolder, Clock = Clock, Seed = Luck.Of(this), Log = line => { lock (Log) Log.Add(line); } };

    public virtual void Dispose()
    {
        Server.Stop().Wait();
        Directory.Delete(SaveFolder, recursive: true);
    }

    protected GameServer Open(ServerOptions? options = null) => Server = new(options ?? Usual);

    /// <summary>Changes what the server knows of the only player.</summary>
    protected void Change(Action<JsonTree> change) => Server.InTurn(() => change(Server.Players.Take(Player).State));
}
