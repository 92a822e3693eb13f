namespace Crownmere;

/// <remarks>Which of a newcomer's events still run. Their buttons go when they do.</remarks>
public sealed partial class ZemActivityController
{
    const int SevenDays = 9 * Span.Day;

    // The server tells these times in seconds from the log-in.
    int m_seven_close_time_1;
    int m_seven_close_time_2;

    /// <summary>1 while a ranking of the celebration counts, 2 while its rewards wait, 3 when it is over.</summary>
    public int CheckCelRankOpenState(int rankId) => Player.GetSubJsonTree($"celebration.{rankId}") is not { } ranking ? 3
        : Now < ranking.GetInt("reward_time") ? 1 : Now < ranking.GetInt("end_time") ? 2 : 3;

    /// <summary>Whether gifts for newcomers are left.</summary>
    public bool NoobViewIsOpen() =>
        Player.GetSubJsonTree("noobView.state") is not { } taken || taken.Count != ConfigManager.GetConfig("payment_login_novice")?.Count;

    public bool SevenDayIsOpen(int flag) => flag switch
    {
        1 => Features.CheckFeatureIsUnlock("SEVENDAY") && IsOpenUntil(m_seven_close_time_1),
        2 => Features.CheckFeatureIsUnlock("SEVENDAY2") && IsOpenUntil(m_seven_close_time_2),
        _ => false,
    };

    /// <summary>Whether gifts for the first log-ins are left.</summary>
    public bool LoginInsIsOpen() => !CrossWar.IsJoinCrossWar() && HasLoginGifts;

    /// <summary>The growth plan: 0 when it is over, 2 for players who get the larger one, else 1.</summary>
    public int CheckGrowthPlanIsShowMain() =>
        !CheckGrowthPlanIsOpen() ? 0 : Player.GetInt("svip_lv") > 0 && (IsGrowthPlanBought || GrowthPlanTimeLeft > 0) ? 2 : 1;

    /// <summary>It stays until all is taken that the player can have of it.</summary>
    public bool CheckGrowthPlanIsOpen() => Features.CheckFeatureIsUnlock("GROWTH_FUND") && GrowthStepsLeft().Count > 0;

    static bool IsOpenUntil(int end) => end - SevenDays <= Now && Now < end;
}
