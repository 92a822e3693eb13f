using System.Collections;

namespace Crownmere;

/// <remarks>Opening a screen, and what that does to the others.</remarks>
public sealed partial class UIMgr
{
    readonly Dictionary<string, GameObject> m_uiMap = [];

    /// <summary>Shown screens, the last opened at the end.</summary>
    readonly List<GameObject> m_curShowUIList = [];

    static GameObject? s_currentUI, s_currentFullScreenUI;

    /// <summary>Opens a screen, or shows it anew with other data. Null when there is no such screen.</summary>
    public GameObject? ShowUI(string name) => ShowUI(name, JsonTree.Empty);

    public GameObject? ShowUI(string name, JsonTree? ps, bool isRestore = false)
    {
        var step = "create";
        try
        {
            FreeNotActivateUIResource();
            var hasOpened = !isRestore && FindUI(name) is not { ActiveSelf: true };
            if (FindUI(name) is not { } ui)
            {
                // A new screen has nothing to be restored to.
                isRestore = false;
                if ((ui = Create(name)) is null)
                    return null;
            }
            if (ui.GetComponent<XUI>() is not { } xui)
            {
                GlobalManager.LogError("ui have no xui component, uiname:" + name);
                return null;
            }
            // Opening without data shows what the screen was given last.
            ps ??= xui.viewData ?? JsonTree.Empty;
            AddUIRecentlyUse(xui);
            if (!IsSpecial(name))
            {
                CheckAddCurShowUIList(ui);
                s_currentUI = m_curShowUIList[^1];
            }
            step = "close others";
            CloseRivals(ui, xui);
            step = "show";
            var isVisit = !isRestore && (!ui.ActiveSelf || IsAboutOther(ps, xui.viewData));
            CheckOpenUI(ui);
            SetActiveUI(ui, true);
            NoteTurn(ui, hasOpened);
            step = "record";
            if (xui.isNeedGoBack)
                UIOpenRecordMgr.instance.AddUIRecord(ui, ps);
            step = "tell";
            var news = (isRestore && xui.isSupportRestore ? "ui_restore." : "ui_show.") + name;
            if (isVisit)
                ui.BeginLists();
            if (xui.IsInitOver())
                eventService.FireEvent(news, ps);
            else
                xui.SetStartCallback(() => eventService.FireEvent(news, ps));
            return ui;
        }
        catch (Exception ex)
        {
            GlobalManager.LogException(ex, JsonTree.Create("ui", name, "ps", ps, "restore", isRestore, "step", step));
            return null;
        }
    }

    /// <summary>Whether an open screen shall show something else: another lord, place or tab, as its plain data say.</summary>
    static bool IsAboutOther(JsonTree ps, JsonTree? shown) => shown is not null && ps.Any(one =>
        one.Value is string or int && shown.TryGetValue(one.Key, out var before) && before is string or int && !one.Value.Equals(before));

    /// <summary>Opens a screen and ends when it has started.</summary>
    public IEnumerator ShowUIAsync(string name, JsonTree? ps, bool restore)
    {
        if (ShowUI(name, ps, restore)?.GetComponent<XUI>() is not { } xui)
            yield break;
        while (!xui.isStarted)
        {
            yield return null;
            if (xui.Destroyed || !xui.gameObject.ActiveSelf)
                yield break;
        }
    }

    /// <summary>Another thing may lie under the finger when a screen has opened or closed. Notices only rise and fade.</summary>
    internal static void NoteTurn(GameObject ui, bool hasOpened = false)
    {
        if (!IsSpecial(ui.Name) && ui.GetComponent<UIFlowTip>() is null)
            LastClick.Finish(hasOpened);
    }

    /// <summary>Shows or hides a screen with its animation. Showing it while it closes keeps it open.</summary>
    public void SetActiveUI(GameObject ui, bool active)
    {
        if (active || ui.ActiveSelf)
            NoteTurn(ui);
        if (!active)
        {
            // Whoever leaves with his finger on a button has let go of it: what it has shown him counts.
            foreach (var hold in ui.Active ? ui.GetComponentsInChildren<XHoldOnEx>() : [])
                hold.SetEnd();
            m_curShowUIList.Remove(ui);
            if (s_currentUI.Alive()?.Name == ui.Name)
                s_currentUI = GetLastCurShowUI();
        }
        var xui = ui.GetComponent<XUI>();
        var mode = xui?.topFrame is null ? XUI.ANIMATION_MODE.NONE : xui.animationMode;
        if (active)
            ui.SetActive(true);
        else if (mode == XUI.ANIMATION_MODE.NONE || !ui.Active)
            ui.SetActive(false);
        if (mode == XUI.ANIMATION_MODE.ALPHA)
            Fade(ui, active);
        else if (mode == XUI.ANIMATION_MODE.SCALE)
            Grow(ui, xui!.topFrame!, active);
    }

    static void Fade(GameObject ui, bool active)
    {
        if (active)
        {
            if (ui.GetComponent<Panel>() is { } panel)
                panel.Alpha = 0.5f;
            TweenAlpha.Begin(ui, 0.2f, 1);
        }
        else if (ui.Active)
        {
            TweenAlpha.Begin(ui, 0.3f, 0.002f).SetOnFinished(() => ui.SetActive(false));
        }
    }

    static void Grow(GameObject ui, GameObject frame, bool active)
    {
        // The depth stays 1: an object that is flat in z couldn't turn places of the screen into its own.
        var small = new Vector3(0.2f, 0.2f, 1);
        if (active)
        {
            frame.LocalScale = small;
            TweenScale.Begin(frame, 0.15f, Vector3.One);
        }
        else if (ui.Active)
        {
            TweenScale.Begin(frame, 0.15f, small).SetOnFinished(() => ui.SetActive(false));
        }
    }

    GameObject? Create(string name)
    {
        if (Layouts.Find(name)?.Build(uiRoot) is not { } ui)
        {
            Misses.Note("layout", name);
            GlobalManager.LogError("fail to create ui " + name);
            return null;
        }
        ui.Name = name;
        return m_uiMap[name] = ui;
    }

    /// <summary>A page closes all other screens, a member of a group the rest of its group. Nobody is told.</summary>
    void CloseRivals(GameObject ui, XUI xui)
    {
        if (xui.isFullScreenType)
            s_currentFullScreenUI = ui;
        else if (xui.mutexGroup == "")
            return;
        foreach (var other in m_uiMap.Values.ToArray())
        {
            if (other == ui || other.Alive()?.GetComponent<XUI>() is not { } rival)
                continue;
            if (xui.isFullScreenType ? rival.uiType == XUI.UI_TYPE.LoadingUI : rival.mutexGroup != xui.mutexGroup)
                continue;
            SetActiveUI(other, false);
            CheckCloseUI(other);
        }
    }
}
