using System.Collections;

namespace Crownmere.Server;

/// <remarks>All that a turn changes in his State is told by itself: with the answer if he has asked for it, and else as news.</remarks>
public sealed partial class Player
{
    /// <summary>What his game reckons from the clock by itself, and where he is, since it shows him the way there.</summary>
    static readonly string[] s_untold =
        ["login_days", "login_days_fn", "noobView.login_days", "k", "x", "y", "mapId", "lord.k", "lord.x", "lord.y"];

    /// <summary>His State as it was told last; none while nobody hears of it.</summary>
    JsonTree? m_told;

    internal override void Tell(Turn turn)
    {
        var isAnswer = turn.Asker == this;
        m_told = (isAnswer || Hears) && Saved is not null ? m_told ?? JsonTree.Parse(Saved)!.GetTree("state") : null;
        if (m_told is null)
            return;
        // It shows the old level until a build is over, and until its lord has seen a new star.
        var growing = State.GetTree("maincity.queue").Rows.Where(queue => queue.Row.GetInt64("time") > turn.Time)
            .Select(static queue => queue.Row.GetString("build_idu"));
        var proud = State.GetTree("maincity.building_list").Rows.Where(static building => building.Row.GetInt("tips") > 0)
            .Select(static building => building.Id);
        foreach (var path in s_untold.Concat(growing.Concat(proud).Select(static idu => $"maincity.building_list.{idu}.build_lv")))
            if (State.GetObject(path) is { } value)
                m_told.SetObject(path, value);
        if (Learn(m_told, State) is not { } changes)
            return;
        var news = JsonTree.Create("kv", changes.GetKeys().ConvertAll(key => JsonTree.Create("k", key, "v", changes.ToJsonString(key))));
        if (isAnswer)
            turn.News = news;
        else
            Push(ZemMsgNo.ACK_NOTICE_KV, news);
    }

    /// <summary>Brings what was known up to the present.</summary>
    /// <returns>All that is otherwise now, with empty entries for what is gone; null for nothing.</returns>
    static JsonTree? Learn(JsonTree known, JsonTree now)
    {
        JsonTree? news = null;
        foreach (var (key, value) in now)
        {
            var before = known[key];
            if (before is JsonTree old && value is JsonTree part)
            {
                if (Learn(old, part) is { } below)
                    (news ??= new())[key] = below;
            }
            else if (!Equals(before, value) && Text(value) is var text)
            {
                // Numbers are read in another form than they were written.
                if (Text(before) != text)
                    (news ??= new())[key] = value;
                known[key] = value is IList or JsonTree ? JsonTree.Parse(text)!["v"] : value;
            }
        }
        if (known.Count > now.Count)
            foreach (var key in known.GetKeys().Except(now.GetKeys()))
            {
                (news ??= new())[key] = null;
                known.Remove(key);
            }
        return news;

        static string Text(object? value) => value is null ? "" : JsonTree.Create("v", value).ToString();
    }
}
