/*
 * Builds sample reports from the config table "mail" and opens the report pages on them. Fill
 * prepares a single report and makes the player the lord of the reader's side, while Row packs
 * several reports into one shared row for the combined pages. Both store their result with
 * Mails.AddMail before they return it, so the box holds the mail by the time a page opens.
 */
namespace Crownmere;

/// <summary>A report of every kind: the rows of the table "mail" that armies bring.</summary>
sealed class ReportSamples : ISamples
{
    const int Reports = (int)EnumEmailType.BattleEmail;

    static readonly string[] s_pages =
        ["battle", "robbed", "empty_city", "lair", "scout", "scouted_city", "nobody", "gathered", "transport", "wounded",
            "lost_army", "hunt"];

    /// <summary>
    /// Row writes this text into "pos", from which CombinedReports reads the place again with
    /// MapPlace.In.
    /// </summary>
    static string Home => $"{new MapPlace(Player.GetInt("k"), Player.GetInt("x"), Player.GetInt("y"))}";

    public Dictionary<string, Action> Screens =>
        new(s_pages.ToDictionary(static name => "ReadBattleEmailUI " + name, static name => (Action)(() => Open(name))))
        {
            ["EmailShareUI"] = static () => UIEmailShare.Show(Reports, "battle", Fill("battle").GetSubJsonTree("preview2")),
            ["BattleDetailUI"] = static () =>
                UIBattleDetail.Show("battle", Reports, Fill("battle").GetSubJsonTree("content_arr")!, ""),
            ["MonsterCombineEmailUI"] = static () =>
            {
                var hunts = Row("hunter_mail", "hunt", "hunt_lost", "hunt");
                // Each event adds something to what a monster guards.
                hunts.GetSubJsonTreeList("mail_list")[0]["reward"] =
                    JsonTree.Create("W", 500, "R", 500, "S", 500, "I", 500, "G", 500, "D", 5, "RW1", 1, "RW2", 1);
                UIMonsterCombineEmail.Show(Reports, hunts);
            },
            ["RebelCombineEmailUI"] = static () => UIRebelCombineEmail.Show(Reports, Row("rebel_mail", "rebels", "rebels")),
        };

    static void Open(string name) =>
        UIMgr.instance.ShowUI("ReadBattleEmailUI", JsonTree.Create("mailId", name, "mailType", Reports, "data", Fill(name)));

    /// <summary>Puts a report into the box, as the server would: its reader stands on his side.</summary>
    static JsonTree Fill(string name)
    {
        var mail = ConfigManager.GetConfig("mail", name)!.Clone();
        mail.Merge(JsonTree.Create("id", name, "date", Now - Span.Hour, "fn", 1, "reward_fn", mail.ContainsKey("reward") ? 1 : 0));
        // "side" is itself the key of the reader's half: with side 2, the player's lord goes into
        // "content_arr.2". A report without such a half stays as it is.
        if (mail.GetSubJsonTree("content_arr") is { } report && report.GetSubJsonTree(report.GetString("side")) is { } own)
            own["lord"] = Lord.lord.Clone();
        // Exactly one empty word stands for the player's home. A list with more words, or with a
        // filled one, isn't touched.
        if (mail.GetStringList("preview1.replace") is [""])
            mail.SetStringList("preview1.replace", [Home]);
        // Here each empty word stands for the player's name, wherever it is in the list; the other
        // words keep their places.
        if (mail.GetStringList("preview2.replace") is { Count: > 0 } words)
            mail.SetStringList("preview2.replace", words.ConvertAll(static word => word == "" ? Lord.lordName : word));
        Mails.AddMail(Reports, name, mail);
        return mail;
    }

    /// <summary>
    /// A name may come twice, so the index goes into "mid": "hunt", "hunt_lost", "hunt" become
    /// "hunt0", "hunt_lost1", "hunt2". Each report is an hour older than the one before it, and
    /// just the first has a reward to take.
    /// </summary>
    static JsonTree Row(string id, params string[] names)
    {
        var row = JsonTree.Create("id", id, "type", Reports, "date", Now, "mail_list", names.Index().Select(static one =>
        {
            var mail = ConfigManager.GetConfig("mail", one.Item)!.Clone();
            if (mail.GetString("pos") == "")
                mail["pos"] = Home;
            mail.Merge(JsonTree.Create("mid", $"{one.Item}{one.Index}", "time", Now - one.Index * Span.Hour,
                "reward_fn", one.Index == 0 ? 1 : 0));
            return mail;
        }).ToList());
        Mails.AddMail(Reports, id, row);
        return row;
    }
}
