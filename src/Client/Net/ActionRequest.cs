namespace Crownmere;

/// <summary>An action that is asked of the server, with all that the game must know until its answer has come.</summary>
/// <param name="action">Its name, such as "HeroAction.summonHero".</param>
/// <param name="fields">A form field for each member.</param>
/// <param name="handler">Hears what came of it.</param>
public sealed class ActionRequest(string action, JsonTree? fields = null, RequestHandler? handler = null)
{
    readonly GameObject? m_asker = GlobalManager.main_actor;

    public string Action { get; } = action;

    /// <summary>The caller's own tree, to which each attempt adds what the server must know.</summary>
    // A frozen tree, such as the shared empty one, would refuse that.
    public JsonTree Fields { get; } = Agreement.AddTo(fields is null ? new() : fields.frozen ? fields.Clone() : fields);

    /// <summary>Stays as it is at each attempt: what was done once, and whose answer was lost, isn't done again.</summary>
    public string Id { get; } = LocalUIDGenerator.NextUID();

    /// <summary>The player hasn't asked for it, see <see cref="ZemBridge.Quietly"/>.</summary>
    public bool IsQuiet { get; } = ZemBridge.IsQuiet;

    /// <summary>A sign says that the game waits for the answer.</summary>
    public bool ShowsWaiting { get; init; } = true;

    /// <summary>The handler also hears of refusals, and the player is told nothing.</summary>
    public bool HearsRefusals { get; init; }

    /// <summary>Lost connections are reported at all.</summary>
    public bool ReportsLostLine { get; init; } = true;

    /// <summary>Later actions wait for this one.</summary>
    public bool HoldsOthers { get; init; } = true;

    /// <summary>A routine waits, and must hear something.</summary>
    public bool IsAwaited { get; init; }

    /// <summary>The answer is heard also when the player who asked has logged out.</summary>
    public bool IsForAnyone { get; init; }

    /// <summary>Runs when the player has been told that the server refused, for what waits for the answer.</summary>
    public Action<string, JsonTree>? Refused { get; init; }

    /// <summary>Stands in the address, since a log-in proves there who plays.</summary>
    public JsonTree Query { get; init; } = JsonTree.Empty;

    public string Script { get; init; } = "proxy.php";

    /// <summary>How often it has failed.</summary>
    public int Failures { get; set; }

    internal void Answer(string error, JsonTree data) => Tell(() => handler?.Invoke(Action, Fields, error, data));

    /// <summary>Tells that nothing came of it, though the handler doesn't hear of refusals.</summary>
    /// <remarks>What is asked then to see how things are isn't the player's question.</remarks>
    internal void Refuse(string error, JsonTree reply) => Tell(() => ZemBridge.Quietly(() => Refused?.Invoke(error, reply)));

    /// <summary>Nobody but the player who asked hears of the answer, if there was one.</summary>
    void Tell(Action tell)
    {
        if (!IsForAnyone && m_asker is not null && m_asker != GlobalManager.main_actor)
            return;
        GlobalManager.Guard(IsQuiet ? () => ZemBridge.Quietly(tell) : tell);
    }
}
