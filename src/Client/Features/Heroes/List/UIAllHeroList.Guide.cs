namespace Crownmere;

/// <remarks>
/// The arrow: to the hero who would have helped in a lost battle, else to one who can be called, else to the one of a task.
/// </remarks>
public sealed partial class UIAllHeroList
{
    void CheckArrow()
    {
        var hint = WeakGuideManager.guideHero;
        if (hint.GetString("heroId") != "" && hint.GetString("type") != "")
        {
            PointAt(xSubObject("UnLockList").Find(hint.GetString("heroId")));
            return;
        }
        if (xSubObject("NoActiveWidget").Find("0") is { ActiveSelf: true } ready)
            PointAtSummoned(ready.GetWidget<XList>("LockList")[0].gameObject);
        CheckTask();
    }

    /// <summary>Whoever has just joined stands elsewhere now, and in his place a hero whom the player can't call.</summary>
    void LeadOn()
    {
        Refresh();
        CheckArrow();
    }

    void CheckTask()
    {
        foreach (var card in xWidget<XScrollList>("UnLockList").children)
        {
            var name = "btn_hero_list_" + card.gameObject.Name;
            GuideActionManager.ForceAddClickRect(name, card.gameObject);
            GuideManager.Tell("RegisteredControl", name);
        }
        switch (TaskManager.instance.waitTask)
        {
            case { type: TASK_SUB_TYPE.WEAR_EQUIPMENT or TASK_SUB_TYPE.HERO_UP_LV or TASK_SUB_TYPE.HERO_UP_STAR } task
                when m_unlockHeros.Count > 0:
                // Most tasks leave it to the player which hero he takes.
                PointAt(xSubObject("UnLockList").Find(task.target) ?? xSubObject("UnLockList").Find(m_unlockHeros[0].GetString("id")));
                break;
            case { type: TASK_SUB_TYPE.GET_HERO_2 } task when xSubObject("NoActiveWidget").Find("0") is { ActiveSelf: true } ready:
                var place = m_lockHeros.FindAll(hero => Belongs(hero) && Heroes.CanSummon(hero))
                    .FindIndex(hero => hero.GetString("id") == task.target);
                if (place >= 0)
                    PointAtSummoned(ready.GetWidget<XList>("LockList")[place].gameObject);
                break;
        }
    }

    void PointAtSummoned(GameObject card)
    {
        xWidget<ScrollView>("HeroPanel").SetGameObjectOnView(card);
        GuideManager.Tell("RegisteredControl", "btn_hero_summon_" + card.Name);
        PointAt(card);
    }

    static void PointAt(GameObject? card)
    {
        if (card is not null)
            ArrowManager.ShowArrowAtObj(card, ArrowDirection.RIGHT);
    }
}
