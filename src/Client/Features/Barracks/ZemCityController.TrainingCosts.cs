namespace Crownmere;

/// <remarks>What soldiers cost and how strong they can be.</remarks>
public sealed partial class ZemCityController
{
    const int RealSoldier = 3;

    int[]? m_soldierMaxValue;

    /// <summary>The price of one soldier after all bonuses, in fractions.</summary>
    public JsonTree UpdateByBuff(string soldier, JsonTree needRes) => TrainingRules.Save(needRes, SavedOn(soldier));

    /// <summary>How much cheaper bonuses make a kind of soldiers, and how much faster all of them are trained.</summary>
    public static float SavedOn(string soldier) => Buffs.GetTotalBuffValue(TrainingRules.Saving(Tables, soldier));

    public static float TrainingHaste => Buffs.GetTotalBuffValue(BuffKeys.SPD_TRAIN);

    public static float ApplyBuffValue(float count, float buff) => count / (buff + 1);

    /// <summary>Whether the player can pay for a number of soldiers; only the whole price is rounded.</summary>
    public bool CheckTrainSoldierResEnough(JsonTree needRes, int train_num) =>
        needRes.GetKeysArray().All(id => WholePrice.Of(needRes, id, train_num) <= SelfRes.GetInt64(id));

    /// <summary>How many units the player can pay for: at most so many, and never less than one.</summary>
    public int GetNumBySelfRes(JsonTree needRes, int maxNum)
    {
        foreach (var id in needRes.GetKeysArray().Where(id => needRes.GetFloat(id) > 0))
            maxNum = (int)Math.Min(maxNum, MathF.Floor(SelfRes.GetInt64(id) / needRes.GetFloat(id)));
        return Math.Max(1, maxNum);
    }

    /// <summary>Whether to offer a training that is finished at once with speed-up items.</summary>
    public bool IsShowUseTrainSpeedUpItemBtn() => GlobalManager.IS_NEW_MAP
        && GetBuildLv(EnumBuildName.Castle) > ConfigManager.rules.GetInt("train_burst")
        && (Bag.GetBagItemsByType(enItemType.TRAIN_SPEED_UP).Count > 0 || Bag.GetBagItemsByType(enItemType.ALL_SPEED_UP).Count > 0);

    public bool IsShowUseTrainSpeedUpItemBtn(string soldier, int num) =>
        ConfigManager.GetConfig("soldier", soldier)?.GetSubJsonTree("need_res") is { } price
        && IsShowUseTrainSpeedUpItemBtn(UpdateByBuff(soldier, price), num);

    public bool IsShowUseTrainSpeedUpItemBtn(JsonTree needRes, int num) =>
        IsShowUseTrainSpeedUpItemBtn() && CheckTrainSoldierResEnough(needRes, num);

    /// <summary>The largest attack, defence and health that any soldier has, against which bars are drawn.</summary>
    public int[] GetSoldierMaxValue()
    {
        if (m_soldierMaxValue is not null)
            return m_soldierMaxValue;
        var soldiers = ConfigManager.GetTable("soldier").Values.OfType<JsonTree>()
            .Where(static soldier => soldier.GetInt("sort") == RealSoldier)
            .Select(static soldier => soldier.GetSubJsonTree("property")!).ToList();
        return m_soldierMaxValue =
        [
            soldiers.Max(static soldier => soldier.GetInt("atk_p") + soldier.GetInt("atk_m")),
            soldiers.Max(static soldier => soldier.GetInt("def_p") + soldier.GetInt("def_m")),
            soldiers.Max(static soldier => soldier.GetInt("hp_max")),
        ];
    }

    /// <summary>Whether a barracks of some level trains a soldier.</summary>
    public static bool GetSoldierIsPuduceByTroop(string soldierId, string buildId, int buildLv) => // sic
        GetBuildingCfg(buildId, buildLv)?.GetStringList("effect.soldier_id").Contains(soldierId) == true;
}
