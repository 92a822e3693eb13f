namespace Crownmere;

/// <summary>The hospital: heals wounded soldiers for resources and time, or for diamonds at once.</summary>
public sealed partial class ZemHospitalController : XActorBehaviour
{
    const string NotYet = "msg_code_4";
    const int AtOnce = 1;

    /// <param name="type">0 for a cure that takes its time, 1 for one paid with diamonds.</param>
    /// <param name="cure_json">Soldiers by their ids and how many of them.</param>
    public void TreatHurtSoldier(int type, string build_idu, JsonTree cure_json, UIEventCallback? cb, bool playSound = true) =>
        ZemBridge.instance.Request("BuildingAction.cureSoldier",
            JsonTree.Create("type", type, "build_idu", build_idu, "cure_json", cure_json),
            (_, _, _, info) =>
            {
                if (type == AtOnce)
                {
                    Discharge(cure_json);
                    PlaySound(playSound);
                }
                else
                {
                    var changes = Hospital(build_idu, info.GetInt("end_time"));
                    changes[$"maincity.building_list.{build_idu}.help"] = 0;
                    foreach (var id in cure_json.GetKeysArray())
                        changes[$"soldier_list.{id}.cnum"] = cure_json.GetInt(id);
                    Player.UpdatePropertySet(changes);
                }
                cb?.Invoke(info);
                Tasks.AddGrowTaskProcessValue(TASK_SUB_TYPE.CURE_SOLDIER, "", 1);
                GuideManager.Tell("StartCure", "");
            });

    public void AccelTreatSoldier(string item_id, int count, string hospital_idu, int type, XUIEventCallback? cb) =>
        Bag.UseSpeedItems(item_id, count, hospital_idu, info =>
        {
            Player.UpdatePropertySet(Hospital(hospital_idu, info.GetInt("extra.endTime")));
            cb?.Callback(info);
        }, type);

    /// <summary>
    /// Lets healed soldiers go home (type 0), or heals them now for diamonds (1). When they need longer the callback gets an "error".
    /// </summary>
    public void TreatSoldierFinish(int type, string build_idu, XUIEventCallback? cb, bool playSound = true) =>
        Ask("BuildingAction.finishCure", JsonTree.Create("type", type, "build_idu", build_idu),
            (error, info) =>
            {
                if (error == NotYet)
                {
                    Player.UpdatePropertySet(Hospital(build_idu, info.GetInt("info.end_time")));
                    cb?.Callback(JsonTree.Create("error", error));
                }
                if (error != HttpController.Ok)
                    return;
                Player.UpdatePropertySet(Hospital(build_idu, null));
                UIMgr.instance.eventService.FireEvent("HospitalComplete", JsonTree.Empty);
                Discharge(info.GetTree("cure"));
                PlaySound(playSound);
                cb?.Callback(info);
            });

    static JsonTree Hospital(string idu, int? end) => new() { [$"maincity.building_list.{idu}.curetime"] = end };

    /// <summary>Healed soldiers are ready in the city again. How much stronger that makes the player, the server tells.</summary>
    void Discharge(JsonTree healed)
    {
        var changes = new JsonTree();
        foreach (var id in healed.GetKeysArray())
        {
            var (soldiers, count) = ($"soldier_list.{id}", healed.GetInt(id));
            changes[soldiers + ".hurt"] = Player.GetInt(soldiers + ".hurt") - count;
            changes[soldiers + ".curnum"] = Player.GetInt(soldiers + ".curnum") + count;
            changes[soldiers + ".cnum"] = 0;
        }
        Player.UpdatePropertySet(changes);
    }

    static void PlaySound(bool wanted)
    {
        if (wanted)
            UIMgr.instance.PlaySound("sound/click_B7_1", OtherManager.Voice_Building_Task);
    }
}

public static partial class Game
{
    public static ZemHospitalController Hospital => GlobalManager.main_actor.GetComponent<ZemHospitalController>()!;
}
