namespace Crownmere.Server;

/// <summary>A player: his state as the client knows it, what only the server remembers of him, and his connection while he is here.</summary>
public sealed partial class Player(string id, JsonTree state, JsonTree notes)
{
    public string Id { get; } = id;

    /// <summary>The tree that the client receives at log-in and keeps in step with the replies.</summary>
    public JsonTree State { get; } = state;

    /// <summary>What the client never sees.</summary>
    public JsonTree Notes { get; } = notes;

    public string Key => State.GetString("uidk");

    public string Name => State.GetString("name");

    /// <summary>Set while the player's socket is open and logged in.</summary>
    public Gate? Gate { get; set; }

    public AnswerBook Answers { get; } = new();

    /// <summary>True when an action may have changed the player since he was last saved.</summary>
    public bool Touched { get; set; }

    /// <summary>Gives the state a value where it has none.</summary>
    public void Default(string path, object value)
    {
        if (!State.HaveOwnValue(path))
            State.SetObject(path, value);
    }

    /// <summary>The state's two halves at log-in: what the player has (city, bag, heroes), and everything that says who he is.</summary>
    public JsonTree Half(bool ofPossessions)
    {
        var half = new JsonTree();
        foreach (var (key, value) in State)
            if (ofPossessions == (value is JsonTree && key is not ("lord" or "user_info")))
                half[key] = value;
        return half;
    }

    /// <summary>Sends a message to the player's client; without a connection it is lost, as the next log-in brings the whole state.</summary>
    public void Push(short number, JsonTree message) => Gate?.Send(number, message);
}
