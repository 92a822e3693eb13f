/*
 * Shows up to two links whose addresses come from the player's data and are read anew whenever the
 * screen is shown. IsOffered tells whether at least one address is there; Show doesn't check that
 * itself.
 */
namespace Crownmere;

/// <summary>Leads to the terms of the game and to what becomes of the player's data.</summary>
public sealed class UIUserAgreementMessageBox : XUI
{
    static readonly (string Label, string Address, string Text)[] s_pages =
        [("url_1", "terms_url", "word_TermsOfService"), ("url_2", "privacy_url", "word_PrivacyPolicy")];

    public UIUserAgreementMessageBox() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static bool IsOffered => s_pages.Any(static page => Player.GetString(page.Address) != "");

    public static void Show() => UIMgr.instance.ShowUI("UserAgreementMessageBox");

    public override void OnShow(XEvent e)
    {
        foreach (var (label, property, text) in s_pages)
        {
            // The click handler keeps this value, so it opens the address as it was when the
            // screen was shown.
            var address = Player.GetString(property);
            xLabel(label).SetText(address == "" ? "" : $"[u]{Localization.Get(text)}[/u]");
            xSubObject(label).SetActive(address != "");
            xSubObject(label).SetListener(_ => WebPages.Open(address));
        }
    }
}
