namespace Crownmere;

/// <summary>A key that stands for many: "1..30", "S1..5" or, for every fifth one, "S1..30 by 5".</summary>
readonly record struct KeyRange(string Prefix, int First, int Last, int Step)
{
    const int MostKeys = 10_000;

    /// <summary>Null for a key that stands for itself.</summary>
    public static KeyRange? Parse(string key)
    {
        var dots = key.IndexOf("..", StringComparison.Ordinal);
        if (dots <= 0)
            return null;

        var digits = dots;
        while (digits > 0 && char.IsAsciiDigit(key[digits - 1]))
            digits--;
        var end = key.AsSpan(dots + 2);
        var by = end.IndexOf(" by ", StringComparison.Ordinal);
        var step = by < 0 ? "1" : end[(by + 4)..];

        return key.AsSpan(digits, dots - digits).ToInt() is { } first && (by < 0 ? end : end[..by]).ToInt() is { } last
            && step.ToInt() is > 0 and var each && first <= last && last - first < MostKeys
                ? new KeyRange(key[..digits], first, last, each)
                : throw new FormatException($"\"{key}\" is no range of keys");
    }

    public string Key(int number) => Prefix + number;
}
