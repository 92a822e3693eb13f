/*
 * Shows two kinds of mounts: normal ones form a ladder climbed by data's grade, special ones are
 * owned one by one under data's "special". StateOf turns a row into Own, Next or Far, and
 * selectMountId names the mount in the middle. Redrawing is a chain: ShowList picks a mount,
 * FillList fills the cards, UpdateMountInfo shows the details and UpdatePrice the cost; a smaller
 * change enters it further down. Answers from Stable are put into data before the redraw, and both
 * purchases pass through Pay.
 */
namespace Crownmere;

/// <summary>The lord's stable: what each mount gives, which one he rides, and what the next one costs.</summary>
public sealed class UIMount : XUI
{
    const string Normal = "normal", Special = "special";
    /// <summary>
    /// StateOf clamps a difference of grades to these values, so they must stay 0, 1 and 2.
    /// </summary>
    const int Own = 0, Next = 1, Far = 2;

    JsonTree data = new();
    string selectMountId = "";

    public UIMount() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    UIToggleEx toggle => xWidget<UIToggleEx>("Toggle");

    /// <summary>
    /// Without a live tab the kind is Normal.
    /// </summary>
    string m_type => toggle.currentTab.Alive()?.gameObject.Name == Special ? Special : Normal;

    int Grade => data.GetInt("grade");

    /// <summary>
    /// Find gives an empty pair with a null Row when the id isn't among the rows of this kind,
    /// hence the empty tree.
    /// </summary>
    JsonTree Selected => ZemMountController.Rows(m_type).Find(mount => mount.Key == selectMountId).Row ?? JsonTree.Empty;

    public static void Show() => Stable.GetMountView(static info => UIMgr.instance.ShowUI("MountUI", info));

    public override void OnStart()
    {
        toggle.SetListener(ShowList);
        // An advance patches two keys of data and lets ShowList move on to the new best mount. An
        // exchange replaces data whole and keeps the selection.
        xButton("upgradeBtn").SetListener(_ => Pay("advance", () => Stable.UpgradeNormalMount(WhileOpen(info =>
        {
            (data["grade"], data["on"]) = (info.GetInt("grade"), info.GetString("on"));
            ShowList();
        }))));
        xButton("exchangeBtn").SetListener(_ => Pay("exchange", () => Stable.ExchangeSpecialMount(selectMountId, WhileOpen(info =>
        {
            // He sees what he has got, not another mount with a price.
            data = info;
            FillList();
        }))));
        Guide.SetEventListener("lord.mount", this, _ => ShowDots());
        // What the bag holds decides whether a price can be paid, so the details are redrawn when
        // it changes, with the selection kept.
        RefreshOn("bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        data = e.ps;
        toggle.SetTab(Normal, true);
        ShowDots();
    }

    protected override void Refresh() => UpdateMountInfo();

    void ShowDots()
    {
        foreach (var kind in (ReadOnlySpan<string>)[Normal, Special])
            xSubObject($"Toggle/{kind}").SetGuidePoint(Guide.IsNeedHandle("lord.mount." + kind));
    }

    /// <summary>
    /// With Grade 3, a normal mount of grade 2 gives -1 and is clamped to Own, grade 4 gives Next,
    /// and grade 6 gives 3 and is clamped to Far. Special mounts are Own or Next, so the refusal
    /// for Far ones doesn't touch them.
    /// </summary>
    int StateOf(JsonTree row) => m_type == Special ? data.HaveOwnValue("special." + row.GetString("grade")) ? Own : Next
        : Math.Clamp(row.GetInt("grade") - Grade, Own, Far);

    /// <summary>Begins with the best mount that the lord has, or with the first one.</summary>
    void ShowList()
    {
        var mounts = ZemMountController.Rows(m_type);
        // The last own row is the best one just as long as Rows lists grades in rising order. At
        // grade 0 none is own and Key is null, so the first row is taken, as on the special tab;
        // with no rows the id is empty.
        selectMountId = (m_type == Normal ? mounts.FindLast(mount => StateOf(mount.Row) == Own).Key : null)
            ?? mounts.FirstOrDefault().Key ?? "";
        FillList();
    }

    void FillList()
    {
        xWidget<XList>("list").Fill(ZemMountController.Rows(m_type), (card, mount) =>
        {
            // The card's listener keeps this state, so a new grade or a new special mount needs
            // FillList, not just UpdateMountInfo.
            var state = StateOf(mount.Row);
            card.Name = mount.Key;
            card.GetWidget<XModelPreviewer>("preview").PreviewModel(mount.Row.GetString("res_path"), 1);
            card.GetElement("texture").SetActive(state != Own);
            card.GetWidget<Label>("lbl").SetText(state == Own ? "" : Localization.Get(state == Next ? "word_notActivated2" : "mount_far"));
            card.SetListener(_ =>
            {
                if (state == Far)
                {
                    UIMgr.instance.ShowMessage("mount_tips8");
                    return;
                }
                selectMountId = mount.Key;
                UpdateMountInfo();
            });
        });
        UpdateMountInfo();
    }

    void UpdateMountInfo()
    {
        var (row, isSpecial) = (Selected, m_type == Special);
        var (state, id) = (StateOf(row), row.GetString("mount_id"));
        foreach (var card in xWidget<XList>("list"))
            card.gameObject.GetElement("select").SetActive(card.gameObject.Name == selectMountId);
        xWidget<XModelPreviewer>("model").PreviewModel(row.GetString("res_path"), 1);
        xLabel("mountName").SetText(Localization.Get("mount_name_" + row.GetString("name")));
        // The tip names the grade before this one, 3 for a mount of grade 4; grade 1 has none
        // before it.
        xSubObject("tip").SetActive(state == Next && !isSpecial && row.GetInt("grade") > 1);
        xLabel("tip").SetText(isSpecial ? "" : Localization.Get("mount_tips3", row.GetInt("grade") - 1));

        var isRidden = data.GetString("on") == id;
        xSubObject("btn").SetActive(state == Own);
        xButton("btn").SetTextKey(isRidden ? "mount_rest" : "mount_ride");
        xButton("btn").SetBack(isRidden);
        // Set on each redraw, because it holds the id and isRidden of the mount shown now. After
        // the answer "on" is changed and the redraw turns the button round.
        xButton("btn").SetListener(_ => Stable.UpgradeMountOn(isRidden ? "" : id, row.GetString("grade"),
            isRidden ? LookRules.Rest : isSpecial ? LookRules.RideSpecial : LookRules.RideNormal, WhileOpen(_ =>
            {
                data["on"] = isRidden ? "" : id;
                UpdateMountInfo();
            })));

        xLabel("curArr").SetTextKey(isSpecial || Grade < 1 ? "word_additionalAttributes" : "Maincity_108");
        // On the normal tab these are the gains of the lord's grade, not of the selected mount. At
        // grade 0 those of grade 1 are shown, which is why hasNext below is false there.
        ShowAttributes("curList",
            isSpecial ? ZemMountController.GetSpecialMountCp(id) : ZemMountController.GetNormalMountCp(Math.Max(1, Grade)), "");
        var hasNext = !isSpecial && Grade >= 1 && ZemMountController.Rows(Normal).Exists(mount => mount.Row.GetInt("grade") == Grade + 1);
        xSubObject("next").SetActive(hasNext);
        xSubObject("gains").LayRow(gap: 10);
        if (hasNext)
            ShowAttributes("nextList", ZemMountController.GetNormalMountCp(Grade + 1), Tints.Better);
        UpdatePrice(isSpecial, state);
    }

    void ShowAttributes(string list, JsonTree attributes, string tint) =>
        xWidget<XList>(list).Fill(attributes.GetKeysArray(), (line, key) =>
        {
            line.GetWidget<Label>("propName").SetTextKey("buff_name_" + key);
            line.GetWidget<Label>("propValue").SetText($"{tint}+{PropertyFormatMgr.FormatPropValue(key, attributes.GetFloat(key))}");
        });

    /// <summary>What the next grade costs, or a special mount that the lord lacks.</summary>
    (string Item, int Count) Price(string way)
    {
        // The cost of a step stands in the row that the lord is on, not in the one he reaches:
        // grade 3 pays what row 3 says. Grade 0 has no row of its own and reads row 1.
        var row = way == "advance"
            ? ZemMountController.Rows(Normal).Find(mount => mount.Row.GetInt("grade") == Math.Max(1, Grade)).Row
            : Selected;
        var price = row?.GetSubJsonTree(way);
        // The first key is the item and its value the count; further keys are ignored. A missing
        // row or price gives an empty item and 0.
        return price?.GetKeys() is [var item, ..] ? (item, price.GetInt(item)) : ("", 0);
    }

    void UpdatePrice(bool isSpecial, int state)
    {
        // The top is reached when no row has the next grade, so a gap in the grades would count as
        // the top too.
        var hasTop = !ZemMountController.Rows(Normal).Exists(mount => mount.Row.GetInt("grade") == Grade + 1);
        xSubObject("max").SetActive(!isSpecial && hasTop);
        xSubObject("price").SetActive(isSpecial ? state != Own : !hasTop);
        xSubObject("upgradeBtn").SetActive(!isSpecial);
        xSubObject("exchangeBtn").SetActive(isSpecial);
        var (item, needed) = Price(isSpecial ? "exchange" : "advance");
        if (item == "")
            return;
        var owned = Bag.GetItemCount(item);
        xWidget<XZemViewBox>("vb").SetItem(item, needed);
        xLabel("name").SetText(ZemItemController.GetItemName(item));
        xLabel("ownLbl").SetText(XUtil.OutOf(owned, needed, Tints.Worse));
        xSubObject("upgradeBtn").SetPossible(owned >= needed);
        xSubObject("exchangeBtn").SetPossible(owned >= needed);
        // With 10 needed and 10 owned, the button stays for a special mount, where it opens
        // UIItemOutput. For an advance it goes, since its listener buys needed - owned, which
        // would be 0.
        xSubObject("add").SetActive(isSpecial ? owned <= needed : owned < needed);
        xButton("add").SetListener(_ =>
        {
            if (isSpecial)
                UIItemOutput.ShowSpecial(item, 8);
            else
                UIBuyItems.ShowUI(item, needed - owned);
        });
    }

    void Pay(string way, Action then)
    {
        // Price and bag are read at the tap, not taken from the last redraw, and the request is
        // made just when the count is enough.
        var (item, needed) = Price(way);
        if (Bag.GetItemCount(item) < needed)
            UIMgr.instance.ShowMessage("msg_code_202");
        else
            then();
    }
}
