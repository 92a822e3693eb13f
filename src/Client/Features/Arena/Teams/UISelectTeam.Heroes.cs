/*
 * Draws the hero list and the two sides of the field, and changes the current team by taps and
 * drags. A tap in the list or on the player's side reaches OnHero, which checks the hero against
 * all teams, changes the current one and then redraws what depends on it. A drag reaches OnDrag,
 * which changes places within the team. The list's items are remembered by hero id in m_heads, so
 * that one mark can change without filling the list again.
 */
namespace Crownmere;

/// <remarks>The player's heroes in the list, and both sides on the field.</remarks>
public sealed partial class UISelectTeam
{
    /// <summary>So many heroes have room to spare.</summary>
    const int Few = 10;

    /// <summary>
    /// Holds the heroes who pass the filter, as ShowHeroes empties it and ShowHero fills it again.
    /// </summary>
    readonly Dictionary<string, GameObject> m_heads = [];

    /// <summary>Which heroes the list shows: those who lead some troops, and those who are good at something.</summary>
    string m_soldier_type = All, m_heroType = All;

    /// <summary>The hero who has joined just now.</summary>
    string addHeroId = "";

    /// <summary>
    /// Gives the team's index from 0, or -1 for a hero who is in no team.
    /// </summary>
    static int GetInTeamIndex(JsonTree hero) => s_teamInfo.FindIndex(team => team.IsConcat(hero));

    /// <summary>
    /// Both conditions must hold, and "all" lets everyone through its own.
    /// </summary>
    static bool Fits(JsonTree hero, string troops, string type) =>
        (troops == All || hero.GetString("soldier_type") == troops) && (type == All || hero.GetString("hero_type") == type);

    void Filter(string troops, string type)
    {
        // The test comes before the choice is stored, so a filter that nobody fits leaves tabs and
        // list as they were.
        if (Heroes.GetOwnHeros(hero => Fits(hero, troops, type)).Count == 0)
        {
            UIMgr.instance.ShowMessage("msg_no_hero");
            return;
        }
        (m_soldier_type, m_heroType) = (troops, type);
        xWidget<ScrollView>("HeroesPanel").Begin();
        ShowFilters();
        ShowHeroes();
    }

    void ShowFilters()
    {
        Mark("HeroFilterTab", m_soldier_type);
        Mark("PropAgainstFilterTab", m_heroType);

        // A tab's name is itself the filter value, so the chosen tab is found by comparing names.
        void Mark(string row, string chosen)
        {
            foreach (var tab in xSubObject(row).Children)
                tab.GetElement("Select").SetActive(tab.Name == chosen);
        }
    }

    void ShowHeroes()
    {
        var heroes = Heroes.GetOwnHeros(hero => Fits(hero, m_soldier_type, m_heroType));
        XUtil.SortStable(heroes, Heroes.SortHeroNormal);
        xSubObject("label_no_hero_des").SetActive(heroes.Count == 0);
        // Heads from the last filter must go before the list is filled, or ShowMark would write on
        // items that now show someone else.
        m_heads.Clear();
        // ShowHero adds an area for each hero without a team, so the old ones are removed first.
        GuideActionManager.RemoveClickRect("freeHero");
        var list = xWidget<XList>("MyHeroList");
        list.y_padding = heroes.Count <= Few ? 20 : 9;
        list.Fill(heroes, ShowHero);
        ShowPower();
    }

    void ShowHero(GameObject item, JsonTree hero)
    {
        var id = hero.GetString("id");
        item.Name = id;
        // The item must be stored before ShowMark runs, because that looks it up here.
        m_heads[id] = item;
        var head = item.GetWidget<XHeroHead>("head");
        head.SetHead(hero, true, false, "", false, true, false);
        head.gameObject.SetListener(_ => OnHero(hero));
        ShowMark(hero);
        GuideActionManager.ForceAddClickRect(id, head.gameObject);
        GuideActionManager.ForceAddClickRect("up_hero_" + id, head.gameObject);
        if (GetInTeamIndex(hero) < 0)
            GuideActionManager.AddClickRect("freeHero", head.gameObject);
    }

    /// <summary>Shows the number of a hero's team on his head.</summary>
    void ShowMark(JsonTree hero)
    {
        if (m_heads.GetValueOrDefault(hero.GetString("id")) is not { } item)
            return;
        // Index 1 shows as "2". For -1 the label would read "0", but its mark is hidden.
        var team = GetInTeamIndex(hero);
        item.GetWidget<XHeroHead>("head").SetTick(team >= 0);
        item.GetElement("mark").SetActive(team >= 0);
        item.GetWidget<Label>("mark/Label").SetText($"{team + 1}");
    }

    /// <summary>A tap on a hero lets him join the team that shows, or leave it.</summary>
    void OnHero(JsonTree hero)
    {
        // Say the second team shows, index 1. A hero with index 0 is refused, one with 1 leaves,
        // and one with -1 joins if there is room.
        var team = GetInTeamIndex(hero);
        if (team >= 0 && team != m_teamIndex)
        {
            UIMgr.instance.ShowMessage("canntUseHero");
            return;
        }
        if (team < 0 && Current.team.Count >= cxt.teamCountLimit)
        {
            UIMgr.instance.ShowMessage("teleport_function_70");
            return;
        }
        if (team < 0)
        {
            Current.SetHero(hero, -1);
            // Set before ShowSides, where WireOwn looks for this id to greet the newcomer.
            addHeroId = hero.GetString("id");
        }
        else
        {
            Current.RemoveHero(hero);
        }
        // The list is not filled again; the tapped hero's own mark is enough.
        ShowSides();
        ShowTeams();
        ShowMark(hero);
        ShowPower();
        if (m_isShowingKept)
            ShowKept(m_preSaveTeamData);
    }

    void ShowPower()
    {
        // GetTeamHeros also sorts the current team from front to rear before its power is counted.
        xLabel("my_total_combat_power").SetInt(HeroController.GetTeamCombatPower(GetTeamHeros()));
        xLabel("mine/bg/Value").SetText($"{Current.team.Count}/{cxt.teamCountLimit}");
    }

    void ShowSides()
    {
        Field.ShowSide(true, Current.team, WireOwn);
        // Null when the opponent has no team at this index; his side is then empty and his power
        // 0.
        var enemies = m_bTeamInfo.ElementAtOrDefault(m_teamIndex);
        // A boss who is alone stands in the middle.
        var boss = enemies?.team is [var only] && only.hero.GetString("monster_type") == "boss" ? only.hero : null;
        // A lone boss is left out of the ordinary places, as ShowHero puts him on a spot of his
        // own.
        Field.ShowSide(false, boss is null && enemies is not null ? enemies.team : []);
        Field.ShowHero(xSubObject("enemy_boss"), false, boss, boss?.GetFloat("scale", 1) ?? 1);
        // A stated total of at least 1 wins. With a total of 0 and heroes of 300 and 200, the
        // label shows 500.
        xLabel("enemy_total_combat_power").SetInt(
            enemies?.totalSword >= 1 ? enemies.totalSword : enemies?.team.Sum(static info => info.hero.GetInt("sword")) ?? 0);
    }

    void WireOwn(GameObject cell, JsonTree? hero)
    {
        cell.SetListener(hero is null ? null : _ => OnHero(hero));
        if (hero is null || hero.GetString("id") != addHeroId)
            return;
        // Cleared at once, so that later redraws do not greet the same hero again.
        addHeroId = "";
        Field.Greet(cell, hero.GetInt("quality"));
    }

    /// <summary>A hero was carried from one place to another.</summary>
    void OnDrag(XEvent e)
    {
        // Drags are ignored while the screen is not active or when either end is missing.
        if (!IsActive() || e.ps.GetGameObject("srcObj") is not { } from || e.ps.GetGameObject("tarObj") is not { } to)
            return;
        Current.ChangeHeroPos(SlotOf(from), SlotOf(to));
        ShowSides();
    }

    /// <summary>
    /// Turns the cell's number into its index in TeamPos, or -1 if it is not listed there.
    /// </summary>
    static int SlotOf(GameObject cell) => FormationController.TeamPos.IndexOf(TeamField.NumberOf(cell));
}
