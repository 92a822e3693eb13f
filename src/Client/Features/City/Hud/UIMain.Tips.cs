namespace Crownmere;

/// <remarks>Reminders of what was left undone, at most two at a time.</remarks>
public sealed partial class UIMain
{
    const int rightBottomIconMaxNum = 2;
    const string Church = "8";

    /// <summary>The reminders by their importance.</summary>
    static readonly Reminder[] s_tips =
    [
        new("WAR_HOSPITAL", static ui => ui.Group(UIdir.RIGHT_BOTTOM).Contains("WAR_HOSPITAL"),
            static () => UIFieldHospital.Show(UIFieldHospital.InAllianceBattle), HospitalOpensAt),
        new("UB_WAR_GODDESS", static ui => ui.Group(UIdir.RIGHT_BOTTOM).Contains("UB_WAR_GODDESS"),
            static () => UIThatGallantHouse.Show(UIThatGallantHouse.ActivityType.type_empire_view)),
        new("CureTips", static _ => !IsAbroad && IsHospitalFull(),
            static () => UIHospitalCureSoldier.Show(City.GetBuildIduById(EnumBuildName.Hospital))),
        new("RevivalTips", static _ => !IsAbroad && IsChurchWaiting(), static () => UIChurchRevivalSoldier.Show(Church), RevivalEndsAt),
        new("LoverTips",
            static _ => !IsAbroad && City.castleLevel >= ConfigManager.rules.GetInt("love_appears") && Lovers.HomeRed(), UILoverHome.Show),
    ];

    /// <param name="Name">The element that shows it.</param>
    /// <param name="IsDue">Whether there is anything to remind of.</param>
    /// <param name="Open">Where a tap leads.</param>
    /// <param name="Until">The moment to count down to; 0 for none.</param>
    sealed record Reminder(string Name, Func<UIMain, bool> IsDue, Action Open, Func<int>? Until = null);

    /// <summary>The map of another kingdom is shown.</summary>
    static bool IsAbroad => inWorld && WorldMap.IsAbroad;

    public void UpdateTipsBtns()
    {
        var shown = 0;
        foreach (var tip in s_tips)
        {
            var isShown = shown < rightBottomIconMaxNum && tip.IsDue(this);
            xSubObject(tip.Name).SetActive(isShown);
            shown += isShown ? 1 : 0;
            if (isShown && tip.Until is { } until)
                CountTip(tip.Name, until() - Now);
        }
        ShowFieldHospital();
        Part<UIGridEx>("TipsList").Reposition();
    }

    public void UpdateLoverTips() => UpdateTipsBtns();

    /// <summary>Other screens call these by name when they find that there is nothing left to do.</summary>
    public void HideWAR_HOSPITAL() => xSubObject("WAR_HOSPITAL").SetActive(false);

    public void HideUB_WAR_GODDESS() => xSubObject("UB_WAR_GODDESS").SetActive(false);

    void CountTip(string name, int left)
    {
        xSubObject(name + "/timeWg").SetActive(left >= 1);
        if (left >= 1)
            Part<XCountdown>(name + "/timeWg").StartCountdown(left, XCountdown.MODE.D_H_M_S, () => MarkStale(Shown.Tips));
    }

    /// <summary>The field hospital glows green when its soldiers are healed. It looks anew when that is so, and when it closes.</summary>
    void ShowFieldHospital()
    {
        var (healed, close) = (Player.GetInt("fieldHospitalView.cure_time"), Player.GetInt("UnionBattle.times.hospital_show_et"));
        var glow = xSubObject("WAR_HOSPITAL/effect");
        glow.SetActive(true);
        glow.GetComponent<Sprite>()!.Color = healed >= 1 && Now >= healed ? Palette.Leaf : Palette.Crimson;
        var next = healed > Now ? Math.Min(healed, close) : close;
        if (next > Now)
            TimerMgr.instance.SetEndTimeTimer(this, "UpdateWAR_HOSPITAL", next, () => MarkStale(Shown.Tips));
    }

    /// <summary>Before it opens, the field hospital can be seen already.</summary>
    static int HospitalOpensAt() => Player.GetInt("UnionBattle.times.hospital_wakeup_st");

    static int RevivalEndsAt() => Player.GetInt("icu_start_time") is >= 1 and var start
        ? start + ConfigManager.rules.GetInt("icu_time_limit") : 0;

    /// <summary>A hospital that is only being built has no beds yet.</summary>
    static bool IsHospitalFull() => City.UpdateTotalRepairNum() is > 0 and var beds
        && City.SoldierList.Values.OfType<JsonTree>().Sum(static soldier => soldier.GetInt64("hurt")) >= beds;

    static bool IsChurchWaiting() => Features.CheckFeatureIsUnlock(EnumBuildName.Church)
        && Player.GetInt("churchView.water_btn") >= ConfigManager.rules.GetInt("holy_water_limit")
        && Player.GetSubJsonTree("churchView.soul_list") is { } souls && souls.GetKeysArray().Any(id => souls.GetInt(id) != 0);
}
