/*
 * Walks a table ordered by importance and shows the first two reminders whose conditions hold,
 * hiding the others, then lays out the grid again. Conditions are read afresh on each pass. The
 * two hide methods switch off a single entry without filling its slot, so the next reminder in
 * line appears only with another pass.
 */
namespace Crownmere;

/// <remarks>Reminders of what was left undone, at most two at a time.</remarks>
public sealed partial class UIMain
{
    const int rightBottomIconMaxNum = 2;
    const string Church = "8";

    /// <summary>The reminders by their importance: when they show, and where a tap leads.</summary>
    static readonly (string Name, Func<bool> IsDue, Action Open)[] s_tips =
    [
        ("WAR_HOSPITAL", static () => m_featureCtrl.CheckFeatureIsUnlock("WAR_HOSPITAL"), static () => Doors.Open("UIFieldHospital", 1)),
        ("UB_WAR_GODDESS", static () => m_featureCtrl.CheckFeatureIsUnlock("UB_WAR_GODDESS"), static () => Doors.Open("UIThatGallantHouse", 4)),
        ("CureTips", IsHospitalFull, static () => Doors.Open("UIHospitalCureSoldier", m_zemCityCtrl.GetBuildIduById(EnumBuildName.Hospital))),
        ("RevivalTips", IsChurchWaiting, static () => Doors.Open("UIChurchRevivalSoldier", Church)),
        ("LoverTips", static () => m_zemCityCtrl.castleLevel >= Rule("love_appears") && CityLinks.HasLoverNews(), static () => Doors.Open("UILoverHome")),
    ];

    public void UpdateTipsBtns()
    {
        var shown = 0;
        foreach (var (name, isDue, _) in s_tips)
        {
            // With two already shown, isDue is no longer called, but the loop goes on to switch
            // later entries off: if the first, third and fifth are due, the fifth stays hidden.
            var isShown = shown < rightBottomIconMaxNum && isDue();
            xSubObject(name)!.SetActive(isShown);
            shown += isShown ? 1 : 0;
        }
        Part<UIGridEx>("TipsList").Reposition();
    }

    /// <summary>Other screens call these by name when they find that there is nothing left to do.</summary>
    public void HideWAR_HOSPITAL() => xSubObject("WAR_HOSPITAL")!.SetActive(false);

    public void HideUB_WAR_GODDESS() => xSubObject("UB_WAR_GODDESS")!.SetActive(false);

    /// <summary>
    /// Sums the hurt of all soldier entries; a sum equal to the limit already counts, and a missing
    /// soldier list means false.
    /// </summary>
    static bool IsHospitalFull() => m_zemCityCtrl.GetBuildIduById(EnumBuildName.Hospital) != ""
        && m_propCtrl.GetSubJsonTree("soldier_list") is { } soldiers
        && soldiers.Values.OfType<JsonTree>().Sum(static soldier => soldier.GetInt64("hurt")) >= m_zemCityCtrl.UpdateTotalRepairNum();

    static bool IsChurchWaiting() => m_featureCtrl.CheckFeatureIsUnlock("B38") && m_propCtrl.GetInt("churchView.water_btn") >= Rule("holy_water_limit")
        && m_propCtrl.GetSubJsonTree("churchView.soul_list") is { } souls && souls.GetKeysArray().Any(id => souls.GetInt(id) != 0);

    /// <summary>
    /// Without the table a limit is 0, which any value from zero up reaches.
    /// </summary>
    static int Rule(string name) => ConfigManager.GetConfig("tolvar_rule")?.GetInt(name) ?? 0;
}
