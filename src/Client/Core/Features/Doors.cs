using System.Reflection;

namespace Crownmere;

/// <summary>
/// Ways to screens that may not be there yet, by the name of their class: "UIVIP" is opened by its <c>Show</c>, "UILink.ShowUI" by
/// that method. A screen that is there is called directly; only tables may name it.
/// </summary>
static class Doors
{
    public static void Open(string screen, params object?[] arguments) => (To(screen, arguments) ?? (() => Unbuilt.Say(screen)))();

    public static bool Exists(string screen) => typeof(Doors).Assembly.GetType("Crownmere." + screen) is not null;

    /// <summary>The way for a control to lead; null while the screen isn't there, and then the control stays hidden.</summary>
    /// <param name="arguments">Those that the method has a default for may be left out.</param>
    public static Action? To(string screen, params object?[] arguments) => Find(screen, arguments.Length) is not { } show ? null
        : () => show.Invoke(null, [.. arguments, .. show.GetParameters().Skip(arguments.Length).Select(static _ => Type.Missing)]);

    /// <remarks>A screen without a method that fits throws: its control would else stay hidden for good.</remarks>
    static MethodInfo? Find(string screen, int arguments)
    {
        var name = screen.Split('.');
        return typeof(Doors).Assembly.GetType("Crownmere." + name[0])?.GetMethods(BindingFlags.Public | BindingFlags.Static)
            .First(method => method.Name == (name.Length > 1 ? name[1] : "Show") && Fits(method.GetParameters(), arguments));
    }

    static bool Fits(ParameterInfo[] wanted, int given) => wanted.Length >= given && wanted.Skip(given).All(static one => one.IsOptional);
}
