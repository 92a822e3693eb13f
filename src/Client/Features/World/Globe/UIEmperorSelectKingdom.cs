/*
 * Fills a list from the ids in empireView.kids and hands a tapped one to SearchKingdom of the
 * globe screen.
 */
namespace Crownmere;

/// <summary>Lists the kingdoms of the empire, for the emperor; a tap turns the globe there.</summary>
public sealed class UIEmperorSelectKingdom : XUI
{
    public UIEmperorSelectKingdom() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("EmperorSelectKingdomUI");

    public override void OnShow(XEvent e) => UpdateUI();

    public override void OnClickScreen() => CloseUI();

    public void UpdateUI()
    {
        var own = Servers.GetCurKid();
        // The ids are stored as text; int.Parse throws on one that isn't a number, and the list
        // then stays unfilled.
        xWidget<XList>("list").Fill(Player.GetStringList("empireView.kids").ConvertAll(int.Parse), (row, kid) =>
        {
            row.GetWidget<Sprite>("Crest").SetSpriteName($"crest_{kid}");
            row.GetWidget<Label>("lblKingdom").SetText((kid == own ? Tints.Strong : "") + Localization.Get("globe_kingdom", kid));
            row.GetWidget<Button>("BtnGo").SetListener(_ => OnGoto(kid));
        });
    }

    public void OnGoto(int kid)
    {
        // If the globe screen isn't open, the ?. chain does nothing, and this list closes all the
        // same.
        UIMgr.instance.FindUI("EarthWorldUI")?.GetComponent<UIEarthWorld>()?.SearchKingdom(kid);
        CloseUI();
    }
}
