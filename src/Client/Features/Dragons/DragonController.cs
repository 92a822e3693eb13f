namespace Crownmere;

/// <summary>The player's dragon: what it is, what it can become, and what the player asks of it.</summary>
public sealed partial class DragonController : XActorBehaviour
{
    const string Dragon = "dragon", Body = Dragon + ".d_a", Skills = Dragon + ".sk";
    const string Stages = "lair_star_effect", Levels = "lair_lv", SkillLevels = "lair_skill_lv", SkillStars = "lair_skill_effect";
    const string ModelName = "lair_model";

    /// <summary>So many plain stars become a red one.</summary>
    const int StarsInRed = 5;

    /// <summary>The highest level that any dragon can reach.</summary>
    public int MaxLv { get; private set; }

    /// <summary>The highest quality that dragons of this kingdom can have by now.</summary>
    public int MaxQuality { get; private set; }

    /// <summary>The forms that dragons of this kingdom can have by now, from the first on.</summary>
    public List<string> dragonModels { get; } = [];

    public override void OnStart()
    {
        UpdateOpenDay();
        Player.SetPropertyChangeEventListener(Dragon, this, OnChanged);
        Player.SetPropertyChangeEventListener("bagView", this, OnChanged);
        CheckDragonRed();
        CheckDragonImprintLoginRed();
    }

    public int CurQuality() => Player.GetInt(Body + ".eq");

    public int CurStar() => Player.GetInt(Body + ".star");

    public int CurLv() => Player.GetInt(Body + ".lv");

    public string CurModel() => GetModel(CurQuality(), CurStar());

    /// <summary>The highest level that the dragon can reach with its quality and stars.</summary>
    public int CurMaxLv() => GetQualityInfo(CurQuality(), CurStar())?.GetInt("lv") ?? 0;

    /// <summary>What the dragon has eaten since it reached its level.</summary>
    public int CurExp() => Player.GetInt(Body + ".exp") - NeedExp(CurLv());

    /// <summary>What a level takes.</summary>
    public static int LvMaxExp(int lv) => Math.Max(0, GetUpExp(lv, lv + 1));

    /// <summary>What it takes from the beginning of one level to that of another.</summary>
    public static int GetUpExp(int startLv, int endLv) => NeedExp(endLv) - NeedExp(startLv);

    /// <summary>What a level of a skill takes.</summary>
    public static int SkillLvMaxExp(string skillId, int lv) => Math.Max(0, SkillExp(skillId, lv + 1) - SkillExp(skillId, lv));

    public static string GetQualityColor(int quality, int star) => GetQualityInfo(quality, star)?.GetString("color") ?? "";

    public static JsonTree? GetQualityInfo(int quality, int star) => ConfigManager.GetConfig(Stages, $"{quality}.{star}");

    public static string GetModel(int quality, int star) => GetQualityInfo(quality, star)?.GetString("model") ?? "";

    /// <summary>The number of a form, by which its background and its sounds are named.</summary>
    public static string GetDragonIndex(string modelId) => modelId.Replace(ModelName, "", StringComparison.Ordinal);

    /// <summary>"Dragon III", say.</summary>
    public static string GetQualityName(int quality) =>
        Localization.Get("dragonNiveau", Localization.Get("TroopsUp_num_" + quality));

    /// <summary>What the player's dragon has learned of a skill; null while it can't do it.</summary>
    public JsonTree? SkillInfo(string id) => Player.GetSubJsonTree($"{Skills}.{id}");

    public static string SkillIcon(string id) => ConfigManager.GetRow(SkillStars, id + ".0").GetString("icon");

    /// <summary>A text key.</summary>
    public static string SkillName(string id) => ConfigManager.GetRow(SkillStars, id + ".0").GetString("skill_name");

    /// <summary>The level at which dragons learn a skill; 0 when they never do.</summary>
    public static int SkillUnlockLv(string id) => ConfigManager.GetConfig(Levels) is { } levels
        && levels.GetKeys().Find(level => levels.GetString(level + ".unlock") == id) is { } found
        ? int.Parse(found) : 0;

    /// <summary>The next skill that the dragon learns, with its "id" and the "lv"; null when there is none left.</summary>
    public JsonTree? NextSkillId()
    {
        for (var level = CurLv() + 1; Level(level) is { } row; level++)
            if (row.GetString("unlock") is { Length: > 0 } skill)
                return JsonTree.Create("id", skill, "lv", level);
        return null;
    }

    /// <summary>What a skill's stars add to it, as a part of its effect.</summary>
    public static float SkillAddByStar(string id, int star) => ConfigManager.GetRow(SkillStars, $"{id}.{star}").GetFloat("add");

    /// <summary>Finds out how far dragons have come in this kingdom, now and at each midnight: that changes with its age.</summary>
    public void UpdateOpenDay()
    {
        TimerMgr.instance.SetEndTimeTimer(this, nameof(UpdateOpenDay), TimeMgr.instance.GetNextDayStartTimeStamp() + 1, () =>
        {
            UpdateOpenDay();
            Player.FirePropertyChangeEvent(Dragon);
        });
        var days = TimeMgr.instance.GetPassedServerDays(Servers.GetSourceServerStartTime(), Now);
        foreach (var (quality, stars) in ConfigManager.GetTable(Stages).Rows)
        {
            foreach (var row in stars.Values.OfType<JsonTree>())
            {
                MaxLv = Math.Max(MaxLv, row.GetInt("lv"));
                if (days >= row.GetInt("open_day") && !dragonModels.Contains(row.GetString("model")))
                    dragonModels.Add(row.GetString("model"));
            }
            if (days >= stars.GetInt("1.open_day"))
                MaxQuality = Math.Max(MaxQuality, int.Parse(quality));
        }
    }

    /// <summary>Shows the stars of a skill on a grid of stars. Red ones stand for five.</summary>
    public static void UpdateStar(UIGridEx starGrid, int lv)
    {
        var red = lv == StarsInRed ? 0 : lv / StarsInRed;
        var shown = lv == StarsInRed ? StarsInRed : lv % StarsInRed + red;
        foreach (var (i, star) in starGrid.gameObject.Children.Index())
        {
            star.SetActive(i < shown);
            star.GetComponent<Sprite>()?.SetSpriteName(i < red ? "image_daxing_hong" : "image_daxing");
        }
        starGrid.Reposition();
    }

    static JsonTree? Level(int lv) => ConfigManager.GetConfig(Levels, lv.ToString());

    static int NeedExp(int lv) => Level(lv)?.GetInt("need_exp") ?? 0;

    static int SkillExp(string skillId, int lv) => ConfigManager.GetRow(SkillLevels, $"{skillId}.{lv}.1").GetInt("exp");

    void OnChanged(XEvent e)
    {
        CheckDragonRed();
        CheckDragonImprintRed();
    }
}

public static partial class Game
{
    public static DragonController Dragon => GlobalManager.main_actor.GetComponent<DragonController>()!;
}
