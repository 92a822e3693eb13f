using Crownmere.Server;

namespace Crownmere.Tests;

/// <remarks>Events count what the player does, and his game shows how far he is before he has looked into them.</remarks>
public abstract partial class GameTest
{
    /// <summary>What a developer reads above what the game hasn't heard.</summary>
    const string UntoldAdvice = """
        The game knows otherwise than the server how far the player is in an event, so a red dot is missing or shows for nothing. An event's
        "Count" tells with "player.Tell" what there is now, and nobody in the game counts the same.
        """;

    /// <summary>So long after midnight the game has fetched the views of the new day.</summary>
    const int Renewal = 15;

    /// <summary>What the player would read otherwise of his deeds if he logged in anew, in the views that a log-in brings.</summary>
    protected List<string> Untold()
    {
        if (Compare().Count == 0)
            return [];
        Wait(Renewal);
        return Compare() is { Count: > 0 } untold ? [UntoldAdvice, .. untold] : [];

        List<string> Compare()
        {
            var greeting = Greeting(static _ => { });
            // Whatever is otherwise after one deed of each kind depends on them.
            var counted = InStep.Differences(greeting, Greeting(DoAll), Server.Clock.Now).Select(static one => one.Path).ToHashSet();
            return [.. Against(greeting).Where(one => counted.Contains(one.Path)).Select(static one => one.Line)];
        }
    }

    void DoAll(Player lord)
    {
        foreach (var deed in Enum.GetValues<Deed>())
            foreach (var group in Server.Actions.Groups)
                group.Count(lord, deed, deed == Deed.Kill ? lord.Id : "1", 1);
    }

    /// <summary>What a log-in would bring besides the player's data, if he had done something before. All of it is put back.</summary>
    JsonTree Greeting(Action<Player> deeds)
    {
        var greeting = new JsonTree();
        try
        {
            Server.InTurn(() =>
            {
                var lord = Server.Players.Take(TheLord);
                deeds(lord);
                foreach (var group in Server.Actions.Groups)
                    group.Greet(lord, greeting);
                // Some of it lies in records.
                greeting = greeting.Clone();
                throw new Refusal("only tried");
            });
        }
        catch (Refusal)
        {
            // Nothing has happened.
        }
        return greeting;
    }
}
