/*
 * Shows one battle, scouting, gathering or hunting report as a header, a picture with its caption,
 * and one of seven panels. Both static entries fetch the mail first and pass it on as UI
 * arguments. OnShow takes it from there to UpdateReadEmail, which sets win, side and shareInfo
 * before SetObjState reads the first two to choose a panel. The page is sized last, since its
 * height depends on the panel that was filled.
 */
namespace Crownmere;

/// <summary>An open report: what armies did, or what was done to them. Each kind of report has a panel of its own.</summary>
public sealed partial class UIReadBattleEmail : MailReader
{
    const int SystemMail = 10001, LeastHeight = 160, Foot = 8;

    /// <summary>What the sharing screen calls reports.</summary>
    const int ShareType = (int)EnumEmailType.BattleEmail;

    /// <summary>
    /// SetObjState shows and hides only the panels named here, so a panel it can choose has to be
    /// in this list too; one left out would neither appear nor go away.
    /// </summary>
    static readonly string[] s_panels =
        ["CollectResInfo", "ScoutInfo", "BeScoutInfo", "BattleInfo", "AllDeathInfo", "WoundedSoldierInfo", "MonsterHuntInfo"];

    /// <summary>
    /// Replaced with each report. The share button's listener is set once and reads this field when
    /// clicked, so it shares the report then on show.
    /// </summary>
    JsonTree? shareInfo;
    /// <summary>
    /// Both come from the content of the report. When both are 0, a report whose kind has no panel
    /// of its own shows AllDeathInfo instead of BattleInfo.
    /// </summary>
    int win, side;

    /// <summary>The key of the lord who has shared the report in the chat; empty for the player's own.</summary>
    string m_fuidk = "";

    /// <summary>Opens a report of the player.</summary>
    public static void Show(string mailId, int mailType) => Mails.ReadMail(mailType, mailId, mail =>
    {
        // The kind is known only once the mail has been fetched, so the choice of page is made in
        // the callback, and the fetched mail goes along to either page.
        if (mail.GetInt("tp") == SystemMail)
            UIReadSystemEmail.Show(mailId, mailType, mail);
        else
            UIMgr.instance.ShowUI("ReadBattleEmailUI", Arguments(mailId, mailType, mail));
    });

    /// <summary>Opens a report that another lord has shared in the chat.</summary>
    public static void ShowChatInfo(string fuidk, string mailId) => Mails.ReadMailByChat(fuidk, mailId, mail =>
    {
        var arguments = Arguments(mailId, (int)EnumEmailType.BattleEmail, mail);
        // This key is what later hides the collect, remove and share buttons, because OnShow
        // stores it in m_fuidk.
        arguments["fuidk"] = fuidk;
        UIMgr.instance.ShowUI("ReadBattleEmailUI", arguments);
    });

    public override void OnStart()
    {
        base.OnStart();
        xSubObject("ShareBtn").SetListener(_ => UIEmailShare.Show(ShareType, mailId, shareInfo));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        // Read anew on each opening, so the key of a shared report doesn't linger when the player
        // next opens one of his own.
        m_fuidk = e.ps.GetString("fuidk");
        timeBuffToggle.Clear();
        UpdateReadEmail(e.ps.GetSubJsonTree("data")!);
    }

    void UpdateReadEmail(JsonTree mail)
    {
        // Gathering and transport reports keep a list under content_arr, which SetObjState reads
        // for itself; the empty tree stands in wherever no tree is found.
        var (kind, content) = (mail.GetEnum<ReportKind>("tp"), mail.GetSubJsonTree("content_arr") ?? new());
        ShowHeader(mail);
        win = content.GetInt("win");
        side = content.GetInt("side");
        shareInfo = mail.GetSubJsonTree("preview2");
        var isOwn = m_fuidk.Length == 0;
        xSubObject("CollectEmailBtn").SetActive(isOwn);
        xSubObject("RemoveEmailBtn").SetActive(isOwn);
        xSubObject("ShareBtn").SetActive(isOwn && kind is not (ReportKind.Gathering or ReportKind.Transport));

        SetObjState(kind, content, mail);
        // The layout must follow the filling and come before the next line, which reads the
        // resulting height. A DownInfo of 300 asks for 308 with the foot.
        xWidget<UIGridEx>("DownInfo").ResetPositionAndAdjustParentSize();
        topFrame!.FitTo(xWidget<ScrollView>("Panel"), xWidget<Widget>("DownInfo").Height + Foot, LeastHeight);
    }

    void ShowHeader(JsonTree mail)
    {
        // Only a line with exactly one replacement word can lead to a place; with none or several,
        // place stays null.
        var place = mail.GetStringList("preview1.replace") is [var word] ? MapPlace.In(word, farAway: true) : null;
        xLabel("preview1").SetText(MapPlace.Mark(MailText.Line(mail.GetSubJsonTree("preview1"))));
        // Passing null takes away the link that an earlier report may have left on this label.
        xLabel("preview1").SetListener(place is { } at ? _ => WayTo(at)() : null);
        xLabel("preview2").SetText(MailText.Subtitle(mail));
        xLabel("TimeLbl").SetText(
            LanguageCulture.Write(XDateEx.UnixTimeStampToDateTime(mail.GetInt("date")), "yy-MM-dd HH:mm:ss"));
    }

    /// <summary>Shows the panel that fits the report, and fills it.</summary>
    void SetObjState(ReportKind kind, JsonTree content, JsonTree mail)
    {
        (string Name, Action<GameObject> Fill) panel = kind switch
        {
            ReportKind.Hunt => ("MonsterHuntInfo", at => UpdateMonsterHunt(content, at, mail)),
            ReportKind.Scout or ReportKind.NobodyThere => ("ScoutInfo", at => UpdateScout(content, at, mail.GetInt("date"))),
            ReportKind.Gathering or ReportKind.Transport => ("CollectResInfo",
                at => UpdateResList(mail.GetSubJsonTreeList("content_arr"), kind, at.GetComponent<XList>()!)),
            ReportKind.Scouted => ("BeScoutInfo", at => UpdateBeScout(content, at, mail)),
            ReportKind.Souls => ("WoundedSoldierInfo", at => UpdateWoundedSoldierInfo(content, at, mail)),
            _ when (win, side) == (0, 0) => ("AllDeathInfo", at => UpdateAllDeathInfo(content, at)),
            _ => ("BattleInfo", at => UpdateBattle(content, at, mail)),
        };
        // The chosen panel is switched on and the others off before the filling starts. The
        // delegates in the switch do nothing until then, so only the chosen one runs.
        foreach (var name in s_panels)
            xSubObject(name).SetActive(name == panel.Name);
        panel.Fill(xSubObject(panel.Name));
        xSubObject("bgTexture").SetActive(kind != ReportKind.Souls);
        xWidget<Sprite>("bgTexture").SetSpriteName(GetBg(kind, content, out var state));
        xLabel("StateDesc").SetText(Localization.Get(state));
    }

    /// <summary>The picture over a report, and what stands on it.</summary>
    string GetBg(ReportKind kind, JsonTree content, out string stateStr)
    {
        // The first arm that fits wins: kind, then rebels, then the comparison of side and win.
        // Side 1 with win 1 is a victory (mail_function_233), side 2 with win 1 a defeat (117),
        // side 2 with win 2 a victory (234). Side 1 with win 2 reaches the last arm, a defeat
        // (116), as does any other value of win.
        const string Won = "report_won", Lost = "report_lost";
        (var picture, stateStr) = (kind, side, win) switch
        {
            (ReportKind.Hunt, _, _) => ("report_hunt", ""),
            (ReportKind.Scout or ReportKind.Scouted, _, _) => ("report_scout", ""),
            (ReportKind.NobodyThere, _, _) => ("report_scout", "mail_function_155"),
            (ReportKind.Gathering or ReportKind.Transport, _, _) => ("report_goods", ""),
            _ when AreRebels(content) => win == 2 ? (Won, "word_SucceedDefending") : (Lost, "word_FailedDefending"),
            (_, 1, 1) => (Won, "mail_function_233"),
            (_, not 1, 1) => (Lost, "mail_function_117"),
            (_, not 1, 2) => (Won, "mail_function_234"),
            _ => (Lost, "mail_function_116"),
        };
        return picture;
    }

    static string GetBattleBg(bool isMine) => isMine ? "side_own" : "side_enemy";

    /// <summary>Makes a part that names a place lead there.</summary>
    void ShowPlace(Label label, JsonTree at)
    {
        var place = new MapPlace(at.GetInt("k"), at.GetInt("x"), at.GetInt("y"));
        label.SetText(MailText.Way(Localization.Get("Maincity_147", place.Kingdom, place.X, place.Y)));
        label.SetListener(_ => WayTo(place)());
    }

    /// <summary>Shows a lord by face and name, who both lead to his page.</summary>
    static void ShowLord(GameObject at, JsonTree lord, string name = "Name")
    {
        var uidk = lord.GetString("uidk");
        var label = at.GetWidget<Label>(name);
        label.SetText(MailText.Way(XPlayerName.WithTag(lord.GetString("g_shortname"), lord.GetString("name"))));
        var head = at.GetWidget<XLordHeadIcon>("LordHeadNew");
        head.SetHead2(lord.GetString("head"), uidk, lord.GetInt("p_head"), lord.GetString("headBox"), lord.GetString("lordShow"));
        // Without a uidk there is no page to open, and null clears the listeners of both name and
        // face. The player's own key opens his own page instead of the view of another lord.
        Action<GameObject>? open = uidk == "" ? null : uidk == Lord.uidk ? static _ => UILordInfo.Show()
            : _ => UIViewLordInfo.Show(uidk);
        label.SetListener(open);
        head.SetListener(open);
    }

    internal static void ShowHeroes(XList list, JsonTree? heroes, string first = "")
    {
        // True sorts above false in descending order and the sort is stable, so the hero named
        // first leads and the others keep their order. Null heroes give an empty list, and the row
        // callback, which relies on heroes, doesn't run.
        var ids = heroes?.GetKeys() ?? [];
        list.Fill(ids.OrderByDescending(id => id == first), (row, id) =>
        {
            // The values of the report are merged into a clone, so they don't end up in the shared
            // config row. A hero the config doesn't know starts from an empty tree.
            var hero = ConfigManager.GetConfig("hero", id)?.Clone() ?? new();
            hero.Merge(heroes!.GetSubJsonTree(id) ?? new());
            row.GetComponent<XHeroHead>()!.SetHead(hero, true, false, "", false, false, false);
            row.GetComponent<XHeroHead>()!.Lord?.gameObject.SetActive(id == first);
        });
    }

    internal static string SoldierName(string id) => Localization.Get(ConfigManager.GetRow("soldier", id).GetString("name"));

    static void ShowLine(GameObject row, string name, string value)
    {
        row.GetWidget<Label>("Name").SetText(name);
        row.GetWidget<Label>("Num").SetText(value);
    }
}
