/*
 * Turns a notice of the server into chat lines and into news that run across the screen.
 * UpdateSystem finds the row of the notice's kind, whose types say how it is used, and
 * GetSysContent makes words of the facts that came with it. ChannelsOf and Record then build one
 * line for each channel, and UpdateChat takes them in together. UpdateChat in turn asks IsUnwanted
 * about each notice, which drops repeats and those about somebody whom SetDontRemind has silenced.
 */
namespace Crownmere;

/// <remarks>What the game itself announces: who it concerns, how it reads, and where it shows.</remarks>
public sealed partial class ChatController
{
    /// <summary>
    /// Record writes the person concerned under Target, and IsUnwanted reads him there for
    /// DontRemind.
    /// </summary>
    const string Table = "tolvar_system_notice", Target = "target";

    /// <summary>What a notice's row does with it.</summary>
    const int InChat = 1, AcrossScreen = 2, Reward = 8;

    /// <summary>Players can switch off the kinds above this one.</summary>
    const int LastFixedKind = 5;

    const int SilenceSeconds = 10 * Span.Minute;

    /// <summary>How each kind of fact reads. Other facts, such as a lord's face, aren't read.</summary>
    static readonly Dictionary<string, Func<string, string?>> s_facts = new()
    {
        ["str"] = Markup.Escape, ["k"] = Markup.Escape, ["x"] = Markup.Escape, ["y"] = Markup.Escape,
        ["lang_key"] = Localization.Get,
        ["gSName"] = static name => Markup.Escape($"[{name}]"),
        ["buildId"] = static id => Named("union_build", id + ".id_key"),
        ["wonder_id"] = static id => Localization.Get(WorldController.GetWonderCfg(id)?.GetString("name_key") ?? ""),
        ["hero_id"] = static id => Named("hero", id + ".name"),
        ["tarot_knights_title_id"] = static id => Localization.Get("tarot_knights_title_" + id),
        ["grade_lv"] = static post => Localization.Get("clan_rank" + post),
        ["build_kxy"] = PlaceText, ["wonder_kxy"] = PlaceText,
        ["kingdom_buff"] = static id => Named("tolvar_kingdom_buff", id + ".buff_name1"),
        ["boss_id"] = static name => $"{Localization.Get(name)} {Localization.Get("Lv_tips")}",
        ["npc_id"] = static id => ConfigManager.GetConfig("ancient_monster", id) is { } row
            ? Localization.Get(row.GetString("name_key"))
            : null,
        ["group_title_id"] = static id => Named("union_title", id + ".1.key"),
        ["hero_q"] = static quality => XColorTable.HeroQualityToBBCode(Number(quality)) + Localization.Get("hero_quality_" + quality) + End,
        ["res_id"] = static id => Localization.Get("item_name_" + id),
        ["item_id"] = static id => ConfigManager.GetConfig("item", id) is { } item
            ? XColorTable.ItemQualityToBBCode(item.GetInt("quality")) + Localization.Get(item.GetString("name")) + End : "",
    };

    /// <summary>When the player asked to hear no more of somebody.</summary>
    readonly Dictionary<string, int> dic_dont_remind = [];

    /// <summary>
    /// Asking again for the same target starts the time anew.
    /// </summary>
    public void SetDontRemind(string target) => dic_dont_remind[target] = Now;

    public bool DontRemind(string target) => dic_dont_remind.TryGetValue(target, out var since) && Now - since <= SilenceSeconds;

    /// <summary>The first fact of a kind.</summary>
    public static object? GetObjectInJsonTreeList(List<JsonTree> facts, string kind) => facts.Find(fact => fact.ContainsKey(kind))?[kind];

    /// <summary>Puts a notice into words.</summary>
    public static string GetSysContent(JsonTree row, List<JsonTree> facts, bool format)
    {
        // The words keep the order of the facts, since they fill the places of the localized text
        // by position. A kind that isn't in s_facts gives null and drops out without leaving a
        // gap, while an empty text keeps its place. So a "sender", then "str" and "x", give two
        // words.
        var words = facts.SelectMany(static fact => fact.Keys.Select(kind => s_facts.GetValueOrDefault(kind)?.Invoke(fact.GetString(kind))))
            .OfType<string>();
        // Without format the bare words are joined, which lets UpdateSystem compare them with a
        // name.
        return format ? Localization.Get(row.GetString("key"), [.. words]) : string.Concat(words);
    }

    static JsonTree CreateSystemChat(NoticeKind kind, ChatType channel, string content)
    {
        // Milliseconds, as UpdateChat expects them, though Now counts seconds. The id holds time,
        // kind and words but not the channel, so one notice has the same id in all its channels.
        var time = (Now * 1000L).ToString();
        // Two different notices may come in the same second.
        return JsonTree.Create("time", time, "msgId", $"system_{time}_{(int)kind}_{content}", "isSystem", true, "content", content,
            "tpId", (int)kind, "channel", (int)channel);
    }

    /// <summary>Shows a notice of the server where its row says.</summary>
    void UpdateSystem(XEvent e)
    {
        if (e.ps.GetString("data") is not { Length: > 0 } data)
            return;
        var kind = e.ps.GetEnum<NoticeKind>("tpId");
        if (kind == NoticeKind.Text)
        {
            // A plain text needs no row: its data is a list with the key of the text. The list is
            // wrapped in a tree to be read, and unless it holds exactly one key nothing is shown.
            if (JsonTree.Create("keys", Tovrin.DeserializeObject(data)).GetStringList("keys") is [var key])
                UpdateChat([CreateSystemChat(NoticeKind.Text, ChatType.World, Localization.Get(key))]);
            return;
        }
        // A kind without a row is logged and dropped, so that it doesn't break off the handling
        // with an exception.
        if (ConfigManager.GetConfig(Table, $"{(int)kind}") is not { } row)
        {
            GlobalManager.LogException(new KeyNotFoundException($"ChatController UpdateSystem error format {(int)kind},{data}"));
            return;
        }
        var facts = JsonTree.Create("facts", Tovrin.DeserializeObject(data)).GetSubJsonTreeList("facts");
        // The player needn't be told that he himself has left. The words of the facts were
        // escaped, so his name must be escaped too before the two can match.
        if (kind == NoticeKind.MemberLeft && GetSysContent(row, facts, format: false) == Markup.Escape(Lord.lordName))
            return;
        var records = new List<JsonTree>();
        // A row may name several uses: with types 1 and 2 the notice stands in the chat and also
        // runs across the screen.
        foreach (var use in row.GetIntList("type"))
        {
            if (use == AcrossScreen)
                UIMgr.instance.ShowHorseRaceLamp(JsonTree.Create(
                    "tpId", (int)kind, "content", GetSysContent(row, facts, format: true), "sort", row.GetInt("sort")));
            else if (use == Reward || use == InChat && !IsSwitchedOff(row))
                records.AddRange(ChannelsOf(row, facts, use).Select(channel => Record(kind, channel, row, facts, use)));
        }
        // One call for all channels, so that the chat's events are fired once for a notice.
        UpdateChat(records);
        // Counts the mail even when the notice itself is switched off in the chat.
        if (kind == NoticeKind.KingsWord)
            Mails.ChangeMailRedNum(MAIL_RED_TYPE.PERSONAL_MAIL, 1);
    }

    static JsonTree Record(NoticeKind kind, ChatType channel, JsonTree row, List<JsonTree> facts, int use)
    {
        var record = CreateSystemChat(kind, channel, GetSysContent(row, facts, format: true));
        // For an attack on the player the target is he himself; for one on an ally it is the "str"
        // of the fourth fact, or empty if that is missing. The order of the facts matters here.
        if (kind is NoticeKind.AllyHarassed or NoticeKind.Harassed)
            record[Target] = kind == NoticeKind.Harassed ? Lord.uidk : facts.ElementAtOrDefault(3)?.GetString("str") ?? "";
        // A reward's line also carries the giver and his face, which GetSysContent leaves out of
        // the words.
        if (use == Reward)
            record.Merge(JsonTree.Create("golden_egg", true, "sender", GetObjectInJsonTreeList(facts, "sender"),
                "lord_head", GetObjectInJsonTreeList(facts, "lord_head")));
        return record;
    }

    /// <summary>
    /// One switched-off kind is enough to keep the notice out. Of the kinds 3 and 7, 3 is passed
    /// over as fixed and 7 is looked up as "Set_System_Remind_7". Rewards aren't asked about here.
    /// </summary>
    bool IsSwitchedOff(JsonTree row) => row.GetIntList("system_remind")
        .Exists(kind => kind > LastFixedKind && value_hide_system.GetInt(Hidden + kind) == 1);

    /// <summary>News of the ancient realm concern its own channels, or those who are there.</summary>
    static IEnumerable<ChatType> ChannelsOf(JsonTree row, List<JsonTree> facts, int use)
    {
        // For a chat notice whose wonder lies in the ancient realm, the row's own
        // "channel_ancient" comes first. If that is empty, the usual channels serve a player who
        // is there, and anybody else gets no line. Rewards keep the usual channels.
        var channels = row.GetIntList("channel");
        if (use == InChat && ConfigManager.GetConfig("ancient_wonder_coordinate",
            $"{GetObjectInJsonTreeList(facts, "wonder_id")}") is not null)
            channels = row.GetIntList("channel_ancient") is { Count: > 0 } own ? own : GlobalManager.SELF_IN_ANCIENT ? channels : [];
        // Without an alliance there is no channel of one to write to.
        return channels.Select(static number => (ChatType)number)
            .Where(static channel => channel != ChatType.Union || Alliance.isJoinUnion);
    }

    /// <summary>The same notice again, or one about somebody of whom the player has heard enough.</summary>
    bool IsUnwanted(JsonTree notice)
    {
        // UpdateChat asks this only for records with a kind other than 0; lines of players are
        // told apart by their id alone.
        var type = notice.GetInt("tpId");
        return FilterSystemNotice(ConfigManager.GetConfig(Table, $"{type}"), notice.GetString("msgId"))
            || (NoticeKind)type is NoticeKind.AllyHarassed or NoticeKind.Harassed && DontRemind(notice.GetString(Target));
    }

    /// <summary>
    /// Only a notice with at most one channel can count as a repeat: with two, its second line has
    /// the id of the first and would be lost. Rewards are let through even with a known id, and so
    /// is a kind without a row.
    /// </summary>
    bool FilterSystemNotice(JsonTree? row, string msgId) =>
        row is not null && chatId.Contains(msgId) && row.GetIntList("channel").Count <= 1 && !row.GetIntList("type").Contains(Reward);

    /// <summary>
    /// Gives 0 for what isn't a number, so a broken fact still yields words.
    /// </summary>
    static int Number(string text) => int.TryParse(text, out var number) ? number : 0;

    /// <summary>
    /// The path leads through the table, first the id and then the field, as in "5.name"; what
    /// stands there is the key of the text.
    /// </summary>
    static string Named(string table, string path) => Localization.Get(ConfigManager.GetTable(table).GetString(path));

    /// <summary>
    /// "12_300_45" becomes "K:12 X:300 Y:45". Anything but three parts gives an empty text, and a
    /// part that isn't a number shows as 0.
    /// </summary>
    static string PlaceText(string kxy) => kxy.Split('_') is [var k, var x, var y] ? $"K:{Number(k)} X:{Number(x)} Y:{Number(y)}" : "";
}
