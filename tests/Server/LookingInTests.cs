/*
 * Puts two lords through the same deed and compares what each gains in the 25 hours after it,
 * while device-2 logs in once an hour. The console commands in s_deeds set the scene, Belongings
 * takes a flat snapshot of each lord before and after, and Gains subtracts one from the other.
 * Lords[0] is the goal of the help marches and is not compared; Lords[1] and Lords[2] are.
 */
using Crownmere.Server;

namespace Crownmere.Tests.Server;

/// <summary>The same is done to two lords. One of them is away for a day, and the other looks in each hour.</summary>
public sealed class LookingInTests : AlliedLordsTest
{
    /// <summary>What they own. Visits themselves bring other things too, and more enemies in the arena.</summary>
    static readonly string[] s_owned =
    [
        "user_info.score.", "bagView.", "soldier_list.", "heroView.had.", "wall_data.traps_list.", "churchView.water", "lord.exp",
        "lord.lordState", "lord.k",
    ];

    /// <summary>The last one of them is king, and may lose his throne meanwhile.</summary>
    static readonly string[] s_forVisits = ["user_info.score.HCOIN", "mail online_left_title", "mail court_title_over_title"];

    static readonly Dictionary<string, string[]> s_deeds = new()
    {
        ["burnt down"] = ["burn"],
        ["caught"] = ["seize"],
        ["beaten at home"] = ["fall S1 500"],
        ["in the ancient realm"] = ["join 90"],
        ["at war for the empire"] = ["empire start", "join 91"],
        ["in the mines"] = ["mines start", "mines calm", "join 92"],
        ["at war abroad"] = ["war open"],
    };

    public static TheoryData<string> Deeds => [.. s_deeds.Keys];

    [Theory, MemberData(nameof(Deeds))]
    public void Both_own_the_same_in_the_end(string deed)
    {
        foreach (var command in s_deeds[deed])
        {
            // The wall points are lowered before the command itself runs, and for all lords alike.
            if (command == "burn")
                foreach (var lord in Lords)
                    Server.InTurn(() => Server.Players.Take(lord.Player).State.SetInt("wall_data.wall_info.hp", 60));
            Server.Console.Run(command);
        }
        if (deed == "at war abroad")
            Lords.ForEach(GoToWar);
        // Stops 12 hours before the last closing or homecoming on the agenda, so that it falls
        // within the 25 hours watched: for an end at hour 40, time passes up to hour 28. With no
        // such entry, no time passes here.
        if (Server.Agenda.All.Where(static entry => entry.Method is "Realms.Close" or "MoveActions.BringHome").MaxBy(static entry => entry.Time)
            is { } end)
            PassUntil(end.Time - 12 * Span.Hour);
        var before = Lords.ConvertAll(Belongings);
        foreach (var lord in Lords.Skip(1))
        {
            lord.Do("BuildingAction.trainTraps", "id", "T1", "num", 10, "quick", 0);
            if (deed == "caught")
                lord.Do("WorldwarAction.prisonPoison");
            if (deed != "in the mines")
                Send(lord, MARCH_TP.MARCH_TP_HELP, Lords[0].Player);
        }
        Lords.ForEach(static lord => lord.Player.Gate!.End());
        for (var hours = 0; hours < 25; hours++)
        {
            Pass(Span.Hour);
            var here = new OtherLord(Server, "device-2").Listen();
            here.Do("IndexAction.run");
            // Ended before the next hour passes, so that the visitor does not stay connected
            // between visits.
            here.Player.Gate!.End();
        }
        LogIn();
        var after = Lords.ConvertAll(Belongings);
        Assert.Equal(Gains(1), Gains(2));

        // The union of keys also catches what is missing on one side, which counts as 0: 5 before
        // and nothing after is a gain of -5. Gains of 0 are dropped, so a key that only one lord
        // has does not matter unless its number changed.
        SortedDictionary<string, long> Gains(int lord) => new(after[lord].Keys.Union(before[lord].Keys)
            .ToDictionary(static what => what, what => after[lord].GetValueOrDefault(what) - before[lord].GetValueOrDefault(what))
            .Where(static gain => gain.Value != 0).ToDictionary());
    }

    static Dictionary<string, long> Belongings(OtherLord lord)
    {
        lord.Do("ChurchAction.Info");
        var all = new Dictionary<string, long>();
        Add(lord.Player.State, "");
        foreach (var mail in lord.Do("MailAction.getMailInfo", "type", 0).GetTree("mail").Values.OfType<JsonTree>())
            all["mail " + mail.GetString("preview1.key")] = all.GetValueOrDefault("mail " + mail.GetString("preview1.key")) + 1;
        // Entries of s_owned are beginnings of paths, while those of s_forVisits must match the
        // whole key.
        return all.Where(static one => (s_owned.Any(one.Key.StartsWith) || one.Key.StartsWith("mail ", StringComparison.Ordinal))
            && !s_forVisits.Contains(one.Key)).ToDictionary();

        void Add(JsonTree tree, string path)
        {
            // Nested trees become dotted paths such as soldier_list.S1.sum. Values other than
            // whole numbers are passed over.
            foreach (var (key, value) in tree)
                if (value is JsonTree part)
                    Add(part, $"{path}{key}.");
                else if (value is int or long)
                    all[path + key] = Convert.ToInt64(value);
        }
    }
}
