using Crownmere.Bench;

// dotnet run -c Release --project bench [-- data ...]: all figures, or those of the named files.
var groups = typeof(Program).Assembly.GetTypes()
    .Where(type => type.IsAssignableTo(typeof(IFigures)) && !type.IsInterface)
    .Where(type => args.Length == 0 || args.Contains(type.Name.Replace("Figures", ""), StringComparer.OrdinalIgnoreCase))
    .OrderBy(type => type.Name)
    .Select(type => (IFigures)Activator.CreateInstance(type)!);

var missed = 0;
Console.WriteLine($"{"what",-58}{"measured",14}{"goal",14}  met");
foreach (var figure in groups.SelectMany(group => group.Measure()))
{
    Console.WriteLine($"{figure.What,-58}{figure.Show(figure.Measured),14}{figure.Show(figure.Goal),14}  {(figure.Met ? "yes" : "NO")}");
    missed += figure.Met ? 0 : 1;
}
return missed == 0 ? 0 : 1;
