/*
 * Fills the panel that lists a wonder's bonuses in three sections: for holding it, for land that
 * borders it, and for holding all of its kind. Show gathers the lines first, through Bonuses for
 * common wonders or Blessings for temples, then switches each section on or off by what was found.
 * Fill and Explain write the rows and the help button of a section. The grids are laid out last,
 * since their size depends on which sections and rows are left.
 */
namespace Crownmere;

/// <summary>
/// What a wonder gives to those who hold it: always, when their land reaches it, and when they hold all of its kind. Temples give
/// blessings.
/// </summary>
public sealed class XWonderEffects : XUIBehaviour
{
    /// <param name="id">The wonder.</param>
    /// <param name="type">Its kind.</param>
    /// <param name="record">What the server says of it.</param>
    public void Show(string id, WonderType type, JsonTree record)
    {
        // Both temple kinds take their lines from Blessings alone, so for them the border and
        // monopoly sections stay hidden.
        var isTemple = type is WonderType.Temple or WonderType.TypeAncientTemple;
        var (own, border) = isTemple ? ([], []) : (Bonuses(id, WonderRules.Always), Bonuses(id, WonderRules.WithLand));
        var blessings = isTemple ? Blessings(id, record) : [];
        // A wonder without a configuration row counts as 0, which hides the monopoly section
        // below.
        var monopoly = isTemple ? 0 : WorldController.GetWonderCfg(id)?.GetFloat("monopoly_effect") ?? 0;

        xSubObject("Occupy").SetActive(own.Count + blessings.Count > 0);
        xLabel("Title").SetTextKey("occupy_eff");
        Fill("EffectList", [.. own.Select(static line => (line.Name, line.Icon, line.Amount, false)), .. blessings]);
        // An empty text hides the help button, so outside the new map this section has none, nor
        // have kinds that the switch does not name.
        Explain("EffectDetail", !GlobalManager.IS_NEW_MAP ? "" : type switch
        {
            WonderType.Big => "notice_active_benefit_rule",
            WonderType.Small or WonderType.Mid => "occupy_eff_desc",
            >= WonderType.TypeAncientCamp and <= WonderType.TypeAncientCity => "get_hp_tips2",
            _ => "",
        });

        xSubObject("Connect").SetActive(border.Count > 0);
        xLabel("Title_connect").SetTextKey("border_eff");
        Fill("EffectList_connect", [.. border.Select(static line => (line.Name, line.Icon, line.Amount, false))]);
        Explain("EffectDetail_connect", "border_eff_desc");

        xSubObject("Container_alone").SetActive(monopoly > 0);
        // The monopoly bonus is listed even while it does not apply; unless "isAlone" is 1 the
        // title says that it is invalid.
        xLabel("Title_alone").SetText(Localization.Get("occupy_all_eff")
            + (record.GetInt("isAlone") == 1 ? "" : $" ({Localization.Get("buff_invalid")})"));
        Fill("EffectList_alone", [(Localization.Get("buff_benefit"), "", XUtil.ToPercent(monopoly), false)]);
        Explain("EffectDetail_alone", "occupy_eff_desc2");

        // A monopoly bonus alone does not bring up the panel, and a checkpoint hides it whatever
        // was found.
        gameObject.SetActive(type != WonderType.CheckPoint && own.Count + border.Count + blessings.Count > 0);
        // The inner grids come before the outer one, which places the sections by the sizes they
        // have just been given.
        foreach (var part in (ReadOnlySpan<string>)["Occupy", "Connect", "Container_alone"])
            xWidget<UIGridEx>(part).ResetPositionAndAdjustParentSize();
        GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    /// <summary>The bonuses of one kind; of two with the same name the later one counts.</summary>
    static List<EffectLine> Bonuses(string id, int kind) =>
        [.. (WorldController.GetWonderTitleCfg(id) ?? JsonTree.Empty).Values.OfType<JsonTree>()
            .Where(entry => entry.GetInt("buff_effect", WonderRules.Always) == kind).SelectMany(EffectLine.Of)
            .GroupBy(static line => line.Key).Select(static lines => lines.Last())];

    /// <summary>The blessings of now and those after the next contest, each below a heading.</summary>
    static List<(string Name, string Icon, string Amount, bool IsHeading)> Blessings(string id, JsonTree record)
    {
        // Outside the new map the blessings are fixed rows of a table; the record is not read and
        // there are no headings.
        if (!GlobalManager.IS_NEW_MAP)
            return [.. ConfigManager.GetRow("tolvar_kingdom_title", id).Values.OfType<JsonTree>().SelectMany(EffectLine.Of).Select(Line)];
        List<(string, string, string, bool)> lines = [];
        // The blessings of now lie under one key, those to come under the wonder's own id. A list
        // that is missing or empty leaves out its heading too.
        foreach (var (heading, ids) in new[] { ("effect_strengthen_now", "buff_ids"), ("effect_strengthen_next", "temple_list." + id) })
            if (record.GetIntList(ids) is { Count: > 0 } blessings)
                lines.AddRange([(Localization.Get(heading), "", "", true), .. EffectLine.OfBlessings(blessings).Select(Line)]);
        return lines;

        static (string, string, string, bool) Line(EffectLine line) => (line.Name, line.Icon, line.Amount, false);
    }

    void Fill(string list, List<(string Name, string Icon, string Amount, bool IsHeading)> lines) =>
        xWidget<XList>(list).Fill(lines, static (row, line) =>
        {
            row.GetElement("Icon").SetActive(line.Icon != "");
            row.GetWidget<Sprite>("Icon").SetSpriteName(line.Icon);
            row.GetWidget<Label>("Name").SetText(line.IsHeading ? $"[u]{line.Name}[/u]" : line.Name);
            // The plus sign is added here, so amounts come without one; headings have an empty
            // amount and get no sign.
            row.GetWidget<Label>("Num").SetText(line.Amount == "" ? "" : $"+{line.Amount}");
        });

    /// <summary>
    /// The listener looks up the text when the button is pressed, not when the panel is filled.
    /// </summary>
    void Explain(string button, string text)
    {
        xSubObject(button).SetActive(text != "");
        xButton(button).SetListener(_ => UIRule.Show(-1, Localization.Get(text), "word_ruleDescription"));
    }
}
