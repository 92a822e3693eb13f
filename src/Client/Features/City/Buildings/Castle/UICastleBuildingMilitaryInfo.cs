/*
 * Lists the figures of the army and of the city's defence in two groups. The table
 * tolvar_castle_info says which figures there are and how they are named; their values come from
 * the server. Refresh runs on opening and on changes to troops, buildings, buffs or the wall, and
 * its answer goes to ShowUI, which fills both groups through ShowGroup and Write.
 */
namespace Crownmere;

/// <summary>The figures of the army and of the city's defence.</summary>
public sealed class UICastleBuildingMilitaryInfo : XUI
{
    const int Army = 1, Defence = 2;

    public UICastleBuildingMilitaryInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string build_idu) =>
        UIMgr.instance.ShowUI("CastleBuildingMilitaryInfoUI", JsonTree.Create("build_idu", build_idu));

    public override void OnStart() => RefreshOn("soldier_list", "maincity.building_list", "update_buff", "wall_data");

    public override void OnShow(XEvent e)
    {
        xLabel("title").SetTextKey("build_name_" + City.GetBuildByIdu(e.ps.GetString("build_idu"))?.GetString("build_id"));
        Refresh();
    }

    protected override void Refresh() => ZemBridge.Quietly(() => City.MainCityBattleView(WhileOpen(ShowUI)));

    void ShowUI(JsonTree figures)
    {
        // A fire on the wall takes its toll every second.
        if (WallState.Now is { IsBurning: true } wall)
        {
            // Puts the wall's present durability over the server's figure and comes back in a
            // second with the same tree, so no new request is needed. The chain ends by itself
            // once the wall no longer burns.
            figures["wall_hp"] = wall.Durability;
            TimerMgr.instance.SetDelayTimer(this, uiName + " burns", 1, () => ShowUI(figures));
        }
        ShowGroup("1", Army, figures);
        ShowGroup("2", Defence, figures);
    }

    void ShowGroup(string name, int type, JsonTree figures)
    {
        // One row of the table can hold several figures under "info"; each becomes a line of its
        // own, with the picture of its row.
        var rows = ConfigManager.GetTable("tolvar_castle_info").Values.OfType<JsonTree>()
            .Where(row => row.GetInt("type") == type)
            .SelectMany(static row =>
                row.GetSubJsonTree("info")!.Values.OfType<JsonTree>().Select(info => (Icon: row.GetString("pic_key"), Info: info)));
        xSubObject(name).GetWidget<XList>("list").Fill(rows, (element, row) =>
        {
            element.GetWidget<Sprite>("icon").SetSpriteName("Mini" + row.Icon);
            element.GetWidget<Label>("name").SetTextKey(row.Info.GetString("key"));
            element.GetWidget<Label>("value").SetText(Write(row.Info.GetString("value_key"), figures));
        });
    }

    static string Write(string key, JsonTree figures)
    {
        if (key == "spd_train")
            return XUtil.ToPercent(figures.GetFloat(key));
        // A key may name several figures: "a,b" is written as two numbers with a slash between
        // them. Each is rounded first, and halves go to the even number, so 2.5 becomes 2. The
        // colour for bad values goes by the first number only.
        var text = string.Join('/', key.Split(',').Select(part => XUtil.ToFormatString((long)MathF.Round(figures.GetFloat(part)), 1)));
        return text.StartsWith('-') ? $"{Tints.Worse}{text}[-]" : text;
    }
}
