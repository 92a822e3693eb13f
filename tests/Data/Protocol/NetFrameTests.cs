/*
 * Checks how NetFrame writes and reads a frame, and how NetStream stores numbers and texts. Fixed
 * bytes pin the layout, damaged ones show that reading ends in a refusal and not in an exception.
 */
using ZemPb3;

namespace Crownmere.Tests;

public sealed class NetFrameTests
{
    [Fact]
    public void A_frame_has_the_agreed_bytes()
    {
        // The first four bytes are the total length and count themselves: 0x11 = 17 is 15 bytes of
        // header and 2 of text. The kind is the fifth byte; the number 0x0447 and the length of
        // the text stand right before the text.
        var bytes = NetFrame.Write(ZemMsgNo.REQ_MARCH_QUEUE_LIST, "{}");

        Assert.Equal("0000001101000000010447000000027B7D", Convert.ToHexString(bytes));
    }

    [Theory]
    [InlineData("0000001101000000010447000000027B7D", "{}")]
    [InlineData("0000000F010000000104470000000000", "")]
    [InlineData("0000001103000000010447000000027B7D", "{}")] // an unknown kind is text
    [InlineData("7FFFFFFF01000000010447000000027B7D", "{}")] // a wrong total length doesn't matter
    [InlineData("0000001101000000010447000000017B7D", "{")]
    [InlineData("00000011010000000104477FFFFFFF7B7D", "{}")] // a payload that was cut off
    [InlineData("000000110100000001044780000000", null)]
    [InlineData("00000011010000000104470000", null)]
    [InlineData("", null)]
    public void Frames_are_read_as_far_as_they_make_sense(string hex, string? text)
    {
        // A text length beyond the end gives what is there, a shorter one cuts the text. A
        // negative length, 0x80000000, or a header that ends too early makes the frame unreadable,
        // and the text is null.
        var readable = NetFrame.TryRead(Convert.FromHexString(hex), out var frame);

        Assert.Equal(text != null, readable);
        if (readable)
            Assert.Equal((ZemMsgNo.REQ_MARCH_QUEUE_LIST, false, text), (frame.MsgNo, frame.IsProtobuf, frame.Text));
    }

    [Fact]
    public void Damaged_messages_are_refused_quietly()
    {
        var cell = new MapCellData { K = 1, X = 20, Y = 30, UN = "Ada", Info = new() { Id = "3", Hp = -1 } };
        var sound = NetFrame.Write(1032, new ACK_MAP_GRID_LIST_NEW { MapCellData = { cell, cell, cell } });
        // The fixed seed repeats the same damage in each run.
        var random = new Random(1);
        var refused = 0;

        for (var i = 0; i < 10_000; i++)
        {
            // Cuts the frame at any length from 0 to whole, then overwrites up to three bytes. An
            // exception from reading would fail the test.
            var bytes = sound[..random.Next(sound.Length + 1)];
            for (var hits = random.Next(4); hits > 0 && bytes.Length > 0; hits--)
                bytes[random.Next(bytes.Length)] = (byte)random.Next(256);
            if (!NetFrame.TryRead(bytes, out var frame) || frame.ReadMessage() == null)
                refused++;
        }

        // Some must be refused and some must get through, or the loop would have tested only one
        // of the two paths.
        Assert.InRange(refused, 1, 9_999);
    }

    [Fact]
    public void Numbers_and_texts_of_a_stream_read_back()
    {
        var longest = new string('x', 255);
        var stream = new NetStream();
        stream.WriteInt64(long.MinValue + 1);
        stream.WriteString8(longest);
        stream.WriteString32("é");
        // Overwrites the first four bytes, the upper half of the long. The lower half of
        // long.MinValue + 1 is 1, which is why -2 and 1 are read below.
        stream.WriteInt32(-2, 0);
        Assert.Throws<ArgumentOutOfRangeException>(() => stream.WriteString8(longest + "x"));

        stream = new NetStream(stream.GetBuffer());

        Assert.Equal((-2, 1), (stream.ReadInt32(), stream.ReadInt32()));
        Assert.Equal((longest, "é"), (stream.ReadString8(), stream.ReadString32()));
        // Nothing is left to read, so the text that was too long has not been written in part.
        Assert.Throws<EndOfStreamException>(() => stream.ReadInt16());
    }
}
