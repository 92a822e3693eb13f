/*
 * Lists the map cells and marches handed to Show, one row each, and opens the tapped one in its
 * own window. OnShow joins both lists into pairs that remember which kind of record they hold.
 * Fill reads that flag to choose the name, the icon and what a tap does, and asks PictureOf for
 * the icon of a cell.
 */
namespace Crownmere;

/// <summary>Several armies or things share the place that was tapped: the player chooses which he means.</summary>
public sealed class UIArmySelect : XUI
{
    const string Unknown = "0";

    List<JsonTree> m_cells = [], m_marches = [];

    public UIArmySelect() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="cells">Records of the map's cells.</param>
    /// <param name="marches">Records of the map's marches.</param>
    public static void Show(List<JsonTree> cells, List<JsonTree> marches) =>
        UIMgr.instance.ShowUI("ArmySelectUI", new JsonTree { ["cells"] = cells, ["marches"] = marches });

    /// <summary>
    /// Sorting by a bool puts false first and keeps equals in their order, so camps move behind the
    /// other cells and nothing else changes place.
    /// </summary>
    public override void OnShow(XEvent e)
    {
        // Camps belong to those who march.
        m_cells = [.. e.ps.GetSubJsonTreeList("cells").OrderBy(static cell => cell.GetEnum<MAP_TP>("tp") == MAP_TP.HOLD)];
        m_marches = e.ps.GetSubJsonTreeList("marches");
        var list = xWidget<XList>("ArmyList");
        list.Fill([.. m_cells.Select(static cell => (Record: cell, IsMarch: false)),
            .. m_marches.Select(static march => (Record: march, IsMarch: true))],
            (row, one) => Fill(row, one.Record, one.IsMarch));
        // Three records ask for a height of 210.
        topFrame!.FitTo(xWidget<ScrollView>("ArmyList"), list.count * 70);
    }

    public override void OnClickScreen() => CloseUI();

    void Fill(GameObject row, JsonTree record, bool isMarch)
    {
        var isOwn = record.GetString("uid") == Lord.uidk;
        row.GetWidget<Label>("ArmyName").SetText(isMarch
            ? UIArmyMarchDetail.LordOf(record)
            : Markup.Escape(CellNames.Of(record, JsonTree.Empty)));
        // A march that isn't among the player's own gives GetHeroIcon an empty record instead of
        // null.
        row.GetWidget<Sprite>("icon").SetSpriteName(isMarch
            ? Heroes.GetHeroIcon(WorldMap.GetMyMarchData(record.GetString("id")) ?? JsonTree.Empty)
            : PictureOf(record), Unknown);
        // The lord is compared before the alliance, since the player's own record can pass both
        // tests and must get the first frame.
        row.GetWidget<Sprite>("iconBg").SetSpriteName(isOwn
            ? "kuang_lvdi"
            : MapRelations.IsOwn(record.GetString("gid")) ? "kuang_landi" : "kuang_hongdi");
        row.SetListener(_ =>
        {
            CloseUI();
            if (isMarch)
                UIArmyMarchDetail.Show(record);
            else
                UIWorldMap.OpenCell(record);
        });
    }

    static string PictureOf(JsonTree cell)
    {
        var (kind, id) = (cell.GetEnum<MAP_TP>("tp"), cell.GetString("info.id"));
        // An NPC whose "info.type" is 3 gets "BS3_stand_01". Where a wonder or monster has no
        // configuration, the icon falls back to Unknown.
        return kind switch
        {
            MAP_TP.CITY => $"{WorldController.GetCastleTileID(cell.GetInt("lv"))}{MapRelations.OfLord(cell, out _).Picture}",
            MAP_TP.NPC => $"BS{cell.GetInt("info.type")}_stand_01",
            MAP_TP.WONDER or MAP_TP.MAP_TP_EVENT_BUILDING => WorldController.GetWonderCfg(id)?.GetString("pic_icon") ?? Unknown,
            MAP_TP.MONSTER_NEW => WorldController.GetNewMonsterCfg(cell.GetString("info.npcId"))?.GetString("icon") ?? Unknown,
            _ => XMapItem.PictureOf(kind, kind == MAP_TP.RES ? cell.GetInt("info.id") : 0),
        };
    }
}
