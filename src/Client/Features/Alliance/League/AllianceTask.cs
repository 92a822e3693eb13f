namespace Crownmere;

/// <summary>
/// A task for the alliance, as its cell and its dialog show it: the one that the player holds, or one that he could take.
/// </summary>
/// <param name="League">What the player's data has under "groupActivity".</param>
/// <param name="Slot">Where a task can be taken; none for the one that he holds.</param>
sealed record AllianceTask(JsonTree League, JsonTree? Slot = null)
{
    public enum State { ACCEPTED, UNACCEPT, FINISHED, ACCEPTABLE, WAIT_FOR_REFRESH, UPDATE_CD }

    static readonly string[] s_frames = ["renwudaoju_lv", "renwudaoju_lan", "renwudaoju_zi", "renwudaoju_cheng", "renwudaoju_hong"];

    JsonTree Mine => League.GetTree("myTask");

    public string Id => Slot is null ? Mine.GetString("taskId") : Slot.GetString("id");

    /// <summary>The player's own place from which the task comes; "" on the alliance's board.</summary>
    public string Place => Slot?.GetString("task_index") ?? "";

    public JsonTree Row => ConfigManager.GetRow("union_task", Id);

    public string Text => Localization.Get(Row.GetString("task"), XUtil.ToFormatString(Row.GetInt64("target_num"), 1));

    /// <summary>How much more it is worth than others.</summary>
    public float Rate => (Slot ?? Mine).GetFloat("task_rate", 1);

    public bool IsExclusive => Rate > 1;

    public int Score => (int)(Rate * Row.GetInt("integral"));

    /// <summary>Seconds until it can be exchanged or taken, or in which it must be done.</summary>
    public int Left => Slot is null ? Mine.GetInt("endTime") - Now : Math.Max(Slot.GetInt("cd_time"), Slot.GetInt("time")) - Now;

    /// <summary>How many seconds there will be for it. Higher leagues leave more, but none goes on when play is over.</summary>
    public int Duration => Math.Clamp(League.GetInt("reward_time") - Now, 0,
        Row.GetInt("time") * ConfigManager.GetRow("union_condition", League.GetString("groupLevel")).GetInt("task_time", 100) / 100);

    public int Reached => Mine.GetInt("currNum");

    public int Target => Mine.GetInt("targetNum");

    public State GetState()
    {
        if (Slot is null)
            return Mine.IsEmpty() ? State.UNACCEPT : Mine.GetInt("status") == 1 ? State.FINISHED : Left < 1 ? State.UNACCEPT
                : State.ACCEPTED;
        return Slot.GetInt("cd_time") - Now >= 1 ? State.UPDATE_CD : Slot.GetInt("time") - Now >= 1 ? State.WAIT_FOR_REFRESH
            : State.ACCEPTABLE;
    }

    /// <summary>
    /// Whether diamonds can shorten the waiting: as long as the place pays more than others, and the player hasn't had all of it.
    /// </summary>
    public bool CanHurry
    {
        get
        {
            var limit = ConfigManager.rules.GetInt($"union_actvt_exc_limit{MathF.Round(Rate * 100)}");
            return GetState() == State.UPDATE_CD && limit >= 1 && Slot!.GetInt("times") < limit && CountExclusive(League) < MostExclusive;
        }
    }

    /// <summary>The ground on which it lies, its frame and its picture.</summary>
    public void ShowPicture(GameObject card)
    {
        card.GetWidget<Sprite>("bg").SetSpriteName(Slot is null ? "bg_woderenwudi" : IsExclusive ? "bg_zhuanshurenwudi" : "bg_renwudi");
        if (Row.GetInt("task_lv") is >= 1 and var level && level <= s_frames.Length)
            card.GetWidget<Sprite>("bg_2").SetSpriteName(s_frames[level - 1]);
        if (Row.GetString("task_pic") is { Length: > 0 } picture)
            card.GetWidget<Sprite>("taskIcon").SetSpriteName(picture);
    }

    /// <summary>What can be taken or was taken: the player's own task first, then his own places, then the board of the alliance.</summary>
    public static List<AllianceTask> All(JsonTree league)
    {
        var (own, board) = (league.GetTree("user_task.list"), league.GetTree("taskList"));
        return
        [
            new(league),
            .. own.Values.OfType<JsonTree>().Select(slot => new AllianceTask(league, JsonTree.Create(
                "id", slot.GetString("task_id"), "time", slot.GetInt("ref_time"), "task_index", slot.GetString("id"),
                "cd_time", slot.GetInt("cd_time"), "task_rate", slot.GetFloat("rate"), "times", slot.GetInt("times")))),
            .. board.GetKeys().Select(id => new AllianceTask(league, JsonTree.Create("id", id, "time", board.GetInt(id), "task_rate", 1))),
        ];
    }

    /// <summary>The tasks that the player has handed in for more than the usual points.</summary>
    public static int CountExclusive(JsonTree league) => league.GetSubJsonTree("finish_rate_list_100") is not { } done ? 0
        : done.GetKeys().Where(static rate => int.TryParse(rate, out var percent) && percent > 100).Sum(rate => done.GetInt(rate));

    public static int MostExclusive => ConfigManager.rules.GetInt("union_actvt_exc_limit200")
        + ConfigManager.rules.GetInt("union_actvt_exc_limit120");
}
