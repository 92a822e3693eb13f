using System.Globalization;

namespace Crownmere.Engine;

/// <summary>A piece of music: its speed in beats a minute, and its parts. It goes round without a seam.</summary>
/// <param name="Names">How the names below "sound/" begin under which it is known.</param>
sealed partial record Tune(string Names, float Tempo, Tune.Part[] Parts)
{
    /// <summary>A little below a tap, so that one is heard above it.</summary>
    const float Strength = .085f;

    /// <summary>How far the melody stands above the band.</summary>
    const float Lead = 1.25f;

    /// <summary>How much the first beat of a bar weighs beside the others.</summary>
    const float Stress = 1.3f;

    /// <summary>How long the last note of a part may ring into the next one.</summary>
    const float Ringing = 3;

    /// <summary>Where the players sit who aren't in the middle: -1 is left, 1 is right.</summary>
    static readonly Dictionary<string, float> s_seats = new()
    {
        ["flute"] = -.25f, ["horn"] = -.4f, ["fiddle"] = .25f, ["harp"] = .3f, ["wood"] = .5f,
    };

    /// <summary>The piece of this name below "sound/".</summary>
    public static Tune? Find(string name) => Array.Find(All, tune => Synth.Match(tune.Names, name) is not null);

    public Recording Play()
    {
        var beat = 60 / Tempo;
        var mix = new Mix(Parts.Sum(static part => part.Beats) * beat, 2, true);
        var (notes, start) = (new Dictionary<(string, float, float), float[]>(), 0f);
        foreach (var part in Parts)
        {
            var seconds = part.Beats * beat + Ringing;
            var (band, melody) = (new Mix(seconds, 1), new Mix(seconds, 1));
            foreach (var (player, pitch, at, beats, volume) in part.Accompany())
            {
                var note = Note(player, pitch, beats * beat);
                band.Add(note, at * beat, volume);
                mix.Add(note, start + at * beat, volume, Seat(player));
            }
            foreach (var (pitch, at, beats) in part.Sing())
                melody.Add(Note(part.Singer, pitch, beats * beat * .92f), at * beat, 1);
            if (part.Singer != "")
                mix.Add(melody.Left, start, Lead * Loudness.Of(band.Left, seconds) / Loudness.Of(melody.Left, seconds), Seat(part.Singer));
            start += part.Beats * beat;
        }
        return mix.Finish(.5f, Strength);

        float[] Note(string player, float pitch, float seconds) => notes.TryGetValue((player, pitch, seconds), out var note) ? note
            : notes[(player, pitch, seconds)] = Instrument.Find(player).Play(pitch, seconds);
    }

    static float Seat(string player) => s_seats.GetValueOrDefault(player);

    /// <summary>Some bars of a piece.</summary>
    /// <param name="Melody">Pitches with their beats; "-" is a rest. Empty where the band plays alone.</param>
    /// <param name="Singer">The instrument that leads.</param>
    /// <param name="Chords">One for each bar.</param>
    /// <param name="Band">
    /// Instruments with their volume and the bar that they play over and over, a sign for each beat: 0 to 3 are the chord's root,
    /// fifth, octave and third, a dot lets the note ring, a dash is silence.
    /// </param>
    public sealed record Part(string Melody, string Singer, string Chords, string Band)
    {
        public int Beats => Chords.Split(' ').Length * BarBeats;

        int BarBeats => Band.Split(", ")[0].Split(' ')[2].Length;

        /// <exception cref="InvalidDataException">The melody ends before the part or after it.</exception>
        public IEnumerable<(float Pitch, int At, int Beats)> Sing()
        {
            var at = 0;
            foreach (var word in Melody.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            {
                var (note, beats) = (word[..^2], word[^1] - '0');
                if (note != "-") yield return (Instrument.Pitch(note), at, beats);
                at += beats;
            }
            if (Melody != "" && at != Beats) throw new InvalidDataException($"{at} beats of melody over {Beats} of the band: {Melody}");
        }

        public IEnumerable<(string Player, float Pitch, float At, int Beats, float Volume)> Accompany()
        {
            var chords = Chords.Split(' ');
            foreach (var player in Band.Split(", "))
            {
                var words = player.Split(' ');
                var (volume, bar) = (float.Parse(words[1], CultureInfo.InvariantCulture), words[2]);
                for (var i = 0; i < chords.Length * bar.Length; i++)
                {
                    var place = i % bar.Length;
                    if (!char.IsAsciiDigit(bar[place])) continue;
                    var beats = 1 + bar.AsSpan(place + 1).IndexOfAnyExcept('.') is > 0 and var held ? held : bar.Length - place;
                    // A hand never plucks on the very beat.
                    yield return (words[0], Pitch(chords[i / bar.Length], bar[place] - '0'), i + .02f * (place * 7 % 3), beats,
                        place == 0 ? volume * Stress : volume);
                }
            }
        }

        /// <summary>Chords stand between F2 and E3.</summary>
        static float Pitch(string chord, int tone)
        {
            var root = Instrument.Step(chord);
            return Instrument.Pitch(root + tone switch { 0 => 0, 1 => 7, 2 => 12, _ => chord[^1] == 'm' ? 15 : 16 }, root < 5 ? 3 : 2);
        }
    }
}
