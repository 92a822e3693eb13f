/*
 * Works out the preview line and the limits for the chosen number of items. GetMaxNum caps the
 * number bar when the window opens; after that Refresh, which is also the bar's callback, rebuilds
 * the preview from the current number. Holy water shows only a warning, based on the same per-item
 * amount that limits the bar, and AskForWater stands between the button and the actual use.
 */
namespace Crownmere;

/// <remarks>What the chosen number brings.</remarks>
public sealed partial class UIUseItems
{
    const string Church = "8";

    static long Water => Player.GetInt64("churchView.water");

    protected override void Refresh()
    {
        // Order matters: a set Each wins over the item's kind, and a supply with a need must be
        // caught before the plain "+" form.
        var (text, warning) = Kind switch
        {
            _ when Each > 0 => (XUtil.ToFormatString(Each * Number.curNum, 1), ""),
            _ when IsSupply && m_needNum > 0 => ShowSupply(),
            _ when IsSupply => ("+" + XUtil.ToFormatString((long)PerItem * Number.curNum, 1), ""),
            enItemType.HEP_GJ_TIME => (IdleReward("hero_exp"), ""),
            enItemType.M_GJ_TIME => (IdleReward("crystal"), ""),
            enItemType.H_D_GJ_TIME => (IdleReward("hero_dust"), ""),
            enItemType.HOLY_WATER when CheckWaterOverflow() =>
                ("", Localization.Get("holyWaterCanntMore", XUtil.ToFormatString(ConfigManager.rules.GetInt64("max_water_limit"), 1))),
            _ => ("", ""),
        };
        gameObject.GetElement("MyRes").SetActive(text + warning != "");
        if (text + warning == "")
            return;
        xWidget<Sprite>("MyRes/icon").SetSpriteName(Each > 0 ? ZemItemController.GetItemIcon(m_itemID)
            : IsSupply ? ResourceSprite : ZemItemController.ResType_Name(Kind));
        xLabel("resNeed").SetText(text);
        xLabel("OutOfProtectTip").SetText(warning);
        xSubObject("MyRes").LayRow(Pivot.Left, 6);
    }

    string ResourceSprite => Resource == Wall ? "image_chengfang" : ZemCityController.ResNameToResIcon(Resource);

    /// <summary>What there will be and what is needed. Goods above what the warehouse protects may be robbed.</summary>
    (string Text, string Warning) ShowSupply()
    {
        var total = UIUseResourceItems.Owned(Resource) + (long)PerItem * Number.curNum;
        var isWall = Resource == Wall;
        var protectedAmount = isWall ? long.MaxValue : City.GetResLimit(Resource);
        // The wall turns red once the total reaches the need, other resources while it is still
        // below.
        var color = isWall ? total < m_needNum ? "" : Red : total < m_needNum ? Red : total > protectedAmount ? AboveProtection : "";
        var amount = XUtil.ToFormatString(total, 1);
        // The warning looks at what is left after the need is spent. With 500 protected and 300
        // needed, a total of 700 is coloured but leaves 400 and gives no warning; 900 leaves 600
        // and does.
        return ($"{(color == "" ? amount : $"{color}{amount}[-]")}/{XUtil.ToFormatString(m_needNum, 1)}",
            protectedAmount < total - m_needNum ? Localization.Get("supplies_unprotected") : "");
    }

    /// <summary>What the heroes earn on the last level that they passed, in the time of the chosen items.</summary>
    string IdleReward(string rate)
    {
        var level = ConfigManager.GetConfig("barrier", Player.GetString("dungeonView.dungeon"));
        var seconds = m_itemCfg.GetInt("item_time");
        // The rate counts per minute, and the fraction is dropped per item before multiplying: 2.5
        // over 90 seconds is 3.75, so four items show 12, not 15.
        return level is null || seconds <= 0 ? "" : XUtil.ToFormatString((long)(level.GetFloat(rate) * seconds / 60) * Number.curNum, 1);
    }

    /// <summary>Holy water runs over when the church is full, and nobody needs points or experience beyond his highest level.</summary>
    int GetMaxNum(int maxNum)
    {
        if (Kind is enItemType.VIP_SCORE or enItemType.LORD_EXP)
        {
            var missing = Kind == enItemType.VIP_SCORE ? VIPController.PointsToTop : Lord.ExpToTop;
            // Rounds up so the last item may pass the top: 250 missing at 100 each gives 3. The
            // inner Max keeps the upper bound from falling below 1, where Clamp would throw.
            return (int)Math.Clamp((missing + PerItem - 1) / Math.Max(1, PerItem), 1, Math.Max(1, maxNum));
        }
        if (Kind != enItemType.HOLY_WATER)
            return maxNum;
        var room = ConfigManager.rules.GetInt64("max_water_limit") - Water;
        var each = GetItemWaterValue();
        // One more than fits is allowed, so the overflow warning can be reached: room for 250 at
        // 100 each gives 3, if that many are owned.
        return room <= 0 || each == 0 ? 1 : (int)Math.Min(room / each + 1, maxNum);
    }

    /// <summary>
    /// Filling up exactly to the limit does not count as overflow.
    /// </summary>
    bool CheckWaterOverflow() => Water + Number.curNum * GetItemWaterValue() > ConfigManager.rules.GetInt64("max_water_limit");

    /// <summary>The water of one item: what the church's well gives in its time.</summary>
    long GetItemWaterValue()
    {
        // Without a church, or a config row for its level, the calculation goes on with an empty
        // effect.
        var well = City.GetBuildByIdu(Church) ?? JsonTree.Empty;
        var effect = ZemCityController.GetBuildingCfg(well.GetString("build_id"), well.GetInt("build_lv"))?.GetSubJsonTree("effect");
        var haste = Buffs.GetTotalBuffValue(BuffKeys.WATER_RECOVERY_SPD);
        return ChurchRules.Flask(effect ?? JsonTree.Empty, haste, m_itemCfg.GetInt("item_time"));
    }

    /// <summary>Much water at once is a decision.</summary>
    void AskForWater(int number, Action then)
    {
        // The threshold itself already asks; the use goes ahead only through the callback.
        if (Kind == enItemType.HOLY_WATER && number >= ConfigManager.rules.GetInt("water_use_alarm"))
            UIStrongestUnionDissolve.Show("useWater", "", _ => then());
        else
            then();
    }
}
