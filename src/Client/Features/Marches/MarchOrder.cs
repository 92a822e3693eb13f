namespace Crownmere;

/// <summary>What the player orders an army to do. What isn't set doesn't matter for that kind of march.</summary>
/// <param name="K">The target.</param>
/// <param name="X">The target.</param>
/// <param name="Y">The target.</param>
/// <param name="Kind">What the army shall do there.</param>
public sealed record MarchOrder(int K, int X, int Y, MARCH_TP Kind)
{
    /// <summary>The rally that it joins.</summary>
    public string MassId { get; init; } = "";

    /// <summary>"lord", "hero" and "soldier"; none for those who only carry or look.</summary>
    public JsonTree? Formation { get; init; }

    /// <summary>The goods of a transport, as "k" and "v".</summary>
    public List<JsonTree>? Resources { get; init; }

    /// <summary>How often a monster is attacked in a row.</summary>
    public int? AtkNum { get; init; }

    /// <summary>Seconds that a new rally gathers.</summary>
    public int LastTime { get; init; }

    /// <summary>The rally sets out in time, whoever is missing.</summary>
    public bool OnTime { get; init; }

    public MarchGroupBuildType GroupBuildType { get; init; }

    /// <summary>The soldiers that the leader of a rally asks for.</summary>
    public string RecoSoldier { get; init; } = "";

    public string TaskParam { get; init; } = "";

    /// <summary>Who held the place when the player chose his army; "" for nobody, and null where that doesn't matter.</summary>
    public string? Shown { get; init; }

    /// <summary>The order as the server reads it.</summary>
    public JsonTree ToTree()
    {
        var order = JsonTree.Create("k", K, "x", X, "y", Y, "tp", (int)Kind);
        Add("massId", MassId, MassId != "");
        order["formation"] = Formation;
        Add("resources", Resources, Resources is not null);
        Add("atkNum", AtkNum, AtkNum is not null);
        Add("lastTime", LastTime, LastTime != 0);
        Add("onTime", 1, OnTime);
        Add("isPublishBuild", (int)GroupBuildType, GroupBuildType != MarchGroupBuildType.GROUP_BUILD_NULL);
        Add("emoji", Formation?.GetString("emoji"), Formation?.GetString("emoji") is { Length: > 0 });
        Add("recoSoldier", RecoSoldier, RecoSoldier != "");
        Add("taskParam", TaskParam, TaskParam != "");
        Add("shown", Shown, Shown is not null);
        return order;

        void Add(string key, object? value, bool isThere)
        {
            if (isThere)
                order[key] = value;
        }
    }
}
