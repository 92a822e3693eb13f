/*
 * Keeps the hero list, both sides of the field and the totals in step with s_team, the team that
 * the whole screen shares. ShowHeroes rebuilds the list as the listener of the filter tab. A tap
 * on a list item or on one of the player's figures goes to OnHero, which changes s_team first and
 * then redraws the field, the tick and the totals from it.
 */
namespace Crownmere;

/// <remarks>The player's heroes in the list, and both sides on the field.</remarks>
public sealed partial class UIAdjustTeam
{
    /// <summary>
    /// The heads in the list by hero id, for the current filter only. A team member whom the filter
    /// leaves out has none, so a lookup must allow for a miss.
    /// </summary>
    readonly Dictionary<string, XHeroHead> m_heads = [];

    void ShowHeroes()
    {
        var kind = xWidget<UIToggleEx>("HeroFilterTab").currentTab?.gameObject.Name ?? All;
        var heroes = Heroes.GetOwnHeros(hero => kind == All || hero.GetString("hero_type") == kind);
        m_heads.Clear();
        // Dropped before the refill, since ShowHero registers it anew from the listed heroes who
        // aren't in the team.
        GuideActionManager.RemoveClickRect("freeHero");
        xWidget<XList>("MyHeroList").Fill(heroes.OrderByDescending(Worth), ShowHero);
        ShowTotals();
    }

    /// <summary>The higher, the further in front in the list.</summary>
    long Worth(JsonTree hero)
    {
        // 3 stars, level 20, quality 4 and row 1 give 30000 + 2000 + 4000 - 1 = 35999. The long
        // matters for a master, whose worth grows by another factor of 10000 below.
        var worth = HeroController.GetHeroStar(hero) * 10000L + hero.GetInt("level") * 100
            + hero.GetInt("quality") * 1000 - hero.GetInt("formation_row");
        if (hero.GetString("type") == "master")
            worth *= 10000;
        // Sends those who can't fight to the back: 35999 becomes -14001. A master with the same
        // values still has 359940000 and stays in front.
        return IsCanFight(hero, out _) ? worth : worth - 50000;
    }

    void ShowHero(GameObject item, JsonTree hero)
    {
        var id = item.Name = hero.GetString("id");
        var head = m_heads[id] = item.GetComponent<XHeroHead>()!;
        head.SetHead(hero, true, false, "", false, m_isWorldBattle, false);
        head.HeroType.SetSpriteName(TalentOf(hero, "hero_type"));
        head.SetGray(!IsCanFight(hero, out _));
        head.SetTick(s_team.ContainsKey(id));
        item.SetListener(_ => OnHero(hero));
        GuideActionManager.ForceAddClickRect(id, item);
        GuideActionManager.ForceAddClickRect("up_hero_" + id, item);
        if (!s_team.ContainsKey(id))
            GuideActionManager.AddClickRect("freeHero", item);
    }

    /// <summary>A tap on a hero lets him join or leave.</summary>
    void OnHero(JsonTree hero)
    {
        var id = hero.GetString("id");
        // Leaving is tested first, so neither a full team nor a march keeps a hero from being
        // taken out.
        if (s_team.ContainsKey(id))
            s_team.Remove(id);
        else if (!IsCanFight(hero, out var error) || s_team.Count >= m_teamCountLimit)
        {
            // An empty error means that the hero could fight but the team has reached its limit.
            UIMgr.instance.ShowMessage(error != "" ? error : "teleport_function_70");
            return;
        }
        else
            s_team[id] = hero;
        ShowSides();
        // The tap may have come from the field, for a hero whom the filter doesn't list.
        m_heads.GetValueOrDefault(id)?.SetTick(s_team.ContainsKey(id));
        ShowTotals();
    }

    void ShowTotals()
    {
        xLabel("my_total_combat_power").SetInt(HeroController.GetTeamCombatPower(s_team.ValuesList<JsonTree>()!));
        xLabel("hero_count").SetText($"{s_team.Count}/{m_teamCountLimit}");
    }

    void ShowSides()
    {
        ShowSide(true, s_team.ValuesList<JsonTree>()!);
        if (m_battleType == enBattleType.arena)
            ArenaController.GetArenaOpponentHeroData(m_rank,
                WhileOpen(team => ShowSide(false, team.GetSubJsonTreeList("heros"))), ArenaRules.Arena);
        ShowSide(false, IsMainline ? MainlineController.GetMainlineMonsterData(Level) : []);
        // A monster of the world map has a cell of its own. Without one the null hides that cell,
        // because ShowHero keeps empty cells visible only on the player's side.
        var monster = m_isWorldBattle && !IsMainline ? m_monster : null;
        Field.ShowHero(xSubObject("enemy_boss"), false,
            monster is null ? null : JsonTree.Create("res_path", monster.GetString("res_path"), "level", monster.GetInt("monster_lv")),
            MonsterScale);
    }

    void ShowSide(bool isOwn, List<JsonTree> heroes)
    {
        // For levels and against raiders each hero fights where he fought before.
        if (isOwn && !m_isWorldBattle && m_battleType is (enBattleType.mainLine or enBattleType.none))
            Field.ShowSide(true, heroes.ConvertAll(static hero =>
                new HeroInfo(hero, Campaign.teamCacheForGuaji.GetInt(hero.GetString("id"), -1))), (cell, hero) => Wire(cell, true, hero));
        else
            Field.ShowSide(isOwn, heroes, (cell, hero) => Wire(cell, isOwn, hero));
        if (!isOwn)
            xLabel("enemy_total_combat_power").SetInt(heroes.Sum(static hero => hero.GetInt("sword")));
    }

    void Wire(GameObject cell, bool isOwn, JsonTree? hero)
    {
        // The cells stay while heroes come and go, so an empty or enemy cell gets null in place of
        // the handler for an earlier hero.
        cell.SetListener(isOwn && hero is not null ? _ => OnHero(hero) : null);
        if (hero is null)
            return;
        cell.GetWidget<Sprite>("talent").SetSpriteName(TalentOf(hero, isOwn ? "hero_type" : "talent"));
        if (isOwn && IsMainline)
            GuideActionManager.ForceAddClickRect("down_hero_" + hero.GetString("id"), cell);
    }

    void OnLookAtHero(XEvent e)
    {
        if (m_heads.GetValueOrDefault(e.ps.GetString("heroId")) is { } head)
            xWidget<ScrollView>("heros_panel").SetGameObjectOnView(head.gameObject, true);
    }

    /// <summary>
    /// A number beyond the table gives "" like 0 does, instead of throwing.
    /// </summary>
    static string TalentOf(JsonTree hero, string key) => s_talents.ElementAtOrDefault(hero.GetInt(key)) ?? "";
}
