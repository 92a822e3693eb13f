using System.IO.Compression;
using System.IO.Hashing;

namespace Crownmere;

/// <summary>
/// An open archive: a zip of data files, found by their names without folders and endings. Pictures, layouts, sounds and texts can
/// come out of it; nothing in it is ever run.
/// </summary>
public sealed class Archive
{
    readonly ZipArchive m_zip;
    readonly Dictionary<string, ZipArchiveEntry> m_entries = [];

    Archive(byte[] data)
    {
        m_zip = new(new MemoryStream(data));
        foreach (var entry in m_zip.Entries)
            if (entry.Name != "")
                m_entries.TryAdd(Path.GetFileNameWithoutExtension(entry.Name), entry);
    }

    /// <summary>Null when the bytes are no archive, or a damaged one. It reads all of it, so call it beside the game.</summary>
    public static Archive? Open(byte[] data)
    {
        try
        {
            var archive = new Archive(data);
            return archive.m_entries.Values.All(static entry => Crc32.HashToUInt32(Unpack(entry)) == entry.Crc32) ? archive : null;
        }
        catch (InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>The file that a path names, decompressed anew each time.</summary>
    public byte[]? Read(string path)
    {
        if (!m_entries.TryGetValue(Path.GetFileNameWithoutExtension(path), out var entry))
            return null;
        lock (m_zip)
            return Unpack(entry);
    }

    public T? Load<T>(string path) where T : class
    {
        if (Read(path) is not { } data)
            return null;
        if (typeof(T) == typeof(Texture))
            return Texture.Decode(path, data) as T;
        if (typeof(T) == typeof(TextAsset))
            return new TextAsset(data) as T;
        if (typeof(T) == typeof(AudioClip))
        {
            Speaker.Recorded[path] = data;
            return new AudioClip(path) as T;
        }
        return typeof(T) == typeof(Template) ? Layouts.Read(path, TextAsset.Decode(data)) as T : null;
    }

    static byte[] Unpack(ZipArchiveEntry entry)
    {
        if (entry.Length > Limits.File)
            throw new InvalidDataException($"{entry.Name} is too large.");
        using var file = entry.Open();
        var data = new MemoryStream();
        file.CopyTo(data);
        return data.ToArray();
    }
}
