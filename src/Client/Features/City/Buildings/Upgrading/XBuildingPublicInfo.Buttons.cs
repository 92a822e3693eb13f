namespace Crownmere;

/// <remarks>What the next level takes: time, diamonds for those who don't wait, and the buttons.</remarks>
public sealed partial class XBuildingPublicInfo
{
    int m_need_diamond;

    /// <summary>Diamonds for the whole level at once, with all goods and items that are missing.</summary>
    public int Upgrade_need_diamond
    {
        get => m_need_diamond;
        private set
        {
            m_need_diamond = value;
            xWidget<PriceTag>("SpeedDiamondBtn").Show("D", value);
        }
    }

    /// <summary>Seconds that the build takes with all bonuses.</summary>
    public int Upgrade_need_time { get; private set; }

    /// <summary>Sets the buttons up for a level. Call it after <see cref="ShowConditionsList"/>, whose findings it uses.</summary>
    public void ShowBtn(string build_id, int nextBuild_Lv)
    {
        var row = ZemCityController.GetBuildingCfg(build_id, nextBuild_Lv);
        var present = ZemCityController.GetBuildingCfg(build_id, nextBuild_Lv - 1);
        SetActive("RemoveBuildBtn", present is not null && (row ?? present).GetInt("removable") > 0);
        // What is switched off can't be written on.
        foreach (var name in (ReadOnlySpan<string>)["TimeShow", "UpgradeBtn", "SpeedDiamondBtn", "UseSpeedItemBtn"])
            SetActive(name, row is not null);
        if (row is null)
            return;

        var (now, later) = present is null ? ("castle_immBuild", "castle_construction")
            : nextBuild_Lv > LevelRules.LastLevel ? ("Maincity_339", "Maincity_340") : ("Institute_14", "Institute_10");
        xLabel("SpeedUpgrade").SetTextKey(now);
        xLabel("Upgrade").SetTextKey(later);

        var seconds = row.GetInt("need_time");
        Upgrade_need_time = LevelRules.Seconds(seconds, Buffs.GetTotalBuffValue(BuffKeys.SPD_BUILD), LoginFactor);
        var time = XCountdown.GetTimeString(seconds);
        xLabel("OriginalTime").SetText(Upgrade_need_time == seconds ? time : Localization.Get("build_without_bonus", time));
        gameObject.GetElement("TimeShow").LayRow(Pivot.Right, 6);
        xLabel("RealTime").SetText(XCountdown.GetTimeString(Upgrade_need_time));

        var paid = Math.Max(0, Upgrade_need_time - Lord.vip_free_time);
        Upgrade_need_diamond = (int)DiamondPrices.AtOnce(Tables, paid,
            dRes.GetKeys().Select(id => (id, dRes.GetInt64(id))).Concat(dItem.GetKeys().Select(id => (id, dItem.GetInt64(id)))));
        var useItems = present is not null && IsShowUseSpeedUpItemBtn(paid);
        SetActive("SpeedDiamondBtn", !useItems);
        SetActive("UseSpeedItemBtn", useItems);
    }

    /// <summary>
    /// Whether the speed-up items of the bag cover all the time that isn't free. What else is missing takes diamonds; builders who are busy
    /// change nothing about it.
    /// </summary>
    bool IsShowUseSpeedUpItemBtn(int need_sec) => Upgrade_need_diamond > 0 && m_conditions.Skip(m_queues).All(static one => one.IsMet)
        && Supplies.SpeedUpsCover(enItemType.BUILD_SPEED_UP, need_sec);

    void SetActive(string name, bool active) => gameObject.FindDeep(name)?.SetActive(active);
}
