/*
 * Checks the plain text functions of the chat and of player keys, without starting a game. Typed
 * lines go through GetChatMsg, and an edited line is first taken apart by GetBBCodeStruct and then
 * rebuilt by GetBBCodeString. Expected strings are compared whole, so a colour tag or closing [-]
 * too many fails.
 */
namespace Crownmere.Tests;

/// <summary>What lords write: places that become links, and emoji.</summary>
public sealed class ChatTextTests
{
    const string Come = "[url='event:KINGDOM_POS,12,345,678']";

    /// <summary>
    /// A single place makes the whole line a link, while two places get a link each. The link holds
    /// plain numbers, so X:01 leads to 1 but still reads 01. Six digits are no kingdom, and a link
    /// that was typed by hand gets no second one around it.
    /// </summary>
    [Theory]
    [InlineData("hello", "[FFE5C4]hello[-]")]
    [InlineData("come K:12 X:345 Y:678", $"[FFE5C4]{Come}[FFE5C4]come [00829E]K:12 X:345 Y:678[-][-][-][-]")]
    [InlineData("K:1234 X:01 Y:1", "[FFE5C4][url='event:KINGDOM_POS,1234,1,1'][FFE5C4][00829E]K:1234 X:01 Y:1[-][-][-][-]")]
    [InlineData("K:123456 X:1 Y:1", "[FFE5C4]K:123456 X:1 Y:1[-]")]
    [InlineData("[url='x']K:1 X:1 Y:1", "[FFE5C4][url='x'][00829E]K:1 X:1 Y:1[-][-]")]
    [InlineData("K:2 X:1 Y:3 to K:2 X:2 Y:4", "[FFE5C4][url='event:KINGDOM_POS,2,1,3'][00829E]K:2 X:1 Y:3[-][-] to "
        + "[url='event:KINGDOM_POS,2,2,4'][00829E]K:2 X:2 Y:4[-][-][-]")]
    public void A_typed_line_is_dressed(string typed, string line) => Assert.Equal(line, ChatController.GetChatMsg(typed));

    /// <summary>
    /// The link follows the edited words: a new place rewrites its numbers, and without a place it
    /// goes.
    /// </summary>
    [Theory]
    [InlineData($"{Come}come K:12 X:345 Y:678[-]", "come K:12 X:345 Y:678", $"{Come}come K:12 X:345 Y:678[-]")]
    [InlineData($"{Come}come K:12 X:345 Y:678[-]", "go K:1 X:3 Y:5", "[url='event:KINGDOM_POS,1,3,5']go K:1 X:3 Y:5[-]")]
    [InlineData($"{Come}come[-]", "go away", "[FFE5C4]go away[-]")]
    [InlineData("[FFE5C4]a] b [c[-]", "a] b [c", "a] b [c")]
    [InlineData("[url='a']K:2 X:1 Y:3[-] [url='b']K:2 X:2 Y:4[-]", "K:2 X:1 Y:3 K:2 X:2 Y:4",
        "[FFE5C4][url='event:KINGDOM_POS,2,1,3'][00829E]K:2 X:1 Y:3[-][-] [url='event:KINGDOM_POS,2,2,4'][00829E]K:2 X:2 Y:4[-][-][-]")]
    public void An_edited_line_keeps_its_link_while_it_names_a_place(string line, string edited, string result) =>
        Assert.Equal(result, ChatController.GetBBCodeString(ChatController.GetBBCodeStruct(line), edited));

    [Theory]
    [InlineData(" \u200b\t", true)]
    [InlineData("\ud83d\ude00", true)]
    [InlineData("\u3164\u2800", true)]
    [InlineData(" .", false)]
    public void Nobody_sends_a_line_in_which_nothing_stands(string typed, bool isEmpty) =>
        Assert.Equal(isEmpty, ChatController.SaysNothing(typed));

    /// <summary>
    /// Both directions are checked, so a key that has no shown form must also survive decryption
    /// unchanged.
    /// </summary>
    [Theory]
    [InlineData("GU_1_1001", "GU_#92a31b")]
    [InlineData("odd", "odd")]
    [InlineData("GU_x_1001", "GU_x_1001")]
    public void A_key_has_a_form_to_show(string key, string shown)
    {
        Assert.Equal(shown, MainActorController.UidkEncryption(key));
        Assert.Equal(key, MainActorController.UidkDecryption(shown));
    }

    [Theory]
    [InlineData("GU_#")]
    [InlineData("GU_#xyz")]
    [InlineData("GU_#5")]
    [InlineData("GU_#ffffffffffffffff")]
    [InlineData("GU_#1f_#1f")]
    public void What_only_looks_like_a_shown_key_stays(string text) => Assert.Equal(text, MainActorController.UidkDecryption(text));
}
