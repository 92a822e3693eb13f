namespace Crownmere;

/// <summary>The mushroom plot: the player plants a mushroom and picks it for one of three rewards, a few times a day.</summary>
public sealed partial class MushroomController : XActorBehaviour
{
    const string Plot = "maincity.building_list.88";

    int m_mushroom_num_day;

    /// <summary>The reward that the player has chosen.</summary>
    public string selectRewardId
    {
        get => Player.GetString("mushroom_select_reward_id");
        set => Player.SetString("mushroom_select_reward_id", value, true);
    }

    public JsonTree? build_data => Player.GetSubJsonTree(Plot);

    /// <summary>Above 0 while a mushroom stands.</summary>
    public int build_lv => build_data?.GetInt("build_lv") ?? 0;

    /// <summary>How many were picked today.</summary>
    public int mushroom_num
    {
        get
        {
            var days = TimeMgr.instance.GetPassedServerDays(TimeMgr.instance.LoginTime, Now);
            if (days != m_mushroom_num_day)
            {
                m_mushroom_num_day = days;
                Player.SetInt("mushroom_num", 0, true);
            }
            return Player.GetInt("mushroom_num");
        }
    }

    /// <summary>How many may still be planted today.</summary>
    public int mushroom_residue_num => Math.Max(0, mushroom_num_limit - mushroom_num);

    /// <summary>How many grow in a day.</summary>
    public static int mushroom_num_limit => ZemCityController.GetBuildingCfg(EnumBuildName.Mushroom_House, 1)?.GetInt("day_num") ?? 0;

    public void MushroomView(string build_idu, UIEventCallback? cb) =>
        ZemBridge.instance.Request("BuildingAction.mushroomView", JsonTree.Create("build_idu", build_idu),
            (_, _, _, info) => cb?.Invoke(info));

    public void MushroomReward(string build_idu, string id, UIEventCallback? cb) =>
        ZemBridge.instance.Request("BuildingAction.mushroomReward", JsonTree.Create("build_idu", build_idu, "id", id),
            (_, _, _, info) => cb?.Invoke(info));

    /// <summary>Picks a mushroom for the reward that the player has chosen.</summary>
    public void Pick(string build_idu) => MushroomReward(build_idu, selectRewardId, info =>
    {
        selectRewardId = "";
        Player.UpdatePropertySet(new() { ["maincity.building_list." + build_idu] = null, ["mushroom_num"] = mushroom_num + 1 });
        ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
    });
}

public static partial class Game
{
    public static MushroomController Mushrooms => GlobalManager.main_actor.GetComponent<MushroomController>()!;
}
