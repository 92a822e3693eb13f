namespace Crownmere;

/// <remarks>What a person has written can be read in the player's language; a second click brings back the original.</remarks>
public sealed partial class UIReadSystemEmail
{
    /// <summary>Parts the texts that are translated together.</summary>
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
        var (mail, labels) = (m_mail, new List<Label> { xLabel("Desc") });
        if (MailBody.IsSurvey(m_mail))
            labels.AddRange(Survey.Texts);
        foreach (var label in labels)
            m_texts[label] = label.Text;
        if (KingsWords.Length > 0)
            TranslateMgr.Instance.Translate(KingsWords, reply => Show(reply, static (mail, text) =>
            {
                var content = mail.GetSubJsonTree("content")!;
                return MailText.Line(content, [.. content.GetStringList("replace").Take(2).Select(MailText.Word), Markup.Escape(text)]);
            }));
        else if (labels.Count > 1)
            TranslateMgr.Instance.Translate(string.Join(Seam, labels.Select(static label => label.Text)), reply => Show(reply, null));
        else
            TranslateMgr.Instance.AutoTranslate(labels[0].Text, reply => Show(reply, null));

        // Who has gone on or back to the original by now doesn't want it any more.
        void Show(JsonTree reply, Func<JsonTree, string, string>? compose)
        {
            if (m_mail != mail || m_texts.Count == 0 || !IsActive())
                return;
            var texts = labels.Count > 1 ? reply.GetString("content").Split(Seam) : [reply.GetString("content")];
            foreach (var (label, text) in labels.Zip(texts))
                label.Text = compose?.Invoke(mail, text) ?? text;
        }
    }
}
