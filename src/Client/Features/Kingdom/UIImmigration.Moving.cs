/*
 * Carries a confirmed move through to the end. MoveOnNewMap and MoveOnOldMap look for other lords
 * of the account in the target kingdom and refuse, ask or go on. Whatever goes on passes through
 * Move, which freezes target and price into an action. That action leads by way of Agreement.To to
 * RequestImmigration, whose reply runs ResponseImmigration. These two are static and take the
 * details as arguments, because the screen is closed by then.
 */
namespace Crownmere;

/// <remarks>The account's other lords may stand in the way; then the city moves.</remarks>
public sealed partial class UIImmigration
{
    /// <summary>Up to this level of his castle, a lord gives way to another one of the account.</summary>
    const int SmallCastle = 10;

    const string ToService = "6";

    int k => viewData!.GetInt("k");

    /// <summary>The account's lords, among the other things that the rules tell.</summary>
    static List<JsonTree> Lords => [.. Player.GetTree("ChangeKidRuleInfo").Values.OfType<JsonTree>().Where(static lord => lord.Count > 0)];

    void MoveOnNewMap()
    {
        var (lords, there) = (Lords, MoveRules.LordsIn(Lords, k));
        if (there.Count > 1)
            Refuse();
        else if (MoveRules.IsTaken(lords, Lord.k, k))
            UIMgr.instance.ShowMessage(Localization.Get("Maincity_313", there[0].GetInt("bornKid")), true);
        else
            AskForGoods();
    }

    void MoveOnOldMap()
    {
        switch (MoveRules.LordsIn(Lords, k))
        {
            case []:
                AskForGoods();
                break;
            // A lone lord of level 10 still leads to the question, while one of level 11 falls to
            // the next case, which offers a mail instead of the move.
            case [var lord] when lord.GetInt("B1Lv") <= SmallCastle:
                Ask(Localization.Get("Maincity_309") + "\n"
                    + Localization.Get("Maincity_310", lord.GetString("name"), lord.GetInt("B1Lv"), lord.GetInt64("D")),
                    "word_ok", Move());
                break;
            case [_]:
                Ask(Localization.Get("Maincity_311"), "Maincity_312", static () => UIStrongestUnionWriteEmail.Show(
                    ToService, Localization.Get("mail_function_182"), "", Localization.Get("mail_function_181")));
                break;
            default:
                Refuse();
                break;
        }
    }

    void Refuse()
    {
        UIMgr.instance.ShowMessage("notice_impossible_immigrate", true);
        CloseUI();
    }

    void AskForGoods()
    {
        if (IsRich)
        {
            Ask(Localization.Get("Maincity_323"), "word_ok", Move());
            return;
        }
        // Built before CloseUI, since Move reads viewData and the screen's fields. Calls of Ask
        // keep the same order, as their arguments are evaluated before Ask closes the screen.
        var move = Move();
        CloseUI();
        move();
    }

    void Ask(string question, string yes, Action then)
    {
        CloseUI();
        UIMgr.instance.ShowMessageBox(question, MessageBoxMode.CUSTOM, [yes, "word_cancel"], answer =>
        {
            if (answer.GetInt("btnIndex") <= 1)
                then();
        });
    }

    /// <summary>The move as it stands now. The screen may show another one before the player has answered.</summary>
    Action Move()
    {
        var toK = k;
        var x = viewData!.GetInt("x");
        var y = viewData.GetInt("y");
        var item = itemId;
        var needed = m_needed;
        // With 5 owned and 2 needed, 3 are left. A Novice item passes HasEnough at any count, so 1
        // owned and 2 needed would give -1 without the floor.
        var left = Math.Max(0, m_owned - needed);
        return () => Agreement.To([(item, needed)], () => RequestImmigration(toK, x, y, item, left));
    }

    static void RequestImmigration(int kid, int x, int y, string itemId, int left)
    {
        // Tested just before the request, so the player may have answered the questions already
        // when the move stops here.
        if (Buffs.IsPeaceState() && MapMgr.instance.GetTileProperty(x, y, "type") == EnumKingdom.TITLE_WONDER_PROVINCE)
        {
            UIMgr.instance.ShowMessage("msg_peace_forest");
            return;
        }
        // Read before the request, because the reply finds the lord's entry by the kingdom he
        // left.
        var old = Lord.k;
        WorldMap.ReqImmigration(kid, x, y, itemId, _ => ResponseImmigration(old, kid, itemId, left));
    }

    /// <summary>The city has arrived. Much of what the player knows depends on where he lives.</summary>
    static void ResponseImmigration(int old, int kid, string itemId, int left)
    {
        UIMgr.instance.ShowMessage("word_transfer_suc");
        // With old 12 and kid 40, the entry whose curKid is 12 gets 40. Without a match nothing is
        // changed.
        if (ServerListController.GerServerInfo().GetSubJsonTreeList("user_server").Find(lord => lord.GetInt("curKid") == old) is { } lord)
            lord["curKid"] = kid;
        UIMgr.instance.OnEvent("WorldMapUI", nameof(UIWorldMap.UpdateCrossServerInfo));
        City.GetMainCity();
        City.ChangeTransferItemNum(itemId, left);
        // The second request starts in the first one's callback and the updates in the second
        // one's. Placed after this statement, they could run before the replies.
        WorldMap.ReqIndexRun(static _ => WorldMap.ReqZovozirAction(static _ =>
        {
            WorldMap.UpdateBigEventEndTime();
            WorldMap.UpdateAncientState();
            CrossWar.UpdateCrossWarState(false);
            UIMgr.instance.OnEvent(UIMain.Name, nameof(UIMain.UpdateFunctionButton));
        }));
    }
}
