using System.Text;
using Google.Protobuf;

namespace Crownmere;

/// <summary>One message on the socket: its number and a payload that is JSON text or an encoded message.</summary>
public readonly record struct NetFrame(short MsgNo, bool IsProtobuf, byte[] Payload)
{
    const int HeaderLength = 15;
    const byte Json = 1;
    const byte Protobuf = 2;

    /// <summary>Where a sender doesn't number what he says.</summary>
    public const int NoSerial = 1;

    /// <summary>Says which of two messages or answers tells the newer state. All that isn't numbered has the same.</summary>
    public int Serial { get; init; } = NoSerial;

    public string Text => Encoding.UTF8.GetString(Payload);

    /// <summary>Takes a received frame apart. False when it is too damaged to say what it carries.</summary>
    public static bool TryRead(byte[] bytes, out NetFrame frame)
    {
        frame = default;
        if (bytes.Length < HeaderLength)
            return false;

        // The socket says where a frame ends, so its own total length isn't needed.
        var stream = new NetStream(bytes);
        stream.ReadInt32();
        var kind = stream.ReadByte();
        var serial = stream.ReadInt32();
        var msgNo = stream.ReadInt16();
        var length = stream.ReadInt32();
        if (length < 0)
            return false;

        frame = new(msgNo, kind == Protobuf, stream.ReadBytes(length)) { Serial = serial };
        return true;
    }

    public static byte[] Write(short msgNo, string json, int serial = NoSerial) =>
        Write(msgNo, Json, Encoding.UTF8.GetBytes(json), serial);

    public static byte[] Write(short msgNo, IMessage message, int serial = NoSerial) =>
        Write(msgNo, Protobuf, message.ToByteArray(), serial);

    /// <summary>Decodes an encoded payload. Null when the number has no message class or the bytes are damaged.</summary>
    public IMessage? ReadMessage()
    {
        try
        {
            return MessageRegistry.ParserOf(MsgNo)?.ParseFrom(Payload);
        }
        catch (InvalidProtocolBufferException)
        {
            return null;
        }
    }

    static byte[] Write(short msgNo, byte kind, byte[] payload, int serial)
    {
        var stream = new NetStream();
        stream.WriteInt32(HeaderLength + payload.Length);
        stream.WriteByte(kind);
        stream.WriteInt32(serial);
        stream.WriteInt16(msgNo);
        stream.WriteString32(payload);
        return stream.GetBuffer();
    }
}
