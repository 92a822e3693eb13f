namespace Crownmere;

/// <remarks>The alchemist turns essences into better things, one after the other. Three slots hold what waits, works or is done.</remarks>
public sealed partial class ZemCityController
{
    const string AlchemySlots = "alchemy_data";
    const string StillBrewing = "Maincity_172";

    /// <summary>Slots "1" to "3" with their "id" and, once begun, their "end_time".</summary>
    public JsonTree GetAlchemyData() => Player.GetSubJsonTree(AlchemySlots) ?? new();

    /// <summary>The slot in which the alchemist works now.</summary>
    public JsonTree? GetOnChangeAlchemyData() => UsedSlots.FirstOrDefault(static slot => slot.GetInt("end_time") > Now);

    public bool IsCanGetAlchemy() => UsedSlots.Any(static slot => slot.GetInt("end_time") is > 0 and var end && end <= Now);

    public void GetAlchemyView(UIEventCallback? cb) => Ask("BuildingAction.alchemyView", null, info =>
    {
        Player.SetSubJsonTree(AlchemySlots, info.GetSubJsonTree(AlchemySlots) ?? new(), true);
        cb?.Invoke(info);
    });

    /// <summary>Begins with what waits in a slot.</summary>
    public void AlchemyRun(int pos_id, Action? cb) => Ask("BuildingAction.alchemyRun", JsonTree.Create("pos_id", pos_id), info =>
    {
        var slot = $"{AlchemySlots}.{info.GetString("pos")}";
        if (info.GetString("id") is { Length: > 0 } id)
            Player.UpdatePropertySet(new() { [$"{slot}.id"] = id, [$"{slot}.end_time"] = info.GetInt("end_time") });
        cb?.Invoke();
        Tasks.Count(Deed.Alchemy, 1);
    });

    /// <summary>Throws away what waits in a slot.</summary>
    public void DelAlchemy(int pos_id, Action? cb) => Ask("BuildingAction.delAlchemy", JsonTree.Create("pos_id", pos_id), _ =>
    {
        Set($"{AlchemySlots}.{pos_id}", null);
        cb?.Invoke();
    });

    /// <summary>Takes what is done out of a slot.</summary>
    public void GetAlchemy(int pos_id, Action? cb) =>
        Ask("BuildingAction.getAlchemy", JsonTree.Create("pos_id", pos_id), (error, data) =>
        {
            if (error == StillBrewing)
                Set($"{AlchemySlots}.{pos_id}.end_time", data.GetInt("info.end_time"));
            if (error != HttpController.Ok)
                return;
            UITaskReward.ShowGetRewardsFlowToTopLeft(data.GetSubJsonTree("item_list"));
            Set($"{AlchemySlots}.{pos_id}", null);
            cb?.Invoke();
        });

    IEnumerable<JsonTree> UsedSlots => GetAlchemyData().Values.OfType<JsonTree>().Where(static slot => slot.GetString("id") != "");

    void OnAlchemyChanged(XEvent e) => CheckAlchemyRed();

    /// <summary>Something waits while the alchemist has nothing to do.</summary>
    void CheckAlchemyRed()
    {
        TimerMgr.instance.SetEndTimeTimer(this, AlchemySlots, GetOnChangeAlchemyData()?.GetInt("end_time") ?? 0, CheckAlchemyRed);
        if (Features.CheckFeatureIsUnlock(EnumBuildName.TransormLab))
            Guide.SetHandleState("alchemy",
                GetOnChangeAlchemyData() is null && UsedSlots.Any(static slot => slot.GetInt("end_time") == 0));
    }
}
