using System.Globalization;

namespace Crownmere;

/// <summary>The titles that the emperor gives to kingdoms. Whoever opens this for a kingdom can give it one, if he is emperor.</summary>
public sealed class UIEmpireTitle : XUI
{
    const int Helps = 1, Adds = 1;

    JsonTree data = JsonTree.Empty;

    public UIEmpireTitle() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The kingdom that may get a title; "" for those who only look.</summary>
    string editKid => viewData!.GetString("kid");

    /// <param name="kid">The kingdom that may get a title; "" for none.</param>
    public static void Show(string kid) => ZemActivityController.EmpireTitleView(info =>
        UIMgr.instance.ShowUI("EmpireTitleUI", JsonTree.Create("data", info, "kid", kid)));

    public override void OnStart()
    {
        base.OnStart();
        xButton("DetailBtn").SetListener(static _ => UIRule.Show(-1, Localization.Get("emperorGloryDesc1"), "word_ruleDescription"));
    }

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        data = e.ps.GetSubJsonTree("data")!;
        UpdateKingInfo();
        UpdateKingdomTitles();
        xWidget<ScrollView>("Titles").ResetPosition();
    }

    void UpdateKingInfo()
    {
        var owner = data.GetSubJsonTree("owner") ?? JsonTree.Empty;
        var head = xWidget<XLordHeadIcon>("KingIcon");
        xLabel("KingName").SetText(owner.IsEmpty() ? Localization.Get("Maincity_292") : RankEntry.WithTag(owner, owner.GetString("name")));
        if (owner.IsEmpty())
            head.SetIcon("image_huisetouxiang", "");
        else
            head.SetHead(owner);
    }

    void UpdateKingdomTitles()
    {
        var (table, own) = (ConfigManager.GetConfig("tolvar_world_title") ?? JsonTree.Empty, Servers.GetCurKid());
        xWidget<XList>("Titles").Fill(table.GetKeys(), (row, id) =>
        {
            row.Name = id;
            var effects = table.GetSubJsonTree(id)!.Values.OfType<JsonTree>()
                .Where(static entry => entry.GetSubJsonTree("effect_show") is { Count: > 0 }).ToList();
            var (holder, rest) = (data.GetInt($"titles.{id}.kid"), data.GetInt($"titles.{id}.cd") - Now);
            var isFree = holder == 0;
            row.GetWidget<Sprite>("Icon").SetSpriteName("empire_title_" + id);
            row.GetWidget<Label>("Name").SetTextKey("empire_title_" + id);
            row.GetWidget<Label>("Effects").SetText(string.Join('\n', effects.Select(TextOf)));
            var home = holder == own ? $" {Tints.Better}{Localization.Get("Maincity_294")}[-]" : "";
            row.GetWidget<Label>("Holder").SetText(isFree ? Localization.Get("empire_title_free")
                : Localization.Get("empire_title_holder", holder) + home);
            row.GetWidget<Sprite>("side").SetSpriteName(effects.LastOrDefault()?.GetInt("title_type") == Helps
                ? "bg_lan" : "bg_hong");
            row.GetElement("GiveTitle").SetActive(isFree && rest < 1 && editKid != "");
            row.GetElement("CancelTitle").SetActive(!isFree && editKid != "");
            row.GetElement("resting").SetActive(isFree && rest >= 1);
            var clock = row.GetWidget<XCountdown>("CdTime");
            clock.StopCountDown();
            if (isFree && rest >= 1)
                clock.StartCountdown(rest, UpdateKingdomTitles, isResetLabelColor: false);
            row.GetWidget<Button>("GiveTitle").SetListener(_ => Give(id));
            row.GetWidget<Button>("CancelTitle").SetListener(_ => Cancel(id, holder));
        });
    }

    /// <summary>Of an entry the first effect counts.</summary>
    static string TextOf(JsonTree entry)
    {
        var (effect, isGood) = (EffectLine.Of(entry).First(), entry.GetInt("title_type") == Helps);
        return $"{(isGood ? Tints.Better : Tints.Worse)}{effect.Name} {(entry.GetInt("judge") == Adds ? "+" : "-")}"
            + $"{Convert.ToDouble(effect.Value, CultureInfo.InvariantCulture).ToString("p0", CultureInfo.CurrentCulture)}[-]";
    }

    bool HadTitle(string kid) =>
        (data.GetSubJsonTree("titles") ?? JsonTree.Empty).Values.OfType<JsonTree>().Any(title => title.GetString("kid") == kid);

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
        UpdateKingInfo();
        UpdateKingdomTitles();
    }
}
