namespace Crownmere;

/// <summary>
/// The red dots: which button, tab or list item has something to do. Dots have dotted names like "hero.12"; one that is
/// set shows on every name above it too. The player can switch off the dots of a name and all below it.
/// </summary>
public sealed partial class GuideController : XActorBehaviour
{
    public const string GUIDE_BUILD = "guide_build";
    public const string A_Ancient_Node = "Ancient.";
    public const string A_AncientWar = "AncientWar";
    public const string A_ZhongZhiChengCheng = "ZhongZhiChengCheng";
    public const string A_YuanGuDaShiJi = "YuanGuDaShiJi";
    public const string A_RongYuZhiZhan = "RongYuZhiZhan";

    const string ChangeEvent = "ui_guide_point.";
    const string OpenState = "RedPointOpenState.";
    const string GemSwitch = "OpenGemRedState";

    /// <summary>1 or 0 for a dot that was set itself, else the number of set dots below.</summary>
    readonly Dictionary<string, int> m_nodeStates = [];
    readonly Dictionary<string, JsonTree> m_guideTempData = [];

    public override void OnStart()
    {
        GuideActionManager.Init();
        PlayerPrefsManager.SetString("heroResPath", "", 0);
        PlayerPrefsManager.SetString("jiemi_guide_id", "", 0);
        Player.SetPropertyChangeEventListener("dungeonView.dungeon", this, OnLevelWon);
        PlayerEvents.SetEventListener("guide_action_run", this, GuideActionManager.RunWaiting);
    }

    public void SetHandleState(string fullNodeName, bool state)
    {
        if (IsSet(fullNodeName) == state)
            return;
        m_nodeStates[fullNodeName] = state ? 1 : 0;
        CountInParents(fullNodeName, state ? 1 : -1);
        PlayerEvents.FireEvent(ChangeEvent + fullNodeName);
    }

    /// <summary>Sets these dots of a family and clears all others, also of what has left it: "hero" with "3" and "12".</summary>
    public void SetHandleStates(string family, IReadOnlySet<string> names)
    {
        var begin = family + ".";
        foreach (var node in m_nodeStates.Keys.Where(node => node.StartsWith(begin, StringComparison.Ordinal)).ToList())
            SetHandleState(node, names.Contains(node[begin.Length..]));
        foreach (var name in names)
            SetHandleState(begin + name, true);
    }

    /// <summary>Clears a dot and every other whose name begins with the same letters, "ab" with "a".</summary>
    public void CleanHandleState(string fullNodeName)
    {
        if (m_nodeStates.TryGetValue(fullNodeName, out var count))
        {
            foreach (var node in m_nodeStates.Keys)
            {
                if (node.StartsWith(fullNodeName, StringComparison.Ordinal))
                    m_nodeStates[node] = 0;
            }
            CountInParents(fullNodeName, -count);
        }
        PlayerEvents.FireEvent(ChangeEvent + fullNodeName);
    }

    /// <summary>Whether there is something to do, also where the player doesn't want to see a dot for it.</summary>
    public bool IsSet(string fullNodeName) => m_nodeStates.GetValueOrDefault(fullNodeName) > 0;

    /// <summary>Whether a dot shows: it is set and not all that made it so is switched off.</summary>
    public bool IsNeedHandle(string fullNodeName) =>
        IsNeedHandle(fullNodeName, fullNodeName + ".", static _ => true);

    /// <summary>Whether a dot shows when one branch doesn't count. Here every name with the same first letters counts as below.</summary>
    public bool IsNeedHandle(string fullNodeName, string ignoreNodeName) =>
        IsNeedHandle(fullNodeName, fullNodeName, node => ignoreNodeName == ""
            || !node.StartsWith(ignoreNodeName, StringComparison.Ordinal)
                && !ignoreNodeName.StartsWith(node + ".", StringComparison.Ordinal));

    /// <summary>Whether another of the player's heroes shows a dot.</summary>
    public bool IsNeedHandleExceptHeroId(string heroId) => Player.GetTree("heroView.had")
        .GetKeys().Exists(id => id != heroId && IsNeedHandle("hero." + id));

    public void SetEventListener(string fullNodeName, Component behaviour, CsCallbackFunc csfunc) =>
        PlayerEvents.SetEventListener(ChangeEvent + fullNodeName, behaviour, csfunc);

    public void RemoveEventListener(string fullNodeName, Component behaviour, CsCallbackFunc csfunc) =>
        PlayerEvents.RemoveEventListener(ChangeEvent + fullNodeName, behaviour, csfunc);

    public bool GetRedPointOpenState(string fullNodeName) => PlayerPrefs.GetInt(SwitchKey(fullNodeName), 1) == 1;

    public void SetRedPointOpenState(string fullNodeName, bool b)
    {
        PlayerPrefs.SetInt(SwitchKey(fullNodeName), b ? 1 : 0);
        PlayerEvents.FireEvent(ChangeEvent + OpenState + fullNodeName, JsonTree.Create("state", b));
    }

    /// <summary>Whether the player left the dots of this name and of all above it switched on.</summary>
    public bool GetFullNodeNameIsOpenState(string fullNodeName) =>
        GetRedPointOpenState(fullNodeName) && Parents(fullNodeName).All(GetRedPointOpenState);

    public bool GetHeroRedPointOpenState(string hero_id) => GetRedPointOpenState("hero." + hero_id);

    public void SetHeroRedPointOpenState(string hero_id, bool b)
    {
        SetRedPointOpenState("hero." + hero_id, b);
        SetRedPointOpenState("strength_hero." + hero_id, b);
    }

    public bool GetGemRedOpenState() => GetRedPointOpenState(GemSwitch);

    public void SetGemRedOpenState(bool v) => SetRedPointOpenState(GemSwitch, v);

    public bool GetAncientRedOpenState(string nodeName) => GetRedPointOpenState(A_Ancient_Node + nodeName);

    public void SetAncientRedOpenState(string nodeName, bool v) => SetRedPointOpenState(A_Ancient_Node + nodeName, v);

    /// <summary>Keeps data that one screen leaves for the next.</summary>
    public void SetGuideTempData(string id, JsonTree data) => m_guideTempData[id] = data;

    public JsonTree? GetGuideTempData(string id) => m_guideTempData.GetValueOrDefault(id);

    public void RemoveGuideTempData(string id) => m_guideTempData.Remove(id);

    static void OnLevelWon(XEvent e) => GuideManager.instance?.UpdateGuiding();

    bool IsNeedHandle(string name, string begin, Predicate<string> counts)
    {
        if (!IsSet(name) || !GetFullNodeNameIsOpenState(name))
            return false;
        var any = false;
        foreach (var (node, count) in m_nodeStates)
        {
            if (count <= 0 || node == name || !node.StartsWith(begin, StringComparison.Ordinal))
                continue;
            if (counts(node) && GetFullNodeNameIsOpenState(node))
                return true;
            any = true;
        }
        return !any;
    }

    void CountInParents(string name, int change)
    {
        foreach (var parent in Parents(name))
            m_nodeStates[parent] = Math.Max(0, m_nodeStates.GetValueOrDefault(parent) + change);
    }

    string SwitchKey(string name) => $"{OpenState}{Player.GetString("lord.uidk")}.{name}";

    /// <summary>For "a.b.c" the names "a" and "a.b".</summary>
    static IEnumerable<string> Parents(string name)
    {
        for (var dot = name.IndexOf('.'); dot >= 0; dot = name.IndexOf('.', dot + 1))
            yield return name[..dot];
    }
}
