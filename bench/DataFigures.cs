/*
 * Times JsonTree side by side with System.Text.Json on a made-up login reply. For parsing and
 * writing, the goal is the rival's time from the same run, so the comparison holds on quick and
 * slow machines; path reads have fixed goals. LoginReply makes the text and BuiltNode the rival's
 * finished tree. The event figures use LoginReply too, so a change of its shape moves their
 * numbers as well.
 */
using System.Text;
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Crownmere.Bench;

/// <summary>The data tree against System.Text.Json, on a login reply of 1 MB, and its path reads.</summary>
public sealed class DataFigures : IFigures
{
    static readonly JsonSerializerOptions s_plain =
        new() { Encoder = System.Text.Encodings.Web.JavaScriptEncoder.UnsafeRelaxedJsonEscaping };

    public IEnumerable<Figure> Measure()
    {
        var text = LoginReply(1 << 20);
        var bytes = Encoding.UTF8.GetBytes(text);
        var tree = JsonTree.Parse(text)!;
        var node = BuiltNode(text);

        // All three go into one call so that they take turns. The results keep the order of the
        // arguments: text, UTF-8, JsonNode.
        var parse = Meter.Milliseconds(() => JsonTree.Parse(text), () => JsonTree.Parse(bytes), () => BuiltNode(text));
        yield return new("login reply of 1 MB to a tree (goal: JsonNode)", parse[0], parse[2], "ms");
        yield return new("the same from UTF-8 (goal: JsonNode)", parse[1], parse[2], "ms");

        var write = Meter.Milliseconds(() => tree.ToString(), () => node.ToJsonString(s_plain));
        yield return new("tree of 1 MB to text (goal: JsonNode)", write[0], write[1], "ms");

        var path = "info.lord.exp";
        yield return new("reading a dotted path", Meter.AllocatedBytes(() => tree.GetInt(path)), 0, "bytes");
        yield return new("reading a dotted path", Meter.Nanoseconds(() => tree.GetInt(path)), 100, "ns");
        yield return new("reading a single key", Meter.Nanoseconds(() => tree.GetInt("time")), 50, "ns");
    }

    /// <summary>A JsonNode makes its objects on first use; this asks for all of them, as the data tree has them at once.</summary>
    static JsonNode BuiltNode(string text)
    {
        var node = JsonNode.Parse(text)!;
        Build(node);
        return node;

        static void Build(JsonNode? node)
        {
            // Walking through an object or array is what makes its children. Plain values and JSON
            // nulls match neither branch and end the descent.
            if (node is JsonObject map)
            {
                foreach (var (_, value) in map)
                    Build(value);
            }
            else if (node is System.Text.Json.Nodes.JsonArray list)
            {
                foreach (var value in list)
                    Build(value);
            }
        }
    }

    /// <summary>Heroes, items, troops and queues in the shape and mixture of a player's first reply.</summary>
    internal static string LoginReply(int length)
    {
        // The length counts characters. In UTF-8 each of the two Å takes two bytes, so the bytes
        // are two more.
        var text =
            new StringBuilder(
                """{"msg":"ok","time":1766700000,"info":{"name":"Åsa of Crownmere","k":12,"lord":{"name":"Åsa","lv":17,"exp":48210,"uid":"10012"},"score":{"D":120000,"G":5000,"W":98000.5,"S":41000},"heroes":{""");
        // Each section fills the text up to a share of the length: heroes to a half, items to nine
        // tenths, mails to the end. For 1 << 20 these marks are 524,288, 943,718 and 1,048,576
        // characters, and the last entry of each section may run past its mark.
        for (var i = 0; text.Length < length / 2; i++)
        {
            text.Append(i == 0 ? "" : ",").Append($$"""
                "{{1000 + i}}":{"id":"{{1000 + i}}","lv":{{i % 60}},"star":{{i % 6}},"exp":{{i * 137}},"hp":{{1200 + i * 3.25}},"skills":[{{i % 9}},{{i % 7}},3,1],"equip":{"weapon":"w_{{i % 40}}","armour":"a_{{i % 33}}","ring":null},"busy":{{(i % 3 == 0 ? "true" : "false")}},"march":"c-{{i * 7919}}-{{i % 5}}"}
                """);
        }
        text.Append("""},"item_list":{""");
        for (var i = 0; text.Length < length * 9 / 10; i++)
            text.Append(i == 0 ? "" : ",").Append($$"""
                "item_{{i}}":{"id":"item_{{i}}","num":{{i * 31 % 999}},"useTime":0}
                """);
        text.Append("""},"mails":[""");
        for (var i = 0; text.Length < length; i++)
            text.Append(i == 0 ? "" : ",").Append($$"""
                {"title":"Greetings \"{{i}}\"","text":"The harvest is in, my lord.\nCome and see the barns, they are full.","time":{{1766000000 + i}},"reward":["G","100","item_7","2"]}
                """);
        // Closes the mails, the info and the whole reply.
        return text.Append("]}}").ToString();
    }
}
