/*
 * Turns values into bytes and back for NetFrame, which calls the reads in the same order as the
 * writes. Reader and writer share one stream and so one position: after writing, Seek must go back
 * before anything can be read. Texts are UTF-8 behind their length in bytes, not in characters.
 */
using System.Buffers.Binary;
using System.Text;

namespace Crownmere;

/// <summary>Reads and writes big-endian numbers, bytes and texts in one buffer in memory.</summary>
public sealed class NetStream
{
    readonly MemoryStream stream;
    readonly BinaryReader reader;
    readonly BinaryWriter writer;

    /// <param name="buffer">The bytes to read; without them the stream starts empty, for writing.</param>
    public NetStream(byte[]? buffer = null)
    {
        // A stream over given bytes can't grow, so writing past their end throws.
        stream = buffer == null ? new() : new(buffer);
        reader = new(stream);
        writer = new(stream);
    }

    public void Close()
    {
        writer.Close();
        reader.Close();
    }

    public void Seek(int offset) => stream.Position = offset;

    public int GetLength() => (int)stream.Length;

    /// <summary>
    /// Copies the whole content, wherever the position is.
    /// </summary>
    public byte[] GetBuffer() => stream.ToArray();

    public byte ReadByte() => reader.ReadByte();

    /// <summary>
    /// BinaryReader takes the low byte first on every machine, hence the swap: bytes 01 02 arrive
    /// as 0x0201 and become 258.
    /// </summary>
    public short ReadInt16() => BinaryPrimitives.ReverseEndianness(reader.ReadInt16());

    public int ReadInt32() => BinaryPrimitives.ReverseEndianness(reader.ReadInt32());

    public long ReadInt64() => BinaryPrimitives.ReverseEndianness(reader.ReadInt64());

    /// <summary>Reads <paramref name="count"/> bytes, or those that are left.</summary>
    public byte[] ReadBytes(int count)
    {
        // A damaged length must not reserve gigabytes.
        var left = Math.Max(0, stream.Length - stream.Position);
        // With 6 bytes left, a count of 1000 gives 6. A negative count still throws, so NetFrame
        // checks its length first.
        return reader.ReadBytes((int)Math.Min(count, left));
    }

    public string ReadString8() => Encoding.UTF8.GetString(ReadBytes(ReadByte()));

    public string ReadString32() => Encoding.UTF8.GetString(ReadBytes(ReadInt32()));

    public void WriteByte(byte value) => writer.Write(value);

    public void WriteInt16(short value) => writer.Write(BinaryPrimitives.ReverseEndianness(value));

    public void WriteInt32(int value) => writer.Write(BinaryPrimitives.ReverseEndianness(value));

    /// <summary>
    /// Leaves the position right behind the number, so what is written next overwrites what follows
    /// there.
    /// </summary>
    public void WriteInt32(int value, int offset)
    {
        Seek(offset);
        WriteInt32(value);
    }

    public void WriteInt64(long value) => writer.Write(BinaryPrimitives.ReverseEndianness(value));

    public void WriteBytes(byte[] bytes) => writer.Write(bytes);

    public void WriteString8(string value)
    {
        var bytes = Encoding.UTF8.GetBytes(value);
        // The length must fit in one byte; a longer text throws before anything is written.
        ArgumentOutOfRangeException.ThrowIfGreaterThan(bytes.Length, byte.MaxValue, nameof(value));
        WriteByte((byte)bytes.Length);
        WriteBytes(bytes);
    }

    public void WriteString32(string value) => WriteString32(Encoding.UTF8.GetBytes(value));

    public void WriteString32(byte[] bytes)
    {
        WriteInt32(bytes.Length);
        WriteBytes(bytes);
    }
}
