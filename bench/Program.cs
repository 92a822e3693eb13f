using System.Diagnostics;
using Crownmere.App;
using Crownmere.Bench;

// dotnet run -c Release --project bench [-- data ...]: all figures, or those of the named files.
var types = typeof(Program).Assembly.GetTypes()
    .Where(type => type.IsAssignableTo(typeof(IFigures)) && !type.IsInterface)
    .OrderBy(type => type.Name).ToList();
var names = types.ConvertAll(type => type.Name.Replace("Figures", ""));

const string OneSet = "--set";
var missed = 0;
if (args is not [OneSet, var chosen])
{
    Console.WriteLine($"{"what",-58}{"measured",14}{"goal",14}  met");
    // Each set starts with a world of its own, so each gets a process.
    foreach (var name in names.Where(name => args.Length == 0 || args.Contains(name, StringComparer.OrdinalIgnoreCase)))
    {
        var start = new ProcessStartInfo(Environment.ProcessPath!, [OneSet, name]);
        // As ./play has it.
        start.Environment["DOTNET_EnableWriteXorExecute"] = "0";
        // Who keeps windows from taking all processors while others work beside him would measure that.
        start.Environment.Remove("LP_NUM_THREADS");
        using var set = Process.Start(start)!;
        set.WaitForExit();
        missed += set.ExitCode;
    }
    return missed == 0 ? 0 : 1;
}

Housekeeper.MoveIn();
foreach (var type in types.Where((_, i) => names[i] == chosen))
    foreach (var figure in ((IFigures)Activator.CreateInstance(type)!).Measure())
    {
        Console.WriteLine(
            $"{figure.What,-58}{figure.Show(figure.Measured),14}{figure.Show(figure.Goal),14}  {(figure.Met ? "yes" : "NO")}");
        missed += figure.Met ? 0 : 1;
    }
return missed == 0 ? 0 : 1;
