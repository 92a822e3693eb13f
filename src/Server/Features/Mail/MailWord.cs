namespace Crownmere.Server;

/// <summary>What fills a place of a mail's text: a name as it stands, a number, or the key of another text.</summary>
readonly record struct MailWord(string Text, bool IsKey = false)
{
    public static implicit operator MailWord(string name) => new(name);

    /// <summary>The reader's language says how large numbers are written.</summary>
    public static implicit operator MailWord(long number) => new($"{number}", IsKey: true);

    public static MailWord Key(string key) => new(key, IsKey: true);
}
