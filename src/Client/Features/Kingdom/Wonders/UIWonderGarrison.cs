namespace Crownmere;

/// <summary>Who holds a wonder, and the ways to join them, to strengthen them or to send them home.</summary>
public sealed class UIWonderGarrison : XUI
{
    /// <summary>What the server told last, of this wonder.</summary>
    JsonTree? m_info;

    public UIWonderGarrison() => (m_modal, m_audience) = (MODAL_TYPE.MODAL_WITH_DARK, AUDIENCE.MEMBERS);

    int K => viewData!.GetInt("k");

    int Wonder => viewData!.GetInt("wonderId");

    /// <param name="k">The wonder's cell.</param>
    /// <param name="x">The cell.</param>
    /// <param name="y">The cell.</param>
    /// <param name="wonderId">Its row in the table of its map.</param>
    public static void Show(int k, int x, int y, int wonderId) =>
        UIMgr.instance.ShowUI("WonderGarrisonUI", JsonTree.Create("k", k, "x", x, "y", y, "wonderId", wonderId));

    /// <summary>
    /// Opens the garrison of a wonder that others threaten. Whoever comes late reads why there is nothing to guard any more.
    /// </summary>
    public static void ShowThreatened(int k, int x, int y, int wonderId) => WorldController.GetWonderView(k, wonderId, wonder =>
    {
        if (WhyNot(wonder) is { Length: > 0 } why)
            UIMgr.instance.ShowMessage(why);
        else
            Show(k, x, y, wonderId);
    });

    public override void OnStart()
    {
        GlobalManager.main_actor.GetComponent<ZemMsgDispatch>()!.RegisterHandler(ZemMsgNo.ACK_WONDER_DATA_SYNC, this, _ => RefreshData());
        xButton("DetailBtn").SetListener(_ => UIWonderRule.Show($"{Wonder}"));
        EndOn(LeaveIfOver, "group.wonder");
    }

    public override void OnShow(XEvent e)
    {
        var row = WorldController.GetWonderCfg($"{Wonder}") ?? JsonTree.Empty;
        xWidget<Sprite>("land").SetSpriteName($"land_{row.GetString("pic_key")}{WonderArt.Middle}");
        xWidget<Sprite>("WonderIcon").SetSpriteName(row.GetString("pic_icon") is { Length: > 0 } icon
            ? icon
            : row.GetString("pic_key"), 194, 152);
        xLabel("WonderName").SetText(Localization.Get(row.GetString("name_key")));
        m_info = null;
        xSubObject("Info").SetActive(false);
        xSubObject("leader").SetActive(false);
        xLabel("RallyLimitValue").SetText("");
        RefreshData();
    }

    /// <summary>The server tells who is there.</summary>
    public void UpdateUI(JsonTree info)
    {
        if (info.GetInt("wonderId") != Wonder || info.GetInt("k") != K)
            return;
        m_info = info;
        var armies = new WonderArmies(info, Wonder);
        xSubObject("Info").SetActive(true);
        armies.ShowLeader(xSubObject("leader"));
        xLabel("RallyLimitValue").SetText(XUtil.OutOf(armies.Sum, armies.Leader is null ? 0 : armies.Total));
        armies.Show(xWidget<XList>("list"), RefreshData);
        xWidget<EmptyState>("nobody").Show(armies.Leader is null);
        Offer("SupportBtn", !armies.IsJoined, () => armies.Send(CloseUI));
        xButton("SupportBtn").SetTextKey(armies.Leader is null ? "march_guard" : "march_state_9_1");
        Offer("DissolveRallyBtn", armies.IsLed, () => Then(armies.Dismiss));
        Offer("ChangeDefenseTeamBtn", armies.Leader is not null && !armies.IsLed && !GlobalManager.is_empire_map
            && WorldController.GetWonderCfg($"{Wonder}")?.GetInt("type") != (int)WonderType.TypeAncientCity,
            () => armies.ChangeTeam(CloseUI));
        Offer("WithdrawSupportBtn", armies.IsJoined && !armies.IsLed, () => Then(armies.GoBack));
        Offer("SupplyBtn", GlobalManager.IS_NEW_MAP && armies.CanSupply, () => armies.Supply(static () => { }));
        xSubObject("Btns").LayRow(gap: 10);
    }

    /// <summary>Others are on their way to strengthen those who are there.</summary>
    public void RefershSupplyData() // sic
    {
        if (m_info is not null)
            UpdateUI(m_info);
    }

    void RefreshData() => WorldMap.ReqWonderView(K, Wonder);

    /// <summary>Why nobody can guard a wonder: it is at peace, or others have taken it; "" when allies of the player's can.</summary>
    static string WhyNot(JsonTree wonder) => wonder.GetInt("status") == 0 ? "wonder_peace"
        : wonder.GetString("gid") == Alliance.gid ? "" : "wonder_others";

    void LeaveIfOver()
    {
        var asked = (K, Wonder);
        WorldController.GetWonderView(K, Wonder, wonder =>
        {
            if (!IsActive() || asked != (K, Wonder) || WhyNot(wonder) is not { Length: > 0 } why)
                return;
            UIMgr.instance.ShowMessage(why);
            CloseUI();
        });
    }

    void Then(Action act)
    {
        if (!WorldController.CheckIsSameKingdom(K, true))
            return;
        act();
        CloseUI();
    }

    void Offer(string button, bool isShown, Action act)
    {
        xSubObject(button).SetActive(isShown);
        xButton(button).SetListener(_ => act());
    }
}
