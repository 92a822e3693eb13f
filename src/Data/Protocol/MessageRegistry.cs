using Google.Protobuf;
using Tessel.Pb3;
using ZemPb3;

namespace Crownmere;

/// <summary>Finds the message class that belongs to a message number.</summary>
public static class MessageRegistry
{
    static readonly Dictionary<int, string> s_names =
        Proto.Descriptor.EnumTypes.Single().Values.ToDictionary(no => no.Number, no => no.Name);

    // A plain parser would keep fields that the schema doesn't know and send them on.
    static readonly Dictionary<string, MessageParser> s_parsers =
        ZemReflection.Descriptor.MessageTypes.ToDictionary(type => type.Name, type => type.Parser.WithDiscardUnknownFields(true));

    /// <summary>The schema's name for a number, which is also the name of its class; empty for an unknown number.</summary>
    public static string NameOf(int msgNo) => s_names.GetValueOrDefault(msgNo, "");

    /// <summary>The parser of a number's class, for bytes and for JSON; null when the number travels as JSON only.</summary>
    public static MessageParser? ParserOf(int msgNo) => s_parsers.GetValueOrDefault(NameOf(msgNo));
}
