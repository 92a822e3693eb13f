namespace Crownmere.Tests;

public sealed class XUtilTests : CoreTest
{
    [Fact]
    public void Numbers_read_well_in_every_language()
    {
        Assert.Equal(["1,234,567", "1234567", "1,234.50", "1234.5", "0.13", "-0.13"],
            [XUtil.ToFormatString(1234567, 1), XUtil.ToFormatString(1234567, 0), XUtil.ToFormatString(1234.5f, 1, 2),
                XUtil.ToFormatString(1234.5f, 0, 2), XUtil.ToFormatString(0.125f, 1, 2), XUtil.ToFormatString(-0.125f, 1, 2)]);
        Assert.Equal(["1024", "1.0K", "1.5K", "1024.0K", "3.0M"], new[] { 1024, 1025, 1536, 1048576, 3145728 }.Select(XUtil.FormatBytes));
        Assert.Equal("0KB/S", XUtil.FormatSpeed(1023));
    }

    [Theory]
    [InlineData("-1,000", -1000, 0)]
    [InlineData("1,234.00", 1234, 0)]
    [InlineData("1.5", 0, 1)]
    [InlineData(" 12", 0, 1)]
    [InlineData("99999999999", 0, 1)]
    public void Number_texts_that_make_no_sense_are_logged_and_count_as_0(string text, int expected, int errors)
    {
        Assert.Equal(expected, XUtil.NumStringToInt(text));
        Assert.Equal(errors, Errors.Count);
    }

    [Theory]
    [InlineData("""{"EventType": 12 ,"a":1}""", "12")]
    [InlineData("""{"a":1,"eventType":7}""", "7")]
    [InlineData("""{"eventType":"a, b"}""", "a, b")]
    [InlineData("""{"eventType":"","a":"b"}""", "")]
    [InlineData("""{"eventType": "broken, off""", "")]
    [InlineData("""{"eventType":7""", "")]
    [InlineData("""{"type":7}""", "")]
    public void One_field_is_picked_out_of_a_text(string json, string value) =>
        Assert.Equal(value, TovrinParser.ExtractFieldFromJson(json, "eventType"));

    [Fact]
    public void A_line_of_the_chat_comes_apart_into_link_and_words()
    {
        var line = ChatController.GetBBCodeStruct("[url='map,1,2'][FFAA00]Help[-] me, [ABC] [friend]!");
        Assert.Equal(("[url='map,1,2']", "Help me, [ABC] [friend]!"), (line.GetString("url"), line.GetString("content")));
        Assert.False(ChatController.GetBBCodeStruct("plain").ContainsKey("url"));
    }

    [Fact]
    public void Number_helpers()
    {
        Assert.Equal([0.333f, 0.334f, 2, 4, -2], [XUtil.RoundToN(0.33333f, 3), XUtil.RoundToN(0.33433f, 3),
            XUtil.RoundToN(2.5f, 0), XUtil.RoundToN(3.5f, 0), XUtil.RoundToN(-2.5f, 0)]);
        Assert.Equal([100, 0], [XUtil.RangeMap(0, 10, 0, 100, 15), XUtil.RangeMap(0, 10, 0, 100, -3)]);
        Assert.Equal([0.1f, 0.75f, 1], new[] { 5f, 30, 50 }.Select(v => XUtil.GetProcessByStep([0.2f, 0.5f, 1], [10, 20, 40], v)));
        Assert.Equal(1000.1f, XUtil.KahanSum([1000, .. Enumerable.Repeat(0.0001f, 1000)]), 0.00005f);
    }

    [Fact]
    public void Choices_are_complete_and_repeat_with_the_battle_seed()
    {
        Assert.Equal([0, 1, 2, 3, 4], XUtil.RandomSelect(5, 5));
        Assert.Empty(XUtil.RandomSelect(5, 0));
        Assert.Equal(Draw(), Draw());

        static int[] Draw()
        {
            GlobalManager.combatRandom.SetSeed(7);
            var list = Enumerable.Range(0, 20).ToList();
            XUtil.ShuffleDefinite(list);
            Assert.Equal(Enumerable.Range(0, 20), list.Order());
            return [.. list, .. XUtil.RandomSelectDefinite(20, 5)];
        }
    }

    [Theory]
    [InlineData("")]
    [InlineData("sixteen letters.")]
    [InlineData("Übergröße 漢字")]
    public void Ciphers_give_the_text_back(string text)
    {
        const string key = "0123456789abcdef0123456789abcdef";
        Assert.Equal(text, XUtil.AesDecipher(XUtil.AesCipher(text, key, key[..16]), key, key[..16]));
        Assert.Equal(text, XUtil.DesDecipher(XUtil.DesCipher(text, "eight ch", "vector 8"), "eight ch", "vector 8"));
        Assert.Equal(text, XUtil.Base64Decode(XUtil.Base64Encode(text)));
        Assert.Equal(text, XUtil.UrlDecode(XUtil.UrlEncode(text)));
    }

    [Fact]
    public void Codecs_write_what_the_servers_read()
    {
        Assert.Equal("a%20b%26c", XUtil.UrlEncode("a b&c"));
        Assert.Equal("a+b", XUtil.UrlDecode("a+b"));
        Assert.Equal("d41d8cd98f00b204e9800998ecf8427e", XUtil.CalMD5([]));
    }

    [Fact]
    public void The_puzzle_cipher_takes_eight_letters_of_the_key_and_gives_back_what_it_cannot_read()
    {
        var hidden = AESHelper.Encrypt("1,2,3", "twelve chars", "vector 8");
        Assert.Equal("1,2,3", AESHelper.Decrypt(hidden, "twelve c", "vector 8"));
        Assert.Equal(hidden, AESHelper.Decrypt(hidden, "twelve chars", "vector 8"));
        Assert.Equal("1,2,3", AESHelper.Encrypt("1,2,3", "seven c", "vector 8"));
    }

    [Theory]
    [InlineData(-1, 5, 11, 5, 0, 5, 10, 5)] // through the view
    [InlineData(11, 5, -1, 5, 10, 5, 0, 5)] // and back
    [InlineData(5, 5, 5, 20, 5, 5, 5, 10)] // out of it
    [InlineData(20, 5, 5, 5, 10, 5, 5, 5)] // into it
    [InlineData(0, 5, 20, 5, 0, 5, 10, 5)] // from its border through it
    public void March_lines_are_cut_to_the_view(float x1, float y1, float x2, float y2, float x3, float y3, float x4, float y4)
    {
        Assert.True(XUtil.GetRelationLine(new(x1, y1), new(x2, y2), new Vector4(0, 0, 10, 10), out var from, out var to, false));
        Assert.Equal((new Vector2(x3, y3), new Vector2(x4, y4)), (from, to));
    }

    [Theory]
    [InlineData(-1, 1, 1, -1, false)] // past a corner
    [InlineData(-5, 0, -5, 9, false)] // beside the view
    [InlineData(1, 1, 9, 9, true)] // wholly inside, where the caller decides
    public void Other_lines_are_not(float x1, float y1, float x2, float y2, bool inside)
    {
        var rect = new Vector4(0, 0, 10, 10);
        Assert.False(XUtil.GetRelationLine(new(x1, y1), new(x2, y2), rect, out _, out _, false));
        Assert.Equal(inside, XUtil.GetRelationLine(new(x1, y1), new(x2, y2), rect, out _, out _, true));
    }

    [Fact]
    public void Distances_have_one_decimal() =>
        Assert.Equal(["5.0", "1.4"], [XUtil.GetCastleDistance(0, 0, 3, 4), XUtil.GetCastleDistance(0, 0, 1, 1)]);
}
