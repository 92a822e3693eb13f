namespace Crownmere;

/// <summary>A mark that an alliance passes with its points. It pays all members, and those once more who have done their share.</summary>
/// <param name="Number">1 for the first.</param>
/// <param name="Row">What it asks for and brings.</param>
/// <param name="League">The stage of the alliance ("groupLevel"), its points ("groupScore"), those of the player ("my_score"), and what he has
/// taken ("landmarkReward").</param>
public sealed record Milestone(int Number, JsonTree Row, JsonTree League)
{
    public long Needed => Row.GetInt64("union_score");

    public long NeededOwn => Row.GetInt64("personal_score");

    public bool IsReached => League.GetInt64("groupScore") >= Needed;

    public bool HasShare => League.GetInt64("my_score") >= NeededOwn;

    public bool IsTaken => League.GetInt("landmarkReward.g." + Number) == 1;

    public bool IsShareTaken => League.GetInt("landmarkReward.p." + Number) == 1;

    public bool CanTake => IsReached && (!IsTaken || HasShare && !IsShareTaken);

    public static List<Milestone> All(ITables tables, JsonTree league) =>
        [.. tables["union_activity_milestone"].GetTree(league.GetString("groupLevel"))
            .Values.OfType<JsonTree>()
            .Select((row, i) => new Milestone(i + 1, row, league))];

    /// <summary>The chest that points beyond the last mark fill again and again.</summary>
    public static (long Points, long Size, bool IsOpen, bool IsFull) ChestOf(ITables tables, JsonTree league)
    {
        var last = All(tables, league).LastOrDefault();
        var size = tables["tolvar_rule"].GetInt64("milestone_infinite_score");
        var points = league.GetInt64("my_score") - (last?.NeededOwn ?? 0) - league.GetInt64("landmarkReward.b") * size;
        return (points, size, last?.IsShareTaken == true, last?.IsShareTaken == true && size > 0 && points >= size);
    }
}
