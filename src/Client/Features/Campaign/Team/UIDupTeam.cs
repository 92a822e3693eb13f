namespace Crownmere;

/// <summary>Picks the heroes for a battle and their places, opposite the enemy.</summary>
public sealed partial class UIDupTeam : XUI
{
    public UIDupTeam() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;
}
