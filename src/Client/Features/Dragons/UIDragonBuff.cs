namespace Crownmere;

/// <summary>Lists all that the player's dragon gives him now.</summary>
public sealed class UIDragonBuff : XUI
{
    public UIDragonBuff() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("DragonBuffUI");

    public override void OnShow(XEvent e)
    {
        DragonBuffs.Show(xWidget<XList>("list"), Dragon.GetAllBuff());
        this.FitToList();
    }
}
