using System.Collections;
using System.Collections.Concurrent;
using System.Globalization;
using System.Reflection;
using System.Security.Cryptography;

namespace Crownmere.App;

/// <summary>Names a picture by all that it is made of, code included, so that a later start finds it on disk.</summary>
static class PictureKey
{
    const int DeepestValue = 12;

    static readonly ConcurrentDictionary<Type, FieldInfo[]> s_fields = new();

    /// <summary>The code that paints: sprites are only names here. Their recipes and the land stand in these assemblies and the tables.</summary>
    static readonly byte[] s_build =
    [
        .. new[] { "Crownmere.Engine", "Crownmere.Client", "Crownmere.Data" }
            .SelectMany(name => Assembly.Load(name).ManifestModule.ModuleVersionId.ToByteArray()),
        .. BitConverter.GetBytes(new DirectoryInfo(ContentFolder.Locate("tables")).EnumerateFiles("*.json", SearchOption.AllDirectories)
            .Max(static table => table.LastWriteTimeUtc.Ticks)),
    ];

    /// <summary>Null when the picture holds something that can't be written down, such as a delegate.</summary>
    public static string? Of(Picture picture, float scale)
    {
        var text = new MemoryStream();
        var writer = new BinaryWriter(text);
        writer.Write(scale);
        writer.Write(s_build);
        return Write(writer, picture, 0) ? Convert.ToHexString(SHA256.HashData(text.GetBuffer().AsSpan(0, (int)text.Length)), 0, 16) : null;
    }

    static bool Write(BinaryWriter writer, object? value, int depth)
    {
        switch (value)
        {
            case null:
                writer.Write("-");
                return true;
            case string or decimal or Enum:
            case { } when value.GetType().IsPrimitive:
                writer.Write(Convert.ToString(value, CultureInfo.InvariantCulture)!);
                return true;
            case SKTypeface face:
                writer.Write($"{face.FamilyName} {face.FontWeight} {face.FontSlant}");
                return true;
            case SKObject or Delegate or Pointer:
                return false;
        }
        if (depth == DeepestValue) return false;
        var type = value.GetType();
        writer.Write(type.FullName!);
        if (value is IEnumerable items)
        {
            foreach (var item in items)
                if (!Write(writer, item, depth + 1)) return false;
            writer.Write("end");
            return true;
        }
        foreach (var field in s_fields.GetOrAdd(type, Fields))
            if (!Write(writer, field.GetValue(value), depth + 1)) return false;
        return true;
    }

    static FieldInfo[] Fields(Type type)
    {
        var fields = new List<FieldInfo>();
        for (var part = type; part is not null; part = part.BaseType)
            fields.AddRange(part.GetFields(BindingFlags.Instance | BindingFlags.Public | BindingFlags.NonPublic
                | BindingFlags.DeclaredOnly));
        return [.. fields];
    }
}
