using System.Reflection;

namespace Crownmere.Engine;

/// <summary>Calls a method by its name on the components of an object, for callers that don't know the class.</summary>
public static class Messages
{
    static readonly Dictionary<(Type, string, int), MethodInfo?> s_methods = [];

    /// <summary>Calls the method on every component that has it; false when none has.</summary>
    public static bool Send(this GameObject target, string method, object? argument = null)
    {
        var heard = false;
        foreach (var component in target.Components.ToArray())
        {
            var found = argument is null ? Find(component, method, 0) ?? Find(component, method, 1) : Find(component, method, 1);
            if (found is null) continue;
            heard = true;
            try
            {
                found.Invoke(component, found.GetParameters().Length == 0 ? null : [argument]);
            }
            catch (TargetInvocationException e)
            {
                World.Report(e.InnerException ?? e);
            }
        }
        return heard;
    }

    /// <summary>Calls the method on the object and all that lies below it.</summary>
    public static void Broadcast(this GameObject target, string method, object? argument = null)
    {
        target.Send(method, argument);
        foreach (var child in target.Children.ToArray()) child.Broadcast(method, argument);
    }

    static MethodInfo? Find(Component component, string name, int arguments)
    {
        var key = (component.GetType(), name, arguments);
        if (s_methods.TryGetValue(key, out var method)) return method;
        const BindingFlags flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic;
        return s_methods[key] = key.Item1.GetMethods(flags)
            .FirstOrDefault(m => m.Name == name && m.GetParameters().Length == arguments);
    }
}
