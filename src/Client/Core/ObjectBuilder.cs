/*
 * Assembles the player's object as a routine spread over several frames. CreateMainPlayer first
 * gives the new object its properties, then CheckInitPuxMainPlayerComponents adds the controllers
 * by name, and only then does the new object replace the old one in GlobalManager. It waits until
 * the controllers have started, runs their late start, announces the player and stores a few of
 * his values on the device. The order matters, because each stage builds on the one before.
 */
using System.Collections;

namespace Crownmere;

/// <summary>Builds the player's object, and what takes part in battles.</summary>
public sealed partial class ObjectBuilder : XSmartBehaviour
{
    /// <summary>The player's controllers in the order in which they come to life. Each is added as soon as its class exists.</summary>
    static readonly string[] s_controllers =
    [
        "ZemPropController", "ZemSocketController", "ZemMsgDispatch", "PlayerLocalStorageController", "ServerListController",
        "CrossWarController", "ItemController", "ZemItemController", "HeroController", "MainActorController", "EquipController",
        "WorldController", "ZemBookMarkController", "ZemMonsterController", "WorldLoginController", "FeatureController",
        "MainlineController", "ArenaController", "SkillController", "ChatController", "ZemCityController",
        "ZemHospitalController", "ZemMountController", "GuideController", "ZemPayController", "ActivityController",
        "CompensationController", "LoverController", "TitleController", "RankController",
        "ZemUnionController", "ZemEmailController", "ZemLotteryController", "ZemShopController",
        "ZemActivityController", "ZemBuffController", "SuitController", "LordGeniusController", "GemController", "VIPController",
        "WatchTowerController", "BuildingController", "SoldierController", "GuaJiController", "AccountController", "TreasureController",
        "MagicDoorController", "FriendController", "OtherController", "HallowController", "ZemChurchController", "WorldBossController",
        "FettersController", "DiceController", "ZemDailyActivityController", "ZemKingdomActivityController", "InviteController",
        "AutoCollectController", "LordTitleController", "MarchSkinController", "AdvancedArenaController", "DragonController",
        "MushroomController", "WorldCupActivityController", "TickerController", "HeroTalentController", "LoverTalentController",
        "HospitalController", "TaskController", "CombineServiceController",
    ];

    /// <summary>Builds the player's object from his data, in place of the one before. Ends with it when all its controllers work.</summary>
    public static IEnumerator CreateMainPlayer(JsonTree props)
    {
        var actor = new GameObject(props.GetString("name"), GlobalManager.root);
        actor.CheckAddComponent<EventController>();
        var player = actor.CheckAddComponent<PropController>();
        // The properties are filled in only after their controller has started, which may take
        // some frames.
        while (!player.isStarted)
            yield return EndOfFrame.Instance;
        player.SetJson(props);
        PlayerLocalStorageController.ForgetNamesake(player);
        player.SetString("camp", LocalUIDGenerator.NextUID(), false);
        // Comes after the properties and the camp are set, so that the controllers find them on
        // the object.
        CheckInitPuxMainPlayerComponents(actor);
        // The old object goes only when the new one has its controllers; at the first log-in there
        // is none to destroy.
        GlobalManager.main_actor?.Destroy();
        GlobalManager.main_actor = actor;

        // A snapshot: components that are added during the wait are not waited for.
        var controllers = actor.GetComponents<XSmartBehaviour>().ToList();
        for (var ready = false; !ready;)
        {
            // A destroyed controller counts as ready, since otherwise one that never starts would
            // hold up the log-in for good. The loop yields once more even when all are ready.
            ready = controllers.TrueForAll(static controller => controller.Destroyed || controller.isStarted);
            yield return EndOfFrame.Instance;
        }
        // A second pass after all have started, so that in OnLateStart a controller can rely on
        // the others. The components are fetched anew here, and those destroyed or not yet started
        // are left out.
        foreach (var controller in actor.GetComponents<XActorBehaviour>())
            if (controller is { Destroyed: false, isStarted: true })
                controller.OnLateStart();
        OtherManager.getInstance().initBattleSet();
        // Fired after the late starts, so listeners meet a player whose controllers are at work.
        GlobalManager.eventService.FireEvent("main_player_create");
        Remember(actor.GetComponent<MainActorController>()!);
        yield return actor;
    }

    public static void CheckInitPuxMainPlayerComponents(GameObject go)
    {
        // Names without a class are passed over, and so are components that the object already
        // has, so a repeated call adds only what is lacking. The order of the list is the order of
        // adding.
        foreach (var name in s_controllers)
            if (Layouts.ComponentType(name) is { } type && go.GetComponent(type) is null)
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
