using System.Text.RegularExpressions;

namespace Crownmere.Server;

/// <summary>Who speaks which language. Lords whom the server plays speak those of the players.</summary>
public sealed class Languages(GameServer server) : ActionGroup(server)
{
    const string Plain = "en", OfGame = "lang", OfChat = "chat_l";

    /// <summary>The texts that lords have from the server as names of their pages and outfits.</summary>
    static readonly string[] s_given = ["page_city", "page_war"];

    /// <summary>The files with texts that the server needs.</summary>
    static readonly string[] s_files = ["Web", "Mail", "Chat"];

    readonly Dictionary<string, JsonTree> m_texts = [];
    Regex? m_signature;

    /// <summary>That of the game which has knocked last. Its player may only just begin.</summary>
    string m_last = Plain;

    /// <summary>Names and mottos are the same for everybody: they are in the language of the world's first player.</summary>
    internal string OfWorld => Players.MinBy(static player => player.Notes.GetInt64("created")) is { } first ? Of(first) : m_last;

    IEnumerable<Player> Players => Server.Players.WithAccount;

    public override void Prepare(Player player) => player.Default(OfChat, Plain);

    /// <summary>A game comes to the door.</summary>
    internal void Hear(JsonTree request) =>
        m_last = request.GetString("lang") is { Length: 2 } code && code.All(char.IsAsciiLetterLower) ? code : Plain;

    /// <summary>It belongs to this player. He also talks with others in its language, unless he has chosen another one.</summary>
    internal void Note(Player player)
    {
        if (player.State.GetString(OfChat) == player.Notes.GetString(OfGame, Plain))
            player.State.SetString(OfChat, m_last);
        player.Notes.SetString(OfGame, m_last);
    }

    /// <summary>The language of a player's game.</summary>
    internal string Of(Player player) => player.Notes.GetString(OfGame, m_last);

    /// <summary>A text that the server itself writes, such as those on pages in a browser, with its places filled in.</summary>
    internal string Say(string language, string key, params object?[] values) =>
        string.Format(Texts(language).GetString(key, Texts(Plain).GetString(key)), values);

    /// <summary>Whether a name is made of words with which the game signs, in any language: "Crownmere Team", "The King".</summary>
    internal bool IsOfGame(string name)
    {
        m_signature ??= new($"^(({Words("mail_signer_title")})*({Words("mail_signer")}))+$");
        return m_signature.IsMatch(Names.Glance(name));

        string Words(string key) => string.Join('|', GameLanguages.All.SelectMany(language => Say(language.Code, key).Split(' '))
            .Select(Names.Glance).Distinct());
    }

    /// <summary>A name that the server has given, in the player's present language; one that he has chosen stays as it is.</summary>
    internal string Renew(Player player, string name) => s_given.FirstOrDefault(key =>
        GameLanguages.All.Any(language => Say(language.Code, key) == name)) is { } given ? Say(Of(player), given) : name;

    /// <summary>The language in which a lord talks with those of other kingdoms. Each lord of the server has one of the players'.</summary>
    internal string InChat(Player lord)
    {
        if (!Neighbours.Has(lord.Id))
            return lord.State.GetString(OfChat);
        var spoken = Players.Select(static player => player.State.GetString(OfChat)).Distinct().Order().ToList();
        return spoken.Count == 0 ? Plain : spoken[int.Parse(lord.Id) % spoken.Count];
    }

    /// <summary>The language of what a player hears in a channel. Where several hear it, whoever came first to the world counts.</summary>
    internal string Heard(Player player, int channel) => channel == ChatActions.Language ? InChat(player)
        : Of(Server.Players.Present.Where(other => Group<ChatActions>().DoHear(other, player, channel))
            .MinBy(static other => other.Notes.GetInt64("created")) ?? player);

    JsonTree Texts(string language)
    {
        if (m_texts.TryGetValue(language, out var texts))
            return texts;
        var folder = GameLanguages.All.FirstOrDefault(known => known.Code == language).Name ?? "";
        texts = new();
        foreach (var file in s_files.Select(name => ContentFolder.Locate(Path.Combine("texts", folder, name + ".json"))).Where(File.Exists))
            texts.Merge(JsonTree.Parse(File.ReadAllBytes(file))!);
        return m_texts[language] = texts;
    }
}
