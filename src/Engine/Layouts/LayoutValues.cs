using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;

namespace Crownmere.Engine;

/// <summary>Turns the texts of a layout into the values that components want, and sets them by name.</summary>
public static class LayoutValues
{
    const BindingFlags Flags = BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic | BindingFlags.FlattenHierarchy;

    static readonly ConcurrentDictionary<(Type, string), MemberInfo?> s_members = [];

    public static float[] Numbers(string text) =>
        [.. text.Split(' ', StringSplitOptions.RemoveEmptyEntries).Select(t => float.Parse(t, CultureInfo.InvariantCulture))];

    /// <summary>A palette name, optionally with an opacity ("Ink 0.5"), or hexadecimal digits.</summary>
    public static Color Colour(string text)
    {
        var parts = text.Split(' ');
        var color = Palette.Find(parts[0]) is { } named ? named : Color.Parse(parts[0]);
        return parts.Length > 1 ? color.Fade(Numbers(parts[1])[0]) : color;
    }

    /// <summary>The field or property of this name, if the component has one that can be set.</summary>
    public static MemberInfo? Member(Type type, string name) => s_members.GetOrAdd((type, name), static key =>
        (MemberInfo?)key.Item1.GetProperty(key.Item2, Flags) is PropertyInfo { CanWrite: true } property ? property
            : FindField(key.Item1, key.Item2));

    static FieldInfo? FindField(Type? type, string name)
    {
        for (; type is not null; type = type.BaseType)
            if (type.GetField(name, Flags | BindingFlags.DeclaredOnly) is { } field) return field;
        return null;
    }

    public static Type TypeOf(MemberInfo member) => member is PropertyInfo property ? property.PropertyType : ((FieldInfo)member).FieldType;

    public static void Set(object target, MemberInfo member, object? value)
    {
        if (member is PropertyInfo property) property.SetValue(target, value);
        else ((FieldInfo)member).SetValue(target, value);
    }

    /// <summary>Texts that stand for nodes ("#name") and templates ("@name") are looked up by the builder before this.</summary>
    public static object Convert(string text, Type type)
    {
        type = Nullable.GetUnderlyingType(type) ?? type;
        if (type == typeof(string)) return text;
        if (type == typeof(Color)) return Colour(text);
        if (type == typeof(SKColor)) return Colour(text).ToSkia();
        if (type == typeof(bool)) return text is "yes" or "true" or "1";
        if (type.IsEnum) return Enum.Parse(type, text, true);
        if (type == typeof(Vector2)) return Numbers(text) is [var x, var y] ? new Vector2(x, y) : default;
        if (type == typeof(Vector3))
            return Numbers(text) is [var a, var b, .. var rest] ? new Vector3(a, b, rest.FirstOrDefault()) : default;
        if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(List<>))
        {
            var list = (System.Collections.IList)Activator.CreateInstance(type)!;
            foreach (var part in text.Split(' ', StringSplitOptions.RemoveEmptyEntries))
                list.Add(Convert(part, type.GenericTypeArguments[0]));
            return list;
        }
        // Other types bring their own way to be written.
        if (!typeof(IConvertible).IsAssignableFrom(type) && type.GetMethod("Parse", [typeof(string)]) is { } parse)
            return parse.Invoke(null, [text])!;
        return System.Convert.ChangeType(text, type, CultureInfo.InvariantCulture);
    }
}
