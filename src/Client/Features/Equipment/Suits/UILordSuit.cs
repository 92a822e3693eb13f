/*
 * Lists the lord's suits with their stars and the share of parts that are ready for the next one.
 * Show first asks for the suits' progress and opens the window with the answer, which
 * SuitController has stored in Player by then. UpdateUI rebuilds the list whenever the suits or
 * their red dots change, and ShowSuit leads from an open suit to UILordSuitPart.
 */
namespace Crownmere;

/// <summary>The lord's suits and how far each is.</summary>
public sealed class UILordSuit : XUI
{
    public UILordSuit() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show() => Suits.GetSuitActivatyProgress(static info => UIMgr.instance.ShowUI("LordSuitUI", info));

    /// <summary>Whether the lord may have a suit by now.</summary>
    public static bool IsOpen(string suit) => Player.GetInt("lord.atlas") >= ConfigManager.GetRow("lord_suit", suit).GetInt("type");

    public override void OnStart()
    {
        // CheckSuitRed sets a state for each part and each suit in one go. Under one name for the
        // next frame, these many signals should end in a single redraw.
        foreach (var node in (ReadOnlySpan<string>)["lord.suit", "lord.suitUpgrade"])
            Guide.SetEventListener(node, this, _ => NextFrameOnce(nameof(UpdateUI), _ => UpdateUI()));
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("taozhuangDesc"), "word_ruleDescription"));
        RefreshOn("pokedex");
    }

    protected override void Refresh() => UpdateUI();

    /// <summary>The best suits come first; those far beyond the lord aren't shown.</summary>
    void UpdateUI()
    {
        var suits = ConfigManager.GetTable("lord_suit");
        // Being listed depends on lord.big_atlas, being open on lord.atlas. With 2 for lord.atlas
        // and 3 for lord.big_atlas, a suit of type 3 is listed with a lock and one of type 4 isn't
        // listed.
        xWidget<XList>("list").Fill([.. suits.GetKeys().Where(id => suits.GetInt(id + ".type") <= Player.GetInt("lord.big_atlas"))
            .OrderByDescending(id => suits.GetInt(id + ".sort"))], (row, id) => ShowSuit(row, id, suits.GetSubJsonTree(id)!));
    }

    static void ShowSuit(GameObject row, string id, JsonTree suit)
    {
        var isOpen = IsOpen(id);
        row.Name = id;
        row.GetComponent<Widget>().SetGrey(!isOpen, ["bg", "SuitIcon", "lock"]);
        row.GetElement("lock").SetActive(!isOpen);
        row.SetGuidePoint(Guide.IsNeedHandle("lord.suit." + id) || Guide.IsNeedHandle("lord.suitUpgrade." + id));
        row.GetWidget<Sprite>("SuitIcon").SetSpriteName(suit.GetString("icon"));
        row.GetWidget<Label>("SuitName").SetText(UILordSuitPart.Titled(id, suit.GetString("item_name")));
        row.GetWidget<Label>("SuitDesc").SetText(Localization.Get(suit.GetString("item_desc")));
        var parts = SuitController.PartsOf(id);
        var done = parts.Count(part => SuitController.IsAhead(id, part));
        // Without the cast, whole-number division would keep the bar at 0 until the last part is
        // done.
        row.GetWidget<Slider>("progressBar").Value = (float)done / parts.Count;
        row.GetWidget<Label>("progressValue").SetText($"{done}/{parts.Count}");
        // A locked suit still answers, with the castle level for its type. Type 1 reads the first
        // entry of the rule.
        row.SetListener(_ =>
        {
            if (isOpen)
                UILordSuitPart.Show(id, suit.GetString("item_name"));
            else
                UIMgr.instance.ShowMessage(Localization.Get("msg_unlock_castleLv", OpensAt(suit.GetInt("type"))));
        });
    }

    /// <summary>The castle level from which on the lord may have a type of suit.</summary>
    static int OpensAt(int type) => ConfigManager.rules.GetIntList("suit_castle").ElementAtOrDefault(type - 1);
}
