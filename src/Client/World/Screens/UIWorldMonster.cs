/*
 * Shows one monster of the world map and starts the hunt for it. Fill draws the cell's details
 * together with the monster's row in the tables, and decides whether the player sees the hunt
 * button, a tip or the way to a lower level. The chosen number of attacks sets the energy price,
 * which is worked out anew at each reading. A hunt goes through AskForHunting, which checks the
 * place and the energy, asks for the last formation and opens the army screen; the march is
 * requested only from that screen's callback. UIWorldNewMonster shares that method and the price
 * formula.
 */
namespace Crownmere;

/// <summary>A monster on the world map, which an army can hunt. Each level must be beaten before the next one.</summary>
public sealed partial class UIWorldMonster() : UIMapCell("Container", place: "Position", mark: "BookMark", share: "MessageBtn")
{
    /// <summary>
    /// The bonus divides the price instead of being subtracted: at 10 energy an attack, three
    /// attacks with a bonus of 0.25 cost 30 / 1.25 = 24.
    /// </summary>
    const string CostBonus = "10_consume_energy";

    const int MostTimes = 10;

    /// <summary>The boss of the kingdom is much larger than others, and there is only one.</summary>
    internal const int Boss = 11;

    protected override MAP_TP Kind => MAP_TP.NPC;

    protected override string Subject => xLabel("MonsterName").Text;

    /// <summary>
    /// An empty tree stands in when the cell has no details, so the code that reads it needs no
    /// null checks.
    /// </summary>
    JsonTree Monster => data.GetSubJsonTree("mapNpcDetail") ?? JsonTree.Empty;

    /// <summary>
    /// Found by id and level together, and looked up again at each reading, so it follows the cell
    /// that the screen holds.
    /// </summary>
    JsonTree monsterCfg => WorldMap.GetMonsterCfgForState(Monster.GetInt("id"), Monster.GetInt("lv")) ?? JsonTree.Empty;

    /// <summary>How often the hunters attack.</summary>
    XPageBtn Times => xWidget<XPageBtn>("pageBtn");

    int NeedEnergy => Energy(monsterCfg, Times.Value);

    /// <summary>The highest level that the player may hunt.</summary>
    static int Unlocked => Player.GetInt("monster_lock_lv", 1);

    /// <param name="data">The monster's cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) => Open("WorldMonsterUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("Hunting").SetListener(_ =>
        {
            // The type comes from the tables, not from the cell. During a cross war the boss is
            // refused here, before any energy is checked.
            if (monsterCfg.GetInt("type") == Boss && Features.IsInCrossWar)
                UIMgr.instance.ShowMessage("nationalKriegDesc");
            else
                AskForHunting(this, MARCH_TP.MARCH_TP_MONSTER, Place, Times.Value, NeedEnergy);
        });
        xButton("DetailBtn").SetListener(_ => UIWorldMonsterDetail.Show(Monster.GetInt("id")));
        xButton("AddActionPower").SetListener(_ => UIBuyAndUseEnItem.Show((int)enItemType.ENERGY_ADD, NeedEnergy));
        Times.Max = MostTimes;
        // The price depends on the number of attacks, so it has to be written again whenever that
        // changes.
        Times.ChangeCb = _ => ShowEnergy();
        RefreshOn("a_power", "group");
        xButton("Search").SetListener(_ =>
        {
            CloseUI();
            UISearchResPanel.Show(EnumKingdom.TYPE_MONSTER, Unlocked, "", false, null);
        });
    }

    protected override void Fill()
    {
        UIMgr.instance.PlaySound("sound/click_mw");
        // The time left is in seconds, as the end time minus the present; hp is a percentage, not
        // a number of points.
        var (level, hp, left) = (Monster.GetInt("lv"), Monster.GetFloat("hp"), Monster.GetInt("endTime") - Now);
        var isBoss = monsterCfg.GetInt("type") == Boss;
        ShowName("MonsterName", monsterCfg.GetString("name_key"), isBoss ? "" : $" {Localization.Get("Lv_tips")}{level}");
        xWidget<Sprite>("Model").SetSpriteNameAndAdjust($"BS{monsterCfg.GetInt("type")}_stand_01");
        xSubObject("Model").LocalScale = new(isBoss ? 0.72f : 1);
        // The bar takes a fraction and the label a percentage: hp 45.5 gives 0.455 and "45.5%".
        xWidget<Slider>("MonsterHPProgress").Value = hp / 100;
        xLabel("MonsterHPProgress").SetText($"{MathF.Round(hp, 2)}%");
        Times.CanClick = !IsAbroad;
        // A newly filled screen starts again at a single attack, whatever was chosen for the
        // monster before.
        Times.Value = 1;
        // The buff is a fraction, so 0.15 is shown as 15%.
        xLabel("DamageAdition").SetText(Localization.Get("dungeon_function_14", $"{Buffs.GetAttackMonsterBuff(k, x, y, Alliance.gid) * 100:F0}%"));
        var seconds = WorldMap.GetMarchTime(data.GetInt("distance"), WorldController.GetMarchSpeed(MARCH_TP.MARCH_TP_MONSTER), MARCH_TP.MARCH_TP_MONSTER, k, x, y);
        xLabel("MarchTime").SetText(XCountdown.GetTimeString(XCountdown.MODE.H_M_S, seconds));
        xWidget<XCountdown>("Existed_time").StartCountdown(left, () =>
        {
            UIMgr.instance.ShowMessage("msg_target_disappeared");
            CloseUI();
        });
        xWidget<XList>("Rewards").Fill(Drops(monsterCfg), static (box, item) =>
        {
            // These are possible drops without a known amount; the count is hidden, and the 0
            // below only fills the parameter.
            var view = box.GetComponent<XZemViewBox>()!;
            view.showCount = false;
            view.SetItem(item, 0);
        });

        // With level 5 unlocked, a level 5 monster shows the hunt button, or the tip while another
        // monster hunt is on its way. A level 6 monster shows the unlock text and the search
        // button in either case.
        var (isOpen, isHunting) = (level <= Unlocked, WorldMap.GetMarchInfoByType(MARCH_TP.MARCH_TP_MONSTER) is not null);
        xSubObject("Hunting").SetActive(isOpen && !isHunting);
        xSubObject("Tip").SetActive(isOpen && isHunting);
        xSubObject("Unlock_Label").SetActive(!isOpen);
        xLabel("Unlock_Label").SetText(Localization.Get("dungeon_unlock_tips1", Unlocked));
        xSubObject("Search").SetActive(!isOpen);
        foreach (var button in (string[])["Hunting", "Search"])
            xSubObject(button).SetPossible(!IsAbroad);
        // The "or" joins only the two task kinds, so both of them need an open level and no
        // running hunt. Otherwise the arrow would point at a hidden button.
        if (TaskManager.instance.waitTask?.type is TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM && isOpen && !isHunting)
            ArrowManager.ShowArrowAtObj(xSubObject("Hunting"), ArrowDirection.BUTTOM);
    }

    /// <summary>The lord's energy has changed.</summary>
    protected override void Refresh()
    {
        // Without a cell there is no monster to price, so the event is passed over.
        if (!data.IsEmpty())
            ShowEnergy();
    }

    void ShowEnergy()
    {
        // The cast prevents a whole-number division, which would give 0 for any energy below the
        // maximum; the lower bound of 1 prevents a division by zero.
        xWidget<Slider>("ActionPower").Value = (float)Lord.energy / Math.Max(1, Lord.maxEnergy);
        xLabel("ActionPower").SetText($"{XUtil.ToFormatString(Lord.energy, 1)}/{XUtil.ToFormatString(Lord.maxEnergy, 1)}");
        // Energy that is exactly enough stays uncoloured, in line with the check in AskForHunting.
        xLabel("ConsumeNum").SetText($"{(Lord.energy < NeedEnergy ? "[B00020]" : "")}{XUtil.ToFormatString(NeedEnergy, 1)}");
    }

    /// <summary>What a number of attacks costs.</summary>
    internal static int Energy(JsonTree monsterCfg, int times) =>
        (int)MathF.Round(monsterCfg.GetFloat("single_energy") * times / (1 + Buffs.GetBuffValue(CostBonus)));

    /// <summary>The heroes of the last hunt lead it again; the best ones, if none of them is at home.</summary>
    /// <param name="screen">Closes when the player makes up his army.</param>
    /// <param name="kind">Whom they hunt.</param>
    /// <param name="place">Where.</param>
    /// <param name="times">How often they attack.</param>
    /// <param name="energy">What that costs.</param>
    internal static void AskForHunting(XUI screen, MARCH_TP kind, JsonTree place, int times, int energy)
    {
        var (k, x, y) = (place.GetInt("k"), place.GetInt("x"), place.GetInt("y"));
        if (!WorldMap.CheckCanMarchTemple(x, y, kind))
            return;
        if (Lord.energy < energy)
        {
            // Fill points its arrow at the hunt button for a waiting task; with too little energy
            // that task is dropped.
            TaskManager.instance.waitTask = null;
            UIMgr.instance.ShowMessage("Maincity_78");
            return;
        }
        Heroes.ViewNPCFormation(reply =>
        {
            // The reply comes later, and the player may have closed the screen by then. Opening
            // the army screen would then surprise him.
            if (!screen.IsActive())
                return;
            screen.CloseUI();
            // Heroes who are away drop out, and their places stay open: of A, B and C with B on a
            // march, A and C go. The best leaders step in only when nobody is left.
            var hunters = reply.GetStringList("formation").FindAll(static id => Heroes.IsFree(id));
            // The march carries the number of attacks but not the price, which served only for the
            // check above.
            UISelectArmyToMarch.Show(kind, place, cb: army => WorldMap.ReqMarchOut(new(k, x, y, kind) { Formation = army, AtkNum = times }),
                heroes: hunters.Count > 0 ? hunters : Heroes.GetBestLeaders());
        });
    }
}
