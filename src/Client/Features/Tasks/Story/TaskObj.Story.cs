namespace Crownmere;

/// <remarks>What tasks of the story have on top: people, and what these say.</remarks>
public sealed partial class TaskObj
{
    /// <summary>The number from which on the lines are those for a task that is done.</summary>
    const int Done = 10;

    /// <summary>Who gives the task, and who the reward.</summary>
    public int npc_a => row.GetInt("npc_a");

    public int npc_b => row.GetInt("npc_b");

    /// <summary>Who has something to say now; nobody while the task is being done, but for who gave it.</summary>
    public int Speaker => m_fn == TASK_TYPE_FN.CAN_OVER ? npc_b : npc_a;

    public string name => Localization.Get("task_name_" + id);

    /// <summary>What is said when the task is given: a speech, and the player's answer, in turn.</summary>
    public List<string> taskGetDialog => Lines(0);

    public List<string> taskCompleteDialog => Lines(Done);

    List<string> Lines(int before) => [.. Enumerable.Range(before + 1, Done).Select(number => $"task_dialog_{id}_{number}")
        .TakeWhile(LocalizationMgr.Exists).Select(static key => Localization.Get(key))];
}
