using ZemPb3;

namespace Crownmere;

/// <summary>The player's title in his kingdom, and in words what the titles that go with wonders bring.</summary>
public sealed class TitleController : XActorBehaviour
{
    const string Titles = "tolvar_kingdom_title", Effects = "effect_show";

    /// <summary>The title that he was last given; 0 for none.</summary>
    public int titleID { get; private set; }

    public override void OnStart() =>
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_KINGDOM_TITLE_ID, this, OnUpdateKingdomTitleID);

    public void OnUpdateKingdomTitleID(XEvent e)
    {
        titleID = e.ps["info"] is ACK_KINGDOM_TITLE_ID message ? message.KindomTitleId : e.ps.GetInt("KindomTitleId"); // sic
        Player.UpdatePropertySet(new() { ["lord.titleId"] = titleID });
    }

    /// <summary>All effects of a wonder's title, good and bad: for each its "target_f" and its "value".</summary>
    public static JsonTree GetEffects(string wonderId)
    {
        var effects = new JsonTree();
        foreach (var entry in Entries(ConfigManager.GetConfig(Titles, wonderId)))
            foreach (var (effect, value) in entry.GetSubJsonTree(Effects)!)
                effects[$"{entry.GetString("target_f")}_{effect}"] = JsonTree.Create("target_f", entry.GetInt("target_f"), "value", value);
        return effects;
    }

    /// <summary>A line for each bonus.</summary>
    /// <param name="isAlone">1 when one alliance holds all wonders of the kind, which makes them stronger.</param>
    public static List<string> GetEffectsDesc(string wonderId, int isAlone) =>
        [.. Bonuses(wonderId, isAlone).Select(Describe)];

    /// <summary>A line for each bonus of one group.</summary>
    /// <param name="buff_keys">The text keys of their names.</param>
    public static List<string> GetEffectsDescByET(string wonderId, out List<string> buff_keys, int buff_effect, int isAlone)
    {
        var bonuses = Bonuses(wonderId, isAlone).Where(bonus => bonus.Group == buff_effect).ToList();
        buff_keys = bonuses.ConvertAll(static bonus => bonus.Name);
        return bonuses.ConvertAll(Describe);
    }

    /// <summary>How much each bonus gives, by the text keys of their names.</summary>
    public static JsonTree GetBuffEffect(string wonderId, int isAlone)
    {
        var amounts = new JsonTree();
        foreach (var bonus in Bonuses(wonderId, isAlone))
            amounts[bonus.Name] = XUtil.ToPercent(bonus.Value);
        return amounts;
    }

    /// <summary>What a title brings and what it takes, each in its colour.</summary>
    public static string GetTitleEffectDes(int titleId) =>
        string.Join('\n', Entries(ConfigManager.GetConfig(Titles, titleId)).Select(static entry =>
        {
            var (color, sign) = IsBonus(entry) ? (Tints.Better, '+') : (Tints.Worse, '-');
            return $"{color}{Localization.Get(NameOf(entry))}{sign}{XUtil.ToPercent(FirstOf(entry).Value)}[-]";
        }));

    static IEnumerable<(string Name, float Value, int Group)> Bonuses(string wonderId, int isAlone)
    {
        var raise = isAlone == 1 ? Math.Max(0, WorldController.GetWonderCfg(wonderId)?.GetFloat("monopoly_effect") ?? 0) : 0;
        return Entries(WorldController.GetWonderTitleCfg(wonderId)).Where(IsBonus)
            .Select(entry => (NameOf(entry), (raise + 1) * FirstOf(entry).Value, entry.GetInt("buff_effect", 1)));
    }

    static IEnumerable<JsonTree> Entries(JsonTree? title) =>
        (title ?? JsonTree.Empty).Values.OfType<JsonTree>().Where(static entry => entry.GetSubJsonTree(Effects) is { Count: > 0 });

    static bool IsBonus(JsonTree entry) => entry.GetInt("judge") == 1;

    static (string Key, float Value) FirstOf(JsonTree entry)
    {
        var effects = entry.GetSubJsonTree(Effects)!;
        var key = effects.GetKeys()[0];
        return (key, effects.GetFloat(key));
    }

    static string NameOf(JsonTree entry) => $"buff_name_{entry.GetString("target_f")}_{FirstOf(entry).Key}";

    static string Describe((string Name, float Value, int Group) bonus) =>
        $"{Localization.Get(bonus.Name)} +{XUtil.ToPercent(bonus.Value)}";
}
