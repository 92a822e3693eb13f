namespace Crownmere.Engine;

/// <summary>How loud samples are on small speakers, which hardly play anything below a voice.</summary>
static class Loudness
{
    /// <summary>The ear adds up about this long.</summary>
    public const float Moment = .1f;

    const float LowestVoice = 220;

    /// <summary>The mean strength of the loudest stretch of this length.</summary>
    public static float Of(float[] samples, float seconds = Moment)
    {
        var length = Math.Clamp((int)(seconds * Recording.Rate), 1, samples.Length);
        var (squares, pull) = (new float[samples.Length], MathF.Tau * LowestVoice / Recording.Rate);
        var (low, lower, sum, most) = (0f, 0f, 0.0, 0.0);
        for (var i = 0; i < samples.Length; i++)
        {
            low += (samples[i] - low) * pull;
            var high = samples[i] - low;
            lower += (high - lower) * pull;
            sum += squares[i] = (high - lower) * (high - lower);
            if (i >= length) sum -= squares[i - length];
            most = Math.Max(most, sum);
        }
        return (float)Math.Sqrt(most / length);
    }
}
