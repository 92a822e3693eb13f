namespace Crownmere;

/// <remarks>Traps before the wall, and the dismissal of soldiers. One kind of traps is built at a time.</remarks>
public sealed partial class ZemCityController
{
    const string TrapCounts = "wall_data.traps_list";
    const string TrapBuild = "wall_data.train_data";
    const string TrapRepair = "wall_data.repair_data";

    /// <summary>Names the build of traps where others name a building.</summary>
    internal const string TrapWork = "train";

    /// <summary>The traps that are being built.</summary>
    public JsonTree? GetTrapdata => Player.GetSubJsonTree(TrapBuild);

    public int GetTrapnum(string trap_id) => Player.GetInt($"{TrapCounts}.{trap_id}.sum");

    /// <summary>All traps, whole and damaged.</summary>
    public int GetAllTrapSum() => Player.GetTree(TrapCounts).Values.OfType<JsonTree>()
        .Sum(static trap => trap.GetInt("sum") + trap.GetInt("hurt"));

    /// <param name="quick">1 to have them at once for diamonds.</param>
    public void TrainTraps(int trap_num, string trap_id, UIEventCallback? cb, int quick) =>
        AskForTraps("BuildingAction.trainTraps", JsonTree.Create("num", trap_num, "id", trap_id, "quick", quick), info =>
        {
            // The server has begun anew, so what was being built until now is ready.
            addTreatData();
            Set(TrapBuild, info.GetSubJsonTree("train_data"));
            cb?.Invoke(info);
        });

    public void CancelTrainTraps(UIEventCallback? cb) => CallOff("BuildingAction.cancelTrainTraps", TrapBuild, cb);

    /// <param name="traps_list">Damaged traps by their ids and how many of them.</param>
    /// <param name="quick">As for <see cref="TrainTraps"/>.</param>
    public void TrapsRepair(int quick, JsonTree traps_list, UIEventCallback? cb) =>
        AskForTraps("BuildingAction.trapsRepair", JsonTree.Create("quick", quick, "traps_list", traps_list), info =>
        {
            if (info.GetSubJsonTree("train_data") is null)
                addTreatData();
            Player.UpdatePropertySet(new()
            {
                [TrapCounts] = info.GetSubJsonTree("traps_list"),
                [TrapRepair] = info.GetSubJsonTree("repair_data"),
                // What is ready is among these counts, and only the server's clock says whether it is.
                [TrapBuild] = info.GetSubJsonTree("train_data"),
            });
            cb?.Invoke(info);
        });

    public void CancelTrapsRepair(UIEventCallback? cb) => CallOff("BuildingAction.cancelTrapsRepair", TrapRepair, cb);

    /// <summary>Tears down traps that are whole.</summary>
    public void DelTraps(int trap_num, string trap_id, UIEventCallback? cb) =>
        DropTraps("BuildingAction.delTraps", trap_id, "sum", trap_num, cb);

    /// <summary>Tears down damaged traps.</summary>
    public void DelRepairTraps(int trap_num, string trap_id, UIEventCallback? cb) =>
        DropTraps("BuildingAction.delRepairTraps", trap_id, "hurt", trap_num, cb);

    public void SetTrainDataEndTime(int endtime) => Set($"{TrapBuild}.end_time", endtime);

    public void SetRepairDataEndTime(int endTime) => Set($"{TrapRepair}.end_time", endTime);

    /// <summary>Counts the traps of a build that is over among the finished ones.</summary>
    public void addTreatData()
    {
        if (GetTrapdata is { } build)
            CountTraps(TrapBuild, build);
    }

    /// <summary>Counts the traps of a repair that is over as no longer damaged.</summary>
    public void EndTrapRepair()
    {
        if (Player.GetSubJsonTree(TrapRepair) is { } repair)
            CountTraps(TrapRepair, repair);
    }

    /// <param name="type">0 for healthy soldiers, 1 for wounded ones.</param>
    public void DeleteSoldier(string soldier_id, int num_soldier, int type, UIEventCallback? cb) =>
        Ask("BuildingAction.fireSoldier", JsonTree.Create("soldier_id", soldier_id, "num_soldier", num_soldier, "type", type), info =>
        {
            var changes = new JsonTree();
            foreach (var place in (string[])["sum", type == 1 ? "hurt" : "curnum"])
            {
                var path = $"soldier_list.{soldier_id}.{place}";
                changes[path] = Math.Max(0, Player.GetInt(path) - num_soldier);
            }
            Player.UpdatePropertySet(changes);
            cb?.Invoke(info);
        });

    /// <summary>Counts what is ready, now or when it will be.</summary>
    void AwaitTraps(XEvent e)
    {
        foreach (var (work, finish) in (ReadOnlySpan<(string, Action)>)[(TrapBuild, addTreatData), (TrapRepair, EndTrapRepair)])
            if (!TimerMgr.instance.SetEndTimeTimer(this, work, Player.GetInt(work + ".end_time"), finish))
                finish();
    }

    /// <summary>Work that ends while the player calls it off is ready or not, and only the server knows.</summary>
    void CallOff(string action, string work, UIEventCallback? cb)
    {
        TimerMgr.instance.RemoveTimer(work);
        Ask(action, new(), (error, data) =>
        {
            if (error == HttpController.Ok)
            {
                Set(work, null);
                cb?.Invoke(data);
            }
            else
                AwaitTraps(XEvent.Empty);
        });
    }

    void CountTraps(string place, JsonTree work)
    {
        var changes = new JsonTree { [place] = null };
        var traps = work.GetTree("traps_list");
        foreach (var id in traps.GetKeysArray())
        {
            changes[$"{TrapCounts}.{id}.sum"] = GetTrapnum(id) + traps.GetInt(id);
            var hurt = $"{TrapCounts}.{id}.hurt";
            if (place == TrapRepair)
                changes[hurt] = Math.Max(0, Player.GetInt(hurt) - traps.GetInt(id));
        }
        Player.UpdatePropertySet(changes);
        // Only what is ready counts: a build can be called off.
        foreach (var id in traps.GetKeysArray().Where(_ => place == TrapBuild))
            Tasks.AddGrowTaskProcessValue(TASK_SUB_TYPE.Train_Trap, id, traps.GetInt(id));
    }

    /// <summary>A refusal may mean that other work still goes on; then the player sees that work.</summary>
    void AskForTraps(string action, JsonTree request, UIEventCallback then) => Ask(action, request, (error, data) =>
    {
        if (error == HttpController.Ok)
            then(data);
        else if (data.GetInt("info.end_time") > Now)
            UpdateWallData();
    });

    void DropTraps(string action, string id, string state, int count, UIEventCallback? cb) =>
        Ask(action, JsonTree.Create("num", count, "id", id), info =>
        {
            var path = $"{TrapCounts}.{id}.{state}";
            Set(path, Math.Max(0, Player.GetInt(path) - count));
            cb?.Invoke(info);
        });
}
