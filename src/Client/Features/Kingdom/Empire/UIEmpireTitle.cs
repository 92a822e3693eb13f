using System.Globalization;

namespace Crownmere;

/// <summary>The titles that the emperor gives to kingdoms. Whoever opens this for a kingdom can give it one, if he is emperor.</summary>
public sealed class UIEmpireTitle : XUI
{
    const string Picture = "empire_title_";

    const int Helps = 1, Adds = 1;

    JsonTree data = JsonTree.Empty;

    /// <summary>He ruled when the page was last drawn.</summary>
    bool m_wasEmperor;

    public UIEmpireTitle() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The kingdom that may get a title; "" for those who only look, also the emperor when the next war comes near.</summary>
    string editKid => Servers.IsEmperor() ? viewData!.GetString("kid") : "";

    /// <param name="kid">The kingdom that may get a title; "" for none.</param>
    public static void Show(string kid) => ZemActivityController.EmpireTitleView(info =>
        UIMgr.instance.ShowUI("EmpireTitleUI", JsonTree.Create("data", info, "kid", kid)));

    public override void OnStart()
    {
        EndOn(AskWhoRules, "empireView");
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("emperorGloryDesc1"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        data = e.ps.GetSubJsonTree("data")!;
        m_wasEmperor = Servers.IsEmperor();
        UpdateUI();
    }

    protected internal override void OnRefused() => AskWhoRules();

    protected override void Refresh() => ZemActivityController.EmpireTitleView(WhileOpen(info =>
    {
        data = info;
        UpdateUI();
    }));

    /// <summary>After a war somebody else may be emperor, which the list of kingdoms says.</summary>
    void AskWhoRules() => Servers.GetServerListView(_ =>
    {
        LoseRule();
        ShowAnew();
    });

    /// <summary>Whoever rules no more isn't asked whether he takes a title back.</summary>
    void LoseRule()
    {
        if (m_wasEmperor && !Servers.IsEmperor() && IsActive())
            CloseWindowsOver();
        m_wasEmperor = Servers.IsEmperor();
    }

    void UpdateUI()
    {
        LoseRule();
        var emperor = data.GetSubJsonTree("owner") is { Count: > 0 } owner ? owner.Clone() : null;
        if (emperor is not null)
            emperor["gSN"] = emperor["gSName"];
        Ruler.Show(this, emperor, Localization.Get("holycity_2"), "icon_Crown@Gold",
            editKid == "" ? Localization.Get("empire_title_where") : Localization.Get("empire_title_choose", editKid));
        CourtTitle.ShowAll(xWidget<XList>("Titles"), ConfigManager.GetConfig("tolvar_world_title")?.GetKeys() ?? [], Picture, TitleOf);
        TimerMgr.instance.SetEndTimeTimer(this, uiName + " without an emperor", WorldMap.GetEmpirePreTime(), UpdateUI);
    }

    CourtTitle TitleOf(string id)
    {
        var entries = ConfigManager.GetRow("tolvar_world_title", id).Values.OfType<JsonTree>()
            .Where(static entry => entry.GetSubJsonTree("effect_show") is { Count: > 0 }).ToList();
        var name = Localization.Get(Picture + id);
        var effects = string.Join('\n', entries.Select(TextOf));
        var isGain = entries.LastOrDefault()?.GetInt("title_type") == Helps;
        var holder = data.GetInt($"titles.{id}.kid");
        if (holder == 0)
            return new(name, null, effects, isGain, data.GetInt($"titles.{id}.cd"), Give: editKid == "" ? null : () => Give(id));
        var home = holder == Servers.GetCurKid() ? $" {Tints.Better}{Localization.Get("Maincity_294")}[-]" : "";
        return new($"{name} #{holder}{home}", data, effects, isGain,
            Cancel: editKid == "" ? null : () => Cancel(id, holder), Sign: "wonder_pic_1_small");
    }

    /// <summary>Of an entry the first effect counts.</summary>
    static string TextOf(JsonTree entry)
    {
        var effect = EffectLine.Of(entry).First();
        var color = entry.GetInt("title_type") == Helps ? Tints.Better : Tints.Worse;
        return $"{color}{effect.Name} {(entry.GetInt("judge") == Adds ? "+" : "-")}"
            + $"{XUtil.ToPercent(Convert.ToDouble(effect.Value, CultureInfo.InvariantCulture))}[-]";
    }

    bool HadTitle(string kid) => data.GetTree("titles").Values.OfType<JsonTree>().Any(title => title.GetString("kid") == kid);

    void Give(string id)
    {
        if (HadTitle(editKid))
            UIMgr.instance.ShowMessage("msg_assigned_kingdom");
        else
            ZemActivityController.SetEmpireTitle(id, editKid, WhileOpen(_ => RefreshData("clan_power30")));
    }

    void Cancel(string id, int holder) => UIMgr.instance.ShowOKCancelMessageBox("kingdom_title_tips1", () =>
        ZemActivityController.CancelEmpireTitle(id, holder, WhileOpen(_ => RefreshData("clan_power31"))));

    void RefreshData(string news)
    {
        UIMgr.instance.ShowMessage(news);
        data = Player.GetSubJsonTree("serverTitleView")!;
        UpdateUI();
    }
}
