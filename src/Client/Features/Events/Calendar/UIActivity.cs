/*
 * Shows a window with a card for each event whose entry has "open" set to 1. The public Show
 * fetches the entries first and then opens the window with them; OnShow keeps the arrow's target
 * and fills the list. ShowCard joins what ActivityCards knows of an event with its entry, and when
 * a card's countdown ends, cb fetches the entries again and refills the list. Refresh is lighter
 * and redraws only the dots.
 */
namespace Crownmere;

/// <summary>What goes on now: a card for each event, with the best that it brings and the way there.</summary>
public sealed class UIActivity : XUI
{
    const int Prizes = 3;
    const string Arena = "CROSS_ARENA";

    /// <summary>The cards to which the guide's arrow may point.</summary>
    static readonly string[] s_pointed = ["INDIAN_ARROWHEADS", "EXPEDITION"];

    /// <summary>
    /// Emptied once the arrow has been shown, so that a refill by cb does not bring it back.
    /// </summary>
    string m_show_arrow = "";

    public UIActivity() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="show_arrow">The event to which the guide's arrow points.</param>
    public static void Show(string? show_arrow = null) => Calendar.ActivityViewInfo(info => Show(info, show_arrow));

    internal static void Show(JsonTree info, string? show_arrow) =>
        UIMgr.instance.ShowUI("ActivityUI", JsonTree.Create("data", info["data"], "show_arrow", show_arrow));

    public override void OnStart()
    {
        xWidget<EmptyState>("none").SetNext(static () => UIActivityDate.Show());
        RefreshOn("arena_attack_num", "arena_reward_fn");
        RenewOn(cb, NewDay);
    }

    public override void OnShow(XEvent e)
    {
        m_show_arrow = e.ps.GetString("show_arrow");
        UpdateActivityList(e.ps);
        // Comes after the list is filled, because it measures the height of the rows.
        topFrame!.FitTo(xWidget<ScrollView>("list"), xWidget<Widget>("rows").Height, EmptyState.RoomWithStep);
    }

    /// <summary>The player has fought in the arena.</summary>
    protected override void Refresh() => xWidget<XList>("list").children.ForEach(static card => ShowDot(card.gameObject));

    /// <summary>Something has begun or ended.</summary>
    void cb() => Calendar.ActivityViewInfo(WhileOpen(UpdateActivityList));

    void UpdateActivityList(JsonTree info)
    {
        var open = info.GetSubJsonTreeList("data").FindAll(static entry => entry.GetInt("open") == 1);
        // An empty list would lie over the way to the calendar.
        xSubObject("list").SetActive(open.Count > 0);
        xWidget<XList>("list").Fill(open, (at, entry) =>
        {
            var key = entry.GetString("key");
            // ShowDot knows a card only by this name, also when Refresh calls it later with
            // nothing but the object.
            at.Name = key;
            if (ActivityCards.Find(key) is { } card)
                ShowCard(at, key, card, entry);
            // The prizes are the values under the first three keys of this row, so the order of
            // its columns decides which are shown.
            var best = ConfigManager.GetRow("f_activity_reward", key);
            at.GetWidget<XList>("rewards").Fill(best.GetKeys().Take(Prizes),
                (box, place) => box.GetComponent<XZemViewBox>()!.SetItem(best.GetString(place), 1));
        });
    }

    void ShowCard(GameObject at, string key, ActivityCards.Card card, JsonTree entry)
    {
        var (tip, (state, until), button) = (ActivityCards.LockOf(key), card.StateOf(entry), at.GetWidget<Button>("btn"));
        at.GetWidget<Sprite>("texture").SetSpriteName(card.Picture);
        at.GetWidget<Label>("title").SetTextKey(card.Title);
        // A locked card does not count. For a card without a time, until is 0, so left is negative
        // and the clock stays hidden.
        var left = tip == "" ? until - Now : 0;
        at.GetElement("clock").SetActive(left > 0);
        Phase.Show(at.GetWidget<Label>("stateLbl"), at.GetWidget<XCountdown>("countdown"),
            tip != "" ? tip : state == "" ? "" : Localization.Get(state), left, cb);

        // The button keeps the tip worked out here, so a lock that ends meanwhile is noticed only
        // when the card is drawn again. A card without an action passes null.
        button.LeadTo(card.Open is not { } open ? null : () =>
        {
            if (tip != "")
                UIMgr.instance.ShowMessage(tip, true);
            else
            {
                // The visit is marked before ShowDot runs, so the dot is judged by the state after
                // the click.
                ActivityController.MarkVisit(key);
                ShowDot(at);
                open();
            }
            if (key == "EXPEDITION")
                CloseUI();
        });
        ShowDot(at);
        if (key == Arena)
            GuideActionManager.ForceAddClickRect("btn_activities_arena", button.gameObject);
        if (key == m_show_arrow && s_pointed.Contains(key))
        {
            ArrowManager.ShowArrowAtObj(button.gameObject, ArrowDirection.RIGHT);
            m_show_arrow = "";
        }
    }

    /// <summary>
    /// Only the arena's card can have a dot, and it needs both a count of at least 1 and a yes from
    /// the click check.
    /// </summary>
    static void ShowDot(GameObject card) =>
        card.GetElement("Point").SetActive(card.Name == Arena && Calendar.GetRedPointCount(ActivityController.RED_POINT_TYPE.ARENA) >= 1
            && ActivityController.CheckActivityClickRedTime(Arena));
}
