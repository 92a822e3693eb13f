namespace Crownmere;

/// <remarks>What the warehouse holds and protects.</remarks>
public sealed partial class ZemCityController
{
    const string StorageTimes = "resource_storage_time";
    const int StorageInterval = 60;

    HashSet<string> m_storageTimers = [];
    double m_lastReqTime = double.MinValue;

    /// <summary>How much of a resource the warehouse can hold.</summary>
    public long GetResStorageLimit(string resId) => WarehouseRow.GetInt64($"resource_storage_limit.{resId}");

    /// <summary>How much of a resource robbers can't take.</summary>
    public int GetResLimit(string id) => (int)TransportRules.Hidden(id, WarehouseRow, Buffs.GetTotalBuffValue(BuffKeys.CY_CELLAR));

    /// <summary>
    /// What lies in the fields that yield a resource, as far as the warehouse has room for it. Bonuses count as they are now, so it is
    /// no exact number.
    /// </summary>
    public (string Kind, List<int> Fields, long Amount) GetWaitingHarvest(string res)
    {
        var fields = AllBuildings.Select(static building => (building.Idu, building.Record, Effect: GetBuildingCfg(
                building.Record.GetString("build_id"), building.Record.GetInt("build_lv"))?.GetSubJsonTree("effect") ?? JsonTree.Empty))
            .Where(field => field.Effect.GetString("p_target") == res).ToList();
        if (fields is not [var first, ..])
            return ("", [], 0);
        var plain = fields.Sum(static field => Math.Clamp(
            field.Effect.GetDouble("p_speed") * (Now - HarvestRules.Start(field.Record, Now)), 0, field.Effect.GetDouble("h_limit")));
        var amount = (long)Buffs.GetBuildEffectValueWithBuff("p_speed", (float)plain, res, true);
        return (first.Record.GetString("build_id"), fields.ConvertAll(static field => int.Parse(field.Idu)),
            Math.Clamp(amount, 0, Math.Max(0, GetResStorageLimit(res) - Lord.GetRes(res))));
    }

    /// <summary>Whether the player has so much of a resource. If not, he may be offered his supplies.</summary>
    public bool CheckResIsEnough(string resName, long num, bool isShowRechargeTip)
    {
        if (SelfRes.GetInt64(resName) >= num)
            return true;
        if (isShowRechargeTip)
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("mail_function_364", Localization.Get("word_" + resName)),
                () => UIUseResourceItems.ShowUI(resName, num));
        return false;
    }

    /// <summary>Asks which stores are full.</summary>
    /// <param name="interval">Seconds that must have passed since the last question of this kind; 0 to ask in any case.</param>
    public void GetResourceStorageLimitData(UIEventCallback? cb, int interval)
    {
        if (interval > 0 && Time.RealNow < m_lastReqTime + interval)
            return;
        if (interval > 0)
            m_lastReqTime = Time.RealNow;
        Ask("BuildingAction.getResourceStorageLimitData", null, cb);
    }

    JsonTree WarehouseRow => GetBuildingCfg(EnumBuildName.Warehouse, GetBuildLv(EnumBuildName.Warehouse)) ?? JsonTree.Empty;

    void OnStorageTimesChanged(XEvent e) => CheckStorageLimitTimer();

    /// <summary>Waits for the moments at which stores get full.</summary>
    void CheckStorageLimitTimer()
    {
        var times = Player.GetTree(StorageTimes);
        foreach (var ended in m_storageTimers.Where(resource => !times.ContainsKey(resource)))
            TimerMgr.instance.RemoveTimer($"{StorageTimes}_{ended}");
        m_storageTimers = [.. times.GetKeysArray()];
        foreach (var resource in m_storageTimers)
            TimerMgr.instance.SetEndTimeTimer(this, $"{StorageTimes}_{resource}", times.GetInt(resource),
                () => GetResourceStorageLimitData(null, StorageInterval));
    }
}
