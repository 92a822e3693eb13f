namespace Crownmere;

/// <remarks>Talents that lie in places, as those of heroes do.</remarks>
public sealed partial class LoverTalentController
{
    public const string GIFT_REEL = "GIRL_REEL", GIFT_EXCHANGE = "GIRL_EXCHANGE", GIFT_STONE = "GIRL_STONE";
    public const string FLAG_COMPREHEND_TALENT = "FLAG_COMPREHEND_LOVER_TALENT";

    public override string Texts => "loverTa";

    public override string ChoiceFeature => "GIRL_GIFT_CHOOSE";

    public override string Odds => "girl_gift_odds";

    public override string Reel => GIFT_REEL;

    public override string Bond => GIFT_EXCHANGE;

    public override string Stone => GIFT_STONE;

    protected override string Roster => "ladyInfo.PYList";

    protected override string AllRefreshes => "ladyInfo.total_refresh_num";

    protected override string RulePrefix => "girl_";

    protected override string SilentFlag => FLAG_COMPREHEND_TALENT;

    protected override string PriceTexts => "LoverGetTa";

    public override JsonTree? GetTalentCfg(string talentId, string heroId)
    {
        if (ConfigManager.GetConfig("girl_gift", talentId) is { } row)
            return row;
        GlobalManager.LogException(new InvalidDataException("error null cfg " + talentId));
        return null;
    }

    public override string HeroTalentRule() => Localization.Get("tianfuLoverDesc", Rules.GetInt("day_limit"),
        Rules.GetInt("girl_reset_times"), Rules.GetInt("choose_consum"), Rules.GetInt("choose_time")); // sic

    /// <summary>The item may stand there by itself, or with the number for a study of all talents.</summary>
    public override string StoneOf(string heroId) => LoverController.GetRow(heroId) is var row
        && row.GetSubJsonTree("girl_debris") is { Count: > 0 } items
        ? items.GetKeys()[0] : row.GetString("girl_debris");

    /// <summary>All places keep their studies with the first one.</summary>
    public override int MaxComprehendTimes(string heroId, string slot) => Line(heroId)?.GetInt($"1.{slot}.times") ?? 0;

    public override void SetHeroTalentData(string hero_id, JsonTree talent_data)
    {
        Store(hero_id, talent_data);
        Tell();
    }

    public override void ShowChoice(string heroId, string slot) => UILoverTalentSelect.Show(heroId, slot);

    protected override void ShowStudies(string heroId, string slot, bool isOne, List<float> gains)
    {
        if (isOne)
            UILoverTalentComprehend.Show(heroId, slot, gains);
        else
            UILoverTalentAttr.Show(heroId, slot, gains);
    }

    protected override void ShowFound(string heroId, string slot, string oldTalent, string newTalent, float oldValue, float newValue) =>
        UILoverTalentRefresh.Show(heroId, slot, oldTalent, newTalent, oldValue, newValue);

    protected override void CloseFound() => UIMgr.instance.CloseUI("LoverTalentRefreshUI");

    protected override (string Name, string Id) ActionFor(Deed deed) => (deed switch
    {
        Deed.Unlock => "LoverTalentAction.unlockLoverTalent",
        Deed.Study => "LoverTalentAction.studyLoverTalent",
        Deed.Refresh => "LoverTalentAction.refreshLoverTalent",
        Deed.Select => "LoverTalentAction.selectTalent",
        Deed.Replace => "LoverTalentAction.replaceTalent",
        _ => "LoverTalentAction.exchangeTalent",
    }, "girl_id");

    protected override JsonTree? Line(string heroId) => ConfigManager.GetConfig("girl_gift_line");

    static void Store(string girl_id, JsonTree talent_data)
    {
        if (Lovers.GetGirlInfo(girl_id) is { } lover)
            (lover["talent_data"], lover["add_talent_sword"]) = (talent_data, 0);
    }
}
