/*
 * Ties side A's units to the row of skill buttons and keeps the bars in step with them.
 * UpdateSkillBtn, which the screen calls once m_heros is set, fills m_skillBtnList with one button
 * per unit at the same index, and Bind gives each shown button its hero and listens to that hero's
 * events. From then on OnHp, OnRage and OnDie look the button up through ButtonOf and redraw what
 * changed.
 */
namespace Crownmere;

/// <remarks>Side A's heroes below, each with his health and his rage.</remarks>
public abstract partial class CombatScreen
{
    const int MostButtons = 7;

    protected readonly List<XActiveSkillButtonNew> m_skillBtnList = [];

    /// <summary>Makes a button that already bears the hero's id his own.</summary>
    protected abstract void ShowHero(XActiveSkillButtonNew button, GameObject hero);

    protected virtual void OnDie(XEvent e)
    {
        ButtonOf(e.ps.GetGameObject("gameObject"))?.SetGray();
        if (m_isPVPMode && Battle.aPlayerFormation.IsAllDead())
            xWidget<XActiveSkillButton>("a_player_head").SetRageBar(0);
    }

    protected XActiveSkillButtonNew? ButtonOf(GameObject? hero) => m_skillBtnList.Find(button => button.m_heroObj == hero);

    protected static void ShowRage(XActiveSkillButtonNew button) => button.SetRageBar(Share(Rage(button.m_heroObj!)));

    void UpdateSkillBtn()
    {
        var list = xWidget<XList>("SkillBtnList");
        list.Resize(m_heros.Count);
        m_skillBtnList.Clear();
        foreach (var element in list)
            m_skillBtnList.Add(element.GetComponent<XActiveSkillButtonNew>()!);
        // Has to come before ShowOwnHp, which divides by it; a side without living units gives 0
        // here, and Share then returns 0 instead of dividing.
        m_aMaxHp = GetMaxHp(m_heros);
        ShowOwnHp();
        for (var i = 0; i < m_skillBtnList.Count; i++)
        {
            // Hidden buttons stay in the list so that index i fits both lists. Towers and units
            // from the eighth on get neither hero nor listeners: nine units with a tower in third
            // place show six buttons.
            var isShown = i < MostButtons && !m_heros[i].IsTower();
            m_skillBtnList[i].gameObject.SetActive(isShown);
            if (isShown)
                Bind(m_skillBtnList[i], m_heros[i]);
        }
        list.Layout(false);
    }

    void Bind(XActiveSkillButtonNew button, GameObject hero)
    {
        button.gameObject.Name = hero.GetPropController().GetString("id");
        button.m_heroObj = hero;
        ShowHero(button, hero);
        ShowHp(button);
        ShowRage(button);
        var events = hero.GetEventController();
        events.SetEventListener("property_change.hp", this, OnHp);
        events.SetEventListener("property_change.rage", this, OnRage);
        events.SetEventListener("die", this, OnDie);
    }

    void OnHp(XEvent e)
    {
        if (ButtonOf(e.ps.GetGameObject("go")) is not { } button || button.m_heroObj!.IsCaptive())
            return;
        ShowHp(button);
        ShowOwnHp();
    }

    void OnRage(XEvent e)
    {
        if (ButtonOf(e.ps.GetGameObject("go")) is { } button && !button.m_heroObj!.IsCaptive())
            ShowRage(button);
    }

    protected static void ShowHp(XActiveSkillButtonNew button) => button.SetHpBar(Share(Life(button.m_heroObj!)));
}
