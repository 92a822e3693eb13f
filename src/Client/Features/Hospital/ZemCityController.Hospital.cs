namespace Crownmere;

/// <remarks>Wounded soldiers, and the shop on the boat.</remarks>
public sealed partial class ZemCityController
{
    const string Boat = "boatView";

    /// <summary>The first hospital with a cure, running or done, as a tree from its place to its record.</summary>
    public JsonTree? SelectHospital() =>
        OfKind(EnumBuildName.Hospital).FirstOrDefault(static hospital => hospital.Record.GetInt("curetime") > 0) is ({ } idu, { } record)
            ? new() { [idu] = record.Clone() }
            : null;

    public bool HospitalHurtSoldier() => SoldierList.Values.OfType<JsonTree>().Any(static soldiers => soldiers.GetInt("hurt") > 0);

    /// <summary>How many wounded soldiers all hospitals together can hold.</summary>
    public int UpdateTotalRepairNum()
    {
        var more = Buffs.GetTotalBuffValue(BuffKeys.CONTAIN_WS_S);
        return OfKind(EnumBuildName.Hospital)
            .Select(static hospital => GetBuildingCfg(EnumBuildName.Hospital, hospital.Record.GetInt("build_lv")))
            .Sum(row => Healing.Beds(row ?? JsonTree.Empty, more));
    }

    /// <summary>Seconds that the present cure takes in all, before bonuses.</summary>
    public float GetTotalTreatTime() => SoldierList.GetKeysArray().Sum(id =>
        ConfigManager.GetConfig("soldier", id) is { } soldier
            ? soldier.GetFloat("time_cost_rate") * soldier.GetFloat("train_time") * Math.Max(0, Player.GetInt($"soldier_list.{id}.cnum"))
            : 0);

    public void GetBoatView(UIEventCallback? cb) => Ask("BuildingAction.boatView", null, info =>
    {
        Player.SetSubJsonTree(Boat, info, true);
        cb?.Invoke(info);
    });

    public void BoatShopBuy(string id, UIEventCallback? cb) => Ask("BuildingAction.boatShop", JsonTree.Create("id", id), reply =>
    {
        cb?.Invoke(reply);
        Tasks.Count(Deed.ShipTrade, 1);
    });

    /// <summary>Keeps a good in the shop while others change.</summary>
    public void BoatShopLock(string id, UIEventCallback? cb) => Ask("BuildingAction.boatLock", JsonTree.Create("id", id), cb);

    public void BoatShopUnLock(string id, UIEventCallback? cb) => Ask("BuildingAction.boatUnlock", JsonTree.Create("id", id), cb);

    void OnBoatChanged(XEvent e) => CheckBoatRed();

    void CheckBoatRed()
    {
        if (Player.GetSubJsonTree(Boat) is not { } shop || !Features.CheckFeatureIsUnlock(EnumBuildName.Boat))
            return;
        var isWaiting = ((string[])["normal", "special"]).Any(part =>
            shop.GetSubJsonTree(part) is { } goods && goods.GetKeysArray().Any(id => goods.GetInt(id) == 1));
        Guide.SetHandleState(Boat, isWaiting);
    }
}
