namespace Crownmere.Server;

/// <summary>What fills a place of a mail's text: a name or a number as it stands, or the key of another text.</summary>
readonly record struct MailWord(string Text, bool IsKey = false)
{
    public static implicit operator MailWord(string name) => new(name);

    public static MailWord Key(string key) => new(key, IsKey: true);
}
