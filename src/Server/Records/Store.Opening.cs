using Microsoft.Data.Sqlite;

namespace Crownmere.Server;

/// <remarks>The start: which file goes on, and what an older one lacks.</remarks>
public sealed partial class Store
{
    const int Damaged = 11, NoDatabase = 26, CannotRead = 266, EndIsMissing = 522, DiskIsFaulty = 8458;
    const string Before = "world.before-";

    readonly string m_file = Path.Combine(folder, "world.db"), m_copy = Path.Combine(folder, "world.copy.db"),
        m_untold = Path.Combine(folder, "world.untold");
    bool m_isChecked;

    /// <summary>
    /// Whether saves were damaged and no player knows yet why something is missing. A file says so, since the program may end before.
    /// </summary>
    public bool HasUntoldDamage
    {
        get => File.Exists(m_untold);
        set
        {
            if (value)
                PrivateFiles.Create(m_untold).Dispose();
            else
                File.Delete(m_untold);
        }
    }

    /// <summary>The steps that saves have behind them once they are open.</summary>
    public IReadOnlyList<Action<Store>> Steps { get; init; } = Upgrades.Steps;

    /// <summary>Opens the file unless it is open. After a failure the next call tries again.</summary>
    public void Open() => Guard(() =>
    {
        if (m_line is not null)
            return;
        PrivateFiles.CreateFolder(folder);
        try
        {
            OpenFile();
        }
        catch (SqliteException damage) when (IsDamage(damage) && !m_isChecked)
        {
            GoOnFromCopy(damage.Message);
        }
    });

    /// <summary>Goes through all records of a kind, for a step of <see cref="Upgrades"/>. What becomes null goes.</summary>
    /// <param name="change">Gets the whole record: what clients know of it is its "state", the rest its "notes".</param>
    public void Change(string kind, Func<JsonTree, JsonTree?> change) => Change(kind, (_, record) => change(record));

    /// <summary>Goes through all records of a kind, for a step that asks for the record's id too.</summary>
    public void Change(string kind, Func<string, JsonTree, JsonTree?> change) => Put(Read(kind)
        .ConvertAll(record => new Change(kind, record.Id, change(record.Id, JsonTree.Parse(record.Text)!)?.ToString())), LastTime);

    /// <summary>Gives a kind of record another name, for a step of <see cref="Upgrades"/>.</summary>
    public void Rename(string kind, string name) =>
        Run("UPDATE saved SET kind = $name WHERE kind = $kind", ("$kind", kind), ("$name", name));

    void OpenFile()
    {
        // Whoever has moved both away wants a new city.
        var isLost = File.Exists(m_file) || File.Exists(m_copy);
        m_line = Connect(m_file);
        try
        {
            PrivateFiles.Close(m_file);
            // Once read, all of it stays in memory. So the copies have what a faulty disk loses while the game goes on.
            Run("PRAGMA cache_size = -1000000");
            // After a failure in the middle of the game, what is in memory is newer than any copy.
            var (number, hasRecords) = m_isChecked ? (Steps.Count, true) : LookThrough(m_line);
            // Somebody has removed or emptied the file, or a full disk did.
            if (!hasRecords && isLost && FindCopy() is not null)
                throw new SqliteException("The saves are empty.", Damaged);
            Run("PRAGMA journal_mode = WAL");
            Run("PRAGMA synchronous = FULL");
            if (m_isChecked)
                return;
            if (number < Steps.Count)
                Upgrade(number, hasRecords);
            CopyTo(m_copy);
            m_isChecked = true;
            RetireFiles();
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    /// <summary>One server to a folder: the lock stays until the file is closed.</summary>
    static SqliteConnection Connect(string file)
    {
        var line = new SqliteConnection(
            new SqliteConnectionStringBuilder { DataSource = file, Pooling = false, DefaultTimeout = 1 }.ToString());
        line.Open();
        using var command = new SqliteCommand("PRAGMA locking_mode = EXCLUSIVE", line);
        command.ExecuteNonQuery();
        return line;
    }

    /// <summary>
    /// Changes nothing and throws when a record isn't what was written, or when a newer version has written it.
    /// </summary>
    /// <returns>The steps that the saves have behind them, and whether they hold anything yet.</returns>
    (int Number, bool HasRecords) LookThrough(SqliteConnection line)
    {
        using var command = new SqliteCommand("PRAGMA user_version", line);
        var number = (int)(long)command.ExecuteScalar()!;
        if (number > Steps.Count)
            throw new StoreException("server_saves_newer");
        var table = number == 0 ? "record" : "saved";
        command.CommandText = $"SELECT 1 FROM sqlite_master WHERE name = '{table}'";
        if (command.ExecuteScalar() is null)
            return (number, false);
        // No checksum tells of records that are missing, nor of a damaged index.
        command.CommandText = "PRAGMA quick_check(1)";
        if (command.ExecuteScalar() is not "ok" and var fault)
            throw new SqliteException($"The saves are damaged: {fault}", Damaged);
        command.CommandText = $"SELECT id, text, checksum, time FROM {table}";
        using var reader = command.ExecuteReader();
        var hasRecords = false;
        while (reader.Read())
        {
            if (Checksum(reader.GetString(1)) != reader.GetInt64(2))
                throw new SqliteException($"The record {reader.GetString(0)} is damaged.", Damaged);
            LastTime = Math.Max(LastTime, reader.GetInt64(3));
            hasRecords = true;
        }
        return (number, hasRecords);
    }

    /// <summary>Does the steps that are missing, or none of them. What was there before is kept beside.</summary>
    void Upgrade(int number, bool hasRecords)
    {
        if (hasRecords)
            CopyTo(Path.Combine(folder, $"{Before}{Steps.Count}.db"));
        AllOrNothing(() =>
        {
            if (number == 0)
            {
                Run("""
                    CREATE TABLE IF NOT EXISTS record
                    (kind TEXT NOT NULL, id TEXT NOT NULL, text TEXT NOT NULL, checksum INTEGER NOT NULL, time INTEGER NOT NULL,
                    PRIMARY KEY (kind, id))
                    """);
                // Versions that don't look at the number find nothing here, and so they leave it alone.
                Run("ALTER TABLE record RENAME TO saved");
                if (!hasRecords)
                    TakeOverFiles();
            }
            try
            {
                foreach (var step in Steps.Skip(number))
                    step(this);
            }
            catch (Exception error) when (error is not (SqliteException or StoreException))
            {
                log($"The saves can't be brought up to this version: {error}");
                throw new StoreException("server_saves_too_old", error);
            }
            Run($"PRAGMA user_version = {Steps.Count}");
        });
    }

    void CopyTo(string file)
    {
        var fresh = file + ".new";
        try
        {
            PrivateFiles.Create(fresh).Dispose();
            Run("VACUUM INTO $file", ("$file", fresh));
            // At the start the file itself was looked through a moment ago.
            if (m_isChecked)
                using (var line = Connect(fresh))
                    if (!LookThrough(line).HasRecords)
                        return;
            File.Move(fresh, file, overwrite: true);
        }
        finally
        {
            // On a full disk half a copy would leave no room for the saves.
            File.Delete(fresh);
        }
    }

    /// <summary>
    /// What can take the place of the saves: the last good copy, or else the last sound world that an update has kept. None
    /// when nothing holds a city. Throws when all that holds one is damaged, or something is too new.
    /// </summary>
    string? FindCopy()
    {
        SqliteException? damage = null;
        foreach (var file in Directory.GetFiles(folder, Before + "*.db")
            .OrderByDescending(static file => Path.GetFileNameWithoutExtension(file).AsSpan(Before.Length).ToInt() ?? 0)
            .Prepend(m_copy).Where(File.Exists))
            try
            {
                if (new FileInfo(file).Length == 0)
                    throw new SqliteException($"{file} is empty.", Damaged);
                using var line = Connect(file);
                if (LookThrough(line).HasRecords)
                    return file;
            }
            catch (SqliteException error) when (IsDamage(error))
            {
                damage ??= error;
            }
        return damage is null ? null : throw damage;
    }

    /// <summary>Nothing is moved before a sound copy lies ready, and nothing that was kept is written over.</summary>
    void GoOnFromCopy(string reason)
    {
        log(reason);
        var ready = m_copy + ".ready";
        try
        {
            var copy = FindCopy();
            if (copy is not null)
                File.Copy(copy, ready, overwrite: true);
            HasUntoldDamage = true;
            var aside = $"{m_file}.damaged-{DateTime.UtcNow:yyyyMMdd-HHmmss}";
            foreach (var part in (string[])["", "-wal"])
                if (new FileInfo(m_file + part) is { Exists: true, Length: > 0 })
                {
                    File.Move(m_file + part, aside + part);
                    log($"The saves were kept as {aside + part}.");
                }
            if (copy is not null)
            {
                File.Move(ready, m_file, overwrite: true);
                log($"Going on with {copy}.");
            }
        }
        catch (SqliteException damage) when (IsDamage(damage))
        {
            log($"The copy is damaged too: {damage.Message} Both lie in {Path.GetFullPath(folder)}.");
            throw new StoreException("server_saves_ruined", damage);
        }
        finally
        {
            File.Delete(ready);
        }
        OpenFile();
    }

    /// <summary>Takes over the players of earlier versions, who had a file each and a spare of it.</summary>
    void TakeOverFiles()
    {
        var players = new List<Change>();
        foreach (var (name, files) in OldFiles())
        {
            if (files.Select(File.ReadAllText).FirstOrDefault(IsPlayer) is { } text)
            {
                players.Add(new("player", name, text));
                continue;
            }
            log($"{name}.json is damaged and was left as it is.");
            HasUntoldDamage = true;
        }
        Put(players, 0);
    }

    /// <summary>Whoever wants a new city later moves the world away, and doesn't think of the file that it began with.</summary>
    void RetireFiles()
    {
        foreach (var (_, files) in OldFiles().ToList())
            if (files.Exists(static file => IsPlayer(File.ReadAllText(file))))
                files.ForEach(static file => File.Move(file, file.Replace(".json", ".taken", StringComparison.Ordinal), overwrite: true));
    }

    IEnumerable<(string Name, List<string> Files)> OldFiles() => Directory.GetFiles(folder, "*.json*")
        .Where(static file => Path.GetExtension(file) is ".json" or ".spare")
        .GroupBy(static file => Path.GetFileName(file).Split('.')[0])
        .Select(static files => (files.Key, files.Order(StringComparer.Ordinal).ToList()));

    static bool IsPlayer(string text) => JsonTree.Parse(text)?.IsSubJsonTree("state") == true;

    static bool IsDamage(SqliteException error) => error.SqliteErrorCode is Damaged or NoDatabase
        || error.SqliteExtendedErrorCode is CannotRead or EndIsMissing or DiskIsFaulty;
}
