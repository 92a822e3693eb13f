using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>Keeps painted pictures on disk, so that a later start needn't paint them. Whatever goes wrong here only costs time.</summary>
/// <param name="folder">Where they lie.</param>
/// <param name="most">So many bytes they may take.</param>
sealed class PictureCache(string folder, long most = 400L << 20)
{
    const int Form = 1, HeaderSize = 24;

    readonly Lock m_trimming = new();

    /// <summary>How many bytes they take, as far as this game knows.</summary>
    long m_size;

    public bool TryLoad(string key, Bake bake)
    {
        try
        {
            if (!File.Exists(FileOf(key))) return false;
            using var file = File.OpenHandle(FileOf(key));
            Span<byte> header = stackalloc byte[HeaderSize], expected = stackalloc byte[HeaderSize];
            var pixels = bake.Pixels;
            if (RandomAccess.GetLength(file) != HeaderSize + pixels.Length) return false;
            RandomAccess.Read(file, header, 0);
            for (var done = 0; done < pixels.Length;)
            {
                var more = RandomAccess.Read(file, pixels[done..], HeaderSize + done);
                if (more == 0) return false;
                done += more;
            }
            WriteHeader(expected, bake);
            return header.SequenceEqual(expected);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            return false;
        }
    }

    public void Save(string key, Bake bake)
    {
        try
        {
            Directory.CreateDirectory(folder);
            var draft = $"{FileOf(key)}.{Environment.ProcessId}";
            using (var file = File.Create(draft, 1))
            {
                Span<byte> header = stackalloc byte[HeaderSize];
                WriteHeader(header, bake);
                file.Write(header);
                file.Write(bake.Pixels);
            }
            File.Move(draft, FileOf(key), true);
            if (Interlocked.Add(ref m_size, HeaderSize + bake.Pixels.Length) > most) Trim();
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
        }
    }

    /// <summary>Once there is too much, deletes what was not used for longest until half the room is free again.</summary>
    public void Trim()
    {
        // One of those who paint is enough.
        if (!m_trimming.TryEnter()) return;
        try
        {
            // Drafts get their names meanwhile, and another window may trim too.
            var files = new DirectoryInfo(folder).GetFiles().Where(static file => file.Exists).ToList();
            m_size = files.Sum(static file => file.Length);
            if (m_size < most) return;
            foreach (var file in files.OrderBy(static file => file.LastAccessTimeUtc).TakeWhile(_ => m_size > most / 2))
            {
                Interlocked.Add(ref m_size, -file.Length);
                file.Delete();
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
        }
        finally
        {
            m_trimming.Exit();
        }
    }

    string FileOf(string key) => Path.Combine(folder, key);

    static void WriteHeader(Span<byte> header, Bake bake)
    {
        var sum = 14695981039346656037UL;
        foreach (var part in MemoryMarshal.Cast<byte, ulong>(bake.Pixels)) sum = (sum ^ part) * 1099511628211;
        MemoryMarshal.Write(header, Form);
        MemoryMarshal.Write(header[4..], bake.Width);
        MemoryMarshal.Write(header[8..], bake.Height);
        MemoryMarshal.Write(header[16..], sum);
    }
}
