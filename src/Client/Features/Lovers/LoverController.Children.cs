namespace Crownmere;

/// <remarks>The lord's children, as far as their mothers and the red dots ask for them.</remarks>
public sealed partial class LoverController
{
    const string Knight = "Knight";
    const int Married = 2;

    public int MaxAutoTrain => Energy("train").GetInt("power_restore");

    public int RecoveryTrainTime => Energy("train").GetInt("time");

    IEnumerable<JsonTree> AllChildren => (ladyInfo.GetSubJsonTree("OffspringList") ?? JsonTree.Empty).Values.OfType<JsonTree>();

    static JsonTree Stages => ConfigManager.GetConfig("child") ?? JsonTree.Empty;

    public JsonTree? GetChildInfo(string id) => ladyInfo.GetSubJsonTree("OffspringList." + id);

    public int GetChildNumByGirl(string id) => AllChildren.Count(child => child.GetString("MumId") == id);

    /// <summary>Those who aren't knighted yet.</summary>
    public List<JsonTree> GetChilds() => [.. AllChildren.Where(static child => child.GetInt("TitleStatus") == 0)]; // sic

    /// <param name="t">0 for all knighted ones, 1 for the unmarried, 2 for the married.</param>
    /// <param name="gender">1 male, 2 female, 0 both.</param>
    public List<JsonTree> GetKnightChilds(int t, int gender) => [.. AllChildren.Where(child => child.GetInt("TitleStatus") == 1
        && (gender == 0 || child.GetInt("Gender") == gender)
        && t switch { 0 => true, 1 => child.GetInt("Status") < Married, 2 => child.GetInt("Status") == Married, _ => false })];

    /// <summary>How often a child may train now. One that is grown as far as it can doesn't.</summary>
    public int GetChildTrainTimes(string id) => GetChildInfo(id) is { } child
        && GetChildLvLimit(child.GetString("OffspringType")) != child.GetInt("Level")
        ? Recovery.Count(child.GetInt("TrainNum"), child.GetInt64("TrainCD"), Now, MaxAutoTrain, RecoveryTrainTime) : 0;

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
