using System.Runtime.InteropServices;

namespace Crownmere.App;

/// <summary>Keeps painted pictures on disk, so that a later start needn't paint them. Whatever goes wrong here only costs time.</summary>
sealed class PictureCache(string folder)
{
    const int Form = 1, HeaderSize = 24;
    const long MostBytes = 400L << 20;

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
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
        }
    }

    /// <summary>Deletes what was not used for longest until half the room is free again.</summary>
    public void Trim()
    {
        try
        {
            var files = new DirectoryInfo(folder).GetFiles();
            var size = files.Sum(file => file.Length);
            if (size < MostBytes) return;
            foreach (var file in files.OrderBy(file => file.LastAccessTimeUtc).TakeWhile(_ => size > MostBytes / 2))
            {
                size -= file.Length;
                file.Delete();
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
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
