/*
 * Runs the imprint screen: the pages, the places around the dragon and the list for the current
 * place. A page tab leads to OnToggle, which goes on to IptPosClick or OpenStock; a list tab leads
 * to OnImprintToggle, which builds the list, picks an entry and draws both. m_select is an index
 * into m_list, so whoever replaces the list must set the index again before ShowList or
 * UpdateImprintSelect reads it. Refresh does the same when the bag or the imprints change, but
 * tries to keep the choice.
 */
namespace Crownmere;

/// <summary>
/// The imprints of the player's dragon. For each place he sees what he has and what can be cast, and wears, strengthens or casts one.
/// Another page shows all that lies in the store.
/// </summary>
public sealed partial class UIDragonImprint : XUI
{
    const string Page = "Imprint", Mine = "MyImprint", Castings = "ImprintCasting";
    const string Pearl = "BALL", Box = "SA_BOX2", Offers = "lair_seal";

    int m_curIptPos = 1;
    List<Imprint> m_list = [];

    /// <summary>The place of the chosen one in the list; -1 while there is none.</summary>
    int m_select = -1;

    public UIDragonImprint() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx Pages => xWidget<UIToggleEx>("pages");

    UIToggleEx Lists => xWidget<UIToggleEx>("lists");

    /// <summary>
    /// While no tab is set, this counts as the imprint page, whereas IsMine is then false.
    /// </summary>
    bool IsImprintPage => Pages.currentTab?.gameObject.Name != "Warehouse";

    bool IsMine => Lists.currentTab?.gameObject.Name == Mine;

    /// <summary>
    /// The screen opens only in the callback of MyImprint, so the request comes first.
    /// </summary>
    public static void Show() => Dragon.MyImprint(static _ => UIMgr.instance.ShowUI("DragonImprintUI"));

    public override void OnStart()
    {
        Pages.SetListener(OnToggle);
        Lists.SetListener(OnImprintToggle);
        xButton("btnAdd").SetListener(static _ => UIGetItem.Show("Item", Pearl));
        xButton("btnBox").SetListener(_ => OpenBox());
        xButton("btnSmelt").SetListener(static _ => UIDragonImprintSmelting.Show());
        UIMgr.instance.eventService.SetEventListener(CommonEventName.Fire1116Notification, this, OnPayNotice);
        RefreshOn("bagView.item_list", DragonController.Worn, DragonController.Stored);
    }

    public override void OnShow(XEvent e)
    {
        // Must come before SetTab, as OnToggle goes to the place that stands here.
        m_curIptPos = 1;
        Pages.SetTab(Page, true);
    }

    /// <summary>Shows all as it is now. What was chosen stays chosen.</summary>
    protected override void Refresh()
    {
        // Taken before m_list is replaced, because m_select only has a meaning for the old list.
        var chosen = m_list.ElementAtOrDefault(m_select);
        UpdateTop();
        if (!IsImprintPage)
            ShowStock();
        else
        {
            ShowPlaces();
            m_list = ListOf(m_curIptPos);
            // A worn imprint that grew from +3 to +4 is no longer equal to the old record, so Find
            // looks for the same item at that level or higher. If nothing fits, the first entry is
            // chosen.
            m_select = chosen is null ? DefaultOf(m_list)
                : Math.Max(0, Find(chosen));
            ShowList();
        }
    }

    /// <summary>Where an imprint stands now. It may have grown, or have been taken off.</summary>
    int Find(Imprint chosen) => m_list.IndexOf(chosen) is >= 0 and var same ? same : m_list.FindIndex(imprint =>
        imprint.Item == chosen.Item && imprint.IsWorn == chosen.IsWorn && imprint.Lv >= chosen.Lv) is >= 0 and var place ? place
        : m_list.FindIndex(imprint => imprint.Key == chosen.Key);

    /// <summary>Begins with what there is; a place without an imprint begins with what can be cast.</summary>
    static string GetImprintToggleName(int pos) => Imprint.Worn(pos) is not null || HasStored(pos) ? Mine : Castings;

    static bool HasStored(int pos) => Imprint.Stored().Any(imprint => imprint.Pos == pos);

    /// <summary>
    /// Without a suffix it asks about the whole place; with one, about a single list, as in
    /// "dragonNotice.imprint.pos.3.casting".
    /// </summary>
    static bool HasNews(int pos, string what = "") => Guide.IsNeedHandle($"dragonNotice.imprint.pos.{pos}{what}");

    void OnToggle()
    {
        xSubObject("ImprintView").SetActive(IsImprintPage);
        xSubObject("WarehouseView").SetActive(!IsImprintPage);
        // The old index belongs to the other page's list and must not carry over.
        m_select = -1;
        UpdateTop();
        if (IsImprintPage)
            IptPosClick(m_curIptPos);
        else
            OpenStock();
    }

    void UpdateTop()
    {
        xWidget<Amount>("balls").Show(Pearl, Cost.Owned(Pearl));
        xSubObject("pages/Imprint").SetGuidePoint(Guide.IsNeedHandle("dragonNotice.imprint"));
        // Only copies in the store can be smelted; what the dragon wears doesn't count.
        xSubObject("btnSmelt").SetPossible(Imprint.Stored().Any());
    }

    void IptPosClick(int pos)
    {
        // Set first, since ShowPlaces and the tab listener both read it. The list itself is filled
        // by OnImprintToggle.
        m_curIptPos = pos;
        xWidget<DragonStage>("stage").Show(Dragon.CurModel());
        ShowPlaces();
        Lists.SetTab(GetImprintToggleName(pos), true);
    }

    void ShowPlaces()
    {
        // The first half of the places goes left, the rest right. Places has to be even: with 7,
        // half would be 3 and the seventh place would get no cell.
        const int half = ImprintName.Places / 2;
        xWidget<XList>("left").Fill(Enumerable.Range(1, half), ShowPlace);
        xWidget<XList>("right").Fill(Enumerable.Range(half + 1, half), ShowPlace);
        xSubObject("lists/" + Mine).SetGuidePoint(HasNews(m_curIptPos, ".myIpt"));
        xSubObject("lists/" + Castings).SetGuidePoint(HasNews(m_curIptPos, ".casting"));
    }

    /// <summary>A green plus says that something for the place lies in the store.</summary>
    void ShowPlace(GameObject cell, int pos)
    {
        var box = cell.GetComponent<XZemViewBox>()!;
        // The copy without IsWorn leaves out the tick, which would say nothing here, where every
        // imprint shown is worn.
        if (Imprint.Worn(pos) is { } worn)
            (worn with { IsWorn = false }).ShowIn(box);
        else
        {
            box.Clear();
            box.SetIcon(HasStored(pos) ? "btn_lvjiahao" : "btn_huangjiahao");
        }
        cell.GetElement("selected").SetActive(pos == m_curIptPos);
        cell.SetGuidePoint(HasNews(pos));
        cell.SetListener(_ => IptPosClick(pos));
    }

    void OnImprintToggle()
    {
        // A place with nothing worn and nothing stored has no own list, so the tab goes back to
        // casting, and list and choice stay untouched.
        if (IsMine && GetImprintToggleName(m_curIptPos) != Mine)
        {
            UIMgr.instance.ShowMessage("dragonSignNoNow");
            Lists.SetTab(Castings, false);
            return;
        }
        m_list = ListOf(m_curIptPos);
        m_select = DefaultOf(m_list);
        ShowList();
    }

    List<Imprint> ListOf(int pos)
    {
        // What can be cast runs from the lowest grade up at level 0; the player's own list starts
        // with the worn imprint, then the best copies.
        if (!IsMine)
            return [.. ConfigManager.GetTable(DragonController.Castings).GetKeys()
                .Select(static id => new Imprint(id, 0)).Where(imprint => imprint.Pos == pos).OrderBy(static imprint => imprint.Grade)];
        var stored = Imprint.Stored().Where(imprint => imprint.Pos == pos).OrderByDescending(static imprint => imprint.Grade)
            .ThenByDescending(static imprint => imprint.Lv);
        return Imprint.Worn(pos) is { } worn ? [worn, .. stored] : [.. stored];
    }

    /// <summary>The next grade when it can be cast, else the one that was cast last.</summary>
    int DefaultOf(List<Imprint> list)
    {
        if (IsMine)
            return list.Count > 0 ? 0 : -1;
        var last = Dragon.GetImprintUnlockGrade(m_curIptPos);
        var next = list.FindIndex(imprint => imprint.Grade == last + 1 && Dragon.CanCastingImprint(m_curIptPos, imprint.Row));
        // After grade 2 this is grade 3 if it can be cast, else grade 2. When nothing was cast
        // yet, Max turns 0 into grade 1.
        return next >= 0 ? next : Math.Max(0, list.FindIndex(imprint => imprint.Grade == Math.Max(1, last)));
    }

    void ShowList()
    {
        var worn = Imprint.Worn(m_curIptPos);
        xWidget<XList>("list").Fill(m_list.Index(), (cell, entry) =>
        {
            var (place, imprint) = entry;
            imprint.ShowIn(cell.GetComponent<XZemViewBox>()!);
            // Among the castings, only the grade cast last keeps its colour; the player's own
            // imprints are never grey.
            cell.GetComponent<Widget>().SetGrey(!IsMine && imprint.Grade != Dragon.GetImprintUnlockGrade(m_curIptPos));
            cell.GetWidget<Sprite>("selected").SetGrey(false);
            cell.SetGuidePoint(IsMine ? IsBetter(imprint, worn) || CanEnhance(imprint) : CanCast(imprint));
            Choosable(cell, place);
        });
        UpdateImprintSelect();
    }

    void Choosable(GameObject cell, int place)
    {
        cell.GetElement("selected").SetActive(place == m_select);
        cell.SetListener(_ =>
        {
            m_select = place;
            // Moves the mark without filling the list again. This needs the parent's children to
            // stand in the order of m_list, with nothing else among them.
            foreach (var (i, other) in cell.Parent!.Children.Index())
                other.GetElement("selected").SetActive(i == place);
            UpdateImprintSelect();
        });
    }

    void OpenBox()
    {
        if (Bag.GetItemCount(Box) < 1)
            UIStoredValueNew.Show(Offers, "boss_tips11");
        else
            Bag.bagUseItem(Box, 1, WhileOpen(_ => Refresh()).Invoke);
    }

    void OnPayNotice(XEvent e)
    {
        // Other purchases raise this event too; an unknown id gives null and is passed over like a
        // foreign type.
        if (ConfigManager.GetConfig("payment_pc_h5", e.ps.GetString("data.info.id"))?.GetString("type") != Offers)
            return;
        Dragon.CheckDragonImprintRed();
        Refresh();
    }
}
