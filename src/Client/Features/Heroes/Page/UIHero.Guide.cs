namespace Crownmere;

/// <remarks>The arrow that shows beginners how a hero grows.</remarks>
public sealed partial class UIHero
{
    /// <summary>Levels at which the arrow still shows how one rises.</summary>
    const int BeginnerLevel = 10;

    const string Upgrade = "UpgradeBtn";

    /// <summary>So far from the corner of that button the arrow points at it.</summary>
    const int CornerInset = 34;

    /// <summary>Screens that don't lie in the arrow's way.</summary>
    static readonly string[] s_besides = ["LevelUI", "HeroUI", "FlowListUI"];

    void PointAtNextStep()
    {
        if (!m_heroIsLock && WeakGuideManager.guideHero.GetString("heroId") == m_hero_id)
        {
            FollowHint();
            return;
        }
        ShowUpgradeArrow(false);
        // Most tasks leave it to the player which hero he takes.
        if (m_heroIsLock || TaskManager.instance.waitTask is not { } task || Heroes.IsOwnHero(task.target) && task.target != m_hero_id)
            return;
        if (task.type == TASK_SUB_TYPE.WEAR_EQUIPMENT && HasBetterGear)
            ShowArrow("", "WearEquipBtn");
        else if (task.type == TASK_SUB_TYPE.HERO_UP_LV && Heroes.HeroCanUpLV(m_hero, false))
            ShowUpgradeArrow(true);
    }

    /// <summary>The player has lost a battle, and this hero would help. Once, a single tap takes him as far as a beginner comes.</summary>
    void FollowHint()
    {
        if (WeakGuideManager.guideHero.GetString("type") != WeakGuideManager.Upgrade)
            return;
        ShowArrow(Localization.Get("levelup_tips1"));
        WeakGuideManager.guideHero["type"] = "";
        var record = Player.GetString("lord.uid") + "_isNeedUp10Lv";
        if (PlayerPrefs.GetInt(record) != 0 || !Heroes.HeroCanUpLV(m_hero, false))
            return;
        m_force_up_lv = m_hero.GetInt("lv");
        while (m_force_up_lv < BeginnerLevel && CanReach(m_force_up_lv + 1))
            m_force_up_lv++;
        UpdateButtons();
        PlayerPrefs.SetInt(record, 1);
    }

    /// <param name="isForceShow">Points also at a button that beginners know.</param>
    void ShowUpgradeArrow(bool isForceShow)
    {
        if (Waits(".up_lv") && m_hero.GetInt("lv") <= BeginnerLevel)
            ShowArrow(Localization.Get("levelup_tips1"));
        else if (isForceShow)
            ShowArrow("");
    }

    void ShowArrow(string words, string button = Upgrade)
    {
        // The price stands above the middle of the button.
        var aside = button == Upgrade ? CornerInset - xWidget<Widget>(button).Width / 2 : 0;
        if (xSubObject(button).Active && !UIMgr.instance.CheckUIOpenExceptList(s_besides, 0))
            ArrowManager.ShowArrowAtObj(xSubObject(button), ArrowDirection.BUTTOM, words, extJsonTree: JsonTree.Create("x", aside));
    }
}
