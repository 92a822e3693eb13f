/*
 * Checks that protocol messages keep their content and their exact bytes, and that message
 * numbers, constants and schema fit together. The round trip takes its numbers from the registry,
 * fills an empty message by reflection, and sends it through NetFrame and through JSON. Other
 * tests compare fixed bytes, or list the few exceptions by name, so a change of the schema shows
 * up here.
 */
using System.Reflection;
using Google.Protobuf;
using Google.Protobuf.Reflection;
using Tessel.Pb3;
using ZemPb3;

namespace Crownmere.Tests;

public sealed class MessageTests
{
    public static TheoryData<short> NumbersWithMessage =>
        [.. Enum.GetValues<Proto.Types.No>().Select(no => (short)no).Where(no => MessageRegistry.ParserOf(no) != null)];

    /// <summary>
    /// Each field starts with its number * 8 + wire type, as a varint: 130, 1 is 2 + 128 = 130,
    /// field 16 with a length, then one byte "a". In 8, 233, 7 field 1 holds 105 + 7 * 128 = 1001.
    /// An empty text is left out, but an empty record is written with length 0, and fields go out
    /// by number, not in the order they were set.
    /// </summary>
    public static TheoryData<IMessage, byte[]> KnownBytes => new()
    {
        { new ChatData { Grade = "a" }, [130, 1, 1, 97] },
        { new Proto { No = Proto.Types.No.ReqGateHeartbeat }, [8, 233, 7] },
        { new MapCellInfo { BeingMass = 1 }, [0xF8, 2, 1] },
        { new MapCellData { GCountryCode = "", Info = new() }, [90, 0] },
        { new MultiPersonAck { Name = "n", Uid = "u", MountsId = 4 }, [26, 1, (byte)'u', 32, 4, 66, 1, (byte)'n'] },
    };

    [Theory]
    [MemberData(nameof(NumbersWithMessage))]
    public void Every_message_arrives_as_it_was_sent(short msgNo)
    {
        var parser = MessageRegistry.ParserOf(msgNo)!;
        // Parsing no bytes gives an empty message of a type that is known only at run time.
        var sent = parser.ParseFrom([]);
        Fill(sent);

        Assert.True(NetFrame.TryRead(NetFrame.Write(msgNo, sent), out var frame));

        Assert.Equal(msgNo, frame.MsgNo);
        Assert.Equal(sent, frame.ReadMessage());
        // The JSON form must carry the same values, among them 64-bit numbers and letters beyond
        // ASCII.
        Assert.Equal(sent, parser.ParseJson(sent.ToString()));
    }

    [Theory]
    [MemberData(nameof(KnownBytes))]
    public void Messages_are_encoded_as_other_builds_expect(IMessage message, byte[] bytes) =>
        Assert.Equal(bytes, message.ToByteArray());

    [Fact]
    public void Fields_that_the_schema_does_not_know_are_dropped()
    {
        byte[] known = [10, 1, (byte)'c'];
        // Field 47 with the value 1. It comes before the known field, so the parser has to skip it
        // and read on.
        byte[] unknown = [0xF8, 2, 1];

        var error = MessageRegistry.ParserOf(ZemMsgNo.ACK_ERR)!.ParseFrom([.. unknown, .. known]);

        Assert.Equal(known, error.ToByteArray());
    }

    [Fact]
    public void Only_these_numbers_have_no_message() =>
        Assert.Equal(
            [0, 1010, 1011, 1013, 1015, 1084, 1092, 1165],
            Enum.GetValues<Proto.Types.No>().Select(no => (int)no).Where(no => MessageRegistry.ParserOf(no) == null).Order());

    [Fact]
    public void Constants_and_schema_agree_but_for_four_names()
    {
        // The cast unboxes, so the constants must be declared as short; an int would throw here.
        var differing = typeof(ZemMsgNo).GetFields(BindingFlags.Public | BindingFlags.Static)
            .Select(constant => (constant.Name, Schema: MessageRegistry.NameOf((short)constant.GetValue(null)!)))
            .Where(names => names.Name != names.Schema);

        Assert.Equal(
            [
                ("REQ_GATE_HEARTBEAT_1", ""),
                ("ACK_GATE_HEARTBEAT_2", ""),
                ("ReqMarchSetEmoji", "REQ_MARCH_SET_EMOJI"),
                ("ACK_MAP_BATTLE", "ACK_SYS_NOTICE_MINI_MAP_FIRE"),
            ],
            differing);
    }

    /// <summary>Gives every field of a message, and of the records inside it, a value of its own.</summary>
    static void Fill(IMessage message)
    {
        // Goes down through ValueFor into the records. A record type that contained itself would
        // never come to an end.
        foreach (var field in message.Descriptor.Fields.InFieldNumberOrder())
        {
            if (field.IsRepeated)
            {
                // Repeated fields can't be set, only their list can be added to. Two entries show
                // that more than the last one arrives.
                var list = (System.Collections.IList)field.Accessor.GetValue(message);
                list.Add(ValueFor(field));
                list.Add(ValueFor(field));
            }
            else
            {
                field.Accessor.SetValue(message, ValueFor(field));
            }
        }
    }

    static object ValueFor(FieldDescriptor field)
    {
        if (field.FieldType != FieldType.Message)
        {
            // The values differ by field, so swapped fields are noticed: field 4 gets -4, or the
            // largest long less 4. Other types get a text, which means that a bool or enum field
            // in the schema needs a case of its own, or setting it fails.
            return field.FieldType switch
            {
                FieldType.Int32 => -field.FieldNumber,
                FieldType.Int64 => long.MaxValue - field.FieldNumber,
                _ => $"{field.Name} é",
            };
        }

        var record = field.MessageType.Parser.ParseFrom([]);
        Fill(record);
        return record;
    }
}
