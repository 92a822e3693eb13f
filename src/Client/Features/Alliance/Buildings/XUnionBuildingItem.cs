namespace Crownmere;

/// <summary>All buildings of one kind: how many the alliance has, what they are good for, and each of them.</summary>
public sealed class XUnionBuildingItem : XUIBehaviour
{
    public void Show(MAP_TP kind, List<JsonTree> entries)
    {
        xLabel("label_title").SetText(Title(kind, entries.Count));
        xSubObject("btn_des").SetListener(_ => SiteView.Explain(kind));
        // An alliance begins with one base; the others would only confuse it.
        var isNew = kind == MAP_TP.GUILD_BASE && !GlobalManager.SELF_IN_ANCIENT && !entries.Exists(static entry =>
            entry.GetInt("builded") == 1);
        xSubObject("AllianceFortressDes").SetActive(isNew || entries.Count == 0);
        xLabel("AllianceFortressDes").SetTextKey(isNew ? "union_no_base" : "union_no_ore");
        var shown = isNew ? entries.FindAll(static entry => entry.GetString("cfg_data.id") == AllianceRules.Base) : entries;
        xWidget<XList>("list").Fill(shown, (cell, entry) => cell.GetComponent<XUnionBuildingCell>()!.Show(kind, entry));
        xSubObject("list").SetActive(shown.Count > 0);
        gameObject.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    static string Title(MAP_TP kind, int count) => kind switch
    {
        MAP_TP.GUILD_BASE => Counted("word_forteresse_clan", kind),
        MAP_TP.RES => Counted("word_resource_centre", kind),
        MAP_TP.GUILD_FLAG => Localization.Get(GlobalManager.SELF_IN_ANCIENT ? "flag_expedition" : "word_flag_clan")
            + $" ({Alliance.GetFlagNums()}/{ZemUnionController.GetCanBuildUnionFlagMaxNums()})",
        _ => Localization.Get("word_clan_mine") + (count > 0 ? $" ({count})" : ""),
    };

    static string Counted(string text, MAP_TP kind)
    {
        var count = Alliance.GetUnionBuildingByType((int)kind).Count;
        // Two alliances that have become one may have more than one could build.
        return $"{Localization.Get(text)} ({count}/{Math.Max(count, ZemUnionController.GetUnionBuildingNumsByType((int)kind))})";
    }
}
