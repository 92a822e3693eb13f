namespace Crownmere;

/// <summary>Makes up an army before it leaves the city.</summary>
public sealed partial class UISelectArmyToMarch : XUI
{
    const int LeastHeight = 260;

    /// <summary>The row of presets with the gap above it.</summary>
    const int PresetsHeight = 56;

    /// <summary>The buttons that send an army out, in the order in which they are needed.</summary>
    static readonly string[] s_steps = ["SelectHero", "SelectSoldier", "BattleBtn"];

    public UISelectArmyToMarch() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    ArmyPlan Plan => (ArmyPlan)viewData!.GetObject("plan")!;

    MARCH_TP tp => Plan.Kind;

    /// <summary>How many soldiers there is room for with those whom they join; null where they are alone.</summary>
    int? Room => tp == MARCH_TP.MARCH_TP_MASS_PUBLISH ? City.GetMassLimit() : Plan.Room;

    /// <summary>Hunters leave only in full strength.</summary>
    bool IsHunt => tp is MARCH_TP.MARCH_TP_MONSTER or MARCH_TP.MARCH_TP_MONSTER_NEW;

    /// <summary>It goes by itself, again and again, to fields that nobody knows yet.</summary>
    bool IsAutomatic => tp == MARCH_TP.MARCH_TYPE_AUTO_COLLECT;

    /// <summary>A leader who takes more soldiers along than fit into his rally has no room for anybody else.</summary>
    bool FillsRally => tp == MARCH_TP.MARCH_TP_MASS_PUBLISH && curSoldierCount >= Room;

    /// <summary>Lets the player make up an army for a cell.</summary>
    /// <param name="tp">What it shall do there.</param>
    /// <param name="pos">The cell: "k", "x" and "y".</param>
    /// <param name="map_tp">What stands there.</param>
    /// <param name="cb">Gets the army in place of the server: "lord", "hero" and "soldier".</param>
    /// <param name="heroes">Who shall lead it.</param>
    /// <param name="extParams">What else is known of the target, as for <see cref="WorldController.GetMarchTime"/>.</param>
    public static void Show(MARCH_TP tp, JsonTree pos, MAP_TP map_tp = MAP_TP.NULL, UIEventCallback? cb = null, List<string>? heroes = null,
        JsonTree? extParams = null) => ShowUI(new(tp, pos, map_tp) { Done = cb, Heroes = heroes ?? [], Details = extParams });

    /// <summary>Lets the player make up an army that gathers at a field.</summary>
    /// <param name="pos">The cell.</param>
    /// <param name="resMax">How much is left there.</param>
    /// <param name="res">Which good.</param>
    /// <param name="isShared">Allies gather there too, so nobody takes more than he can in some hours.</param>
    /// <param name="extParams">What else is known of it, as for <see cref="WorldController.GetMarchTime"/>.</param>
    public static void ShowCollection(JsonTree pos, int resMax, string res, bool isShared = false, JsonTree? extParams = null) =>
        ShowUI(new(MARCH_TP.MARCH_TP_COLLECT, pos, MAP_TP.RES) { Left = resMax, Good = res, IsShared = isShared, Details = extParams });

    /// <summary>Lets the player choose soldiers who stand by an ally.</summary>
    /// <param name="pos">The ally's cell.</param>
    /// <param name="room">How many more he can take.</param>
    public static void ShowSupport(JsonTree pos, int room) =>
        ShowUI(new(MARCH_TP.MARCH_TP_HELP, pos, MAP_TP.CITY) { Room = room });

    /// <summary>Lets the player choose soldiers who join a rally.</summary>
    /// <param name="pos">The city of its leader.</param>
    /// <param name="room">How many more can join.</param>
    /// <param name="cb">Gets the army.</param>
    public static void ShowGoRally(JsonTree pos, int room, UIEventCallback cb)
    {
        if (room < 1)
            UIMgr.instance.ShowMessage("impossible_rally_fulls");
        else
            ShowUI(new(MARCH_TP.MARCH_TP_MASS_JOIN, pos, MAP_TP.CITY) { Room = room, Done = cb });
    }

    /// <summary>Lets the player choose soldiers who raise, mend or guard a building of the alliance.</summary>
    /// <param name="tp">Whether they lead the others there or join them.</param>
    /// <param name="room">How many more there is room for.</param>
    /// <param name="pos">The building.</param>
    /// <param name="cb">Gets the army.</param>
    /// <param name="flagState">Whether there is work to do, at which only some soldiers of each lord can help.</param>
    public static void ShowUnionBuild(MARCH_TP tp, int room, JsonTree pos, UIEventCallback cb, FlagState flagState)
    {
        if (room < 1)
            UIMgr.instance.ShowMessage("impossible_rally_fulls");
        else
            ShowUI(new(tp, pos, MAP_TP.GUILD_BASE) { Room = room, Done = cb, Work = flagState });
    }

    /// <summary>Lets the player choose more soldiers, who strengthen his own at a building of the alliance.</summary>
    /// <param name="room">What the others leave. Their leader needs none.</param>
    /// <param name="supply">By <see cref="WorldController.GetSupplyTroopsFormation"/>.</param>
    /// <param name="pos">The building.</param>
    /// <param name="cb">Gets the army.</param>
    /// <param name="tp">Another kind of march, for those who hold a wonder.</param>
    public static void ShowUnionBuildSupplyTroops(int room, JsonTree supply, JsonTree pos, UIEventCallback cb,
        MARCH_TP tp = MARCH_TP.MARCH_TP_GUILD_BUILD)
    {
        var places = supply.GetBool("leads") ? Math.Max(0, City.GetHeroMarchLimit() - supply.GetStringList("heroes").Count) : 0;
        if (WorldController.GetSupplyTroopsMaxNums(room, supply, Heroes.GetBestLeaders().Take(places)) < 1)
            UIMgr.instance.ShowMessage(room < 1 && !supply.GetBool("leads") ? "impossible_rally_fulls" : "supply_own_full");
        else
            ShowUI(new(tp, pos, MAP_TP.GUILD_BASE) { Room = room, Done = cb, Supply = supply });
    }

    /// <summary>Chooses who goes with an army that gathers by itself.</summary>
    /// <param name="index">Its number.</param>
    /// <param name="team">Whom the player has chosen before: "hero" and "soldier".</param>
    /// <param name="cb">Gets the army.</param>
    public static void ShowAutoCollectSet(int index, JsonTree team, UIEventCallback cb) =>
        Open(new(MARCH_TP.MARCH_TYPE_AUTO_COLLECT, JsonTree.Empty)
        {
            Number = index, Heroes = team.GetSubJsonTree("hero")?.GetKeys() ?? [], Team = team, Done = cb,
        });

    public override void OnStart()
    {
        m_army = new(xWidget<XList>("list"), () => maxSoldierCount, ShowTotals, AskForHeroes);
        xButton("SelectSoldier").SetListener(_ => SelectAllOrNone());
        xButton("BattleBtn").SetListener(_ => Confirm());
        xButton("SelectHero").SetListener(_ => ChooseHeroes(null));
        xButton("FormationPage").SetListener(_ => UITroopFormation.Show(m_formation, UpdateFormation));
        xButton("GemiusPage").SetListener(_ => ChooseGenius()); // sic
        xButton("EquipPage").SetListener(_ => UIQuickEquip.Show(m_outfit, choice =>
        {
            UpdateQuickEquip(choice.GetInt("e_id"));
            ShowStrength();
        }));
        xButton("EmojiBtn").SetListener(_ => UIMarchEmoji.Show(m_emoji, chosen => UpdateEmoji(chosen.GetString("emoji"))));
        Presets.Init(xSubObject("PopupBtn"), new(this, _ => UpdateProfileList()));
        Explain("TotalSoldier", static () => "reinforcementsDesc1");
        Explain("TotalWeight", () => Room is null ? "carryToMuch" : "reinforcementsDesc2");
        Explain("TotalTime", static () => "reinforcementsDesc3");
        xSubObject("DetailBtn").SetListener(_ =>
            UIRule.Show(0,
                Localization.Get("troopsAutoBackTips", ConfigManager.rules.GetInt("troops_repatriate_time")), "word_ruleDescription"));
        PlayerEvents.SetEventListener(CommonEventName.ChangeGeniusName, this, OnGeniusName);
        GuideActionManager.AddClickRect("btn_fight", xSubObject("BattleBtn"));
        GuideActionManager.AddClickRect("btn_quick_select", xSubObject("SelectSoldier"));
        RefreshOn("soldier_list", "heroView.had", "update_buff", "lord.equip_on", "genius_page");
    }

    public override void OnShow(XEvent e)
    {
        xLabel("title").SetText(IsAutomatic ? $"{Localization.Get("word_preset")} {Plan.Number}"
            : Localization.Get($"march_state_{(int)tp}_1"));
        profileId = 0;
        TakeTalents(null);
        UpdateQuickEquip(Plan.Team.GetInt("equipPageId"));
        UpdateFormation(0);
        UpdateEmoji("");
        xSubObject("MarchSelect").SetActive(NeedsHeroes && !IsAutomatic);
        xSubObject("HeroSelect").ShowFoot(NeedsHeroes);
        xSubObject("rest").MoveHead(IsAutomatic ? PresetsHeight : 0);
        xSubObject("TotalTime").SetActive(!IsAutomatic);
        xSubObject("SelectSoldier").SetActive(!IsInMines);
        xLabel("tipText").SetTextKey(IsInMines ? "mine_army_tip" : "formation_tips5");
        xSubObject("right").LayRow(gap: 10);
        xButton("BattleBtn").SetTextKey(IsAutomatic ? "word_ok" : "march_go");
        xSubObject("DetailBtn").SetActive(tp is MARCH_TP.MARCH_TP_OCCUPY or MARCH_TP.MARCH_TP_HELP or MARCH_TP.MARCH_TP_GARRISON);
        xSubObject("foot").LayRow(gap: 10);
        ShowRows();
        ShowPanel();
        UpdateSelectToPlayHero(Plan.Heroes);
        UpdateGenius(Plan.Team.GetInt("geniusPageId"), () =>
        {
            if (Plan.Team.GetSubJsonTree("soldier") is { } soldiers)
                Call(soldiers);
            ShowStrength();
        });
        GuideManager.Tell("EnterView", "view_legion_select");
    }

    /// <summary>Others are at home now: some have fallen, come back or left by themselves.</summary>
    protected override void Refresh()
    {
        if (IsLeft)
            return;
        // The lord may have other talents and wear something else by now, from which those of the army differ otherwise.
        if (m_ownGenius != OwnGenius)
        {
            UpdateGenius(m_genius, Refresh);
            return;
        }
        UpdateQuickEquip(m_outfit);
        if (!IsAutomatic && m_heroes.Exists(static id => !Heroes.IsFree(id)))
        {
            m_heroes = m_heroes.FindAll(static id => Heroes.IsFree(id));
            ShowHeroes();
        }
        if (IsInMines)
        {
            RaiseInMines();
            ShowTotals();
            return;
        }
        var chosen = m_army!.Chosen;
        ShowRows();
        m_army.Choose(chosen);
        KeepChosen();
        ShowTotals();
    }

    void Explain(string part, Func<string> key) => xSubObject(part).SetListener(_ =>
        UIRule.Show(0, Localization.Get(key()), "word_ruleDescription"));

    static void ShowUI(ArmyPlan plan)
    {
        if (!City.CheckMarch())
        {
            UIMgr.instance.ShowMessage("Maincity_86");
            return;
        }
        var holder = WorldMap.HolderOf(plan.Cell, plan.Target);
        if (WorldMap.CheckCanMarch(plan.Cell.GetInt("x"), plan.Cell.GetInt("y")))
            Heroes.ReqHeroMarchList(plan.Cell, plan.Kind, data => Open(plan with { Holder = holder, Known = data }));
    }

    static void Open(ArmyPlan plan) => UIMgr.instance.ShowUI("SelectArmyToMarchUI", JsonTree.Create("plan", plan));

    void ShowPanel()
    {
        var (isGathering, load) = (tp == MARCH_TP.MARCH_TP_COLLECT, xSubObject("TotalWeight"));
        load.GetWidget<Sprite>("icon").SetSpriteName(isGathering ? Plan.Good : Room is null ? "ziyuanliang" : "icon_zengyuan");
        load.GetWidget<Label>("lbl").SetTextKey(Room is null ? "teleport_function_76" : "march_room");
        xLabel("resMax").SetText(isGathering ? $"/{XUtil.ToFormatString(Plan.Left, 1)}" : "");
        var (k, x, y) = Plan.Place;
        var buff = MarchRules.PaceOf(tp).Buff;
        var bonus = (buff == "" ? 0 : Buffs.GetSPDMarchBuff(k, x, y, Alliance.gid, buff))
            + (IsToLair ? Buffs.GetSPDMarchBuff(k, x, y, Alliance.gid, BuffKeys.SPD_LAIRMARCH) : 0)
            + Pace.GetFloat(Haste)
            + WorldController.HasteInMines;
        xLabel("bonusTimeLbl").SetText(Localization.Get("teleport_function_60", XUtil.ToPercent(bonus)));
    }

    /// <summary>Lets the button shine that comes next. Whoever has the task to hunt is led there.</summary>
    void UpdateLight()
    {
        var next = s_steps[NeedsHeroes && m_heroes.Count + HeroesThere.Count == 0 ? 0 : curSoldierCount == 0 ? 1 : 2];
        foreach (var step in s_steps)
            xSubObject(step + "/light").SetActive(step == next);
        if (TaskManager.instance.waitTask?.type is not (TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM))
            return;
        ArrowManager.ShowArrowAtObj(xSubObject(next), ArrowDirection.BUTTOM);
        if (next == s_steps[^1])
            TaskManager.instance.waitTask = null;
    }

    void Confirm()
    {
        if (IsAutomatic && curSoldierCount < AutoCollectController.GetMinSoldier())
        {
            UIMgr.instance.ShowMessage(Localization.Get("msg_insuffit_ac4", AutoCollectController.GetMinSoldier()));
            CloseUI();
            return;
        }
        if (curSoldierCount < 1)
        {
            UIMgr.instance.ShowMessage("teleport_function_64");
            return;
        }
        if (IsHunt && !IsInMines && curSoldierCount < maxSoldierCount)
        {
            var isEnoughForOne = Rows.Sum(static row => row.Amount.MaxNum) >= ConfigManager.rules.GetInt("heros_soldiers");
            UIMgr.instance.ShowMessage(isEnoughForOne ? "dungeon_function_26" : "hunt_too_few");
            return;
        }
        if (tp == MARCH_TP.MARCH_TP_COLLECT && Load < ItemWeight)
        {
            UIMgr.instance.ShowMessage("gather_too_few");
            return;
        }
        if (FillsRally)
            UIMgr.instance.ShowOKCancelMessageBox("rally_filled", Send);
        else
            Send();
    }

    void Send()
    {
        var army = UpdateBattleData();
        if (Plan.Done is { } done)
            done(army);
        else
            WorldMap.ReqMarchOut(Plan.For(army));
        CloseUI();
    }

    /// <summary>The army as it is sent. What wasn't chosen is left out.</summary>
    JsonTree UpdateBattleData()
    {
        var army = JsonTree.Create("lord", m_heroes.Contains(Lord.head) ? (int)LordState.LORD_STATE_MARCH : 0,
            "hero", m_heroes.Select(static (id, place) => JsonTree.Create("k", id, "v", $"{place}")).ToList(),
            "soldier", Rows.Select(static row => JsonTree.Create("k", row.Id, "v", row.Amount.curNum)).ToList());
        if (m_emoji != "")
            army["emoji"] = m_emoji;
        foreach (var (page, number) in
            (ReadOnlySpan<(string, int)>)[("geniusPageId", m_genius), ("equipPageId", m_outfit), ("soldierFormationId", m_formation)])
            if (number > 0)
                army[page] = number;
        return army;
    }
}
