namespace Crownmere;

/// <summary>The talents of heroes who have come as far as they can.</summary>
public sealed class HeroTalentController : TalentController
{
    public const string GIFT_REEL = nameof(GIFT_REEL), GIFT_EXCHANGE = nameof(GIFT_EXCHANGE), GIFT_STONE = nameof(GIFT_STONE);
    public const string FLAG_COMPREHEND_TALENT = nameof(FLAG_COMPREHEND_TALENT);

    public override string Texts => "heroTa";

    public override string ChoiceFeature => "GIFT_CHOOSE";

    public override string Odds => "hero_gift_odds";

    public override string Reel => GIFT_REEL;

    public override string Bond => GIFT_EXCHANGE;

    public override string Stone => GIFT_STONE;

    protected override string Roster => "heroView.had";

    protected override string AllRefreshes => "heroView.total_refresh_num";

    protected override string SilentFlag => FLAG_COMPREHEND_TALENT;

    protected override string PriceTexts => "useStoneGetTa";

    /// <summary>Only legends and champions who have reached their last quality and its last star find talents.</summary>
    public static bool CheckHeroTalentFuncIsUnlock(string heroId) => LineOf(heroId) is not null
        && Heroes.GetHeroServerDataByID(heroId) is { } hero
        && hero.GetInt("quality") == HeroController.GetHeroMaxQuality(heroId)
        && hero.GetInt("star") == HeroController.GetHeroMaxStarByQuality(heroId, hero.GetInt("quality"));

    public override JsonTree? GetTalentCfg(string talentId, string heroId)
    {
        if (ConfigManager.GetConfig("hero_gift", talentId) is { } row)
            return LineOf(heroId) is { } line ? row.GetSubJsonTree(line) : row;
        GlobalManager.LogException(new InvalidDataException("error null cfg " + talentId));
        return null;
    }

    public override string HeroTalentRule() => Localization.Get("heroTaRuleDesc1");

    public override string StoneOf(string heroId) => ConfigManager.GetRow("hero", heroId).GetString("soulstone");

    public override void ShowChoice(string heroId, string slot) => UIHeroTalentSelect.Show(heroId, slot);

    protected override void ShowStudies(string heroId, string slot, bool isOne, List<float> gains)
    {
        if (isOne)
            UIHeroTalentComprehend.Show(heroId, slot, gains);
        else
            UIHeroTalentAttr.Show(heroId, slot, gains);
    }

    protected override void ShowFound(string heroId, string slot, string oldTalent, string newTalent, float oldValue, float newValue) =>
        UIHeroTalentRefresh.Show(heroId, slot, oldTalent, newTalent, oldValue, newValue);

    protected override void CloseFound() => UIMgr.instance.CloseUI("HeroTalentRefreshUI");

    protected override (string Name, string Id) ActionFor(Deed deed) => (deed switch
    {
        Deed.Unlock => "HeroTalentAction.unlockHeroTalent",
        Deed.Study => "HeroTalentAction.studyHeroTalent",
        Deed.Refresh => "HeroTalentAction.refreshHeroTalent",
        Deed.Select => "HeroTalentAction.selectTalent",
        Deed.Replace => "HeroTalentAction.replaceTalent",
        _ => "HeroTalentAction.exchangeTalent",
    }, "hero_id");

    protected override JsonTree? Line(string heroId) => LineOf(heroId) is { } line ? ConfigManager.GetConfig("hero_gift_line", line) : null;

    /// <summary>Legends and champions have talents of their own; others have none.</summary>
    static string? LineOf(string heroId) =>
        ConfigManager.GetConfig("hero", heroId)?.GetInt("grade") switch { 4 => "2", 3 => "1", _ => null };
}

public static partial class Game
{
    public static HeroTalentController Talents => GlobalManager.main_actor.GetComponent<HeroTalentController>()!;
}
