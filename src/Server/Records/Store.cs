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
/// Keeps all records in one file, each with a checksum. What was written survives a crash. A damaged file is kept aside, and the copy
/// of the last good start goes on in its place.
/// </summary>
public sealed class Store(string folder, Action<string> log) : IDisposable
{
    const int Busy = 5, Locked = 6, Damaged = 11, NoDatabase = 26;

    readonly string m_file = Path.Combine(folder, "world.db"), m_copy = Path.Combine(folder, "world.copy.db");
    SqliteConnection? m_line;
    SqliteCommand? m_save;
    bool m_isChecked;

    /// <summary>Whether the saves were damaged at this start, so that the players know why something is missing.</summary>
    public bool WasDamaged { get; private set; }

    /// <summary>The server's time when something was last written.</summary>
    public long LastTime { get; private set; }

    /// <summary>Opens the file unless it is open. After a failure the next call tries again.</summary>
    public void Open() => Guard(() =>
    {
        if (m_line is not null)
            return;
        Directory.CreateDirectory(folder);
        try
        {
            OpenFile();
        }
        catch (SqliteException damage) when (damage.SqliteErrorCode is Damaged or NoDatabase && !m_isChecked)
        {
            GoOnFromCopy(damage.Message);
        }
    });

    public List<(string Id, string Text)> Read(string kind) => Guard(() =>
    {
        Open();
        using var command = Command("SELECT id, text FROM record WHERE kind = $kind ORDER BY rowid", ("$kind", kind));
        using var reader = command.ExecuteReader();
        var records = new List<(string, string)>();
        while (reader.Read())
            records.Add((reader.GetString(0), reader.GetString(1)));
        return records;
    });

    /// <summary>Writes all changes or none.</summary>
    public void Write(IEnumerable<Change> changes, long time) => Guard(() =>
    {
        Open();
        using var transaction = m_line!.BeginTransaction();
        foreach (var (kind, id, text) in changes)
        {
            if (text is not null)
            {
                Save(transaction, kind, id, text, Checksum(text), time);
                continue;
            }
            using var command = Command("DELETE FROM record WHERE kind = $kind AND id = $id", ("$kind", kind), ("$id", id));
            command.Transaction = transaction;
            command.ExecuteNonQuery();
        }
        transaction.Commit();
    });

    /// <summary>Lets writes be kept by the system for a moment. They survive a crash of the server, not one of the machine.</summary>
    public void Hurry(bool isHasty) => Guard(() =>
    {
        Open();
        Run($"PRAGMA synchronous = {(isHasty ? "NORMAL" : "FULL")}");
    });

    public void Dispose()
    {
        m_save?.Dispose();
        m_line?.Dispose();
        (m_save, m_line) = (null, null);
    }

    /// <summary>Keeps a record. Every turn needs this, so the command stays ready.</summary>
    void Save(SqliteTransaction transaction, params ReadOnlySpan<object> values)
    {
        m_save ??= Command("""
            INSERT INTO record (kind, id, text, checksum, time) VALUES ($kind, $id, $text, $checksum, $time)
            ON CONFLICT (kind, id) DO UPDATE SET text = $text, checksum = $checksum, time = $time
            """, ("$kind", ""), ("$id", ""), ("$text", ""), ("$checksum", 0L), ("$time", 0L));
        for (var i = 0; i < values.Length; i++)
            m_save.Parameters[i].Value = values[i];
        m_save.Transaction = transaction;
        m_save.ExecuteNonQuery();
    }

    void OpenFile()
    {
        m_line = new(new SqliteConnectionStringBuilder { DataSource = m_file, Pooling = false, DefaultTimeout = 1 }.ToString());
        try
        {
            m_line.Open();
            // One server to a folder: the lock stays until the file is closed.
            Run("PRAGMA locking_mode = EXCLUSIVE");
            Run("PRAGMA journal_mode = WAL");
            Run("PRAGMA synchronous = FULL");
            Run("""
                CREATE TABLE IF NOT EXISTS record
                (kind TEXT NOT NULL, id TEXT NOT NULL, text TEXT NOT NULL, checksum INTEGER NOT NULL, time INTEGER NOT NULL,
                PRIMARY KEY (kind, id))
                """);
            // After a failure in the middle of the game, what is in memory is newer than any copy.
            if (m_isChecked)
                return;
            if (IsEmpty())
                TakeOverFiles();
            Check();
            Copy();
            m_isChecked = true;
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>Whether the world still has to begin. A first start that was cut off leaves a file without a record.</summary>
    bool IsEmpty()
    {
        using var command = Command("SELECT 1 FROM record");
        return command.ExecuteScalar() is null;
    }

    /// <summary>Throws when a record isn't what was written.</summary>
    void Check()
    {
        using var command = Command("SELECT id, text, checksum, time FROM record");
        using var reader = command.ExecuteReader();
        while (reader.Read())
        {
            if (Checksum(reader.GetString(1)) != reader.GetInt64(2))
                throw new SqliteException($"The record {reader.GetString(0)} is damaged.", Damaged);
            LastTime = Math.Max(LastTime, reader.GetInt64(3));
        }
    }

    void Copy()
    {
        var fresh = m_copy + ".new";
        File.Delete(fresh);
        using (var copy = Command("VACUUM INTO $file", ("$file", fresh)))
            copy.ExecuteNonQuery();
        File.Move(fresh, m_copy, overwrite: true);
    }

    void GoOnFromCopy(string reason)
    {
        var aside = $"{m_file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
        foreach (var part in (string[])["", "-wal"])
            if (File.Exists(m_file + part))
                File.Move(m_file + part, aside + part, overwrite: true);
        log($"{reason} The saves were kept as {aside}.");
        WasDamaged = true;
        if (File.Exists(m_copy))
        {
            File.Copy(m_copy, m_file);
            log("Going on with the copy of the last good start.");
        }
        OpenFile();
    }

    /// <summary>Takes over the players of earlier versions, who had a file each and a spare of it.</summary>
    void TakeOverFiles()
    {
        var names = Directory.EnumerateFiles(folder, "*.json*").Select(static file => Path.GetFileName(file).Split('.')[0]).Distinct();
        var players = new List<Change>();
        foreach (var name in names)
        {
            var file = Path.Combine(folder, name + ".json");
            var text = new[] { file, file + ".spare" }.Where(File.Exists).Select(File.ReadAllText).FirstOrDefault(IsPlayer);
            if (text is null)
                log($"{file} is damaged and was left as it is.");
            else
                players.Add(new("player", name, text));
            WasDamaged |= text is null;
        }
        if (players.Count > 0)
            Write(players, 0);

        static bool IsPlayer(string text) => JsonTree.Parse(text)?.IsSubJsonTree("state") == true;
    }

    static long Checksum(string text) => unchecked((long)XxHash3.HashToUInt64(MemoryMarshal.AsBytes(text.AsSpan())));

    void Run(string statement)
    {
        using var command = Command(statement);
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
            Dispose();
            var isInUse = error is SqliteException { SqliteErrorCode: Busy or Locked };
            throw new StoreException(isInUse ? "server_saves_in_use" : "server_cannot_save", error);
        }
    }
}
