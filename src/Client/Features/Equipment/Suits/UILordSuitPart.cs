/*
 * Shows one suit, where its parts and then the suit itself are raised by stars. OnShow keeps the
 * suit's id and name key, and Refresh draws everything from Player and the config tables, with
 * ShowPart for each part and UpdataProperty for the effects. The buttons only send requests
 * through SuitController. Its answer changes the stored suits, and the window redraws because it
 * listens to them.
 */
namespace Crownmere;

/// <summary>One suit: its parts with their stars and prices, the suit's own stars, and all that it does.</summary>
public sealed class UILordSuitPart : XUI
{
    string suit_id = "", suit_name = "";

    public UILordSuitPart() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Read from Player at each use, so that a redraw after an upgrade needs no copy to be renewed.
    /// </summary>
    int Star => SuitController.SuitStar(suit_id);

    List<string> Parts => SuitController.PartsOf(suit_id);

    /// <param name="suit_name">The key of its name.</param>
    public static void Show(string suit_id, string suit_name) =>
        UIMgr.instance.ShowUI("LordSuitPartUI", JsonTree.Create("suit_id", suit_id, "suit_name", suit_name));

    /// <summary>The name of a suit with its stars.</summary>
    public static string Titled(string suit, string name) =>
        $"{Localization.Get(name)} {SuitController.GetSubName(SuitController.SuitStar(suit))}".Trim();

    public override void OnStart()
    {
        xButton("UpgradeBtn").SetListener(_ => Upgrade());
        RefreshOn("pokedex", "bagView.item_list");
        Guide.SetEventListener("lord.suitUpgrade", this, RefreshSoon);
    }

    public override void OnShow(XEvent e)
    {
        (suit_id, suit_name) = (e.ps.GetString("suit_id"), e.ps.GetString("suit_name"));
        Refresh();
    }

    protected override void Refresh()
    {
        var done = Parts.Count(IsAhead);
        xLabel("title").SetText(Titled(suit_id, suit_name));
        xLabel("SuitUpgradeTip").SetText($"{Localization.Get("suit_parts")} ({done}/{Parts.Count})");
        ShowStars(xSubObject("suitStar"), Star);
        // Both conditions are needed: at the most stars IsAhead is true for each part, so the
        // count alone would still offer an upgrade.
        xSubObject("UpgradeBtn").SetPossible(Star < GearRules.MostStars && done == Parts.Count);
        xSubObject("UpgradeBtn").SetGuidePoint(Guide.IsNeedHandle("lord.suitUpgrade." + suit_id));
        xWidget<XList>("parts").Fill(SuitController.GetConfigCurrentSuitPartCfg(suit_id).ValuesList<JsonTree>(), ShowPart!);
        UpdataProperty();
    }

    static void ShowStars(GameObject row, int stars)
    {
        for (var i = 1; i <= GearRules.MostStars; i++)
            row.GetWidget<Sprite>($"star{i}").SetSpriteName(i <= stars ? "star_on" : "image_xingxingdi");
    }

    /// <summary>What a row of a table does, group by group.</summary>
    static IEnumerable<(string Name, float Value)> EffectsOf(JsonTree? row)
    {
        var effects = Effects.Sum(row);
        return effects.Keys.Select(key => (
            Localization.Get(ConfigManager.GetRow("tolvar_buff_type", key).GetString("name_key")), effects.GetFloat(key)));
    }

    /// <summary>
    /// Null if the part has no entry in the table, which EffectsOf accepts.
    /// </summary>
    static JsonTree? PartRow(string part, int star) =>
        ConfigManager.GetConfig("lord_suit_part_advance", part)?.GetSubJsonTree($"{star}");

    bool IsAhead(string part) => SuitController.IsAhead(suit_id, part);

    void ShowPart(GameObject row, JsonTree part)
    {
        var id = part.GetString("icon");
        var (star, isDone) = (SuitController.PartStar(suit_id, id), IsAhead(id));
        row.GetWidget<Sprite>("Icon").SetSpriteName(id);
        row.GetWidget<Label>("EquipName").SetText(Localization.Get(part.GetString("part_name")));
        row.GetElement("DownInfo").SetActive(!isDone);
        row.GetElement("ActivationTip").SetActive(isDone);
        ShowStars(row, star);
        // What the next star of the suit's rank adds.
        var rank = Math.Min(Star, GearRules.MostStars - 1);
        // The names serve as keys here, so two effects of one row must not share a name.
        var now = EffectsOf(PartRow(id, rank)).ToDictionary();
        // Rows hold full values, so the gain is the difference: 5% now and 8% at the next star
        // show as +3%. An effect that is new at the next star counts from 0. With the suit at its
        // most stars, rank stays one below, so the last gain remains visible.
        var gains = string.Join("  ", EffectsOf(PartRow(id, rank + 1)).Select(effect =>
            $"{effect.Name} +{XUtil.ToPercent(effect.Value - now.GetValueOrDefault(effect.Name))}"));
        // A part level with the rank shows its gain plainly; one that has already moved past it
        // shows the gain in colour.
        row.GetWidget<Label>("layout").SetText(star == rank ? gains : $"{Tints.Better}{gains}[-]");
        // A part that is ahead has no price to pay for now, so the rest is skipped.
        if (isDone)
            return;
        var need = SuitController.NeedOf(suit_id, id);
        var canPay = SuitController.CanPay(need);
        row.GetWidget<XList>("ItemList").Fill(need.Keys, (cell, item) =>
        {
            var box = cell.GetComponent<XZemViewBox>()!;
            box.showCount = true;
            box.SetSuitPart(item, need.GetInt(item), Bag.GetItemCount(item));
        });
        row.GetElement("ActivationBtn").SetPossible(canPay);
        // No callback is needed: the stored answer triggers the refresh.
        row.GetElement("ActivationBtn").SetListener(_ =>
        {
            if (canPay)
                Suits.UpgradeSuitPartStar(id, null);
            else
                UIMgr.instance.ShowMessage("suit_short");
        });
        // The way to the shop opens only for the last star, and only if the price can't be paid.
        // Any other case passes null.
        row.GetElement("StoreBtn").LeadTo(canPay || Star < GearRules.MostStars - 1 ? null
            : static () => UIStoredValueNew.Show("atlas", "boss_tips11"));
        row.GetWidget<UIGridEx>("Buttons").Reposition();
    }

    void Upgrade()
    {
        // This must be asked first, because at the most stars the parts all count as ahead and the
        // request would go out.
        if (Star >= GearRules.MostStars)
            UIMgr.instance.ShowMessage("suit_best");
        else if (!Parts.TrueForAll(IsAhead))
            UIMgr.instance.ShowMessage("suit_parts_missing");
        else
            Suits.UpgradeSuitStar(suit_id, null);
    }

    /// <summary>What the parts do, what the suit does, and what its next star would do.</summary>
    void UpdataProperty()
    {
        var stars = ConfigManager.GetConfig("lord_suit_star", suit_id);
        // Effects of the parts are listed one after another and not added up, so two parts with
        // the same effect give two lines. If the next star has no row, its block is empty and is
        // dropped together with its heading.
        List<(string Heading, List<(string Name, float Value)> Effects)> blocks =
        [
            ("Equipment_Atlas_tips_3",
                [.. Parts.SelectMany(part => EffectsOf(PartRow(part, SuitController.PartStar(suit_id, part))))]),
            ("suit_function_3", [.. EffectsOf(stars?.GetSubJsonTree($"{Star}"))]),
            ("suit_function_2", [.. EffectsOf(stars?.GetSubJsonTree($"{Star + 1}"))]),
        ];
        // A line without a value is a heading.
        var lines = blocks.Where(static block => block.Effects.Count > 0).SelectMany(static block => block.Effects
            .Select(static effect => (Left: effect.Name, Right: "+" + XUtil.ToPercent(effect.Value)))
            .Prepend((Left: Localization.Get(block.Heading), Right: "")));
        xWidget<XList>("InfoPanel").Fill(lines, static (row, line) =>
        {
            // An effect can't be taken for a heading, as its right side starts with a plus sign.
            // All labels are written in both cases, so a row that is filled again keeps nothing of
            // its earlier line.
            var isHeading = line.Right == "";
            row.GetElement("ground").SetActive(!isHeading);
            row.GetWidget<Label>("heading").SetText(isHeading ? line.Left : "");
            row.GetWidget<Label>("lbl_left").SetText(isHeading ? "" : line.Left);
            row.GetWidget<Label>("lbl_right").SetText(line.Right);
        });
    }
}
