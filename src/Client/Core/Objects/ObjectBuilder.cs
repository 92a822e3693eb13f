using System.Collections;

namespace Crownmere;

/// <summary>Builds the player's object, and what takes part in battles.</summary>
public sealed partial class ObjectBuilder : XSmartBehaviour
{
    /// <summary>The player's controllers in the order in which they come to life.</summary>
    static readonly Type[] s_controllers =
    [
        typeof(ZemPropController), typeof(ZemSocketController), typeof(ZemMsgDispatch), typeof(PlayerLocalStorageController),
        typeof(ServerListController), typeof(CrossWarController), typeof(ItemController), typeof(ZemItemController), typeof(HeroController),
        typeof(MainActorController), typeof(EquipController), typeof(WorldController), typeof(ZemBookMarkController),
        typeof(ZemMonsterController), typeof(WorldLoginController), typeof(FeatureController), typeof(MainlineController),
        typeof(ArenaController), typeof(SkillController), typeof(ChatController), typeof(ZemCityController), typeof(ZemHospitalController),
        typeof(ZemMountController), typeof(GuideController), typeof(ZemPayController), typeof(ActivityController),
        typeof(CompensationController), typeof(LoverController), typeof(TitleController), typeof(RankController),
        typeof(ZemUnionController), typeof(ZemEmailController), typeof(ZemLotteryController), typeof(ZemShopController),
        typeof(ZemActivityController), typeof(ZemBuffController), typeof(SuitController), typeof(LordGeniusController),
        typeof(GemController), typeof(VIPController), typeof(WatchTowerController), typeof(BuildingController), typeof(SoldierController),
        typeof(GuaJiController), typeof(AccountController), typeof(TreasureController), typeof(MagicDoorController),
        typeof(FriendController), typeof(OtherController), typeof(HallowController), typeof(ZemChurchController),
        typeof(WorldBossController), typeof(FettersController), typeof(ZemDailyActivityController), typeof(ZemKingdomActivityController),
        typeof(InviteController), typeof(AutoCollectController), typeof(LordTitleController), typeof(MarchSkinController),
        typeof(AdvancedArenaController), typeof(DragonController), typeof(MushroomController), typeof(WorldCupActivityController),
        typeof(TickerController), typeof(HeroTalentController), typeof(LoverTalentController), typeof(HospitalController),
        typeof(TaskController), typeof(CombineServiceController),
    ];

    /// <summary>
    /// Builds the player's object from his data, in place of the one before. Ends with it when all its controllers work, or without any when
    /// another one takes its place before.
    /// </summary>
    public static IEnumerator CreateMainPlayer(JsonTree props)
    {
        var actor = new GameObject(props.GetString("name"), GlobalManager.root);
        actor.CheckAddComponent<EventController>();
        var player = actor.CheckAddComponent<PropController>();
        while (!player.isStarted)
            yield return EndOfFrame.Instance;
        player.SetJson(props);
        PlayerLocalStorageController.ForgetNamesake(player);
        player.SetString("camp", LocalUIDGenerator.NextUID(), false);
        CheckInitPuxMainPlayerComponents(actor);
        GlobalManager.main_actor?.Destroy();
        GlobalManager.main_actor = actor;

        var controllers = actor.GetComponents<XSmartBehaviour>().ToList();
        for (var ready = false; !ready;)
        {
            ready = controllers.TrueForAll(static controller => controller.Destroyed || controller.isStarted);
            yield return EndOfFrame.Instance;
            if (actor.Destroyed)
                yield break;
        }
        foreach (var controller in actor.GetComponents<XActorBehaviour>())
            if (controller is { Destroyed: false, isStarted: true })
                ZemBridge.Quietly(controller.OnLateStart);
        OtherManager.getInstance().initBattleSet();
        GlobalManager.eventService.FireEvent("main_player_create");
        Remember(actor.GetComponent<MainActorController>()!);
        yield return actor;
    }

    public static void CheckInitPuxMainPlayerComponents(GameObject go)
    {
        foreach (var type in s_controllers)
            if (go.GetComponent(type) is null)
                go.AddComponent(type);
    }

    /// <summary>Keeps on the device who played last, for reports of failures before the next log-in.</summary>
    static void Remember(MainActorController lord)
    {
        PlayerPrefs.SetString("actor_name", lord.name);
        PlayerPrefs.SetInt("actor_lv", lord.level);
        PlayerPrefs.SetString("actor_id", lord.id);
        PlayerPrefs.SetString("actor_uid", lord.uidk);
        PlayerPrefs.SetInt("actor_vip_level", lord.vip_level);
    }
}
