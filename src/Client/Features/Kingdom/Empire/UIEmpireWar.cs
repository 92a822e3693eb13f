/*
 * Shows the war for the empire: its phase with the time left, the way to the empire's place on the
 * map, the player's stock of one item, and the prizes for ranks. OnStart wires the buttons, and
 * OnShow then draws the time and the stock before it picks a tab, whose name decides which prizes
 * are listed. UpdateTime hands itself on as callback, so a change of phase draws the timed parts
 * again. The mark on the points button comes later, with a server answer that calls
 * UpdateScorePoint by name.
 */
namespace Crownmere;

/// <summary>The war for the empire: how far it is, the way there, and what the best lords get.</summary>
public sealed class UIEmpireWar : XUI
{
    const string itemId = "TRANSFER_BATTLEFIELD";

    /// <summary>
    /// Set in OnStart; OnShow and OnStageToggle rely on it.
    /// </summary>
    UIToggleEx m_stageToggle = null!;

    public UIEmpireWar() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("EmpireWarUI");

    /// <summary>What the fallen are worth, put into a text about points.</summary>
    internal static string PointsText(string key)
    {
        var score = ConfigManager.rules.GetTree("empire_score");
        return Localization.Get(key, score.GetInt("4"), score.GetInt("5"), score.GetInt("6"));
    }

    /// <summary>Lists what the places in a ranking bring.</summary>
    /// <param name="kind">1 for those who held places longest, 2 for those who lost most.</param>
    internal static void ShowPrizes(XList list, string empire, string kind)
    {
        var prizes = ConfigManager.GetRow("empire_rank", empire).GetTree(kind);
        // One entry covers all ranks from rank_min to rank_max, so a row can stand for many
        // places.
        list.Fill(prizes.Values.OfType<JsonTree>(), static (row, prize) => RewardRow.ShowPrize(row,
            prize.GetInt("rank_min"), prize.GetInt("rank_max"), prize.GetSubJsonTree("reward")));
        list.Layout(false);
    }

    public override void OnStart()
    {
        m_stageToggle = xWidget<UIToggleEx>("StageToggle").SetListener(OnStageToggle);
        xButton("ResTip").SetListener(static _ => UIRule.Show(-1, Localization.Get("emperorGloryRule1"), "word_ruleDescription"));
        xWidget<Sprite>("ResIcon").SetListener(static _ => UITip.ShowZemItemTip(itemId));
        xButton("AddBtn").SetListener(static _ => UIBuyItems.ShowUI(itemId));
        // Ties Refresh to the bag's entry for this item, so that the number follows a purchase
        // while the window is open.
        RefreshOn("bagView.item_list." + itemId);
        xButton("btnCheck").SetListener(static _ => UIRule.Show(-1, PointsText("emperorGloryRule4"), "emperorGloryRule3"));
        xButton("BtnScore").SetListener(static _ => UIEmpireScoreReward.Show());
        xButton("BillboardBtn").SetListener(_ => ShowBoard());
    }

    public override void OnShow(XEvent e)
    {
        UpdateTime();
        Refresh();
        // Tabs are named after empire ids: for empire "2" tab "2" is chosen, and OnStageToggle
        // reads row "2" of the prizes. Without an id the first empire is shown.
        m_stageToggle.SetTab(WorldMap.GetEmpireId() is { Length: > 0 } own ? own : "1", true);
    }

    /// <summary>Marks the rewards for points when one waits.</summary>
    public void UpdateScorePoint(bool showPoint) => xSubObject("BtnScore/Point").SetActive(showPoint);

    void UpdateTime()
    {
        // Hidden until the answer is there. The request needs no callback, because
        // RefreshScoreRedDot sets the mark on this screen itself. It has to be sent again at each
        // phase, as no reward is marked while the war is open.
        UpdateScorePoint(false);
        ZemActivityController.EmpireStageRewardView(null);
        EmpirePhase.Now.Show(xSubObject("ContainerRemainTime"), UpdateTime);
        xWidget<Sprite>("empire_texture").SetSpriteName(WorldMap.IsOpenEmpire() ? "img_rukoukaiqi" : "img_rukouweikaiqi");
        UpdateEntry();
    }

    protected override void Refresh()
    {
        xWidget<Sprite>("ResIcon").SetSpriteName(ZemItemController.GetItemIcon(itemId));
        xLabel("ResNum").SetText($"{Bag.GetItemCount(itemId)}");
    }

    void UpdateEntry()
    {
        var place = WorldMap.GetEmpireData().GetSubJsonTree("pos");
        xSubObject("way").SetActive(place is { Count: > 0 });
        // Without a place there is nothing to lead to, so the hidden way gets neither text nor
        // listener.
        if (place is not { Count: > 0 })
            return;
        var (k, x, y) = (place.GetInt("k"), place.GetInt("x"), place.GetInt("y"));
        xLabel("empire_pos").SetText($"[u]K:{k} X:{x} Y:{y}[/u]");
        xSubObject("way").SetListener(_ =>
        {
            CloseUI();
            UIMgr.instance.CloseUI("EmpireRuinUI");
            UIWorldMap.ShowAndMove(x, y, k: k);
        });
    }

    void OnStageToggle() => ShowPrizes(xWidget<XList>("list"), m_stageToggle.currentTab?.gameObject.Name ?? "", "1");

    /// <summary>Says which kingdoms fight for which empire, as soon as that is known.</summary>
    void ShowBoard()
    {
        // The groups count as known only after the notice time: if that is 1000, at 1000 the board
        // still says that there are none, without asking the server, and at 1001 it asks.
        if (WorldMap.GetEmpireData().IsEmpty() || Now <= WorldMap.GetEmpireNoticeTime())
            Tell(JsonTree.Empty);
        else
            WorldController.GetEmpireKids(WhileOpen(Tell));

        static void Tell(JsonTree info)
        {
            var groups = info.GetTree("kids");
            // Groups without kingdoms are left out. The first K stands before the join, the others
            // in the separator: kingdoms 3 and 5 become "K3, K5".
            var lines = groups.GetKeys().Where(id => groups.GetStringList(id).Count > 0).Select(id =>
                $"{Localization.Get("emperorGlory_Grouping" + id)}: K{string.Join(", K", groups.GetStringList(id))}");
            var text = groups.IsEmpty() ? Localization.Get("empireBattleNo") : string.Join('\n', lines);
            UIRule.Show(-1, $"{Localization.Get("empireBattleCon")}\n{text}", "empireBattleBoard");
        }
    }
}
