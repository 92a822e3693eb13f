namespace Crownmere;

/// <summary>
/// The field hospital for those who fall in the battle of the alliances. It has nothing to do with the hospitals of the city.
/// </summary>
public sealed class HospitalController : XActorBehaviour
{
    const string View = "fieldHospitalView", End = View + ".cure_time", HasSoldiers = "UnionBattle.hospital_has_soldier";

    /// <summary>How the server knows a cure in the field, and how those who hear of used items do.</summary>
    const int Cure = 8;

    /// <param name="type">Which field hospital; there is one.</param>
    public void GetFieldHospitalView(int type, UIEventCallback? cb) =>
        Ask("SoldierAction.fieldHospitalView", JsonTree.Create("type", type), info =>
    {
        if (info.Count > 0)
            Player.UpdatePropertySet(new() { [View] = info });
        cb?.Invoke(info);
    });

    /// <param name="soldierData">Soldiers by their ids and how many of them; those with none are left out.</param>
    public void CureFieldHospital(int type, JsonTree soldierData, XUIEventCallback? cb)
    {
        var chosen = new JsonTree();
        foreach (var id in soldierData.GetKeysArray().Where(id => soldierData.GetInt64(id) > 0))
            chosen[id] = soldierData.GetInt64(id);
        Ask("SoldierAction.cureFieldHospital", JsonTree.Create("type", type, "cure_json", chosen), info =>
        {
            var beds = Player.GetSubJsonTree(View + ".hospital_soldier");
            var cured = info.GetTree("cure_soldier");
            foreach (var id in cured.GetKeysArray())
                beds?.SetInt64(id + ".cure", cured.GetInt64(id));
            Player.UpdatePropertySet(new() { [End] = info.GetInt("cure_time") });
            cb?.Callback(info);
        });
    }

    public void FinishFieldHospital(int type, XUIEventCallback? cb) =>
        Ask("SoldierAction.finishFieldHospital", JsonTree.Create("type", type), info =>
    {
        var left = info.GetSubJsonTree("hospital_soldier");
        Player.UpdatePropertySet(new() { [End] = 0, [View + ".hospital_soldier"] = left, [HasSoldiers] = left is { Count: > 0 } ? 1 : 0 });
        cb?.Callback(info);
    });

    public void SpeedCureFieldHospital(string itemId, int use_num, XUIEventCallback? cb) =>
        Bag.UseBuildingSpeedItems("", itemId, use_num, Cure, info =>
        {
            Player.UpdatePropertySet(new() { [End] = info.GetInt("end_time") });
            cb?.Callback(info);
        }, Cure);

    /// <summary>Wakes all who are left.</summary>
    public void wakeUpFieldHospital(int type, XUIEventCallback? cb) =>
        Ask("SoldierAction.wakeUpFieldHospital", JsonTree.Create("type", type), info =>
    {
        Player.UpdatePropertySet(new() { [HasSoldiers] = 0 });
        cb?.Callback(info);
    });
}

public static partial class Game
{
    public static HospitalController FieldHospital => GlobalManager.main_actor.GetComponent<HospitalController>()!;
}
