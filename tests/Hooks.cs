using System.Reflection;
using System.Runtime.CompilerServices;
using Crownmere.App;

namespace Crownmere.Tests;

/// <summary>
/// The static places where one part of the game hangs in what another shall call, and the switches of the whole game. A test may set them
/// as it likes: for the next one they are again as they were before the first.
/// </summary>
static class Hooks
{
    static readonly List<(PropertyInfo Hook, object? First)> s_all = [.. new[] { typeof(World).Assembly, typeof(GlobalManager).Assembly }
        .SelectMany(assembly => assembly.GetTypes()).Where(type => !type.ContainsGenericParameters)
        .SelectMany(type =>
            type.GetProperties(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.DeclaredOnly))
        .Where(property => property.CanWrite && (property.PropertyType.IsSubclassOf(typeof(Delegate))
            || property.PropertyType == typeof(bool) && property.DeclaringType == typeof(GlobalManager)))
        .Select(hook => (hook, hook.GetValue(null)))];

    /// <summary>Runs before the first test.</summary>
    [ModuleInitializer]
    public static void Begin()
    {
        LayoutSources.Read();
        Restore();
    }

    public static void Restore() => s_all.ForEach(static it => it.Hook.SetValue(null, it.First));
}
