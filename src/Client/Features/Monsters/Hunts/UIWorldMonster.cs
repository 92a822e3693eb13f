/*
 * Shows one monster's cell with its health, drops, march time and energy cost, and starts the
 * hunt. OnStart wires the buttons and the news, OnShow goes back to one attack, and Fill draws
 * everything from the cell's data and the monster's row. Refresh redraws only energy, boons and
 * buttons. The attacks chosen in Times set the cost that ShowEnergy displays, and the same number
 * goes to CanHunt and then AskForHunting of the base class. Derived screens can replace IsHunting
 * and ShowRewards.
 */
namespace Crownmere;

/// <summary>A monster on the world map, which an army can hunt. Each level must be beaten before the next one.</summary>
public partial class UIWorldMonster() : UIHunt("Container", place: "Position", mark: "BookMark", share: "MessageBtn")
{
    /// <summary>The boss of the kingdom is much larger than others, and there is only one.</summary>
    internal const int Boss = 11;

    protected override MAP_TP Kind => MAP_TP.NPC;

    protected override MARCH_TP March => MARCH_TP.MARCH_TP_MONSTER;

    protected override string Subject => xLabel("MonsterName").Text;

    JsonTree Monster => data.GetTree("mapNpcDetail");

    /// <summary>
    /// Without a matching row this is an empty tree, not null, so callers read its fields
    /// unchecked.
    /// </summary>
    protected override JsonTree monsterCfg => WorldMap.GetMonsterCfgForState(Monster.GetInt("id"), Monster.GetInt("lv")) ?? JsonTree.Empty;

    /// <summary>How often the hunters attack.</summary>
    XPageBtn Times => xWidget<XPageBtn>("pageBtn");

    int NeedEnergy => GetNeedEnergy(Times.Value);

    /// <summary>Whether the player's hunters are out, who must come home first.</summary>
    protected virtual bool IsHunting => WorldMap.GetMarchInfoByType(MARCH_TP.MARCH_TP_MONSTER) is not null;

    /// <summary>The highest level that the player may hunt.</summary>
    static int Unlocked => Player.GetInt("monster_lock_lv", 1);

    /// <param name="data">The monster's cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) => Open("WorldMonsterUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("Hunting").SetListener(_ =>
        {
            // During a cross war that the player has joined, the boss only brings up a message,
            // before energy or target is checked. In other cases CanHunt must agree before heroes
            // are chosen.
            if (monsterCfg.GetInt("type") == Boss && CrossWar.IsJoinCrossWar())
                UIMgr.instance.ShowMessage("nationalKriegDesc");
            else if (CanHunt(Times.Value))
                AskForHunting(Times.Value);
        });
        xButton("DetailBtn").SetListener(_ => UIWorldMonsterDetail.Show(Monster.GetInt("id")));
        xButton("AddActionPower").SetListener(_ => UIBuyAndUseEnItem.Show((int)enItemType.ENERGY_ADD, NeedEnergy));
        RefreshOn("monster_lock_lv");
        RenewOn(FollowBoss, OthersDeeds);
        Times.Max = HuntRules.MostAttacks;
        // The cost depends on the number of attacks, so each change of it redraws the energy.
        Times.ChangeCb = _ => ShowEnergy();
        xButton("Search").SetListener(_ =>
        {
            if (!WorldController.CheckIsSameKingdom(k, true))
                return;
            CloseUI();
            // The search starts from the highest level the player may hunt, not from this
            // monster's, which is above it when the button shows.
            UISearchResPanel.Show(EnumKingdom.TYPE_MONSTER, Unlocked, "", false, null);
        });
    }

    public override void OnShow(XEvent e)
    {
        // Set before the base shows the screen, so that a number left from an earlier monster
        // doesn't enter the cost.
        Times.Value = 1;
        base.OnShow(e);
    }

    protected override void Fill()
    {
        var level = Monster.GetInt("lv");
        var hp = Monster.GetFloat("hp");
        var left = Monster.GetInt("endTime") - Now;
        var isBoss = monsterCfg.GetInt("type") == Boss;
        ShowName("MonsterName", monsterCfg.GetString("name_key"), isBoss ? "" : " " + BuildingStars.Level(level));
        ShowBeast($"BS{monsterCfg.GetInt("type")}_stand_01");
        // Health comes as a percentage and the slider takes a share: 62.5 fills it to 0.625 and
        // reads "62.5%".
        xWidget<Slider>("MonsterHPProgress").Value = hp / 100;
        xLabel("MonsterHPProgress").SetText($"{MathF.Round(hp, 2)}%");
        Times.CanClick = !IsAbroad;
        ShowEnergy();
        ShowBoons();
        xWidget<XCountdown>("Existed_time").StartCountdown(left, TimeOut);
        ShowRewards();

        ShowButtons();
        // Comes after ShowButtons, which decides whether the hunting button is active; the arrow
        // must not point at a hidden one.
        if (TaskManager.instance.waitTask?.type is TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM
            && xSubObject("Hunting").ActiveSelf)
            ArrowManager.ShowArrowAtObj(xSubObject("Hunting"), ArrowDirection.BUTTOM);
    }

    protected virtual void ShowRewards() => ShowItems("Rewards", Drops(monsterCfg));

    protected void ShowItems(string list, IEnumerable<string> items) => xWidget<XList>(list).Fill(items, static (box, item) =>
    {
        var view = box.GetComponent<XZemViewBox>()!;
        // Drops are listed without amounts; the 0 passed below is no real count.
        view.showCount = false;
        view.SetItem(item, 0);
    });

    /// <summary>All lords of the kingdom strike him, and the map doesn't tell of each blow.</summary>
    void FollowBoss()
    {
        if (monsterCfg.GetInt("type") == Boss)
            Ask();
    }

    /// <summary>The lord's energy, his alliance or what his hunters do has changed.</summary>
    protected override void Refresh()
    {
        // News can come before the cell's data are there, and then there is nothing to draw from.
        if (data.IsEmpty())
            return;
        ShowEnergy();
        ShowBoons();
        ShowButtons();
    }

    void ShowButtons()
    {
        // Exactly one state shows. With 5 unlocked, a monster of level 5 offers the hunt, or the
        // tip while hunters are out; one of level 6 shows the unlock text with 5 and the search.
        var (isOpen, isHunting) = (Monster.GetInt("lv") <= Unlocked, IsHunting);
        xSubObject("Hunting").SetActive(isOpen && !isHunting);
        xSubObject("Tip").SetActive(isOpen && isHunting);
        xSubObject("Unlock_Label").SetActive(!isOpen);
        xLabel("Unlock_Label").SetText(Localization.Get("dungeon_unlock_tips1", Unlocked));
        xSubObject("Search").SetActive(!isOpen);
        // Abroad the buttons keep their visibility but are marked as not possible.
        foreach (var button in (string[])["Hunting", "Search"])
            xSubObject(button).SetPossible(!IsAbroad);
    }

    /// <summary>How long the hunters march, and what makes them faster and stronger.</summary>
    void ShowBoons()
    {
        var seconds = WorldMap.GetMarchTime(data.GetInt("distance"), WorldController.GetMarchSpeed(March), March, k, x, y);
        xLabel("MarchTime").SetText(XCountdown.GetTimeString(XCountdown.MODE.H_M_S, seconds));
        var speed = Buffs.GetSPDMarchBuff(k, x, y, Alliance.gid, BuffKeys.MARCH_MONSTER_SPD);
        xSubObject("MarchAddition").SetActive(speed > 0);
        xLabel("MarchAddition").SetText(Localization.Get("teleport_function_60", XUtil.ToPercent(speed)));
        var damage = Buffs.GetAttackMonsterBuff(k, x, y, Alliance.gid);
        // This bonus gets its own line below the one for monster damage. Each line appears only
        // above zero, so the label is empty when both are zero.
        var always = Buffs.GetBuffValue(BuffKeys.DAMAGE_MONSTER_FOR_GOOD);
        List<string> lines = [];
        if (damage > 0)
            lines.Add(Localization.Get("dungeon_function_14", XUtil.ToPercent(damage)));
        if (always > 0)
            lines.Add($"{Localization.Get("buff_name_" + BuffKeys.DAMAGE_MONSTER_FOR_GOOD)}: +{XUtil.ToPercent(always)}");
        xLabel("DamageAdition").SetText(string.Join('\n', lines));
    }

    void ShowEnergy()
    {
        // The cast keeps the fraction, so 30 of 120 gives 0.25, and the lower bound of 1 avoids
        // dividing by zero while no maximum is known.
        xWidget<Slider>("ActionPower").Value = (float)Lord.energy / Math.Max(1, Lord.maxEnergy);
        xLabel("ActionPower").SetText(XUtil.OutOf(Lord.energy, Lord.maxEnergy));
        // Tinted only when energy falls short; having exactly enough stays plain, which agrees
        // with CanHunt.
        xLabel("ConsumeNum").SetText($"{(Lord.energy < NeedEnergy ? Tints.Worse : "")}{XUtil.ToFormatString(NeedEnergy, 1)}");
    }
}
