namespace Crownmere;

/// <remarks>The lord's level, which follows from his experience, and the stamina that comes back with time.</remarks>
public sealed partial class MainActorController
{
    int m_lordLv;

    public int level => Player.GetInt("lord.lv");

    public int lordLv => level;

    public int exp => Player.GetInt("lord.exp");

    /// <summary>The level before the last rise that the player was told of, or will be.</summary>
    public int lastLordLv { get; private set; }

    /// <summary>The lord has risen while the player was away from the city; he is told when he comes back.</summary>
    public bool needShowLvUp { get; set; }

    public int stamina => VigourRules.At(Tables, Player.GetInt("stamina"), Player.GetInt("re_st"), Now);

    public bool IsStaminaEnough(int needStamina) => stamina >= needStamina;

    public void SetStamina(int stamina, int lastRefreshTime) =>
        Player.UpdatePropertySet(new() { ["stamina"] = stamina, ["re_st"] = lastRefreshTime });

    static JsonTree Levels => ConfigManager.GetTable("lord_exp");

    /// <summary>Experience since the present level began.</summary>
    public int LevelExp => exp - Levels.GetInt($"{level}");

    /// <summary>Experience from the present level to the next.</summary>
    public int maxExp => Levels.GetInt($"{level + 1}") - Levels.GetInt($"{level}");

    public void LordLevelUp() => UILordLevelUp.Show();

    /// <summary>Tells the player what his fights have brought while he was away: who has joined him, and his lord's new level.</summary>
    public void CatchUpOnNews()
    {
        if (GuideActionManager.s_add_hero_data.Count > 0)
            GuideActionManager.MeetLate();
        if (!needShowLvUp)
            return;
        needShowLvUp = false;
        LordLevelUp();
    }

    void OnExperienceChanged(XEvent e)
    {
        var reached = Levels.GetKeysArray().Where(level => Levels.GetInt(level) <= exp)
            .Select(level => int.Parse(level)).DefaultIfEmpty().Max();
        if (reached != level)
            Player.UpdatePropertySet(new() { ["lord.lv"] = reached });
    }

    void OnLevelChanged(XEvent e)
    {
        if (level <= m_lordLv)
            return;
        // Levels of which he hasn't heard yet count with this one.
        (lastLordLv, m_lordLv) = (needShowLvUp ? lastLordLv : m_lordLv, level);
        needShowLvUp = GlobalManager.currentState?.name != GlobalManager.SN_CITY;
        if (!needShowLvUp)
            LordLevelUp();
    }

    /// <summary>
    /// Takes note of each point as soon as it is back. So whoever shows the stamina hears of it, and this here, which then awaits the next.
    /// </summary>
    void AwaitStamina()
    {
        if (stamina < VigourRules.Full)
            TimerMgr.instance.SetDelayTimer(this, nameof(AwaitStamina), VigourRules.ToNext(Tables, Player.GetInt("re_st"), Now) + 1, () =>
                SetStamina(stamina, (int)VigourRules.Since(Tables, Player.GetInt("stamina"), Player.GetInt("re_st"), Now)));
    }

    void OnStamina(XEvent e) => AwaitStamina();
}
