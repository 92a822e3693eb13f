/*
 * Rebuilds an object's widgets and active children under another parent, and leaves out components
 * that aren't widgets. Make calls Copy, which calls itself for each child, and then corrects the
 * topmost copy. CopyLook carries over the widgets' values by reflection.
 */
using System.Reflection;

namespace Crownmere;

/// <summary>Copies what an object shows, without what it does.</summary>
static class LookCopy
{
    /// <summary>Puts a copy under another object, in the same place of the screen.</summary>
    public static GameObject Make(GameObject original, GameObject parent)
    {
        // Copy takes over local values, which mean something else under a new parent. So the world
        // position is set again and the scale is divided: 2 under a parent of 4 becomes 0.5.
        var copy = Copy(original, parent);
        (copy.Position, copy.LocalScale) = (original.Position, original.WorldScale / parent.WorldScale);
        return copy;
    }

    static GameObject Copy(GameObject original, GameObject parent)
    {
        var copy = new GameObject(original.Name, parent) { Layer = parent.Layer };
        (copy.LocalPosition, copy.LocalRotation, copy.LocalScale) = (original.LocalPosition, original.LocalRotation, original.LocalScale);
        foreach (var widget in original.Components.OfType<Widget>())
            CopyLook(widget, copy.AddComponent(widget.GetType()));
        foreach (var child in original.Children)
        {
            if (child.ActiveSelf)
                Copy(child, copy);
        }
        return copy;
    }

    static void CopyLook(Widget from, Component to)
    {
        // Climbs from the widget's own class and stops before Component, whose properties belong
        // to the copy itself.
        for (var type = from.GetType(); type != typeof(Component); type = type.BaseType!)
        {
            foreach (var property in type.GetProperties(BindingFlags.Instance | BindingFlags.Public | BindingFlags.DeclaredOnly))
            {
                if (property is { CanRead: true, SetMethod.IsPublic: true } && property.GetIndexParameters().Length == 0)
                    property.SetValue(to, property.GetValue(from));
            }
        }
    }
}
