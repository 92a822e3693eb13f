/*
 * Lets the player compose a material into the next member of its chain or split it into the
 * previous one. SetCurItemId looks up both neighbours through Take and selects a tab; OnTab then
 * settles the mode and calls CountAnew, which refills ids_count and redraws the page. Split and
 * Compose send the request, play an animation when the answer comes and end in Finish, which
 * counts anew. While CanOperateUI isn't Idle, choices, tabs, new requests and bag changes are
 * ignored, because the animation works on the same ids and counts.
 */
namespace Crownmere;

/// <summary>Makes materials of the forge from lower ones, and splits them again.</summary>
public sealed partial class UIEquipMaterial : XUI
{
    /// <summary>What the smith may not be disturbed in.</summary>
    const int Idle = 0, Composing = 1, Splitting = 2;

    /// <summary>
    /// States that GetMateialCanSyncOrSplit returns: 0 means neither is possible, and ClampType
    /// leaves the mode alone for values other than these two.
    /// </summary>
    const int CanSplitOnly = 2, CanComposeOnly = 1;

    /// <summary>
    /// The next id is what composing the chosen material makes, the last id what splitting it
    /// gives. An empty one means that the chain ends there.
    /// </summary>
    string m_itemId = "", m_nextItemId = "", m_lastItemId = "";
    Type m_type;

    /// <summary>The number that the page has proposed.</summary>
    int m_proposed;

    /// <summary>All members of the chosen chain and how many there are, as the player sees them.</summary>
    Dictionary<string, long> ids_count = [];

    public enum Type
    {
        Synthetic, Split,
    }

    public UIEquipMaterial() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>
    /// Leaves Idle when the server's answer arrives, not when the request is sent, and returns to
    /// it in Finish or when the page opens or closes.
    /// </summary>
    public int CanOperateUI { get; private set; }

    XInputNumLrCtrl Amount => xWidget<XInputNumLrCtrl>("NumCrtl"); // sic

    XSynthesisView View => xWidget<XSynthesisView>("view");

    public static void Show(string itemId, Type type)
    {
        if (!Features.CheckFeatureIsUnlock("B22"))
            UIMgr.instance.ShowMessage(Features.GetUnlockTip("B22"));
        else if (itemId == "")
            GlobalManager.LogException(new ArgumentException("itemId IsNullOrEmpty"));
        else
            UIMgr.instance.ShowUI("EquipMaterialUI", JsonTree.Create("itemId", itemId, "toggle", type));
    }

    /// <summary>Opens where a material can be made, or else won by splitting.</summary>
    public static void ShowTarget(string itemId)
    {
        // To make the wanted material, the page must open on its neighbour: the lower one is
        // composed into it, the higher one split into it.
        EquipController.GetMateialCanSyncOrSplit(itemId, out var next, out var last);
        if (last != "")
            Show(last, Type.Synthetic);
        else if (next != "")
            Show(next, Type.Split);
    }

    /// <param name="state">What can be done with a material, as <see cref="EquipController.GetMateialCanSyncOrSplit(string)"/>
    /// says.</param>
    public static Type ClampType(Type cur_type, int state) => state switch
    {
        CanComposeOnly => Type.Synthetic,
        CanSplitOnly => Type.Split,
        _ => cur_type,
    };

    public override void OnStart()
    {
        xWidget<UIToggleEx>("Toggle").SetListener(OnTab);
        xButton("SyntheticBtn").SetListener(_ => Compose());
        xButton("SplitBtn").SetListener(_ => Split(), "decompose_1");
        xButton("matLeftBtn").SetListener(_ => Turn(-1));
        xButton("matRightBtn").SetListener(_ => Turn(1));
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        // Must come before SetCurItemId, since OnTab returns without drawing anything unless the
        // page is idle.
        CanOperateUI = Idle;
        SetCurItemId(e.ps.GetString("itemId"), e.ps.GetEnum<Type>("toggle"));
    }

    public override void OnClose(XEvent e)
    {
        CanOperateUI = Idle;
        // What still flies belongs to this visit; the next one may be about another material.
        View.CancelCalls();
    }

    public void UpdateUI()
    {
        UpdateMaterialViewVB(false);
        UpdateViewList();
    }

    /// <summary>More may come into the bag while the player chooses. The number that he has chosen stays.</summary>
    protected override void Refresh()
    {
        // During an animation ids_count holds intermediate numbers that differ from the bag on
        // purpose; Finish catches up with the bag afterwards.
        if (CanOperateUI != Idle || ids_count.All(static one => Bag.GetItemCount64(one.Key) == one.Value))
            return;
        // Both are read before CountAnew, which overwrites the number and the proposal. With 5
        // proposed and 3 entered, 3 is put back; if it still says 5, the new proposal stands.
        var (chosen, isHis) = (Amount.Number, Amount.Number != m_proposed);
        CountAnew();
        if (isHis)
            Amount.Number = chosen;
    }

    void SetCurItemId(string id, Type mode)
    {
        // Take comes first because ClampType needs the state and OnTab needs the neighbours that
        // it stores.
        var state = Take(id);
        if (state == 0)
        {
            GlobalManager.LogException(new ArgumentException("state == 0, item_id=" + id));
            CloseUI();
            return;
        }
        xWidget<UIToggleEx>("Toggle").SetTab($"{ClampType(mode, state)}", true);
    }

    int Take(string id)
    {
        m_itemId = id;
        return EquipController.GetMateialCanSyncOrSplit(id, out m_nextItemId, out m_lastItemId);
    }

    void OnTab()
    {
        if (CanOperateUI != Idle)
            return;
        // The tab objects must be named exactly like the members of Type; Enum.Parse throws for
        // another name.
        m_type = Enum.Parse<Type>(xWidget<UIToggleEx>("Toggle").currentTab!.gameObject.Name);
        var isSplit = m_type == Type.Split;
        xLabel("TitleBG/title").SetText(Localization.Get(isSplit ? "word_Split" : "word_synthesis"));
        xSubObject("SplitBtn").SetActive(isSplit);
        xSubObject("SyntheticBtn").SetActive(!isSplit);
        // The chosen material may be at the end of its chain where this mode can't work. In a
        // chain a, b, c, splitting with a chosen moves on to b, and composing with c chosen moves
        // back to b. The new choice has the neighbour needed, so this happens just once.
        if ((isSplit ? m_lastItemId : m_nextItemId) == "")
        {
            SetCurItemId(isSplit ? m_nextItemId : m_lastItemId, m_type);
            return;
        }
        CountAnew();
    }

    void CountAnew()
    {
        // Members that the player lacks are kept with a count of 0. The keys follow the chain from
        // its lowest member, which UpdateViewList relies on to leave out the lowest for splitting
        // and the highest for composing.
        ids_count = EquipController.GetItemIds(m_itemId).ToDictionary(static id => id, Bag.GetItemCount64);
        UpdateChains();
        UpdateUI();
    }

    void UpdateMaterialViewVB(bool onlyInputNum)
    {
        var owned = ids_count.GetValueOrDefault(m_itemId);
        var isSplit = m_type == Type.Split;
        var most = isSplit ? (int)owned : EquipController.GetCanSyntheticMaterialNums(m_nextItemId, GlobalManager.IS_NEW_MAP);
        if (!onlyInputNum)
            View.SetViewBox(isSplit ? m_itemId : m_nextItemId, isSplit ? m_lastItemId : m_itemId,
                isSplit ? ForgeMaterials.Ratio : owned, XSynthesisView.Plain);
        Amount.SetMinMax(1, most);
        Amount.ResetDividingValue();
        Amount.ShowMax = true;
        // Marks how many can be made from the level directly below; numbers above the mark also
        // use up lower levels. With 3 made directly and 8 at most, the range is 1 to 8 and the
        // proposal 3, so the costlier way is taken only when the player asks for it.
        if (!isSplit)
            Amount.SetDividingValue(EquipController.GetCanSyntheticMaterialNums(m_nextItemId, false));
        Amount.Number = isSplit ? most : Amount.DividingValue;
        // Read back from the control, so that Refresh compares with the number that it really
        // holds.
        m_proposed = Amount.Number;
        xLabel("cur_tip").SetText(Localization.Get(isSplit ? "forging_rule_decompose" : "forging_rule_compose"));
        var isEmpty = isSplit && owned == 0;
        xSubObject("np_btng").SetActive(isEmpty);
        Amount.gameObject.SetActive(!isEmpty);
        xSubObject(isSplit ? "SplitBtn" : "SyntheticBtn").SetPossible(most > 0);
    }

    /// <summary>The members of the chain that can be chosen.</summary>
    void UpdateViewList() => xWidget<XList>("xlist").Fill(
        m_type == Type.Split ? ids_count.Keys.Skip(1) : ids_count.Keys.SkipLast(1), (cell, id) =>
    {
        var box = cell.GetComponent<XZemViewBox>()!;
        box.showCount = true;
        // Taken from ids_count instead of the bag, so that a composition over several steps can
        // show its counts in between.
        box.SetItem(id, ids_count[id]);
        box.selected?.SetActive(id == m_itemId);
        cell.SetListener(_ => Choose(id));
    });

    void Choose(string id)
    {
        if (CanOperateUI == Idle)
            SetCurItemId(id, m_type);
    }

    void Split()
    {
        if (CanOperateUI == Idle)
            Gear.ItemDecompose(m_itemId, Amount.Number, WhileOpen(info =>
            {
                CanOperateUI = Splitting;
                View.FlyRoundFromCenter(() => Finish(info));
            }), true);
    }

    void Compose()
    {
        if (CanOperateUI != Idle)
            return;
        // Kept in locals so that the check, the question and the request all speak of the same
        // material and number, whatever is chosen while the question is open.
        var (id, number) = (m_nextItemId, Amount.Number);
        if (EquipController.GetCanSyntheticMaterialNums(id, false) >= number)
        {
            Gear.ItemCompose(id, number, WhileOpen(info =>
            {
                CanOperateUI = Composing;
                View.FlyToCenter(() => Finish(info));
            }), true);
            return;
        }
        // One tree serves twice: the question lists it, and ShowAutoSyntheticEffect later walks
        // through it step by step, adding what each step makes.
        var used = EquipController.SyntheticNeedMaterial(id, number, true);
        UIMgr.instance.AskDaily(ZemShopController.KeyOf(ZemShopController.EUseDiamondTipFlag.SYNTHESIS_LORD_EQUIP_MATERAL_TIP),
            answer => UISyntheticLordEqMaterial.Show(used, answer), () => Gear.ItemCompose(id, number, WhileOpen(info =>
            {
                CanOperateUI = Composing;
                ShowAutoSyntheticEffect(used, info);
            }), true));
    }

    /// <summary>Shows the new state and lets what was won fly to the bag.</summary>
    void Finish(JsonTree info)
    {
        // The bag's counts replace those that the animation has left in ids_count.
        CanOperateUI = Idle;
        ZemItemController.FlowAddItem(info.GetSubJsonTreeList("syncItem"));
        CountAnew();
    }
}
