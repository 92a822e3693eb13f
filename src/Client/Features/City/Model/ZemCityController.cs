namespace Crownmere;

/// <summary>
/// The player's city. All facts about it stand in the player's data, where server replies put them. This class answers questions
/// about them, sends what the player wants done, and adds what only the client knows.
/// </summary>
public sealed partial class ZemCityController : XActorBehaviour
{
    public const string EVENT_BUILD_COMPLETE = "build_complete";
    public const string EVENT_BUILDING_USE_ITEM = "building_use_item";
    public const string EVENT_HELP_STATE_CHANGE = "EVENT_HELP_STATE_CHANGE";

    const string Buildings = "maincity.building_list";
    const string CastlePlace = "1";

    /// <summary>The player has begun work while in no alliance, whose members could help him.</summary>
    public bool HelpJoinUnionFlag { get; set; }

    /// <summary>The main screen has already suggested an alliance.</summary>
    public bool IsOpenedJoinUnionFlag { get; set; }

    public JsonTree ZemCfg => Player.__GetJsonTree();

    public JsonTree? lord => Player.GetSubJsonTree("lord");

    public JsonTree? Group => Player.GetSubJsonTree("group");

    /// <summary>The player's resources by their letters.</summary>
    public JsonTree SelfRes => Player.GetSubJsonTree("user_info.score") ?? new();

    public JsonTree ZemItemList => Player.GetSubJsonTree("bagView.item_list") ?? new();

    public JsonTree? CombineDiamond => Player.GetSubJsonTree("maincity.combine_diamond");

    /// <summary>What hides in the refuge.</summary>
    public JsonTree? shelterData => Player.GetSubJsonTree("shelter_data");

    static EventController ScreenEvents => UIMgr.instance.eventService;

    public override void OnStart()
    {
        var dispatch = gameObject.GetComponent<ZemMsgDispatch>();
        dispatch?.RegisterHandler(ZemMsgNo.ACK_JAIL_CAPTURE_LORD, this, JailCount);
        dispatch?.RegisterHandler(ZemMsgNo.ACK_SYS_NOTICE_HELP, this, OnUnionHelp);
        HoldLevelsBack();

        Player.SetPropertyChangeEventListener("soldier_list", this, OnSoldiersChanged);
        Player.SetPropertyChangeEventListener("wall_fire_tips", this, OnSightChanged);
        Player.SetPropertyChangeEventListener("compensate_reward_fn", this, OnSightChanged);
        Player.SetPropertyChangeEventListener("alchemy_data", this, OnAlchemyChanged);
        Player.SetPropertyChangeEventListener("boatView", this, OnBoatChanged);
        Player.SetPropertyChangeEventListener("resource_storage_time", this, OnStorageTimesChanged);
        Player.SetPropertyChangeEventListener(TrapBuild, this, AwaitTraps);
        Player.SetPropertyChangeEventListener(TrapRepair, this, AwaitTraps);
        ScreenEvents.SetEventListener(EVENT_BUILD_COMPLETE, this, OnBuildComplete);

        AwaitTraps(XEvent.Empty);
        OnSoldiersChanged(XEvent.Empty);
        CheckAlchemyRed();
        CheckBoatRed();
        CheckStorageLimitTimer();
    }

    void OnSightChanged(XEvent e) => UIMainCity.SendUpdateSceneItem();

    void OnBuildComplete(XEvent e) => ShowBuildCompleteMessage(e.ps.GetString("idu"));

    /// <summary>Writes one value and tells who listens; null removes it.</summary>
    void Set(string path, object? value) => Player.UpdatePropertySet(new() { [path] = value });

    static string Place(string idu) => $"{Buildings}.{idu}";
}

public static partial class Game
{
    public static ZemCityController City => GlobalManager.main_actor.GetZemCityController();
}

public static partial class GameObjectComponentEx
{
    public static ZemCityController GetZemCityController(this GameObject go) => go.GetComponent<ZemCityController>()!;
}
