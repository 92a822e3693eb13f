namespace Crownmere;

/// <remarks>The ways there: through the city, to the world map, and by the buttons of the main screen.</remarks>
public sealed partial class TaskManager
{
    const string World = "World", LoversHouse = "B35", Dancer = "girl_td";

    /// <summary>To a building of a kind, or to the place where it can stand.</summary>
    static void GoTo(string kind) => City.LeadToKind(kind, false, GoToPlace);

    static void GoToPlace(string idu) => Arrive(idu, () => ArrowManager.ShowArrowByBuildIds(idu));

    static void Arrive(string idu, Action act) => CityLinks.MoveTo(idu, () =>
    {
        UIMgr.instance.CloseUI(UIScreenMask.Name);
        act();
    });

    /// <summary>
    /// To the free place for a building that is missing, else to the one that has the shortest way to the level that the task asks for.
    /// Builders without work go to the next one.
    /// </summary>
    static void GoBuild(TaskObj task)
    {
        var kind = task.target == "build" ? EnumBuildName.Castle : task.target;
        var own = City.GetBuildListInfoById(kind);
        PlayerEvents.FireEvent(CommonEventName.Show_MainUI_Queue_View, JsonTree.Create("isShow", false));
        if (own.Count < task.targetNum)
        {
            task.buildingIdu = City.FindBuild(kind, true);
            City.LeadToKind(kind, true, GoToPlace);
        }
        else if (own.OrderByDescending(static building => building.GetInt("build_lv")).Take(Math.Max(1, task.targetNum))
            .Where(building => building.GetInt("build_lv") < task.targetState).Select(static building => building.GetString("build_idu"))
            .MinBy(static idu => City.GetIdleBuildingQueue() > 0 && City.BuildingIsInQueue(idu)) is { } idu)
            Arrive(idu, () => Raise(idu));
    }

    /// <summary>Newcomers tap the building by themselves, as they will later.</summary>
    static void Raise(string idu)
    {
        if (City.castleLevel > 1 && !City.BuildingIsInQueue(idu) && !City.BuildingCanFreeBuild(idu))
            City.ShowBuildUpgradePanel(idu);
        else
            ArrowManager.ShowArrowByBuildIds(idu);
    }

    /// <summary>To the institute and there to the technology; research that can be ended for nothing comes first.</summary>
    static void GoResearch(TaskObj task)
    {
        var idu = City.GetBuildIduById(EnumBuildName.Institute);
        if (idu == "")
        {
            GoTo(EnumBuildName.Institute);
            return;
        }
        Arrive(idu, () =>
        {
            var data = ZemCityController.FindInstituteTechData(task.target);
            if (City.TechCanFree())
                ArrowManager.ShowArrowByTechId(task.target);
            else if (task.type == TASK_SUB_TYPE.FIRST_TECH_LV || data.IsEmpty())
                UIInstituteTech.Show(idu, task.target);
            else
                UITechnologyTechItem.Show(data.GetInt("tech_type"), task.target, data.GetSubJsonTree(task.target), idu);
        });
    }

    /// <summary>To the search of the world map; lords of small castles learn the way there themselves.</summary>
    static void GoHunt(int kind, int level, int ledUpTo)
    {
        if (City.castleLevel <= ledUpTo && !UIMain.inWorld)
        {
            PointAt(World);
            return;
        }
        instance.waitTask = null;
        UIWorldMap.openSearchRes(kind, level);
    }

    static void GoHeroes() => UIAllHeroList.Show("");

    /// <summary>Whoever is at war with another kingdom has no time for the arena.</summary>
    static void GoArena()
    {
        if (CrossWar.IsJoinCrossWar())
            UIMgr.instance.ShowMessage("msg_crossbattle_6");
        else
            UIArenaNew.Show(ArenaRules.Arena);
    }

    static bool AreThereAlliances() => Features.CheckFeatureIsUnlock("UNION");

    static bool AreThereChildren() => !UILoverHome.AreChildrenLocked();

    /// <summary>Whoever has no allies yet is shown where to find some.</summary>
    static void AmongAllies(Action go)
    {
        if (!AreThereAlliances())
            UIMgr.instance.ShowMessage("clan_unlock");
        else if (Alliance.isJoinUnion)
            go();
        else
            UIStrongestUnionJoin.Show(false);
    }

    static void AsAlly(Action go)
    {
        if (Alliance.isJoinUnion)
            go();
        else
            UIMgr.instance.ShowMessage("msg_join_Clan");
    }

    /// <summary>Points at a button of the main screen, as soon as the screen above it has closed.</summary>
    static void PointAt(string button) => GlobalManager.instance.CallLater(ClosingSeconds, () => PlayerEvents.FireEvent(
        CommonEventName.Show_MainUI_Btn_Arrow, JsonTree.Create("targetId", button, "dir", ArrowDirection.BUTTOM)));
}
