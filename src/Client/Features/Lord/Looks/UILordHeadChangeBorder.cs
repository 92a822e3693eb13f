/*
 * Fetches the faces and frames before it opens and leaves the list to a LordHeadFrameSkin. OnStart
 * creates that skin and OnShow fills it, so OnStart has to run first; DetailBtn hands the skin's
 * Data on.
 */
namespace Crownmere;

/// <summary>The frames round a lord's face, on their own.</summary>
public sealed class UILordHeadChangeBorder : XUI
{
    LordHeadFrameSkin m_frames = null!;

    public UILordHeadChangeBorder() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => MainActorController.LordHeadViwe(static info => // sic
        UIMgr.instance.ShowUI("LordHeadChangeBorderUI", JsonTree.Create("data", info)));

    public override void OnStart()
    {
        m_frames = new(gameObject, "xlist");
        xButton("DetailBtn").SetListener(_ => UILordHeadBorderRule.Show(m_frames.Data));
    }

    public override void OnShow(XEvent e)
    {
        m_frames.UpdateUI(e.ps.GetSubJsonTree("data") ?? new(), true, Lord.headBox);
    }
}
