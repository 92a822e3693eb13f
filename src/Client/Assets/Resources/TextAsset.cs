using System.Text;

namespace Crownmere;

/// <summary>A text or binary file among the assets.</summary>
public sealed class TextAsset
{
    static readonly string[] s_folders = ["maps", ""];
    static readonly string[] s_endings = [".json", ".bytes"];

    string? m_text;
    byte[]? m_bytes;

    public TextAsset(string text) => m_text = text;

    public TextAsset(byte[] bytes) => m_bytes = bytes;

    public string text => m_text ??= Decode(m_bytes);

    public byte[] bytes => m_bytes ??= Encoding.UTF8.GetBytes(text);

    /// <summary>Reads UTF-8, without the mark that some editors put at its start.</summary>
    public static string Decode(ReadOnlySpan<byte> utf8) =>
        Encoding.UTF8.GetString(utf8.StartsWith(Encoding.UTF8.Preamble) ? utf8[Encoding.UTF8.Preamble.Length..] : utf8);

    /// <summary>The table or other file of that name in the content folder.</summary>
    internal static TextAsset? Find(string name)
    {
        if (TableFiles.Read(ContentFolder.Locate("tables"), name) is { } table)
            return new(table);
        foreach (var folder in s_folders)
            foreach (var ending in s_endings)
            {
                var file = ContentFolder.Locate(Path.Combine(folder, name + ending));
                if (File.Exists(file))
                    return new(File.ReadAllBytes(file));
            }
        return null;
    }
}
