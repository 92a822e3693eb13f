/*
 * Opens the HeroAttributeRuleUI screen as a dark modal and hands it no parameters.
 */
namespace Crownmere;

/// <summary>Explains the values of heroes.</summary>
public sealed class UIHeroAttributeRule : XUI
{
    public UIHeroAttributeRule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("HeroAttributeRuleUI", []);
}
