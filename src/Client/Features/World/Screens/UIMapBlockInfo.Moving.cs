/*
 * Moves the player's city to the cell shown: to an alliance battle, into or within the empire map,
 * to another kingdom, or across his own map. ShowMove sets the button and may ask for the
 * kingdom's rules; UpdateImmigrantUI stores them in m_immigrantData, and WhyNotNow judges by them
 * there and again at the tap. Move picks the way in the same order as ShowMove picks the label, so
 * the two must change together. Home moves pass through MoveAtHome, ChooseItem and Confirm, which
 * sends the request once the player agrees.
 */
namespace Crownmere;

/// <remarks>Moving the player's city here, also from another kingdom or map, and which item pays for it.</remarks>
public sealed partial class UIMapBlockInfo
{
    const string Designated = "TRANSFER_DESIGNATED", Temple = "TRANSFER_TEMPLE";

    const string Fever = "WarCraze_tips1";

    /// <summary>How many lords have moved into this kingdom, and when it takes in others; null for the player's own.</summary>
    JsonTree? m_immigrantData;

    /// <summary>The temple isles of the ancient realm let in castles of some levels only.</summary>
    static readonly Dictionary<int, (string Rule, string Refusal)> s_isles = new()
    {
        [46] = ("ancient_temple_max", "msg_transmit_03"), [47] = ("ancient_temple_mid", "msg_transmit_02"),
        [48] = ("ancient_temple_min", "msg_transmit_01"), [49] = ("ancient_temple_top", "msg_transmit_04"),
    };

    static int MostNewcomers => ConfigManager.rules.GetInt("immigrant_kingdom_max");

    void ShowMove()
    {
        // Forgets the rules of the kingdom shown before, so that WhyNotNow doesn't judge this one
        // by them; while null, the test of newcomers passes.
        m_immigrantData = null;
        // Nobody moves to the mines or the realm from afar.
        xSubObject("TransferBtn").SetActive(IsLand && !(IsAbroad && (GlobalManager.is_mine_war_map || GlobalManager.IS_ANCIENT)));
        if (UIWorldMap.isViewUnionBattleOtherCountry)
        {
            xButton("TransferBtn").SetText($"{Localization.Get("teleport_function_24")} ({Localization.Get("word_freeofcharge")})");
            xSubObject("TransferBtn").SetPossible(true);
            xSubObject("TransferTip").SetActive(false);
            return;
        }
        xButton("TransferBtn").SetTextKey(GlobalManager.is_empire_map ? "item_name_" + ItemIds.ToBattlefield
            : IsAbroad ? "teleport_function_24" : "teleport_function_2");
        xSubObject("TransferBtn").SetPossible(!GlobalManager.is_empire_map || WorldMap.IsOpenEmpire());
        xSubObject("TransferTip").SetActive(false);
        if (IsAbroad && IsLand && !GlobalManager.is_empire_map)
            WorldController.MoveCityRuleRefresh(k, WhileOpen(UpdateImmigrantUI));
    }

    /// <summary>A kingdom takes in so many lords at a time. Where nobody may move at all just now, the player reads why.</summary>
    void UpdateImmigrantUI(JsonTree rules)
    {
        // The window may show another kingdom by the time the answer comes.
        if (rules.GetInt("kid") != k)
            return;
        m_immigrantData = rules;
        var left = MostNewcomers - rules.GetInt("move_num");
        var seconds = rules.GetInt("last_time");
        var clock = xWidget<XCountdown>("TransferTip");
        var refusal = WhyNotNow();
        // A full kingdom keeps its count and clock; any other refusal takes the text's place. With
        // a limit of 20, 18 moves leave 2, or show the refusal alone during a season; 20 moves
        // leave 0 in the colour of Tints.Worse, with the button disabled.
        var text = left > 0 && refusal is not null ? Localization.Get(refusal)
            : Localization.Get("teleport_function_81", left > 0 ? $"{left}" : $"{Tints.Worse}{left}[-]", MostNewcomers);
        xSubObject("TransferBtn").SetPossible(refusal is null);
        xSubObject("TransferTip").SetActive(true);
        // Stopped first, or a clock left from an earlier answer could write over the new text.
        clock.StopCountDown();
        xLabel("TransferTip").SetText(text);
        if (seconds < 1 || left > 0 && refusal is not null)
            return;
        clock.before_string = text + " ";
        // When the time is up the rules are asked for again, and the answer comes back through
        // this method.
        clock.StartCountdown(seconds, () => WorldController.MoveCityRuleRefresh(k, WhileOpen(UpdateImmigrantUI)));
    }

    void Move()
    {
        if (UIWorldMap.isViewUnionBattleOtherCountry)
            MoveToBattle();
        else if (GlobalManager.is_empire_map)
            MoveInEmpire();
        else if (IsAbroad)
            Immigrate();
        else
            MoveAtHome();
    }

    /// <summary>For the raid on another alliance, at no cost.</summary>
    void MoveToBattle()
    {
        if (!WorldMap.CheckIsHome())
            return;
        // The map goes where the reply says, not to x and y; the static callback needs nothing of
        // the window, which closes without waiting for it.
        Alliance.MoveToOtherCountry(k, x, y, "", static reply => UIWorldMap.ShowAndMove(reply.GetInt("union_battle_cur_pos.x"),
            reply.GetInt("union_battle_cur_pos.y"), k: reply.GetInt("union_battle_cur_pos.k")));
        CloseUI();
    }

    void MoveInEmpire()
    {
        if (!WorldMap.IsOpenEmpire())
        {
            UIMgr.instance.ShowMessage("holycity_44");
            return;
        }
        // Copied before the window closes, as the callbacks run later. A lord already on the
        // empire map moves within it after a question; entering from outside needs CheckIsHome to
        // pass and no war fever.
        var (toK, toX, toY, isThere) = (k, x, y, GlobalManager.is_lord_in_empire_map);
        if (!isThere && !WorldMap.CheckIsHome())
            return;
        if (!isThere && Buffs.IsWarFeverState())
        {
            UIMgr.instance.ShowMessage(Fever, true);
            return;
        }
        CloseUI();
        UIResetLordGenius.Show(ItemIds.ToBattlefield, "", () =>
        {
            if (isThere)
                UIMgr.instance.ShowOKCancelMessageBox("Maincity_15", () => WorldMap.ReqTransfer(toX, toY, ItemIds.ToBattlefield));
            else
                WorldMap.ReqEmpireTransfer(toK, toX, toY, null);
        }, 1);
    }

    void Immigrate()
    {
        if (WhyNotNow() is { } refusal)
        {
            UIMgr.instance.ShowMessage(refusal);
            return;
        }
        var kingdom = ServerListController.GetServerInfo(k);
        var place = Place;
        // Counted before the dialog and kept, so gaining or using the item meanwhile changes
        // nothing. War fever is tested after the consent instead.
        var hasNovice = Bag.GetItemCount(MoveRules.Novice) >= 1;
        CloseUI();
        UIMgr.instance.ShowOKCancelMessageBox("notice_immigration_1", () =>
        {
            // The novice item opens even a kingdom whose proEndTime lies ahead. With no server
            // info the comparison is false, so nothing is held back here, and without a novice
            // item the choice falls to ForOthers.
            if (!hasNovice && kingdom?.GetInt("proEndTime") >= Now)
                UIMgr.instance.ShowMessage("Maincity_316", true);
            else if (Buffs.IsWarFeverState())
                UIMgr.instance.ShowMessage(Fever, true);
            else
            {
                place["itemId"] = hasNovice ? MoveRules.Novice
                    : kingdom?.GetInt("kid_type") == MoveRules.EmpireKind ? MoveRules.ForEmpire : MoveRules.ForOthers;
                UIImmigration.Show(place);
            }
        });
    }

    /// <summary>While kingdoms or alliances fight, or soon go to the ancient realm, their lords stay and no others come.</summary>
    string? WhyNotNow()
    {
        var isSeason = WorldMap.GetAncientStartTime() <= Now && Now <= WorldMap.GetAncientEndTime();
        // The first match names the reason, so order matters when several hold. Both the player's
        // kingdom and the target's are tested for a cross war. Null means that he may go.
        return m_immigrantData?.GetInt("move_num") >= MostNewcomers ? "teleport_function_82"
            : isSeason ? "msg_immigrant_ban2"
            : Servers.IsAncientNoticeTime(k) == 2 || Servers.IsAncientWarServer(k) == ServerListController.RealmIsNear ? "ancient_barred"
            : CrossWar.IsJoinCrossWar() || Servers.CheckIsCrossWarTime(Lord.k) ? "msg_crossbattle_8"
            : Servers.CheckIsCrossWarTime(k) ? "crossbattle_tips3"
            : Alliance.IsUnionBattleLeagueOpenOrSettlement() ? "wold_Ban_immigration"
            : MoveRules.IsClosed(Tables, ServerListController.GetServerInfo(k), Servers.UserAccountMaxSVIP(),
                Now - Campaign.GetPlayerResigterTime()) ? MoveRules.Closed : null;
    }

    void MoveAtHome()
    {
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

    string? RefusalInRealm()
    {
        var map = MapMgr.instance;
        if (map.InMiracleIslandsArea(x, y))
        {
            // An isle missing from s_isles yields a null refusal and so lets everyone in.
            // Elsewhere the bounds are inclusive: with min 10 and max 20, castles of 10 and 20
            // pass, 9 and 21 don't.
            var (rule, refusal) = s_isles.GetValueOrDefault(map.GetIslandId(x, y));
            return ConfigManager.rules.GetSubJsonTree(rule ?? "") is { } levels
                && (City.castleLevel < levels.GetInt("min") || City.castleLevel > levels.GetInt("max")) ? refusal : null;
        }
        var land = WorldMap.GetGirdTerritoryInfo(k, x, y);
        var claim = land?.info.GetValueOrDefault(land.flagId);
        // Land must belong to the player's alliance, or carry a claim with a colour whose gKid is
        // his ancientView.kid. Where there is no territory info he is refused.
        var isWelcome = land is not null
            && (MapRelations.IsOwn(land.gid) || !string.IsNullOrEmpty(claim?.colorId) && claim?.gKid == Player.GetInt("ancientView.kid"));
        return isWelcome ? null : "only_immigrate_ancient";
    }

    void ChooseItem()
    {
        var (map, player) = (MapMgr.instance, GlobalManager.main_actor.GetZemPropController());
        // Nobody spends anything while his hallow pays. In the mines it doesn't.
        var isFree = Bag.FreeItem?.Item == Designated && !GlobalManager.is_mine_war_map;
        // The order is the rule: isles at either end take no novice or territory item, and a free
        // move comes before those that would spend one. In alliance territory inside the area,
        // with no ToTerritory but 3 Designated, Designated is chosen; with neither, ToTerritory.
        if (map.InMiracleIslandsArea(x, y))
            Confirm(!isFree && Bag.GetItemCount(Temple) >= 1 ? Temple : Designated);
        else if (map.InMiracleIslandsArea(player.x, player.y))
            Confirm(Designated);
        else if (!WorldMap.CheckCanMarch(x, y))
            CloseUI();
        else if (isFree)
            Confirm(Designated);
        else if (Bag.GetItemCount(MoveRules.Novice) >= 1)
            Confirm(MoveRules.Novice);
        else if (WorldMap.CheckGirdIsUnion(k, x, y) && Player.GetInt("groupBuildView.inArea") == 1
            && (Bag.GetItemCount(ItemIds.ToTerritory) >= 1 || Bag.GetItemCount(Designated) < 1))
            Confirm(ItemIds.ToTerritory);
        else
            Confirm(Designated);
    }

    void Confirm(string itemId)
    {
        // Copied because the request goes out two dialogs later, when the window may show another
        // cell.
        var toX = x;
        var toY = y;
        var isProvince = m_type == EnumKingdom.TITLE_WONDER_PROVINCE;
        var isInMines = GlobalManager.is_mine_war_map;
        if (isInMines && ActivityController.CheckMineWarOnPrepareTime())
        {
            UIMgr.instance.ShowMessage("wold_diggings_caozuo1");
            return;
        }
        CloseUI();
        // MineCost is taken for the price and again in the callback, since it can change between.
        // With 2 moves made and the free one not yet due it looks up cooling_cost.3; a missing
        // entry gives -1, which refuses the move.
        UIResetLordGenius.Show(itemId, isInMines ? UIResetLordGenius.MineMove : "", () =>
        {
            if (isProvince && Buffs.IsPeaceState())
                UIMgr.instance.ShowMessage("msg_peace_forest");
            else if (isInMines && MineCost() < 0)
                UIMgr.instance.ShowMessage("wold_diggings_CD");
            else
                UIMgr.instance.ShowOKCancelMessageBox("Maincity_15", () =>
                {
                    if (isInMines)
                        WorldMap.ReqMineWarTransfer(toX, toY, itemId);
                    else
                        WorldMap.ReqTransfer(toX, toY, itemId);
                });
        }, isInMines ? MineCost() : 1);
    }

    /// <summary>Moves in the mines are free after a rest. Who can't wait pays more each time, until he must (-1).</summary>
    static int MineCost() => ActivityController.GetMineWarFreeMigrateCD() == 0 ? 0
        : ConfigManager.GetConfig("mine_war_rule", Player.GetString("MineWarAction.join_times_no"))
            ?.GetInt($"cooling_cost.{Player.GetInt("MineWarAction.move_times") + 1}", -1) ?? -1;
}
