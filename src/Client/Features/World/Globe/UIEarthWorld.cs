/*
 * Runs the screen of globes and the card of the chosen kingdom. PreviewerEarthManager handles the
 * globes and reports back through the callbacks set in OnStart, while m_chosen remembers whose
 * card shows. EnterKingdom checks whether a kingdom may be entered, then opens the emperor's card
 * or lets Travel move the world map. The search screen and the emperor's list both come in through
 * SearchKingdom, which turns the globe and changes the card together.
 */
namespace Crownmere;

/// <summary>The globes of all kingdoms, from which the player visits another one.</summary>
public sealed class UIEarthWorld : XUI
{
    const string Name = "EarthWorldUI", WorldMapUI = "WorldMapUI", MiniMap = "MiniWorldUI";

    const int TestKingdom = 1, OwnText = -1;

    /// <summary>How near and how far the camera goes.</summary>
    static readonly Vector3 s_near = new(0, 0, -12), s_far = new(0, 0, -25.3f);

    /// <summary>The kingdom whose card shows.</summary>
    int m_chosen;

    PreviewerEarthManager previewerEarthMgr => xWidget<PreviewerEarthManager>("PreviewerTexture");

    /// <summary>
    /// The screen opens only once the server list is there, because OnShow feeds that list to the
    /// globes.
    /// </summary>
    public static void Show() => Servers.GetServerListView(static info =>
    {
        UIMgr.instance.ShowUI(Name, info);
        UIMgr.instance.OnEvent(WorldMapUI, "IgnoreRestoreClose");
        UIMgr.instance.CloseUI(MiniMap);
    });

    public override void OnStart()
    {
        previewerEarthMgr.Enter = EnterKingdom;
        previewerEarthMgr.Choose = ShowCard;
        previewerEarthMgr.KingdomRangeCb = UpdateKingdomRange;
        var touch = GetComponent<XTouchScaleForDistance>()!;
        (touch.minPos, touch.maxPos) = (s_near, s_far);
        touch.SetCurrentPoint(previewerEarthMgr.CameraTf);
        touch.SetCb(previewerEarthMgr.OnTouchScale, previewerEarthMgr.OnTouchScaleEnd);
        xButton("leftBtn").SetListener(_ => MoveEarth(false));
        xButton("rightBtn").SetListener(_ => MoveEarth(true));
        xButton("SearchBtn").SetListener(_ => UIEarthSearch.Show(SearchKingdom));
        xButton("Close").SetListener(_ => CloseView());
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(OwnText, Localization.Get("Maincity_400",
            ConfigManager.rules.GetInt("immigrant_kingdom_max"), ConfigManager.rules.GetInt("immigrant_kingdom_refresh") / Span.Minute),
            "word_ruleDescription"));
        // The list closes only if EnterKingdom returns true. After a refusal, or when the
        // emperor's card opens instead, it stays.
        xButton("btn_kingdomList").SetListener(_ => UIKingdomList.Show(kid =>
        {
            if (EnterKingdom(kid))
                UIMgr.instance.CloseUI("KingdomListUI");
        }));
        xButton("btn_ancient").SetListener(static _ => UIAncientServerList.ShowUI());
        xButton("btn_emperorTitle").SetListener(static _ => UIEmperorSelectKingdom.Show());
    }

    public override void OnShow(XEvent e)
    {
        previewerEarthMgr.Show(e.ps);
        // Comes after Show, which hands the new list to the globes, since the card's record and
        // the current kingdom are both read from them.
        ShowCard(previewerEarthMgr.CurKid);
        xSubObject("btn_emperorTitle").SetActive(Servers.IsEmperor());
        xSubObject("btn_ancient").SetActive(GlobalManager.IS_NEW_MAP
            && Features.CheckFeatureIsUnlock("ANCIENT")
            && (Servers.GetAncientWarList().Count > 0 || Servers.GetAncientNoticeList().Count > 0));
        xWidget<UIGridEx>("DownInfo").Reposition();
    }

    public override void OnClose(XEvent e)
    {
        if (!GlobalManager.m_isQuiting)
            previewerEarthMgr.Close();
    }

    /// <summary>
    /// Escape leaves as the Close button does, by way of the world map, instead of merely closing
    /// this screen.
    /// </summary>
    public override void OnEscape() => CloseView();

    /// <summary>Goes to a kingdom's map, if the player may.</summary>
    /// <returns>Whether he leaves the globe.</returns>
    public bool EnterKingdom(int kid)
    {
        // Kingdom 1 is open to admins, and to everybody on the one platform named here; others get
        // a message and stay.
        if (kid == TestKingdom && !Player.GetBool("admin") && GlobalManager.PLATFORM_NAME != "VK")
        {
            UIMgr.instance.ShowMessage("msg_ban_testServ");
            return false;
        }
        if (!Servers.ContrastServer(kid))
        {
            UIMgr.instance.ShowMessage("msg_impossible_check");
            return false;
        }
        // The ! relies on ContrastServer: a kingdom that passes it must have an entry in the
        // server list.
        var kingdom = ServerListController.GetServerInfo(kid)!;
        // An emperor sees the kingdom's card first and travels from its button. The result is
        // therefore false, and the globe stays open beneath the card.
        if (Servers.IsEmperor())
        {
            UIEarthEntry.Show(kingdom);
            return false;
        }
        Travel(kingdom, CloseUI);
        return true;
    }

    /// <summary>Behind clouds, opens a kingdom's map where its throne stands.</summary>
    internal static void Travel(JsonTree kingdom, Action leave)
    {
        // A kingdom without a throne configuration gets the empty tree, so that the reads of the
        // position don't meet null.
        var throne = WorldController.GetWonderCfg(kingdom.GetString("id")) ?? JsonTree.Empty;
        UIWorldMap.ShowAndMove(throne.GetInt("pos.x"), throne.GetInt("pos.y"), true, kingdom.GetInt("kid"), leave, needMergeExit: false);
    }

    /// <summary>Turns to a kingdom and shows its card, if it has a place on the globes.</summary>
    public void SearchKingdom(int kid)
    {
        if (previewerEarthMgr.RecordOf(kid) is null)
            return;
        previewerEarthMgr.GoToKingdom(kid);
        ShowCard(kid);
    }

    public void MoveEarth(bool isNext) => previewerEarthMgr.MoveEarth(isNext);

    public void UpdateKingdomInfo(int kid)
    {
        // The globes take the change first, because ShowCard reads the record back from them. For
        // a kingdom other than the chosen one the card needs no new drawing.
        previewerEarthMgr.UpdateKingdomInfo(kid);
        if (kid == m_chosen)
            ShowCard(kid);
    }

    /// <summary>All about a kingdom, at the lower edge, with the ways there.</summary>
    void ShowCard(int kid)
    {
        // Set even if there is no record and the card hides, so that a later UpdateKingdomInfo for
        // this kingdom can still bring its card up.
        m_chosen = kid;
        var server = previewerEarthMgr.RecordOf(kid);
        xSubObject("card").SetActive(server is not null);
        if (server is null)
            return;
        var card = new KingdomCard(server);
        xWidget<Sprite>("cardCrest").SetSpriteName($"crest_{kid}");
        var country = server.GetString("gCountryCode");
        xSubObject("nationalFlag").SetActive(country != "");
        if (country != "")
            xWidget<Sprite>("nationalFlag").SetSpriteName("flag_" + country);
        xLabel("Kingdom").SetText(card.Name(previewerEarthMgr.CurKid));
        foreach (var (line, text) in (ReadOnlySpan<(string, string)>)
            [("Union", card.Union), ("King", card.King), ("ImmigrationLbl", card.Status)])
        {
            // An empty text hides its line. This has to be settled for all three before Reposition
            // lays them out.
            xSubObject(line).SetActive(text != "");
            xLabel(line).SetText(text);
        }
        xLabel("ImmigrationLbl").Color = card.StatusColor;
        card.CountProtection(xSubObject("ProtectCountDown"));
        xWidget<UIGridEx>("lines").Reposition();
        // The listener holds the kid of this call, so it must be set again whenever the card
        // changes to another kingdom.
        xButton("Visit").SetListener(_ => previewerEarthMgr.ClickKingdom(kid));
        xButton("btn_goCross").SetTextKey(kid == CrossWarController.GetPreKid() ? "mine_go_home" : "war_enter");
        xButton("btn_goCross").LeadTo(CrossWar.WayTo(kid));
        xWidget<UIGridEx>("ways").Reposition();
    }

    /// <summary>
    /// Serves as KingdomRangeCb, so the previewer decides when the range changes and which of the
    /// two arrows can be used.
    /// </summary>
    void UpdateKingdomRange(string range, string warZone, bool showLeftBtn, bool showRightBtn)
    {
        xLabel("serverRange").SetText(range);
        xLabel("WarZone").SetText(Localization.Get("battlefield_num", warZone));
        xSubObject("leftBtn").SetActive(showLeftBtn);
        xSubObject("rightBtn").SetActive(showRightBtn);
    }

    /// <summary>Goes home, wherever the player has looked before.</summary>
    void CloseView() => UIWorldMap.ShowAndMove(Lord.x, Lord.y, true, Lord.k, CloseUI, needMergeExit: false);
}
