namespace Crownmere;

/// <summary>The bar at the foot of the main screen: the features that one needs all the time, and the way between city and world.</summary>
public sealed class XMainUIButtom : XUIBehaviour // sic
{
    // The values of the owner's state; the map of the mine war has a bar of its own.
    public const int MineWar = 100;

    const int City = 1, Level = 2, World = 3;

    /// <summary>The map of levels was opened from the world.</summary>
    const int FromWorld = 3;

    /// <summary>Between the buttons and the edges of the bar.</summary>
    const int Edge = 7;

    /// <summary>What the marks of the bar follow from.</summary>
    static readonly string[] s_events = ["ui_guide_point.hero", "ui_guide_point.MORE", "ui_guide_point.activity",
        "update_mail_num", "update_union_mail_num", "update_rally_num"];

    int m_enterType;

    public int uiState { get; set; }

    bool LeadsToWorld => uiState == City || uiState == Level && m_enterType == FromWorld;

    bool IsLocked => uiState == City && !Features.CheckFeatureIsUnlock("WORLD_MAP");

    public override void OnStart()
    {
        xButton("World/Icon").SetListener(_ => Switch());
        foreach (var name in s_events)
            PlayerEvents.SetEventListener(name, this, OnNews);
        PlayerEvents.SetEventListener(CommonEventName.Show_MainUI_Btn_Arrow, this, ShowArrowToTarget);
        foreach (var path in (string[])["dungeonView", "impeachView"])
            Player.SetPropertyChangeEventListener(path, this, OnNews);
        WorldMap.SendMsgMassGroupReq();
    }

    public void UpdateBottomButton(int state, int enterType)
    {
        (uiState, m_enterType) = (state, enterType);
        GuideActionManager.ForceAddClickRect("btn_world", xSubObject("World"));
        var ids = Features.getCfgByType(state == MineWar ? World : state, (int)UIdir.BOTTOM, false);
        xWidget<XList>("bottomList").Fill(ids, static (button, id) => button.GetComponent<UIFunctionButton>()!.SetButton(id));
        ShareWidth();

        xButton("World/Icon").SetButtonSpriteName(LeadsToWorld ? "btn_shijie" : "btn_zhucheng");
        xWidget<UILocalizeSprite>("World/IconName").key = LeadsToWorld ? "word_WORLD_MAP" : "word_BACK";
        xWidget<Widget>("World").SetGrey(IsLocked);
        UpdateRedNum();
    }

    public void UpdateRedNum()
    {
        var (mails, rallies) = (Mails, WorldMap);
        Mark("HERO", Guide.IsNeedHandle("hero"));
        Mark("PACK", Guide.IsNeedHandle("MORE.bagView"));
        Mark("MORE", Guide.IsNeedHandle("MORE", "MORE.bagView") || UIMain.IsShowRedPoint("CROSS_ARENA"));
        Mark("UNION",
            mails.unionMailRedNum > 0 || rallies.rallyList.Count + rallies.beRallyList.Count > 0 || Alliance.IsShowImpeachVoteRedPoint());
        Mark("BARRIERALL", IsIdleForLong());
        Guide.SetHandleState("BARRIERALL", IsIdleForLong());
        foreach (var name in (string[])["MAIL", "MINE_MAIL"])
            Button(name)?.ShowRedNum(mails.mailRedNum);
    }

    /// <summary>Lets the buttons fill the bar, however many there are.</summary>
    void ShareWidth()
    {
        var (bar, list) = (GetComponent<Widget>()!, xWidget<XList>("bottomList"));
        var width = (bar.Width - 2 * Edge - list.count * list.x_padding) / (list.count + 1);
        var world = xWidget<Widget>("World");
        world.gameObject.LocalPosition = world.gameObject.LocalPosition with { X = (width - bar.Width) / 2f + Edge };
        foreach (var button in list.Append(world))
        {
            button.Width = width;
            button.gameObject.GetElement("Icon").GetComponent<Collider>()!.Size = new(width, button.Height);
        }
        list.Layout(false);
    }

    /// <summary>Goes from the city to the world, and from all else to where that was opened.</summary>
    public void Switch()
    {
        if (IsLocked)
        {
            UIMgr.instance.ShowMessage(Features.GetUnlockTip("WORLD_MAP"));
            return;
        }
        if (uiState == MineWar)
            UIMain.LeaveMines(static () => UICloudLoading.Show(true, static _ => UIMainCity.Show()));
        else if (LeadsToWorld)
            UICloudLoading.Show(true, static _ => UIWorldMap.Show());
        else
            UICloudLoading.Show(true, static _ => UIMainCity.Show());
    }

    void Mark(string id, bool isWaiting) => Button(id)?.ShowRedPoint(isWaiting);

    UIFunctionButton? Button(string id) => gameObject.Find("bottomList/" + id)?.GetComponent<UIFunctionButton>();

    /// <summary>The troops in the campaign have gathered enough to be worth a visit.</summary>
    static bool IsIdleForLong() => HangUp.Elapsed >= ConfigManager.rules.GetInt("limit_time_on");

    /// <summary>The bar also stands below the map of levels.</summary>
    void ShowArrowToTarget(XEvent e)
    {
        if (gameObject.Active)
            ArrowManager.ShowArrowIn(gameObject, e.ps);
    }

    void OnNews(XEvent e) => NextFrameOnce(nameof(UpdateRedNum), _ => UpdateRedNum());
}
