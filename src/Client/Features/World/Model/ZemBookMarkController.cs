namespace Crownmere;

/// <summary>
/// The places that the player has marked on the map, and the flags that his alliance and his kingdom set for all. They are the list
/// "bookmark" of the player's data. A place has at most one mark of his own and one flag of each kind.
/// </summary>
public sealed class ZemBookMarkController : XActorBehaviour
{
    const string Marks = "bookmark";

    /// <summary>The flags on each cell, by the cell's key; the kingdom's come first.</summary>
    readonly Dictionary<ulong, List<JsonTree>> activedMapMarks = [];

    List<JsonTree> Stored => [.. Player.GetSubJsonTreeList(Marks)];

    public override void OnStart()
    {
        gameObject.GetComponent<ZemMsgDispatch>()?.RegisterHandler(ZemMsgNo.ACK_GROUP_BOOKMARK, this, OnUpdateBookMark);
        Arrange(Stored);
    }

    /// <summary>Asks what the player's alliance and kingdom have marked. Old kingdoms have no such flags.</summary>
    public void ReqUnionMark(Action? cb)
    {
        if (!GlobalManager.IS_NEW_MAP)
            cb?.Invoke();
        else
            Ask("WorldwarAction.bookmarkView", new(), info =>
            {
                TakeFlags([.. info.GetSubJsonTreeList(Marks)]);
                cb?.Invoke();
            });
    }

    /// <summary>Marks a place, and asks first if that takes the place of a mark with a name.</summary>
    /// <param name="info">"k", "x", "y", "name", "type" (a <see cref="enBookmark"/>) and "img", the number of a flag's picture.</param>
    /// <param name="cb">Gets the mark as it is kept.</param>
    public void SetBookMark(JsonTree info, UIEventCallback? cb)
    {
        if (GetNormalMarkName(info) is { } name)
            UIMgr.instance.ShowOKCancelMessageBox(Localization.Get("mail_function_351", Markup.Escape(name)),
                () => UpdateBookmark(info, cb));
        else
            UpdateBookmark(info, cb);
    }

    public void UpdateBookmark(JsonTree info, UIEventCallback? cb) =>
        Ask(GlobalManager.IS_NEW_MAP ? "WorldwarAction.updateBookmark" : "WorldwarAction.addBookmark", info, reply =>
        {
            var mark = reply.GetSubJsonTree("info") ?? info;
            var marks = Stored;
            // A flag with the same picture has moved here.
            var gone = marks.FindAll(other => IsFlag(mark) && IsSameGroup(other, mark) && other.GetString("img") == mark.GetString("img"));
            marks.RemoveAll(gone.Contains);
            if (marks.FindIndex(other => IsSamePlace(other, mark) && IsSameGroup(other, mark)) is >= 0 and var at)
                marks[at] = mark;
            else
                marks.Insert(IsFlag(mark) ? marks.Count : marks.FindLastIndex(static other => !IsFlag(other)) + 1, mark);
            Keep(marks, [.. gone, mark]);
            cb?.Invoke(mark);
        });

    public void RemoveBookmark(JsonTree info, UIEventCallback? cb)
    {
        var request = JsonTree.Create("field", FieldOf(info));
        if (GlobalManager.IS_NEW_MAP)
            request["type"] = info.GetInt("type");
        Ask("WorldwarAction.delBookmark", request, reply =>
        {
            var marks = Stored;
            if (marks.RemoveAll(other => IsSamePlace(other, info) && IsSameGroup(other, info)) > 0)
                Keep(marks, info);
            cb?.Invoke(reply);
        });
    }

    /// <param name="target_type">A <see cref="enBookmark"/>; 0 for any.</param>
    public JsonTree? GetMarkData(int target_k, int target_x, int target_y, int target_type) => Stored.Find(mark =>
        (mark.GetInt("k"), mark.GetInt("x"), mark.GetInt("y")) == (target_k, target_x, target_y)
            && (target_type == 0 || mark.GetInt("type") == target_type));

    /// <param name="type">A <see cref="enBookmark"/>; 0 for all.</param>
    public List<JsonTree> GetAllTypeData(int type) => Stored.FindAll(mark => type == 0 || mark.GetInt("type") == type);

    /// <summary>The flag of a kind that has a picture. Each picture is there once.</summary>
    public JsonTree? GetImgmark(string img, int type) => Stored.Find(mark => mark.GetInt("type") == type && mark.GetString("img") == img);

    /// <summary>What the player's own mark at the same place is called, if it has a name.</summary>
    public string? GetNormalMarkName(JsonTree targetMark) => IsFlag(targetMark) ? null
        : Stored.Find(mark => !IsFlag(mark) && IsSamePlace(mark, targetMark) && mark.GetString("name") != "")?.GetString("name");

    /// <summary>The flag that a cell shows on the map.</summary>
    public JsonTree? GetMapMark(int k, int x, int y) =>
        activedMapMarks.GetValueOrDefault(WorldController.GetMapGridKey(k, x, y))?.FirstOrDefault();

    public Dictionary<ulong, List<JsonTree>> GetAllMapMark() => activedMapMarks;

    void OnUpdateBookMark(XEvent e) => TakeFlags([.. e.ps.GetSubJsonTreeList("bookmarkList")]);

    /// <summary>Takes over all flags in place of those before. The player's own marks stay.</summary>
    void TakeFlags(List<JsonTree> flags)
    {
        var marks = Stored;
        var gone = marks.FindAll(IsFlag);
        marks.RemoveAll(IsFlag);
        marks.AddRange(flags.FindAll(flag => IsFlag(flag) || !marks.Exists(mark => IsSamePlace(mark, flag))));
        Keep(marks, [.. gone, .. flags.FindAll(IsFlag)]);
    }

    void Keep(List<JsonTree> marks, params List<JsonTree> changed)
    {
        Player.UpdatePropertySet(new() { [Marks] = marks });
        Arrange(marks);
        foreach (var mark in changed)
            PlayerEvents.FireEvent(CommonEventName.UpdateMapUnionFlag, JsonTree.Create("info", mark));
    }

    void Arrange(List<JsonTree> marks)
    {
        activedMapMarks.Clear();
        foreach (var flags in marks.Where(IsFlag)
            .GroupBy(static flag => WorldController.GetMapGridKey(flag.GetInt("k"), flag.GetInt("x"), flag.GetInt("y"))))
            activedMapMarks[flags.Key] = [.. flags.OrderByDescending(static flag => flag.GetInt("type"))];
    }

    static bool IsFlag(JsonTree mark) => mark.GetEnum<enBookmark>("type") is enBookmark.Union or enBookmark.Kingdom;

    static bool IsSameGroup(JsonTree one, JsonTree other) =>
        IsFlag(one) || IsFlag(other) ? one.GetInt("type") == other.GetInt("type") : true;

    static bool IsSamePlace(JsonTree one, JsonTree other) => FieldOf(one) == FieldOf(other);

    /// <summary>A place as the server names it.</summary>
    static string FieldOf(JsonTree mark) => $"{mark.GetInt("k")}_{mark.GetInt("x")}_{mark.GetInt("y")}";
}

public static partial class Game
{
    public static ZemBookMarkController Bookmarks => GlobalManager.main_actor.GetComponent<ZemBookMarkController>()!;
}
