/*
 * Pins down how JSON text becomes trees and lists and how these are written back. Reading is
 * lenient about commas and trailing text but refuses damaged values, and it must fail in an
 * orderly way on extreme depth. Most checks go through Tovrin, which reads strings and UTF-8 bytes
 * alike; the others use JsonTree.Parse, which returns null where DeserializeObject would throw.
 */
using System.Text;

namespace Crownmere.Tests;

public sealed class JsonTextTests
{
    [Fact]
    public void Arrays_are_typed_by_their_first_element()
    {
        var tree = JsonTree.Parse("""
            {"a": 1, "b": [1, 2], "c": [1, 2.5], "d": ["x", 1, 2.5, true], "e": [{"f": true}], "g": null, "h": 12345678901,
             "i": [], "j": [1, "x"], "k": [4294967297], "l": 4294967297}
            """)!;

        Assert.Equal(1L, tree["a"]);
        Assert.Equal([1, 2], Assert.IsType<List<int>>(tree["b"]));
        // The first element is whole, yet a later fraction turns the entire list into floats.
        Assert.Equal([1f, 2.5f], Assert.IsType<List<float>>(tree["c"]));
        // A leading string turns what follows into text, with true in its C# form "True".
        Assert.Equal(["x", "1", "2.5", "True"], Assert.IsType<List<string>>(tree["d"]));
        Assert.Equal(true, Assert.IsType<JsonTree>(Assert.Single(Assert.IsType<JsonArray>(tree["e"])))["f"]);
        Assert.True(tree.ContainsKey("g"));
        Assert.Null(tree["g"]);
        Assert.Equal(12345678901L, tree["h"]);
        Assert.Empty(Assert.IsType<JsonArray>(tree["i"]));
        Assert.Equal([1L, "x"], Assert.IsType<JsonArray>(tree["j"]));
        // 4294967297 is 2^32 + 1, so an int list keeps only the low 32 bits, which are 1. As a
        // plain member the same number stays a long.
        Assert.Equal([1], Assert.IsType<List<int>>(tree["k"]));
        Assert.Equal(4294967297L, tree["l"]);
    }

    /// <summary>
    /// Stray or missing commas are tolerated and text after the finished value is ignored. A
    /// repeated key takes the later value but keeps its first position. The unknown escape \q
    /// vanishes, so a\qb becomes ab, and whole numbers beyond the range of long stop at its limits.
    /// The last row has one key that contains quotes and a colon; it must not be taken for the
    /// separate keys x and y.
    /// </summary>
    [Theory]
    [InlineData("""{, "a": 1, ,}""", """{"a":1}""")]
    [InlineData("""{"a": 1 "b": 2}""", """{"a":1,"b":2}""")]
    [InlineData("""{"a": 1, "b": 0, "a": 2}""", """{"a":2,"b":0}""")]
    [InlineData("""{"a": 1} and more""", """{"a":1}""")]
    [InlineData("""["\u00e9\ud83d\ude00a\qb\/\n"]""", "[\"é😀ab/\\n\"]")]
    [InlineData("[1e5, 1E+2, -0.25]", "[100000,100,-0.25]")]
    [InlineData("""{"a": 0.00001, "b": -2.5e-3, "c": 1e20}""", """{"a":1E-05,"b":-0.0025,"c":1E+20}""")]
    [InlineData("[9223372036854775807 9007199254740993 {}]", "[9223372036854775807,9007199254740993,{}]")]
    [InlineData("[99999999999999999999, -99999999999999999999, -9223372036854775808, null]",
        "[9223372036854775807,-9223372036854775808,-9223372036854775808,null]")]
    [InlineData("""[{"a": 1, "x\":1,\"y": 2}, {"a":1,"x":1,"y":2}]""", """[{"a":1,"x\":1,\"y":2},{"a":1,"x":1,"y":2}]""")]
    public void Loose_texts_are_read_and_written_tidily(string text, string written)
    {
        Assert.Equal(written, Tovrin.SerializeObject(Tovrin.DeserializeObject(text)));
        Assert.True(Tovrin.TryDeserializeObject(Encoding.UTF8.GetBytes(text), out var fromBytes));
        Assert.Equal(written, Tovrin.SerializeObject(fromBytes));
    }

    [Theory]
    [InlineData("")]
    [InlineData("{")]
    [InlineData("[1, 2")]
    [InlineData("""{"a" 1}""")]
    [InlineData("""{a: 1}""")]
    [InlineData("""{"a": }""")]
    [InlineData("""{"a": 1]""")]
    [InlineData("\"open")]
    [InlineData("\"open\\")]
    [InlineData("\"\\u12g4\"")]
    [InlineData("\"\\u12")]
    [InlineData("\"\\ud83d\"")]
    [InlineData("\"\\ud83d\\u0041\"")]
    [InlineData("\"\\ude00\"")]
    [InlineData("1.2.3")]
    [InlineData("+1")]
    [InlineData(".5")]
    [InlineData("1-2")]
    [InlineData("1e99999999999")]
    [InlineData("0.000000000000000000000000000000000000000000000000000000000000001")]
    [InlineData("""["x", null]""")]
    [InlineData("True")]
    public void Damaged_texts_are_refused(string text)
    {
        Assert.False(Tovrin.TryDeserializeObject(text, out _));
        // The message carries the refused text itself, directly after the fixed words.
        Assert.StartsWith("Invalid JSON string" + text, Assert.Throws<FormatException>(() => Tovrin.DeserializeObject(text)).Message);
    }

    [Fact]
    public void Deep_texts_and_trees_that_hold_themselves_fail_instead_of_ending_the_game()
    {
        // A stack overflow cannot be caught in .NET and would end the process, so the reader has
        // to give up by itself: 200 levels are read, a million are refused.
        Assert.True(Tovrin.TryDeserializeObject(new string('[', 200) + new string(']', 200), out _));
        Assert.False(Tovrin.TryDeserializeObject(new string('[', 1_000_000), out _));
        Assert.Null(JsonTree.Parse(string.Concat(Enumerable.Repeat("""{"a":""", 100_000))));

        var tree = new JsonTree();
        tree["self"] = tree;
        Assert.Throws<InvalidOperationException>(tree.ToString);
    }

    [Fact]
    public void Values_are_written_in_order_without_spaces()
    {
        var tree = JsonTree.Create("a", 1, "b", 0.1, "c", 0.1f, "d", true, "e", null, "f", "\"/\\\t", "g", () => { }, "h", float.NaN);
        // The own b hides the prototype's 7, and z, which only the prototype has, is written after
        // the tree's own members.
        tree.prototype = JsonTree.Create("b", 7, "z", new List<string> { "y" });

        Assert.Equal("""{"a":1,"b":0.1,"c":0.1,"d":true,"e":null,"f":"\"/\\\t","g":"not supported","h":null,"z":["y"]}""", tree.ToString());
    }
}
