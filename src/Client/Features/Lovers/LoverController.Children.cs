namespace Crownmere;

/// <remarks>The lord's children: who they are, how far they have come, and who of them could marry.</remarks>
public sealed partial class LoverController
{
    const string Knight = "Knight";

    public int MaxAutoTrain => Energy("train").GetInt("power_restore");

    public int RecoveryTrainTime => Energy("train").GetInt("time");

    IEnumerable<JsonTree> AllChildren => ladyInfo.GetTree("OffspringList").Values.OfType<JsonTree>();

    static JsonTree Stages => ConfigManager.GetTable("child");

    public JsonTree? GetChildInfo(string id) => ladyInfo.GetSubJsonTree("OffspringList." + id);

    /// <summary>What a child looks like at its age, or with its title.</summary>
    public static string GetChildModel(string id) => Stages.GetString(id + ".model");

    /// <summary>The child itself, anybody's: its age, and what it has from its mother.</summary>
    public static string FigureOfChild(JsonTree child) => $"{GetChildModel(child.GetString("OffspringType"))}_{child.GetString("model")}";

    public static string PortraitOfChild(JsonTree child) => $"portrait_{FigureOfChild(child)}@{child.GetInt("Qual")}";

    /// <summary>The row of a child's age or title.</summary>
    public static JsonTree StageOf(JsonTree child) => Stages.GetTree(child.GetString("OffspringType"));

    /// <summary>Whether it has learned all that its age or title allows.</summary>
    public static bool HasLearnedAll(JsonTree child) => child.GetInt("Level") == StageOf(child).GetInt("lv_limit");

    public bool CheckChildName() => AllChildren.Any(static child => child.GetString("OffspringName") != "");

    /// <summary>How many have come so far.</summary>
    public int CheckChildLv(int lv) => AllChildren.Count(child => child.GetInt("Level") >= lv);

    public int GetChildNumByGirl(string id) => AllChildren.Count(child => child.GetString("MumId") == id);

    /// <summary>Those who aren't knighted yet.</summary>
    public List<JsonTree> GetChilds() => [.. AllChildren.Where(static child => child.GetInt("TitleStatus") == 0)]; // sic

    /// <param name="t">0 for all knighted ones, 1 for the unmarried, 2 for the married.</param>
    /// <param name="gender">1 male, 2 female, 0 both.</param>
    public List<JsonTree> GetKnightChilds(int t, int gender) => [.. AllChildren.Where(child => child.GetInt("TitleStatus") == 1
        && (gender == 0 || child.GetInt("Gender") == gender)
        && t switch
        {
            0 => true,
            1 => child.GetInt("Status") < MarriageState.Married,
            2 => child.GetInt("Status") == MarriageState.Married,
            _ => false,
        })];

    /// <param name="func">Whom to take; all without it.</param>
    public List<JsonTree> GetKnightChilds(Func<JsonTree, bool>? func, int t) =>
        [.. GetKnightChilds(t, 0).Where(child => func?.Invoke(child) ?? true)];

    /// <summary>Waits for an answer, and does nothing else meanwhile.</summary>
    public static bool IsProposing(JsonTree knight) =>
        knight.GetInt("Status") == MarriageState.Proposing && knight.GetInt64("proposeTime") > Now;

    /// <summary>Who may propose, or be proposed to.</summary>
    public List<JsonTree> GetNoMarriageChilds() => GetKnightChilds(static child => child.GetInt64("proposeTime") <= Now, 1);

    /// <summary>Who could marry another lord's child. Equals marry equals.</summary>
    public List<JsonTree> GetNoMarriageChildsByQual(JsonTree info) => GetNoMarriageChilds().FindAll(child =>
        child.GetInt("Qual") == info.GetInt("Qual") && child.GetInt("Gender") != info.GetInt("Gender"));

    /// <summary>Whose wedding the player hasn't seen yet.</summary>
    public List<JsonTree> GetNeedWeddingChildren() =>
        [.. AllChildren.Where(static child => child.GetInt("Status") == MarriageState.Married && child.GetInt("MarriageShow") == 1)];

    /// <summary>How often a child may train now. One that is grown as far as it can doesn't.</summary>
    public int GetChildTrainTimes(string id) => GetChildInfo(id) is { } child
        && GetChildLvLimit(child.GetString("OffspringType")) != child.GetInt("Level")
        ? Recovery.Count(child.GetInt("TrainNum"), child.GetInt64("TrainCD"), Now, MaxAutoTrain, RecoveryTrainTime) : 0;

    /// <summary>Seconds until it may train once more.</summary>
    public int TrainRecoverRemainning(string id) => // sic
        Recovery.ToNext(GetChildInfo(id)?.GetInt64("TrainCD") ?? 0, Now, RecoveryTrainTime);

    /// <summary>The tonics that bring a child to the end of its age, and a young one until it is grown.</summary>
    public int MaxUseTrainNum(string id)
    {
        if (GetChildInfo(id) is not { } child)
            return 0;
        var stage = StageOf(child);
        var last = Math.Max(stage.GetInt("lv_limit"), Stages.GetInt("adult_1.lv_limit"));
        var need = stage.GetInt("train_up") * (last - child.GetInt("Level")) - child.GetInt("Exp");
        var each = ConfigManager.GetRow("item", TRAIN_ITEM).GetInt("effect.train_time") * stage.GetInt("train_add");
        return each < 1 ? 0 : (int)MathF.Ceiling(need / (float)each);
    }

    /// <summary>The highest level on the way that a child is on; knights have one of their own.</summary>
    public static int GetChildLvLimit(string id)
    {
        var type = Stages.GetString(id + ".type");
        return Stages.Where(stage => IsKnight(stage.Key) == IsKnight(id) && stage.Value is JsonTree row && row.GetString("type") == type)
            .Select(static stage => ((JsonTree)stage.Value!).GetInt("lv_limit")).DefaultIfEmpty(0).Max();
    }

    /// <summary>The best quality that a child can have.</summary>
    public static int MaxKnight() => Stages.Values.OfType<JsonTree>().Select(static row => row.GetInt("quality")).DefaultIfEmpty(0).Max();

    static bool IsKnight(string stage) => stage.StartsWith(Knight, StringComparison.Ordinal);
}
