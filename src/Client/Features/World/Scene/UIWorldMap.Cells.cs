namespace Crownmere;

/// <remarks>
/// What a tap on a cell opens. Whoever builds the screen of a kind of cell adds its line to <see cref="Open"/>: the items on the map lead
/// there too.
/// </remarks>
public sealed partial class UIWorldMap
{
    const string FeastMonster = "33", Mine = "35";

    /// <summary>What the player taps while he looks for a place to build on isn't meant to open anything.</summary>
    public static bool IsChoosingPlace => WorldController.isUnionBuildingWantBuild;

    /// <summary>Opens the screen of a cell, as if the player had tapped it.</summary>
    public static void OpenCell(JsonTree? record)
    {
        if (record is not null && UIMgr.instance.FindUI(Name)?.GetComponent<UIWorldMap>() is { } map && map.IsActive())
            map.DrawScrollViewClick(new(record.GetInt("x"), record.GetInt("y")));
    }

    public void DrawScrollViewClick(Vector2 pos)
    {
        var k = Player.GetInt("k");
        var x = (int)pos.X;
        var y = (int)pos.Y;
        if (m_mapScoller.BlockAt(x, y) is null || IsChoosingPlace)
            return;
        var record = WorldMap.GetMapGridData(k, x, y);
        if (record is null && MapMgr.instance.GetTileProperty(x, y, "type") == EnumKingdom.TITLE_BRIDGE)
        {
            // All of a bridge belongs to the check point that guards it.
            var gate = WorldMap.GetGridMapping(k, x, y);
            record = WorldMap.GetMapGridData(k, (int)gate.X, (int)gate.Y);
            if (record is not null)
                Open(record, JsonTree.Empty);
        }
        else if (record is null || record.GetEnum<MAP_TP>("tp") == MAP_TP.NULL)
        {
            UIMapBlockInfo.Show(k, x, y);
        }
        else
        {
            WorldMap.ReqGetMapGridDetail(k, x, y, this, record.GetInt("tp"), detail =>
            {
                if (!IsActive())
                    return;
                if (detail is null)
                    UIMapCell.TellGone();
                else
                    Open(record, detail);
            });
        }
        MarkCell(x, y);
    }

    /// <param name="record">The cell's record.</param>
    /// <param name="detail">What the server says about it now.</param>
    static void Open(JsonTree record, JsonTree detail)
    {
        var id = record.GetString("info.id");
        var status = detail.GetEnum<FlagState>("mapResDetail.status");
        Action? open = record.GetEnum<MAP_TP>("tp") switch
        {
            MAP_TP.CITY => () => UIPlayerCastle.Show(record),
            MAP_TP.HOLD => () => UIMapBlockStationedInfo.Show(record),
            MAP_TP.RES when record.GetEnum<ResType>("info.id") is < ResType.GR or ResType.MINE_SPAR =>
                () => UIWorldResourcesMine.Show(record),
            MAP_TP.RES when status is FlagState.FLAG_STATE_CAN_COLLECT or FlagState.FLAG_STATE_COLLECTING =>
                () => UIWorldResourcesMine.Show(record),
            MAP_TP.RES when status == FlagState.FLAG_STATE_BUILDING => () => UIUnionBuildingOperation.Show(record, detail),
            MAP_TP.NPC when id == FeastMonster => () => UIEasterMonster.Show(record),
            MAP_TP.NPC => () => UIWorldMonster.Show(record),
            MAP_TP.BOSS => () => UIWorldDungeon.Show(record),
            MAP_TP.WONDER when GlobalManager.is_empire_map => () => UIEmpireWonder.Show(record),
            MAP_TP.WONDER => () => UIWonderCastle.Show(record),
            MAP_TP.GUILD_BASE or MAP_TP.GUILD_FLAG or MAP_TP.GUIDE_RES => () => UIUnionBuildingOperation.Show(record, detail),
            MAP_TP.MONSTER_NEW when record.GetString("uid") is { Length: > 0 } uid && uid != Lord.uidk =>
                () => UIMgr.instance.ShowMessage("in_need_other"),
            MAP_TP.MONSTER_NEW => () => UIWorldNewMonster.Show(record),
            MAP_TP.MAP_TP_EVENT_BUILDING when record.GetString("info.type") == Mine =>
                record.GetInt("info.state") != 0 && Player.GetSubJsonTree("MineWarAction") is not null
                    ? () => UIMiningAreaSmeltery.Show(record)
                    : () => UIMiningAreaMineMessage.Show(record),
            MAP_TP.UNKNOWN => () => UIMapUnknown.Show(record),
            _ => null,
        };
        (open ?? (() => UIMapBlockInfo.Show(record.GetInt("k"), record.GetInt("x"), record.GetInt("y"))))();
    }
}
