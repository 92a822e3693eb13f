/*
 * Turns a level's data and the player's team into two side objects and starts a mainline battle
 * with them. StartBattle keeps the level info and the caller's handler, because the result comes
 * much later, through RequestLeaveLevel, which adds the level and calls that handler. One level is
 * held at a time, so a new start replaces what the last one left.
 */
namespace Crownmere;

/// <summary>Starts a level of the campaign.</summary>
public sealed class MainlineBattleMgr : Manager<MainlineBattleMgr>
{
    XEventHandler? battleOverHandler;

    /// <summary>"level_id", "level" and "pk_type" of the last level.</summary>
    public JsonTree levelInfo { get; set; } = [];

    public GameObject? aPlayer { get; private set; }

    public GameObject? bPlayer { get; private set; }

    /// <param name="ps">As <see cref="BattleMgr.MainlineBattle"/> puts it together.</param>
    public void StartBattle(JsonTree ps)
    {
        var (level, id) = (ps.GetSubJsonTree("level_cfg")!, ps.GetString("level_id"));
        levelInfo = JsonTree.Create("level_id", id, "level", level.GetInt("level"), "pk_type", ps.GetInt("pk_type"));
        battleOverHandler = ps.GetObject("on_over") as XEventHandler;
        // Without monster data no battle starts, and the side objects of the last level stay.
        if (BattleHelper.InitLevelPkData(level, Player.GetInt("lord.lv")) is not { } monsters)
            return;
        // These objects are created with DONT_DELETE, so the pair of the last level is removed by
        // hand before the new one is made.
        aPlayer?.Destroy();
        bPlayer?.Destroy();
        aPlayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE,
            BattleHelper.InitMainlinePlayerPkData(levelInfo, ps.GetTree("team"), ps.GetTree("guard_hero_effect")));
        bPlayer = ObjectBuilder.CreateEmptyActor(ACTOR_LIFE.DONT_DELETE, monsters);
        // The time limit is in seconds, 120 when the config has none.
        GlobalManager.StartBattle(GlobalManager.SN_MAINLINE, BattleContext.CreateBattleContext(
            aPlayer, bPlayer, (int)BattleMgr.enPkType.Mainline, level.GetString("map"),
            ConfigManager.misc.GetInt("level_max_battle_time", 120), new(RequestLeaveLevel),
            cameraSetting: level.GetSubJsonTree("camera")?.GetKeys(),
            saveFormation: FormationController.GetCustomFormationPos(FormationType.Mainline),
            displayMode: ps.GetEnum<BattleDisplayType>("displayMode"), is_auto_battle: ps.GetBool("is_auto_battle"), level_id: id,
            isReported: true));
    }

    /// <summary>Hands the result on, with the level to which it belongs.</summary>
    public void RequestLeaveLevel(XEvent ev)
    {
        ev.ps.SetSubJsonTree("level_info", levelInfo);
        battleOverHandler?.OnCall(ev);
    }
}
