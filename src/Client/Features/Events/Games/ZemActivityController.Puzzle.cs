namespace Crownmere;

/// <remarks>Torn pictures, and the picture game of the calendar.</remarks>
public sealed partial class ZemActivityController
{
    internal const string Board = "interestingPuzzle", PuzzlePart = ThemeParts + "25";

    const int Pieces = 35;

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
        AskOrTell("ActivityAction.puzzleVerify", JsonTree.Create("id", id, "list", answer), cb, info =>
        {
            KeepPuzzle(info);
            PuzzleEnd();
        });
    }

    /// <param name="k">The player's kingdom, or 0 for all.</param>
    public void PuzzleRankView(string p_id, int k, UIEventCallback? cb) =>
        Ask("RankingAction.PuzzleRankView", JsonTree.Create("p_id", p_id, "k", k), cb);

    /// <summary>Tells how a level of the picture game has ended.</summary>
    public static void GameWin(int lv, bool bol) => Ask("MiniGameAction.play", JsonTree.Create("tp", bol ? 1 : 2, "st", lv));

    /// <summary>Tells that a level of the picture game begins.</summary>
    public static void StatPuzzle(int type, int st) => Ask("ClientAction.statMiniGame", JsonTree.Create("type", type, "st", st));

    public void SetInterestingPuzzle(string id)
    {
        var pieces = Enumerable.Range(1, Pieces).ToArray();
        GlobalManager.random.Shuffle(pieces);
        var end = Math.Min(Now + Player.GetInt($"{PuzzlePart}.task.{id}.star.1.max"), Player.GetInt(Theme + ".end_time"));
        Player.UpdatePropertySet(new()
        {
            [Board] = JsonTree.Create("id", id, "end_time", end,
                "fragment", pieces.ToList(), "puzzle", Enumerable.Repeat("", Pieces).ToList()),
        });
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
        Player.UpdatePropertySet(new() { [Board + ".fragment"] = loose, [Board + ".puzzle"] = places });
    }

    /// <summary>Two places exchange what lies there.</summary>
    public void ReplacePuzzleItem(int index1, int index2)
    {
        var places = Player.GetStringList(Board + ".puzzle");
        (places[index1], places[index2]) = (places[index2], places[index1]);
        Player.UpdatePropertySet(new() { [Board + ".puzzle"] = places });
    }

    /// <summary>Takes a piece from its place and puts it among the loose ones.</summary>
    public void RemovePuzzleItem(int index, int fragmentIndex, string spriteName)
    {
        var (loose, places) = (LoosePieces, Player.GetStringList(Board + ".puzzle"));
        if (GetFragValue(spriteName) is not -1 and var piece)
            loose.Insert(fragmentIndex, piece);
        places[index] = "";
        Player.UpdatePropertySet(new() { [Board + ".fragment"] = loose, [Board + ".puzzle"] = places });
    }

    /// <summary>The board is cleared.</summary>
    public void PuzzleEnd()
    {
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

    static List<int> LoosePieces => Game.Player.GetSubJsonTree(Board)?.GetIntList("fragment") ?? [];

    static JsonTree LevelRow(int lv) => ConfigManager.GetRow("puzzle", lv);

    static void KeepPuzzle(JsonTree info) => Game.Player.UpdatePropertySet(new()
    {
        [PuzzlePart + ".info"] = JsonTree.Create("n", info["n"], "g_r", info["g_r"], "l_t", info["l_t"], "last_id", info["last_id"]),
    });

    /// <summary>A picture is unlocked that can still be begun for nothing, and none lies on the table.</summary>
    static bool HasPuzzleNews() => IsThemePlayed && HasThemePart("25") && Now >= Game.Player.GetInt(Board + ".end_time")
        && Game.Player.GetSubJsonTree(PuzzlePart + ".task") is { } pictures && pictures.GetKeys().Exists(id =>
            Game.Player.GetSubJsonTree($"{PuzzlePart}.info.g_r.{id}") is { } state
                && state.GetInt("l") == 1 && state.GetInt("c") < pictures.GetInt(id + ".free"));
}
