/*
 * Shows the numbers of a battle report on a page of its own. OnShow takes the report from the
 * event and fills the comparison of both sides by kind of soldier, then a panel for each side with
 * its heroes and armies, then the traps. The attacker's half of the report lies under "1" and the
 * defender's under "2", while "side" tells which of them is the reader's. The parts lay out their
 * own grids first; the outer grid and the frame come last, because they depend on the heights
 * inside.
 */
namespace Crownmere;

/// <summary>The numbers of a battle: both sides kind by kind, then each army by itself.</summary>
public sealed class UIBattleDetail : MailReader
{
    JsonTree data = new();

    public static void Show(string mailId, int mailType, JsonTree data, string fuidk)
    {
        var arguments = Arguments(mailId, mailType, data);
        arguments["fuidk"] = fuidk;
        UIMgr.instance.ShowUI("BattleDetailUI", arguments);
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        data = e.ps.GetSubJsonTree("data")!;
        // With an empty fuidk the buttons that collect and remove the mail are shown; any other
        // value hides both. UIReadBattleEmail hands its own m_fuidk on through Show.
        var isOwn = e.ps.GetString("fuidk").Length == 0;
        xSubObject("CollectEmailBtn").SetActive(isOwn);
        xSubObject("RemoveEmailBtn").SetActive(isOwn);
        UpdateTotalSoldierCompare();
        UpdateDetail(1, "atk", "word_oSide");
        UpdateDetail(2, "def", "word_dSide");
        ShowTraps();
        xWidget<UIGridEx>("Info").ResetPositionAndAdjustParentSize();
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("Info").Height);
    }

    /// <summary>The report lies below this page; it doesn't fit any more once its mail is kept or gone.</summary>
    protected override void OnMoved() => UIMgr.instance.CloseUI("ReadBattleEmailUI");

    List<JsonTree> ArmiesOf(int index) => data.GetSubJsonTreeList($"{index}.soldier_info");

    void UpdateTotalSoldierCompare()
    {
        xLabel("label_atk").SetText(UIReadBattleEmail.SideName(data.GetSubJsonTree("1.lord") ?? new(), "word_oSide"));
        xLabel("label_def").SetText(UIReadBattleEmail.SideName(data.GetSubJsonTree("2.lord") ?? new(), "word_dSide"));
        xWidget<Sprite>("bg_1").SetSpriteName(Ground(1));
        xWidget<Sprite>("bg_2").SetSpriteName(Ground(2));
        // The kinds come from the armies of both sides together, so a kind that just one side
        // fielded still gets its row.
        var kinds = ArmiesOf(1).Concat(ArmiesOf(2)).SelectMany(static army => army.GetSubJsonTree("soldier")?.GetKeys() ?? [])
            .Distinct();
        // When several armies defend, the first one holds the sum of all.
        var attackers = ArmiesOf(1);
        // With entries of 500, 300 and 200 soldiers, only 300 and 200 are added up. Taking the
        // first one along would give 1000 in place of 500. A single army is its own sum and stays
        // in.
        var defenders = ArmiesOf(2) is [_, _, ..] several ? several[1..] : ArmiesOf(2);
        xWidget<XList>("totals").Fill(kinds, (row, id) =>
        {
            row.GetWidget<Sprite>("Icon").SetSpriteName("Rect" + id);
            row.GetWidget<Label>("name").SetText(Localization.Get("arms_name_" + id));
            row.GetWidget<Label>("label_total_soldier_1").SetText(Sum(attackers, id, "sum"));
            row.GetWidget<Label>("label_total_soldier_sunshi_1").SetText(Sum(attackers, id, "dead"));
            row.GetWidget<Label>("label_total_soldier_2").SetText(Sum(defenders, id, "sum"));
            row.GetWidget<Label>("label_total_soldier_sunshi_2").SetText(Sum(defenders, id, "dead"));
        });

        xWidget<UIGridEx>("ContainerTotlal").ResetPositionAndAdjustParentSize();

        static string Sum(List<JsonTree> armies, string id, string what) =>
            XUtil.ToFormatString(armies.Sum(army => army.GetInt64($"soldier.{id}.{what}")), 1);
    }

    /// <summary>
    /// The index picks the half of the report and has to match the panel: 1 goes with "atk", 2 with
    /// "def".
    /// </summary>
    void UpdateDetail(int index, string panel, string sideKey)
    {
        var at = xSubObject(panel);
        var armies = ArmiesOf(index);
        var lord = data.GetSubJsonTree($"{index}.lord") ?? new();
        var formation = lord.GetInt("soldier_formation");
        at.GetWidget<Label>("title").SetText(Localization.Get(sideKey) + (formation > 0
            ? $" - {ZemCityController.GetFormationName(formation)}" : ""));
        var heroes = data.GetSubJsonTree($"{index}.hero");
        UIReadBattleEmail.ShowHeroes(at.GetWidget<XList>("heroList"), heroes);
        at.GetElement("heroList").SetActive(heroes is { Count: > 0 });
        at.GetElement("tip").SetActive(heroes is not { Count: > 0 });
        // The tip stands in for missing heroes. Only a defender who reads about his own city is
        // told that it was unguarded; in the other cases the text is "march_unled".
        var isOwnCity = index == 2 && data.GetInt("side") == 2 && UIReadBattleEmail.IsCityUnled(data);
        at.GetWidget<Label>("tip").SetTextKey(isOwnCity ? "report_unguarded" : "march_unled");
        at.GetWidget<XList>("armies").Fill(armies, (element, army) =>
            ShowArmy(element, army, NameOf(army, lord), Ground(index)));
        // The list of armies is laid out before the grid that holds it, so that the grid measures
        // the list's final height.
        at.GetWidget<XList>("armies").Layout(false);
        at.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    /// <summary>The first army is its lord's, or that of what he attacked.</summary>
    static string NameOf(JsonTree army, JsonTree lord)
    {
        // Names are tried in order: the army's own name, its title, its lord's name, then the
        // lord's id. An id found in "tolvar_lair" is also the key of the lair's name, and a level
        // above 0 is added to it; other ids are taken for wonders. Names are escaped because they
        // show letter for letter, while a title is the key of a text.
        var (id, level) = (lord.GetString("id"), lord.GetInt("lv"));
        return army.GetString("name") is { Length: > 0 } name ? Markup.Escape(name)
            : army.GetString("title") is { Length: > 0 } title ? Localization.Get(title)
            : lord.GetString("name") is { Length: > 0 } leader ? Markup.Escape(leader)
            : id.Length == 0 ? Localization.Get("public_tile_name_5")
            : ConfigManager.GetConfig("tolvar_lair", id) is not null
            ? Localization.Get(id) + (level > 0 ? " " + BuildingStars.Level(level) : "")
            : MailText.Wonder(id);
    }

    static void ShowArmy(GameObject element, JsonTree army, string name, string ground)
    {
        element.GetWidget<Sprite>("head").SetSpriteName(ground);
        element.GetWidget<Label>("name").SetText(name);
        element.GetWidget<Label>("Victories")
            .SetText(string.Join("  ", new[] { Killed("killedEnermie", "kill"), Killed("killedTraps", "kill_trap") } // sic
            .Where(static text => text.Length > 0)));
        Fill(element.GetWidget<XList>("list"), army.GetSubJsonTree("soldier"));
        element.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();

        // A missing key reads as -1 and gives no text, so the line drops out. A count of 0 is
        // still shown.
        string Killed(string text, string key) => army.GetInt64(key, -1) is >= 0 and var count
            ? Localization.Get(text) + XUtil.ToFormatString(count, 1) : "";
    }

    /// <summary>
    /// Traps are read from the defender's half alone. Without any, the block is hidden and its list
    /// is filled with no rows.
    /// </summary>
    void ShowTraps()
    {
        var traps = data.GetSubJsonTree("2.trap");
        xSubObject("def_trap").SetActive(traps is { Count: > 0 });
        Fill(xWidget<XList>("def_trap/list"), traps);
        xWidget<UIGridEx>("def_trap").ResetPositionAndAdjustParentSize();
    }

    /// <summary>A row for each kind: how many there were, and what became of them.</summary>
    static void Fill(XList list, JsonTree? kinds) => list.Fill(kinds?.GetKeys() ?? [], (row, id) =>
    {
        // Whoever is neither dead nor hurt has survived: of 1000 with 150 dead and 250 hurt, 600
        // are left. The kinds can't be null here, since null gives no keys and so no rows.
        var (all, dead, hurt) = (kinds!.GetInt64(id + ".sum"), kinds.GetInt64(id + ".dead"), kinds.GetInt64(id + ".hurt"));
        row.GetWidget<Sprite>("Icon").SetSpriteName("Rect" + id);
        row.GetWidget<Label>("name").SetText(Localization.Get("arms_name_" + id));
        foreach (var (label, count) in new[] { ("sum", all), ("dead", dead), ("hurt", hurt), ("survive", all - dead - hurt) })
            row.GetWidget<Label>(label).SetText(XUtil.ToFormatString(count, 1));
    });

    /// <summary>
    /// If "side" is neither 1 nor 2, both sides get the enemy's ground.
    /// </summary>
    string Ground(int index) => index == data.GetInt("side") ? "side_own" : "side_enemy";
}
