/*
 * Leads the player from choosing this cell to the request that moves his city there. Move first
 * turns him away if the ancient realm's rules forbid the cell, then lets Buffs.CheckTip and a
 * possible shield warning come before ChooseItem. That picks the item by place and bag, and
 * Confirm asks once more before WorldMap.ReqTransfer, which checks that the item or its price can
 * be paid.
 */
namespace Crownmere;

/// <remarks>Moving the player's city here, and which item pays for it.</remarks>
public sealed partial class UIMapBlockInfo
{
    const string Novice = "TRANSFER_NOVICE", Territory = "TRANSFER_TERRITORY", Designated = "TRANSFER_DESIGNATED", Temple = "TRANSFER_TEMPLE";

    /// <summary>The temple isles of the ancient realm let in castles of some levels only.</summary>
    static readonly Dictionary<int, (string Rule, string Refusal)> s_isles = new()
    {
        [46] = ("ancient_temple_max", "msg_transmit_03"), [47] = ("ancient_temple_mid", "msg_transmit_02"),
        [48] = ("ancient_temple_min", "msg_transmit_01"), [49] = ("ancient_temple_top", "msg_transmit_04"),
    };

    void Move()
    {
        // The realm's rules are checked only while the player's own castle stands there.
        if (GlobalManager.SELF_IN_ANCIENT && RefusalInRealm() is { } refusal)
        {
            UIMgr.instance.ShowMessage(refusal);
            return;
        }
        StartRoutine(Buffs.CheckTip(_ =>
        {
            // Nothing protects a city on the land of a wonder.
            if (m_type == EnumKingdom.TITLE_WONDER_PROVINCE && Buffs.GetTimeBuffValue(BuffKeys.SHIELD) > 0)
                UIMgr.instance.ShowOKCancelMessageBox("Maincity_232", ChooseItem);
            else
                ChooseItem();
        }));
    }

    /// <summary>
    /// Null means that the move is allowed; otherwise it is the key of the message to show.
    /// </summary>
    string? RefusalInRealm()
    {
        var map = MapMgr.instance;
        if (map.InMiracleIslandsArea(x, y))
        {
            // Both limits are inclusive: with min 10 and max 20, levels 9 and 21 are refused, 10
            // and 20 let in. Without a rule in the configuration no level is refused.
            var (rule, refusal) = s_isles.GetValueOrDefault(map.GetIslandId(x, y));
            return ConfigManager.rules.GetSubJsonTree(rule ?? "") is { } levels
                && (City.castleLevel < levels.GetInt("min") || City.castleLevel > levels.GetInt("max")) ? refusal : null;
        }
        var land = WorldMap.GetGirdTerritoryInfo(k, x, y);
        var claim = land?.info.GetValueOrDefault(land.flagId);
        // Reads as own land, or else land whose claim has a colour and belongs to the player's
        // "ancientView.kid"; unclaimed land is refused.
        var isWelcome = land is not null
            && (MapRelations.IsOwn(land.gid) || !string.IsNullOrEmpty(claim?.colorId) && claim?.gKid == Player.GetInt("ancientView.kid"));
        return isWelcome ? null : "only_immigrate_ancient";
    }

    /// <summary>
    /// The order of the cases matters, as the first match wins: isles come before the march check,
    /// and a novice item before the others. On alliance land within the area, Territory is taken if
    /// the bag has one or has no Designated: 0 and 2 gives Designated, 0 and 0 gives Territory, to
    /// be paid by its price.
    /// </summary>
    void ChooseItem()
    {
        var (map, player) = (MapMgr.instance, GlobalManager.main_actor.GetZemPropController());
        if (map.InMiracleIslandsArea(x, y))
            Confirm(Bag.GetItemCount(Temple) >= 1 ? Temple : Designated);
        else if (map.InMiracleIslandsArea(player.x, player.y))
            Confirm(Designated);
        else if (!WorldMap.CheckCanMarch(x, y))
            CloseUI();
        else if (Bag.GetItemCount(Novice) >= 1)
            Confirm(Novice);
        else if (WorldMap.CheckGirdIsUnion(k, x, y) && Player.GetInt("groupBuildView.inArea") == 1
            && (Bag.GetItemCount(Territory) >= 1 || Bag.GetItemCount(Designated) < 1))
            Confirm(Territory);
        else
            Confirm(Designated);
    }

    void Confirm(string itemId)
    {
        // Taken before the screen closes, because the answers come later and must still refer to
        // the cell chosen now.
        var (toX, toY, isProvince) = (x, y, m_type == EnumKingdom.TITLE_WONDER_PROVINCE);
        CloseUI();
        UIResetLordGenius.Show(itemId, "", () =>
        {
            // Peace is checked only after the earlier dialog, so a province refuses a city
            // according to its state at that moment.
            if (isProvince && Buffs.IsPeaceState())
                UIMgr.instance.ShowMessage("msg_peace_forest");
            else
                UIMgr.instance.ShowOKCancelMessageBox("Maincity_15", () => WorldMap.ReqTransfer(toX, toY, itemId));
        }, 1);
    }
}
