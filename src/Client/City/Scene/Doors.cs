using System.Reflection;

namespace Crownmere;

/// <summary>
/// Opens screens by the name of their class, through its own <c>Show</c>: whatever a building leads to comes with a feature of
/// its own.
/// </summary>
static class Doors
{
    /// <param name="screen">The class, with a dot and a method's name when another one than Show opens it.</param>
    /// <param name="arguments">Those that the method has a default for may be left out.</param>
    public static void Open(string screen, params object?[] arguments)
    {
        var names = screen.Split('.');
        var show = Layouts.ComponentType(names[0])?.GetMethods(BindingFlags.Public | BindingFlags.Static)
            .FirstOrDefault(method => method.Name == (names.Length > 1 ? names[1] : "Show") && Fits(method.GetParameters(), arguments.Length));
        if (show is null)
            Unbuilt.Say(screen);
        else
            show.Invoke(null, [.. arguments, .. show.GetParameters().Skip(arguments.Length).Select(static _ => Type.Missing)]);
    }

    static bool Fits(ParameterInfo[] wanted, int given) => wanted.Length >= given && wanted.Skip(given).All(static one => one.IsOptional);
}
