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

    /// <summary>So many times the power of a hero another may have and still be worth less, where enemies hardly feel his blows.</summary>
    const float Nearly = 1.5f;

    /// <summary>They are worth it, one after the other.</summary>
    static readonly string[] s_worthy = ["H1", "H16", "H21"];

    static readonly string[] s_improvements = [".up_star", ".brech", ".up_lv", ".equip"];

    static int selectHeroIndex;

    bool m_isLed;

    /// <summary>The heroes of this battle who could be stronger at once.</summary>
    static List<JsonTree> GrowingHeroes => (Battle?.aPlayerFormation?.m_herosData ?? []).FindAll(static hero =>
        Array.Exists(s_improvements, change => Guide.IsNeedHandle($"hero.{hero.GetString("id")}{change}")));

    public void UpdateGrowList()
    {
        var growing = GrowingHeroes;
        List<(string Icon, string Name, Action Help)> hints = [];
        if (growing.Count == 0)
            hints.Add(("btn_lingzhuzhuangbei", "task_desc_MQ_73", RetureHeroListView));
        if (!s_firstChapters.Contains(Campaign.s_cur_chapter))
            hints.Add(("btn_yingxiongjunxian", "equ_upgrade_tips1", RetureHeroListView));
        hints.Add(("icon_zhenxing", LineupHint(), RetureFormationView));
        if (growing.Count > 0)
            hints.Add(("", "", static () => { }));
        xSubObject("BgTiled").FitTo(xWidget<Box>("GrowList"), hints.Count * RowHeight);
        var canRise = Campaign.teamCacheForGuaji.GetKeys().Exists(CanRise);
        xWidget<XList>("GrowList").Fill(hints, (row, hint) =>
        {
            var isHeroes = hint.Name == "";
            row.GetElement("content").SetActive(!isHeroes);
            row.GetElement("heroList").SetActive(isHeroes);
            row.GetElement("heroTip").SetActive(isHeroes);
            if (isHeroes)
            {
                row.GetWidget<XList>("heroList").Fill(growing, ShowHero);
                return;
            }
            row.GetWidget<Sprite>("Icon").SetSpriteName(hint.Icon);
            row.GetWidget<Label>("Name").SetTextKey(hint.Name);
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

    /// <summary>Names the heroes whose blows these enemies bear worst, if one of them could take the place of another.</summary>
    static string LineupHint() => !IsMainline || MainlineController.NeedsWits(FoughtLevel) is not { } wits || !HasBetter(wits)
        ? "word_AdjustLineup"
        : wits ? "lineup_wits" : "lineup_others";

    /// <summary>Whether a hero who has stayed at home is hardly weaker than one whose blows count less here.</summary>
    static bool HasBetter(bool wits)
    {
        var fighters = Heroes.GetOwnHeros(static hero => Campaign.teamCacheForGuaji.ContainsKey(hero.GetString("id")));
        var others = Heroes.GetOwnHeros(static hero => !Campaign.teamCacheForGuaji.ContainsKey(hero.GetString("id")));
        return fighters.Exists(fighter => HeroController.HasWits(fighter) != wits && others.Exists(other =>
            HeroController.HasWits(other) == wits && other.GetInt("sword") * Nearly > fighter.GetInt("sword")));
    }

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
