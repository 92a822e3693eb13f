namespace Crownmere;

/// <summary>What all screens say of a building of an alliance: its state, its durability, and how far work on it has
/// come.</summary>
static class SiteView
{
    static readonly Dictionary<FlagState, (string Text, string Tint)> s_states = new()
    {
        [FlagState.FLAG_STATE_BUILDING] = ("queue_type_3", Tints.Better),
        [FlagState.FLAG_STATE_NORMAL] = ("word_normal", Tints.Better),
        [FlagState.FLAG_STATE_FIRE] = ("Rampart_21", Tints.Worse),
        [FlagState.FLAG_STATE_DAMAGE] = ("word_damage", Tints.Worse),
        [FlagState.FLAG_STATE_INVALID] = ("word_invalid", ""),
        [FlagState.FLAG_STATE_CAN_COLLECT] = ("march_state_5_5", Tints.Better),
        [FlagState.FLAG_STATE_COLLECTING] = ("march_state_5_4", Tints.Better),
        [FlagState.FLAG_STATE_REMOVE] = ("notice_indemolition", Tints.Worse),
    };

    public static FlagState State(JsonTree site) => site.GetEnum<FlagState>("status");

    /// <summary>Its land isn't joined to that of the alliance, so it is of no use.</summary>
    public static bool IsCutOff(JsonTree site) => site.GetEnum<TerritoryStatus>("isActivity") == TerritoryStatus.T_NOT_ACTIVITY
        && State(site) is not (FlagState.FLAG_STATE_BUILDING or FlagState.FLAG_STATE_FIRE or FlagState.FLAG_STATE_REMOVE);

    /// <summary>The text key of a building's state.</summary>
    public static string Key(JsonTree site) => StateOf(site).Text;

    /// <summary>A building's state in a word of its colour, for light grounds.</summary>
    public static string Word(JsonTree site)
    {
        var (text, tint) = StateOf(site);
        return text == "" ? "" : $"{tint}{Localization.Get(text)}{(tint == "" ? "" : "[-]")}";
    }

    /// <summary>Its full durability; messages may leave it out.</summary>
    public static int MaxHp(JsonTree site) => site.GetInt("maxHp") is > 0 and var told ? told
        : ZemUnionController.GetUnionBuildingMaxHp(site.GetString("buildId"), GlobalManager.IS_ANCIENT);

    /// <summary>Work on it takes hours, so the player sees each hundredth.</summary>
    public static string Share(double hp, int maxHp) => maxHp < 1 ? "" : XUtil.ToFullPercent(hp / maxHp);

    /// <summary>Seconds until it has burnt down.</summary>
    public static int BurnsFor(int hp, JsonTree site) => site.GetInt("burnSpeed") is > 0 and var speed ? hp / speed : 0;

    /// <summary>Counts down the time that work takes, and tells each second how durable the building is by then.</summary>
    /// <param name="countdown">Shows the time; empty when nobody works.</param>
    /// <param name="site">The building.</param>
    /// <param name="show">Gets the durability, now and every second.</param>
    /// <param name="done">Called at the end.</param>
    public static void Follow(XCountdown countdown, JsonTree site, Action<int> show, Action done)
    {
        var hp = site.GetInt("hp");
        var maxHp = MaxHp(site);
        var all = site.GetInt("buildLastTime");
        countdown.StopCountDown();
        show(hp);
        if (all < 1)
        {
            countdown.Label?.SetText("");
            return;
        }
        countdown.StartCountdownTimer(all, XCountdown.GetModeBySeconds(all), 1, ShowNow, () => done());

        void ShowNow()
        {
            var share = Math.Clamp((all - Math.Max(countdown.remainingSeconds, 0)) / (double)all, 0, 1);
            show((int)(hp + share * (maxHp - hp)));
        }
    }

    /// <summary>Explains a kind of building.</summary>
    public static void Explain(MAP_TP kind)
    {
        var text = kind switch
        {
            MAP_TP.RES => "desc_resource_centre01",
            MAP_TP.GUILD_BASE => "desc_forteresse_clan1",
            MAP_TP.GUILD_FLAG => GlobalManager.SELF_IN_ANCIENT ? "desc_flag_ancient" : "desc_flag_clan1",
            _ => "clanTerritory_rule1",
        };
        UIRule.Show(-1, Localization.Get(text), "word_ruleDescription");
    }

    static (string Text, string Tint) StateOf(JsonTree site) =>
        s_states.GetValueOrDefault(IsCutOff(site) ? FlagState.FLAG_STATE_INVALID : State(site), ("", ""));
}
