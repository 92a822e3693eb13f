/*
 * Opens the letter windows with made-up mail, one action for each screen name. Letter and Entry
 * build letters in the shape that the reading pages expect, and Letter also puts them into the
 * mailbox, so that a page can find them by id. The merger offer is built directly, with Side and
 * Held describing the two alliances, and does not enter the mailbox. Dates are counted back from
 * Now, and Friend stands as the other party throughout.
 */
namespace Crownmere;

/// <summary>A talk by letter, and letters to all.</summary>
sealed class LetterSamples : ISamples
{
    const string Friend = "GU_2_509";

    /// <summary>What two lords write, and how many minutes ago; the player writes every other letter.</summary>
    static readonly (string Text, int Ago)[] s_talk =
    [
        ("Your walls look well from my tower. Who built them?", 190), ("My brother in law. He works for soup", 188),
        ("Then send him over, I have soup. There is stone to carry at K:2 X:312 Y:208", 62), ("#12#", 60),
        ("He is on his way with two oxen and a very long list of wishes. The grey ox bites, but only on Mondays, and only people it likes.",
            9),
        ("Thank you, friend {e75}", 2),
    ];

    /// <summary>
    /// The letters are built when an action runs and not when the dictionary is read, so their ages
    /// count from the moment of opening.
    /// </summary>
    public Dictionary<string, Action> Screens => new()
    {
        ["ReadPersonEmailUI"] = static () => UIReadPersonEmail.Show("", Talk(), null, 1),
        ["ReadPersonEmailUI first"] = static () =>
            UIReadPersonEmail.Show("", null, JsonTree.Create("uidk", Friend, "name", "Isolde", "gshortname", "WOG"), 1),
        ["ReadLetterEmailUI"] = static () => UIReadLetterEmail.Show("allies", 1, Letter("allies", 2, "", "Tonight at the northern pass",
            Entry(Friend, 300,
                "Friends, the rebels come back tonight. Whoever has archers, bring them to the old mill before the moon is up. "
                + "Whoever has none, bring bread."))),
        ["StrongestUnionWriteEmailUI"] = static () => UIStrongestUnionWriteEmail.Show("public", "mail_function_171", "", ""),
        ["StrongestUnionWriteEmailUI service"] = static () =>
            UIStrongestUnionWriteEmail.Show("3", "mail_function_182", "", "mail_function_178"),
        ["ReadLetterEmailUI staff"] = static () => UIReadLetterEmail.Show("staff", 1, Letter("staff", 3, "GmSuggest", "",
            Entry(Lord.uidk, 3000, "Could the geese in the yard be a little louder?"),
            Entry("GmSuggest", 1500, "A fine idea, my lord! We have bought a bigger goose."))),
        ["ReadUnionMergeEmailUI"] = static () => UIReadLetterEmail.Show("offer", 1, JsonTree.Create("tp", 1, "date", Now - 50 * Span.Minute,
            "preview1", JsonTree.Create("key", "mail_title_combine_01"), "content", JsonTree.Create("key", "combine_appli_02"),
            "preview2", JsonTree.Create("key", "merger_line", "replace", new List<string> { "Watchers of the Gate", "Emberforge" }),
            "param", JsonTree.Create("type", "group_merge", "uidk", Friend, "gid", "103", "eTime", Now + 150000,
                "apply", Side("101", "WOG", "Watchers of the Gate", "BAN1", "Isolde", Friend, 22),
                "receive", Side("103", "EMB", "Emberforge", "BAN6", Lord.lordName, Lord.uidk, 17)))),
    };

    /// <summary>
    /// Describes one alliance of a merger. Of its three wonders only the middle one has blessings,
    /// so the page gets empty and filled lists side by side.
    /// </summary>
    static JsonTree Side(string id, string tag, string name, string badge, string leader, string key, int members) => JsonTree.Create(
        "gid", id, "g_s_name", tag, "g_name", name, "g_img", badge, "cu_name", leader, "uidk", key, "member", members, "maxmember", 50,
        "flag", "en",
        "wonder", new List<JsonTree> { Held("102"), Held("111", 1, 2), Held("121") });

    /// <summary>
    /// Called without blessings, this stores an empty list and not null.
    /// </summary>
    static JsonTree Held(string wonder, params List<int> blessings) => JsonTree.Create("wonderId", wonder, "buff_ids", blessings);

    static JsonTree Talk()
    {
        // Even places belong to Friend and odd ones to the player, so Friend opens the talk 190
        // minutes ago and the player has the last word 2 minutes ago. The lines in s_talk must
        // stay ordered from oldest to newest, as Letter takes its date from the last one.
        var talk = Letter("talk", 1, "", "",
            [.. s_talk.Select(static (letter, i) => Entry(i % 2 == 0 ? Friend : Lord.uidk, letter.Ago, letter.Text))]);
        talk["mail"] = "talk";
        return talk;
    }

    /// <summary>Puts a letter into the box, as the server would.</summary>
    static JsonTree Letter(string id, int kind, string staff, string title, params List<JsonTree> entries)
    {
        // The letter is as old as its last entry, so at least one entry is required; an empty list
        // would throw here. A given staff name becomes the sender, otherwise Friend does.
        var letter = JsonTree.Create("id", id, "type", 1, "tp", kind, "date", entries[^1]["date"], "GM_type", staff, "con", entries,
            "sender", staff == "" ? Friend : staff, "receiver", Lord.uidk, "receiver_name", Lord.lordName, "sender_kid", "2",
            "receiver_kid", "2");
        // Names, grade and title are added for letters from a lord only. A title passed along with
        // a staff name is therefore not used.
        if (staff == "")
            letter.Merge(JsonTree.Create("sender_name", "Isolde", "sender_gname", "WOG", "sender_grade", 8,
                "preview2", JsonTree.Create("key", title)));
        // The 1 is the mail type. It matches the "type" stored in the letter and the type that the
        // samples hand to the reading pages.
        Mails.AddMail(1, id, letter);
        return letter;
    }

    /// <summary>
    /// The age is given in minutes and taken off Now: 300 puts the entry five hours back. The
    /// author fills both sender and uid.
    /// </summary>
    static JsonTree Entry(string author, int ago, string text) =>
        JsonTree.Create("sender", author, "uid", author, "date", Now - ago * Span.Minute, "content", text, "head", "H9");
}
