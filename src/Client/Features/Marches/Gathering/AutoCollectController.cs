namespace Crownmere;

/// <summary>Armies that gather by themselves: what each of them shall bring, and which soldiers may go.</summary>
public sealed class AutoCollectController : XActorBehaviour
{
    const string Grades = "autocollect_list";

    /// <summary>Where the player's data say whether they gather, rest or do neither.</summary>
    internal const string Status = "autocollect";

    /// <summary>
    /// By the armies' numbers from "1" on: "res_id" says what it gathers, "march_id" that it is out, "hero" and "soldier" whom the
    /// player has chosen for it.
    /// </summary>
    public JsonTree autoMarch { get; private set; } = new();

    /// <summary>What each army would get of its soldiers now: "needNum" and "curNum" by their ids.</summary>
    public JsonTree marchSoldier { get; private set; } = new();

    public bool IsAutoing() => Player.GetInt(Status) == GatherRules.Running;

    /// <summary>With fewer soldiers at home nobody leaves.</summary>
    public static int GetMinSoldier() => ConfigManager.rules.GetInt("ac_soldiers");

    /// <summary>The grades among which the player chooses.</summary>
    public static JsonTree AllGrades => ConfigManager.rules.GetTree("ac_soldiers_grade_default");

    /// <summary>The grades of soldiers who may go.</summary>
    public JsonTree GetGrades() =>
        Player.GetSubJsonTree(Grades) is { Count: > 0 } chosen
            ? chosen
            : ConfigManager.rules.GetTree("ac_soldiers_grade");

    public int GetAllSoldierNum() => SoldiersAtHome(static _ => true);

    /// <summary>Whether enough soldiers of these grades are at home.</summary>
    public bool CheckSoldierEngough() // sic
    {
        var grades = GetGrades();
        var chosen = grades.GetKeys().ConvertAll(key => grades.GetInt(key));
        return SoldiersAtHome(id => chosen.Contains(ConfigManager.GetRow("soldier", id).GetInt("grade"))) >= GetMinSoldier();
    }

    /// <summary>Whether no other army than this one has a hero.</summary>
    public bool CheckHeroCanUse(string id, int index) =>
        autoMarch.GetKeys().TrueForAll(army => army == $"{index}" || autoMarch.GetSubJsonTree($"{army}.hero")?.ContainsKey(id) != true);

    /// <summary>Whether the player has chosen who goes with an army.</summary>
    public bool IsChosen(int army) => autoMarch.GetSubJsonTree($"{army}.soldier") is { Count: > 0 };

    /// <summary>Shares those at home out among the armies that aren't out; the first one takes first.</summary>
    public void UpdateMarchSoldier()
    {
        var (chosen, given) = (autoMarch.GetKeys().FindAll(army => IsChosen(int.Parse(army))), new JsonTree());
        var away = chosen.Select(army => WorldMap.GetMyMarchData(autoMarch.GetString(army + ".march_id"))).OfType<JsonTree>()
            .SelectMany(static march => march.GetSubJsonTreeList("formation.soldier"))
            .ToLookup(static kind => kind.GetString("k"), static kind => kind.GetInt("v"));
        marchSoldier = new();
        foreach (var army in chosen.Where(army => autoMarch.GetInt(army + ".run") != 1))
        {
            var (soldiers, shares) = (autoMarch.GetTree(army + ".soldier"), new JsonTree());
            foreach (var id in soldiers.GetKeys())
            {
                var (kind, taken) = (Player.GetSubJsonTree("soldier_list." + id), given.GetInt(id));
                var wanted = GatherRules.Awaited(kind, soldiers.GetInt(id), taken + away[id].Sum());
                var got = Math.Clamp((kind?.GetInt("curnum") ?? 0) - taken, 0, wanted);
                shares[id] = JsonTree.Create("needNum", wanted, "curNum", got);
                given[id] = taken + got;
            }
            marchSoldier[army] = shares;
        }
    }

    /// <summary>How many soldiers go with an army that the player has chosen.</summary>
    public int SoldiersOf(int army) => marchSoldier.GetTree($"{army}").Values.OfType<JsonTree>().Sum(static kind => kind.GetInt("needNum"));

    /// <summary>Whether an army goes without the lord, whom the player has chosen for it: he is caught, dead or hidden.</summary>
    public bool GoesWithoutLord(int army) => Lord.state > LordState.LORD_STATE_MARCH
        && autoMarch.GetTree($"{army}.hero").ContainsKey(Lord.head);

    /// <summary>Whether an army that the player has chosen is out, or could leave: its heroes and all its soldiers are at home.</summary>
    public bool CheckMarch(int id)
    {
        if (autoMarch.GetInt($"{id}.run") == 1)
            return true;
        var (heroes, shares) = (autoMarch.GetTree($"{id}.hero"), marchSoldier.GetTree($"{id}"));
        return heroes.GetKeys().TrueForAll(static hero => Heroes.GetHeroByID(hero)?.GetInt("march") != 1)
            && shares.GetKeys().TrueForAll(kind => shares.GetInt(kind + ".curNum") >= shares.GetInt(kind + ".needNum"))
            && SoldiersOf(id) >= GetMinSoldier();
    }

    public void ReqAutoView(UIEventCallback? cb) => Ask("AutoCollectAction.view", null, reply => Learn(reply, cb));

    /// <param name="id">The army's number.</param>
    /// <param name="resId">What it shall gather.</param>
    /// <param name="cb">Called when it is so.</param>
    /// <param name="formation">Who shall go; null changes nothing about that.</param>
    public void ReqSetMarch(int id, ResType resId, UIEventCallback? cb, JsonTree? formation = null) =>
        Ask("AutoCollectAction.setMarch", JsonTree.Create("id", id, "res_id", (int)resId, "formation", formation ?? new()),
            reply => Learn(reply, cb));

    /// <summary>Lets anybody go with all armies, whoever was chosen for them.</summary>
    public void ReqClean(UIEventCallback? cb) => Ask("AutoCollectAction.clean", null, reply => Learn(reply, cb));

    public void ReqUseCollectItem(string itemId, UIEventCallback? cb) =>
        Ask("AutoCollectAction.useItem", JsonTree.Create("itemId", itemId), reply => Learn(reply, cb));

    /// <param name="status">How it is now: what runs is stopped, everything else is started.</param>
    public void ReqChangeStatus(int status, UIEventCallback? cb) =>
        Ask(status == GatherRules.Running ? "AutoCollectAction.stop" : "AutoCollectAction.start", null, reply => Learn(reply, cb));

    public void ReqSetSoldiersGrade(JsonTree data, UIEventCallback? cb) =>
        Ask("AutoCollectAction.setSoldiersGrade", JsonTree.Create("form_json", data), reply => Learn(reply, cb));

    /// <summary>The grades that a reply names, by their places; they may come as a plain list.</summary>
    public static JsonTree? GradesIn(JsonTree reply)
    {
        if (!reply.ContainsKey("list") || reply.GetSubJsonTree("list") is { } named)
            return reply.GetSubJsonTree("list");
        var grades = new JsonTree();
        foreach (var grade in reply.GetIntList("list"))
            grades[$"{grades.Count}"] = grade;
        return grades;
    }

    void Learn(JsonTree reply, UIEventCallback? cb)
    {
        autoMarch = reply.GetSubJsonTree("data") ?? autoMarch;
        var news = new JsonTree();
        if (reply.GetSubJsonTree("info") is { } info)
            news[Status] = info.GetInt("status");
        if (GradesIn(reply) is { } grades)
            news[Grades] = grades;
        Player.UpdatePropertySet(news);
        cb?.Invoke(reply);
    }

    int SoldiersAtHome(Predicate<string> isMeant) => Player.GetSubJsonTree("soldier_list") is not { } soldiers ? 0
        : soldiers.GetKeys().FindAll(isMeant).Sum(id => soldiers.GetInt(id + ".curnum"));
}

public static partial class Game
{
    public static AutoCollectController Gathering => GlobalManager.main_actor.GetComponent<AutoCollectController>()!;
}
