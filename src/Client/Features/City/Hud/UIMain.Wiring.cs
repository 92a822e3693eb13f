namespace Crownmere;

/// <remarks>Which news concern which part of the screen, and what its own elements do when they are tapped.</remarks>
public sealed partial class UIMain
{
    const string PropertyEvent = "property_change.", Buildings = "maincity.building_list";

    static readonly Dictionary<string, Shown> s_properties = Table(
        (Shown.Lord, "lord user_info heroView.had vipView.reward_dayOff"),
        (Shown.Task, "TaskView"),
        (Shown.Buttons, """
            lord.lv maincity.building_list.1.build_lv maincity.queue kingdomSale revenge_pay restore_pay panic_buying kingdomActivity
            back_payment_open svip_lv growthFund.status.list mysteriousBiddingView limit_call limit_treasure Immigrant_time
            kingdom_merge_act.show_time mailBindInfo payment_first.ice_fn payment_first.quick_fn payment_first.h7_fn
            ViewAccumulateReward.month_card_list.1009 easterActivityView.times getMonthAccumulatedView charmerView.times
            binding_data kingdomSpecialSale MineWarAction wonderVote crazy_endtime time_buff mainCityBuff battleSeasonView.times
            bakeMasterView.set themeActivity.reward_time autumnView.e_t crossWarView heroPassView.activity newHeroPassView.activity
            pioneerActivity.activity qTransportView.set daily_check varietyStore pointStoreView.set activityCalendar.data UnionBattle.times
            ancientView ancientPioneerActivity.activity alchemistView.set wTransportView.set empireView jointOperationView playerReturnTask
            """),
        (Shown.Queue, """
            maincity.queue group groupActivity.myTask wall_data.traps_data wall_data.train_data wall_data.repair_data wall_data.wall_info
            maincity.combine_diamond alchemy_data shelter_data ArmyInfoLog user_info.vip_lv
            """),
        (Shown.RedPoints, "arena_attack_num ancient_arena_attack_num"),
        (Shown.Banners, "group ArmyInfoLog crossWarView UnionBattle lord.k"),
        (Shown.Suggestion | Shown.Chat, "group.gid"),
        (Shown.Tips, "maincity.building_list.1.build_lv ladyInfo soldier_list churchView icuSoliderView icu_start_time "
            + "fieldHospitalView UnionBattle"));

    static readonly Dictionary<string, Shown> s_events = Table(
        (Shown.Task, "task_update"), (Shown.Chat, "new_chat Update_Chat_Channel Update_Chat_Remind_Tip"), (Shown.Queue, "update_rally_num"),
        (Shown.Banners, "update_union_mail_num UpdateCrossWarUI UpdateUnionBattleUI"),
        (Shown.RedPoints, "ui_guide_point update_recharge_red"),
        // These come with the beginning and the end of events, whose buttons come and go.
        (Shown.Buttons, """
            ui_guide_point.celebration.empire_pioneer ui_guide_point.celebration.ancient_pioneer ui_guide_point.hero_pass
            ui_guide_point.new_hero_pass ui_guide_point.activityCalendar.alchemist ui_guide_point.activityCalendar.ancient_alchemist
            ui_guide_point.activityCalendar.transport_cart ui_guide_point.activityCalendar.w_transport_cart
            ui_guide_point.gather.MonthCard.1009
            """), (Shown.Everything, "RefreshMainUI"));

    static readonly Dictionary<string, Shown> s_screenEvents = Table(
        (Shown.Buttons | Shown.Tips | Shown.Queue, "build_complete"),
        (Shown.Banners, "OnSyncMarchList WatchTowerStatusChange WatchTowerWarningColorChange"),
        (Shown.Queue, "HospitalComplete EVENT_HELP_STATE_CHANGE"));

    /// <summary>What a building's record holds while something is being done there.</summary>
    static readonly string[] s_work = ["train", "curetime", "eq_f_t", "upgrade", "tech_id", "end_time"];

    void InitListeners()
    {
        foreach (var path in s_properties.Keys)
            Player.SetPropertyChangeEventListener(path, this, OnPropertyChanged);
        Player.SetPropertyChangeEventListener(Buildings, this, OnBuildingsChanged);
        foreach (var name in s_events.Keys)
            PlayerEvents.SetEventListener(name, this, OnNews);
        foreach (var name in s_screenEvents.Keys)
            UIMgr.instance.eventService.SetEventListener(name, this, OnScreenNews);
        foreach (var (name, handler) in (ReadOnlySpan<(string, CsCallbackFunc)>)
            [
                (CommonEventName.Show_MainUI_Queue_View, ShowQueueView), (CommonEventName.Show_Main_Queue_Item_Arrow, CheckShowArrowQueue),
                (CommonEventName.Show_MainUI_Task_Arrow, CheckShowArrow), (CommonEventName.Show_MainUI_Btn_Arrow, ShowArrowToTarget),
                (CommonEventName.ShowOrHideMainUI, ShowOrHideUI), (CommonEventName.UpdateMainUIViewState, OnUpdateMainUIViewState),
            ])
            PlayerEvents.SetEventListener(name, this, handler);
        GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_REEVENGE_PAY, this, OnOffer);
        InitTaps();
    }

    void InitTaps()
    {
        xSubObject("queue/flag").SetListener(_ => ShowQueueList(!m_openQueue));
        xSubObject("btnOpen").SetListener(_ => FoldRightButtons());
        xSubObject("LeftArrow").SetListener(_ => OpenDrawer(true));
        foreach (var way in (string[])["closeDrawer", "besideDrawer"])
            xSubObject(way).SetListener(_ => OpenDrawer(false));
        xSubObject("BtnTask").SetListener(static _ => UIFunctionButton.OpenWindow("RENWU", null));
        xSubObject("diamond").SetListener(static _ => UIFunctionButton.OpenWindow("PAYMENT", null));
        xSubObject("BtnAddDiamond").SetListener(static _ => UIFunctionButton.OpenWindow("PAYMENT", null));
        xSubObject("vipLevel").SetListener(static _ => UIFunctionButton.OpenWindow("VIP", null));
        xSubObject("unionHelp").SetListener(static _ => Alliance.HelpAll(null));
        xSubObject("Dijunlaixi").SetListener(_ =>
            UIWatchTowerWarning.Show(City.GetBuildIduById(EnumBuildName.Watchtower), UIWorldMap.CurPos, inWorld));
        xSubObject("chat_area").SetListener(static _ => UIFunctionButton.OpenWindow("CHAT", null));
        foreach (var resource in PurseRules.Goods)
            xSubObject("Resources/" + resource).SetListener(static _ => UIResourceOverview.ShowUI());
        foreach (var tip in s_tips)
            xSubObject(tip.Name).SetListener(_ => tip.Open());
        Part<ScrollView>("LeftBox/Container/Scroll View").MoveCallBack = UpdateLeftArrow;
    }

    void OnPropertyChanged(XEvent e) => MarkStale(s_properties[e.eventName[PropertyEvent.Length..]]);

    void OnNews(XEvent e) => MarkStale(s_events[e.eventName]);

    void OnScreenNews(XEvent e) => MarkStale(s_screenEvents[e.eventName]);

    /// <summary>A lost fight brings an offer that lasts for some time.</summary>
    void OnOffer(XEvent e)
    {
        var offer = e.ps.GetString("type") switch { "avenge" => "revenge_pay", "restore" => "restore_pay", _ => "" };
        if (offer != "")
            Player.UpdatePropertySet(new()
            {
                [offer] = JsonTree.Create("pay_id", e.ps.GetString("payId"), "buy_num", e.ps.GetString("buyNum"),
                    "last_time", $"{Now + e.ps.GetInt("lastTime") - TimeMgr.instance.LoginTime}"),
            });
    }

    /// <summary>A building that only rises or is harvested has no row of work.</summary>
    void OnBuildingsChanged(XEvent e)
    {
        var changes = e.ps.GetTree("change_set").GetTree(Buildings);
        if (changes.Values.OfType<JsonTree>().Any(static building => s_work.Any(building.ContainsKey)))
            MarkStale(Shown.Queue);
    }

    /// <summary>Names are divided by blanks; one that stands for several parts concerns them all.</summary>
    static Dictionary<string, Shown> Table(params ReadOnlySpan<(Shown Part, string Names)> rows)
    {
        var table = new Dictionary<string, Shown>();
        foreach (var (part, names) in rows)
        {
            foreach (var name in names.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
                table[name] = table.GetValueOrDefault(name) | part;
        }
        return table;
    }
}
