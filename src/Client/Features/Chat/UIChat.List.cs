namespace Crownmere;

/// <remarks>The list: older lines come in a few at a time, new ones at once.</remarks>
public sealed partial class UIChat
{
    const int Batch = 20;
    const float BatchSeconds = 0.5f, AgeSeconds = 5;

    /// <summary>The ids of the first and the last line that the list has passed, also those that it doesn't show.</summary>
    string? m_oldest, m_newest;

    double m_lastTime, m_lastAges;

    XBubbleList List => xWidget<XBubbleList>("list");

    /// <summary>Adds what was said before the first line, and lets all lines grow older.</summary>
    public override void SmartUpdate()
    {
        if (Time.RealNow < m_lastTime + BatchSeconds || !IsActive())
            return;
        if (Time.RealNow >= m_lastAges + AgeSeconds)
            UpdateAges();
        var lines = Lines();
        var end = m_oldest is null ? lines.Count : lines.FindIndex(line => IdOf(line) == m_oldest);
        xWidget<EmptyState>("empty").Show(lines.Count == 0);
        if (end <= 0)
            return;
        m_lastTime = Time.RealNow;
        var (before, isFirst) = (List.Count, m_oldest is null);
        for (var i = end - 1; i >= Math.Max(0, end - Batch); i--)
            Draw(lines[i], isNewest: false);
        m_oldest = IdOf(lines[Math.Max(0, end - Batch)]);
        m_newest ??= IdOf(lines[^1]);
        List.Stack(List.Count - before);
        if (isFirst)
            List.ShowEnd();
        ShowEggTip();
    }

    /// <summary>Draws a line anew that has changed, such as an egg that somebody has opened.</summary>
    void ShowChanges(List<string> mids)
    {
        var lines = Lines();
        foreach (var item in List.Lines.Where(item => mids.Contains(item.Name)).ToList())
            if (lines.Find(line => IdOf(line) == item.Name) is { } line)
                item.GetComponent<XChatItemBase>()?.SetItem(m_channel, line, OnChatClick);
        ShowEggTip();
    }

    /// <summary>Who reads older lines isn't disturbed, but told.</summary>
    void AddNewChat()
    {
        if (m_newest is null || !IsActive())
            return;
        var (lines, readsOlder) = (Lines(), List.ReadsOlder);
        var newest = lines.FindLastIndex(line => IdOf(line) == m_newest);
        // The channel has forgotten what was said, so the list begins anew.
        if (newest < 0)
        {
            CleanList();
            return;
        }
        var added = lines[(newest + 1)..];
        if (added.Count == 0)
            return;
        UpdateAges();
        foreach (var line in added)
            Draw(line, isNewest: true);
        m_newest = IdOf(lines[^1]);
        List.Stack();
        if (!readsOlder)
        {
            List.ShowEnd();
            Chat.ClearChannelRed(m_channel);
        }
        ShowNewChatTips(readsOlder ? added.Count : 0);
    }

    void UpdateAges()
    {
        m_lastAges = Time.RealNow;
        foreach (var item in List.Lines)
            item.GetComponent<XChatItemBase>()!.UpdateAge();
    }

    void CleanList()
    {
        List.Clear();
        (m_oldest, m_newest, m_lastTime) = (null, null, double.MinValue);
    }

    void Draw(JsonTree line, bool isNewest)
    {
        var all = Chat.GetChatList(m_channel);
        var time = all.IndexOf(line) is > 0 and var place && ChatController.IsTimeTag(all[place - 1]) ? all[place - 1] : null;
        var lines = new List<(Template Template, JsonTree Record)>();
        if (TemplateOf(line) is { } template)
            lines.Add((template, line));
        if (time is not null)
            lines.Insert(isNewest ? 0 : lines.Count, (chat_time_cell, time));
        if (line.GetBool("isSystem"))
            UIMgr.instance.OnEvent(UIStrongestUnion.Name, nameof(UIStrongestUnion.UpdateUIInfo));
        foreach (var (kind, record) in lines)
        {
            var item = List.Add(kind, isNewest);
            item.Name = IdOf(record);
            item.GetComponent<XChatItemBase>()!.SetItem(m_channel, record, OnChatClick);
        }
    }

    /// <summary>How a line looks; null for one that doesn't show.</summary>
    Template? TemplateOf(JsonTree line)
    {
        if (line.GetBool("isSystem"))
            return line.GetBool("golden_egg") ? golden_egg_big_reward : sysChat;
        var isOwn = line.GetString("uid") == Lord.uidk;
        return line.GetString("json") == ""
            ? isOwn ? normalChatRight : normalChat
            : ChatController.CardOf(line).GetString("chatType") switch
            {
                ChatCard.Report => emailChat,
                ChatCard.Proposal => proposeChat,
                ChatCard.HeroWish => heroFightChat,
                ChatCard.Egg => isOwn ? golden_egg_right : golden_egg,
                _ => null,
            };
    }

    /// <summary>The lines of the channel without the times between them.</summary>
    static List<JsonTree> Lines() => Chat.GetChatList(m_channel).FindAll(ChatController.Shows);

    static string IdOf(JsonTree line) => line.GetString("msgId");

    void OnChatClick(JsonTree data) { }

    void ShowNewChatTips(int count)
    {
        xSubObject("ContainerNewChatTips").SetActive(count > 0);
        xLabel("ContainerNewChatTips/Label").SetText(Localization.Get("Maincity_271", count));
        ShowEggTip();
    }

    /// <summary>The lines make room for it.</summary>
    void ShowEggTip()
    {
        var (tip, isWaiting) = (xSubObject("ContainerEggTip"), Chat.HasUnclaimedGoldEgg(true));
        tip.SetActive(isWaiting);
        xSubObject("talk").ShowHead(isWaiting);
    }
}
