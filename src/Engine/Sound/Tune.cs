namespace Crownmere.Engine;

/// <summary>
/// The music of the land, in an old church mode: flute and fiddle take turns over a lute. It goes round without a seam.
/// </summary>
static class Tune
{
    /// <summary>Six beats to a bar.</summary>
    const float Beat = .29f;

    const int BarBeats = 6, PartBars = 8;

    // Pitch and beats; one line is two bars.
    const string First = """
        D5:3 E5:1 F5:2  E5:2 D5:1 A4:3
        C5:3 D5:1 E5:2  D5:2 C5:1 A4:3
        F5:3 G5:1 A5:2  G5:2 F5:1 E5:2 C5:1
        D5:2 E5:1 F5:1 E5:1 C5:1  D5:6
        """;

    const string Second = """
        A5:3 G5:1 F5:2  G5:3 F5:1 E5:2
        F5:2 E5:1 D5:2 E5:1  E5:4 A4:2
        D5:1 E5:1 F5:1 G5:2 A5:1  B5:3 A5:1 G5:2
        A5:2 G5:1 E5:2 C5:1  D5:6
        """;

    const string Third = """
        A4:6  C5:4 D5:2
        F5:6  E5:4 D5:2
        A4:4 C5:2  D5:4 E5:2
        C5:4 B4:2  A4:6
        """;

    /// <summary>Root, fifth, octave and third of each chord.</summary>
    static readonly Dictionary<string, string[]> s_chords = new()
    {
        ["Dm"] = ["D3", "A3", "D4", "F4"], ["Am"] = ["A2", "E3", "A3", "C4"], ["C"] = ["C3", "G3", "C4", "E4"],
        ["F"] = ["F2", "C3", "F3", "A3"], ["G"] = ["G2", "D3", "G3", "B3"],
    };

    static readonly (string Melody, string Lead, string Chords, bool Drum)[] s_parts =
    [
        (First, "flute", "Dm Dm C Am F C Am Dm", false),
        (First, "flute", "Dm Am C Am F C Am Dm", true),
        (Second, "fiddle", "F C Dm Am Dm G Am Dm", true),
        (Third, "flute", "Dm F F C F Dm G Am", false),
        (First, "fiddle", "Dm Am C Am F C Am Dm", true),
    ];

    public static Recording Play()
    {
        var mix = new Mix(s_parts.Length * PartBars * BarBeats * Beat, 2, true);
        var strings = new Dictionary<string, float[]>();
        for (var part = 0; part < s_parts.Length; part++)
        {
            var start = part * PartBars * BarBeats;
            Lead(mix, s_parts[part].Melody, s_parts[part].Lead, start);
            var chords = s_parts[part].Chords.Split(' ');
            for (var bar = 0; bar < chords.Length; bar++)
                Accompany(mix, s_chords[chords[bar]], strings, start + bar * BarBeats, s_parts[part].Drum);
        }
        return mix.Finish(.5f);
    }

    static void Lead(Mix mix, string melody, string lead, int beat)
    {
        foreach (var word in melody.Split((char[]?)null, StringSplitOptions.RemoveEmptyEntries))
        {
            var (pitch, beats) = (Instrument.Pitch(word[..2]), word[3] - '0');
            mix.Add(Instrument.Find(lead).Play(pitch, beats * Beat * .92f), beat * Beat, .17f, lead == "flute" ? -.25f : .25f);
            beat += beats;
        }
    }

    static void Accompany(Mix mix, string[] chord, Dictionary<string, float[]> strings, int beat, bool drum)
    {
        int[] order = [0, 1, 2, 3, 2, 1];
        for (var i = 0; i < order.Length; i++)
        {
            var note = chord[order[i]];
            if (!strings.TryGetValue(note, out var samples))
                strings[note] = samples = Instrument.Find("lute").Play(Instrument.Pitch(note), 1.6f);
            // A hand never plucks on the very beat.
            mix.Add(samples, (beat + i) * Beat + .006f * (i * 7 % 3), i == 0 ? .55f : .4f, .35f);
        }
        mix.Add(Instrument.Find("fiddle").Play(Instrument.Pitch(chord[1]), BarBeats * Beat), beat * Beat, .05f, -.5f);
        if (!drum) return;
        mix.Add(Instrument.Find("drum").Play(90, 0), beat * Beat, .16f);
        mix.Add(Instrument.Find("drum").Play(130, 0), (beat + 3) * Beat, .08f);
    }
}
