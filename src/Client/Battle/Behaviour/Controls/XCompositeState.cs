namespace Crownmere;

/// <summary>
/// Holds the control states that a unit suffers at the same time, such as stunned and knocked back. A new control joins those that allow
/// it and ends the others.
/// </summary>
public sealed class XCompositeState(string name, BehaviorController ctrl) : XBehaviorState(name, ctrl)
{
    static readonly string[] s_onHelplessUnit = ["Dizzy", "LeanBackAndDizzy", "Nightmare", "HitBack", "HitFly", "Frozen", "Bounce"];

    /// <summary>What may join a held control.</summary>
    static readonly Dictionary<string, string[]> s_compatibleTable = new()
    {
        ["Frozen"] = s_onHelplessUnit,
        ["Dizzy"] = s_onHelplessUnit,
        ["LeanBackAndDizzy"] = s_onHelplessUnit,
        ["Nightmare"] = s_onHelplessUnit,
        ["HitBack"] = ["Dizzy", "LeanBackAndDizzy", "Nightmare", "HitBack", "Frozen"],
        ["HitFly"] = ["Dizzy", "LeanBackAndDizzy", "Nightmare", "HitFly", "Frozen"],
        ["Bounce"] = ["Bounce", "Nightmare", "Dizzy", "LeanBackAndDizzy", "Frozen"],
    };

    readonly List<XCompatibleState> m_states = [];

    public override string desc => string.Concat(m_states.Select(static s => s.name));

    /// <summary>Whether control <paramref name="b"/> may join a held <paramref name="a"/>.</summary>
    public static bool IsCompatible(string a, string b) => s_compatibleTable.TryGetValue(a, out var others) && others.Contains(b);

    public int GetSubStateCount() => m_states.Count;

    /// <summary>The held state of a control, such as "Dizzy".</summary>
    public XCompatibleState? GetSubState(string control) => m_states.Find(s => s.control == control);

    public override void Start(JsonTree cfg)
    {
        // They belong to the control that begins with them.
        m_statePs = JsonTree.Empty;
        AddCompatibleState(cfg);
    }

    public override void End()
    {
        while (m_states is [.., var last])
        {
            m_states.RemoveAt(m_states.Count - 1);
            last.Exit();
        }
    }

    public override void Pause()
    {
        base.Pause();
        m_states.ForEach(static s => s.Pause());
    }

    public override void Resume()
    {
        base.Resume();
        m_states.ForEach(static s => s.Resume());
    }

    public override void AddSeconds(float sec) => m_states.ForEach(s => s.AddSeconds(sec));

    // A control that ends leaves the list, and the one behind it waits for the next frame.
    public override void OnSmartUpdate()
    {
        for (var i = 0; i < m_states.Count; i++)
            m_states[i].OnSmartUpdate();
    }

    /// <summary>
    /// The control that it is named after may be over while others go on, and can come again. One that only holds the unit may last longer
    /// the second time.
    /// </summary>
    public override bool IsDoing(string new_state) => base.IsDoing(new_state) && GetSubState(new_state) is not (null or XHoldState);

    public override bool CanTransferTo(string new_state, JsonTree ps) =>
        new_state is "Happy" or "CombatOver" or "Death" or "Alert" or "Dizzy" or "LeanBackAndDizzy" or "Nightmare" or "HitBack" or "Frozen"
            or "Bounce";

    public override bool CanComposite(string new_state, JsonTree ps) =>
        m_states.Exists(s => IsCompatible(s.control, new_state));

    public override void AddCompatibleState(JsonTree cfg)
    {
        var control = cfg.GetString("name");
        foreach (var other in m_states.FindAll(s => !IsCompatible(s.control, control)))
        {
            m_states.Remove(other);
            other.Exit();
        }
        if (GetSubState(control) is { } earlier)
        {
            if (earlier is XHoldState hold && hold.Outlasts(cfg))
                return;
            m_states.Remove(earlier);
            earlier.Exit();
        }
        if (m_behaviorCtrl.GetCompatibleState("_" + control) is not { } state)
            return;
        m_states.Add(state);
        state.Start(this, cfg);
    }

    /// <summary>Ends one control. With the last one gone the unit turns to what it did before.</summary>
    public override void RemoveCompatibleState(string name)
    {
        if (m_states.FindLast(s => s.name == name) is { } state)
        {
            m_states.Remove(state);
            state.Exit();
        }
        if (m_states.Count == 0)
            Finish();
    }

    public override bool IsTrackable() => m_states.TrueForAll(static s => s.IsTrackable());

    public override bool IsCanUseActivateSkill() => m_states.TrueForAll(static s => s.IsCanUseActivateSkill());

    public override bool IsCanPauseAnimation() => m_states.TrueForAll(static s => s.IsCanPauseAnimation());
}
