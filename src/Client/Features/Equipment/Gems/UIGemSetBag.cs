/*
 * Shows the sockets of one piece beside the gems of the bag, and sends gem changes for that piece.
 * Show passes only the piece's idu; OnShow keeps it in m_equipIdu, and Piece looks the piece up by
 * it on each read, so Refresh draws what the gear holds at that moment. The gem changes sent here
 * go through BeforeChange first.
 */
namespace Crownmere;

/// <summary>The sockets of one piece, and the gems of the bag that could go there.</summary>
public sealed class UIGemSetBag : UIBaseGems
{
    string m_equipIdu = "";

    protected override (string List, string Scroll, int LeastCells) Shelf => ("BagItemList", "Scroll View", 12);

    LordEquipData Piece => Gear.GetEquipByIdu(m_equipIdu);

    public static void Show(string eq_idu) => Open("GemSetBagUI", JsonTree.Create("eq_idu", eq_idu));

    public override void OnShow(XEvent e)
    {
        // Has to be set before the lines below, since they read Piece, which would otherwise look
        // up the idu of an earlier showing.
        m_equipIdu = e.ps.GetString("eq_idu");
        Details.CloseEquipDetail();
        UpdateCurrentEquipDetail();
        Kinds.SetSelectType(0);
    }

    protected override void Refresh()
    {
        UpdateCurrentEquipDetail();
        UpdateGems();
    }

    protected override void ShowButtons(string gem)
    {
        xSubObject("UpgradeBtn").SetPossible(!Piece.IsEmpty());
        xButton("UpgradeBtn").SetListener(_ => BeforeChange(() =>
        {
            Gems.GemSet("1", "", gem, m_equipIdu, null, true);
            UIMgr.instance.PlaySound("sound/gem_1");
            Details.CloseEquipDetail();
        }));
        xSubObject("FusionBtn").SetActive(GemController.CanCompose(gem));
        xButton("FusionBtn").SetListener(_ => UIGemCompose.Show(gem));
    }

    /// <summary>
    /// Runs the change only from the callback of the world map's check, so nothing is sent until
    /// that check calls back.
    /// </summary>
    static void BeforeChange(Action change) =>
        WorldMap.CheckIsOpenMesageBoxByMarchProfile("changeEquip", "open", _ => change()); // sic

    void UpdateCurrentEquipDetail()
    {
        var piece = Piece;
        xSubObject("Piece").SetActive(!piece.IsEmpty());
        xSubObject("NoEquipDes").SetActive(piece.IsEmpty());
        if (piece.IsEmpty())
            return;
        xWidget<XZemViewBox>("SelectVb").SetLordEquipItem(piece);
        xLabel("NameG/NameLbl").SetText(piece.LocalizationName);
        xLabel("NameG/LvLbl").SetText(BuildingStars.Level(piece.eq_lv));
        UILordEquipBag.UpdateEquipAttr(piece, xWidget<XList>("Piece/Attribute"));
        // Sockets count from 1 and GemData keys them by that number as text, so the second socket
        // reads "2".
        xWidget<XList>("Gem").Fill(Enumerable.Range(1, GemController.GEM_MAX_POS), (socket, pos) =>
        {
            var isOpen = socket.GetComponent<XLordGemAttrView>()!.SetGemView(piece, pos);
            var gem = piece.GemData.GetString($"{pos}");
            socket.GetElement("Sprite").SetListener(_ =>
            {
                // A filled socket sends its gem with its own number, unlike the bag's button,
                // which sends an empty position. Without a gem there is only a message, and isOpen
                // picks which.
                if (gem == "")
                    UIMgr.instance.ShowMessage(isOpen ? "gem_choose" : "gem_socket_closed");
                else
                    BeforeChange(() => Gems.GemSet("2", $"{pos}", gem, m_equipIdu, null, true));
            });
        });
    }
}
