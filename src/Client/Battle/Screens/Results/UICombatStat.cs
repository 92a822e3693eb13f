/*
 * Draws a row for each hero of both sides, with three counts and a bar for each. ShowUI passes the
 * counts as event parameters; OnShow keeps them in m_ps and derives m_strength, which the Strength
 * button hands to UICombatStatInfo. UpdateUI must find the highest counts before it fills the
 * panels, because ShowHero scales its bars by m_most. Replay and NameOf also serve
 * UICombatStatInfo.
 */
namespace Crownmere;

/// <summary>Who did how much in a battle: damage dealt, healing given and damage taken by every hero of both sides.</summary>
public sealed class UICombatStat : XUI
{
    /// <summary>What is counted, the label and the bar that show it.</summary>
    static readonly (string Count, string Label, string Bar)[] s_columns =
    [
        ("dmg.val", "attackValue", "attackProcessBar"), ("heal.val", "healValue", "healProcessBar"),
        ("be_dmg.val", "beDamageValue", "beDamageProcessBar"),
    ];

    const int GapOfTeams = 12;

    /// <summary>
    /// Shares its index with s_columns: m_most[1] belongs to "heal.val".
    /// </summary>
    readonly int[] m_most = new int[s_columns.Length];

    JsonTree m_ps = JsonTree.Empty;

    /// <summary>The counts with what the units are worth, while that can be told.</summary>
    JsonTree? m_strength;

    public UICombatStat() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="stat">The counts of <see cref="CombatStatMgr"/>.</param>
    public static void ShowUI(JsonTree stat) => UIMgr.instance.ShowUI("CombatStatUI", stat);

    /// <summary>
    /// The cast precedes the division, or 30 of 120 would give 0 instead of 0.25. A column in which
    /// nobody has anything has 0 as its maximum and gets empty bars.
    /// </summary>
    public static float GetPercent(int val, int maxValue) => maxValue == 0 ? 0 : (float)val / maxValue;

    public override void OnStart()
    {
        xButton("Playback").SetListener(static _ => Replay());
        xButton("Strength").SetListener(_ => UICombatStatInfo.Show(m_ps.GetString("winner") == "1", m_strength));
    }

    public override void OnShow(XEvent e)
    {
        m_ps = e.ps;
        // Counts with an "a" are taken as they are, the others go through WithStrength. If that
        // returns null, the Strength button is hidden.
        m_strength = m_ps.ContainsKey("a") ? m_ps : CombatStatMgr.WithStrength(m_ps);
        xSubObject("Strength").SetActive(m_strength is not null);
        xSubObject("Playback").Parent!.LayRow(gap: 14);
        UpdateUI();
    }

    public void UpdateUI()
    {
        // Both sides share one scale, so bars can be compared across the panels: if the best hero
        // dealt 1200, one with 300 fills a quarter on either side. The appended 0 keeps Max from
        // throwing when there are no heroes.
        for (var i = 0; i < s_columns.Length; i++)
            m_most[i] = Heroes("1").Concat(Heroes("2")).Select(hero => hero.GetInt(s_columns[i].Count)).Append(0).Max();
        // The player comes first, also when he was attacked.
        var isDefender = GlobalManager.main_actor.Alive()?.GetMainActorController() is { uid: not "" } lord
            && lord.uid == m_ps.GetString("2.uid");
        // Just the panels swap. Each side keeps its own key, so its result, name and heroes still
        // belong together.
        UpdateTeamPanel(xSubObject("combatStatTeamPanel1"), isDefender ? "2" : "1");
        UpdateTeamPanel(xSubObject("combatStatTeamPanel2"), isDefender ? "1" : "2");
        xWidget<UIGridEx>("Content").Reposition();
        topFrame!.FitTo(xWidget<ScrollView>("XScrollView"),
            GapOfTeams + xWidget<Widget>("combatStatTeamPanel1").Height + xWidget<Widget>("combatStatTeamPanel2").Height);
    }

    /// <summary>"Playback" on the screens of a battle's end: shows the battle that was just fought once more.</summary>
    internal static void Replay()
    {
        foreach (var result in (ReadOnlySpan<string>)["LevelCombatSuccessUI", "LevelCombatFailUI"])
            UIMgr.instance.OnEvent(result, "OnCustomClose");
        // A replay starts over from PlaybackMgr. Otherwise the current state must be mainline or
        // arena, which also decides the type passed on; in other states nothing is replayed.
        if (GlobalManager.isReplay)
            PlaybackMgr.instance.ShowAgain();
        else if (GlobalManager.currentState?.name is GlobalManager.SN_MAINLINE or GlobalManager.SN_ARENA)
            PlaybackMgr.instance.PlaybackCurrentBattle((int)(GlobalManager.currentState.name == GlobalManager.SN_MAINLINE
                ? BattleMgr.enPkType.Mainline : BattleMgr.enPkType.Arena));
    }

    /// <summary>The name of a side: a lord's as it is, or that of a monster.</summary>
    internal static string NameOf(JsonTree stat, string side) => stat.GetString(side + ".name") is { Length: > 0 } name
        ? stat.GetBool(side + ".isLord") ? Markup.Escape(name) : Localization.Get(name) : "";

    IEnumerable<JsonTree> Heroes(string side) => m_ps.GetTree(side + ".hero").Select(static unit => (JsonTree)unit.Value!);

    void UpdateTeamPanel(GameObject panel, string playerID)
    {
        var result = playerID == m_ps.GetString("winner") ? "win" : "lose";
        panel.GetWidget<XSpriteTexture>("result").SetTexture($"texture/battle_result/image_{result}_{LocalizationMgr.languageShortCode}");
        var icon = panel.GetWidget<XTextureWithMask>("playerIcon");
        icon.SetTextureBySpriteName(m_ps.GetString(playerID + ".head"));
        icon.SetMaskTexture("texture/mask/hero_circle_mask");
        // A side without a name leaves the label's text as it is.
        if (NameOf(m_ps, playerID) is { Length: > 0 } name)
            panel.GetWidget<Label>("playerName").SetText(name);
        var heros = panel.GetWidget<XList>("heros");
        heros.Fill([.. Heroes(playerID)], ShowHero);
        // Rows have to be filled before their heights can be added up: three rows of 80 with a
        // padding of 10 come to 270.
        panel.FitTo(heros.GetComponent<Widget>()!, heros.Sum(hero => hero.Height + heros.y_padding));
        heros.Layout(false);
    }

    void ShowHero(GameObject row, JsonTree hero)
    {
        // A tree of its own on top of the hero's, so that the level set below goes to the head and
        // not into the counts.
        var head = new JsonTree { prototype = hero };
        hero.prototype = ConfigManager.GetConfig("hero", hero.GetString("id"));
        // The hero table is asked first and wins if an id is in both; for an id it lacks, the
        // monster table is used and the level comes from "level_show".
        if (hero.prototype is null)
        {
            hero.prototype = ConfigManager.GetConfig("monster", hero.GetString("id"));
            head["lv"] = hero.GetInt("level_show");
        }
        row.GetWidget<XHeroHead>("heroHead").SetHead(head, true, false, "", false, false, false);
        for (var i = 0; i < s_columns.Length; i++)
        {
            var (count, label, bar) = s_columns[i];
            row.GetWidget<Label>(label).SetText(Amount.Text(hero.GetInt(count)));
            row.GetWidget<XSmoothSlideBar>(bar).SetTargetValue(GetPercent(hero.GetInt(count), m_most[i]));
        }
    }
}
