namespace Crownmere;

/// <remarks>How many soldiers a hero can lead, and who leads a march.</remarks>
public sealed partial class HeroController
{
    const string NobodysFace = "image_huisetouxiang";

    /// <summary>A hero who leads any march unless the lord himself does.</summary>
    const string BornLeader = "H99";

    public static int GetStarArmyLimit(int grade, int quality, int star) =>
        ArmyRules.ByStar(Tables, grade, quality, star);

    public static int GetStarArmyLimit(JsonTree hero) =>
        GetStarArmyLimit(hero.GetInt("grade"), hero.GetInt("quality"), hero.GetInt("star"));

    public static int GetQualityArmyLimit(int quality, int grade) => ArmyRules.ByQuality(Tables, grade, quality);

    public static int GetQualityArmyLimit(JsonTree hero) => GetQualityArmyLimit(hero.GetInt("quality"), hero.GetInt("grade"));

    public static int GetHeroLvArmyLimit(int lv) => ArmyRules.ByLevel(Tables, lv);

    public static int GetHeroLvArmyLimit(JsonTree hero) => GetHeroLvArmyLimit(hero.GetInt("lv"));

    /// <summary>How many more a hero leads for his military rank.</summary>
    public static int GetRankArmyLimit(int rank) => ArmyRules.ByRank(Tables, rank);

    public static int GetHeroArmyLimit(JsonTree hero) => ArmyRules.LedBy(Tables, hero.GetInt("grade"), hero);

    /// <summary>
    /// Asks what an army needs to know before it leaves: how far its target is, who can go, and which armies are kept ready.
    /// </summary>
    public void ReqHeroMarchList(JsonTree pos, MARCH_TP tp, UIEventCallback cb) => Ask("HeroAction.heroMarchList",
        JsonTree.Create("k", Lord.k, "x", pos.GetInt("x"), "y", pos.GetInt("y"), "tp", (int)tp), reply =>
        {
            var changes = new JsonTree
            {
                ["lord.lordState"] = reply.GetInt("lord_status"),
                [WorldController.KeptArmies] = reply.GetSubJsonTree("formatMarchProfile"),
            };
            if (reply.GetSubJsonTree("soldier_list") is { } soldiers)
                changes["soldier_list"] = soldiers;
            Player.UpdatePropertySet(changes);
            UpdateMarchHeroList(reply.GetSubJsonTree("hero_list"));
            cb(reply);
        });

    /// <summary>Asks who led the player's last hunt: "formation".</summary>
    public void ViewNPCFormation(UIEventCallback cb) => Ask("AttackAction.viewNPCFormation", null, cb);

    /// <summary>Keeps an army ready under a number.</summary>
    /// <param name="options">Its formation and pages: "f_id", "e_id" and "g_id".</param>
    /// <param name="cb">Gets all armies that are kept ready.</param>
    public void SetHeroMarchProfile(int id, List<string> heroes, JsonTree soldiers, JsonTree options, UIEventCallback cb) =>
        SendProfile(id, heroes, soldiers, options.ToString(), cb);

    public void ClearHeroMarchProfile(int id, UIEventCallback cb) =>
        SendProfile(id, [], new(), "", cb);

    public void ReqMarchReName(int id, string name, UIEventCallback cb) =>
        Ask("HeroAction.setMarchProfileName", JsonTree.Create("id", id, "name", name), cb);

    /// <param name="format">The options as JSON text; an army without any is forgotten.</param>
    void SendProfile(int id, List<string> heroes, JsonTree soldiers, string format, UIEventCallback cb)
    {
        var request = JsonTree.Create("id", id, "heroList", heroes, "soliderList", soldiers, "isClear", format == "" ? 1 : 0); // sic
        if (format != "")
            request["format"] = format;
        if (heroes.Contains(Lord.head))
            request["lord"] = Lord.head;
        Ask("HeroAction.setHeroMarchProfile", request, presets => Learn(presets, cb));
    }

    void Learn(JsonTree presets, UIEventCallback cb)
    {
        Player.UpdatePropertySet(new() { [WorldController.KeptArmies] = presets.GetSubJsonTree("formatMarchProfile") });
        cb(presets);
    }

    /// <summary>The hero who stands for a march: the lord's own face, else the best one.</summary>
    public string GetHeroID(JsonTree marchData) => marchData.GetSubJsonTreeList("formation.hero")
        .Select(static hero => hero.GetString("k"))
        .OrderByDescending(id => id == Lord.head)
        .ThenByDescending(static id => id == BornLeader)
        .ThenByDescending(id => GetHeroServerDataByID(id)?.GetInt("quality") ?? 0)
        .ThenByDescending(id => GetHeroServerDataByID(id)?.GetInt("star") ?? 0)
        .FirstOrDefault("");

    public string GetHeroIcon(JsonTree marchData) =>
        GetHeroID(marchData) is { Length: > 0 } id && GetHeroByID(id)?.GetString("icon") is { Length: > 0 } icon ? icon : NobodysFace;
}
