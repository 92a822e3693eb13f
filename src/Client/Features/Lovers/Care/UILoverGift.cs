/*
 * Lists the presents with the number owned of each, and sends those that the player gives.
 * InitInfo draws the screen and keeps her counters in m_counts; Refresh runs it again after a
 * change and compares with the values before, to tell what she has gained. Give decides between a
 * refusal, a single present sent at once, and a question for the number, which RoomFor limits for
 * rings.
 */
namespace Crownmere;

/// <summary>Presents for a lover: rings bring the two closer, others add to her charm or win her heart.</summary>
public sealed class UILoverGift : XUI
{
    /// <summary>Her counters, and what tells the player of a change.</summary>
    static readonly (string Counter, string Name, string Tip)[] s_counters =
        [("D2", "lover_12", "lover_INTIMACY_tips1"), ("D3", "lover_13", "lover_CHARM_tips1"), ("D4", "lover_25", "lover_point_tips1")];

    string id = "";

    /// <summary>Her counters as they show.</summary>
    int[] m_counts = [];

    public UILoverGift() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(string id) => UIMgr.instance.ShowUI("LoverGiftUI", JsonTree.Create("id", id));

    public override void OnStart()
    {
        foreach (var (counter, _, tip) in s_counters)
            xSubObject(counter.ToLowerInvariant()).SetTip(() => UITip.ShowTextTip(Localization.Get(tip)));
        RefreshOn("ladyInfo.PYList", "bagView.item_list");
    }

    public override void OnShow(XEvent e)
    {
        id = e.ps.GetString("id");
        // Draws without comparing, so opening the screen tells no gain but sets the counts that
        // the first Refresh compares with.
        InitInfo();
    }

    /// <summary>The first counter that has risen is told.</summary>
    protected override void Refresh()
    {
        // Has to be kept before InitInfo, which replaces m_counts.
        var before = m_counts;
        InitInfo();
        // From 10, 5, 0 to 10, 8, 3 the message says +3 for D3, and D4 goes untold. A counter that
        // falls is passed over.
        foreach (var (i, (_, name, _)) in s_counters.Index())
            if (m_counts[i] - before[i] is >= 1 and var gain)
            {
                UIMgr.instance.ShowMessage($"{Localization.Get(name)} +{gain:N0}");
                return;
            }
    }

    void InitInfo()
    {
        xWidget<Sprite>("face").SetSpriteName($"portrait_{Lovers.FigureOf(id)}@crimson");
        m_counts = [.. s_counters.Select(counter => Lovers.GetGirlInfo(id)?.GetInt(counter.Counter) ?? 0)];
        foreach (var (i, (counter, _, _)) in s_counters.Index())
            xLabel(counter.ToLowerInvariant() + "/Label").SetText(XUtil.ToFormatString(m_counts[i], 1));
        var gifts = ConfigManager.GetTable("girl_award").Values.OfType<string>();
        xWidget<XList>("list").Fill(gifts, (row, gift) =>
        {
            var (count, item) = ((int)Bag.GetItemCount(gift), ConfigManager.GetRow("item", gift));
            var box = row.GetWidget<XZemViewBox2>("item");
            box.showCount = true;
            box.SetItem(gift, count);
            row.GetWidget<Label>("name").SetText(ZemItemController.GetItemName(item));
            row.GetWidget<Label>("desc").SetTextKey(item.GetString("describe"));
            row.GetElement("btn").SetPossible(count > 0);
            // The handler keeps the count of this drawing. A change of the bag fills the list
            // anew, and with it the handlers.
            row.GetElement("btn").SetListener(_ => Give(gift, count, item));
        });
    }

    void Give(string gift, int count, JsonTree item)
    {
        if (count < 1)
            UIMgr.instance.ShowMessage("no_enough_item");
        else if (count == 1)
            Lovers.RequestGive(id, gift, 1);
        else
        {
            // Rings bring two only so close.
            var room = item.GetInt("effect.intimacy") is > 0 and var closer ? RoomFor(closer) : count;
            if (room < 1)
                UIMgr.instance.ShowMessageBox(Localization.Get("lover_30", Localization.Get("lover_12")));
            else
                AskCount(gift, Math.Min(room, count));
        }
    }

    /// <summary>
    /// Whole rings that fit below her limit: limit 100, D2 85 and 10 per ring give 15 / 10 = 1. At
    /// the limit it is 0, above it never positive, and Give refuses both. closer must not be 0,
    /// which Give has tested.
    /// </summary>
    int RoomFor(int closer) =>
        (LoverController.GetRow(id).GetInt("intimacy_limit") - (Lovers.GetGirlInfo(id)?.GetInt("D2") ?? 0)) / closer;

    void AskCount(string gift, int most) => UIUseItems.ShowUI(gift, most, 0, false,
        answer => Lovers.RequestGive(id, gift, answer.GetInt("useNum")), "word_useItems", "word_number");
}
