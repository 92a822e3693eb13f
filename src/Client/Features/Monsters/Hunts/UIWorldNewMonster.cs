/*
 * Shows one cell of the world map, be it a beast, a patrol or a rescue, and starts the march to
 * it. Everything is read from the cell's "mapMonsterNewDetail" through small properties, so no
 * copy has to be kept in step. Fill draws the whole screen, while Refresh redraws only the
 * buttons. Both buttons end in Hunt, which sends an army through AskForHunting or, for a rescue,
 * marches at once. The type and IsInMines decide between them which rewards, costs and buttons
 * appear.
 */
namespace Crownmere;

/// <summary>
/// A great beast on the world map, which always guards something. Patrols of the mine war and people in need show here too.
/// </summary>
public sealed class UIWorldNewMonster() : UIHunt("Info", place: "Position", mark: "BookMark", share: "MessageBtn")
{
    /// <summary>
    /// Rescue and Patrol are values of the cell's "type"; Often is how many hunts the second button
    /// asks for.
    /// </summary>
    const int Rescue = 2, Patrol = 35, Often = 5;

    /// <summary>How far the button's words stand off its middle where a hunt costs something.</summary>
    const int BesideCost = 33;

    /// <summary>
    /// TrophyHeight is for one block of rewards and is added once for each block shown; StoryHeight
    /// is for a rescue's whole panel.
    /// </summary>
    const int TrophyHeight = 120, StoryHeight = 216;

    protected override MAP_TP Kind => MAP_TP.MONSTER_NEW;

    protected override MARCH_TP March => MARCH_TP.MARCH_TP_MONSTER_NEW;

    protected override string Subject => xLabel("MonsterName").Text;

    /// <summary>
    /// An unknown monster gives an empty tree, so callers can read from it without a null check.
    /// </summary>
    protected override JsonTree monsterCfg => WorldController.GetNewMonsterCfg(m_monsterType) ?? JsonTree.Empty;

    JsonTree Monster => data.GetTree("mapMonsterNewDetail");

    string m_monsterType => Monster.GetString("npcId");

    int m_type => Monster.GetInt("type");

    /// <summary>In the mine war nobody tires.</summary>
    bool IsInMines => GlobalManager.is_mine_war_map || m_type == Patrol;

    /// <param name="data">The beast's cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) => Open("WorldNewMonsterUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("HuntingBtn").SetListener(_ => Hunt(1));
        xButton("Hunting5Btn").SetListener(_ => Hunt(Often));
    }

    protected override void Fill()
    {
        var (isRescue, left) = (m_type == Rescue, Monster.GetInt("endTime") - Now);
        // A cell whose time is up is not drawn at all. TimeOut also ends the countdown below, so a
        // cell that expires while open goes the same way.
        if (left <= 0)
        {
            TimeOut();
            return;
        }
        ShowName("MonsterName", monsterCfg.GetString("name_key"), isRescue ? "" : " " + BuildingStars.Level(Monster.GetInt("lv")));
        ShowBeast(isRescue ? "rescue_1" : monsterCfg.GetString("res_path") + "_stand_01",
            isRescue || m_type == Patrol ? AmongOthers : Alone);
        xSubObject("MonsterHPProgress").SetActive(!isRescue);
        // "hp" is a percentage, while the slider runs from 0 to 1: 40 sets the slider to 0.4 and
        // the text to "40%".
        xWidget<Slider>("MonsterHPProgress").Value = Monster.GetFloat("hp") / 100;
        xLabel("MonsterHPProgress").SetText($"{Monster.GetInt("hp")}%");
        xWidget<Sprite>("PowerIcon").SetSpriteName(isRescue ? "icon_Handshake@Copper" : "icon_SwordCross@Copper");
        xLabel("Power").SetText(isRescue ? Localization.Get("goToTarget") : XUtil.ToFormatString(Monster.GetInt64("power"), 1));
        xWidget<XCountdown>("TrophyCountDown").StartCountdown(left, TimeOut);
        UpdateRewardsList();
        UpdateBtn();
    }

    protected override void Refresh()
    {
        // Without a cell there is no type by which to choose the buttons, so they stay as they
        // are.
        if (!data.IsEmpty())
            UpdateBtn();
    }

    void UpdateRewardsList()
    {
        xSubObject("Trophy").SetActive(m_type != Rescue);
        xSubObject("TaskRewardInfo").SetActive(m_type == Rescue);
        // A rescue's prize belongs to its task and not to the monster's config, so this case fills
        // its own list and leaves before the trophies.
        if (m_type == Rescue)
        {
            // "extra" is a string that itself holds JSON: {"id":"12"} leads to row 12 of
            // "kingdom_event". Where parsing yields null or there is no id, the id is empty.
            var task = JsonTree.Parse(Monster.GetString("extra"))?.GetString("id") ?? "";
            xLabel("Story").SetTextKey(monsterCfg.GetString("name_key") + "_story");
            Show("TaskRewardList", ConfigManager.GetConfig("kingdom_event", task)?.GetSubJsonTree("reward"));
            Fit(StoryHeight);
            return;
        }
        var guarded = monsterCfg.GetSubJsonTree("reward");
        var drops = GetMonstrRewardsList(monsterCfg);
        xSubObject("Trophy1").SetActive(guarded?.Count > 0);
        xSubObject("Trophy2").SetActive(drops.Count > 0);
        // Each list that has goods adds one block: both give 240, one gives 120 and none gives 0.
        Fit((guarded?.Count > 0 ? TrophyHeight : 0) + (drops.Count > 0 ? TrophyHeight : 0));
        xWidget<UIGridEx>("Trophy").Reposition();
        Show("list1", guarded);
        xWidget<XList>("list").Fill(drops, static (box, item) =>
        {
            var view = box.GetComponent<XZemViewBox>()!;
            // These are only possible drops, so the 0 passed as a count below must not be seen.
            view.showCount = false;
            view.SetItem(item, 0);
        });

        void Fit(int height) => topFrame!.FitTo(xWidget<Widget>("prizes"), height);

        // Null goods give an empty list. The row callback runs only for keys taken from goods,
        // which is why it can use goods without a check.
        void Show(string list, JsonTree? goods) => xWidget<XList>(list).Fill(goods?.GetKeys() ?? [], (box, item) =>
        {
            var view = box.GetComponent<XZemViewBox>()!;
            view.showCount = true;
            view.SetItem(item, goods!.GetInt(item));
        });
    }

    /// <summary>What a hunt costs, in red when the lord is too tired.</summary>
    void UpdateBtn()
    {
        // A rescue is done once, and in the mines there is no fivefold hunt. The grid is laid out
        // again afterwards, as the number of visible buttons may have changed.
        xSubObject("Hunting5Btn").SetActive(m_type != Rescue && !IsInMines);
        xWidget<UIGridEx>("Buttons").Reposition();
        xButton("HuntingBtn").SetTextKey(m_type == Rescue ? "justHelp" : "march_state_11_1");
        // The cost is hidden in the mines, so the words move to the middle (X = 0); elsewhere they
        // stand 33 aside to leave room for it.
        var word = xSubObject("HuntingBtn/Label");
        word.LocalPosition = word.LocalPosition with { X = IsInMines ? 0 : BesideCost };
        foreach (var (name, times) in ((string, int)[])[("HuntingBtn", 1), ("Hunting5Btn", Often)])
        {
            // Each button has its own cost, so one may be red and the other not: with energy 30
            // and costs of 10 and 50, only the fivefold one is red.
            var (button, cost) = (xSubObject(name), GetNeedEnergy(times));
            button.GetElement("action").SetActive(!IsInMines);
            button.GetWidget<Label>("ConsumeNum")
                .SetText($"{(Lord.energy < cost ? Tints.WorseOnDark : "")}-{XUtil.ToFormatString(cost, 1)}");
            button.SetPossible(!IsAbroad);
        }
    }

    /// <summary>What it may drop besides.</summary>
    List<string> GetMonstrRewardsList(JsonTree monsterCfg) // sic
    {
        // In the mines the lottery table is not read: a patrol lists "MINE_EXP" and other monsters
        // list nothing.
        if (IsInMines)
            return monsterCfg.GetInt("type") == Patrol ? ["MINE_EXP"] : [];
        // Several draws in the lottery row can name the same item, so Distinct keeps one box for
        // each. Each draw is expected to have an "item" tree.
        return [.. ConfigManager.GetRow("f_lottery_list", monsterCfg.GetString("funct_id1")).Values.OfType<JsonTree>()
            .SelectMany(static drop => drop.GetSubJsonTree("item")!.GetKeys()).Distinct()];
    }

    void Hunt(int times)
    {
        // The order matters: while the mine war is being prepared the player gets only this
        // message, and neither the checks of CanHunt nor a march follow.
        if (IsInMines && ActivityController.CheckMineWarOnPrepareTime())
            UIMgr.instance.ShowMessage("wold_diggings_caozuo1");
        else if (!CanHunt(times))
            return;
        else if (m_type != Rescue)
            AskForHunting(times, JsonTree.Create("npc_id", m_monsterType));
        else
        {
            // Helpers leave at once, without an army.
            WorldMap.ReqMarchOut(new(k, x, y, March) { AtkNum = 1 });
            CloseUI();
        }
    }
}
