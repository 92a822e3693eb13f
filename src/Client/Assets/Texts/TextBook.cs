using System.Text;
using System.Text.Json;

namespace Crownmere;

/// <summary>
/// The texts of the languages that the player reads. Each language is a folder with a file for each feature. Only what the
/// start says is read at once; the rest comes beside the game, and who needs it earlier waits for it.
/// </summary>
sealed class TextBook
{
    const string First = "Start.json";

    Dictionary<string, string> m_texts = [];
    Task<Dictionary<string, string>>? m_all;
    (string Language, string Text)[] m_read = [];

    public bool IsEmpty => m_texts.Count == 0;

    public string? Find(string key)
    {
        if (m_texts.TryGetValue(key, out var text) || m_all is null)
            return text;
        (m_texts, m_all) = (m_all.Result, null);
        return m_texts.GetValueOrDefault(key);
    }

    /// <summary>
    /// Reads languages; later ones win. The start asks several times, since any step may bring newer texts from the server.
    /// </summary>
    public void Read(params string[] languages)
    {
        var read = Array.ConvertAll(languages, static language => (language, ResourceManager.Load<ZipText>(language)?.text ?? ""));
        if (read.SequenceEqual(m_read))
            return;
        m_read = read;
        m_texts = Collect(read, First);
        m_all = Task.Run(() => Collect(read, "*.json"));
    }

    static Dictionary<string, string> Collect((string Language, string Text)[] languages, string files)
    {
        var texts = new Dictionary<string, string>();
        foreach (var (language, newer) in languages)
        {
            var folder = ContentFolder.Locate(Path.Combine("texts", language));
            if (Directory.Exists(folder))
                foreach (var file in Directory.EnumerateFiles(folder, files))
                    AddFile(texts, file);
            var changes = JsonTree.Parse(newer) ?? JsonTree.Empty;
            foreach (var (key, value) in changes)
                texts[key] = WithLines(value as string ?? changes.ToJsonString(key));
        }
        return texts;
    }

    /// <summary>A damaged file costs its own texts from the damage on, not those of the others.</summary>
    static void AddFile(Dictionary<string, string> texts, string file)
    {
        try
        {
            ReadOnlySpan<byte> utf8 = File.ReadAllBytes(file);
            var json = new Utf8JsonReader(utf8.StartsWith(Encoding.UTF8.Preamble) ? utf8[Encoding.UTF8.Preamble.Length..] : utf8);
            for (var key = ""; json.Read();)
                if (json.TokenType == JsonTokenType.PropertyName)
                    key = json.GetString()!;
                else if (json.TokenType == JsonTokenType.String)
                    Add(texts, key, WithLines(json.GetString()!));
        }
        catch (Exception ex) when (ex is JsonException or IOException or UnauthorizedAccessException)
        {
            GlobalManager.LogError($"The texts in {file} can't be read: {ex.Message}");
        }
    }

    /// <summary>What another language says anew is still known in English, by its key and "_en".</summary>
    static void Add(Dictionary<string, string> texts, string key, string text)
    {
        if (texts.TryGetValue(key, out var english))
            texts.TryAdd(key + "_en", english);
        texts[key] = text;
    }

    static string WithLines(string text) => text.Replace("<br/>", "\n");
}
