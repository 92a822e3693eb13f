namespace Crownmere;

/// <summary>
/// What the player has begun to write in a field. It waits for the one to whom he writes until he has sent it, whatever he looks up meanwhile.
/// </summary>
public sealed class Draft
{
    readonly TextInput m_field;

    string m_receiver = "", m_first = "";

    public Draft(TextInput field)
    {
        m_field = field;
        field.OnChange.Add(Keep);
    }

    /// <summary>Shows what he has written to somebody so far.</summary>
    /// <param name="receiver">Tells him apart from all others to whom the player writes anywhere; "" keeps nothing.</param>
    /// <param name="first">What stands there before he changes it. When that is another text by now, he begins anew.</param>
    public void Begin(string receiver, string first = "")
    {
        (m_receiver, m_first) = (receiver, first);
        m_field.Value = Chat.Drafts.GetValueOrDefault(receiver) is { Text.Length: > 0 } begun && begun.First == first ? begun.Text : first;
        Keep();
    }

    void Keep()
    {
        if (m_receiver != "")
            Chat.Drafts[m_receiver] = (m_first, m_field.Value);
    }
}
