/*
 * Shows the ruler with his own title and below him the titles he can give, for a kingdom or for
 * the ancient realm. Show and ShowAncientTitle fetch the view, Open passes it to the window, and
 * isAncientTitle then picks the Family and the requests. UpdateUI draws the page, and TitleOf
 * decides for each title which actions it offers. Give, Choose and Cancel change a title at the
 * server and end in RefreshData, which fetches the view and draws it again.
 */
namespace Crownmere;

/// <summary>The titles that a king gives to the lords of his kingdom, and those of the lord of the holy city.</summary>
public sealed class UIKingdomTitle : XUI
{
    const string Gain = Tints.Better, Loss = Tints.Worse;

    /// <summary>A family of titles.</summary>
    /// <param name="Top">The ruler's own one.</param>
    /// <param name="TopName">What he is called.</param>
    /// <param name="Rules">How it works.</param>
    /// <param name="Question">Asks before a title is taken back.</param>
    sealed record Family(string Table, string Picture, string Top, string TopName, string Hall, string Title,
        string Rules, string Question);

    static readonly Family s_kingdom = new("tolvar_kingdom_title", "kingdom_title_", "1", "kingdom_title_1", "image_wangguotouxian",
        "clan_power18", "clan_power25", "kingdom_title_tips1");

    static readonly Family s_realm = new("ancient_holy_title", "holy_title_", "20", "holy_title_20", "image_shengzhutouxian",
        "HolyWarTitel", "HolyWarOwnerDesc", "kingdom_title_tips2"); // sic

    /// <summary>
    /// The whole answer of the server: the holders are under "titles", and the moments when titles
    /// can be given again under "titleCDs".
    /// </summary>
    JsonTree data = JsonTree.Empty;
    bool isEdit, isAncientTitle;

    /// <summary>He ruled when the page was shown.</summary>
    bool m_wasRuler;

    string uid = "";
    int k;

    public UIKingdomTitle() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    Family Titles => isAncientTitle ? s_realm : s_kingdom;

    /// <summary>
    /// Tells whether the player himself rules, from his own title and not from the data of the
    /// page.
    /// </summary>
    bool IsRuler => isAncientTitle ? WorldController.IsHoly() : $"{Lord.titleID}" == s_kingdom.Top;

    /// <param name="k">Whose titles.</param>
    /// <param name="isEdit">Whether a lord shall have one.</param>
    /// <param name="uid">That lord.</param>
    public static void Show(int k, bool isEdit, string uid) =>
        WorldController.GetKingdomTitleView(k, titles => Open(titles, k, isEdit, uid, "isKingdomTitle"));

    /// <summary>Opens the titles of the ancient realm.</summary>
    public static void ShowAncientTitle(int k, bool isEdit, string uid) =>
        WorldController.AncientTitleViewData(titles => Open(titles, k, isEdit, uid, "isAncientTitle"));

    public override void OnStart()
    {
        // A change of either title both fetches the page again and checks whether the player still
        // rules.
        RefreshOn("lord.titleId", "lord.ancientTitle");
        EndOn(LoseRule, "lord.titleId", "lord.ancientTitle");
        xButton("DetailBtn").SetListener(_ => UIRule.Show(0, Localization.Get(Titles.Rules), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        data = e.ps.GetSubJsonTree("titles") ?? new();
        isEdit = e.ps.GetBool("isEdit");
        uid = e.ps.GetString("uid");
        k = e.ps.GetInt("k");
        isAncientTitle = e.ps.GetBool("isAncientTitle");
        // Must follow isAncientTitle, which decides what kind of rule IsRuler asks for.
        m_wasRuler = IsRuler;
        UpdateUI();
    }

    protected override void Refresh() => RefreshData();

    /// <summary>Whoever rules no more has nothing to give.</summary>
    void LoseRule()
    {
        // Only the step from ruling to not ruling counts. The field is renewed at each change, so
        // rule that is won while the page is open and then lost is noticed too.
        if (m_wasRuler && !IsRuler)
            CloseWindowsOver();
        m_wasRuler = IsRuler;
        // Without isEdit the page stays open, as it can be read by those who don't rule.
        if (isEdit && !IsRuler)
            CloseUI();
    }

    /// <summary>
    /// The family becomes the name of a flag. Only "isAncientTitle" is read later, so
    /// "isKingdomTitle" works by leaving that one unset.
    /// </summary>
    static void Open(JsonTree titles, int k, bool isEdit, string uid, string family) => UIMgr.instance.ShowUI("KingdomTitleUI",
        JsonTree.Create("titles", titles, "k", k, "isEdit", isEdit, "uid", uid, family, true));

    static JsonTree RowOf(Family family, string id) => ConfigManager.GetRow(family.Table, id);

    /// <summary>
    /// The top title goes to the ruler's part and is left out of the list, as are titles whose row
    /// is empty.
    /// </summary>
    void UpdateUI()
    {
        var family = Titles;
        var (ruler, name) = (HolderOf(family.Top), Localization.Get(family.TopName));
        xLabel("title").SetTextKey(family.Title);
        xWidget<Sprite>("iconBg").SetSpriteName(family.Hall);
        // The note before the name needs a ruler of the realm whose "transfer" is there and false.
        // A missing value counts as true, and without a ruler the name stands alone.
        Ruler.Show(this, ruler,
            isAncientTitle && ruler?.GetBool("transfer", true) == false ? $"({Localization.Get("canntTrans")}) {name}" : name,
            family.Picture + family.Top, string.Join('\n', WorldController.BonusLines(RowOf(family, family.Top), gain: Gain, loss: Loss)));
        // The king's table has the bonuses of wonders too.
        CourtTitle.ShowAll(xWidget<XList>("Titles"), [.. ConfigManager.GetTable(family.Table).GetKeys().Where(id =>
            id != family.Top
            && RowOf(family, id) is { Count: > 0 } row && (isAncientTitle || row.GetInt("1.type") == 1))], family.Picture, TitleOf);
    }

    JsonTree? HolderOf(string title) => data.GetSubJsonTree("titles." + title);

    /// <summary>
    /// Builds what one row shows and can do. The actions left null here are those that the row
    /// doesn't offer.
    /// </summary>
    CourtTitle TitleOf(string id)
    {
        var (row, holder) = (RowOf(Titles, id), HolderOf(id));
        var effects = string.Join('\n', WorldController.BonusLines(row, gain: Gain, loss: Loss));
        // The last entry with an "effect_show" decides for the whole title: with "judge" 1 in the
        // first and 0 in the second it counts as a loss. Without such an entry it is a loss too.
        var isGain = row.Values.OfType<JsonTree>().LastOrDefault(static entry => entry.ContainsKey("effect_show"))?.GetInt("judge") == 1;
        // This one brings no bonus but a right.
        if (effects == "" && id == WonderRules.Gatekeeper)
            (effects, isGain) = (Localization.Get("Einwanderung_ban2"), true);
        var name = Localization.Get(Titles.Picture + id);
        // Requests take the title as a number, so the ids of the table must be whole numbers.
        var number = int.Parse(id);
        // A held title can't be given or chosen for; it must be taken back first.
        if (holder is not null)
            return new($"{name} {Ruler.NameOf(holder)}", holder, effects, isGain, Cancel: isEdit || IsRuler ? () => Cancel(number) : null,
                Visit: () => UIViewLordInfo.Show(holder.GetString("uid")));
        // Giving and choosing exclude each other: with isEdit the lord is known already, without
        // it the top title's holder looks for one. Both wait until the moment passed here, which
        // CourtTitle.ShowAll checks.
        return new(name, null, effects, isGain, data.GetInt("titleCDs." + id), Give: isEdit ? () => Give(number) : null,
            Choose: !isEdit && HolderOf(Titles.Top)?.GetString("uid") == Lord.uidk ? () => Choose(number) : null);
    }

    void Give(int title)
    {
        // The two requests take the lord and the title in opposite order.
        var then = Then("clan_power30");
        if (isAncientTitle)
            WorldController.SetAncientTitleId(title, uid, then);
        else
            WorldController.GiveKingdomTitle(uid, title, then);
    }

    void Choose(int title)
    {
        // The other window does the giving; this page hands it only what to run afterwards.
        var renew = WhileOpen(_ => RefreshData());
        if (isAncientTitle)
            UISetTitleForUnionMember.ShowAncientTitle("ancientTitle", Alliance.gid, title, renew);
        else
            UISetTitleForUnionMember.ShowKingdomTitle("kingdomTitle", Alliance.gid, title, renew);
    }

    /// <summary>
    /// Nothing is sent before the player agrees. The question depends on the family.
    /// </summary>
    void Cancel(int title) => UIMgr.instance.ShowOKCancelMessageBox(Titles.Question, () =>
    {
        var then = Then("clan_power31");
        if (isAncientTitle)
            WorldController.CancleAncientTitleId(title, then);
        else
            WorldController.CancelKingdomTitle(title, then);
    });

    /// <summary>
    /// The common end of giving and taking back: a message, then a new view, since the answer to
    /// the request itself isn't used.
    /// </summary>
    UIEventCallback Then(string message) => WhileOpen(_ =>
    {
        UIMgr.instance.ShowMessage(message);
        RefreshData();
    });

    /// <summary>
    /// Uses the same requests as the opening. The mode, the lord and the kingdom are kept, and only
    /// data is replaced before the page is drawn.
    /// </summary>
    void RefreshData()
    {
        var show = WhileOpen(titles =>
        {
            data = titles;
            UpdateUI();
        });
        if (isAncientTitle)
            WorldController.AncientTitleViewData(show);
        else
            WorldController.GetKingdomTitleView(k, show);
    }
}
