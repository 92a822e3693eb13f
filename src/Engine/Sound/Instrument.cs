namespace Crownmere.Engine;

/// <summary>Turns a note into samples. The same note always sounds the same.</summary>
abstract class Instrument
{
    static readonly Dictionary<string, Instrument> s_all = new()
    {
        ["lute"] = new Plucked(.996f),
        ["harp"] = new Plucked(.9985f),
        ["twang"] = new Plucked(.95f),
        ["flute"] = new Sustained([1, .28f, .13f, .04f, .02f], .05f, .09f, .004f, .05f),
        ["fiddle"] = new Sustained([1, .62f, .5f, .36f, .2f, .22f, .12f, .1f, .06f, .05f], .09f, .12f, .005f, .01f),
        ["horn"] = new Sustained([1, .85f, .7f, .45f, .3f, .16f, .1f, .05f], .06f, .14f, .002f, .01f),
        ["bass"] = new Sustained([1, .9f, .75f, .65f, .5f, .42f, .35f, .28f, .2f, .16f, .12f, .1f], .025f, .09f, .002f, .05f),
        ["wood"] = new Struck([(1, 1, .05f), (2.7f, .5f, .03f), (5.1f, .2f, .012f)], .25f, .004f),
        ["drum"] = new Struck([(1, 1, .3f), (1.6f, .35f, .14f), (2.3f, .15f, .08f)], .3f, .02f, .5f),
        ["thud"] = new Struck([(1, 1, .22f), (1.4f, .6f, .12f)], .9f, .05f, .9f),
        ["bell"] = new Struck([(1, 1, 1), (2, .5f, .8f), (2.76f, .35f, .5f), (5.4f, .2f, .2f), (8.9f, .08f, .08f)], 0, .001f),
        ["chime"] = new Struck([(1, 1, .3f), (2, .5f, .2f), (2.76f, .3f, .12f), (5.4f, .15f, .05f)], 0, .001f),
        ["coin"] = new Struck([(1, 1, .16f), (1.48f, .8f, .14f), (2.63f, .5f, .09f), (3.9f, .35f, .05f)], .3f, .002f),
        ["anvil"] = new Struck([(1, .5f, .45f), (1.53f, .8f, .4f), (2.9f, .7f, .25f), (4.6f, .5f, .14f), (6.8f, .3f, .07f)], .6f, .006f),
        ["air"] = new Rushing(1, 2.5f),
        ["fall"] = new Rushing(3, .4f),
    };

    public static Instrument Find(string name) => s_all[name];

    /// <summary>Plays one note; it may ring on longer than asked.</summary>
    public abstract float[] Play(float frequency, float seconds);

    /// <summary>The frequency of a note written as "F#4"; A4 has 440.</summary>
    public static float Pitch(string note) => Pitch(Step(note), note[^1] - '0');

    /// <param name="step">Semitones above the octave's C.</param>
    public static float Pitch(int step, int octave) => 440 * MathF.Pow(2, (step - 9) / 12f + octave - 4);

    /// <summary>The semitones from C up to a note or chord whose name begins with a letter and perhaps "#".</summary>
    public static int Step(string name) => "C D EF G A B".IndexOf(name[0]) + (name.Length > 1 && name[1] == '#' ? 1 : 0);

    protected static int Length(float seconds) => (int)(seconds * Recording.Rate);

    /// <summary>A string that is plucked once: noise that runs round and loses its edges.</summary>
    sealed class Plucked(float ring) : Instrument
    {
        public override float[] Play(float frequency, float seconds)
        {
            var noise = new Random((int)frequency);
            var samples = new float[Length(Math.Max(seconds, 1.4f))];
            // Each round takes the weighted middle of three older samples, which tunes the string between whole samples.
            var period = Recording.Rate / frequency - .5f;
            var (back, part) = ((int)period, period - (int)period);
            var hold = MathF.Pow(ring, 220 / frequency);
            var soft = 0f;
            var first = back + 2;
            for (var i = 0; i < first; i++) samples[i] = soft += (noise.NextSingle() * 2 - 1 - soft) * .45f;
            // Noise that leans to one side would go round as a rumble, and last longest of all. The two oldest samples go round in part.
            var lean = (samples[0] * part / 2 + samples[1] * (1 + part) / 2 + samples.Take(first).Skip(2).Sum()) / (period + .5f);
            for (var i = 0; i < first; i++) samples[i] -= lean;
            for (var i = first; i < samples.Length; i++)
                samples[i] = hold * ((1 - part) * samples[i - back] + samples[i - back - 1] + part * samples[i - back - 2]) / 2;
            for (int i = 0, fade = Length(.2f); i < fade; i++) samples[^(i + 1)] *= (float)i / fade;
            return samples;
        }
    }

    /// <summary>A tone that is blown or bowed as long as the note lasts.</summary>
    sealed class Sustained(float[] harmonics, float attack, float release, float vibrato, float breath) : Instrument
    {
        readonly float[] m_wave = Wave(harmonics);

        public override float[] Play(float frequency, float seconds)
        {
            var noise = new Random((int)frequency);
            var samples = new float[Length(seconds + release)];
            var (phase, air) = (0f, 0f);
            for (var i = 0; i < samples.Length; i++)
            {
                var time = (float)i / Recording.Rate;
                var level = Math.Min(time / attack, 1) * Math.Clamp((seconds + release - time) / release, 0, 1);
                phase += frequency * m_wave.Length / Recording.Rate
                    * (1 + vibrato * Math.Clamp(time * 3 - .6f, 0, 1) * MathF.Sin(time * 34));
                if (phase >= m_wave.Length) phase -= m_wave.Length;
                air += (noise.NextSingle() * 2 - 1 - air) * .3f;
                samples[i] = level * level * (m_wave[(int)phase] + air * breath);
            }
            return samples;
        }

        static float[] Wave(float[] harmonics)
        {
            var wave = new float[4096];
            for (var i = 0; i < wave.Length; i++)
                for (var h = 0; h < harmonics.Length; h++)
                    wave[i] += harmonics[h] / harmonics.Sum() * MathF.Sin((h + 1) * i * MathF.Tau / wave.Length);
            return wave;
        }
    }

    /// <summary>Something that is hit: each of its tones fades in its own time, after a crack of noise.</summary>
    sealed class Struck((float Ratio, float Level, float Fade)[] tones, float crack, float crackFade, float drop = 0) : Instrument
    {
        public override float[] Play(float frequency, float seconds)
        {
            var noise = new Random((int)frequency);
            var samples = new float[Length(tones.Max(tone => tone.Fade) * 5)];
            var crackLevel = crack;
            foreach (var (ratio, level, fade) in tones)
            {
                if (frequency * ratio > Recording.Rate * .45f) continue;
                var phase = 0f;
                var loud = level * 2 / tones.Length;
                var bend = drop;
                for (int i = 0, end = Math.Min(samples.Length, Length(fade * 6)); i < end; i++)
                {
                    phase += frequency * ratio * (1 + bend) * MathF.Tau / Recording.Rate;
                    samples[i] += loud * MathF.Sin(phase);
                    loud *= Fading(fade);
                    bend *= Fading(.033f);
                }
            }
            for (int i = 0, end = Math.Min(samples.Length, Length(crackFade * 6)); i < end; i++, crackLevel *= Fading(crackFade))
                samples[i] += crackLevel * (noise.NextSingle() * 2 - 1);
            return samples;

            // What is left after one sample, when a third is left after the given time.
            static float Fading(float seconds) => 1 - 1 / (seconds * Recording.Rate);
        }
    }

    /// <summary>Wind, cloth, flames: noise around a pitch that moves while it swells and fades.</summary>
    sealed class Rushing(float from, float to) : Instrument
    {
        public override float[] Play(float frequency, float seconds)
        {
            var noise = new Random((int)frequency);
            var samples = new float[Length(seconds)];
            var (low, band) = (0f, 0f);
            for (var i = 0; i < samples.Length; i++)
            {
                var part = (float)i / samples.Length;
                var tune = 2 * MathF.Sin(MathF.PI * Math.Min(frequency * (from + (to - from) * part), 5000) / Recording.Rate);
                low += tune * band;
                band += tune * (noise.NextSingle() * 2 - 1 - low - band * .6f);
                samples[i] = band * MathF.Sin(MathF.PI * MathF.Sqrt(part)) * .8f;
            }
            return samples;
        }
    }
}
