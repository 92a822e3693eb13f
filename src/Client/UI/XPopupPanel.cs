namespace Crownmere;

/// <summary>A panel that a button opens and any tap beside it closes.</summary>
public sealed class XPopupPanel : XUIBehaviour, IPassing
{
    GameObject? m_popup_btn;
    XUIEventCallback? m_on_show, m_on_close;
    bool m_not_show;

    public bool IsShow => gameObject.Active;

    public override void OnStart() => gameObject.SetActive(false);

    protected override void OnEnable()
    {
        UIMgr.LiftInScreen(gameObject);
        Touches.Clicked += OnClickAnything;
    }

    protected override void OnDisable()
    {
        Touches.Clicked -= OnClickAnything;
        // It doesn't wait for the next visit to its screen.
        gameObject.SetActive(false);
        base.OnDisable();
    }

    public void Init(GameObject? popup_btn = null, XUIEventCallback? on_show = null, XUIEventCallback? on_close = null)
    {
        (m_popup_btn, m_on_show, m_on_close) = (popup_btn, on_show, on_close);
        popup_btn.SetListener(_ => Toggle());
    }

    public void Show()
    {
        // The tap on the button has just closed the panel; it must not open it again.
        if (m_not_show)
        {
            m_not_show = false;
            return;
        }
        gameObject.SetActive(true);
        m_on_show?.Callback();
    }

    public void Close()
    {
        gameObject.SetActive(false);
        m_on_close?.Callback();
    }

    public void Leave() => Close();

    void Toggle()
    {
        if (IsShow)
            Close();
        else
            Show();
    }

    // Comes before the button's own handler.
    void OnClickAnything(GameObject go)
    {
        if (go.GetComponentInParent<Panel>()?.gameObject != gameObject)
            Close();
        if (go == m_popup_btn)
            m_not_show = true;
    }
}
