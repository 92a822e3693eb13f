namespace Crownmere;

/// <summary>A mark that an alliance passes with its points. It pays all members, and those once more who have done their share.</summary>
/// <param name="Number">1 for the first.</param>
/// <param name="Row">What it asks for and brings.</param>
sealed record Milestone(int Number, JsonTree Row, JsonTree League)
{
    public long Needed => Row.GetInt64("union_score");

    public long NeededOwn => Row.GetInt64("personal_score");

    public bool IsReached => League.GetInt64("groupScore") >= Needed;

    public bool HasShare => League.GetInt64("my_score") >= NeededOwn;

    public bool IsTaken => League.GetInt("landmarkReward.g." + Number) == 1;

    public bool IsShareTaken => League.GetInt("landmarkReward.p." + Number) == 1;

    public bool CanTake => IsReached && (!IsTaken || HasShare && !IsShareTaken);

    /// <param name="league">What the player's data has under "groupActivity".</param>
    public static List<Milestone> All(JsonTree league) =>
        [.. ConfigManager.GetRow("union_activity_milestone", league.GetString("groupLevel"))
            .Values.OfType<JsonTree>()
            .Select((row, i) => new Milestone(i + 1, row, league))];

    /// <summary>The chest that points beyond the last mark fill again and again.</summary>
    public static (long Points, long Size, bool IsOpen, bool IsFull) ChestOf(JsonTree league)
    {
        var last = All(league).LastOrDefault();
        var size = ConfigManager.rules.GetInt64("milestone_infinite_score");
        var points = league.GetInt64("my_score") - (last?.NeededOwn ?? 0) - league.GetInt64("landmarkReward.b") * size;
        return (points, size, last?.IsShareTaken == true, last?.IsShareTaken == true && size > 0 && points >= size);
    }
}
