/*
 * Shows a hint in a modal window; following it closes this window first and then opens
 * UITroopDetail in its place.
 */
namespace Crownmere;

/// <summary>Tells where soldiers are dismissed, and leads there.</summary>
public sealed class UIDisbandTroop : XUI
{
    public UIDisbandTroop() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("DisbandTroopUI");

    public override void OnStart()
    {
        xWidget<EmptyState>("hint").SetNext(() =>
        {
            CloseUI();
            UITroopDetail.Show();
        });
    }
}
