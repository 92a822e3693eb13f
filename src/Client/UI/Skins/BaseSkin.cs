using System.Reflection;

namespace Crownmere;

/// <summary>
/// Holds the parts of one kind of object in typed fields, so that nobody has to look them up. A screen or widget on an object
/// named "X" gets the class "SkinX", if there is one, when it starts. What the layout lacks stays empty.
/// </summary>
public class BaseSkin
{
    static readonly Dictionary<string, Lazy<Type>> s_skins = Classes.Find<BaseSkin>(typeof(BaseSkin).Assembly).ToDictionary();

    /// <summary>Fills the fields that are marked with a path, and beside "x" also "sp_x", "tex_x" or "label_x".</summary>
    public virtual void OnStart(XUIBehaviour mb)
    {
        foreach (var field in GetType().GetFields())
        {
            if (field.GetCustomAttribute<AtAttribute>() is not { } at || mb.gameObject.Find(at.Path) is not { } part)
                continue;
            field.SetValue(this, part);
            foreach (var prefix in (string[])["sp_", "tex_", "label_"])
            {
                if (GetType().GetField(prefix + field.Name) is { } beside)
                    beside.SetValue(this, part.GetComponent(beside.FieldType));
            }
        }
    }

    internal static BaseSkin? Create(string objectName) =>
        s_skins.TryGetValue("Skin" + objectName, out var type) ? (BaseSkin?)Activator.CreateInstance(type.Value) : null;
}

/// <summary>Says where below the object a part stands.</summary>
[AttributeUsage(AttributeTargets.Field)]
public sealed class AtAttribute(string path) : Attribute
{
    public string Path => path;
}
