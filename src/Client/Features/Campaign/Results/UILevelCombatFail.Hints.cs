namespace Crownmere;

/// <remarks>What would help, each with the way to where it is done.</remarks>
public sealed partial class UILevelCombatFail
{
    /// <summary>Of the list, with the gap.</summary>
    const int RowHeight = 74;

    /// <summary>In these nobody has equipment for heroes yet.</summary>
    static readonly string[] s_firstChapters = ["CP1", "CP2"];

    /// <summary>Up to this level a beginner is led to a hero who should rise.</summary>
    const int LastLessons = 28;

    /// <summary>They are worth it, one after the other.</summary>
    static readonly string[] s_worthy = ["H1", "H16", "H21"];

    static readonly string[] s_improvements = [".up_star", ".brech", ".up_lv", ".equip"];

    static int selectHeroIndex;

    bool m_isLed;

    /// <summary>The heroes of this battle who could be stronger at once.</summary>
    static List<JsonTree> GrowingHeroes => (Battle?.aPlayerFormation?.m_herosData ?? []).FindAll(static hero =>
        Array.Exists(s_improvements, change => Guide.IsNeedHandle($"hero.{hero.GetString("id")}{change}")));

    static List<JsonTree> Fighters => Heroes.GetOwnHeros(IsFighter);

    public void UpdateGrowList()
    {
        var growing = GrowingHeroes;
        List<(string Icon, string Text, Action Help)> hints = [("icon_zhenxing", LineupHint(), RetureFormationView)];
        // What he can do at once stands first.
        if (growing.Count > 0)
            hints.Insert(0, ("", "", static () => { }));
        else if (Fighters.Exists(static hero => hero.GetInt("lv") < HeroController.GetHeroMaxLevel(hero)))
            hints.Add((ZemItemController.GetItemIcon("HEP"), Localization.Get("spoils_teach"), () => GoHome(static () => UIHangup.ShowUI(null))));
        else
            hints.Add(("btn_lingzhuzhuangbei", Localization.Get("task_desc_MQ_73"), RetureHeroListView));
        if (!s_firstChapters.Contains(Campaign.s_cur_chapter))
            hints.Add(("btn_yingxiongjunxian", Localization.Get("equ_upgrade_tips1"), RetureHeroListView));
        xSubObject("BgTiled").FitTo(xWidget<Box>("GrowList"), hints.Count * RowHeight);
        var canRise = Campaign.teamCacheForGuaji.GetKeys().Exists(CanRise);
        xWidget<XList>("GrowList").Fill(hints, (row, hint) =>
        {
            var isHeroes = hint.Text == "";
            row.GetElement("content").SetActive(!isHeroes);
            row.GetElement("heroList").SetActive(isHeroes);
            row.GetElement("heroTip").SetActive(isHeroes);
            if (isHeroes)
            {
                row.GetWidget<XList>("heroList").Fill(growing, ShowHero);
                return;
            }
            row.GetWidget<Sprite>("Icon").SetSpriteName(hint.Icon);
            row.GetWidget<Label>("Name").SetText(hint.Text);
            row.GetElement("Goto").SetActive(!m_isLed && canRise && hint.Help == RetureHeroListView);
            row.SetListener(_ => hint.Help());
        });
    }

    /// <summary>Chooses the hero to whom the arrow leads a beginner, from here to the button that lets him rise.</summary>
    static bool LeadBeginner()
    {
        if (GlobalManager.isPlaybackBattle || !IsMainline || Campaign.GetLastLevelSort() > LastLessons)
            return false;
        var next = s_worthy[selectHeroIndex++ % s_worthy.Length];
        if ((Heroes.IsOwnHero(next) ? next : Array.Find(s_worthy, Heroes.IsOwnHero)) is { } hero)
            (WeakGuideManager.guideHero["heroId"], WeakGuideManager.guideHero["type"]) = (hero, WeakGuideManager.Upgrade);
        return true;
    }

    /// <summary>Names who at home would do clearly more here than somebody of a full team, if there is such a hero.</summary>
    static string LineupHint()
    {
        var others = Heroes.GetOwnHeros(static hero => !IsFighter(hero));
        return IsMainline && Fighters is { Count: UIDupTeam.TEAM_HERO_COUNT_MAX } team
            && MainlineController.BestChange(FoughtLevel, team, others) is var (newcomer, leaver)
            ? Localization.Get("lineup_change", HeroController.NameOf(newcomer.GetString("id")), HeroController.NameOf(leaver.GetString("id")))
            : Localization.Get("word_AdjustLineup");
    }

    static bool IsFighter(JsonTree hero) => Campaign.teamCacheForGuaji.ContainsKey(hero.GetString("id"));

    static bool CanRise(string hero) => Heroes.GetHeroByID(hero) is { } own && Heroes.HeroCanUpLV(own, false);

    void OnHeroNews(XEvent e) => UpdateGrowList();

    void ShowHero(GameObject item, JsonTree hero)
    {
        item.GetComponent<XHeroHead>()!.SetHead(hero, true, false, "", false, false, false);
        item.SetListener(_ =>
        {
            StopClock();
            UIHeroMini.Show(hero.GetString("id"), []);
        });
    }
}
