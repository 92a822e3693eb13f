namespace Crownmere;

/// <remarks>The course of a war and its prizes, as its screens tell of them.</remarks>
public sealed partial class CrossWarController
{
    const string Prizes = "cross_task_reward";

    /// <summary>From the first news to the end of everything.</summary>
    internal static Stage[] WholeCourse => [new("activity_tips3", GetTotalOpenTime()), new("tnw_end_time", GetTotalEndTime())];

    /// <summary>How strong the kingdoms are, which decides on the prizes.</summary>
    static int Section => Time("section");

    /// <summary>The fighting and what comes before it.</summary>
    /// <param name="soon">What is said before it.</param>
    /// <param name="running">What is said while it goes on.</param>
    /// <param name="after">What is said while the fallen come back; without it all is over with the fighting.</param>
    internal static Stage[] Course(string soon, string running, string? after = null) =>
    [
        new("word_stayTuned", GetPreTime(), IsCounted: false, IsEndPart: true), new(soon, GetOpenTime()),
        new(running, GetEndTime(), IsEndPart: true), .. after is null ? [] : new[] { new Stage(after, GetRecoveryEnd(), IsEndPart: true) },
    ];

    /// <summary>The aims of a kind of score, "personal" or "union", with all that they bring.</summary>
    internal static JsonTree PrizesOf(string kind) => WarPrizes.Of(ConfigManager.GetConfig(Prizes), Section, kind) ?? JsonTree.Empty;

    /// <summary>What an aim brings the player: "reward_3", say, or "fail_reward_3" for the losers.</summary>
    internal static JsonTree? PrizeOf(string kind, string prize) =>
        WarPrizes.Of(ConfigManager.GetConfig(Prizes), Section, kind, prize, IsKnownLover);

    /// <summary>Whether an item stands for a lover whom the player has already.</summary>
    internal static bool IsKnownLover(string item) => ZemItemController.isMMItem(item) && Lovers.GetGirlInfo(item) is not null;
}
