using System.Globalization;
using System.Xml;
using System.Xml.Linq;

namespace Crownmere.Engine;

/// <summary>An element of a layout file as it was written: what it is, what it is called, its settings and its children.</summary>
public sealed class LayoutNode
{
    readonly Dictionary<string, string> m_values;

    LayoutNode(string kind, Dictionary<string, string> values, List<LayoutNode> children, string place) =>
        (Kind, m_values, Children, Place) = (kind, values, children, place);

    public string Kind { get; }

    public string Name => this["name"] ?? "";

    string[] Conditions => this["if"]?.Split(' ') ?? [];

    public IReadOnlyList<LayoutNode> Children { get; }

    /// <summary>File and line, for messages.</summary>
    public string Place { get; }

    public IEnumerable<KeyValuePair<string, string>> Values => m_values;

    public string? this[string key] => m_values.GetValueOrDefault(key);

    public float? Number(string key) =>
        float.TryParse(this[key], NumberStyles.Float, CultureInfo.InvariantCulture, out var number) ? number : null;

    /// <summary>Numbers divided by blanks.</summary>
    public float[] Numbers(string key) => this[key] is not { } text ? [] : LayoutValues.Numbers(text);

    public static LayoutNode Parse(string file, string xml)
    {
        try
        {
            return Read(XDocument.Parse(xml, LoadOptions.SetLineInfo).Root!, file);
        }
        catch (XmlException e)
        {
            throw new LayoutException($"{file}({e.LineNumber}): {e.Message}");
        }
    }

    /// <summary>This element with other settings and children.</summary>
    public LayoutNode With(IEnumerable<KeyValuePair<string, string>> values, IReadOnlyList<LayoutNode>? children = null)
    {
        var all = new Dictionary<string, string>(m_values);
        foreach (var (key, value) in values) all[key] = value;
        return new(Kind, all, [.. children ?? Children], Place);
    }

    /// <summary>
    /// Puts the settings of an include into the places of the shared part, here and below: "{title}" takes the setting,
    /// "{title:none}" has something to fall back on, and a value whose setting is missing is left out.
    /// </summary>
    public LayoutNode Fill(LayoutNode settings, IReadOnlyList<LayoutNode> content)
    {
        var values = new Dictionary<string, string>();
        foreach (var (key, value) in m_values)
            if (key != "if" && Filled(value, settings) is { } filled) values[key] = filled;
        var children = new List<LayoutNode>();
        foreach (var child in Children)
        {
            if (!child.Conditions.All(c => settings[c.TrimStart('!')] is null == c.StartsWith('!'))) continue;
            if (child.Kind == "slot") children.AddRange(content.Select(c => c.InSlot(child.Fill(settings, []))));
            else children.Add(child.Fill(settings, content));
        }
        return new(Kind, values, children, Place);
    }

    /// <summary>Whether the shared part, here or below, asks for a setting of this name.</summary>
    public bool Takes(string setting) => Conditions.Any(c => c.TrimStart('!') == setting)
        || m_values.Any(v => v.Value.Contains("{" + setting + "}") || v.Value.Contains("{" + setting + ":"))
        || Children.Any(c => c.Takes(setting));

    static string? Filled(string value, LayoutNode settings)
    {
        var from = value.IndexOf('{');
        if (from < 0) return value;
        var to = value.IndexOf('}', from);
        if (to < 0) return value;
        var parts = value[(from + 1)..to].Split(':', 2);
        if ((settings[parts[0]] ?? parts.ElementAtOrDefault(1)) is not { } found) return null;
        return Filled(value[(to + 1)..], settings) is { } rest ? value[..from] + found + rest : null;
    }

    /// <summary>Remembers the inner edges that a slot leaves to its content.</summary>
    LayoutNode InSlot(LayoutNode slot) => slot["inset"] is { } inset ? With([new("slot-inset", inset)]) : this;

    static LayoutNode Read(XElement element, string file) => new(element.Name.LocalName,
        element.Attributes().ToDictionary(a => a.Name.LocalName, a => a.Value),
        [.. element.Elements().Select(e => Read(e, file))],
        $"{file}({((IXmlLineInfo)element).LineNumber})");
}

/// <summary>A layout that can't be built as it is written. Says where.</summary>
public sealed class LayoutException(string message) : Exception(message);
