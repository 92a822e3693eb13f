/*
 * Sends the player's pleas for help to the alliance and carries the shortened end times into the
 * player's data. Times arrive in two ways: TakeHelp reads them from the answer to a plea, and
 * OnUnionHelp takes one ally's help from a pushed message. A build's time belongs to its queue,
 * while research and cures keep theirs on the building's own place. RemoveUnionHelp drops a plea
 * from the local list once its work is over.
 */
namespace Crownmere;

/// <remarks>Members of an alliance shorten each other's builds, research and cures.</remarks>
public sealed partial class ZemCityController
{
    // What help is asked for.
    const int BuildHelp = 1;
    const int ResearchHelp = 2;
    const int HealHelp = 4;

    /// <summary>Asks the alliance to help with a build ("1"), the research ("2") or a cure ("4").</summary>
    public void HelpBuildingRequest(string build_idu, string type, UIEventCallback? cb)
    {
        // Looked up once, so that the mark is taken back on the same queue that got it, even if
        // the build has left that queue before the answer.
        var queue = GetBuildQueue(build_idu);
        // A build is marked on its queue, other work on its place. A build that is in no queue
        // gets an empty path, and Mark then only fires the event.
        var flag = type != BuildHelp.ToString() ? $"{Place(build_idu)}.help"
            : queue > 0 ? $"{Queues}.{queue}.help" : "";
        Mark(1);
        Ask("GroupAction.askGroupHelp", JsonTree.Create("build_idu", build_idu, "type", type), info =>
        {
            UIMgr.instance.ShowMessage("goddess_allMembersIsRe");
            TakeHelp(info);
            cb?.Invoke(info);
        }, () => Mark(0));

        void Mark(int isAsked)
        {
            if (flag != "")
                Player.SetInt(flag, isAsked, true);
            ScreenEvents.FireEvent(EVENT_HELP_STATE_CHANGE, new JsonTree());
        }
    }

    /// <summary>Takes the player's pleas for one kind of help with one building off the alliance's list.</summary>
    public void RemoveUnionHelp(int type, string idu)
    {
        var list = $"group.help_list.{Player.GetString("lord.uidk")}";
        var pleas = Player.GetSubJsonTreeList(list);
        // A plea goes only when both kind and place match, so a plea for other work at the same
        // place stays.
        var others = pleas.FindAll(plea => plea.GetInt("type") != type || plea.GetString("idu") != idu);
        if (others.Count < pleas.Count)
            Set(list, others);
    }

    /// <summary>The first hospital that heals, as its place "idu" and its record "value".</summary>
    public JsonTree? GetSoldierIntreatmentInfo() => // sic
        OfKind(EnumBuildName.Hospital).FirstOrDefault(static hospital => hospital.Record.GetInt("curetime") > Now) is ({ } idu, { } record)
            ? JsonTree.Create("idu", idu, "value", record.Clone())
            : null;

    /// <summary>Takes over the times that help has shortened already.</summary>
    void TakeHelp(JsonTree info)
    {
        var uidk = Player.GetString("lord.uidk");
        var help = info.GetSubJsonTreeList($"help_list.{uidk}");
        // An empty answer leaves the stored list as it is.
        if (help.Count == 0)
            return;
        var changes = new JsonTree { [$"group.help_list.{uidk}"] = help };
        foreach (var work in help)
        {
            var (idu, end) = (work.GetString("idu"), work.GetInt("end_time"));
            switch (work.GetInt("type"))
            {
                // A build without a queue is passed over, as there is no queue time to change. For
                // the others the timer must move along with the time, or the build would still be
                // finished at the old end.
                case BuildHelp when GetBuildQueue(idu) is > 0 and var queue:
                    changes[$"{Queues}.{queue}.time"] = end;
                    SetTiemrFreeBuilding(idu, end);
                    break;
                case ResearchHelp:
                    changes[$"{Place(idu)}.end_time"] = end;
                    break;
                case HealHelp:
                    changes[$"{Place(idu)}.curetime"] = end;
                    break;
            }
        }
        Player.UpdatePropertySet(changes);
    }

    void OnUnionHelp(XEvent e)
    {
        var help = JsonTree.Parse(e.ps.GetString("msg"))?.GetSubJsonTree("info") ?? new();
        // Help only shortens, so a later end than the known one is old news: with 1000 known, 940
        // is taken and 1060 dropped. A build in no queue counts as ending at 0, which drops its
        // news too.
        var (idu, end) = (help.GetString("idu"), help.GetInt("end_time"));
        // News may come late, when hourglasses have ended the work already or the next has begun there.
        if (end > EndOf(help.GetInt("type"), idu) || HasNextBegun(help))
            return;
        var helper = Markup.Escape($"[{help.GetString("name")}] ");
        switch (help.GetInt("type"))
        {
            case BuildHelp:
                MoveBuildEnd(idu, end);
                SetBuildQueueLog(GetBuildQueueData(idu), "1118");
                Thank("goddess_helpYouBuild2",
                    BuildingStars.Goal(Localization.Get("build_name_" + help.GetString("b_id")), help.GetInt("b_lv")));
                TellEnd(idu, (int)enItemType.BUILD_SPEED_UP, end);
                break;
            case ResearchHelp:
                UpdateInstituteData(end, idu, nameof(OnUnionHelp));
                Thank("goddess_helpYouStudy",
                    $"{Localization.Get("technology_name_" + help.GetString("t_id"))} {BuildingStars.Level(help.GetInt("t_lv"))}");
                TellEnd(idu, (int)enItemType.RESEARCHER_SPEED_UP, end);
                break;
            case HealHelp:
                UpdateSoldierInTreatmentData(end, idu);
                Thank("goddess_helpYousoldier", "");
                TellEnd(idu, (int)enItemType.HOSPITAL_SPEED_UP, end);
                break;
        }

        void Thank(string text, string work) => UIMgr.instance.ShowMessage(Localization.Get(text, helper, work), true);
    }

    /// <summary>
    /// A build's news names the level being built. While level 5 is raised to 6, news for 6 fits;
    /// once the building has 6 and is in a queue again, it belongs to the finished build. Research
    /// is compared by technology and level. Cures carry no such mark, so only their end time is
    /// checked.
    /// </summary>
    bool HasNextBegun(JsonTree help) => help.GetString("idu") is var idu && help.GetInt("type") switch
    {
        BuildHelp => BuildingIsInQueue(idu) && GetBuildLvByIdu(idu) >= help.GetInt("b_lv"),
        ResearchHelp => GetInstituteBuildingInfo() is { } research
            && (research.GetString("tech_id"), research.GetInt("tech_lv")) != (help.GetString("t_id"), help.GetInt("t_lv")),
        _ => false,
    };

    /// <summary>When a kind of work ends, as far as the game knows.</summary>
    int EndOf(int help, string idu) => help switch
    {
        BuildHelp => GetBuildQueueData(idu)?.GetInt("time") ?? 0,
        ResearchHelp => Player.GetInt($"{Place(idu)}.end_time"),
        _ => Player.GetInt($"{Place(idu)}.curetime"),
    };
}
