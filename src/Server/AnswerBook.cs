namespace Crownmere.Server;

/// <summary>The answers to a player's last requests, for the case that one is lost on its way and the client asks again.</summary>
public sealed class AnswerBook
{
    const int Most = 16;

    readonly Queue<(string Request, string Answer)> m_answers = [];

    /// <summary>What was answered to this request before; null when it is new or carries no name.</summary>
    public string? Find(string request) => m_answers.FirstOrDefault(known => known.Request == request).Answer;

    public void Keep(string request, string answer)
    {
        if (request == "")
            return;
        m_answers.Enqueue((request, answer));
        if (m_answers.Count > Most)
            m_answers.Dequeue();
    }
}
