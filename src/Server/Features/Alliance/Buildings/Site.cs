namespace Crownmere.Server;

/// <summary>
/// A building of an alliance. Its durability follows from the clock: it grows while lords raise or mend it, and shrinks while it
/// burns.
/// </summary>
sealed class Site(JsonTree state, JsonTree row, int maxHp, long now)
{
    /// <summary>The state of the building as the kingdom keeps it.</summary>
    public JsonTree Notes => state;

    /// <summary>Its row in the table "union_build".</summary>
    public JsonTree Row => row;

    public string BuildId => state.GetString("buildId");

    public MAP_TP Kind => (MAP_TP)row.GetInt("map_type");

    /// <summary>The alliance that has set it up.</summary>
    public string Builder => state.GetString("gid");

    /// <summary>The alliance whose armies may stand there: its builders, until others take it.</summary>
    public string Holder => state.GetString("holder") is { Length: > 0 } holder ? holder : Builder;

    public FlagState State => state.GetInt("state") is > 0 and var known ? (FlagState)known : FlagState.FLAG_STATE_NORMAL;

    public int MaxHp => maxHp;

    public int Hp => (int)Exact;

    /// <summary>What it gains in a second, or loses.</summary>
    public double Speed => state.GetDouble("speed");

    public bool IsFinished => state.GetInt("first") > 0 || !state.ContainsKey("first");

    public int BurnSpeed => State == FlagState.FLAG_STATE_FIRE ? (int)-Speed : 0;

    /// <summary>Seconds until it is whole or has burnt down; 0 when nothing changes.</summary>
    public long Left => Speed == 0 ? 0 : Math.Max(1, (long)Math.Ceiling((Speed > 0 ? MaxHp - Exact : Exact) / Math.Abs(Speed)));

    double Exact => Math.Clamp(state.GetDouble("hp", MaxHp) + Speed * (now - state.GetInt64("since")), 0, MaxHp);

    /// <summary>Lets its durability change from now on.</summary>
    /// <param name="status">Its state.</param>
    /// <param name="speed">By how much in a second.</param>
    /// <param name="more">What it gains or loses at once.</param>
    public void Turn(FlagState status, double speed, double more = 0)
    {
        var hp = Math.Clamp(Exact + more, 0, MaxHp);
        (state["hp"], state["since"], state["speed"], state["state"]) = (hp, now, speed, (int)status);
    }
}
