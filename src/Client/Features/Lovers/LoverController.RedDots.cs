namespace Crownmere;

/// <remarks>What the player can do for his lovers now.</remarks>
public sealed partial class LoverController
{
    /// <summary>Tells of itself when other lords offer their children, and when such an offer ends.</summary>
    public const string Offers = "ladyInfo.offers";

    /// <summary>Anything at all in the lovers' home.</summary>
    public bool HomeRed() => GetCurCall() > 0 || RedGame() > 0 || ChildRed() || KnightRed(0)
        || Mails.GetMailRedNumByType(MAIL_RED_TYPE.MARRIAGE_OFFER) > 0;

    public bool LoverRed() => MarriedGirlsNum() > 0 && GetCurCall() > 0 || GetAllGirlsId().Exists(id => IsMarried(id) && HasRed(id));

    public bool HasRed(string id) => LoverTalentController.RedTalent(id) || RedDress(id) || RedGame() > 0 || RedSkill(id) || RedGift() > 0;

    /// <summary>She has got a dress that the player hasn't seen.</summary>
    public bool RedDress(string id) => GetGirlInfo(id)?.GetInt("n_s_c") > 0;

    /// <summary>The presents in the bag.</summary>
    public static int RedGift() => Bag.GetItemIDsByType(enItemType.LOVER_GIFT).Sum(static item => (int)Bag.GetItemCount(item));

    /// <summary>The roses in the bag.</summary>
    public static int RedGame() => (int)Bag.GetItemCount(GAME_ITEM);

    /// <summary>One of her skills can be trained or raised.</summary>
    public bool RedSkill(string id)
    {
        if (!IsSkillRedOn(id) || GetGirlInfo(id) is not { } lover)
            return false;
        foreach (var skill in GetGirlSkillId(id))
        {
            var (skillId, threshold) = LastOf(skill);
            if (lover.GetInt("D2") < threshold)
                continue;
            var info = GetGirlSkillInfo(id, skillId);
            var costs = GetSkillCosts(GetSkillCfg(skillId, info.GetInt("lv"), info.GetInt("culture")));
            var isTraining = info.GetInt("culture") < costs.GetInt("train");
            var (item, amount) = LastOf(costs.GetSubJsonTree(isTraining ? "train_consume" : "need_talent"));
            if (costs.GetInt("train") > 0 && (isTraining ? lover.GetInt("D4") : Bag.GetItemCount(item)) >= amount)
                return true;
        }
        return false;
    }

    /// <summary>The player may silence the dots of her skills.</summary>
    public static void NeedSkillRed(string loverId, bool bol) => PlayerPrefs.SetInt(SkillSwitch(loverId), bol ? 1 : 0);

    public static bool IsSkillRedOn(string loverId) => PlayerPrefs.GetInt(SkillSwitch(loverId), 1) != 0;

    public bool ChildRed() => GetChilds().Exists(child =>
        CanTrain(child) && !(IsAtLimit(child, out var quality) && quality == MaxKnight()));

    public bool KnightRed(int type) =>
        GetKnightChilds(type, 0).Exists(child => CanTrain(child) && !IsProposing(child) && !(IsAtLimit(child, out var quality) && quality != MaxKnight()));

    static string SkillSwitch(string loverId) => $"{Player.GetString("lord.uid")}_LoverSkill_{loverId}";

    static bool IsAtLimit(JsonTree child, out int quality)
    {
        var row = StageOf(child);
        quality = row.GetInt("quality");
        return child.GetInt("Level") == row.GetInt("lv_limit");
    }

    bool CanTrain(JsonTree child) => GetChildTrainTimes(child.GetString("OffspringId")) >= 1;
}
