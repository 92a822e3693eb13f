using System.Globalization;

namespace Crownmere;

/// <summary>A record that is being worked out. A formula can ask for any column of it and of the records around it.</summary>
sealed class RowScope
{
    static readonly object s_unknown = new();
    static readonly object s_running = new();

    readonly TableRecord m_record;
    readonly RowScope? m_outer;
    readonly string m_key;
    readonly double? m_number;
    readonly object?[] m_values;

    public RowScope(TableRecord record, RowScope? outer, string key, double? number)
    {
        m_record = record;
        m_outer = outer;
        m_key = key;
        m_values = new object?[record.Count];
        Array.Fill(m_values, s_unknown);
        m_number = Number = number;
        Id = outer is not { m_key.Length: > 0 } ? key : IsNumber(key) && !IsNumber(outer.m_key) ? outer.m_key : outer.Id;
    }

    /// <summary>What the record is called, such as "B7": its row's key, or the key around the numbers 1 to 30.</summary>
    public string Id { get; }

    /// <summary>The number in the nearest numbered key, such as a building's level; null when no key around has one.</summary>
    public double? Number { get; private set; }

    public JsonTree ToTree()
    {
        var memory = JsonMemory.OfThread;
        var start = memory.Used;
        for (var place = 0; place < m_values.Length; place++)
        {
            var member = m_record[place];
            if (member.IsHidden)
                continue;
            var key = member.Name?.Fill(this) ?? member.Key;
            memory.Add(key, KeySet.Hash(key), Value(place));
        }
        return memory.TakeTree(start);
    }

    /// <summary>A column by its name, or by its path when it lies in a record; null when there is none.</summary>
    public object? Find(string name)
    {
        var dot = name.IndexOf('.');
        if (dot > 0)
            return Find(name[..dot]) is JsonTree tree ? tree.GetObject(name[(dot + 1)..], true) : null;

        for (var scope = this; scope != null; scope = scope.m_outer)
            if (scope.m_record.Find(name) is { } member)
                return scope.Value(member.Place);
        return null;
    }

    object? Value(int place)
    {
        if (m_values[place] == s_running)
            throw new FormatException("it can't be reckoned from itself");
        if (m_values[place] != s_unknown)
            return m_values[place];

        var member = m_record[place];
        var number = Number;
        m_values[place] = s_running;
        try
        {
            // A row within this one may ask, whose number is another.
            Number = member.Number ?? m_number;
            return m_values[place] = member.Value is TableRecord record
                ? new RowScope(record, this, member.Key, Number).ToTree()
                : Value(member.Value);
        }
        catch (FormatException e)
        {
            throw new TableException($"{Place(member.Key)}: {e.Message}", e);
        }
        finally
        {
            Number = number;
        }
    }

    object? Value(object? value) => value switch
    {
        Formula formula => formula.Value(this),
        Template template => template.Fill(this),
        TableSource source => new RowScope(TableRecord.Merge([source], []), this, "", Number).ToTree(),
        List<object?> list => TypedList(list),
        _ => value,
    };

    /// <summary>Lists have the types that the data tree gives them when it reads JSON itself.</summary>
    object TypedList(List<object?> list)
    {
        JsonArray values = [];
        foreach (var element in list)
            if (element is string text && KeyRange.Parse(text) is { } keys)
                for (var number = keys.First; number <= keys.Last; number += keys.Step)
                    values.Add(keys.Key(number));
            else
                values.Add(Value(element));

        if (values is [string, ..])
            return values.ConvertAll(value => Convert.ToString(value, CultureInfo.InvariantCulture)!);
        if (values.Count == 0 || !values.TrueForAll(value => value is long or double))
            return values;
        return values.TrueForAll(value => value is long and >= int.MinValue and <= int.MaxValue)
            ? values.ConvertAll(value => (int)(long)value!)
            : values.ConvertAll(value => Convert.ToSingle(value, CultureInfo.InvariantCulture));
    }

    string Place(string column)
    {
        List<string> path = [column];
        for (var scope = this; scope is { m_key.Length: > 0 }; scope = scope.m_outer)
            path.Insert(0, scope.m_key);
        return TableException.Place(path);
    }

    static bool IsNumber(string key) => key.ToInt() is not null;
}
