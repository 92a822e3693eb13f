/*
 * Fills the list of the player's heroes, draws both sides on the field, and turns taps and drags
 * into changes of s_teamInfo. OnHero and OnDrag change the team first and then redraw from
 * Members, so what shows follows the team object. ShowHero files each head in m_heads under its
 * hero's id, where the tick, the arrow and OnLookAtHero find it again. The team must be set before
 * the list is filled, as ShowHero reads it without a null check.
 */
namespace Crownmere;

/// <remarks>The player's heroes in the list, and both sides on the field.</remarks>
public sealed partial class UIDupTeam
{
    /// <summary>
    /// Heads by hero id. They cover the heroes who pass the present filter, so a member of the team
    /// may have none here and a lookup must allow for null.
    /// </summary>
    readonly Dictionary<string, XHeroHead> m_heads = [];

    /// <summary>The hero who has joined just now.</summary>
    string m_newHero = "";

    void ShowHeroes()
    {
        var heroes = Heroes.GetOwnHeros(hero => Fits(hero, m_filter));
        XUtil.SortStable(heroes, Heroes.SortHeroNormal);
        xSubObject("label_no_hero_des").SetActive(heroes.Count == 0);
        m_heads.Clear();
        GuideActionManager.RemoveClickRect("freeHero");
        xWidget<XList>("MyHeroList").Fill(heroes, ShowHero);
        xWidget<ScrollView>("heros_panel").Begin();
        ShowTotals();
    }

    void ShowHero(GameObject item, JsonTree hero)
    {
        var (id, isMember) = (hero.GetString("id"), s_teamInfo!.IsConcat(hero));
        item.Name = id;
        var head = m_heads[id] = item.GetComponent<XHeroHead>()!;
        head.SetHead(hero, true, false, "", false, true, false);
        head.SetTick(isMember);
        item.SetListener(_ => OnHero(hero));
        GuideActionManager.ForceAddClickRect(id, item);
        GuideActionManager.ForceAddClickRect("up_hero_" + id, item);
        if (!isMember)
            GuideActionManager.AddClickRect("freeHero", item);
    }

    /// <summary>A tap on a hero lets him join or leave.</summary>
    void OnHero(JsonTree hero)
    {
        var id = hero.GetString("id");
        // Read before the team changes, because the tick below is set to its opposite.
        var isMember = s_teamInfo!.IsConcat(hero);
        if (isMember)
        {
            s_teamInfo.RemoveHero(hero);
        }
        else if (Members.Count < m_teamCountLimit)
        {
            s_teamInfo.SetHero(hero, -1);
            // Has to be set before ShowSides, which leads to WireOwn, where the id is compared and
            // the hero greeted.
            m_newHero = id;
        }
        else
        {
            UIMgr.instance.ShowMessage("teleport_function_70");
            return;
        }
        ShowSides();
        // A member tapped on the field may be filtered out of the list; then there is no head to
        // tick.
        m_heads.GetValueOrDefault(id)?.SetTick(!isMember);
        ShowTotals();
        GiveTime();
    }

    void ShowTotals()
    {
        xLabel("my_total_combat_power").SetInt(GetTeamCombatPower());
        xLabel("mine/bg/Value").SetText($"{Members.Count}/{m_teamCountLimit}");
        // Whoever leaves a place empty may not know that he has somebody for it.
        var free = Members.Count < m_teamCountLimit
            ? m_heads.Values.FirstOrDefault(head => !GetTeamIds().Contains(head.gameObject.Name)) : null;
        ArrowManager.ShowArrowAtObj(free?.gameObject, ArrowDirection.TOP);
    }

    void ShowSides()
    {
        UpdateTeamPreview(Members, true, 0);
        UpdateTeamPreview(m_enemies.team, false, m_enemies.totalSword);
    }

    void UpdateTeamPreview(List<HeroInfo> heroList, bool isMyteam, int hsword)
    {
        if (isMyteam)
        {
            Field.ShowSide(true, heroList, WireOwn);
            return;
        }
        // A boss who is alone stands in the middle.
        var boss = heroList is [var only] && only.hero.GetString("monster_type") == "boss" ? only.hero : null;
        // A lone boss goes to ShowHero instead, so the ordinary places get an empty list and he
        // isn't drawn twice. Without one, ShowHero gets null and a scale of 1.
        Field.ShowSide(false, boss is null ? heroList : []);
        Field.ShowHero(xSubObject("enemy_boss"), false, boss, boss?.GetFloat("scale", 1) ?? 1);
        // A given total of 1 or more wins; otherwise the heroes' own values are added up, so 0
        // with heroes of 300 and 200 shows 500.
        xLabel("enemy_total_combat_power").SetInt(
            hsword >= 1 ? hsword : heroList.Sum(static info => info.hero.GetInt("sword")));
    }

    void WireOwn(GameObject cell, JsonTree? hero)
    {
        cell.SetListener(hero is null ? null : _ => OnHero(hero));
        if (hero is null)
            return;
        var id = hero.GetString("id");
        if (m_battleType == enBattleType.mainLine)
            GuideActionManager.ForceAddClickRect("down_hero_" + id, cell);
        if (id != m_newHero)
            return;
        // Forgotten once found, so that the next redraw, after a drag for instance, doesn't greet
        // him again.
        m_newHero = "";
        Field.Greet(cell, hero.GetInt("quality"));
    }

    /// <summary>A hero was carried from one place to another.</summary>
    void OnDrag(XEvent e)
    {
        if (!IsActive() || e.ps.GetGameObject("srcObj") is not { } from || e.ps.GetGameObject("tarObj") is not { } to)
            return;
        s_teamInfo!.ChangeHeroPos(SlotOf(from), SlotOf(to));
        UpdateTeamPreview(Members, true, 0);
        GiveTime();
    }

    void OnLookAtHero(XEvent e)
    {
        if (m_heads.GetValueOrDefault(e.ps.GetString("heroId")) is { } head)
            xWidget<ScrollView>("heros_panel").SetGameObjectOnView(head.gameObject, true);
    }

    /// <summary>
    /// Turns a cell's number into its index in TeamPos, which is what ChangeHeroPos gets; a number
    /// that isn't in TeamPos gives -1.
    /// </summary>
    static int SlotOf(GameObject cell) => FormationController.TeamPos.IndexOf(TeamField.NumberOf(cell));
}
