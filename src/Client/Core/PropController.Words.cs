namespace Crownmere;

/// <remarks>
/// What the server tells of the player comes by two ways, so an older word may arrive later. It leaves alone what a newer one has told.
/// </remarks>
public sealed partial class PropController
{
    /// <summary>The number of the newest word about each path.</summary>
    readonly Dictionary<string, int> m_told = [];

    int m_newest;

    /// <summary>The number of the word that the game is taking in; 0 while it acts by itself.</summary>
    static int Word { get; set; }

    /// <summary>
    /// The game takes in a word of a server that numbers them. Such a server tells what there is now of all that has changed, so nobody
    /// has to reckon that himself.
    /// </summary>
    internal static bool IsTold => Word != 0;

    /// <summary>Something newer is known already than what the game is taking in.</summary>
    public bool isLate => Word != 0 && Word < m_newest;

    /// <summary>All that is written meanwhile is as new as a word of the server.</summary>
    /// <param name="word">Its number, see <see cref="NetFrame.Serial"/>.</param>
    /// <param name="take">Takes it in.</param>
    public static void TakeIn(int word, Action take)
    {
        (var before, Word) = (Word, word == NetFrame.NoSerial ? 0 : word);
        try
        {
            take();
        }
        finally
        {
            Word = before;
        }
    }

    /// <summary>Whether a path takes a value. Newer parts of a tree stay as they are.</summary>
    bool Takes(string path, ref object? value)
    {
        // Only the player's data are told. Nobody knows what was changed in a tree that lies there already, and an older word may replace
        // it: so news names the paths of what it changes.
        if (Word == 0 || gameObject != GlobalManager.main_actor || value is JsonTree && value == GetObject(path))
            return true;
        if (isLate)
        {
            var newer = m_told.Where(static told => told.Value > Word).Select(static told => told.Key).ToList();
            if (newer.Exists(known => IsWithin(path, known)))
                return false;
            // Where only less is left since, all of it may have gone before.
            if (newer.FindAll(known => IsWithin(known, path)) is { Count: > 0 } parts
                && (value is not null || parts.Exists(part => GetObject(part) is not null)))
            {
                if (value is not JsonTree older)
                    return false;
                value = older = older.Clone();
                foreach (var part in parts)
                    if (GetObject(part) is { } known)
                        older.SetObject(part[(path.Length + 1)..], known);
                    else
                        older.Remove(part[(path.Length + 1)..]);
            }
        }
        m_newest = Math.Max(Word, m_newest);
        Remember(path, value, GetObject(path));
        return true;
    }

    /// <summary>A tree may carry along what was known before, so only what it changes is told by it.</summary>
    void Remember(string path, object? news, object? known)
    {
        if (news is not JsonTree tree)
        {
            m_told[path] = Word;
            return;
        }
        var before = known as JsonTree ?? JsonTree.Empty;
        foreach (var key in tree.GetKeys().Union(before.GetKeys()))
            if (!Equals(tree[key], before[key]))
                Remember($"{path}.{key}", tree[key], before[key]);
    }

    static bool IsWithin(string path, string place) =>
        path.StartsWith(place, StringComparison.Ordinal) && (path.Length == place.Length || path[place.Length] == '.');
}
