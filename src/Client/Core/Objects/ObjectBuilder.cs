using System.Collections;

namespace Crownmere;

/// <summary>Builds the player's object, and what takes part in battles.</summary>
public sealed partial class ObjectBuilder : XSmartBehaviour
{
    /// <summary>The player's controllers: all that there are, in the order of their names.</summary>
    static readonly List<Lazy<Type>> s_controllers = [.. Classes.Find<XActorBehaviour>(typeof(ObjectBuilder).Assembly)
        .OrderBy(static found => found.Name, StringComparer.Ordinal).Select(static found => found.Type)];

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
        // At once, since controllers serve whoever is the player now.
        GlobalManager.main_actor?.DestroyNow();
        GlobalManager.main_actor = actor;
        CheckInitPuxMainPlayerComponents(actor);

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
            if (go.GetComponent(type.Value) is null)
                go.AddComponent(type.Value);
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
