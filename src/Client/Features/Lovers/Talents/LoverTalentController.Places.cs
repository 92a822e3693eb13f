/*
 * Fits the shared handling of talents to lovers, by naming the tables, player paths, requests,
 * texts and screens that the base class asks for. The methods cover what differs: the stone of a
 * lover, the number of studies, and how new talent data is kept.
 */
namespace Crownmere;

/// <remarks>Talents that lie in places, as those of heroes do.</remarks>
public sealed partial class LoverTalentController
{
    public const string GIFT_REEL = "GIRL_REEL", GIFT_EXCHANGE = "GIRL_EXCHANGE", GIFT_STONE = "GIRL_STONE";
    public const string FLAG_COMPREHEND_TALENT = "FLAG_COMPREHEND_LOVER_TALENT";

    public override string Texts => "loverTa";

    public override string ChoiceFeature => "GIRL_GIFT_CHOOSE";

    public override string Reel => GIFT_REEL;

    public override string Bond => GIFT_EXCHANGE;

    public override string Stone => GIFT_STONE;

    public override TalentScreens Screens { get; } =
        new("LoverTalentSelectUI", "LoverTalentComprehendUI", "LoverTalentAttrUI", "LoverTalentRefreshUI");

    protected override string Table => "girl_gift";

    /// <summary>
    /// The same path under which the replies to studies write their changes, so the two must stay
    /// alike.
    /// </summary>
    protected override string Roster => "ladyInfo.PYList";

    protected override string AllRefreshes => "ladyInfo.total_refresh_num";

    protected override string RulePrefix => "girl_";

    protected override TalentRequests Requests { get; } = new("girl_id", "LoverTalentAction.unlockLoverTalent",
        "LoverTalentAction.studyLoverTalent", "LoverTalentAction.refreshLoverTalent", "LoverTalentAction.selectTalent",
        "LoverTalentAction.replaceTalent", "LoverTalentAction.exchangeTalent");

    protected override string SilentFlag => FLAG_COMPREHEND_TALENT;

    protected override string PriceTexts => "LoverGetTa";

    public override string HeroTalentRule() => Localization.Get("tianfuLoverDesc", Rules.GetInt("day_limit"),
        Rules.GetInt("girl_reset_times"), Rules.GetInt("choose_consum"), Rules.GetInt("choose_time")); // sic

    /// <summary>The item may stand there by itself, or with the number for a study of all talents.</summary>
    public override string StoneOf(string heroId)
    {
        var row = LoverController.GetRow(heroId);
        // A table such as one with "X" and the number 5 gives its first key, "X"; a plain entry is
        // taken as it stands.
        return row.GetSubJsonTree("girl_debris")?.GetKeys() is [var item, ..] ? item : row.GetString("girl_debris");
    }

    /// <summary>All places keep their studies with the first one.</summary>
    public override int MaxComprehendTimes(string heroId, string slot) => Line(heroId)?.GetInt($"1.{slot}.times") ?? 0;

    /// <summary>
    /// Stores the values and then calls Tell. Replies to requests use Store alone.
    /// </summary>
    public override void SetHeroTalentData(string hero_id, JsonTree talent_data)
    {
        Store(hero_id, talent_data);
        Tell();
    }

    /// <summary>
    /// The id isn't used: all lovers share the one row set named "girl_gift_line".
    /// </summary>
    protected override JsonTree? Line(string heroId) => ConfigManager.GetConfig(Table + "_line");

    static void Store(string girl_id, JsonTree talent_data)
    {
        // Without an entry for her the values are dropped. The gain in power goes back to 0 here;
        // since a reply is stored before it is worked through, Learn can set the new gain
        // afterwards without losing it.
        if (Lovers.GetGirlInfo(girl_id) is { } lover)
            (lover["talent_data"], lover["add_talent_sword"]) = (talent_data, 0);
    }
}
