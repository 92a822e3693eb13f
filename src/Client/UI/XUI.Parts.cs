namespace Crownmere;

/// <remarks>The shade below a screen, the frame that stops touches, and groups of panels of which one shows.</remarks>
public partial class XUI
{
    const float FadeInSeconds = 0.3f, FadeOutSeconds = 0.2f;

    readonly Dictionary<string, List<string>> m_switchUIs = [];

    public static void SetActiveState(GameObject? go, bool active) => go.Alive()?.SetActive(active);

    /// <summary>Puts the window at a place of the world.</summary>
    public void MoveTo(Vector3 pos)
    {
        if (topFrame is { } frame)
            frame.Position = pos;
    }

    public void InitModalType(MODAL_TYPE modalType) => SetModeBoxCollider(IsShaded(modalType), true);

    /// <summary>Shows or hides the shade that keeps touches from what lies below the screen.</summary>
    public void SetModeBoxCollider(bool isModal, bool isDark)
    {
        if (isModal)
            XScreenModalShade.Show(gameObject, isDark, _ => OnClickScreen());
        else
            XScreenModalShade.Hide(gameObject);
    }

    /// <summary>Makes touches on the window stop there.</summary>
    public void CheckAndInitPopWindow()
    {
        if (!m_clickThrough && topFrame is { } frame)
            Collider.Ensure(frame);
    }

    public void AddSwitchUI(string group, string uiName)
    {
        if (!m_switchUIs.TryGetValue(group, out var names))
            m_switchUIs[group] = names = [];
        names.Add(uiName);
    }

    /// <summary>Shows one panel of a group and hides the others.</summary>
    public void SwitchUI(string group, string uiName, bool instant = true) => GlobalManager.Guard(() =>
    {
        var names = m_switchUIs.GetValueOrDefault(group, []);
        foreach (var name in names)
            SetActiveUI(gameObject.FindDeep(name), name == uiName, instant);
        if (!names.Contains(uiName))
            GlobalManager.LogError("can find ui, name:" + uiName); // sic
    });

    public void SetActiveUI(GameObject? go, bool active, bool instant)
    {
        if (!go.IsAlive())
            return;
        if (instant)
        {
            go.SetActive(active);
        }
        else if (active)
        {
            go.SetActive(true);
            SetAlpha(go, 0);
            TweenAlpha.Begin(go, FadeInSeconds, 1);
        }
        else if (go.Active)
        {
            TweenAlpha.Begin(go, FadeOutSeconds, 0).SetOnFinished(() =>
            {
                // The next one to show it may do so at once, without a fade that brings it back.
                SetAlpha(go, 1);
                go.SetActive(false);
            });
        }
    }

    bool IsShaded(MODAL_TYPE modalType) => modalType == MODAL_TYPE.MODAL_WITH_DARK || m_isWindow && !m_clickThrough;

    static void SetAlpha(GameObject go, float alpha)
    {
        if (go.GetComponentInChildren<Box>() is { } box)
            box.Alpha = alpha;
    }

    static void Announce(string name, string key, object value) =>
        GlobalManager.main_actor?.GetEventController()?.FireEvent(name, JsonTree.Create(key, value));

    /// <summary>The arrows that point at things of the main screen hide while a window covers it.</summary>
    static void ShowArrows(bool isShow, params ReadOnlySpan<string> others)
    {
        foreach (var name in (ReadOnlySpan<string>)[.. others, CommonEventName.Show_MainUI_Task_Arrow, CommonEventName.Show_Level_Arrow])
            Announce(name, "isShow", isShow);
    }
}
