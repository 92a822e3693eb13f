namespace Crownmere;

/// <summary>A line that comes from a lord: his face, his name with all that belongs to it, and when he spoke.</summary>
public class XChatItemPlayer : XChatItemBase
{
    /// <summary>From this post on, a member's post shows beside his alliance.</summary>
    const int FirstPostShown = 8;

    protected ChatType m_channel { get; private set; }

    protected bool IsOwn => m_chatInfo.GetString("uid") == Lord.uidk;

    /// <summary>Whether lords of other kingdoms are marked in the kingdom's chat.</summary>
    protected virtual bool MarksKingdoms => true;

    /// <summary>Faces are let go while they are out of sight.</summary>
    protected override void OnEnable()
    {
        base.OnEnable();
        if (!m_chatInfo.IsEmpty())
            UpdateHead(m_chatInfo);
    }

    public override void SetItem(ChatType channel, JsonTree chatInfo, XCallbackFunc cb)
    {
        (m_channel, m_chatInfo) = (channel, chatInfo);
        UpdateName(chatInfo);
        UpdateTime(chatInfo);
        UpdateHead(chatInfo);
    }

    public virtual void UpdateName(JsonTree chatInfo)
    {
        xLabel("name").SetText((Kingdom(chatInfo) is { } k ? $"#{k} " : "") + SenderName(chatInfo)
            + (chatInfo.GetString("nickname") is { Length: > 0 } nickname ? $"{Tints.Better} {Markup.Escape(nickname)}[-]" : ""));
        var country = chatInfo.GetString("countryCode");
        xSubObject("FlagInfo").SetActive(country != "");
        if (country != "")
            xWidget<Sprite>("FlagInfo").SetSpriteName("flag_" + country);
        LordTitles.Show(xSubObject("topInfo"), JsonTree.Create("unionTitle", chatInfo.GetInt("unionTitle"),
            "titleId", chatInfo.GetInt("title"),
            "ancientTitle", chatInfo.GetInt("ancientTitle"), "ancientTitleEndTime", chatInfo.GetInt("ancientTitleEndTime"),
            "ancientTitleKid", chatInfo.GetInt("ancientTitleKid")));
    }

    public override void UpdateAge() => UpdateTime(m_chatInfo);

    public virtual void UpdateTime(JsonTree chatInfo)
    {
        xLabel("time").SetText(GetTimeStr(chatInfo, Now));
        xWidget<UIGridEx>("topInfo").Reposition();
    }

    public virtual void UpdateHead(JsonTree chatInfo)
    {
        var (head, uid) = (xWidget<XLordHeadIcon>("LordHeadNew"), chatInfo.GetString("uid"));
        if (IsOwn)
            head.SetHead2(Lord.head, uid, chatInfo.GetInt("pHead"), Lord.headBox, Lord.lordHeadSkinId);
        else
            head.SetHead2(LastHead(uid) ?? chatInfo.GetString("head"), uid, chatInfo.GetInt("pHead"),
                chatInfo.GetString("headBox"), chatInfo.GetString("lordShow"));
        head.SetListener(_ => UIChatInfo.Show(chatInfo));
        xSubObject("vip").SetActive(m_channel == ChatType.Union && chatInfo.GetInt("vipLv") > 0);
        xLabel("vip/Label").SetText($"VIP {chatInfo.GetInt("vipLv")}");
        xWidget<UIGridEx>("topInfo").Reposition();
    }

    /// <summary>A lord with his alliance, and his post there when it is a high one.</summary>
    public static string SenderName(JsonTree chatInfo)
    {
        var post = chatInfo.GetInt("grade");
        var alliance = !chatInfo.ContainsKey("gSN") ? "" : $"[{chatInfo.GetString("gSN")}]"
            + (post < FirstPostShown ? "" : $"[{Localization.Get($"clan_rank{post}")}]");
        return Markup.Escape(alliance + chatInfo.GetString("name"));
    }

    /// <summary>The kingdom of a lord who comes from another one than the player; null for his own.</summary>
    string? Kingdom(JsonTree chatInfo)
    {
        if (m_channel == ChatType.CurLang)
        {
            var nation = chatInfo.GetString("k");
            return chatInfo.GetInt("k") >= 1 && nation != Lord.nation_id ? nation : null;
        }
        return MarksKingdoms && m_channel is ChatType.World or ChatType.Ancient_Pre_K && chatInfo.ContainsKey("perKid")
            && chatInfo.GetInt("perKid") != WorldMap.GetHomeKid() ? chatInfo.GetString("perKid") : null;
    }

    /// <summary>A lord who has changed his face wears the new one everywhere.</summary>
    string? LastHead(string uid) => Chat.GetChatList(m_channel).FindLast(line => line.GetString("uid") == uid)?.GetString("head");
}
