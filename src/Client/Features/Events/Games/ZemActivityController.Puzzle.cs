namespace Crownmere;

/// <remarks>Torn pictures, and the picture game of the calendar.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Board = "interestingPuzzle", PuzzlePart = ThemeParts + "25";

    public void PuzzleUnlock(string id, UIEventCallback? cb) => Ask("ActivityAction.puzzleUnlock", JsonTree.Create("id", id), info =>
    {
        if (info.GetString("key") is { Length: > 0 } key)
        {
            UIMgr.instance.ShowMessage(Localization.Get(key, info.GetString("pre_id")), false);
            return;
        }
        KeepPuzzle(info);
        cb?.Invoke(info);
    });

    /// <summary>Deals a new board.</summary>
    public void PuzzlePlay(string id, UIEventCallback? cb) => Ask("ActivityAction.puzzlePlay", JsonTree.Create("id", id), info =>
    {
        SetInterestingPuzzle(id);
        KeepPuzzle(info);
        cb?.Invoke(info);
    });

    /// <summary>Asks whether the picture is whole.</summary>
    /// <param name="list">The piece on each place, with a comma after each.</param>
    /// <param name="cb">Also hears of a refusal, by its code.</param>
    public void PuzzleVerify(string id, string list, Action<JsonTree, string> cb)
    {
        var answer = AESHelper.Encrypt($"{list}{Now}", Player.GetString("t_date2"), Player.GetString("t_date"));
        Ask("ActivityAction.puzzleVerify", JsonTree.Create("id", id, "list", answer), (error, info) =>
        {
            if (error == HttpController.Ok)
            {
                KeepPuzzle(info);
                PuzzleEnd();
            }
            cb(info, error);
        });
    }

    /// <param name="k">The player's kingdom, or 0 for all.</param>
    public void PuzzleRankView(string p_id, int k, UIEventCallback? cb) =>
        Ask("RankingAction.PuzzleRankView", JsonTree.Create("p_id", p_id, "k", k), cb);

    /// <summary>Tells how a level of the picture game has ended.</summary>
    public static void GameWin(int lv, bool bol) => Ask("MiniGameAction.play", JsonTree.Create("tp", bol ? 1 : 2, "st", lv));

    /// <summary>Tells that a level of the picture game begins.</summary>
    public static void StatPuzzle(int type, int st) => Ask("ClientAction.statMiniGame", JsonTree.Create("type", type, "st", st));

    public void SetInterestingPuzzle(string id) => LayPuzzle(id, EndOf(id, Now), null);

    /// <summary>Lays a picture on the table again that was begun before the player left, unless he has given it up.</summary>
    public void ResumePuzzle()
    {
        var info = Player.GetTree(PuzzlePart + ".info");
        var id = info.GetString("last_id");
        if (id == "" || Player.GetSubJsonTree(Board) is not null || EndOf(id, info.GetInt("l_t")) is var end && end <= Now)
            return;
        var kept = JsonTree.Parse(PlayerPrefs.GetString(Table));
        if (kept?.GetString("id") != id || kept.GetInt("end_time") <= Now)
            LayPuzzle(id, end, null);
        else if (!kept.GetBool("left"))
            LayPuzzle(id, end, kept);
    }

    /// <summary>Lays a piece on a place. What lay there takes the piece's place among the others.</summary>
    public void ChangePuzzleItem(int index, string spriteName)
    {
        var (loose, places) = (LoosePieces, Player.GetStringList(Board + ".puzzle"));
        if (GetFragValue(spriteName) is not -1 and var piece && loose.IndexOf(piece) is not -1 and var position)
        {
            if (places[index] == "")
                loose.RemoveAt(position);
            else
                loose[position] = GetFragValue(places[index]);
        }
        places[index] = spriteName;
        MovePieces(places, loose);
    }

    /// <summary>Two places exchange what lies there.</summary>
    public void ReplacePuzzleItem(int index1, int index2)
    {
        var places = Player.GetStringList(Board + ".puzzle");
        (places[index1], places[index2]) = (places[index2], places[index1]);
        MovePieces(places);
    }

    /// <summary>Takes a piece from its place and puts it among the loose ones.</summary>
    public void RemovePuzzleItem(int index, int fragmentIndex, string spriteName)
    {
        var (loose, places) = (LoosePieces, Player.GetStringList(Board + ".puzzle"));
        if (GetFragValue(spriteName) is not -1 and var piece)
            loose.Insert(fragmentIndex, piece);
        places[index] = "";
        MovePieces(places, loose);
    }

    /// <summary>The board is cleared.</summary>
    public void PuzzleEnd()
    {
        if (Player.GetSubJsonTree(Board) is { } board)
            PlayerPrefs.SetString(Table, JsonTree.Create("id", board["id"], "end_time", board["end_time"], "left", true).ToString());
        Player.SetSubJsonTree(Board, null, false);
        Calendar.CheckActCalendarRed();
    }

    /// <summary>The number of a piece, which stands after the first underline of its picture's name; -1 if there is none.</summary>
    public static int GetFragValue(string spriteName) =>
        spriteName.Split('_') is [_, var number, ..] && int.TryParse(number, out var piece) ? piece : -1;

    /// <summary>Into how many columns and rows a level of the picture game is cut.</summary>
    public static (int X, int Y) GetPuzzleSize(int lv) => (LevelRow(lv).GetInt("form.x"), LevelRow(lv).GetInt("form.y"));

    public static int GetLevelTime(int lv) => LevelRow(lv).GetInt("time_limit");

    public static int GetRewardNum(int lv) => LevelRow(lv).GetInt("reward.D");

    /// <summary>Where this device keeps the table, so that a player who leaves finds his pieces as they lay.</summary>
    static string Table => Lord.uidk + "_torn_picture";

    static int EndOf(string id, int start) => Math.Min(
        start + Player.GetInt($"{PuzzlePart}.task.{id}.star.1.max"), Player.GetInt(Theme + ".reward_time"));

    /// <param name="as">Where the pieces lay; null shuffles them.</param>
    static void LayPuzzle(string id, int end, JsonTree? @as)
    {
        var pieces = Enumerable.Range(1, EventSizes.PicturePieces).ToArray();
        GlobalManager.random.Shuffle(pieces);
        Player.UpdatePropertySet(new()
        {
            [Board] = JsonTree.Create("id", id, "end_time", end, "fragment", @as?.GetIntList("fragment") ?? [.. pieces],
                "puzzle", @as?.GetStringList("puzzle") ?? [.. Enumerable.Repeat("", EventSizes.PicturePieces)]),
        });
        KeepTable();
    }

    /// <param name="loose">Null when these are the same as before.</param>
    static void MovePieces(List<string> places, List<int>? loose = null)
    {
        var changes = new JsonTree { [Board + ".puzzle"] = places };
        if (loose is not null)
            changes[Board + ".fragment"] = loose;
        Player.UpdatePropertySet(changes);
        KeepTable();
    }

    static void KeepTable() => PlayerPrefs.SetString(Table, Player.GetTree(Board).ToString());

    static List<int> LoosePieces => Player.GetSubJsonTree(Board)?.GetIntList("fragment") ?? [];

    static JsonTree LevelRow(int lv) => ConfigManager.GetRow("puzzle", lv);

    static void KeepPuzzle(JsonTree info) => Player.UpdatePropertySet(new()
    {
        [PuzzlePart + ".info"] = JsonTree.Create("n", info["n"], "g_r", info["g_r"], "l_t", info["l_t"], "last_id", info["last_id"]),
    });

    /// <summary>A picture is unlocked that can still be begun for nothing, and none lies on the table.</summary>
    static bool HasPuzzleNews() => IsThemePlayed && HasThemePart("25") && Now >= Player.GetInt(Board + ".end_time")
        && Player.GetSubJsonTree(PuzzlePart + ".task") is { } pictures && pictures.GetKeys().Exists(id =>
            Player.GetSubJsonTree($"{PuzzlePart}.info.g_r.{id}") is { } state
                && state.GetInt("l") == 1 && state.GetInt("c") < pictures.GetInt(id + ".free"));
}
