namespace Crownmere;

/// <summary>A step of the newcomer's guide: a row of the table "guide_3d".</summary>
public sealed class GuideObj(string id, JsonTree guide)
{
    public string id { get; } = id;

    /// <summary>What the step does, one of the actions of <see cref="GuideActionManager"/>.</summary>
    public string action => guide.GetString("action");

    /// <summary>The part of the guide that the step belongs to, as "RecordId_3".</summary>
    public string recordId => guide.GetString("recordId");

    public int recordNum => NumberOf(recordId);

    /// <summary>With this step its part is done.</summary>
    public bool isRecord => guide.GetInt("isRecord") > 0;

    /// <summary>The steps of which one must be done before; none for the first of all.</summary>
    public string[] depend => guide.GetString("depend").Split(',');

    /// <summary>A player who comes back doesn't begin with this step.</summary>
    public bool noInit => guide.GetBool("noInit");

    /// <summary>The words of a dialogue.</summary>
    public List<JsonTree> talks => guide.GetSubJsonTreeList(Column);

    /// <summary>What the player shall tap, by the name that the guide has for it.</summary>
    public string Target { get => field ?? Param(0); set; }

    /// <summary>Told when the step is done.</summary>
    public Action? m_callback { get; set; }

    string Column => guide.ContainsKey("actionParam3D") ? "actionParam3D" : "actionParam";

    /// <summary>The number in ids such as "G12" and "RecordId_3".</summary>
    public static int NumberOf(string id) => int.Parse(id.AsSpan(id.AsSpan().IndexOfAnyInRange('0', '9')));

    public int Number(int index) => int.Parse(Param(index));

    /// <summary>The step to go on with while a task is the present one.</summary>
    public string StepFor(string task) => guide.GetString($"{Column}.{task}");

    public string Param(int index) => guide.GetStringList(Column).ElementAtOrDefault(index) ?? "";

    /// <summary>Whether the step begins with an event.</summary>
    public bool IsFor(string type, string info)
    {
        var at = guide.GetStringList("triggerEvent").IndexOf(type);
        if (at < 0)
            return false;
        var wanted = guide.GetStringList("triggerParam").ElementAtOrDefault(at) ?? "";
        return wanted == info || type switch
        {
            "EnterCity" or "BuildStartUpgrade" => wanted != "true",
            "EnterBattle" or "BattleEnd" => wanted == "null",
            _ => false,
        };
    }
}
