namespace Crownmere;

/// <remarks>What a person has written can be read in the player's language; a second click brings back the original.</remarks>
public sealed partial class UIReadSystemEmail
{
    /// <summary>Ends each of the texts that are translated together.</summary>
    const string Seam = "----";

    /// <summary>The originals of the texts that show translated.</summary>
    readonly Dictionary<Label, string> m_texts = [];

    /// <summary>What the king himself has written; empty in other mails.</summary>
    string KingsWords => m_mail.GetInt("isKingMail") == 1 && m_mail.GetStringList("content.replace") is [_, _, var words] ? words : "";

    void Translate()
    {
        if (m_texts.Count > 0)
        {
            foreach (var (label, original) in m_texts)
                label.Text = original;
            m_texts.Clear();
            return;
        }
        var (mail, body, service) = (m_mail, xLabel("Desc"), TranslateMgr.Instance);
        var form = MailKinds.IsSurvey(m_mail) ? Survey.Texts.ToList() : [];
        foreach (var label in form.Prepend(body))
            m_texts[label] = label.Text;
        if (KingsWords.Length > 0)
            service.Translate(KingsWords, reply => Show([body], [WithKingsWords(mail, reply.GetString("content"))]));
        else if (form.Count == 0)
            service.AutoTranslate(body.Text, reply => Show([body], [reply.GetString("content")]));
        else
            service.Translate(body.Text, reply => Show([body], [reply.GetString("content")]));
        if (IsOpenSurvey)
            form.ForEach(question => service.Translate(question.Text, reply => Show([question], [reply.GetString("content")])));
        else if (form.Count > 0)
            service.Translate(string.Concat(form.Select(static label => label.Text + Seam)),
                reply => Show(form, reply.GetString("content").Split(Seam)));

        // Who has gone on or back to the original by now doesn't want it any more.
        void Show(List<Label> labels, string[] texts)
        {
            if (m_mail != mail || m_texts.Count == 0 || !IsActive())
                return;
            foreach (var (label, text) in labels.Zip(texts))
                label.Text = text;
        }
    }

    static string WithKingsWords(JsonTree mail, string words)
    {
        var content = mail.GetSubJsonTree("content")!;
        return MailText.Line(content, [.. MailText.Words(content).Take(2), Markup.Escape(words)]);
    }
}
