using System.Buffers;
using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace Crownmere;

/// <summary>Turns JSON text into trees, lists and values, and back. Safe on every thread.</summary>
public static class Tovrin
{
    /// <summary>Reads one value from the start of a text; what follows it is ignored. No text reads as nothing.</summary>
    public static bool TryDeserializeObject(string? json, out object? obj)
    {
        obj = null;
        return json is null || TryRead(json, out obj);
    }

    /// <summary>Reads one value from the start of a text in UTF-8, as it comes from the network.</summary>
    public static bool TryDeserializeObject(ReadOnlySpan<byte> utf8, out object? obj)
    {
        var text = ArrayPool<char>.Shared.Rent(utf8.Length);
        try
        {
            return TryRead(text.AsSpan(0, Encoding.UTF8.GetChars(utf8, text)), out obj);
        }
        finally
        {
            ArrayPool<char>.Shared.Return(text);
        }
    }

    /// <summary>Reads one value; a damaged text is a failure.</summary>
    public static object? DeserializeObject(string? json)
    {
        try
        {
            return json is null ? null : JsonReader.Read(json);
        }
        catch (FormatException failure)
        {
            throw new FormatException("Invalid JSON string" + json, failure);
        }
    }

    /// <summary>The tree that every object in a text becomes.</summary>
    public static JsonTree newJsonObject() => new();

    /// <summary>Compact JSON text, or null when the strategy can't write some value.</summary>
    /// <param name="json">What is written.</param>
    /// <param name="jsonSerializerStrategy">How values are written that JSON doesn't know.</param>
    /// <param name="known">The text that it had before, which is given back when it says the same.</param>
    public static string? SerializeObject(object? json, IJsonSerializerStrategy? jsonSerializerStrategy = null, string? known = null)
    {
        using var writer = new JsonWriter(jsonSerializerStrategy ?? EmptySerialzerStrategy.Instance);
        return writer.Write(json) ? writer.ToString(known) : null;
    }

    static bool TryRead(ReadOnlySpan<char> json, out object? obj)
    {
        try
        {
            obj = JsonReader.Read(json);
            return true;
        }
        catch (FormatException)
        {
            obj = null;
            return false;
        }
    }
}
