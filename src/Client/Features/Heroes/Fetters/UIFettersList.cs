/*
 * Fills a list with one banner for each configured bond and marks those that the guide wants
 * handled. Show checks the unlock first and gives the tip instead of the page if it fails. OnShow
 * fills the banners, and Refresh then only updates their guide points.
 */
namespace Crownmere;

/// <summary>All bonds between heroes.</summary>
public sealed class UIFettersList : XUI
{
    const string Dots = "hero.fetters";

    public UIFettersList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show()
    {
        if (FettersController.CheckFunctionUnlock(out var tip))
            UIMgr.instance.ShowUI("FettersListUI");
        else
            UIMgr.instance.ShowMessage(tip!);
    }

    public override void OnStart()
    {
        Guide.SetEventListener(Dots, this, _ => Refresh());
        RefreshOn("heroView.had");
    }

    public override void OnShow(XEvent e)
    {
        xWidget<XList>("list").Fill(FettersController.GetAllFettersConfig(), static (banner, fetter) =>
        {
            // The bond's id becomes the banner's name because Refresh builds the guide key from
            // it: "hero.fetters.", then the id.
            banner.Name = fetter.m_id;
            banner.GetWidget<Label>("Label").SetText(fetter.LocalizationName);
            banner.GetWidget<XSpriteTexture>("picture").SetTexture(fetter.SmallBg);
            banner.SetListener(_ => UIFettersInfo.Show(fetter));
        });
        Refresh();
    }

    protected override void Refresh()
    {
        foreach (var banner in xWidget<XList>("list").gameObject.Children)
            banner.SetGuidePoint(Guide.IsNeedHandle($"{Dots}.{banner.Name}"));
    }
}
