namespace Crownmere;

/// <summary>What an army is made up for. What isn't set doesn't matter for that kind of march.</summary>
/// <param name="Kind">What it shall do.</param>
/// <param name="Cell">Where: "k", "x" and "y", and what the page before knew of it.</param>
/// <param name="Target">What stands there.</param>
public sealed record ArmyPlan(MARCH_TP Kind, JsonTree Cell, MAP_TP Target = MAP_TP.NULL)
{
    /// <summary>Gets the army in place of the server, for those who want to do more with it.</summary>
    public UIEventCallback? Done { get; init; }

    /// <summary>Who shall lead it.</summary>
    public List<string> Heroes { get; init; } = [];

    /// <summary>What else is known of the target, as for <see cref="WorldController.GetMarchTime"/>.</summary>
    public JsonTree? Details { get; init; }

    /// <summary>The good that it shall bring home.</summary>
    public string Good { get; init; } = "";

    /// <summary>How much of it there is.</summary>
    public int Left { get; init; }

    /// <summary>Allies gather there too, so nobody takes more than he can in some hours.</summary>
    public bool IsShared { get; init; }

    /// <summary>How many soldiers there is room for with those whom they join; null where they are alone.</summary>
    public int? Room { get; init; }

    /// <summary>Whether there is work to do, at which only some soldiers of each lord can help.</summary>
    public FlagState Work { get; init; }

    public bool IsBuilding => Work is FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_DAMAGE;

    /// <summary>Whether it goes to work, for which the plainest are good enough.</summary>
    public bool IsForWork => IsBuilding || IsGathering(Kind);

    /// <summary>
    /// What is known of the player's soldiers whom these shall strengthen, by <see cref="WorldController.GetSupplyTroopsFormation"/>.
    /// </summary>
    public JsonTree? Supply { get; init; }

    /// <summary>The number of an army that gathers by itself.</summary>
    public int Number { get; init; }

    /// <summary>Who belonged to that one before.</summary>
    public JsonTree Team { get; init; } = JsonTree.Empty;

    /// <summary>Who held the place when the player began.</summary>
    public string Holder { get; init; } = "";

    /// <summary>What the server tells beforehand: the armies that the player keeps ready, the way, and how fast he gathers.</summary>
    public JsonTree Known { get; init; } = JsonTree.Empty;

    public (int K, int X, int Y) Place => (Cell.GetInt("k"), Cell.GetInt("x"), Cell.GetInt("y"));

    public static bool IsGathering(MARCH_TP kind) => kind is MARCH_TP.MARCH_TP_COLLECT or MARCH_TP.MARCH_TYPE_AUTO_COLLECT;

    /// <summary>The order for an army that is made up.</summary>
    public MarchOrder For(JsonTree army) => new(Place.K, Place.X, Place.Y, Kind) { Formation = army, Shown = Holder };
}
