/*
 * Shows all levels as a strip of numbered cells and centres it on the next one. m_nextSort is the
 * number that the strip shows, NextSort the one that the campaign gives now. While the first lags
 * behind, UpdateLevelList draws the old state, waits for LookSeconds, then takes the new number
 * and moves on. InitLevelList must run before that, as it sets the number, the callback that draws
 * a cell and the count of cells.
 */
namespace Crownmere;

/// <remarks>The strip of all levels. It stands at the next one, and moves on when the player comes back from a victory.</remarks>
public sealed partial class UILevel
{
    const int BossInterval = 4;
    const float LookSeconds = 1, AtOnce = 2000, Softly = 5;

    /// <summary>The level that the strip shows as the next one.</summary>
    int m_nextSort;

    XScrollList LevelContent => xWidget<XScrollList>("LevelContent");

    /// <summary>
    /// Levels count from 1. A negative sort is raised to 0, so -1 and 0 both give 1, while 7 gives
    /// 8.
    /// </summary>
    static int NextSort => Math.Max(0, Campaign.GetCurLevelSort()) + 1;

    void InitLevelList()
    {
        m_nextSort = NextSort;
        LevelContent.m_cb = ShowLevel;
        LevelContent.Resize(ConfigManager.GetConfig("barrier")!.Count);
    }

    void UpdateLevelList()
    {
        if (!xWidget<ScrollView>("SubPanel").IsBrowsed)
            CenterLevel(AtOnce);
        LevelContent.UpdateAllShowElement();
        if (m_nextSort < NextSort)
            DelayCall(LookSeconds, _ =>
            {
                // Read anew after the wait, so a victory counted in the meantime is included.
                m_nextSort = NextSort;
                CenterLevel(Softly);
                LevelContent.UpdateAllShowElement();
            });
    }

    void CenterLevel(float strength)
    {
        var (panel, list) = (xSubObject("SubPanel"), LevelContent);
        // Turns the number into an index from 0 and stops at the last cell: 41 among 40 levels
        // gives index 39. The list needs at least one level.
        var middle = list.allVirtualElements[Math.Min(m_nextSort, list.totalCount) - 1].localPosition.X + list.gameObject.LocalPosition.X;
        SpringMove.Begin(panel, panel.LocalPosition with { X = -middle }, strength);
    }

    void ShowLevel(int index, GameObject level, bool isPlaceholder)
    {
        if (isPlaceholder)
            return;
        // Index 3 is level 4, the first boss; level 8 is the next.
        var (sort, isBoss) = (index + 1, (index + 1) % BossInterval == 0);
        var (isWon, isNext) = (sort < m_nextSort, sort == m_nextSort);
        // Of bg_now, bg_other and boss, exactly one shows in a cell.
        Show("bg_now", "guanqia_chengdi", isNext && !isBoss);
        Show("bg_other", isWon ? "guanqia_lvdi" : "guanqia_huidi", !isNext && !isBoss);
        Show("boss", isNext ? "guanqia_BOSScheng" : "guanqia_BOSSlv", isBoss).SetGrey(!isWon && !isNext);
        Show("jiantou", isWon ? "guanqialvjiantou" : "guanqiahuijiantou", sort < LevelContent.totalCount);
        foreach (var number in level.GetComponentsInChildren<Label>())
            number.SetInt(sort);
        var id = MainlineController.GetBarrierIdBySort(sort) ?? "";
        var hasGift = isBoss && isWon && Campaign.HasBossReward(id);
        level.GetElement("gift").SetActive(hasGift);
        // The tap goes by hasGift as it was when the cell was drawn; a change of boss_reward
        // redraws the strip and so renews it.
        level.GetWidget<Button>("btn").SetListener(_ =>
        {
            if (hasGift)
                Campaign.GetDungeonBossReward(id, null);
            else
                OpenLevel(sort);
        });

        Sprite Show(string part, string sprite, bool isShown)
        {
            var found = level.GetWidget<Sprite>(part);
            found.gameObject.SetActive(isShown);
            found.SetSpriteName(sprite);
            return found;
        }
    }

    /// <summary>A level behind the player can be won again.</summary>
    static void OpenLevel(int sort)
    {
        // Goes by the campaign's number instead of the strip's, so a level just won opens even
        // before the strip has moved on. The next level and those after it do nothing here.
        if (sort < NextSort && MainlineController.GetBarrierIdBySort(sort) is { } level)
            UILevelInfo.Show(MainlineController.GetLevelCfg(level)!.GetString("chapter"), level);
    }
}
