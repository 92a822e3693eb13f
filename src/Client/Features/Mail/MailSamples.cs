/*
 * Supplies sample screens for the mailbox, each an action that fills the box with mails cloned
 * from the config table "mail" and then opens a page on them. Fill prepares and stores one mail,
 * Open shows it in the reader, and Screens ties the name of a screen to its action. The order of
 * s_pages matters, since a mail's place in it decides its date and its "fn".
 */
namespace Crownmere;

/// <summary>A full box, and an open mail of every kind: the rows of the table "mail".</summary>
sealed class MailSamples : ISamples
{
    const string Service = "service";

    static readonly string[] s_pages =
    [
        "welcome", "survey", Service, "questions", "shop", "staff", "arena", "cured", "meeting", "king", "built", "scouted", "attacked",
        "gone", "members", "alliances", "invited", "newer",
        "alliance_title", "purchase", "ancient_stage", "ancient_colour",
    ];

    /// <summary>
    /// "service" gets no generated entry, because it opens in ReadSystemGSEmailUI further down and
    /// not through Open.
    /// </summary>
    public Dictionary<string, Action> Screens => new(s_pages.Where(static name => name != Service)
        .ToDictionary(static name => "ReadSystemEmailUI " + name, static name => (Action)(() => Open(name))))
    {
        ["EmailMainUI"] = static () => UIEmailMain.Show(),
        ["EmailUI"] = static () =>
        {
            foreach (var name in s_pages)
                Fill(name);
            UIEmail.Show(0);
        },
        ["EmailUI empty"] = static () => UIEmailMain.GetMailData((int)EnumEmailType.CollectEmail),
        ["ReadSystemEmailUI season"] = static () =>
        {
            var mail = Fill("welcome");
            // The longest heading of all.
            mail.SetString("preview1.key", "easter_rank_5_title");
            mail["reward"] = SeasonRewards.All(false);
            UIReadSystemEmail.Show("welcome", 0, mail);
        },
        ["ReadSystemGSEmailUI"] = static () => UIMgr.instance.ShowUI("ReadSystemGSEmailUI",
            JsonTree.Create("mailId", Service, "mailType", 0, "data", Fill(Service))),
    };

    public Dictionary<string, string[]> Meant => new() { ["EmailUI empty"] = ["empty list rows"] };

    static void Open(string name) => UIReadSystemEmail.Show(name, 0, Fill(name));

    /// <summary>Puts a mail into the box, as the server would.</summary>
    static JsonTree Fill(string name)
    {
        var place = Array.IndexOf(s_pages, name);
        var mail = ConfigManager.GetConfig("mail", name)!.Clone();
        // The place spreads the mails over time: place 0 is dated 1 hour back, place 1 is 4 hours
        // and place 2 is 7. Places 2, 5, 8 and so on get "fn" 1, the rest 0.
        mail.Merge(JsonTree.Create("id", name, "date", Now - Span.Hour * (3 * place + 1), "fn", place % 3 == 2 ? 1 : 0,
            "reward_fn", mail.ContainsKey("reward") ? 1 : 0));
        Mails.AddMail(0, name, mail);
        return mail;
    }
}
