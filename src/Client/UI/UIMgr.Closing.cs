namespace Crownmere;

/// <remarks>Closing screens, and which of the closed ones are kept.</remarks>
public sealed partial class UIMgr
{
    /// <summary>So many closed screens stay for the next opening.</summary>
    const int s_uiCacheCount = 20;

    /// <summary>Screens that may close before anyone has logged in.</summary>
    static readonly string[] _list_call_close_not_need_main_actor =
        ["MessageBox", "CloudLoadingUI", "SceneLoadingUI", "UpdateUI", "PlatformLoginUI", "NetworkLoadingUI", "LogoUI"];

    /// <summary>All screens by their last opening, the longest ago first.</summary>
    readonly List<XUI> m_recentlyUseUIList = [];

    public void CloseUI(string name)
    {
        if (FindUI(name) is not { } ui)
            return;
        CheckCloseUI(ui);
        var wasActive = ui.ActiveSelf;
        UIOpenRecordMgr.instance.RemoveUIRecord(ui);
        SetActiveUI(ui, false);
        if (!wasActive)
            return;
        // What it has covered shows again in the same frame.
        HideBehindWindows();
        foreach (var news in (ReadOnlySpan<string>)["ui_close." + name, "ui_mainUIOpen_close", "ui_mainWorldUIOpen_close"])
            eventService.FireEvent(news, JsonTree.Create("ui_name", name));
    }

    /// <summary>Hides a screen without telling anyone and without touching the history.</summary>
    public void SystemCloseUI(string name)
    {
        if (FindUI(name) is { } ui)
            SetActiveUI(ui, false);
    }

    /// <summary>Clears the view for a while; the player finds his way back through the history. Loading screens open it by themselves.</summary>
    public void HideAllUI()
    {
        foreach (var name in m_uiMap.Keys.Except(s_loading).ToArray())
            SystemCloseUI(name);
    }

    public void CloseAllUI()
    {
        foreach (var name in m_uiMap.Keys.ToArray())
            CloseUI(name);
    }

    public void CloseAllActivityUIWithout(params string[]? viewNames)
    {
        foreach (var (name, ui) in m_uiMap.ToArray())
        {
            if (ui is { Destroyed: false, ActiveSelf: true } && viewNames?.Contains(name) != true)
                CloseUI(name);
        }
    }

    /// <summary>Closes the open windows one after another, the oldest first.</summary>
    public void ClosePanelUI()
    {
        while (openingUI.Count > 0)
        {
            var ui = openingUI[0];
            CloseUI(ui.Name);
            openingUI.Remove(ui);
        }
    }

    /// <summary>
    /// The player has joined an alliance or left it, is free again or king no more: what isn't for him any more closes in the next frame,
    /// with all that lies over it.
    /// </summary>
    public void OnMembership() => CallLater(0, static () =>
    {
        if (!GlobalManager.main_actor.IsAlive())
            return;
        foreach (var screen in instance.OpenScreens.Where(static screen => screen.IsActive() && !IsOneOf(screen.audience)))
        {
            screen.CloseWindowsOver();
            instance.CloseUI(screen.uiName);
        }
    });

    /// <summary>Forgets and destroys a screen; the next opening builds it anew.</summary>
    public void DestoryUI(XUI ui) // sic
    {
        m_recentlyUseUIList.Remove(ui);
        if (ui.Destroyed)
            return;
        m_uiMap.Remove(ui.uiName);
        ForgetOpen(ui.gameObject);
        GlobalManager.Log("destroy unactive ui " + ui.uiName);
        ui.gameObject.Destroy();
    }

    public void RemoveAllChildren(GameObject go) => go.DiscardChildren();

    public bool CheckUICanCallClose(string uiname) =>
        _list_call_close_not_need_main_actor.Contains(uiname) || GlobalManager.main_actor is not null;

    /// <summary>Destroys every screen but one, as for a new log-in.</summary>
    public void ResetAllUI(string except = "")
    {
        // Nothing that closes may lead back to another page.
        UIOpenRecordMgr.instance.ClearUIRecord(except);
        UIShowQueueMgr.instance?.Forget();
        // Some screens open the one behind them all the same.
        while (m_uiMap.Where(entry => entry.Key != except).ToList() is { Count: > 0 } screens)
        {
            screens.ForEach(entry => m_uiMap.Remove(entry.Key));
            screens.ForEach(entry => Discard(entry.Value));
        }
        UIOpenRecordMgr.instance.ClearUIRecord(except);
        m_recentlyUseUIList.RemoveAll(ui => ui.uiName != except);
        m_curShowUIList.RemoveAll(ui => ui.Name != except);
        if (s_currentUI?.Name != except)
            s_currentUI = null;
    }

    /// <summary>Destroys the screens longest unused when more than enough are closed, but none that the player may go back to.</summary>
    void FreeNotActivateUIResource()
    {
        if (m_recentlyUseUIList.Count <= s_uiCacheCount)
            return;
        m_recentlyUseUIList.RemoveAll(static ui => ui.Destroyed);
        var closed = m_recentlyUseUIList
            .Where(static ui => !ui.gameObject.ActiveSelf && !UIOpenRecordMgr.instance.IsInHistoryList(ui.gameObject)).ToList();
        foreach (var ui in closed.SkipLast(s_uiCacheCount))
            DestoryUI(ui);
    }

    void AddUIRecentlyUse(XUI ui)
    {
        m_recentlyUseUIList.Remove(ui);
        m_recentlyUseUIList.Add(ui);
    }

    void Discard(GameObject ui)
    {
        if (!ui.IsAlive())
            return;
        CheckCloseUI(ui);
        // It closes now, while the player is still there to whom it may speak.
        ui.SetActive(false);
        ui.Destroy();
    }

    /// <summary>A layout was saved: shows the open screens as they are written now, with their data.</summary>
    void RedrawScreens()
    {
        m_layoutSaved = false;
        var open = m_curShowUIList.Where(static ui => ui is { Destroyed: false, ActiveSelf: true })
            .Select(static ui => ui.GetComponent<XUI>()!).ToList();
        try
        {
            // A file that is half written or wrong leaves the screens as they are.
            foreach (var ui in open)
                _ = Layouts.Find(ui.uiName);
        }
        catch (Exception ex) when (ex is LayoutException or IOException)
        {
            GlobalManager.LogError(ex.Message);
            return;
        }
        ResourceManager.UnloadUnUsedAssetCache(true);
        foreach (var ui in m_recentlyUseUIList.ToArray())
        {
            if (open.Contains(ui) || !ui.Destroyed && !ui.gameObject.ActiveSelf)
                DestoryUI(ui);
        }
        foreach (var ui in open)
            ShowUI(ui.uiName, ui.viewData);
    }

    static bool IsOneOf(XUI.AUDIENCE audience) => audience switch
    {
        XUI.AUDIENCE.MEMBERS => Game.Alliance.isJoinUnion,
        XUI.AUDIENCE.LONE_LORDS => !Game.Alliance.isJoinUnion,
        XUI.AUDIENCE.CAPTIVES => Lord.state == LordState.LORD_STATE_PRISON,
        XUI.AUDIENCE.KINGS => Lord.IsKing,
        _ => true,
    };
}
