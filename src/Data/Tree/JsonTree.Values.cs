using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Runtime.CompilerServices;

namespace Crownmere;

/// <remarks>Single values by path. A missing value reads as the default; kinds are converted where that makes sense.</remarks>
public sealed partial class JsonTree
{
    static readonly CultureInfo s_invariant = CultureInfo.InvariantCulture;

    public JsonTree? GetSubJsonTree(string path) => GetObject(path) as JsonTree;

    [return: NotNullIfNotNull(nameof(def))]
    public JsonTree? GetSubJsonTree(string path, JsonTree? def) => GetObject(path) as JsonTree ?? def;

    /// <summary>The branch at a path, or the empty tree.</summary>
    public JsonTree GetTree(string path) => GetSubJsonTree(path, Empty);

    public bool IsSubJsonTree(string path) => GetObject(path) is JsonTree;

    /// <summary>The JSON text of the tree at a path; "" when there is none.</summary>
    public string GetJson(string path) => GetSubJsonTree(path)?.ToString() ?? "";

    /// <summary>A whole number. Larger ones keep their low 32 bits, fractions are rounded, an empty text is 0.</summary>
    public int GetInt(string path, int def = 0) => GetObject(path) switch
    {
        null => def,
        int value => value,
        long value => unchecked((int)value),
        "" => 0,
        var value => unchecked((int)ToInt64(value)),
    };

    public short GetInt16(string path, short def = 0) => GetObject(path) is { } value ? Convert.ToInt16(value, s_invariant) : def;

    public long GetInt64(string path, long def = 0) => GetObject(path) is { } value ? ToInt64(value) : def;

    public uint GetUint(string path, uint def = 0) => GetObject(path) is { } value ? Convert.ToUInt32(value, s_invariant) : def;

    /// <summary>A number; an unreadable one is reported and reads as the default.</summary>
    public float GetFloat(string path, float def = 0) => GetObject(path) switch
    {
        null or "" => def,
        float value => value,
        double value => (float)value,
        long value => value,
        int value => value,
        var value => TryConvert(path, value, Convert.ToSingle, def),
    };

    /// <inheritdoc cref="GetFloat"/>
    public double GetDouble(string path, float def = 0) => GetObject(path) switch
    {
        null or "" => def,
        double value => value,
        long value => value,
        int value => value,
        var value => TryConvert(path, value, Convert.ToDouble, def),
    };

    public bool GetBool(string path, bool def = false) => GetObject(path) switch
    {
        null => def,
        bool value => value,
        var value => Convert.ToBoolean(value, s_invariant),
    };

    public string GetString(string path) => GetString(path, "");

    /// <summary>The text form of a value; a tree or list gives its JSON text.</summary>
    [return: NotNullIfNotNull(nameof(def))]
    public string? GetString(string path, string? def) => GetObject(path) is { } value ? ToText(value) : def;

    public DateTime GetTime(string path) => GetTime(path, TimeProvider.System.GetLocalNow().DateTime);

    public DateTime GetTime(string path, DateTime def) => GetObject(path) switch
    {
        DateTime value => value,
        string text when DateTime.TryParse(text, s_invariant, out var value) => value,
        _ => def,
    };

    /// <summary>An enumeration value by its number. A stored 0 counts as missing.</summary>
    public E GetEnum<E>(string path, E def = default) where E : struct, Enum
    {
        var number = GetInt(path);
        if (number == 0)
            return def;
        return Unsafe.SizeOf<E>() == sizeof(int) ? Unsafe.BitCast<int, E>(number) : (E)Enum.ToObject(typeof(E), number);
    }

    /// <summary>Stores a value at a path, or under the whole text as one key.</summary>
    public void SetObject(string path, object? value, bool onekey = false) => Write(path, value, onekey);

    public void SetSubJsonTree(string path, JsonTree? value) => Write(path, value);

    public void SetString(string path, string? value, bool oneKey = false)
    {
        CheckFrozen(path);
        Write(path, value, oneKey);
    }

    public void SetInt(string path, int value, bool onekey = false) => Write(path, value, onekey);

    public void SetUint(string path, uint value) => Write(path, value);

    public void SetInt64(string path, long value) => Write(path, value);

    public void SetFloat(string path, float value, bool oneKey = false) => Write(path, value, oneKey);

    public void SetBool(string path, bool value) => Write(path, value);

    public void SetTime(string path, DateTime value) => Write(path, value);

    /// <summary>The text form of a value: fractions with 7 (single) or 15 (double) digits, trees and lists as JSON.</summary>
    internal static string ToText(object value) => value switch
    {
        string text => text,
        double number => number.ToString("G15", s_invariant),
        float number => number.ToString("G7", s_invariant),
        IEnumerable => Tovrin.SerializeObject(value) ?? "",
        _ => Convert.ToString(value, s_invariant) ?? "",
    };

    static long ToInt64(object value) => value is long number ? number : Convert.ToInt64(value, s_invariant);

    static T TryConvert<T>(string path, object value, Func<object, IFormatProvider, T> convert, T def)
    {
        try
        {
            return convert(value, s_invariant);
        }
        catch (Exception failure) when (failure is FormatException or InvalidCastException or OverflowException)
        {
            failure.Data["path"] = path;
            failure.Data["v"] = ToText(value);
            Report?.Invoke(failure);
            return def;
        }
    }
}
