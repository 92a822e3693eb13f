namespace Crownmere;

/// <summary>Reads from the record of another lord who defends him and what they fight with. A screen adds what it shows of it.</summary>
public sealed class XTwmOpponentPanel : XSmartBehaviour
{
    public JsonTree opponent { get; set; } = [];

    /// <summary>Tells apart the figures of a screen that shows several lords.</summary>
    public int rttNo { get; set; }

    public StdCallbackFunc? cb { get; set; }

    public JsonTree? nobility => ConfigManager.GetConfig("nobility", opponent.GetString("arena.nobility"));

    IEnumerable<JsonTree> Known => opponent.GetTree("hero").Values.OfType<JsonTree>();

    public static List<JsonTree> GetTeamHeros(JsonTree ps) => GetHeroes(ps, "twm.defense_team");

    public static string GetTeamTitle(JsonTree ps) => ps.GetString("title.activated");

    public static JsonTree GetTeamBattleSkill(JsonTree ps) => ps.GetSubJsonTree("war_temple.skill.skills") ?? [];

    public static string GetTeamCaptain(JsonTree ps) => ps.GetString("twm.defense_captain");

    /// <summary>At most one; each kind has a table of its own.</summary>
    public static List<JsonTree> GetTeamArtifact(JsonTree ps) => ps.GetString("twm.defense_artifact") is { Length: > 0 } kind
        && ps.GetSubJsonTree("artifact." + kind) is { } artifact ? [WithRow(artifact, "artifact_" + kind)] : [];

    public JsonTree GetMasterHero(string master_hero_id) =>
        Known.FirstOrDefault(hero => hero.GetString("id") == master_hero_id) is { } hero ? WithRow(hero) : [];

    public JsonTree GetFirstHero() => Known.FirstOrDefault() is { } hero ? WithRow(hero) : [];

    /// <summary>The heroes whom a team names, as far as the record has them.</summary>
    internal static List<JsonTree> GetHeroes(JsonTree ps, string team) => ps.GetTree(team).GetKeys()
        .Select(id => GetHero(ps, id)).OfType<JsonTree>().ToList();

    internal static JsonTree? GetHero(JsonTree ps, string id) => ps.GetSubJsonTree("hero." + id) is { } hero ? WithRow(hero) : null;

    static JsonTree WithRow(JsonTree thing, string table = "object")
    {
        thing.prototype ??= ConfigManager.GetConfig(table, thing.GetString("id"));
        return thing;
    }
}
