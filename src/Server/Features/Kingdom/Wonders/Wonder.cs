namespace Crownmere.Server;

/// <summary>
/// A wonder, a temple or a check point: who holds it, and when lords fight for it. Most have contests with peace between them; the
/// others stay open from their first day on.
/// </summary>
/// <param name="state">What its kingdom keeps of it.</param>
/// <param name="id">Its row in the table of its map.</param>
/// <param name="row">That row.</param>
/// <param name="k">Its kingdom.</param>
/// <param name="opening">When lords may fight for it first.</param>
/// <param name="now">The time.</param>
/// <param name="closing">When the war is over that it belongs to; 0 without one.</param>
sealed class Wonder(JsonTree state, string id, JsonTree row, int k, long opening, long now, long closing = 0)
{
    public string Id => id;

    public JsonTree Row => row;

    public WonderType Type => row.GetEnum<WonderType>("type");

    public int K => k;

    public (int X, int Y) Place => (row.GetInt("pos.x"), row.GetInt("pos.y"));

    /// <summary>
    /// "gid" and "uid", who holds it "since" when; how often it was "won"; "held", the seconds of all who have held it before, in the
    /// ancient realm by season; "lost", until when alliances keep its bonuses that have lost it.
    /// </summary>
    public JsonTree Notes => state;

    /// <summary>Since when its present lord leads those who hold it. They may have held it longer.</summary>
    public long LedSince => state.GetInt64("led", state.GetInt64("since"));

    public bool IsCheckPoint => Type == WonderType.CheckPoint;

    public bool IsTemple => Type is WonderType.Temple or WonderType.TypeAncientTemple;

    public bool HasContests => Contest > 0;

    /// <summary>When the present contest has begun, or the next one does.</summary>
    public long Start => state.GetInt64("start") is > 0 and var planned ? planned
        : !HasContests || now < opening + Contest ? opening
        : opening + ((now - opening - Contest) / Round + 1) * Round;

    public long End => HasContests ? Start + Contest : closing;

    public bool IsContested => End > 0 ? now >= Start && now < End : now >= Start || state.GetInt("open") == 1;

    /// <summary>Nobody has come out of a contest as its lord yet.</summary>
    public bool IsNew => state.GetInt("won") == 0;

    /// <summary>From the beginning of a contest to that of the next one.</summary>
    public long Round => row.GetInt64("wonder_time") + Contest;

    /// <summary>The bonuses that a temple gives: more with each contest.</summary>
    public List<int> Blessings(int after = 0) => row.GetSubJsonTreeList("blessings") is { Count: > 0 } steps
        ? steps[Math.Min(state.GetInt("won") + after, steps.Count - 1)].GetIntList("ids") : [];

    long Contest => row.GetInt64("occupy_time");
}
