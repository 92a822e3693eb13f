namespace Crownmere;

/// <summary>Picks the heroes for a battle. Each stands where his kind fights.</summary>
public sealed partial class UIAdjustTeam : XUI
{
    public UIAdjustTeam() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;
}
