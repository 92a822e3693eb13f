/*
 * Fills the chat screens with made-up talk, cards and eggs, so that each can be shown without
 * anybody having spoken. Screens maps a name to an action that first puts its data where the
 * screen looks for it, in Chat, in Player or in the tree handed over, and then opens the screen.
 * Line makes the basic chat line; Card, Notice and Luck build on it through Changed, and Talk
 * sends the whole evening to one channel.
 */
namespace Crownmere;

/// <summary>A busy evening in the kingdom, and what can be done with what is said.</summary>
sealed class ChatSamples : ISamples
{
    /// <summary>
    /// The numbers in the url and in the visible text must agree, since the one is followed and the
    /// other is read. Four openings (Plain, url, Plain, Link) stand against four [-].
    /// </summary>
    const string Watch =
        $"{Tints.Plain}[url='event:KINGDOM_POS,2,312,208']{Tints.Plain}Iron at {Tints.Link}K:2 X:312 Y:208[-], "
        + "enough for all of us[-][-][-]";

    /// <summary>Who speaks, what he says, and how many minutes ago.</summary>
    static readonly (string Name, string Alliance, string Text, int Ago)[] s_talk =
    [
        ("Aldwin", "", "Good evening, everybody", 47), ("Corisande", "", "Evening! Has anybody seen iron near the lake?", 46),
        ("Isolde", "WOG", Watch, 45), ("Corisande", "", "You are a treasure, thank you {e75}", 44), ("Roderick", "LAN", "#12#", 21),
        ("Thyra", "EMB", "Four of my scouts never came back from the north. Whoever marches there tonight should take "
            + "more than a handful of men, and a good horse.", 20),
        ("", "", "I go with you", 19), ("Thyra", "EMB", "Then we leave at nine", 18), ("Quenby", "", "Good hunting", 1),
    ];

    /// <summary>
    /// Made once and used by several samples, so variants are made with Changed and this tree stays
    /// as it is. The deadline counts from the moment this field is set up, not from the opening of
    /// a screen.
    /// </summary>
    static readonly JsonTree s_egg = JsonTree.Create("chatType", ChatCard.Egg, "item", ChatController.DiamondEgg, "giftId", "1",
        "deadLine", Now + 5000, "pickNum", 4, "get", 0);

    public Dictionary<string, Action> Screens => new()
    {
        ["ChatUI"] = static () => Talk(ChatType.World, Notice("Isolde has won the battle for the Temple of Dawn!"),
            Card("Odila", JsonTree.Create("chatType", ChatCard.Proposal, "OffspringName", "Nesta", "OffspringType", "Knight_2",
                "model", "g4", "Qual", 2,
                "Gender", 2, "Level", 34, "o_p", "ARMY5", "o_s", "WARD")),
            Card("Thyra", JsonTree.Create("chatType", ChatCard.HeroWish, "type", 96, "id", "14")),
            Card("Berengar", JsonTree.Create("chatType", ChatCard.Report, "battle_id", "M1", "titleKey", "Attack on Ulfrid"))),
        ["ChatUI eggs"] = static () => Talk(ChatType.World, Line("Isolde", "WOG", "Is there an egg left for me?", 1),
            Line("Perrin", "", "Be quick, they never last long", 1), Card("Tancred", s_egg),
            Card("Wenna", Changed(s_egg, "get", 1)), Luck()),
        ["ChatUI place"] = static () =>
        {
            Chat.chat_channel = ChatType.World;
            UIChat.Show(Watch);
        },
        ["ChatInfoUI"] = static () => UIChatInfo.Show(Line("Isolde", "WOG", Watch, 3)),
        ["ChatReportUI"] = static () => UIChatReport.Show(null),
        ["CopyContentUI"] = static () => UICopyContent.Show(0, 200, static _ => { }, null),
        ["SetChatRemindUI"] = static () => UISetChatRemind.Show(),
        ["SetChatColorUI"] = static () => UISetChatColor.Show("Set_Chat_Remind_World_Color"),
        ["HorseRaceLampUI"] = static () =>
        {
            // The main screen has to be there first, because the news run across it.
            UIMgr.instance.ShowUI(UIMain.Name);
            UIMgr.instance.ShowHorseRaceLamp(JsonTree.Create("tpId", 1, "content", "Isolde has won the battle for the Temple of Dawn!"));
        },
        ["GoldenEggBackpackUI"] = static () =>
        {
            // Six eggs are put into the bag before the screen opens; it draws one row for each,
            // and with none it would show its empty state.
            Player.SetInt("bagView.item_list." + ChatController.DiamondEgg, 6, false);
            UIGoldenEggBackpack.Show(ChatController.DiamondEgg);
        },
        ["GoldenEggUI"] = static () => UIGoldenEgg.Show(Egg()),
        ["GoldenEggOpenUI"] = static () => UIMgr.instance.ShowUI("GoldenEggOpenUI",
            JsonTree.Create("tp", 2, "msg_id", "1", "data", JsonTree.Create("egg_info", Egg()))),
        ["GoldenEggReciveUI"] = static () =>
        {
            // The second egg gets another giftId, so that the two are different gifts. Both must
            // be in Chat before the screen opens, which takes its list from there.
            Chat.UpdateChat([Card("Tancred", s_egg), Card("Wenna", Changed(s_egg, "giftId", "2"))]);
            UIGoldenEggRecive.ShowUI();
        },
    };

    static void Talk(ChatType channel, params List<JsonTree> more)
    {
        Chat.chat_channel = channel;
        // The talk runs from the oldest line (47 minutes ago) to the newest, and the extra lines,
        // mostly a minute old, follow. ToList matters: without it the query would build new lines
        // for UpdateChat, and the channel set in the loop below would be lost.
        var lines = s_talk.Select(static said => Line(said.Name, said.Alliance, said.Text, said.Ago)).Concat(more).ToList();
        foreach (var line in lines)
            line["channel"] = (int)channel;
        Chat.UpdateChat(lines);
        UIChat.Show("");
    }

    static JsonTree Line(string name, string alliance, string text, int minutes)
    {
        // An empty name stands for the player himself, whose id and name are then taken from Lord.
        var isOwn = name == "";
        // The msgId is made of name and text, so two lines with the same of both would share one.
        // The time is multiplied by a long, as the product is too big for an int. The head follows
        // from the length of the name: "Isolde" gives H7, the player H1.
        var line = JsonTree.Create("channel", 1, "msgId", $"{name}{text}", "time", $"{(Now - minutes * Span.Minute) * 1000L}",
            "content", text, "uid", isOwn ? Lord.uidk : name, "name", isOwn ? Lord.lordName : name, "head", $"H{name.Length + 1}",
            "k", $"{Lord.k}", "perKid", Lord.k);
        if (alliance != "")
            (line["gSN"], line["grade"]) = (alliance, "8");
        return line;
    }

    /// <summary>
    /// A card has no text, so its msgId is made from the card instead; otherwise two cards of one
    /// lord would have the same id.
    /// </summary>
    static JsonTree Card(string name, JsonTree card) => Changed(Line(name, "", "", 1), "json", card.ToString(), "msgId", $"{name}{card}");

    /// <summary>
    /// Line takes the empty name for the player, so the uid is emptied afterwards to keep the
    /// notice from counting as his own.
    /// </summary>
    static JsonTree Notice(string text) => Changed(Line("", "", text, 1), "isSystem", true, "tpId", 1, "uid", "");

    /// <summary>
    /// XChatItemGoldenEggBigReward reads "sender" and "lord_head" in place of the usual name and
    /// head.
    /// </summary>
    static JsonTree Luck() => Changed(Notice("Wenna has found 180 diamonds in a golden egg!"),
        "golden_egg", true, "sender", "Wenna", "lord_head", JsonTree.Create("head", "H5"));

    static JsonTree Egg()
    {
        var lords = new JsonTree();
        // The shares come out as 0, 73, 56, 39 and 22. They add up to the 190 in "diamond", and
        // the four above 0 match "pickNum". Tancred, who sends the egg, has 0 and so gets no row
        // in UIGoldenEgg, but must be among the lords for his name and head to be found.
        foreach (var (i, name) in ((string[])["Tancred", "Wenna", "Isolde", "Perrin", "Odila"]).Index())
            lords[name] = JsonTree.Create("name", name, "gSName", "WOG", "head", $"H{i + 2}", "num", i == 0 ? 0 : 90 - 17 * i);
        return JsonTree.Create("item", ChatController.DiamondEgg, "sendUidk", "Tancred", "pickNum", 4,
            "diamond", 190, "sum", 500, "deadLine", Now + 5000, "uidk", lords);
    }

    static JsonTree Changed(JsonTree tree, params ReadOnlySpan<object?> fields)
    {
        // The fields are pairs of name and value. They go into a copy, since the tree given may be
        // the shared s_egg.
        var copy = tree.Clone();
        copy.Merge(JsonTree.Create(fields));
        return copy;
    }
}
