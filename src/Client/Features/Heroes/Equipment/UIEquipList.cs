/*
 * Lists the pieces from the bag that a hero can wear in one place, under the one worn now. Refresh
 * does all the drawing, both for OnShow and for the changes named in OnStart. It reads hero and
 * place from viewData each time, so the class holds no state of its own.
 */
namespace Crownmere;

/// <summary>All that a hero could wear in a place, the strongest first.</summary>
public sealed class UIEquipList : XUI
{
    public UIEquipList() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string hero_id, int slot) =>
        UIMgr.instance.ShowUI("EquipListUI", JsonTree.Create("hero_id", hero_id, "pos", slot));

    public override void OnStart()
    {
        // The worn piece can be taken off or improved from here.
        RefreshOn("heroView.had", "bagView.hero_equip_new");
    }

    public override void OnShow(XEvent e)
    {
        Refresh();
    }

    protected override void Refresh()
    {
        var (id, place) = (viewData!.GetString("hero_id"), viewData.GetInt("pos"));
        var hero = Heroes.GetHeroByID(id) ?? JsonTree.Empty;
        var worn = HeroController.GetHeroEquip(hero, place);
        xSubObject("no_equip").SetActive(worn is null);
        xSubObject("CurEquip").SetActive(worn is not null);
        if (worn is not null)
            GearText.ShowHead(xSubObject("CurEquip"), hero, place, worn);

        var pieces = Bag.GetHeroPosCanOnEquipList(hero, place);
        // Comparing the other with the one turns the order round: of 50 and 80, the 80 comes
        // first.
        pieces.Sort(static (one, other) => ZemItemController.GetEquipStrength(other).CompareTo(ZemItemController.GetEquipStrength(one)));
        var list = xWidget<XScrollList>("SubPanel");
        var own = ZemItemController.GetEquipStrength(worn);
        // The callback captures this call's list and worn strength, so each refresh must set it
        // anew. It comes before Resize so that no row is drawn from the former list with the new
        // count.
        list.m_cb = (i, row, _) => ShowPiece(row, pieces[i], own, () => Heroes.SetEquip(id, place, pieces[i], _ => CloseUI()));
        list.Resize(pieces.Count);
        xWidget<EmptyState>("nothing").Show(pieces.Count == 0);
    }

    static void ShowPiece(GameObject row, JsonTree piece, int own, Action onWear)
    {
        var box = row.GetWidget<XZemViewBox>("view_box");
        var strength = ZemItemController.GetEquipStrength(piece);
        box.SetItem(piece);
        box.SetLblText(piece.GetInt("num") > 1 ? $"{piece.GetInt("num")}" : "");
        box.SetStar(HeroController.GetHeroEquipLv(piece));
        GearText.ShowName(row, piece);
        // The gain over the worn piece: 120 against 100 shows +20, 80 shows -20, and equal
        // strength shows 0.
        row.GetWidget<Label>("strength").SetText(Change.Judge($"{strength - own:+#,0;-#,0;0}", strength - own));
        row.GetWidget<Button>("button").SetListener(_ =>
        {
            UIMgr.instance.PlaySound("sound/click_Wear", OtherManager.Voice_Sound);
            onWear();
        });
    }
}
