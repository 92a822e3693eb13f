using System.Reflection;

namespace Crownmere;

/// <summary>
/// Opens screens by the name of their class, through its own <c>Show</c>: whatever a building leads to comes with a feature of
/// its own.
/// </summary>
static class Doors
{
    /// <summary>Arguments that the screen's <c>Show</c> has a default for may be left out.</summary>
    public static void Open(string screen, params object?[] arguments)
    {
        var show = Layouts.ComponentType(screen)?.GetMethods(BindingFlags.Public | BindingFlags.Static)
            .FirstOrDefault(method => method.Name == "Show" && Fits(method.GetParameters(), arguments.Length));
        if (show is null)
            Unbuilt.Say(screen);
        else
            show.Invoke(null, [.. arguments, .. show.GetParameters().Skip(arguments.Length).Select(static _ => Type.Missing)]);
    }

    static bool Fits(ParameterInfo[] wanted, int given) => wanted.Length >= given && wanted.Skip(given).All(static one => one.IsOptional);
}
