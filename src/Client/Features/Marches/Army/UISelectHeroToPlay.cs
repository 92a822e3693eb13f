namespace Crownmere;

/// <summary>Chooses who leads an army, from the heroes who are at home.</summary>
public sealed class UISelectHeroToPlay : XUI
{
    const string All = "all", Special = "special", Liked = "collect";

    const int KindsOfSoldiers = 5;

    static readonly string[] s_orders = ["march_order_level", "march_order_quality", "march_order_stars", "march_order_soldiers"];

    /// <summary>The ids of those who are chosen.</summary>
    readonly List<string> m_chosen = [];

    int m_order;

    public UISelectHeroToPlay() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    MARCH_TP tp => viewData!.GetEnum<MARCH_TP>("tp");

    List<string> There => viewData!.GetStringList("there");

    int Limit => Math.Max(0, City.GetHeroMarchLimit() - There.Count);

    UIToggleEx Tabs => xWidget<UIToggleEx>("toggle");

    /// <param name="tp">What the army is for.</param>
    /// <param name="heroes">Who leads it already; null for the best.</param>
    /// <param name="cb">Gets the ids of those whom the player chooses.</param>
    /// <param name="there">Who is at the target already, and takes up places.</param>
    /// <param name="autoIndex">The number of the army, if it gathers by itself.</param>
    public static void Show(MARCH_TP tp, List<string>? heroes, Action<List<string>> cb, List<string>? there = null, int autoIndex = 0) =>
        UIMgr.instance.ShowUI("SelectHeroToPlayUI",
            JsonTree.Create("tp", (int)tp, "heroes", heroes, "cb", cb, "there", there ?? [], "autoIndex", autoIndex));

    /// <summary>Whether a hero leads another army that gathers by itself.</summary>
    bool IsKept(string id) => tp == MARCH_TP.MARCH_TYPE_AUTO_COLLECT && !Gathering.CheckHeroCanUse(id, viewData!.GetInt("autoIndex"));

    bool IsFree(string id) => Heroes.IsFree(id) && !IsKept(id);

    public override void OnStart()
    {
        Tabs.SetListener(Refresh);
        xWidget<XDropList>("popupList").SetInfo(s_orders,
            static choice => (choice["cell"] as GameObject).GetWidget<Label>("name").SetTextKey(choice.GetString("data")), Sort);
        xButton("ClearHeroBtn").SetListener(_ =>
        {
            m_chosen.Clear();
            Refresh();
        });
        xButton("SureBtn").SetListener(_ =>
        {
            var choose = (Action<List<string>>)viewData!.GetObject("cb")!;
            CloseUI();
            choose([.. m_chosen]);
        });
        RefreshOn("heroView");
    }

    public override void OnShow(XEvent e)
    {
        m_chosen.Clear();
        // Whoever is out now can go with an army that leaves by itself when he is back.
        m_chosen.AddRange(e.ps["heroes"] is null ? Propose().Take(Limit)
            : e.ps.GetStringList("heroes").Where(id => tp == MARCH_TP.MARCH_TYPE_AUTO_COLLECT ? !IsKept(id) : IsFree(id)));
        Tabs.SetTab(All, false);
        Refresh();
        if (TaskManager.instance.waitTask?.type is TASK_SUB_TYPE.MONSTER_LV or TASK_SUB_TYPE.MONSTER_NUM)
            ArrowManager.ShowArrowAtObj(xSubObject("SureBtn"), ArrowDirection.BUTTOM);
    }

    /// <summary>The best, but to gather rather those whom neither the wall nor the lord himself would miss.</summary>
    List<string> Propose()
    {
        List<string> others = !ArmyPlan.IsGathering(tp) ? []
            : Heroes.GetBestLeaders(id => IsKept(id) || id == Lord.head || City.IsOnWall(id));
        return others.Count > 0 ? others : Heroes.GetBestLeaders(IsKept);
    }

    protected override void Refresh()
    {
        var heroes = Heroes.GetOwnHeros(Belongs).OrderByDescending(Rank).ToLookup(hero => IsFree(hero.GetString("id")));
        Fill("heroes", heroes[true]);
        Fill("MarchList", heroes[false]);
        foreach (var part in (string[])["MarchInfo", "MarchList"])
            xSubObject(part).SetActive(heroes[false].Any());
        xSubObject("empty").SetActive(heroes.Count == 0);
        xWidget<UIGridEx>("gridSp").ResetPositionAndAdjustParentSize();
        ShowChoice();
    }

    void Sort(JsonTree choice)
    {
        m_order = s_orders.IndexOf(choice.GetString("data"));
        xLabel("value").SetTextKey(s_orders[m_order]);
        if (viewData is not null)
            Refresh();
    }

    /// <summary>Whether a hero belongs to the present tab. The wounded of the war for the mines stay in bed.</summary>
    bool Belongs(JsonTree hero) => !Heroes.IsInjured(hero.GetString("id")) && Tabs.currentTab?.gameObject.Name switch
    {
        null or All => true,
        Special => hero.GetInt("special_sign") == 1,
        Liked => Heroes.CheckFagHero(hero.GetString("id")),
        var kind => hero.GetString("soldier_type") == kind,
    };

    /// <summary>What counts most in the chosen order comes first.</summary>
    (int, int, int, int) Rank(JsonTree hero)
    {
        var level = hero.GetInt("lv");
        var quality = hero.GetInt("quality");
        var stars = hero.GetInt("star");
        var soldiers = GetSoldierNum(hero);
        return m_order switch
        {
            0 => (level, quality, stars, soldiers),
            1 => (quality, level, stars, soldiers),
            2 => (quality, stars, level, soldiers),
            _ => (soldiers, level, quality, stars),
        };
    }

    int GetSoldierNum(JsonTree hero) => UISelectArmyToMarch.SoldiersOf(tp, hero);

    void Fill(string list, IEnumerable<JsonTree> heroes) => xWidget<XList>(list).Fill(heroes, (cell, hero) =>
    {
        var id = hero.GetString("id");
        cell.Name = id;
        cell.GetWidget<XHeroHead>("HeroVb").SetHead(hero, true, true, "", true, true, false);
        cell.GetWidget<Label>("hero_quality").SetTextKey(hero.GetString("name"));
        cell.GetWidget<Label>("SoldierLimit").SetText($"+{XUtil.ToFormatString(GetSoldierNum(hero), 1)}");
        // What he does for the whole army has no icon.
        var skills = HeroController.GetLegionEffects(hero)
            .GroupBy(static effect => int.Parse(effect.Key.Split('_')[0]))
            .Where(static effects => effects.Key <= KindsOfSoldiers).Take(2).ToList();
        cell.GetElement("soldierType").SetActive(skills.Count > 0);
        cell.GetWidget<XList>("soldierType").Fill(skills, static (icon, effects) =>
        {
            icon.GetComponent<Sprite>().SetSpriteName(HeroController.GetHeroSoliderTypeIcon(effects.Key));
            icon.SetTip(() =>
                UITip.ShowTextTip(string.Join('\n', effects.Select(static effect => $"{NameOf(effect.Key)} {ValueOf(effect)}"))));
        });
        cell.SetListener(_ => Choose(hero));
    });

    void Choose(JsonTree hero)
    {
        var id = hero.GetString("id");
        if (m_chosen.Remove(id))
            ShowChoice();
        else if (IsKept(id))
            UIMgr.instance.ShowMessage("gather_kept");
        else if (!Heroes.IsFree(id))
            UIMgr.instance.ShowMessage("s_error_hero_went_out");
        else if (!Lord.CheckHeroCanUse(id, out var reason))
            UIMgr.instance.ShowMessage(reason);
        else if (m_chosen.Count >= Limit)
            UIMgr.instance.ShowMessage("teleport_function_70");
        else
        {
            m_chosen.Add(id);
            ShowChoice();
        }
    }

    /// <summary>Marks the chosen ones, and sums up what they do for the army.</summary>
    void ShowChoice()
    {
        foreach (var cell in xWidget<XList>("heroes"))
            cell.gameObject.GetElement("Select").SetActive(m_chosen.Contains(cell.gameObject.Name));
        HeroSlots.Show(xWidget<XList>("SelectList"), There.Concat(m_chosen), id =>
        {
            if (m_chosen.Remove(id))
                ShowChoice();
        });
        var heroes = m_chosen.ConvertAll(static id => Heroes.GetHeroByID(id)!);
        xLabel("SelectSoldierTotal").SetText($"+{XUtil.ToFormatString(heroes.Sum(GetSoldierNum), 1)}");
        var effects = heroes.SelectMany(static hero => HeroController.GetLegionEffects(hero).Concat(ClothesOf(hero)))
            .GroupBy(static effect => effect.Key, static effect => effect.Value)
            .Select(static values => KeyValuePair.Create(values.Key, values.Sum())).ToList();
        xSubObject("AddInfoBg").SetActive(effects.Count > 0);
        xWidget<XList>("effects").Fill(effects, static (row, effect) =>
        {
            row.GetWidget<Label>("name").SetText(NameOf(effect.Key));
            row.GetWidget<Label>("value").SetText(ValueOf(effect));
        });
    }

    /// <summary>What the clothes do that a hero wears.</summary>
    static IEnumerable<KeyValuePair<string, float>> ClothesOf(JsonTree hero)
    {
        var buffs = Heroes.GetOwnHeroCombineSkinBuff(hero.GetString("id"), HeroController.WornBuffs);
        return buffs.GetKeys().Select(buff => KeyValuePair.Create(buff, buffs.GetFloat(buff)));
    }

    static string NameOf(string effect) => Localization.Get("buff_name_" + effect);

    static string ValueOf(KeyValuePair<string, float> effect) =>
        $"{Tints.Better}{(effect.Value < 0 ? "" : "+")}{PropertyFormatMgr.FormatPropValue(effect.Key, effect.Value)}[-]";
}
