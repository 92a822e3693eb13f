/*
 * Shows the lord's level with its progress, and below it one list: first the experience items from
 * the bag, then the other ways to gain experience. Opening the dialog and later changes in the
 * data both run through RefreshView, which builds everything again from the current values. The
 * other ways differ in whether and when they close the dialog.
 */
namespace Crownmere;

/// <summary>How far the lord is from his next level, and what helps him there: books from the bag and other ways.</summary>
public sealed class UIUseLordExpItems : XUI
{
    /// <summary>
    /// Serves both as the text key of its row and as the mark by which RefreshView drops that row
    /// at the highest level.
    /// </summary>
    const string Growth = "growth";

    /// <summary>Where else there is experience: name, text, icon, and what leads there.</summary>
    static readonly (string Name, string Text, string Icon, Action<UIUseLordExpItems> Open)[] s_otherWays =
    [
        ("dungeon_attack", "gain_lord_exp1", "btn_BARRIERALL", static dialog =>
        {
            dialog.Leave();
            UIFunctionButton.OpenWindow("BARRIERALL", null);
        }),
        ("seven_panel_101", "gain_lord_exp2", "btn_SEARCH", static dialog => dialog.Hunt()),
        (Growth, "gain_lord_exp3", "btn_GIFT", static _ => UIStoredValueNew.Show("lord", "boss_tips11")),
    ];

    public UIUseLordExpItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => UIMgr.instance.ShowUI("UseLordExpItemsUI");

    public override void OnStart() => RefreshOn("lord.exp", "lord.lv", "bagView.item_list");

    public override void OnShow(XEvent e) => RefreshView();

    public void RefreshView()
    {
        ShowLevel();
        var isFull = Lord.lordLv >= Lord.maxLv;
        // No callback is passed for the use; the list is redrawn through the keys registered in
        // OnStart.
        var rows = Bag.GetBagItemsByType(enItemType.LORD_EXP).OrderBy(static item => item.GetInt("sort"))
            .Select(static item => ItemRow.For(item.GetString("id"), () => Bag.bagUseItem(item.GetString("id"))));
        // A gift for growing helps nobody who is fully grown.
        var ways = s_otherWays.Where(way => !isFull || way.Name != Growth).Select(way => (Action<GameObject>)(row =>
            ItemRow.Show(row, way.Icon, Localization.Get(way.Name), Localization.Get(way.Text), "word_goTo", () => way.Open(this))));
        ItemRow.FillList(this, rows.Concat(ways));
    }

    void ShowLevel()
    {
        xLabel("Lv").SetText(BuildingStars.Level(Lord.lordLv));
        // Here the missing maximum decides, not the level, because it is the divisor of the bar:
        // 250 of 1000 fills a quarter.
        var isFull = Lord.maxExp <= 0;
        xWidget<Slider>("bar").Value = isFull ? 1 : (float)Lord.LevelExp / Lord.maxExp;
        var beyond = Lord.Over_exp > 0 ? $"  +{XUtil.ToFormatString(Lord.Over_exp, 1)}" : "";
        // The surplus is appended only to the text for a full lord; otherwise it stays hidden.
        xLabel("expLbl").SetText(isFull ? Localization.Get("word_max") + beyond
            : $"{XUtil.ToFormatString(Lord.LevelExp, 1)} / {XUtil.ToFormatString(Lord.maxExp, 1)}");
    }

    /// <summary>
    /// Leave is handed on to the search, so the dialog isn't closed here. Without any monsters in
    /// the reply it stays open under the message.
    /// </summary>
    void Hunt() => Ask("GroupAction.getMapViewPos", new(), reply =>
    {
        if (reply.GetStringList("npc_ids").Count > 0)
            UIWorldMap.openSearchResByCloud(cb: Leave);
        else
            UIMgr.instance.ShowMessage("msg_refresh_monstre1");
    });

    void Leave()
    {
        UIMgr.instance.CloseUI("LordInfoUI");
        CloseUI();
    }

    protected override void Refresh() => RefreshView();
}
