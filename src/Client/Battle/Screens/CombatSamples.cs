/*
 * Maps the names of combat screens to actions that open them with made-up data; nothing is opened
 * until an action is called. Fight starts a test battle for CombatUI and PlaybackCombatUI, while
 * Deeds and Units build the figures and units for the statistics screens.
 */
namespace Crownmere;

/// <summary>A battle of its own, and the end of one that nobody fought.</summary>
sealed class CombatSamples : ISamples
{
    public string[] OnlyHere => ["CountDownPromptUI", "PlaybackCombatFailUI", "PlaybackCombatSuccessUI"];

    public Dictionary<string, Action> Screens => new()
    {
        ["CombatUI"] = static () => Fight(GlobalManager.SN_MAINLINE),
        ["SkillPreviewCombatUI"] = static () => SkillController.OnStartCombat(["H3"], ["H1"]),
        ["PlaybackCombatUI"] = static () => Fight(GlobalManager.SN_TEST_COMBAT),
        ["PlaybackCombatSuccessUI"] = UIPlaybackCombatSuccess.Show,
        ["PlaybackCombatFailUI"] = UIPlaybackCombatFail.Show,
        ["CombatStatUI"] = static () => UICombatStat.ShowUI(JsonTree.Create("winner", "1",
            "1", JsonTree.Create("name", "Lord Aldric", "head", "portrait_aldric", "hero", JsonTree.Create(
                "a", Deeds("H1", 48200, 0, 96400), "b", Deeds("H2", 87350, 0, 12100), "c", Deeds("H3", 102800, 0, 8400),
                "d", Deeds("H5", 9100, 64200, 15800))),
            "2", JsonTree.Create("name", "monster_name_M11", "head", "portrait_ogre", "hero", JsonTree.Create(
                "e", Deeds("M11", 118600, 0, 171000), "f", Deeds("M1", 8200, 0, 38400), "g", Deeds("M5", 5900, 4100, 38050))),
            "a", Units("hero", "H1", "H2", "H3", "H5"), "b", Units("monster", "M11", "M1", "M5"))),
        ["CombatStatInfoUI"] = static () =>
        {
            // Show takes no figures, so the units are written into the stat from CombatStatMgr
            // before the screen opens.
            var stat = CombatStatMgr.instance.GetCombatStat();
            (stat["a"], stat["b"]) = (Units("hero", "H2", "H3"), Units("monster", "M11", "M5"));
            UICombatStatInfo.Show(true);
        },
        [UIBossAppearPrompt.Name] = static () => UIMgr.instance.ShowUI(UIBossAppearPrompt.Name),
        ["BattlePauseUI"] = static () => UIMgr.instance.ShowUI("BattlePauseUI"),
        ["CountDownPromptUI"] = static () => UICountDownPrompt.Show(60, Samples.Target),
    };

    /// <summary>
    /// The space parts the two sides, heroes before monsters. Both screens that call this get the
    /// same teams and differ only in the kind.
    /// </summary>
    static void Fight(string kind) =>
        TestBattle.Start("H1,H2,H3,H5,H7 M11,M1,M5,M3", 0, BattleDisplayType.Normal, TestBattle.ShowResult, kind);

    /// <summary>
    /// The figures in CombatStatUI agree with each other: what one side deals, the other takes,
    /// 247450 from the heroes and 132700 from the monsters. Whoever changes one figure must change
    /// its counterpart to keep that.
    /// </summary>
    static JsonTree Deeds(string id, int dealt, int healed, int taken) => JsonTree.Create(
        "id", id, "lv", 24, "level_show", 24, "star", 3, "quality", 4,
        "dmg", JsonTree.Create("val", dealt), "heal", JsonTree.Create("val", healed), "be_dmg", JsonTree.Create("val", taken));

    /// <summary>
    /// Units are keyed by id, so an id given twice leaves one entry. A type other than "hero" takes
    /// its n_cp from the monster data, so the ids must fit the type.
    /// </summary>
    static JsonTree Units(string type, params ReadOnlySpan<string> ids)
    {
        var units = new JsonTree();
        foreach (var id in ids)
            units[id] = JsonTree.Create("id", id, "type", type, "level", 10, "quality", 3, "n_cp",
                (type == "hero" ? SkillBattleState.GenerateHeroData(id) : SkillBattleState.GenerateMonsterData(id)).GetSubJsonTree("n_cp"));
        return units;
    }
}
