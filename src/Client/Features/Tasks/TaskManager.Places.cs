namespace Crownmere;

/// <remarks>Where each kind of task is done.</remarks>
public sealed partial class TaskManager
{
    static readonly Dictionary<TASK_SUB_TYPE, Action<TaskObj>> s_growth = new()
    {
        [TASK_SUB_TYPE.PASS_FB] = static task =>
        {
            // Raiders in the city are fought where they are.
            if (XMainCityMap.Shown?.GetBuildByIdu(task.target) is not null)
                GoToPlace(task.target);
            else
                GoTo(EnumBuildName.PORTAL);
        },
        [TASK_SUB_TYPE.BUILDING] = GoBuild,
        [TASK_SUB_TYPE.BUILDING_UPGRADE] = GoBuild,
        [TASK_SUB_TYPE.TRAINING_SOLIDER] = static task => GoTo(Soldiers.GetBuildingIDBySoldierID(task.target)),
        [TASK_SUB_TYPE.WEAR_EQUIPMENT] = GoHeroes,
        [TASK_SUB_TYPE.RANK_UPGRADE] = GoHeroes,
        [TASK_SUB_TYPE.HERO_UP_STAR] = GoHeroes,
        [TASK_SUB_TYPE.HERO_UP_LV] = GoHeroes,
        [TASK_SUB_TYPE.HERO_SKILL] = GoHeroes,
        [TASK_SUB_TYPE.GET_HERO] = static _ => GoTo(EnumBuildName.Tavern),
        [TASK_SUB_TYPE.HERO_NUM] = static _ => GoTo(EnumBuildName.Tavern),
        [TASK_SUB_TYPE.GET_HERO_2] = static _ => PointAt("bottomList/HERO"),
        [TASK_SUB_TYPE.LORD_LV] = static _ => UILordInfo.Show(),
        [TASK_SUB_TYPE.INSTITUTE_LV] = GoResearch,
        [TASK_SUB_TYPE.TECH_LV] = GoResearch,
        [TASK_SUB_TYPE.FIRST_TECH_LV] = GoResearch,
        [TASK_SUB_TYPE.CURE_SOLDIER] = static _ => GoTo(EnumBuildName.Hospital),
        [TASK_SUB_TYPE.LORD_EQ_LV] = static _ => UIForgeBuildingEntry.Show(),
        [TASK_SUB_TYPE.LORD_EQ_QUALITY] = static _ => UIForgeBuildingEntry.Show(),
        [TASK_SUB_TYPE.PVP_PK] = static _ => GoArena(),
        [TASK_SUB_TYPE.ENTER_PVP_PK] = static _ => GoArena(),
        [TASK_SUB_TYPE.TALENT_LV] = static task => UILordTech.Show(task.target),
        [TASK_SUB_TYPE.Change_Name] = static _ => UIStrongestUnionChangeName.Show("changeName", "CN1"),
        [TASK_SUB_TYPE.Enter_Kingdom] = static _ => PointAt(World),
        [TASK_SUB_TYPE.Collection_Res] = static task => UIWorldMap.openSearchRes(EnumKingdom.TYPE_RES, task.targetState, task.target),
        [TASK_SUB_TYPE.Train_Trap] = static _ => GoTo(EnumBuildName.Door),
        [TASK_SUB_TYPE.GIRL_FIND] = static _ => GoTo(LoversHouse),
        [TASK_SUB_TYPE.LORD_EVENT] = static _ => GoTo(LoversHouse),
        [TASK_SUB_TYPE.GIRL_LOVE] = static _ => IfOpen(EnumBuildName.Manor, UILover.Show),
        [TASK_SUB_TYPE.GIRL_DANCE] = static _ => IfOpen(DancerDoor, static () => GoToPlace(Dancer)),
        [TASK_SUB_TYPE.CHILD_NAME] = static _ => UILoverHome.VisitChildren(),
        [TASK_SUB_TYPE.CHILD_LV] = static _ => UILoverHome.VisitChildren(),
        [TASK_SUB_TYPE.MONSTER_LV] = static task => GoHunt(EnumKingdom.TYPE_MONSTER, task.targetState, LedToWorld),
        [TASK_SUB_TYPE.MONSTER_NUM] = static _ => GoHunt(EnumKingdom.TYPE_MONSTER, 0, LedToWorld),
        [TASK_SUB_TYPE.LAIR_LV] = static task => UIWorldMap.openSearchRes(EnumKingdom.TYPE_NEST, task.targetState),
        [TASK_SUB_TYPE.LAIR_NUM] = static _ => UIWorldMap.openSearchRes(EnumKingdom.TYPE_NEST),
        [TASK_SUB_TYPE.JOIN_MASS] = static _ => UIStrongestUnionWarInfo.ShowOwn(),
        [TASK_SUB_TYPE.PUBLISH_MASS] = static _ =>
            AsAlly(static () => GoHunt(EnumKingdom.TYPE_NEST, 0, ConfigManager.rules.GetInt("rally_guide", LedToRally))),
        [TASK_SUB_TYPE.AUTO_JOIN_MASS] = static _ => UIMassAutoJoinSet.Show(),
        [TASK_SUB_TYPE.OPNE_AUTO_JOIN_MASS_SET] = static _ => AsAlly(UIMassAutoJoinSet.Show),
    };

    static readonly Dictionary<TASK_SUB_TYPE, Action> s_daily = new()
    {
        [TASK_SUB_TYPE.PASS_FB] = static () => GoTo(EnumBuildName.PORTAL),
        [TASK_SUB_TYPE.UNION_CHAT] = static () => AmongAllies(static () =>
        {
            Chat.chat_channel = ChatType.Union;
            UIChat.Show("");
        }),
        [TASK_SUB_TYPE.HAVREST] = static () => GoTo(EnumBuildName.Wood_plant),
        [TASK_SUB_TYPE.BUILDING_UPGRADE] = static () => City.CheckCanUpgradeBuild(),
        [TASK_SUB_TYPE.TRAINING_SOLIDER] = static () => GoTo(EnumBuildName.Camp_infantry),
        [TASK_SUB_TYPE.ENTER_DUP] = static () =>
        {
            if (CrossWar.IsJoinCrossWar())
                UIMgr.instance.ShowMessage("msg_crossbattle_6");
            else
                GoArena();
        },
        [TASK_SUB_TYPE.UNION_MEMBER] = static () => AmongAllies(UIStrongestUnionHelpFunction.Show),
        [TASK_SUB_TYPE.UNION_TECHNOLOG] = static () => AmongAllies(UIStrongestUnionTech.Show),
        [TASK_SUB_TYPE.TAVERN_LOTTERY] = static () => GoTo(EnumBuildName.Tavern),
        [TASK_SUB_TYPE.ONLINE_REWARD] = UIStoredValueNew.Show,
        [TASK_SUB_TYPE.TECH_LV] = static () => GoTo(EnumBuildName.Institute),
        [TASK_SUB_TYPE.RESOURCE_MINING] = static () => UIWorldMap.openSearchRes(EnumKingdom.TYPE_RES),
        [TASK_SUB_TYPE.Type_Monster] = static () => UIWorldMap.openSearchRes(),
        [TASK_SUB_TYPE.Type_Lair] = static () => UIWorldMap.openSearchRes(EnumKingdom.TYPE_NEST),
        [TASK_SUB_TYPE.Plunder_Resource] = static () => UIWorldMap.Show(),
        [TASK_SUB_TYPE.LOVER_GAME] = static () => IfOpen(EnumBuildName.Manor, UILover.Show),
        [TASK_SUB_TYPE.GIRL_FIND_DAILY] = static () => UIFunctionButton.OpenWindow(EnumBuildName.Manor, null),
        [TASK_SUB_TYPE.RESG_R] = static () => UICastleBuildingIncrease.Show(6),
        [TASK_SUB_TYPE.BARRIER_REWARD] = static () => UIFunctionButton.OpenWindow("BARRIERALL", null),
        [TASK_SUB_TYPE.ESSENCE] = UIAlchemy.Show,
        [TASK_SUB_TYPE.DIG_TREASURE] = static () => IfOpen("INDIAN_ARROWHEADS", static () => UIDigTreasure.Show("1")),
    };
}
