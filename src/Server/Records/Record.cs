namespace Crownmere.Server;

/// <summary>
/// Something that the server remembers: a player, an alliance, a piece of the map. It names others by their ids and never holds copies
/// of them. Only a turn that has taken it may change it.
/// </summary>
public abstract class Record
{
    protected Record() => Lock(true);

    public string Id { get; internal set; } = "";

    /// <summary>What clients know of it.</summary>
    public JsonTree State { get; private set; } = new();

    /// <summary>What no client ever sees.</summary>
    public JsonTree Notes { get; private set; } = new();

    /// <summary>What the store holds, as text; null while it holds nothing.</summary>
    internal string? Saved { get; private set; }

    /// <summary>Whether it has got what it lacked, see <see cref="Records{T}.Prepare"/>.</summary>
    internal bool IsPrepared { get; set; }

    /// <summary>Whether its collection still has it.</summary>
    internal bool IsRemoved { get; set; }

    /// <summary>Gives the state a value where it has none.</summary>
    public void Default(string path, object value)
    {
        if (!State.HaveOwnValue(path))
            State.SetObject(path, value);
    }

    internal virtual void Lock(bool isLocked) => State.frozen = Notes.frozen = isLocked;

    /// <summary>Tells whoever follows it what a turn has changed.</summary>
    internal virtual void Tell(Turn turn) { }

    internal string Write() => Tovrin.SerializeObject(JsonTree.Create("state", State, "notes", Notes), known: Saved)!;

    internal void Read(string text)
    {
        var tree = JsonTree.Parse(text) ?? throw new FormatException($"The record {Id} is no tree.");
        (State, Notes) = (tree.GetSubJsonTree("state") ?? new(), tree.GetSubJsonTree("notes") ?? new());
        // A fraction may be written in another way than it was read.
        Keep(Write());
    }

    /// <summary>What it is now is what the store holds.</summary>
    internal void Keep(string text)
    {
        Saved = text;
        Lock(true);
    }

    /// <summary>Makes it what the store holds again.</summary>
    internal void Undo()
    {
        if (Saved is { } text && Write() != text)
            Read(text);
        Lock(true);
    }
}
