using System.Globalization;
using System.Text.RegularExpressions;

namespace Crownmere.Engine;

/// <summary>Makes every sound of the game from a line of notes, and its music from a score.</summary>
public static partial class Synth
{
    const string Folder = "sound/";

    /// <summary>How loud a line with the number 1 is: a tap.</summary>
    const float Tap = .09f;

    static readonly int[] s_scale = [0, 2, 4, 7, 9];

    /// <summary>One name for every line of notes and every piece of music.</summary>
    public static IEnumerable<string> Names => s_sounds.Select(static line => line.Names).Concat(Tune.All.Select(static tune => tune.Names))
        .Select(static names => Folder + names.Split('|')[0]);

    /// <summary>Whether there are notes for this name.</summary>
    public static bool Knows(string name) =>
        Below(name) is { Length: > 0 } rest && (Tune.Find(rest) is not null || Find(rest, out _) is not null);

    /// <summary>The finished sound, or null for a name without notes: spoken lines, which nothing here can say.</summary>
    public static Recording? Make(string name)
    {
        if (Tune.Find(Below(name)) is { } tune) return tune.Play();
        if (Find(Below(name), out var step) is not var (loudness, text)) return null;
        var shift = MathF.Pow(2, s_scale[step % s_scale.Length] / 12f + step / s_scale.Length);
        var notes = new List<(float[] Samples, float At, float Volume)>();
        foreach (var note in text.Split(", "))
        {
            var words = note.Split(' ');
            float Word(int i) => i < words.Length ? float.Parse(words[i], CultureInfo.InvariantCulture) : .2f;
            notes.Add((Instrument.Find(words[0]).Play(Instrument.Pitch(words[1]) * shift, Word(4)), Word(2), Word(3)));
        }
        var seconds = notes.Max(note => note.At + (float)note.Samples.Length / Recording.Rate);
        var mix = new Mix(seconds + .1f, 1);
        foreach (var (samples, at, volume) in notes) mix.Add(samples, at, volume);
        return mix.Finish(.25f, loudness * Tap);
    }

    /// <summary>Whether a name begins with one of those in a line. "B1" is not the beginning of "B10".</summary>
    internal static string? Match(string names, string name) => names.Split('|').FirstOrDefault(start =>
        name.StartsWith(start, StringComparison.Ordinal)
        && !(char.IsAsciiDigit(start[^1]) && start.Length < name.Length && char.IsAsciiDigit(name[start.Length])));

    static string Below(string name) => name.StartsWith(Folder, StringComparison.Ordinal) ? name[Folder.Length..] : "";

    /// <param name="step">How far up the scale the notes move.</param>
    static (float Loudness, string Notes)? Find(string name, out int step)
    {
        step = 0;
        foreach (var (names, loudness, notes) in s_sounds)
        {
            if (Match(names, name) is not { } start) continue;
            if (Number().Match(name, start.Length) is { Success: true } number)
                step = int.Parse(number.ValueSpan) % (s_scale.Length * 2);
            return (loudness, notes);
        }
        return null;
    }

    [GeneratedRegex(@"(?<=_)\d{1,6}")]
    private static partial Regex Number();
}
