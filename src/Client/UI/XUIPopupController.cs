namespace Crownmere;

/// <summary>Folds and unfolds a group of parts when it is tapped, and remembers what the player chose.</summary>
public sealed class XUIPopupController : XUIBehaviour, ITouched
{
    const string Shown = "show", Hidden = "hide";

    /// <summary>What folds. Each part has a <see cref="TweenScale"/> from its folded to its unfolded size.</summary>
    public List<XUIBehaviour> tweenTargets = [];

    public bool isRotateBaseBtn;
    public bool isAutoAdjustDepth = true;

    /// <summary>Off, only code folds and unfolds.</summary>
    public bool ClickSwitch = true;

    bool m_popup;

    /// <summary>Told {"show": true} or {"show": false} after each change.</summary>
    public XUIEventCallback? switchCb { get; set; }

    /// <summary>The player's last choice on this device: "show", "hide" or nothing yet.</summary>
    public string userSetting => PlayerPrefs.GetString(UIMgr.GetGameObjectPath(gameObject));

    public void OnClick()
    {
        if (!ClickSwitch)
            return;
        PlayerPrefs.SetString(UIMgr.GetGameObjectPath(gameObject), m_popup ? Hidden : Shown);
        if (m_popup)
            Hide(directly: true);
        else
            Show(true);
    }

    public void Show(bool directly = false) => Fold(false, directly, null);

    /// <summary>Folds; <paramref name="cb"/> is called for each part whose motion ends.</summary>
    public void Hide(XUIEventCallback? cb = null, bool directly = false) => Fold(true, directly, cb);

    void Fold(bool fold, bool directly, XUIEventCallback? cb)
    {
        m_popup = !fold;
        if (isRotateBaseBtn)
            gameObject.GetComponentInChildren<TweenRotation>()?.Play(!fold);
        foreach (var target in tweenTargets)
        {
            if (target.GetComponent<TweenScale>() is not { } tween)
                continue;
            if (directly)
            {
                tween.Enabled = false;
                target.gameObject.LocalScale = fold ? tween.From : tween.To;
                continue;
            }
            tween.SetOnFinished(fold ? () => OnFolded(target, cb) : null);
            if (!fold && MovesInDepth(target))
                UIMgr.instance.BringFront(target);
            tween.Play(!fold);
        }
        switchCb?.Callback(JsonTree.Create("show", m_popup));
    }

    void OnFolded(XUIBehaviour target, XUIEventCallback? cb)
    {
        if (MovesInDepth(target))
            UIMgr.instance.BringBack(target);
        cb?.Callback();
    }

    // A part without a panel of its own would take the whole screen along.
    bool MovesInDepth(XUIBehaviour target) => isAutoAdjustDepth && target.GetComponent<Panel>() is not null;
}
