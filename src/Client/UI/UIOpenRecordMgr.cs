using System.Collections;

namespace Crownmere;

/// <summary>The pages that the player went through, so that he can go back, also after a battle.</summary>
public sealed class UIOpenRecordMgr
{
    readonly List<UIOpenRecord> m_fullScreenUIRecordList = [], m_waitOpenUIList = [];

    public static UIOpenRecordMgr instance { get; } = new();

    static UIMgr Screens => UIMgr.instance;

    public void Init() => ClearUIRecord();

    public void ClearUIRecord(string except = "") => m_fullScreenUIRecordList.RemoveAll(record => record.uiName != except);

    /// <summary>The pages, the oldest first.</summary>
    public List<UIOpenRecord> GetFullScreenUIRecordList() => m_fullScreenUIRecordList;

    /// <summary>Screens that are to open once the city is back.</summary>
    public List<UIOpenRecord> GetWaitOpenUIList() => m_waitOpenUIList;

    /// <summary>Records a page, or a pop-up over the last page.</summary>
    public void AddUIRecord(GameObject ui, JsonTree? cfg)
    {
        if (ui.GetComponent<XUI>() is not { } xui)
            return;
        if (xui.isFullScreenType)
            UIOpenRecord.AddUIOpenRecord(m_fullScreenUIRecordList, ui.Name, cfg);
        else
            m_fullScreenUIRecordList.LastOrDefault()?.AddSubUI(ui.Name, cfg);
    }

    public void RemoveUIRecord(GameObject ui)
    {
        if (ui.GetComponent<XUI>() is not { } xui)
            return;
        if (xui.isFullScreenType)
            UIOpenRecord.RemoveUIOpenRecord(m_fullScreenUIRecordList, ui.Name);
        else
            m_fullScreenUIRecordList.LastOrDefault()?.RemoveSubUI(ui.Name);
    }

    public bool IsInHistoryList(GameObject ui) => m_fullScreenUIRecordList.Exists(record => record.Contains(ui));

    /// <summary>Takes the newest entry off: the last page's newest pop-up, else the page itself.</summary>
    public UIOpenRecord? PopLastUI()
    {
        if (m_fullScreenUIRecordList.LastOrDefault() is not { } page)
            return null;
        if (page.PopSubUI() is { } popup)
            return popup;
        m_fullScreenUIRecordList.RemoveAt(m_fullScreenUIRecordList.Count - 1);
        return page;
    }

    /// <summary>Opens the newest pop-up of a page again that is being shown.</summary>
    public void ShowSubUI(GameObject fullScreenUI)
    {
        if (m_fullScreenUIRecordList.LastOrDefault() is { } page && page.uiName == fullScreenUI.Name && page.PopSubUI() is { } popup)
            Screens.ShowUI(popup.uiName, popup.cfg, true);
    }

    public XUI? GetLastFullScreenUI() => m_fullScreenUIRecordList.LastOrDefault() is { } page
        ? Screens.FindUI(page.uiName)?.GetComponentInChildren<XUI>(inactiveToo: true) : null;

    public void AddWaitOpenUI(string uiName, JsonTree? cfg) => UIOpenRecord.AddUIOpenRecord(m_waitOpenUIList, uiName, cfg);

    /// <summary>Closes the newest screen and shows the one before; at the end of the way it asks whether to leave the game.</summary>
    public void BackToLastUI() => Screens.StartRoutine(GoBack());

    public IEnumerator BackToLastUIAsync()
    {
        yield return Screens.StartRoutine(GoBack());
    }

    public void ShowLastUI() => Screens.StartRoutine(ShowLastUIAsync());

    /// <summary>Shows the last page again with its newest pop-up; without a history the city.</summary>
    public IEnumerator ShowLastUIAsync()
    {
        if (m_fullScreenUIRecordList.LastOrDefault() is not { } page)
        {
            yield return Open(new(GlobalManager.DEFAULT_UI_NAME, JsonTree.Empty), false);
            yield break;
        }
        var popup = page.PopSubUI();
        if (popup is null)
            m_fullScreenUIRecordList.Remove(page);
        if (popup is null || !Screens.IsUIActive(page.uiName))
            yield return Open(page, true);
        if (popup is not null)
            yield return Open(popup, true);
    }

    /// <summary>Opens the screens that waited for the city.</summary>
    public IEnumerator ShowWaitUIAsync()
    {
        foreach (var record in m_waitOpenUIList.ToArray())
        {
            if (!Screens.IsUIActive(record.uiName))
                yield return Open(record, true);
        }
        m_waitOpenUIList.Clear();
    }

    static Routine Open(UIOpenRecord record, bool restore) =>
        Screens.StartRoutine(Screens.ShowUIAsync(record.uiName, record.cfg, restore));

    IEnumerator GoBack()
    {
        if (PopLastUI() is { } last)
        {
            Screens.SystemCloseUI(last.uiName);
            var isEnd = m_fullScreenUIRecordList.Count == 0;
            yield return Screens.StartRoutine(ShowLastUIAsync());
            if (!isEnd)
                yield break;
        }
        yield return Screens.StartRoutine(UserPlatformMgr.instance.StartExitGame());
    }
}
