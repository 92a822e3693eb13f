/*
 * Maps each deed to the place where it is done, in tables that the other methods of the class look
 * up when the player taps a task. Lead first checks s_doors and stops at a locked door, then takes
 * s_game before s_ways, so a deed found in both would open the map search. HasPlace asks the same
 * two tables, while IsPossible asks s_doors and s_chances. JumpGrowTask tries s_growth first and
 * turns the task's type into a deed for Lead only when it finds nothing there, so handlers in
 * s_growth run without the door check and without Leave.
 */
namespace Crownmere;

/// <remarks>Where each deed is done, whoever asks for it: tasks of the day, events, or the tasks by which a lord grows.</remarks>
public sealed partial class TaskManager
{
    /// <summary>What the search of the world map looks for.</summary>
    static readonly Dictionary<Deed, int> s_game = new()
    {
        [Deed.Gather] = EnumKingdom.TYPE_RES,
        [Deed.MonsterKind] = EnumKingdom.TYPE_MONSTER, [Deed.MonsterLevel] = EnumKingdom.TYPE_MONSTER,
        [Deed.Energy] = EnumKingdom.TYPE_MONSTER,
        [Deed.LairKind] = EnumKingdom.TYPE_NEST, [Deed.LairLevel] = EnumKingdom.TYPE_NEST,
    };

    /// <summary>A task may be there sooner than what it is about, such as the dancer, who comes when the castle has grown enough.</summary>
    static readonly Dictionary<Deed, string> s_doors = new()
    {
        [Deed.Draw] = EnumBuildName.Tavern, [Deed.SealDraw] = EnumBuildName.Tavern, [Deed.LetterDraw] = EnumBuildName.Tavern,
        [Deed.LoverCall] = EnumBuildName.Manor, [Deed.RoseGame] = EnumBuildName.Manor, [Deed.Dance] = "DANCE",
        [Deed.GiveRoses] = "GLAMOUR", [Deed.Dig] = "INDIAN_ARROWHEADS", [Deed.Shopping] = "DIAMOND", [Deed.Bargain] = "DIAMOND",
        [Deed.StreetVisitOfDay] = EnumBuildName.Manor, [Deed.Alchemy] = EnumBuildName.TransormLab, [Deed.Arena] = "CROSS_ARENA",
        [Deed.StreetVisit] = LoversHouse, [Deed.StreetDecision] = LoversHouse,
        [Deed.LordGear] = EnumBuildName.Blacksmith, [Deed.FineGear] = EnumBuildName.Blacksmith,
    };

    /// <summary>What comes to an end one day, or has to wait for something that the way to it tells.</summary>
    static readonly Dictionary<Deed, Func<bool>> s_chances = new()
    {
        [Deed.BuildingLevel] = static () => City.CanGrow,
        [Deed.ResearchLevel] = static () => City.CanLearn && City.FindBuild(EnumBuildName.Institute, false) != "",
        [Deed.Talk] = AreThereAlliances, [Deed.HelpAlly] = AreThereAlliances, [Deed.Donate] = AreThereAlliances,
        [Deed.LairKind] = AreThereAlliances,
        [Deed.ChildName] = AreThereChildren, [Deed.ChildLevel] = AreThereChildren,
        [Deed.Talent] = static () => Player.GetInt("genius_point") > 0,
    };

    /// <summary>
    /// Lead runs one of these after the door check and after Leave has closed the screens above. It
    /// doesn't ask s_chances, so a way that can be refused has to tell the player itself, as
    /// AmongAllies and AsAlly do. A deed missing here and in s_game has no place: HasPlace is false
    /// and Lead opens nothing. A key written twice wouldn't throw; the later entry would win. The
    /// lambdas read the game's state at the tap: with no rally_guide rule the limit for CallRally
    /// is 16, so outside the world an ally with castle level 10 is pointed to the World button, and
    /// one with level 17 gets the search.
    /// </summary>
    static readonly Dictionary<Deed, Action> s_ways = new()
    {
        // In the city.
        [Deed.Harvest] = static () => GoTo(EnumBuildName.Wood_plant),
        [Deed.BuildingLevel] = static () => City.CheckCanUpgradeBuild(),
        [Deed.CastleLevel] = static () => City.ShowBuildUpgradePanel(City.GetBuildIduById(EnumBuildName.Castle)),
        [Deed.Train] = static () => UITrainingSoldier.ShowFirst(),
        [Deed.BuildTraps] = static () => GoTo(EnumBuildName.Door),
        [Deed.Cure] = static () => GoTo(EnumBuildName.Hospital),
        [Deed.ResearchLevel] = static () => GoTo(EnumBuildName.Institute),
        [Deed.Bless] = static () => UICastleBuildingIncrease.Show(6),
        [Deed.Alchemy] = UIAlchemy.Show,

        // The lord and his heroes.
        [Deed.LordLevel] = static () => UILordInfo.Show(),
        [Deed.NameChange] = static () => UIStrongestUnionChangeName.Show("changeName", "CN1"),
        [Deed.LordGear] = static () => UIForgeBuildingEntry.Show(), [Deed.FineGear] = static () => UIForgeBuildingEntry.Show(),
        [Deed.Draw] = UIPubLottery.Show, [Deed.SealDraw] = UIPubLottery.Show,
        [Deed.LetterDraw] = static () => UIPubLottery.Show(UIPubLottery.LOTTERYTYPE.FRIEND),
        [Deed.Hero] = static () => GoTo(EnumBuildName.Tavern), [Deed.HeroCount] = static () => GoTo(EnumBuildName.Tavern),
        [Deed.HeroAgain] = static () => PointAt("bottomList/HERO"),
        [Deed.Wear] = GoHeroes, [Deed.HeroRank] = GoHeroes, [Deed.HeroStar] = GoHeroes, [Deed.HeroLevel] = GoHeroes,
        [Deed.HeroSkill] = GoHeroes,
        [Deed.Level] = UILevel.ShowLatest, [Deed.LevelWon] = UILevel.ShowLatest, [Deed.Power] = UILevel.ShowLatest,
        [Deed.QuickYield] = static () => UIFunctionButton.OpenWindow("BARRIERALL", null),
        [Deed.Arena] = GoArena, [Deed.ArenaPlace] = GoArena,

        // His lovers and children.
        [Deed.StreetVisit] = static () => GoTo(LoversHouse), [Deed.StreetDecision] = static () => GoTo(LoversHouse),
        [Deed.StreetVisitOfDay] = static () => UIFunctionButton.OpenWindow(EnumBuildName.Manor, null),
        [Deed.LoverCall] = UILover.Show, [Deed.RoseGame] = UILover.Show,
        [Deed.GiveRoses] = static () => UIKingOfCharm.Show(),
        [Deed.Dance] = static () => GoToPlace(Dancer),
        [Deed.ChildName] = static () => UILoverHome.VisitChildren(), [Deed.ChildLevel] = static () => UILoverHome.VisitChildren(),

        // His allies.
        [Deed.Talk] = static () => AmongAllies(static () =>
        {
            // The channel is static state outside the window, so it is set before the window is
            // shown. The other way round, the chat would be asked to open while the channel still
            // held whatever was chosen last. The change outlasts this tap, as nothing here puts
            // the former channel back.
            Chat.chat_channel = ChatType.Union;
            // AmongAllies gets here only for a member of an alliance. While UNION is locked the
            // player reads the clan_unlock message instead, and once it is unlocked a player
            // without an alliance gets the screen for joining one. In both cases this lambda
            // doesn't run, so the chosen channel stays as it was.
            UIChat.Show("");
        }),
        [Deed.HelpAlly] = static () => AmongAllies(UIStrongestUnionHelpFunction.Show),
        [Deed.Donate] = static () => AmongAllies(UIStrongestUnionTech.Show),
        [Deed.JoinRally] = UIStrongestUnionWarInfo.ShowOwn,
        [Deed.CallRally] = static () =>
            AsAlly(static () => GoHunt(EnumKingdom.TYPE_NEST, 0, ConfigManager.rules.GetInt("rally_guide", LedToRally))),
        [Deed.SentToRally] = UIMassAutoJoinSet.Show,
        [Deed.VolunteerForRallies] = static () => AsAlly(UIMassAutoJoinSet.Show),

        // The world.
        [Deed.WorldMap] = static () => PointAt(World),
        [Deed.Attack] = static () => UIWorldMap.Show(), [Deed.Defend] = static () => UIWorldMap.Show(),
        [Deed.Kill] = static () => UIWorldMap.Show(), [Deed.Plunder] = static () => UIWorldMap.Show(),
        [Deed.Wonder] = static () => UIWorldMap.Show(),
        [Deed.Dig] = static () => UIDigTreasure.Show("1"),

        // Gifts and stores.
        [Deed.OnlineGift] = UIStoredValueNew.Show, [Deed.Purchase] = UIStoredValueNew.Show,
        [Deed.Shopping] = static () => UIMysteryStoreShop.Show(UIMysteryStoreShop.ShopConst.Shop),
        [Deed.Bargain] = static () => UIMysteryStoreShop.Show("PreferentialShop"),
        [Deed.ShipTrade] = UIShipShop.Show,
        [Deed.DailyTask] = UITask.Show,
    };

    /// <summary>Growth tasks of some kinds name a building, a technology or a level, and lead right to it.</summary>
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
        [TASK_SUB_TYPE.INSTITUTE_LV] = GoResearch,
        [TASK_SUB_TYPE.TECH_LV] = GoResearch,
        [TASK_SUB_TYPE.FIRST_TECH_LV] = GoResearch,
        [TASK_SUB_TYPE.PVP_PK] = static _ => GoArena(),
        [TASK_SUB_TYPE.ENTER_PVP_PK] = static _ => GoArena(),
        [TASK_SUB_TYPE.TALENT_LV] = static task => UILordTech.Show(task.target),
        [TASK_SUB_TYPE.Collection_Res] = static task => UIWorldMap.openSearchRes(EnumKingdom.TYPE_RES, task.targetState, task.target),
        [TASK_SUB_TYPE.MONSTER_LV] = static task => GoHunt(EnumKingdom.TYPE_MONSTER, task.targetState, LedToWorld),
        [TASK_SUB_TYPE.MONSTER_NUM] = static _ => GoHunt(EnumKingdom.TYPE_MONSTER, 0, LedToWorld),
        [TASK_SUB_TYPE.LAIR_LV] = static task => UIWorldMap.openSearchRes(EnumKingdom.TYPE_NEST, task.targetState),
    };
}
