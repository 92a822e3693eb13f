using System.Security.Cryptography;
using System.Text;

namespace Crownmere.Server;

/// <summary>The answers to a player's last requests, for the case that one is lost on its way and the client asks again.</summary>
public sealed class AnswerBook
{
    /// <summary>Another one each time that a client sends the same request.</summary>
    const string Attempt = "act_unique_version";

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

    /// <summary>
    /// What a request is called whose sender isn't logged in. Others may guess its own name, and not what proves there who he is.
    /// </summary>
    public static string NameOf(JsonTree request)
    {
        if (request.GetString("request_id") == "")
            return "";
        var said = request.Clone();
        said.Remove(Attempt);
        return Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(said.ToString())));
    }
}
