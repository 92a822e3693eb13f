namespace Crownmere.Server;

/// <summary>A line typed by the operator; gives what there is to say about it.</summary>
public delegate string ServerCommand(string arguments);

/// <summary>Marks a method of an action group as a console command and explains it.</summary>
[AttributeUsage(AttributeTargets.Method)]
public sealed class CommandAttribute(string help) : Attribute
{
    public string Help { get; } = help;
}

/// <summary>Makes the server do what other players or the operator would cause. The action groups bring the commands.</summary>
public sealed class ServerConsole(GameServer server)
{
    /// <summary>Runs a line such as "skip 3600" and gives the answer; a line it doesn't understand gets the list of commands.</summary>
    public string Run(string line)
    {
        var parts = line.Trim().Split(' ', 2, StringSplitOptions.TrimEntries);
        var skipped = server.Clock.Skipped;
        try
        {
            var answer = server.InTurn(() => server.Actions.Command(parts[0])?.Invoke(parts.ElementAtOrDefault(1) ?? "")) ?? Help();
            // What the skipped time brings happens at its own moments, and so not within the turn that skipped it.
            if (server.Clock.Skipped != skipped)
                server.Tick();
            return answer;
        }
        catch (Exception error) when (error is FormatException or OverflowException or IndexOutOfRangeException)
        {
            return Help();
        }
        catch (Exception error) when (error is Refusal or StoreException)
        {
            return error.Message;
        }
    }

    string Help() => string.Join('\n', server.Actions.Commands.Select(command => $"{command.Word} {command.Help}"));
}
