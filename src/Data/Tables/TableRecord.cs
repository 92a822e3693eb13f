namespace Crownmere;

/// <summary>A record whose ranges are spread out and whose models are merged in; its formulas are not worked out yet.</summary>
sealed class TableRecord
{
    MemberMap m_members;

    public int Count => m_members.Count;

    public Member this[int place] => (Member)m_members.ValueAt(place)!;

    /// <summary>Merges records; later ones win, member by member.</summary>
    public static TableRecord Merge(List<TableSource> layers, List<string> path)
    {
        var record = new TableRecord { m_members = MemberMap.WithRoom(layers.Sum(static layer => layer.Members.Sum(RowsOf))) };
        var shared = new List<TableSource>();
        foreach (var layer in layers)
            foreach (var (key, range, value) in layer.Members)
                if (key == TableSource.Shared && value is TableSource common)
                    shared.Add(common);
                else if (range is not { } keys)
                    record.Add(layer, key, key.ToInt(), value);
                else
                    for (var number = keys.First; number <= keys.Last; number += keys.Step)
                        record.Add(layer, keys.Key(number), number, value);

        record.MergeMembers(shared, path);
        return record;
    }

    public Member? Find(string key) => (Member?)m_members.Get(key, KeySet.Hash(key));

    static int RowsOf(TableSource.Member member) => member.Range is { } keys ? (keys.Last - keys.First) / keys.Step + 1 : 1;

    void Add(TableSource file, string key, int? number, object? value)
    {
        if (Find(key) is not { } member)
            m_members.Append(key, KeySet.Hash(key), member = new(key, number, Count));
        if (value is TableSource source)
        {
            member.Layers.Add(source);
            if (source.LikeWhom is { } whom)
                (member.Likes ??= [])[file] = whom;
        }
        // A range may come after a row of its own.
        member.Number ??= number;
        member.Value = value;
    }

    void MergeMembers(List<TableSource> shared, List<string> path)
    {
        // Neighbouring levels are mostly made of the same layers, so they can share one merged record.
        List<TableSource> layers = [];
        TableRecord? merged = null;
        for (var place = 0; place < Count; place++)
        {
            var member = this[place];
            if (member.Value is not TableSource || member.IsHidden)
                continue;

            path.Add(member.Key);
            List<TableSource> own = [.. shared, .. Models(member), .. member.Layers];
            if (merged == null || !own.SequenceEqual(layers))
                merged = Merge(layers = own, path);
            member.Value = merged;
            path.RemoveAt(path.Count - 1);
        }
    }

    /// <summary>The layers of the records that a record is like, the most distant one first.</summary>
    List<TableSource> Models(Member member, int depth = 0)
    {
        var layers = new List<TableSource>();
        foreach (var (_, whom) in member.Likes ?? [])
        {
            if (Find(whom) is not { } model || depth > Count)
                throw new FormatException($"it can't be like \"{whom}\"");
            layers.AddRange(Models(model, depth + 1));
            layers.AddRange(model.Layers);
        }
        return layers;
    }

    public sealed class Member(string key, int? number, int place)
    {
        List<TableSource>? m_layers;

        /// <summary>The records that were written for it.</summary>
        public List<TableSource> Layers => m_layers ??= [];

        /// <summary>Whom it is like: the last that each file names, so that features don't take each other's away.</summary>
        public Dictionary<TableSource, string>? Likes;

        /// <summary>A value, a <see cref="Formula"/>, a <see cref="Template"/>, a list of these or a <see cref="TableRecord"/>.</summary>
        public object? Value;

        public string Key { get; } = key;

        /// <summary>The key's places to fill in, if it has any.</summary>
        public Template? Name { get; } = Template.Parse(key);

        public int? Number { get; set; } = number;

        public int Place { get; } = place;

        /// <summary>Hidden members help others: a number to reckon with, or a record to be like.</summary>
        public bool IsHidden { get; } = key.StartsWith('_');
    }
}
