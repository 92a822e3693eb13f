/*
 * Shows a great beast and offers to hunt it with one attack or with five. Fill draws the cell's
 * details and the beast's row in the tables, then leaves the prices to Refresh, so that they can
 * be redrawn alone. Both buttons end in the shared UIWorldMonster.AskForHunting, which checks
 * place and energy and leads on to the army screen. Unlike the common monsters, no unlocked level
 * is compared here.
 */
namespace Crownmere;

/// <summary>A great beast on the world map. Whoever is strong enough may hunt it, and it always guards something.</summary>
public sealed class UIWorldNewMonster() : UIMapCell("Info", place: "Position", mark: "BookMark", share: "MessageBtn")
{
    /// <summary>
    /// Used for both the price on the second button and the attacks it sends, so the two can't
    /// drift apart.
    /// </summary>
    const int Often = 5;

    protected override MAP_TP Kind => MAP_TP.MONSTER_NEW;

    protected override string Subject => xLabel("MonsterName").Text;

    JsonTree Monster => data.GetSubJsonTree("mapMonsterNewDetail") ?? JsonTree.Empty;

    /// <summary>
    /// The key is a text id alone; the level in the cell is only displayed and plays no part in the
    /// lookup.
    /// </summary>
    JsonTree monsterCfg => WorldController.GetNewMonsterCfg(Monster.GetString("npcId")) ?? JsonTree.Empty;

    /// <param name="data">The beast's cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) => Open("WorldNewMonsterUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("HuntingBtn").SetListener(_ => AskForHunting(1));
        xButton("Hunting5Btn").SetListener(_ => AskForHunting(Often));
        RefreshOn("a_power");
    }

    protected override void Fill()
    {
        UIMgr.instance.PlaySound("sound/click_mw");
        ShowName("MonsterName", monsterCfg.GetString("name_key"), $" {Localization.Get("Lv_tips")}{Monster.GetInt("lv")}");
        xWidget<Sprite>("Model").SetSpriteNameAndAdjust(monsterCfg.GetString("res_path") + "_stand_01");
        // hp is a percentage while the bar takes a fraction: 40 fills 0.4 of it.
        xWidget<Slider>("MonsterHPProgress").Value = Monster.GetFloat("hp") / 100;
        xLabel("MonsterHPProgress").SetText($"{Monster.GetInt("hp")}%");
        xLabel("Power").SetText(XUtil.ToFormatString(Monster.GetInt64("power"), 1));
        xWidget<XCountdown>("TrophyCountDown").StartCountdown(Monster.GetInt("endTime") - Now, () =>
        {
            UIMgr.instance.ShowMessage("msg_target_disappeared");
            CloseUI();
        });
        // Each key is an item and its value the amount, so this list shows counts, unlike the one
        // of possible drops below.
        var guarded = monsterCfg.GetSubJsonTree("reward") ?? JsonTree.Empty;
        xWidget<XList>("list1").Fill(guarded.GetKeys(), (box, item) =>
        {
            var view = box.GetComponent<XZemViewBox>()!;
            view.showCount = true;
            view.SetItem(item, guarded.GetInt(item));
        });
        xWidget<XList>("list").Fill(GetMonstrRewardsList(monsterCfg), static (box, item) =>
        {
            var view = box.GetComponent<XZemViewBox>()!;
            view.showCount = false;
            view.SetItem(item, 0);
        });
        foreach (var button in (string[])["HuntingBtn", "Hunting5Btn"])
            xSubObject(button).SetPossible(!IsAbroad);
        // The prices come from the row of the beast now shown, so each fill must write them again.
        Refresh();
    }

    /// <summary>What a hunt costs, in red when the lord is too tired.</summary>
    protected override void Refresh()
    {
        // Each button is judged by itself: with 30 energy, no bonus and 10 for an attack, the
        // single hunt shows a plain -10 and the fivefold one a red -50.
        foreach (var (button, times) in ((string, int)[])[("HuntingBtn", 1), ("Hunting5Btn", Often)])
            xSubObject(button).GetWidget<Label>("ConsumeNum").SetText($"{(Lord.energy < Energy(times) ? Tints.WorseOnDark : "")}-{XUtil.ToFormatString(Energy(times), 1)}");
    }

    /// <summary>What it may drop besides.</summary>
    static List<string> GetMonstrRewardsList(JsonTree monsterCfg) => // sic
        [.. (ConfigManager.GetConfig("f_lottery_list", monsterCfg.GetString("funct_id1")) ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .SelectMany(static drop => drop.GetSubJsonTree("item")!.GetKeys()).Distinct()];

    /// <summary>
    /// The formula is that of the common monsters, applied to the "single_energy" of this beast's
    /// own row.
    /// </summary>
    int Energy(int times) => UIWorldMonster.Energy(monsterCfg, times);

    void AskForHunting(int times)
    {
        // Abroad a click ends here without a message, whatever state the button is in.
        if (!IsAbroad)
            UIWorldMonster.AskForHunting(this, MARCH_TP.MARCH_TP_MONSTER_NEW, Place, times, Energy(times));
    }
}
