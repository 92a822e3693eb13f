namespace Crownmere.Tests;

/// <summary>Words wait for whom they are meant while the player looks something up.</summary>
public sealed class DraftTests : GameTest
{
    [Fact]
    public void A_letter_that_was_begun_waits_for_its_receiver_alone()
    {
        Assert.Equal("", Open("Isolde"));
        Write("Only you know of this");
        Assert.Equal("", Open("Aldwin"));
        Assert.Equal("Only you know of this", Open("Isolde"));

        static void Write(string text) => Field("StrongestUnionWriteEmailUI", "InputeContent").Value = text;

        string Open(string name)
        {
            Screens.CloseUI("StrongestUnionWriteEmailUI");
            UIStrongestUnionWriteEmail.Show("private", name, "GU_2_" + name, "");
            Step(0.5f);
            return Field("StrongestUnionWriteEmailUI", "InputeContent").Value;
        }
    }

    [Fact]
    public void A_change_waits_until_somebody_else_has_changed_the_text()
    {
        Assert.Equal("Peace [for now]", Edit("Peace [for now]"));
        Field("EditMessageUI", "Message").Value = "War";
        Assert.Equal("War", Edit("Peace [for now]"));
        Assert.Equal("Feast", Edit("Feast"));

        string Edit(string present)
        {
            Screens.CloseUI("EditMessageUI");
            UIEditMessage.Show("", Markup.Escape(present), null, 0, 1, "word_Release");
            Step(0.5f);
            return Field("EditMessageUI", "Message").Value;
        }
    }

    static TextInput Field(string screen, string name) => Screens.GetUI(screen)!.GetWidget<TextInput>(name);
}
