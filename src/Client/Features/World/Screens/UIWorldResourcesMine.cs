/*
 * Shows one resource cell of the world map, with one layout for ordinary fields and another for
 * the alliance kinds. Show opens the screen with the cell, OnStart wires the buttons, and Fill
 * sets picture, name and layout. Both the layout and the name follow from Field, the kind read
 * from the cell's info.id. Fill leaves the finished name in curName, so Subject is empty until
 * Fill has run.
 */
namespace Crownmere;

/// <summary>A field on the world map, or the mine of an alliance: what is left of it, and who gathers there.</summary>
public sealed partial class UIWorldResourcesMine() : UIMapCell("Info", place: "pos", mark: "BookMark", share: "Notice")
{
    /// <summary>
    /// OnStart registers the collect button under this name and Fill announces it, so both must use
    /// the same text.
    /// </summary>
    const string GuideTarget = "btn_collecting";

    /// <summary>What each kind yields, and how it sounds.</summary>
    static readonly Dictionary<ResType, (string Icon, string Sound)> s_kinds = new()
    {
        [ResType.R] = ("R", "sound/click_B6"), [ResType.W] = ("W", "sound/click_B3"), [ResType.S] = ("S", "sound/click_B4"),
        [ResType.I] = ("I", "sound/click_B5"), [ResType.G] = ("G", "sound/harvest_B11"), [ResType.D] = ("D", ""),
        [ResType.GR] = ("R", ""), [ResType.GW] = ("W", ""), [ResType.GS] = ("S", ""), [ResType.GI] = ("I", ""), [ResType.GG] = ("G", ""),
        [ResType.GD] = ("D", ""), [ResType.MINE_SPAR] = ("icon_kuangjing", ""),
    };

    protected override MAP_TP Kind => MAP_TP.RES;

    /// <summary>
    /// A kind without an entry yields a default tuple with null strings, hence the fallback;
    /// resIconName does the same.
    /// </summary>
    protected override string Sound => s_kinds.GetValueOrDefault(Field).Sound ?? "";

    protected override string Subject => curName;

    JsonTree Detail => data.GetTree("mapResDetail");

    ResType Field => Cell?.GetEnum<ResType>("info.id") ?? 0;

    /// <summary>
    /// Compares the enum's numbers, so a kind placed between GR and GD in ResType would get the
    /// alliance layout too.
    /// </summary>
    bool IsAlliances => Field is >= ResType.GR and <= ResType.GD;

    string resIconName => s_kinds.GetValueOrDefault(Field).Icon ?? "";

    string curName = "";

    /// <param name="data">The field's cell: "k", "x" and "y".</param>
    public static void Show(JsonTree data) => Open("WorldResourcesMineUI", data);

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(_ => UIWorldRuleDetail.Show(data));
        xButton("PlayerViewBtn").SetListener(_ =>
        {
            // Taken before CloseUI, because Detail reads it from this screen's own data.
            var lord = Detail.GetString("uid");
            CloseUI();
            UIViewLordInfo.Show(lord);
        });
        xButton("ReturnBtn").SetListener(_ =>
        {
            WorldMap.ReqMarchBackCollet(k, x, y, data.GetString("marchId"));
            CloseUI();
            UIMgr.instance.ShowMessage("march_function_3");
        });
        xLabel("Villages").SetTip(static () => UITip.ShowTextTip(Localization.Get("field_villages_tip")));
        GuideActionManager.ForceAddClickRect(GuideTarget, xSubObject("CollectBtn"));
    }

    protected override void Fill()
    {
        var level = Cell!.GetInt("lv");
        var tile = MapMgr.instance.GetTileIdByBuildType((int)MAP_TP.RES, (int)Field, Cell.GetInt("lv"));
        xSubObject("ResInfo").GetWidget<Sprite>("ResIcon").SetSpriteNameAndAdjust(tile.ToString());
        // Spar takes its key from its config row, where a level below 1 reads the row of level 1
        // and a missing row gives an empty key. Other kinds use the enum's number, so number 3
        // gives "res_point_3".
        var key = Field == ResType.MINE_SPAR ? SparRow(level)?.GetString("name_key") ?? "" : $"res_point_{(int)Field}";
        var suffix = IsAlliances ? "" : " " + BuildingStars.Level(level);
        curName = Localization.Get(key) + suffix;
        ShowName(IsAlliances ? "label_name" : "ResLbl", key, suffix);
        xSubObject("ResLbl").SetActive(!IsAlliances);
        xSubObject("NormalResMine").SetActive(!IsAlliances);
        xSubObject("UnionResMine").SetActive(IsAlliances);
        if (IsAlliances)
            ShowMine();
        else
            ShowField();
        ShowButtons();
        GuideManager.Tell("RegisteredControl", GuideTarget);
        // The task's target is compared with the member's name, not its number, so "R" matches R
        // but not the alliance kind GR.
        if (TaskManager.instance.waitTask is { type: TASK_SUB_TYPE.Collection_Res } task && task.target == Field.ToString())
            ArrowManager.ShowArrowAtObj(xSubObject("CollectBtn"), ArrowDirection.BUTTOM);
    }

    /// <summary>The row of a mine of the mine war, which has a name and a speed at each level.</summary>
    static JsonTree? SparRow(int level) => ConfigManager.GetConfig("mine_war_resource", $"{(int)ResType.MINE_SPAR}.{Math.Max(1, level)}");

    /// <summary>Who is meant, and behind which banner.</summary>
    static string SetUnionName(string Un, string Gn, bool isUnionResCenter)
    {
        var holder = Un == "" ? Localization.Get("teleport_function_49")
            : $"{Tints.Better}{XPlayerName.WithTag(Gn, Un)}[-]";
        return $"{Localization.Get(isUnionResCenter ? "clan_function_1" : "teleport_function_53")}: {holder}";
    }
}
