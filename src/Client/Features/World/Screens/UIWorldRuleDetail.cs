/*
 * Shows a single explaining text in a window that grows with it. One Show passes a map cell, whose
 * text key UpdateTypeDesc works out, and the other passes a key directly; OnShow tells them apart
 * by whether "BlockData" is there.
 */
namespace Crownmere;

/// <summary>Explains something on the world map: a field, a lair, or whatever the caller brings a text for.</summary>
public sealed class UIWorldRuleDetail : XUI
{
    const string Unknown = "undefined";

    /// <summary>
    /// The window is the text's height plus Margin, kept between Least and Most: a text 50 high
    /// gives 190 and so 240, 300 gives 440, and 600 gives 740 and so 665.
    /// </summary>
    const int Margin = 140, Least = 240, Most = 665;

    public UIWorldRuleDetail() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="BlockData">The cell: "k", "x", "y" and "tp".</param>
    public static void Show(JsonTree BlockData) => UIMgr.instance.ShowUI("WorldRuleDetailUI", JsonTree.Create("BlockData", BlockData));

    /// <param name="str">A text key.</param>
    public static void Show(string str) => UIMgr.instance.ShowUI("WorldRuleDetailUI", JsonTree.Create("desc", str));

    public override void OnShow(XEvent e)
    {
        var (rule, cell) = (xLabel("RuleDesc"), e.ps.GetSubJsonTree("BlockData"));
        rule.SetText(Localization.Get(cell is null ? e.ps.GetString("desc") : UpdateTypeDesc(cell)));
        // Must follow SetText, since the height depends on the new text.
        topFrame!.FitTo(xWidget<Widget>("BG"), Math.Clamp(rule.Height + Margin, Least, Most));
    }

    public override void OnClickScreen() => CloseUI();

    static string UpdateTypeDesc(JsonTree cell)
    {
        // Without grid data the id is empty, and a resource cell then falls through to Unknown.
        var id = WorldMap.GetMapGridData(cell.GetInt("k"), cell.GetInt("x"), cell.GetInt("y"))?.GetString("info.id") ?? "";
        return cell.GetEnum<MAP_TP>("tp") switch
        {
            MAP_TP.RES when id != "" => "teleport_function_res_" + id,
            MAP_TP.BOSS => (LairType)ConfigManager.GetRow("tolvar_lair", id).GetInt("lair_type") switch
            {
                LairType.DarkLair => "dungeon_function_7",
                LairType.YingMo => "NightFall_tips4",
                LairType.RebelArmy => Localization.Get("activity_traitor_rule", ConfigManager.rules.GetInt("rebel_group_num")),
                _ => Unknown,
            },
            _ => Unknown,
        };
    }
}
