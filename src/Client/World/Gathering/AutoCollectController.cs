namespace Crownmere;

/// <summary>Armies that gather by themselves: what each of them shall bring, and which soldiers may go.</summary>
public sealed class AutoCollectController : XActorBehaviour
{
    public const int Idle = 0, Running = 1;

    const string Status = "autocollect", Grades = "autocollect_list";

    /// <summary>By the armies' numbers from "1" on: "res_id" says what it gathers, "march_id" that it is out.</summary>
    public JsonTree autoMarch { get; private set; } = new();

    public bool IsAutoing() => Player.GetInt(Status) == Running;

    /// <summary>With fewer soldiers at home nobody leaves.</summary>
    public static int GetMinSoldier() => ConfigManager.rules.GetInt("ac_soldiers");

    /// <summary>The grades of soldiers who may go.</summary>
    public JsonTree GetGrades() =>
        Player.GetSubJsonTree(Grades) is { Count: > 0 } chosen ? chosen : ConfigManager.rules.GetSubJsonTree("ac_soldiers_grade") ?? JsonTree.Empty;

    public int GetAllSoldierNum() => SoldiersAtHome(static _ => true);

    /// <summary>Whether enough soldiers of these grades are at home.</summary>
    public bool CheckSoldierEngough() // sic
    {
        var grades = GetGrades();
        var chosen = grades.GetKeys().ConvertAll(key => grades.GetInt(key));
        return SoldiersAtHome(id => chosen.Contains(ConfigManager.GetConfig("soldier", id)?.GetInt("grade") ?? 0)) >= GetMinSoldier();
    }

    public void ReqAutoView(UIEventCallback? cb) => Ask("AutoCollectAction.view", null, reply => Learn(reply, cb));

    /// <param name="id">The army's number.</param>
    /// <param name="resId">What it shall gather.</param>
    /// <param name="cb">Called when it is so.</param>
    public void ReqSetMarch(int id, ResType resId, UIEventCallback? cb) =>
        Ask("AutoCollectAction.setMarch", JsonTree.Create("id", id, "res_id", (int)resId), reply => Learn(reply, cb));

    public void ReqUseCollectItem(string itemId, UIEventCallback? cb) =>
        Ask("AutoCollectAction.useItem", JsonTree.Create("itemId", itemId), reply => Learn(reply, cb));

    /// <param name="status">How it is now: what runs is stopped, everything else is started.</param>
    public void ReqChangeStatus(int status, UIEventCallback? cb) =>
        Ask(status == Running ? "AutoCollectAction.stop" : "AutoCollectAction.start", null, reply => Learn(reply, cb));

    public void ReqSetSoldiersGrade(JsonTree data, UIEventCallback? cb) =>
        Ask("AutoCollectAction.setSoldiersGrade", JsonTree.Create("form_json", data), reply => Learn(reply, cb));

    void Learn(JsonTree reply, UIEventCallback? cb)
    {
        autoMarch = reply.GetSubJsonTree("data") ?? autoMarch;
        var news = new JsonTree();
        if (reply.GetSubJsonTree("info") is { } info)
            news[Status] = info.GetInt("status");
        if (reply.GetSubJsonTree("list") is { } grades)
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
