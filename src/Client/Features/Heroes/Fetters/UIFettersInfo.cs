/*
 * Shows one bond with its heroes and a line for each level, from which the player can wake that
 * level. The public Show methods both go through the private one, which opens the window only if
 * the feature is unlocked. OnShow settles which config is meant and Refresh draws it.
 * SetFetterLine draws a single level and is called again for that line once the level has been
 * opened.
 */
namespace Crownmere;

/// <summary>A bond between heroes: who belongs to it, and for each of its levels what it takes and what it brings.</summary>
public sealed class UIFettersInfo : XUI
{
    const int FirstLevel = 1;

    FettersConfig m_fettersConfig = null!;

    public UIFettersInfo() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    public static void Show(FettersConfig config) => Show(JsonTree.Create("config", config));

    public static void Show(string id) => Show(JsonTree.Create("id", id));

    public override void OnStart()
    {
        RefreshOn("heroView.had");
        xButton("StoryBtn").SetListener(_ => UIRule.Show(0, m_fettersConfig.LocalizationDesc, Localization.Get("word_story")));
    }

    public override void OnShow(XEvent e)
    {
        // The event carries either a ready config or just an id, which then stands for the first
        // level.
        m_fettersConfig = e.ps["config"] as FettersConfig ?? new(e.ps.GetString("id"), e.ps.GetInt("lv", FirstLevel));
        Refresh();
    }

    protected override void Refresh()
    {
        xLabel("title").SetText(m_fettersConfig.LocalizationName);
        xWidget<XSpriteTexture>("FetterTexture").SetTexture(m_fettersConfig.BigBg);
        xWidget<XList>("BuffList").Fill(FettersController.GetFettersLvList(m_fettersConfig.m_id), SetFetterLine);
        var ids = m_fettersConfig.HeroIds;
        xWidget<XList>("HeroList").Fill(ids, (head, id) =>
        {
            // A hero the player lacks is drawn from his config row instead, grey and without
            // stars.
            var own = Heroes.GetHeroByID(id);
            var widget = head.GetComponent<XHeroHead>()!;
            widget.SetHead(own ?? ConfigManager.GetRow("hero", id), true, false, "", false, true, true);
            if (own is null)
                widget.SetStar(0);
            widget.SetGray(own is null);
            head.SetListener(_ => UIHero.Show(id, ids, true));
        });
    }

    static void Show(JsonTree what)
    {
        // The tip is null only when the check succeeds, so the other branch can rely on it.
        if (FettersController.CheckFunctionUnlock(out var tip))
            UIMgr.instance.ShowUI("FettersInfoUI", what);
        else
            UIMgr.instance.ShowMessage(tip!);
    }

    void SetFetterLine(GameObject wg, FettersConfig fetters)
    {
        // Passing false matters for open levels: with true they would come back as 0 of 0, and the
        // line prints both numbers.
        var state = Fetters.CheckFettersState(fetters, out var unlock_count, out var count, false);
        wg.Name = $"{fetters.m_lv}";
        wg.GetWidget<Label>("ConditionLabel").SetText(GetConditionStr(fetters, unlock_count, count));
        wg.GetWidget<Label>("BuffVakueLabel").SetText(GetBuffStr(fetters, state)); // sic
        wg.GetElement("opened").SetActive(state == FettersController.Open);

        var button = wg.GetElement("ActiveBtn");
        button.SetActive(state != FettersController.Open);
        button.SetPossible(state == FettersController.Ready);
        button.SetGuidePoint(state == FettersController.Ready);
        // Set for levels that lack heroes too, since a click there explains why nothing happens.
        button.SetListener(_ =>
        {
            // FettersActionOpen marks the level as open before it calls back, so the redrawn line
            // finds the new state and hides its button.
            if (state == FettersController.Ready)
                Fetters.FettersActionOpen(fetters.m_id, fetters.m_lv, WhileOpen(_ => SetFetterLine(wg, fetters)), true);
            else
                UIMgr.instance.ShowMessage("fetters_missing");
        });
    }

    static string GetConditionStr(FettersConfig fetters, int unlock_count, int count)
    {
        // A needed quality or star of 0 or 1 isn't mentioned. For three heroes of whom two have
        // come far enough, the text ends in (2/3).
        var quality = fetters.HeroQuality > 1 ? HeroController.QualityToName(fetters.HeroQuality, true) : "";
        var star = fetters.HeroStar > 1 ? $" {Tints.Plain}{fetters.HeroStar} {Localization.Get("word_star")}[-]" : "";
        return $"{Tints.Plain}{Localization.Get("fetters_hero_needed_1", count)}[-] {quality}{star} "
            + $"{Tints.Plain}({unlock_count}/{count})[-]";
    }

    /// <summary>The effects, two on a line. Where they don't fit, the line breaks between them.</summary>
    static string GetBuffStr(FettersConfig fetters, int state) =>
        (state == FettersController.Open ? Tints.Better : Tints.Quiet) + string.Join('\n',
            fetters.m_buffList.Select(static buff => buff.GetLocalizationFormat("{0}: {1}").Replace(' ', '\u00A0')).Chunk(2)
                .Select(static pair => string.Join("  ", pair))) + "[-]";
}
