namespace Crownmere;

/// <summary>The sockets of one piece, and the gems of the bag that could go there.</summary>
public sealed class UIGemSetBag : XUI
{
    const int LeastCells = 12;

    string m_equipIdu = "";

    public UIGemSetBag() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    LordEquipData Piece => Gear.GetEquipByIdu(m_equipIdu);

    XSelectGemTypeBar Kinds => xWidget<XSelectGemTypeBar>("XSelectGemTypeBar");

    XBagPopDetail Details => xWidget<XBagPopDetail>("EquipPopDetail");

    public static void Show(string eq_idu)
    {
        if (Features.CheckFeatureIsUnlock("GEM"))
            UIMgr.instance.ShowUI("GemSetBagUI", JsonTree.Create("eq_idu", eq_idu));
        else
            Features.ShowUnlockTip("GEM", false);
    }

    public override void OnStart()
    {
        base.OnStart();
        Details.Init(xWidget<ScrollView>("Scroll View"));
        Kinds.Init(() =>
        {
            UpdateBag();
            xWidget<ScrollView>("Scroll View").ResetPosition();
        });
        xWidget<EmptyState>("NoGems").SetNext(UIBuyGemBox.Show);
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        m_equipIdu = e.ps.GetString("eq_idu");
        Details.CloseEquipDetail();
        UpdateCurrentEquipDetail();
        Kinds.SetSelectType(0);
    }

    protected override void Refresh()
    {
        UpdateCurrentEquipDetail();
        UpdateBag();
    }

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
        xWidget<XList>("Gem").Fill(Enumerable.Range(1, GemController.GEM_MAX_POS), (socket, pos) =>
        {
            var isOpen = socket.GetComponent<XLordGemAttrView>()!.SetGemView(piece, pos);
            var gem = piece.GemData.GetString($"{pos}");
            socket.GetElement("Sprite").SetListener(_ =>
            {
                if (gem == "")
                    UIMgr.instance.ShowMessage(isOpen ? "gem_choose" : "gem_socket_closed");
                else
                    BeforeChange(() => Gems.GemSet("2", $"{pos}", gem, m_equipIdu, null, true));
            });
        });
    }

    void UpdateBag()
    {
        var gems = Kinds.Held();
        xWidget<EmptyState>("NoGems").Show(gems.Count == 0);
        xWidget<XList>("BagItemList").FillGrid(gems.Count == 0 ? 0 : Math.Max(gems.Count, LeastCells), gems, (box, gem) =>
        {
            box.showCount = true;
            box.SetItem(gem, Bag.GetItemCount(gem));
            box.SetListener(JsonTree.Empty, _ => Details.PopEquipDetail(box.gameObject, () => ShowDetails(gem)));
        });
    }

    void ShowDetails(string gem)
    {
        xLabel("Container/Name").SetText(ZemItemController.GetItemName(gem));
        GemController.ShowEffects(xWidget<XList>("Container/Attribute"), gem);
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
}
