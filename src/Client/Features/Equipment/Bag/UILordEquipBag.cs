/*
 * Shows one place of the lord's equipment at a time, with the worn piece, the stored ones and the
 * details of a chosen one, or the forge materials on the last tab. Tabs, news and red dots lead to
 * UpdateUI, which reads the current tab and calls UpdatePlace or UpdateMaterialBag. UpdatePlace
 * sets m_curSelectBagType first, because Worn and Stored depend on it, then fills the panel and
 * the grid. Derived bags replace the data sources and actions through the virtual members and
 * leave this flow alone.
 */
namespace Crownmere;

/// <summary>
/// What the lord wears in one place, and what else he has for it; a last page shows the materials of the forge. The bags of the two
/// sets derive from this one.
/// </summary>
public class UILordEquipBag : XUI
{
    protected const string ByForge = "EquipBag";

    /// <summary>
    /// Tabs are named by number: "1" to "6" are parsed as ELordEquipType, and "7" is the materials
    /// page and also ends the loop over the places.
    /// </summary>
    const string ByLord = "lord", MaterialTab = "7";
    const int Columns = 6;

    static readonly Color s_missing = Palette.Ink.Fade(0.5f);

    /// <summary>The piece whose details were opened last.</summary>
    string? m_detailed;

    string m_open_from = ByLord;
    /// <summary>
    /// The bag's top offset as first laid out, to be restored after the materials page has moved
    /// it.
    /// </summary>
    int m_bagTop;

    public UILordEquipBag() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Set by UpdatePlace only. On the materials page it still holds the place shown before.
    /// </summary>
    protected ELordEquipType m_curSelectBagType { get; private set; } = ELordEquipType.HELMET;

    protected XBagPopDetail m_xbagPopDetail => xWidget<XBagPopDetail>("EquipPopDetail");

    protected virtual EquipController.EquipTypeEnum Set => EquipController.EquipTypeEnum.General;

    /// <summary>Red dots: of worn pieces that can be advanced, and of what the forge can do.</summary>
    protected virtual (string Worn, string Advance, string Materials) Dots => ("lord.equip", "B22.can_advance", "B22.mateial");

    protected LordEquipData Worn => WornAt(m_curSelectBagType);

    protected virtual List<LordEquipData> Stored => Gear.GetLordEquipBag(m_curSelectBagType, BestFirst);

    UIToggleEx Tabs => xWidget<UIToggleEx>("Category");

    ScrollView Grid => xWidget<ScrollView>("Scroll View");

    /// <param name="bag">The place to begin with.</param>
    /// <param name="open_from">"lord" marks the best piece for that place.</param>
    public static void Show(int bag, string open_from) => Open("LordEquipBagUI", bag, open_from);

    /// <summary>A row for each thing that a piece adds, as strong as it is.</summary>
    public static void UpdateEquipAttr(LordEquipData piece, XList list) => ShowEffects(list, piece.Effect);

    public override void OnStart()
    {
        // Read here, before UpdateUI changes the anchor for the first time.
        m_bagTop = xWidget<Widget>("Bag").TopAnchor.Absolute;
        m_xbagPopDetail.Init(Grid);
        Tabs.SetListener(UpdateUI);
        RefreshOn("lord.equip_bag", "bagView.item_list", "maincity.building_list");
        // The redraw waits for the next frame, under one name for all three nodes.
        foreach (var node in new[] { Dots.Worn, Dots.Advance, Dots.Materials })
            Guide.SetEventListener(node, this, _ => NextFrameOnce(nameof(UpdateUI), _ => UpdateUI()));
    }

    public override void OnShow(XEvent e)
    {
        // Closed before UpdateUI, because UpdatePlace keeps the details of the last piece as long
        // as their panel is active.
        m_xbagPopDetail.CloseEquipDetail();
        m_open_from = e.ps.GetString("open_from") is { Length: > 0 } opener ? opener : ByLord;
        xWidget<XModelPreviewer>("lord").PreviewModel(MainActorController.lordResPath, 1);
        // The tab is set with false and UpdateUI is called below. UpdateBagType passes true
        // instead and leaves the redraw to the tab's listener.
        Tabs.SetTab(e.ps.GetString("bag") is { Length: > 0 } place ? place : "1", false);
        UpdateUI();
    }

    /// <summary>Turns to the place "bag". Others call this by its name.</summary>
    public void UpdateBagType(JsonTree jt) => Tabs.SetTab($"{jt.GetInt("bag")}", true);

    protected static void Open(string screen, int bag, string open_from) =>
        UIMgr.instance.ShowUI(screen, JsonTree.Create("bag", bag, "open_from", open_from));

    /// <summary>
    /// Puts the higher quality first: for 5 and 3 the result is 3 - 5 = -2, so the first piece goes
    /// before the second.
    /// </summary>
    protected static int BestFirst(LordEquipData one, LordEquipData other) => other.Quality - one.Quality;

    /// <summary>
    /// Effects of 0 or less get no row. Without stars the second value label is left untouched;
    /// with them, a bonus of 0 clears it, so no old text remains, and any other is shown as "+" and
    /// the value.
    /// </summary>
    internal static void ShowEffects(XList list, JsonTree effects, JsonTree? stars = null) =>
        list.Fill(effects.Keys.Where(key => effects.GetFloat(key) > 0), (row, key) =>
            ShowEffect(row, key, effects.GetFloat(key), stars is null ? null : stars.GetFloat(key) == 0 ? ""
            : $"{Tints.Better}+{PropertyFormatMgr.FormatPropValue(key, stars.GetFloat(key))}[-]"));

    protected static void ShowEffect(GameObject row, string key, float value, string? more = null)
    {
        row.GetWidget<Label>("NameLbl").SetText(Localization.Get("buff_name_" + key));
        row.GetWidget<Label>("ValueLbl").SetText(PropertyFormatMgr.FormatPropValue(key, value));
        if (more is not null)
            row.GetWidget<Label>("ValueLbl2").SetText(more);
    }

    protected virtual LordEquipData WornAt(ELordEquipType place) => Gear.GetSingleLordEquipOn(place);

    protected override void Refresh() => UpdateUI();

    /// <summary>The materials of this set.</summary>
    protected virtual bool IsOwnMaterial(string id) => !Gear.AncientEqMateialList.Contains(id);

    /// <summary>Whether a place with nothing in the bag says so.</summary>
    protected virtual bool SaysEmpty(LordEquipData worn) => true;

    /// <summary>What a piece adds and the gems in it, on the panel of the worn piece or in the details of another.</summary>
    /// <param name="panel">"EquipDetail" or "Container".</param>
    protected virtual void ShowAttributes(LordEquipData piece, string panel)
    {
        // The panel name is the path prefix of the widgets, so the same code fills the worn piece
        // and the details.
        UpdateEquipAttr(piece, xWidget<XList>(panel + "/Attribute"));
        GemController.ShowSockets(xSubObject(panel + "/Gems"), piece);
        xSubObject(panel + "/Gems").SetListener(_ => UIGemSetBag.Show(piece.Idu!));
    }

    /// <summary>
    /// The change is handed on as a callback, so nothing is sent until the check calls it. The
    /// piece is the one captured at the click, even if another has been chosen since.
    /// </summary>
    protected virtual void Wear(LordEquipData piece) => BeforeChange(() =>
    {
        UIMgr.instance.PlaySound("sound/Compose_4");
        Gear.SetLordEquip(piece.Idu!, WhileOpen(_ => OnChange()), true);
    });

    protected virtual void TakeOff(LordEquipData piece) => BeforeChange(() =>
    {
        UIMgr.instance.PlaySound("sound/gem_2");
        Gear.OffLordEquip(piece.Site, piece.Idu!, WhileOpen(_ => OnChange()));
    });

    static void BeforeChange(Action change) => WorldMap.CheckIsOpenMesageBoxByMarchProfile("changeEquip", "open", _ => change()); // sic

    /// <summary>Shows what is worn now. What has moved leaves no details behind.</summary>
    protected void OnChange()
    {
        // Closed first, for otherwise UpdatePlace would find the old piece in the bag and keep its
        // details open.
        m_xbagPopDetail.CloseEquipDetail();
        UpdateUI();
    }

    /// <summary>
    /// The place is the worn piece's Site, or -1 for a piece from the bag.
    /// </summary>
    protected virtual void TakeApart(LordEquipData piece, int place) => Gear.EquipDecompose(place, piece.Idu!, null, piece, true);

    /// <summary>Wires the ways to the forge for a piece.</summary>
    protected virtual void ShowWays(LordEquipData piece, Button upgrade, string strengthen)
    {
        upgrade.SetListener(_ =>
        {
            UIMgr.instance.PlaySound("sound/Compose_2");
            UIForgeEquip.ShowAdvance(piece, ByForge, Set);
        });
        // A piece without a next level has nothing to become, and its button is marked so.
        upgrade.gameObject.SetPossible(piece.NextLvEquipId != "");
        upgrade.SetGuidePoint(CanAdvance(piece));
    }

    /// <summary>Whether a piece can become a better one now.</summary>
    protected bool CanAdvance(LordEquipData piece) =>
        Guide.IsNeedHandle($"{Dots.Worn}.can_advance.idu.{piece.Idu}") || Guide.IsNeedHandle($"{Dots.Advance}.idu.{piece.Idu}");

    void UpdateUI()
    {
        var isMaterials = Tabs.currentTab?.gameObject.Name == MaterialTab;
        xSubObject("EquipDetailView").SetActive(!isMaterials);
        // The materials page has no worn piece above the grid, so the bag grows upwards until its
        // top margin mirrors the bottom one: a bottom offset of 20 gives a top of -20. Other tabs
        // get the saved offset back.
        xWidget<Widget>("Bag").TopAnchor.Absolute = isMaterials ? -xWidget<Widget>("Bag").BottomAnchor.Absolute : m_bagTop;
        xWidget<Widget>("Bag").UpdateAnchors();
        // The grid's panel follows the bag, so it is updated after it.
        Grid.gameObject.GetComponent<Panel>()?.UpdateAnchors();
        if (isMaterials)
            UpdateMaterialBag();
        else
            UpdatePlace((ELordEquipType)int.Parse(Tabs.currentTab!.gameObject.Name));
        // Places 1 to 6 are redrawn whatever tab is open, since a change can touch the icon or dot
        // of another place.
        for (var place = 1; place < int.Parse(MaterialTab); place++)
            ShowPlace(xSubObject($"Category/{place}"), place);
        xSubObject("Category/" + MaterialTab).SetGuidePoint(Guide.IsNeedHandle(Dots.Materials));
    }

    /// <summary>What the lord wears in a place; without anything the shadow of what belongs there.</summary>
    void ShowPlace(GameObject box, int place)
    {
        var worn = WornAt((ELordEquipType)place);
        box.GetWidget<Sprite>("ground").SetSpriteName(worn.IsEmpty() ? "well" : $"quality_{worn.Quality}");
        var piece = box.GetWidget<Sprite>("piece");
        piece.SetSpriteName(worn.IsEmpty() ? $"EQ{place}_3" : ZemItemController.GetItemIcon(worn.Id));
        // White is set again for a worn piece, because the same box may have been faded while it
        // was empty.
        piece.Color = worn.IsEmpty() ? s_missing : Color.White;
        box.SetGuidePoint(Guide.IsNeedHandle($"{Dots.Advance}.site.{place}"));
    }

    void UpdatePlace(ELordEquipType place)
    {
        // Must come before the next line, as Worn and Stored both read this place.
        m_curSelectBagType = place;
        var (worn, stored) = (Worn, Stored);
        UpdateWorn(worn, stored.Count > 0);
        xSubObject("EmptyTip").SetActive(stored.Count == 0 && SaysEmpty(worn));
        xSubObject("NoMetailTip").SetActive(false);
        // News leave the player the piece that he looks at.
        var marked = m_xbagPopDetail.gameObject.Active ? stored.Find(piece => piece.Idu == m_detailed) : default;
        // A piece that is still in the bag gets its open details filled anew. If it is gone, or no
        // details were open, they are closed, and the best piece is marked only when the screen
        // was opened from "lord".
        if (!marked.IsEmpty())
            ShowDetails(marked);
        else
        {
            m_xbagPopDetail.CloseEquipDetail();
            marked = m_open_from == ByLord ? GetTopEquip(stored) : default;
        }
        var isForging = Gear.GetBuildForgingData(out var made);
        // Whole rows, with room for one more.
        xWidget<XList>("BagItemList").FillGrid(stored.Count == 0 ? 0 : (stored.Count / Columns + 1) * Columns, stored, (box, piece) =>
        {
            box.SetLordEquipItem(piece);
            box.SetRedPoint(CanAdvance(piece));
            // The piece now in the forge opens the forge when clicked; the others open their
            // details. Its mark is set both ways, so a reused box loses an old one.
            var isMade = isForging && piece == made;
            box.gameObject.GetElement("CurOn").SetActive(isMade);
            if (isMade)
                box.gameObject.SetListener(_ => OpenForge(piece));
            else
                box.SetListener(JsonTree.Empty, _ => PopEquipDetail(piece));
            // FillGrid restores a mark only for things that are strings, such as material ids, so
            // pieces are marked here. It runs after FillGrid has cleared the box.
            if (piece == marked)
                XZemViewBox.s_current = box;
        });
    }

    void UpdateMaterialBag()
    {
        // Details belong to a piece of equipment and would otherwise stay open over the materials.
        m_xbagPopDetail.CloseEquipDetail();
        var materials = Bag.GetLordEqMaterial().ConvertAll(static row => row.GetString("id")).FindAll(IsOwnMaterial);
        xSubObject("EmptyTip").SetActive(false);
        xSubObject("NoMetailTip").SetActive(materials.Count == 0);
        xLabel("TitleInfo1/Label").SetTextKey("equip_unweared");
        // Rounds up to whole rows without a spare one: 6 materials give 6 boxes, 7 give 12, and
        // none gives 0. The grid of pieces differs, as 6 pieces get 12 boxes there.
        xWidget<XList>("BagItemList").FillGrid((materials.Count + Columns - 1) / Columns * Columns, materials, static (box, id) =>
        {
            var count = Bag.GetItemCount(id);
            box.showCount = true;
            box.SetItem(id, count);
            box.SetRedPoint(EquipController.CheckMateialCanSync(id, count));
            box.SetListener(JsonTree.Empty, _ => UIEquipMaterial.Show(id, UIEquipMaterial.Type.Synthetic));
        });
    }

    void UpdateWorn(LordEquipData worn, bool hasOthers)
    {
        xSubObject("NoEquipTip").SetActive(worn.IsEmpty());
        xSubObject("EquipDetail").SetActive(!worn.IsEmpty());
        // The first title appears only when the place is bare and the bag has nothing for it;
        // otherwise the title stands for the unworn pieces below.
        xLabel("TitleInfo1/Label").SetText(Localization.Get(worn.IsEmpty() && !hasOthers ? "geteQuipment" : "equip_unweared")); // sic
        // The panel is hidden by now, so its old texts and listeners can stay.
        if (worn.IsEmpty())
            return;
        xWidget<XZemViewBox>("SelectVb").SetLordEquipItem(worn);
        xLabel("NameG/NameLbl").SetText(worn.LocalizationName);
        xLabel("NameG/LvLbl").SetText(BuildingStars.Level(worn.eq_lv));
        ShowAttributes(worn, "EquipDetail");
        xButton("UnInstallEquip").SetListener(_ => TakeOff(worn));
        // The strings are paths within the panel of the worn piece; ShowDetails passes those of
        // the details instead.
        ShowWays(worn, xButton("GemDetail/Upgrade"), "GemDetail/btnStrengthen");
        xButton("GemDetail/UnInstall").SetListener(_ =>
        {
            UIMgr.instance.PlaySound("sound/Compose_3");
            m_xbagPopDetail.CloseEquipDetail();
            // A worn piece is named by its Site, unlike one from the bag.
            TakeApart(worn, worn.Site);
        });
    }

    /// <summary>The best piece that the lord may wear.</summary>
    static LordEquipData GetTopEquip(List<LordEquipData> pieces) =>
        pieces.Where(static piece => Lord.level >= piece.need_lordlv).OrderByDescending(static piece => piece.Quality).FirstOrDefault();

    /// <summary>
    /// The details are filled by a callback that the popup receives, not before it is asked to
    /// open.
    /// </summary>
    void PopEquipDetail(LordEquipData piece) => m_xbagPopDetail.PopEquipDetail(null, () => ShowDetails(piece));

    void ShowDetails(LordEquipData piece)
    {
        // Remembered so that UpdatePlace can find the same piece again after news, when the list
        // has been fetched anew.
        m_detailed = piece.Idu;
        xWidget<XZemViewBox>("ChosenVb").SetLordEquipItem(piece);
        xLabel("ChosenName").SetText(piece.LocalizationNameWithLv);
        ShowAttributes(piece, "Container");
        // A piece can be put on only from the page of the place it belongs to.
        xSubObject("EquipBtn").SetActive(piece.Site == (int)m_curSelectBagType);
        xButton("EquipBtn").SetListener(_ => Wear(piece));
        ShowWays(piece, xButton("UpgradeBtn"), "StrengthenBtn");
        xButton("DecomposeBtn").SetListener(_ =>
        {
            UIMgr.instance.PlaySound("sound/Compose_3");
            // -1 says that the piece lies in the bag and is not worn.
            TakeApart(piece, -1);
        });
    }

    void OpenForge(LordEquipData piece)
    {
        // A piece without a lower level is being forged from materials and opens the plain forge.
        // Any other is being advanced, so the forge opens with the id of the level it comes from.
        if (piece.LastLvEquipId == "")
            UIForgeEquip.ShowForge(piece.Id, ByForge, Set);
        else
            UIForgeEquip.ShowAdvance(piece.LastLvEquipId, piece.Idu!, ByForge, Set);
    }
}
