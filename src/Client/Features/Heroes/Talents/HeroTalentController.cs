/*
 * Gives TalentController what it needs to serve heroes: table names, paths into the player's data,
 * server actions, item and text keys. The base class does the work and calls back into these
 * members. A hero's grade picks his data: RowFor and Line both ask LineOf, which turns grade 4
 * into "2" and grade 3 into "1". Game.Talents finds the controller as a component of the main
 * actor.
 */
namespace Crownmere;

/// <summary>The talents of heroes who have come as far as they can.</summary>
public sealed class HeroTalentController : TalentController
{
    public const string GIFT_REEL = nameof(GIFT_REEL), GIFT_EXCHANGE = nameof(GIFT_EXCHANGE), GIFT_STONE = nameof(GIFT_STONE);
    public const string FLAG_COMPREHEND_TALENT = nameof(FLAG_COMPREHEND_TALENT);

    public override string Texts => "heroTa";

    public override string ChoiceFeature => "GIFT_CHOOSE";

    public override string Reel => GIFT_REEL;

    public override string Bond => GIFT_EXCHANGE;

    public override string Stone => GIFT_STONE;

    public override TalentScreens Screens { get; } =
        new("HeroTalentSelectUI", "HeroTalentComprehendUI", "HeroTalentAttrUI", "HeroTalentRefreshUI");

    protected override string Table => "hero_gift";

    /// <summary>
    /// The base appends the rest, so hero "7" and place "2" give heroView.had.7.talent_data.2. It
    /// also cuts this at the first dot to keep finds under heroView_talent_found.
    /// </summary>
    protected override string Roster => "heroView.had";

    protected override string AllRefreshes => "heroView.total_refresh_num";

    /// <summary>
    /// Matched by position and all strings, so two swapped names would still compile but send the
    /// wrong action.
    /// </summary>
    protected override TalentRequests Requests { get; } = new("hero_id", "HeroTalentAction.unlockHeroTalent",
        "HeroTalentAction.studyHeroTalent", "HeroTalentAction.refreshHeroTalent", "HeroTalentAction.selectTalent",
        "HeroTalentAction.replaceTalent", "HeroTalentAction.exchangeTalent");

    protected override string SilentFlag => FLAG_COMPREHEND_TALENT;

    protected override string PriceTexts => "useStoneGetTa";

    public static bool CheckHeroTalentFuncIsUnlock(string heroId) =>
        Heroes.GetHeroServerDataByID(heroId) is { } hero && HeroGrowth.FindsTalents(Tables, hero);

    public override string HeroTalentRule() => Localization.Get("heroTaRuleDesc1");

    public override string StoneOf(string heroId) => ConfigManager.GetRow("hero", heroId).GetString("soulstone");

    protected override JsonTree? RowFor(string heroId, JsonTree row) => LineOf(heroId) is { } line ? row.GetSubJsonTree(line) : row;

    /// <summary>
    /// For other grades this is null, and the base then falls back to four places, prices of
    /// int.MaxValue and no studies.
    /// </summary>
    protected override JsonTree? Line(string heroId) => LineOf(heroId) is { } line ? ConfigManager.GetConfig(Table + "_line", line) : null;

    /// <summary>Legends and champions have talents of their own; others have none.</summary>
    static string? LineOf(string heroId) =>
        ConfigManager.GetConfig("hero", heroId)?.GetInt("grade") switch { 4 => "2", 3 => "1", _ => null };
}

public static partial class Game
{
    public static HeroTalentController Talents => GlobalManager.main_actor.GetComponent<HeroTalentController>()!;
}
