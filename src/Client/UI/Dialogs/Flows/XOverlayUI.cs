namespace Crownmere;

/// <summary>
/// The base of screens that let things rise or fly over all others while the game goes on below. What comes in quick succession
/// waits in a queue of times.
/// </summary>
public abstract class XOverlayUI : XUI
{
    const int TopDepth = 9999;

    protected XOverlayUI()
    {
        m_uiType = UI_TYPE.TOP;
        m_clickThrough = true;
        m_autoBringFront = false;
    }

    /// <summary>What starts later, each at a game time.</summary>
    protected DynamicTimeSequence m_waitingList => gameObject.GetOrAdd<DynamicTimeSequence>();

    public override void OnShow(XEvent e) => UIMgr.SetDepth(gameObject, TopDepth);
}
