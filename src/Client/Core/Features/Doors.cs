using System.Reflection;

namespace Crownmere;

/// <summary>
/// Opens screens by the name of their class, for tables of screens and for those that come with a feature of their own. "UIVIP"
/// is opened by its <c>Show</c>, "UILink.ShowUI" by that method. A screen that is there is better called directly.
/// </summary>
static class Doors
{
    /// <summary>Arguments that the method has a default for may be left out.</summary>
    public static void Open(string screen, params object?[] arguments)
    {
        if (Find(screen, arguments.Length) is { } show)
            show.Invoke(null, [.. arguments, .. show.GetParameters().Skip(arguments.Length).Select(static _ => Type.Missing)]);
        else
            Unbuilt.Say(screen);
    }

    public static bool Exists(string screen, int arguments) => Find(screen, arguments) is not null;

    static MethodInfo? Find(string screen, int arguments)
    {
        var name = screen.Split('.');
        return Layouts.ComponentType(name[0])?.GetMethods(BindingFlags.Public | BindingFlags.Static)
            .FirstOrDefault(method => method.Name == (name.Length > 1 ? name[1] : "Show") && Fits(method.GetParameters(), arguments));
    }

    static bool Fits(ParameterInfo[] wanted, int given) => wanted.Length >= given && wanted.Skip(given).All(static one => one.IsOptional);
}
