namespace Crownmere;

/// <summary>Hints for players whom the guide leads no more.</summary>
public static class WeakGuideManager
{
    /// <summary>The hint's "type": the hero should rise in level.</summary>
    public const string Upgrade = nameof(Upgrade);

    /// <summary>The hero ("heroId") who would have helped in a lost battle, until the player has found him.</summary>
    public static JsonTree guideHero { get; } = [];

    /// <summary>What the player has drawn last in the tavern, as a row of the table "f_hero_call"; -1 before he has drawn.</summary>
    public static int lastLotteryType { get; set; } = -1;

    /// <summary>1 when the player has let a hero begin anew.</summary>
    public static int lastResetHero { get; set; }
}
