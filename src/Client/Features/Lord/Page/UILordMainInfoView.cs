/*
 * Shows a lord's numbers on two tabs, bonuses by group and statistics, from one tree handed over
 * at opening. Show fetches that tree through Lord.ViewLordInfo and passes it on with the name of
 * the tab; OnShow stores it and then picks the tab. OnTab shows one panel, hides the other and
 * fills the visible list anew. The bonus groups come from the table tolvar_buff_type, while their
 * values come from the lord's data.
 */
namespace Crownmere;

/// <summary>The player's lord in numbers: his bonuses by what they help, and his deeds.</summary>
public sealed class UILordMainInfoView : XUI
{
    const string Bonuses = "Attr", Deeds = "Info", ArmySize = "9";

    /// <summary>A bonus that nobody is told of.</summary>
    const string Hidden = "10_spd_build_res";

    /// <summary>Of the sizes of armies only these are listed.</summary>
    static readonly string[] s_sizes = ["10_hide_corps", "10_march_size", "10_temple_tips", "10_b38_capacity"];

    JsonTree m_lordData = JsonTree.Empty;

    public UILordMainInfoView() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="Tab">"Attr" for the bonuses, "Info" for the deeds.</param>
    public static void Show(string Tab) => Lord.ViewLordInfo(lord =>
        UIMgr.instance.ShowUI("LordMainInfoViewUI", JsonTree.Create("Tab", Tab, "lordData", lord)));

    public override void OnStart() => xWidget<UIToggleEx>("Toggle").SetListener(OnTab);

    public override void OnShow(XEvent e)
    {
        // Stored before the tab is set, because OnTab reads it.
        m_lordData = e.ps.GetTree("lordData");
        xWidget<UIToggleEx>("Toggle").SetTab(e.ps.GetString("Tab") == Deeds ? Deeds : Bonuses, true);
    }

    void OnTab()
    {
        var isDeeds = xWidget<UIToggleEx>("Toggle").currentTab?.gameObject.Name == Deeds;
        xSubObject("LordInfo").SetActive(isDeeds);
        xSubObject("PropertyInfo").SetActive(!isDeeds);
        if (isDeeds)
            LordFacts.FillStatistics(xWidget<XList>("LordInfoLine"), m_lordData.GetSubJsonTree("stat"), "1", "2", "3", "4", "5");
        else
            LordFacts.Fill(xWidget<XList>("PropertyInfoLine"), GetShowInfoList().Where(HasBonuses).Select(BonusesOf));
    }

    /// <summary>
    /// Filters the groups ahead of BonusesOf, which relies on the same subtree being there.
    /// </summary>
    bool HasBonuses(string type) => m_lordData.GetSubJsonTree("buff_info." + type) is { Count: > 0 };

    /// <summary>The groups in the order in which the table first names them; the sizes of armies come last.</summary>
    static List<string> GetShowInfoList()
    {
        var types = ConfigManager.GetTable("tolvar_buff_type").Values.OfType<JsonTree>()
            .Where(static kind => kind.GetBool("surface_open")).Select(static kind => kind.GetString("type_show")).Distinct().ToList();
        // The last group swaps places with the army sizes, so 1, 9, 3, 4 becomes 1, 4, 3, 9.
        // Without a group 9 the index is -1 and the list stays as it is.
        if (types.IndexOf(ArmySize) is >= 0 and var place)
            (types[place], types[^1]) = (types[^1], types[place]);
        return types;
    }

    (string, IEnumerable<(string, string)>) BonusesOf(string type)
    {
        var (all, own) = (m_lordData.GetSubJsonTree("buff_info." + type)!, m_lordData.GetSubJsonTree("lord_buff." + type));
        var title = Localization.Get("type_name_" + type) + (own is null ? "" : $"{Tints.Better}{Localization.Get("Maincity_146")}[-]");
        return (title, all.GetKeys().Where(key => key != Hidden && (type != ArmySize || s_sizes.Contains(key))).Select(key =>
        {
            // The lord's own part stands in brackets after the total; a missing or zero part adds
            // nothing.
            var part = (own?.GetFloat(key) ?? 0) is not 0 and var value ? $"{Tints.Better} ({Write(key, value)})[-]" : "";
            return (Localization.Get("buff_name_" + key), Write(key, all.GetFloat(key)) + part);
        }));
    }

    static string Write(string key, float value) => PropertyFormatMgr.FormatPropValue(key, value, false, true);
}
