namespace Crownmere;

/// <remarks>The two sides: who leads them, and how much life is left in all of them together.</remarks>
public abstract partial class CombatScreen
{
    const int Followed = 7;

    /// <summary>How much a unit out of a record counts, which knows only what share of its health and rage it has.</summary>
    const int Whole = 1000;

    GameObject? m_bPlayer;
    bool m_isPVPMode;

    /// <summary>All life at the beginning, with what training adds. Those who come or go later don't change it.</summary>
    protected int m_aMaxHp;

    int m_bMaxHp;

    /// <summary>The player himself leads side A, not somebody whose battle he watches.</summary>
    protected virtual bool IsOwnBattle => true;

    List<GameObject> Opponents => m_bPlayer?.GetComponent<FormationController>()?.m_heros ?? [];

    /// <summary>What the living have left; summoned units don't count.</summary>
    public static int GetHp(List<GameObject> heros) =>
        heros.Sum(static hero => hero.IsNullOrDead() || hero.IsSummonMonster() ? 0 : Life(hero).Now);

    public static int GetMaxHp(List<GameObject> heros) =>
        heros.Sum(static hero => hero.IsAlive() ? Life(hero).Most : 0);

    /// <summary>The strongest unit; none when nobody has any strength.</summary>
    public static JsonTree? GetBestPowerMonster(List<GameObject> objects) => BattleMgr.instance.GetBestPowerMonster(objects);

    void UpdateArenaInfo()
    {
        var isShown = m_battleType is GlobalManager.SN_ARENA or GlobalManager.SN_PLAYBACK or GlobalManager.SN_MAINLINE
            or GlobalManager.SN_TEST_COMBAT;
        xSubObject("arena_info").SetActive(isShown);
        if (!isShown)
            return;
        try
        {
            UpdateArenaPlayerHeadUI(xSubObject("a_player_head"), Battle.m_aPlayer);
            m_bPlayer = Battle.m_bPlayer;
            UpdateArenaPlayerHeadUI(xSubObject("b_player_head"), m_bPlayer);
            m_isPVPMode = m_battleType == GlobalManager.SN_ARENA;
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex, null, true, false);
        }
    }

    void UpdateArenaPlayerHeadUI(GameObject? panel, GameObject? player)
    {
        if (panel is null || player.Alive()?.GetPropController() is not { } side)
            return;
        var (isOpponent, hasFace) = (panel.Name == "b_player_head", side.GetString("head") != "");
        var leader = isOpponent && (m_battleType == GlobalManager.SN_MAINLINE || !hasFace) ? GetBestPowerMonster(Opponents) : null;
        var name = side.GetBool("isnpc") ? Localization.Get("Arena_NPC_6") : side.GetString("name");
        panel.GetWidget<Label>("actor_name").SetText(name != "" ? name
            : isOpponent ? Localization.Get(leader?.GetString("name") ?? "") : Actor?.GetMainActorController().lordName);
        var head = panel.FindComponent<XLordHeadIcon>()!;
        if (leader is not null)
            head.SetIcon(leader.GetString("icon"), leader.GetString("headBox"));
        else if ((isOpponent || !IsOwnBattle && hasFace) && m_battleType == GlobalManager.SN_ARENA)
            ShowLord("uidk");
        else if (isOpponent && m_battleType == GlobalManager.SN_MAINLINE)
            return;
        else if (Actor is not null)
            head.SetSelfHead();
        else
            ShowLord("uid");

        void ShowLord(string key) => head.SetHead2(side.GetString("head"), side.GetString(key), side.GetInt("p_head"),
            side.GetString("headBox"), side.GetString("lordShow"));
    }

    /// <summary>Follows the life of the opponents.</summary>
    void DefenseTeamBtns()
    {
        m_bMaxHp = GetMaxHp(Opponents);
        ShowOpponentHp();
        foreach (var unit in Opponents.TakeLast(Followed))
            if (!unit.IsTower())
                unit.GetEventController().SetEventListener("property_change.hp", this, OnOpponentHp);
    }

    void OnOpponentHp(XEvent e)
    {
        if (e.ps.GetGameObject("go")?.IsCaptive() == false)
            ShowOpponentHp();
    }

    // Battles without a face for each side don't show it.
    protected void ShowOwnHp() => Optional<XActiveSkillButton>("a_player_head")?.SetRageBar(Share((GetHp(m_heros), m_aMaxHp)));

    void ShowOpponentHp() => xWidget<XActiveSkillButton>("b_player_head").SetRageBar(Share((GetHp(Opponents), m_bMaxHp)));

    static (int Now, int Most) Life(GameObject unit) => unit.GetComponent<CombatController>() is { } combat
        ? (combat.GetHP(), combat.GetMaxHP()) : Recorded(unit, "hp_percent", 1);

    static (int Now, int Most) Rage(GameObject unit) => unit.GetComponent<CombatController>() is { } combat
        ? (combat.GetRage(), combat.GetMaxRage()) : Recorded(unit, "rage_percent", 0);

    static (int Now, int Most) Recorded(GameObject unit, string share, float first) =>
        ((int)(Whole * unit.GetPropController().GetFloat(share, first)), Whole);

    static float Share((int Now, int Most) value) => value.Most > 0 ? (float)value.Now / value.Most : 0;
}
