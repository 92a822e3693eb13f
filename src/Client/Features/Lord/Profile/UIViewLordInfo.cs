/*
 * Presents one lord on tabs for his person, his heroes and his dragon, all read from the view data
 * that the window was opened with. Show asks City.UserActionView for that data and opens the
 * window with the answer. OnShow decides whether the dragon tab is there and selects the lord's
 * tab; OnTab then switches the panels and calls the method that fills the visible one. ShowHeroes
 * builds the row of heads and hands the first hero to ShowHero, which a click on a head also
 * calls.
 */
namespace Crownmere;

/// <summary>Shows any lord as others see him: his figure, titles and deeds, and his heroes. All lists of players open it.</summary>
public sealed partial class UIViewLordInfo : XUI
{
    /// <summary>
    /// Each name serves as key into the hero's n_cp values, as key for their format and as text key
    /// of the row's label. Their order here is the order of the rows.
    /// </summary>
    static readonly string[] s_values = ["max_hp", "attack", "physical_defense", "magical_defense"];

    public UIViewLordInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    JsonTree LordData => viewData!.GetTree("lord_data");

    JsonTree HeroData => viewData!.GetTree("hero_data");

    UIToggleEx Tabs => xWidget<UIToggleEx>("tabs");

    /// <param name="uidk">The lord's key.</param>
    public static void Show(string uidk)
    {
        if (uidk == "")
            GlobalManager.LogError("UIViewLordInfo uid is null");
        else
            City.UserActionView(uidk, new(null, info => UIMgr.instance.ShowUI("ViewLordInfoUI", info)));
    }

    public override void OnStart()
    {
        Tabs.SetListener(OnTab);
        xButton("nationalFlag").SetListener(_ => UITip.ShowTextTip(Localization.Get("flag_" + LordData.GetString("country_code"))));
        xButton("viewBtn1").SetListener(_ => UIOthersStrongestUnion.Show(LordData.GetString("gid"), Alliance.gid == "", false));
        xButton("viewBtn4").SetListener(_ => UITip.ShowHallowTip(LordData.GetString("hallowId"), LordData.GetInt("hallow_pt")));
    }

    public override void OnShow(XEvent e)
    {
        // The tab is shown or hidden before the grid is laid out, so that the layout goes by the
        // tabs that remain.
        Tabs.gameObject.Find("DragonBtn")?.SetActive(DragonData is not null);
        Tabs.gameObject.GetComponent<UIGridEx>()?.Reposition();
        Tabs.SetTab("LordBtn", true);
    }

    static void ShowFigure(XModelPreviewer stage, string path)
    {
        stage.prefixAnimName = "Win";
        stage.PreviewModel(path, 1);
    }

    void OnTab()
    {
        // A lord without heroes has nothing to show there.
        var tab = Tabs.currentTab?.gameObject.Name;
        // The hero tab counts only when there is hero data; ShowHeroes relies on this, since it
        // takes the first hero without a check.
        var (isHeroes, isDragon) = (tab == "HeroBtn" && !HeroData.IsEmpty(), tab == "DragonBtn");
        // Whatever is neither heroes nor dragon shows the lord, a missing tab included, so the
        // toggle is brought into line with the panel.
        if (!isHeroes && !isDragon)
            Tabs.SetTab("LordBtn", false);
        xSubObject("LordInfo").SetActive(!isHeroes && !isDragon);
        xSubObject("HeroInfo").SetActive(isHeroes);
        xSubObject("DragonInfo").SetActive(isDragon);
        xLabel("title").SetTextKey(isHeroes ? "word_HERO" : isDragon ? "duoLaGong" : "word_LORD");
        if (isHeroes)
            ShowHeroes();
        else if (isDragon)
            ShowDragon();
        else
            ShowLord();
    }

    void ShowLord()
    {
        var (lord, home, here) = (LordData, LordData.GetInt("ancient_pre_pos_k"), LordData.GetInt("k"));
        // A home of 1 or more wins; otherwise the present kingdom counts, or 0 when it is the
        // player's own. For a player in 12, home 3 gives 3, home 0 with here 15 gives 15, and home
        // 0 with here 12 gives 0.
        var kingdom = home >= 1 ? home : here == Lord.k ? 0 : here;
        xWidget<XPlayerName>("PlayerName").SetName(lord.GetString("name"), gs_name: lord.GetString("gshortname"), k: kingdom);
        xLabel("LordLv").SetText(Localization.Get("copy_lordUnlock", lord.GetInt("lv")));
        xSubObject("sex").SetActive(lord.GetInt("sex") != 0);
        xWidget<Sprite>("sex").SetSpriteName(lord.GetInt("sex") == 1 ? "icon_nanfuhao" : "icon_nvfuhao");
        var flag = lord.GetString("country_code");
        xSubObject("nationalFlag").SetActive(flag != "");
        if (flag != "")
            xButton("nationalFlag").SetButtonSpriteName("flag_" + flag);
        ShowFigure(xWidget<XModelPreviewer>("ModeView"), MainActorController.GetFigure(lord.GetString("head"), lord.GetInt("skin_id")));
        LordTitles.Show(xSubObject("ContainerTitleInfo"), lord);
        LordTitles.ShowWorn(xWidget<Sprite>("LordTitle"), lord.GetString("lord_title"));
        ShowButtons(lord);
        LordFacts.FillStatistics(xWidget<XList>("info_list"), lord.GetSubJsonTree("stat"), "1", "2", "3", "5");
    }

    void ShowButtons(JsonTree lord)
    {
        // When the player looks at himself, the buttons for mail and interaction are given null
        // instead of an action.
        var isSelf = lord.GetString("uidk") == Lord.uidk;
        xSubObject("viewBtn1").SetActive(lord.GetString("gshortname") != "" && Features.CheckFeatureIsUnlock("UNION"));
        xButton("viewBtn2").LeadTo(isSelf ? null
            : () => Mails.OpenPersonEmail(LordData.GetString("uidk"), LordData.GetString("name"), LordData.GetString("gshortname")));
        xButton("viewBtn3").LeadTo(isSelf ? null : () => UIWorldPlayerInteract.Show(viewData!));
        var hallow = lord.GetString("hallowId");
        xSubObject("viewBtn4").SetActive(hallow != "");
        if (hallow != "")
            xButton("viewBtn4").SetButtonSpriteName("icon_" + hallow);
        // Laid out last, once it is settled which buttons are visible.
        xSubObject("viewBtnG").LayRow(gap: 10);
    }

    void ShowHeroes()
    {
        List<JsonTree> heroes = [];
        foreach (var (id, record) in HeroData.Rows)
        {
            // The id is only the key of the record, so it is written into a copy along with the
            // prototype from the hero table; the view data keeps its records as they came.
            var hero = record.Clone();
            (hero["id"], hero.prototype) = (id, ConfigManager.GetConfig("hero", id));
            heroes.Add(hero);
        }
        xWidget<XList>("herolist").Fill(heroes, (head, hero) =>
        {
            head.GetComponent<XHeroHead>()!.SetHead(hero, true, false, "", false, true, false);
            head.SetListener(_ => ShowHero(hero));
        });
        ShowHero(heroes[0]);
    }

    void ShowHero(JsonTree hero)
    {
        var (id, quality) = (hero.GetString("id"), hero.GetInt("quality", 1));
        // Ticks go by position: head i must belong to key i of the hero data. Sorting or filtering
        // the heroes in ShowHeroes without doing the same here would tick the wrong head.
        foreach (var (i, head) in xWidget<XList>("herolist").Index())
            head.gameObject.GetComponent<XHeroHead>()!.SetTick(HeroData.GetKeys()[i] == id);
        var figure = xWidget<XModelPreviewer>("heroMode");
        ShowFigure(figure, HeroController.GetHeroSkinPath(hero.GetString("res_path"), hero.GetInt("skin_id")));
        for (var star = 1; star <= 5; star++)
            xWidget<Sprite>($"StarGroup/star/star{star}").SetSpriteName(star <= hero.GetInt("star") ? "star_on" : "star_off");
        xLabel("HeroName").SetTextKey(hero.GetString("name"));
        var grade = HeroController.GetHeroGradeName(hero.GetInt("grade"), false);
        xLabel("hero_type")
            .SetText($"{XColorTable.HeroQualityToBBCode(quality)}{HeroController.QualityToName(quality, false)}[-]  {grade}");
        xButton("Mskill").SetListener(_ => UITip.ShowTextTip(LegionText.Of(hero)));

        var values = HeroController.GetHeroProp(hero).GetSubJsonTree("n_cp")!;
        // Name is a text key, translated when the row is filled; Value is already formatted.
        List<(string Name, string Value)> facts =
        [
            ("Lv_tips", XUtil.ToFormatString(hero.GetInt("lv"), 1)),
            ("hero_power", XUtil.ToFormatString(HeroController.GetHeroSword(hero), 1)),
            ("hero_leads", XUtil.ToFormatString(HeroController.GetHeroArmyLimit(hero), 1)),
            .. s_values.Select(name => (name, PropertyFormatMgr.FormatPropValue(name, values.GetFloat(name), false, false))),
        ];
        xWidget<XList>("values").Fill(facts, static (row, fact) =>
        {
            row.GetWidget<Label>("name").SetTextKey(fact.Name);
            row.GetWidget<Label>("num").SetText(fact.Value);
        });
        HeroSkills.Show(xSubObject("skills"), hero, hero.GetInt("lv"), skill => figure.PlayAnimation(skill.GetString("execute_action_id")));
    }
}
