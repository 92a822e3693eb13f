/*
 * Shows one kingdom's record on a modal card, with buttons to its title screen and its map. Show
 * passes the record to the UI manager as event data, OnShow keeps it in server, and UpdateUI fills
 * the widgets from there. The listeners set in OnStart read server only when tapped, so they act
 * on the record shown last.
 */
namespace Crownmere;

/// <summary>A kingdom as its emperor sees it before he goes there.</summary>
public sealed class UIEarthEntry : XUI
{
    JsonTree server = new();

    public UIEarthEntry() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    int kid => server.GetInt("kid");

    public static void Show(JsonTree data) => UIMgr.instance.ShowUI("EarthEntryUI", data);

    public override void OnStart()
    {
        xButton("TitleBtn").SetListener(_ =>
        {
            UIEmpireTitle.Show($"{kid}");
            CloseUI();
        });
        // Travel passes this callback on to the world map; it closes the globe beneath as well as
        // this card.
        xButton("EnterBtn").SetListener(_ => UIEarthWorld.Travel(server, () =>
        {
            CloseUI();
            UIMgr.instance.CloseUI("EarthWorldUI");
        }));
    }

    public override void OnShow(XEvent e)
    {
        server = e.ps;
        UpdateUI();
    }

    public override void OnClickScreen() => CloseUI();

    public void UpdateUI()
    {
        var card = new KingdomCard(server);
        xLabel("KingId").SetText(card.Name(Servers.GetCurKid()));
        xLabel("Union").SetText(Localization.Get("teleport_function_38", card.Union != "" ? card.Union : Localization.Get("Maincity_292")));
        xLabel("Owner").SetText(card.King);
        card.CountProtection(xSubObject("Timer"));
        var throne = WorldController.GetWonderCfg(server.GetString("id"));
        // The first name that is neither null nor empty wins: the record's own, then the throne's
        // two. The throne may be null.
        string?[] pictures = [server.GetString("gImg"), throne?.GetString("pic_icon"), throne?.GetString("pic_key")];
        xWidget<Sprite>("CastleIcon").SetSpriteName(Array.Find(pictures, static picture => picture is not (null or "")));
        var title = server.GetString("serverTitle");
        xSubObject("EmpireTitle").SetActive(title != "");
        if (title != "")
            xWidget<Sprite>("EmpireTitle").SetSpriteName("empire_title_" + title);
        xSubObject("TitleBtn").SetPossible(Player.GetStringList("empireView.kids").Contains($"{kid}"));
        xWidget<UIGridEx>("buttons").Reposition();
    }
}
