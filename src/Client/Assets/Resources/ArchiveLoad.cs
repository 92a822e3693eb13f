namespace Crownmere;

/// <summary>Opens an archive beside the game: out of the cache when that holds the version, else from the server.</summary>
public sealed class ArchiveLoad
{
    /// <summary>A large archive takes a while on a slow line, also for somebody who plays already.</summary>
    static readonly TimeSpan s_patience = TimeSpan.FromMinutes(5);

    readonly Task<Archive?> m_archive;
    volatile Download? m_download;

    public ArchiveLoad(string url, string version) => m_archive = Task.Run(() => Load(url, version));

    public bool IsOver => m_archive.IsCompleted;

    public float Progress => m_download?.Progress ?? (IsOver ? 1 : 0);

    /// <summary>None until it is open, or when it can't be had.</summary>
    public Archive? Result => m_archive.IsCompletedSuccessfully ? m_archive.Result : null;

    /// <summary>The request to the server; none for an archive out of the cache.</summary>
    public Download? Download => m_download;

    public string Error => Result is not null ? ""
        : m_download is { Succeeded: true } ? "The archive is damaged."
        : m_download is { StatusCode: > 0 and var code } answer ? $"{code} {answer.StatusMessage}"
        : m_download?.Failure ?? "";

    async Task<Archive?> Load(string url, string version)
    {
        if (ArchiveCache.Read(url, version) is { } kept && Archive.Open(kept) is { } known)
            return known;
        m_download = new(url, s_patience);
        await m_download.Over;
        var archive = m_download.Succeeded ? Archive.Open(m_download.Data) : null;
        if (archive is not null)
            ArchiveCache.Keep(url, version, m_download.Data);
        return archive;
    }
}
