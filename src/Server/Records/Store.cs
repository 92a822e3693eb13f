using System.IO.Hashing;
using System.Runtime.InteropServices;
using Microsoft.Data.Sqlite;

namespace Crownmere.Server;

/// <summary>A record's new text; none when the record is gone.</summary>
public readonly record struct Change(string Kind, string Id, string? Text);

/// <summary>The player's progress can't be read or saved; the code tells him why.</summary>
public sealed class StoreException(string code, Exception? cause = null) : Exception(cause?.Message ?? code, cause)
{
    public string Code => code;
}

/// <summary>
/// Keeps all records in one file, each with a checksum. What was written survives a crash. A damaged file is kept aside, and the last
/// good copy goes on in its place. A file of an older version is brought up to this one, see <see cref="Upgrades"/>.
/// </summary>
public sealed partial class Store(string folder, Action<string> log) : IDisposable
{
    const int Busy = 5, Locked = 6;

    /// <summary>What may wait for the next write: each record as it was last.</summary>
    readonly Dictionary<(string Kind, string Id), Change> m_waiting = [];

    SqliteConnection? m_line;
    SqliteCommand? m_save;

    /// <summary>The server's time when something was last written.</summary>
    public long LastTime { get; private set; }

    public List<(string Id, string Text)> Read(string kind) => Guard(() =>
    {
        Open();
        using var command = Command("SELECT id, text FROM saved WHERE kind = $kind ORDER BY rowid", ("$kind", kind));
        using var reader = command.ExecuteReader();
        var records = new List<(string, string)>();
        while (reader.Read())
            records.Add((reader.GetString(0), reader.GetString(1)));
        return records;
    });

    /// <summary>
    /// Lets changes wait, for a world that catches up: it changes the same records again and again. What a crash takes of that is simply
    /// done again.
    /// </summary>
    public bool MayWait { get; set; }

    /// <summary>Writes all changes or none, and before them what has waited.</summary>
    public void Write(IReadOnlyCollection<Change> changes, long time)
    {
        if (MayWait)
        {
            foreach (var change in changes)
                m_waiting[(change.Kind, change.Id)] = change;
            return;
        }
        if (changes.Count + m_waiting.Count == 0)
            return;
        Guard(() =>
        {
            Open();
            AllOrNothing(() => Put(m_waiting.Values.Concat(changes), time));
        });
        m_waiting.Clear();
    }

    /// <summary>Copies the saves. When the copy isn't sound or holds nothing, the last good one stays.</summary>
    public void Copy()
    {
        try
        {
            if (m_line is not null)
                CopyTo(m_copy);
        }
        catch (Exception error)
        {
            log($"The saves can't be copied: {error.Message}");
        }
    }

    /// <summary>Ends the server's work. Should the file be damaged by now, the copy has all that was played.</summary>
    public void Close()
    {
        Copy();
        Dispose();
    }

    public void Dispose()
    {
        m_save?.Dispose();
        m_line?.Dispose();
        (m_save, m_line) = (null, null);
    }

    void Put(IEnumerable<Change> changes, long time)
    {
        foreach (var (kind, id, text) in changes)
        {
            if (text is not null)
                Save(kind, id, text, Checksum(text), time);
            else
                Run("DELETE FROM saved WHERE kind = $kind AND id = $id", ("$kind", kind), ("$id", id));
        }
    }

    /// <summary>Keeps a record. Every turn needs this, so the command stays ready.</summary>
    void Save(params ReadOnlySpan<object> values)
    {
        m_save ??= Command("""
            INSERT INTO saved (kind, id, text, checksum, time) VALUES ($kind, $id, $text, $checksum, $time)
            ON CONFLICT (kind, id) DO UPDATE SET text = $text, checksum = $checksum, time = $time
            """, ("$kind", ""), ("$id", ""), ("$text", ""), ("$checksum", 0L), ("$time", 0L));
        for (var i = 0; i < values.Length; i++)
            m_save.Parameters[i].Value = values[i];
        m_save.ExecuteNonQuery();
    }

    /// <summary>A failure closes the file, and with that all is as it was.</summary>
    void AllOrNothing(Action work)
    {
        try
        {
            Run("BEGIN IMMEDIATE");
            work();
            Run("COMMIT");
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    static long Checksum(string text) => unchecked((long)XxHash3.HashToUInt64(MemoryMarshal.AsBytes(text.AsSpan())));

    void Run(string statement, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        using var command = Command(statement, parameters);
        command.ExecuteNonQuery();
    }

    SqliteCommand Command(string text, params ReadOnlySpan<(string Name, object Value)> parameters)
    {
        var command = new SqliteCommand(text, m_line);
        foreach (var (name, value) in parameters)
            command.Parameters.AddWithValue(name, value);
        return command;
    }

    void Guard(Action work) => Guard(() =>
    {
        work();
        return true;
    });

    T Guard<T>(Func<T> work)
    {
        try
        {
            return work();
        }
        catch (Exception error) when (error is SqliteException or IOException or UnauthorizedAccessException)
        {
            var isInUse = error is SqliteException { SqliteErrorCode: Busy or Locked };
            throw new StoreException(isInUse ? "server_saves_in_use" : "server_cannot_save", error);
        }
    }
}
