namespace Crownmere.Bench;

/// <summary>One measured figure; it meets its goal when it is no larger.</summary>
public sealed record Figure(string What, double Measured, double Goal, string Unit)
{
    public bool Met => Measured <= Goal;

    public string Show(double value) => $"{value:0.###} {Unit}";
}

/// <summary>A file of figures: name the class "ThingFigures" and the runner finds it and calls it "thing".</summary>
public interface IFigures
{
    IEnumerable<Figure> Measure();
}
