/*
 * Shows and closes one modal screen by name through UIMgr; calls are not counted, so a single Hide
 * ends several Shows.
 */
namespace Crownmere;

/// <summary>Says that an answer of the server is on its way.</summary>
public sealed class UINetworkLoading : XUI
{
    const string Name = "NetworkLoadingUI";

    public UINetworkLoading() => (m_uiType, m_modal, NetIndicator) = (UI_TYPE.TOP, MODAL_TYPE.MODAL, this);

    public static UINetworkLoading? NetIndicator { get; private set; }

    /// <summary>
    /// False before the constructor has run, as nothing else sets NetIndicator.
    /// </summary>
    public static bool IsVisible() => ((Component?)NetIndicator)?.IsActive == true;

    public static void Show(string reason = "")
    {
        if (!UIMgr.instance.IsUIActive(Name))
            UIMgr.instance.ShowUI(Name);
    }

    public static void Hide(string reason = "") => UIMgr.instance.CloseUI(Name);

    public override void OnShow(XEvent e)
    {
        if (xSubObject("Sprite").GetComponent<TweenAlpha>() is { } spinner)
        {
            // A closed screen is only switched off, so its spinner is rewound before it plays
            // again.
            spinner.ResetToBeginning();
            spinner.PlayForward();
        }
    }
}
