/*
 * Fills both halves of the hero list from the lists that UpdateUI has filtered by tab. ShowOwn
 * gives the player's heroes to a scroll list, while ShowOthers groups the rest by LineOf and lets
 * ShowLine build a line per group. Both draw through ShowCard and differ in what a tap does: Open
 * leaves for the hero's own view, but a hero who can be called is summoned on the spot. The names
 * given to lines and cards are keys by which CheckArrow and CheckTask find them.
 */
namespace Crownmere;

/// <remarks>The heroes themselves, and what a tap on one does.</remarks>
public sealed partial class UIAllHeroList
{
    const string Soon = "SevenDays", Secret = "GM";
    const int BestGrade = 4, BestQuality = 6, OtherQuality = 4;

    /// <summary>The lines of those whom the player lacks: who would come at once stands first, then the grades.</summary>
    static readonly string[] s_lines = ["0", "4", "3", "2", "1", Soon, Secret];

    void ShowOwn(List<JsonTree> heroes)
    {
        var ids = heroes.ConvertAll(static hero => hero.GetString("id"));
        var list = xWidget<XScrollList>("UnLockList");
        list.gameObject.SetActive(heroes.Count > 0);
        list.m_cb = (i, card, isPlaceholder) =>
        {
            // Placeholders get their name too, since the arrow looks a card up by hero id.
            card.Name = ids[i];
            if (!isPlaceholder)
                ShowCard(card, heroes[i], true, () => Open(ids[i], ids));
        };
        list.Resize(heroes.Count);
        foreach (var id in ids)
            Guide.SetEventListener("RedPointOpenState.hero." + id, this, RefreshSoon);
    }

    void ShowOthers(List<JsonTree> heroes)
    {
        // A lookup keeps the order of its source, so within a line heroes stay sorted by Progress.
        var lines = heroes.ToLookup(LineOf);
        var list = xWidget<XList>("NoActiveWidget");
        list.gameObject.SetActive(heroes.Count > 0);
        // Groups without heroes are left out, so ShowLine can rely on heroes[0]. A key from LineOf
        // that is missing in s_lines would get no line.
        list.Fill(s_lines.Where(lines.Contains), (line, name) =>
        {
            line.Name = name;
            ShowLine(line, name, [.. lines[name]]);
        });
        // Comes last, when ShowLine has given each line its size.
        list.Layout(false);
    }

    static string LineOf(JsonTree hero)
    {
        var id = hero.GetString("id");
        // The order decides: whoever can be called goes to "0" whatever his grade or day. Secret
        // is left for heroes whom IsKnown lets through only for an admin.
        return Heroes.CanSummon(hero) ? s_lines[0]
            : Heroes.CheckHeroUnLockByOpenDay(id, false) ? hero.GetString("grade")
            : Heroes.CheckHeroUnLockByOpenDay(id, true) ? Soon : Secret;
    }

    void ShowLine(GameObject line, string name, List<JsonTree> heroes)
    {
        line.GetWidget<Label>("Label").SetText(name switch
        {
            "0" => Tints.Strong + Localization.Get("can_summon_hero"),
            Soon => Localization.Get("hero_soon"),
            Secret => Localization.Get("gmCanSee"),
            _ => XColorTable.HeroQualityToBBCode(name == $"{BestGrade}" ? BestQuality : OtherQuality)
                + Localization.Get("hero_grades_" + name),
        });
        var wait = line.GetElement("LINE");
        wait.SetActive(name == Soon);
        if (name == Soon)
            CountDown(wait.FindComponent<Label>()!, Heroes.GetHeroOpenTime(heroes[0].GetString("id")));

        var (ids, place) = (heroes.ConvertAll(static hero => hero.GetString("id")), 0);
        line.GetWidget<XList>("LockList").Fill(heroes, (card, hero) =>
        {
            var (id, canSummon) = (hero.GetString("id"), name == "0");
            // Cards count from "1" in the order of the list. PointAtSummoned builds the same
            // "btn_hero_summon_" name from it, so both must change together.
            card.Name = $"{++place}";
            ShowCard(card, hero, false, canSummon ? () => Heroes.SummonHero(id, WhileOpen(_ => LeadOn())) : () => Open(id, ids));
            card.GetElement("light").SetActive(canSummon);
            card.GetComponent<Button>()!.MustBeSeen = canSummon;
            if (canSummon)
                GuideActionManager.ForceAddClickRect("btn_hero_summon_" + card.Name, card);
        });
        line.GetComponent<UIGridEx>()!.ResetPositionAndAdjustParentSize();
    }

    void CountDown(Label label, long opening)
    {
        var countdown = label.gameObject.GetOrAdd<XCountdown>();
        countdown.stringFormatStr = $"{Tints.Strong}{Localization.Get("willPost")}[-] {{0}}";
        // An opening time already past counts as 0. At the end Refresh sorts the heroes anew, and
        // one whose day has come moves out of this line.
        countdown.StartCountdown((int)Math.Max(0, opening - Now), XCountdown.MODE.D_H_M_S, Refresh, false);
    }

    static void ShowCard(GameObject card, JsonTree hero, bool isOwn, Action onTap)
    {
        card.GetWidget<XHeroHead>("vb").SetHead(hero, isOwn, isOwn, "", isOwn, true, true);
        card.GetWidget<Label>("name").SetTextKey(hero.GetString("name"));
        card.GetWidget<Label>("stones").SetText(isOwn ? "" : XUtil.OutOf(Stones(hero), Soulstones.ToCall(Tables, hero)));
        card.SetGuidePoint(Guide.IsNeedHandle("hero." + hero.GetString("id")));
        card.SetListener(_ => onTap());
    }

    void Open(string id, List<string> ids)
    {
        // Must be set before CloseUI, because OnClose reads it and would otherwise bring back the
        // campaign arrow while the player only looks at a hero. OnShow sets it again.
        m_needEventLevelArrow = false;
        CloseUI();
        UIHero.Show(id, ids, false);
    }
}
