namespace Crownmere;

/// <remarks>
/// Training soldiers and turning them into better ones. A barracks holds one batch, its "train" or "upgrade" record; when the time
/// of a batch is over the soldiers wait there to be collected.
/// </remarks>
public sealed partial class ZemCityController
{
    const string Train = "train";
    const string Upgrade = "upgrade";
    const string StillTraining = "msg_code_412";
    const int WithItems = 2;

    /// <summary>How a batch is paid: with time, or at once with diamonds or speed-up items.</summary>
    public enum TrainSoldierType { Normal, UseDiamond, UseTrainItem }

    /// <summary>The batch that a barracks trains.</summary>
    public JsonTree? GetBuildingTrainData(string idu) => Player.GetSubJsonTree($"{Place(idu)}.{Train}");

    /// <param name="includeReceiveSoldierAfterTraining">A batch that waits to be collected counts too.</param>
    public bool IsSoldierTraining(string build_idu, bool includeReceiveSoldierAfterTraining) =>
        IsBusy(GetBuildingTrainData(build_idu), includeReceiveSoldierAfterTraining);

    /// <inheritdoc cref="IsSoldierTraining"/>
    public bool IsSoldierUpgrading(string build_idu, out JsonTree? upgradeData, bool includeReceiveSoldierAfterUpgrading)
    {
        upgradeData = Player.GetSubJsonTree($"{Place(build_idu)}.{Upgrade}");
        return IsBusy(upgradeData, includeReceiveSoldierAfterUpgrading);
    }

    /// <param name="time">Seconds for the whole batch without any bonus; 0 when it is paid to be done at once.</param>
    public void TrainSoldierBuilding(string soldierID, string build_idu, int soldierNum, int time, TrainSoldierType trainSoldierType,
        UIEventCallback? cb)
    {
        var request = JsonTree.Create("build_idu", build_idu, "soldier_id", soldierID, "num_soldier", soldierNum,
            "time", time, "quick", (int)trainSoldierType);
        Ask("BuildingAction.trainSoldier", request, info =>
        {
            CountTraining(soldierID, soldierNum);
            if (info.GetInt("end_time") < 1)
                TakeSoldiers(build_idu, Train, soldierID, soldierNum);
            else
                Set($"{Place(build_idu)}.{Train}",
                    JsonTree.Create("soldier_id", soldierID, "num", soldierNum, "time", info.GetInt("end_time"),
                        "total_time", info.GetInt("total_time")));
            ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
            cb?.Invoke(info);
        });
    }

    /// <summary>
    /// Collects a batch that is done (type 0), or finishes it first with diamonds (1) or speed-up items (2). When it still takes time
    /// the callback gets an "error".
    /// </summary>
    public void TrainSoldierBuildingEnd(int type, string build_idu, UIEventCallback? cb) =>
        Ask("BuildingAction.finishTrain", JsonTree.Create("type", type, "build_idu", build_idu), (error, data) =>
        {
            if (error == StillTraining)
            {
                SetTrainingEndTimeData(data.GetInt("info.end_time"), build_idu);
                cb?.Invoke(JsonTree.Create("error", error));
            }
            if (error != HttpController.Ok)
                return;
            if (TakeBatch(data, build_idu, Train, type))
                GuideManager.Tell("HarvestSoldires", data.GetString("soldier_id")); // sic
            cb?.Invoke(data);
        });

    /// <summary>Turns soldiers into better ones of their kind. The old ones leave at once.</summary>
    /// <param name="quick">0 for an upgrade that takes its time; 1 to pay with diamonds, 2 with speed-up items.</param>
    public void UpgradeSoldier(int quick, string old_soldier_id, string soldier_id, int soldier_num, string build_idu, UIEventCallback? cb)
    {
        var request = JsonTree.Create(
            "quick", quick, "soldier_id", old_soldier_id, "up_soldier_id", soldier_id, "soldier_num", soldier_num);
        Ask("BuildingAction.upgradeSoldier", request, info =>
        {
            CountTraining(soldier_id, soldier_num);
            UpdateUpgradeSoldierNum(old_soldier_id, -soldier_num);
            // With an end they wait in the barracks, be it over already.
            if (info.GetInt("end_time") > 0)
                Set($"{Place(build_idu)}.{Upgrade}", JsonTree.Create("old_soldier_id", old_soldier_id, "soldier_id", soldier_id,
                    "num", soldier_num, "time", info.GetInt("end_time"), "total_time", info.GetInt("total_time")));
            else
                TakeSoldiers(build_idu, Upgrade, soldier_id, soldier_num);
            cb?.Invoke(info);
        });
    }

    /// <summary>Collects upgraded soldiers; types as for <see cref="TrainSoldierBuildingEnd"/>.</summary>
    public void FinishSoldierUp(string build_idu, int type, UIEventCallback? cb) =>
        Ask("BuildingAction.finishSoldierUp", JsonTree.Create("build_idu", build_idu, "type", type), info =>
        {
            TakeBatch(info, build_idu, Upgrade, type);
            cb?.Invoke(info);
        });

    /// <summary>Fetches the player's soldiers anew.</summary>
    public void GetUserSoldider(XUIEventCallback? cb) => Ask("UserAction.getUserSoldier", null, info => cb?.Callback(info)); // sic

    public void ReqSoldierFormation(int type, UIEventCallback? cb) =>
        Ask("AttackAction.setSoldierFormation", JsonTree.Create("type", type), info =>
        {
            Player.SetInt("soldier_formation", info.GetInt("soldier_formation"), true);
            cb?.Invoke(info);
        });

    /// <summary>Adds soldiers who are in the city, or takes them away.</summary>
    public void UpdateUpgradeSoldierNum(string soldier_id, int soldier_num)
    {
        var soldiers = $"soldier_list.{soldier_id}";
        Player.UpdatePropertySet(new()
        {
            [$"{soldiers}.soldier_id"] = soldier_id,
            [$"{soldiers}.sum"] = Math.Max(0, Player.GetInt($"{soldiers}.sum") + soldier_num),
            [$"{soldiers}.curnum"] = Math.Max(0, Player.GetInt($"{soldiers}.curnum") + soldier_num),
        });
    }

    /// <summary>Moves the end of a training.</summary>
    public void SetTrainingEndTimeData(int endTime, string build_idu) => SetBatchEnd(build_idu, Train, endTime);

    void SetUpgradeEnd(string idu, int end) => SetBatchEnd(idu, Upgrade, end);

    void SetBatchEnd(string idu, string batch, int end)
    {
        if (Player.GetSubJsonTree($"{Place(idu)}.{batch}") is not null)
            Set($"{Place(idu)}.{batch}.time", end);
    }

    static bool IsBusy(JsonTree? batch, bool orWaiting) => batch is { Count: > 0 } && (orWaiting || batch.GetInt("time") > Now);

    /// <summary>Takes a finished batch out of its barracks. Items may have only shortened it; then it stays, with its new end.</summary>
    bool TakeBatch(JsonTree info, string idu, string batch, int type)
    {
        ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        var isDone = type != WithItems || info.GetInt("end_time") <= Now;
        if (isDone)
            TakeSoldiers(idu, batch, info.GetString("soldier_id"), info.GetInt("num"));
        else
            SetBatchEnd(idu, batch, info.GetInt("end_time"));
        return isDone;
    }

    void TakeSoldiers(string idu, string batch, string soldier, int count)
    {
        Set($"{Place(idu)}.{batch}", null);
        UpdateUpgradeSoldierNum(soldier, count);
        GlobalManager.root.GetComponent<SoldierkManager>()?.CreateSoldierWalkAnim(idu);
    }

    void CountTraining(string soldier, int count)
    {
        Tasks.AddGrowTaskProcessValue(TASK_SUB_TYPE.TRAINING_SOLIDER, soldier, count);
        Tasks.Count(Deed.Train, count);
        GuideManager.Tell("StartTraining", "");
    }
}
