/*
 * Opens the lord's dialogs with made-up arguments, so that each can be looked at without playing
 * up to it. Screens maps a name to the action that opens it, and a word after the dialog's name
 * marks another state of the same dialog. Most actions just call a dialog's Show; Talents and Away
 * first ask for the real data, then lay sample values over the player's properties and open the
 * screen.
 */
namespace Crownmere;

/// <summary>The lord's page and its dialogs.</summary>
sealed class LordSamples : ISamples
{
    public string[] OnlyHere => ["BlackListUI", "ChangeFlagUI", "LordHeadChangeBorderUI", "LordHeadUI", "MountUI", "SkinUI"];

    /// <summary>
    /// Builds a new dictionary at each reading. Nothing opens until an entry's action is called.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["LordInfoUI"] = UILordInfo.Show,
        ["LordInfoUI captive"] = static () => Away(LordState.LORD_STATE_PRISON),
        ["LordInfoUI dead"] = static () => Away(LordState.LORD_STATE_DIED),
        ["FlowNewFunctionUI"] = static () => UIFlowNewFunction.Show(["INCREASE"]),
        ["ItemsTransUI"] = static () => UIItemsTrans.ShowUI("EXP_L", "EN1", 40, 1, Localization.Get("msg_change_max2", 100), null),
        ["GenderChangeUI"] = static () => UIGenderChange.Show(2),
        ["StrongestUnionNationalFlagUI"] = static () => UIStrongestUnionNationalFlag.Show(2),
        ["LordTechUI"] = Talents,
        ["UpgradeTechUI"] = static () => UIUpgradeTech.Show("GN_BLADE", "2"),
        ["UpgradeTechUI closed"] = static () => UIUpgradeTech.Show("GN_HEART", "2"),
        ["LordTechDetailUI"] = static () => UILordTechDetail.Show("1", "GN_BUILD"),
        ["LordGeniusPageUI"] = static () => UILordGeniusPage.Show(0, null),
        ["LordGeniusPageUI march"] = static () => UILordGeniusPage.Show(2, static _ => { }),
        ["LordTitleUI"] = static () => UILordTitle.Show(),
        ["LordHeadChangeBorderUI"] = UILordHeadChangeBorder.Show,
        ["LordHeadBorderRuleUI"] = static () => MainActorController.LordHeadViwe(UILordHeadBorderRule.Show), // sic
        ["LordHeadUI"] = UILordHead.Show,
        ["MountUI"] = UIMount.Show,
        ["SkinUI"] = UISkin.Show,
        ["ChangeFlagUI"] = UIChangeFlag.Show,
        ["ChangeHeadIconUI"] = UIChangeHeadIcon.Show,
        ["ChangePhotoUI"] = static () => UIChangePhoto.Show(new("land", new EveningLand(0, 900, 600)), static _ => { }),
        ["LordMainInfoViewUI"] = static () => UILordMainInfoView.Show("Attr"),
        ["LordMainInfoViewUI deeds"] = static () => UILordMainInfoView.Show("Info"),
        ["ViewLordInfoUI"] = static () => UIViewLordInfo.Show($"GU_{Lord.k}_523"),
        ["ViewLordInfoUI strong"] = static () => UIViewLordInfo.Show($"GU_{Lord.k}_555"),
        ["ResetLordGeniusUI"] = static () => UIResetLordGenius.Show("REBIRTH", "", static () => { }, 1),
        ["ResetLordGeniusUI many"] = static () => UIResetLordGenius.Show("POISON", "", static () => { }, 3),
    };

    /// <summary>
    /// The sample values are written in the callback, after the answer has come, so that the answer
    /// does not replace them.
    /// </summary>
    static void Talents() => Genius.GetLordGeniusInfo(static _ =>
    {
        // The used points must match the talents' levels: 5 + 2 + 3 + 1 + 2 + 4 + 1 = 18. Change
        // one of them and the sum has to follow.
        Player.UpdatePropertySet(new()
        {
            ["genius"] = JsonTree.Create("GN_BUILD", 5, "GN_GRAIN", 2, "GN_LORE", 3, "GN_WOOD", 1, "GN_DRILL", 2, "GN_BLADE", 4,
                "GN_GUARD", 1),
            ["genius_point"] = 3, ["genius_page.used_point"] = 18,
        });
        // Opened last, so that the screen finds the sample values when it first draws.
        UIMgr.instance.ShowUI("LordTechUI");
    });

    /// <summary>Only the game believes it, until it hears of the lord again.</summary>
    static void Away(LordState state) => Lord.ViewLordInfo(_ =>
    {
        // The times are set around the present: 4000 of the 13000 have passed and 9000 remain, so
        // a countdown has something to show whenever the sample is opened. The dead lord gets the
        // same jail record as the captive; the two differ in lordState alone.
        Player.UpdatePropertySet(new()
        {
            ["lord.lordState"] = (int)state,
            ["lord.jail"] = JsonTree.Create("sTime", Now - 4000, "eTime", Now + 9000, "status", 2, "ransom", 5000,
                "head", "H4", "uid", "GU_2_523"),
        });
        UIMgr.instance.ShowUI("LordInfoUI");
    });
}
