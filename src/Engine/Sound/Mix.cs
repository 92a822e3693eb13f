namespace Crownmere.Engine;

/// <summary>Notes added up, with the echo of a room. In a loop, what rings past the end goes on at the start.</summary>
sealed class Mix(float seconds, int channels, bool loop = false)
{
    const int Inaudible = 60;

    /// <summary>Far enough from the edge where samples crack.</summary>
    const float HighestPeak = .95f;

    static readonly float[] s_echoes = [.0297f, .0371f, .0411f, .0437f];

    readonly float[][] m_sides = [.. Enumerable.Range(0, channels).Select(_ => new float[(int)(seconds * Recording.Rate)])];

    /// <summary>The samples so far; all of them where there is one channel.</summary>
    public float[] Left => m_sides[0];

    /// <param name="pan">-1 is left, 1 is right.</param>
    public void Add(float[] note, float at, float volume, float pan = 0)
    {
        var start = (int)(at * Recording.Rate);
        for (var side = 0; side < channels; side++)
        {
            var samples = m_sides[side];
            var level = channels == 1 ? volume : volume * MathF.Sqrt((1 + (side == 0 ? -pan : pan)) / 2);
            var length = loop ? note.Length : Math.Min(note.Length, samples.Length - start);
            for (int i = 0, place = start % samples.Length; i < length; i++)
            {
                samples[place] += note[i] * level;
                if (++place == samples.Length) place = 0;
            }
        }
    }

    /// <param name="loudness">What small speakers shall make of it: of all of a loop, or of a sound's loudest moment.</param>
    public Recording Finish(float echo, float loudness)
    {
        for (var side = 0; side < channels; side++) Echo(m_sides[side], side * .0013f, echo);
        var level = Math.Min(loudness / m_sides.Max(side => Loudness.Of(side, loop ? seconds : Loudness.Moment)),
            HighestPeak / m_sides.Max(static side => side.Max(MathF.Abs)));
        var samples = new short[m_sides[0].Length * channels];
        for (var i = 0; i < samples.Length; i++)
            samples[i] = (short)(m_sides[i % channels][i / channels] * level * short.MaxValue);
        var end = samples.Length;
        // Nobody hears the last breath of a bell.
        while (!loop && end > channels && Math.Abs((int)samples[end - 1]) < Inaudible) end--;
        return new Recording(samples[..(end / channels * channels)], channels);
    }

    void Echo(float[] dry, float spread, float level)
    {
        const float back = .78f;
        var wet = new float[dry.Length];
        foreach (var delay in s_echoes)
        {
            var ring = new float[(int)((delay + spread) * Recording.Rate)];
            var (place, dull) = (0, 0f);
            // The second round of a loop hears the first one's end.
            for (var round = loop ? 0 : 1; round < 2; round++)
                for (var i = 0; i < dry.Length; i++)
                {
                    dull += (ring[place] - dull) * .55f;
                    if (round == 1) wet[i] += dull / s_echoes.Length;
                    ring[place] = dry[i] + dull * back;
                    if (++place == ring.Length) place = 0;
                }
        }
        for (var i = 0; i < dry.Length; i++) dry[i] += wet[i] * level;
    }
}
