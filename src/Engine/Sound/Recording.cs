/*
 * Holds samples of all channels interleaved at one fixed rate, and puts a 44-byte PCM header
 * before them to make a WAV file.
 */
namespace Crownmere.Engine;

/// <summary>Finished sound: 16-bit samples, those of the channels in turn.</summary>
public sealed record Recording(short[] Samples, int Channels)
{
    public const int Rate = 32000;

    const int HeaderSize = 44;

    /// <summary>
    /// Samples counts every channel, so 64000 stereo values last one second; the cast keeps
    /// fractions.
    /// </summary>
    public float Seconds => (float)Samples.Length / Channels / Rate;

    /// <summary>The contents of a WAV file.</summary>
    public byte[] ToWave()
    {
        var size = Samples.Length * sizeof(short);
        var file = new MemoryStream(HeaderSize + size);
        using var writer = new BinaryWriter(file);
        writer.Write("RIFF"u8);
        // RIFF counts only what follows this field, hence less the eight bytes of tag and size.
        writer.Write(HeaderSize - 8 + size);
        writer.Write("WAVEfmt "u8);
        writer.Write(16);
        writer.Write((short)1);
        writer.Write((short)Channels);
        writer.Write(Rate);
        // Bytes per second: 128000 for stereo.
        writer.Write(Rate * Channels * sizeof(short));
        writer.Write((short)(Channels * sizeof(short)));
        writer.Write((short)16);
        writer.Write("data"u8);
        writer.Write(size);
        writer.Write(System.Runtime.InteropServices.MemoryMarshal.AsBytes(Samples.AsSpan()));
        return file.ToArray();
    }
}
