namespace Crownmere;

/// <summary>
/// How many of one item to use. It uses them itself, or only tells the number. For goods and mortar it proposes as many as a need asks for
/// and shows what there will be then.
/// </summary>
public sealed partial class UIUseItems : XUI
{
    const string Wall = "wall_hp", Red = Tints.Worse, AboveProtection = Tints.Strong;

    string m_itemID = "";
    int m_count, m_needNum;
    JsonTree m_itemCfg = JsonTree.Empty;

    public UIUseItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    enItemType Kind => (enItemType)m_itemCfg.GetInt("type");

    bool IsSupply => Kind is >= enItemType.GOLD_RES and <= enItemType.RICE_RES or enItemType.WALL_HP;

    /// <summary>What the item holds: a resource or a piece of the wall.</summary>
    string Resource => ZemItemController.ResType_Name(Kind);

    int PerItem => m_itemCfg.GetSubJsonTree("effect") is { Count: > 0 } effects ? effects.GetInt(effects.GetKeys()[0]) : 0;

    long Each => viewData!.GetInt64("each");

    XNumSelectProcessBar Number => xWidget<XNumSelectProcessBar>("NumSelectBar");

    /// <param name="count">How many there are.</param>
    /// <param name="needNum">The amount of a resource that is needed; of other items the number to begin with.</param>
    /// <param name="isUse">Uses the items and tells the reply; else the number comes back in "useNum".</param>
    /// <param name="title">Text key; so is the one beside the number.</param>
    /// <param name="get_cb">Leads to where there is more.</param>
    /// <param name="itemDesc">Stands in place of the number of owned items.</param>
    /// <param name="each">How much of the item goes each time, where that is more than one.</param>
    public static void ShowUI(string itemID, int count, int needNum, bool isUse, XCallbackFunc? cb, string title = "", string numTitle = "",
        Action? get_cb = null, string itemDesc = "", long each = 0) =>
            UIMgr.instance.ShowUI("UseItemsUI", JsonTree.Create("need_num", needNum, "item_id", itemID,
                "count", count, "isUse", isUse, "cb", cb, "title", title, "numTitle", numTitle, "get_cb", get_cb, "item_desc", itemDesc,
                "each", each));

    public override void OnStart()
    {
        RefreshOn("user_info.score", "wall_data.wall_info", "churchView.water");
        xButton("use").SetListener(_ => Use());
        xButton("btnGet").SetListener(_ =>
        {
            (viewData!["get_cb"] as Action)?.Invoke();
            CloseUI();
        });
    }

    public override void OnShow(XEvent e)
    {
        m_itemID = e.ps.GetString("item_id");
        m_count = e.ps.GetInt("count");
        m_needNum = e.ps.GetInt("need_num");
        m_itemCfg = ZemItemController.GetItemCfg(m_itemID) ?? JsonTree.Empty;
        ShowItem(e.ps.GetString("item_desc"), OrElse(e.ps.GetString("numTitle"), "word_number"));
        xLabel("label_title").SetTextKey(OrElse(e.ps.GetString("title"), "word_useItems"));
        xButton("use").SetTextKey(e.ps.GetString("title") is "" or "word_useItems" ? "word_use" : e.ps.GetString("title"));
        xSubObject("btnGet").SetActive(e.ps["get_cb"] is Action);
        xSubObject("use").Parent!.LayRow(gap: 14);

        Number.SetNum(GetMaxNum(m_count), XNumSelectProcessBar.NumDisplayFormat.Num_MaxNum, Refresh);
        Number.SetNum(Math.Max(1, IsSupply && m_needNum > 0 ? GetNeedCount(Resource, m_needNum, PerItem) : m_needNum));
    }

    /// <summary>How many items a need takes. Mortar only counts where all of it fits.</summary>
    public static int GetNeedCount(string res_Id, long need_num, int per_num)
    {
        if (per_num == 0)
            return 0;
        var missing = need_num - UIUseResourceItems.Owned(res_Id);
        return (int)((res_Id == Wall ? missing : missing + per_num - 1) / per_num);
    }

    static string OrElse(string text, string other) => text == "" ? other : text;

    void ShowItem(string text, string numTitle)
    {
        var box = xWidget<XZemViewBox>("vb");
        box.showCount = Each == 0;
        box.SetItem(m_itemID, m_count);
        xLabel("itemName").SetText(ZemItemController.GetItemName(m_itemCfg));
        foreach (var (name, shown) in (ReadOnlySpan<(string, bool)>)[("numInfo", text == ""), ("itemDesc", text != ""), ("MyRes", true)])
            xSubObject(name).SetActive(shown);
        if (text == "")
        {
            xLabel("numTitle").SetText(Localization.Get(numTitle) + ":");
            xLabel("num").SetText(XUtil.ToFormatString(m_count, 1));
            xSubObject("numInfo").LayRow(Pivot.Left, 6);
        }
        else
            xLabel("itemDesc").SetText(text);
    }

    void Use()
    {
        var number = Number.curNum;
        if (number < 1)
            UIMgr.instance.ShowMessage("formation_noSelectN");
        else if (viewData!.GetBool("isUse"))
            AskForWater(number, () => Bag.UseItems(m_itemID, number, OnUsed));
        else if (viewData["cb"] is XCallbackFunc choose)
        {
            CloseUI();
            choose(JsonTree.Create("useNum", number));
        }
    }

    void OnUsed(JsonTree reply)
    {
        CloseUI();
        (viewData!["cb"] as XCallbackFunc)?.Invoke(reply);
    }
}
