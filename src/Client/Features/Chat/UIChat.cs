namespace Crownmere;

/// <summary>The chat: what was said in a channel, the newest at the bottom, and a field to answer.</summary>
public sealed partial class UIChat : XUI
{
    public const string Name = "ChatUI";

    /// <summary>The lines of the list by what they show; those of the player himself stand at the right.</summary>
    public Template normalChat = null!, normalChatRight = null!, sysChat = null!, chat_time_cell = null!, emailChat = null!,
        proposeChat = null!, heroFightChat = null!, golden_egg = null!, golden_egg_right = null!, golden_egg_big_reward = null!;

    static readonly Dictionary<string, ChatType> s_tabs = new()
    {
        ["world"] = ChatType.World, ["union"] = ChatType.Union, ["local"] = ChatType.CurLang, ["ancient_pre_k"] = ChatType.Ancient_Pre_K,
    };

    /// <summary>The tab that was handled last; a click on it again changes nothing.</summary>
    string? lastChannelName;

    public UIChat() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    static ChatType m_channel
    {
        get => Chat.chat_channel;
        set => Chat.chat_channel = value;
    }

    UIToggleEx toggle => xWidget<UIToggleEx>("Toggle");

    /// <param name="text">Stands in the field already, such as a place to tell of.</param>
    public static void Show(string text) => UIMgr.instance.ShowUI(Name, JsonTree.Create("text", text));

    public override void OnStart()
    {
        StartInput();
        xButton("btnSet").SetListener(static _ => UISetChatRemind.Show());
        xButton("ContainerNewChatTips").SetListener(_ =>
        {
            List.ShowEnd();
            Chat.ClearChannelRed(m_channel);
            ShowNewChatTips(0);
        });
        xButton("ContainerEggTip").SetListener(static _ => UIGoldenEggRecive.ShowUI());
        toggle.SetListener(OnTab);
        PlayerEvents.SetEventListener("new_chat", this, OnNewChat);
        PlayerEvents.SetEventListener("update_chat", this, OnChanged);
        PlayerEvents.SetEventListener("UpdateChatChannelShow", this, OnChannels);
        PlayerEvents.SetEventListener(CommonEventName.Update_Chat_Remind_Tip, this, OnUpdateChatTip);
        PlayerEvents.SetEventListener(CommonEventName.Update_Chat_Channel, this, OnUpdateChatPanel);
        PlayerEvents.SetEventListener(CommonEventName.Update_Chat_Bg, this, OnColours);
        RefreshOn("chat_forbid");
    }

    public override void OnShow(XEvent e)
    {
        Chat.CheckChatList();
        ShowNewChatTips(0);
        UpdateShowChannel();
        if (!Features.CheckFeatureIsUnlock("UNION"))
            m_channel = ChatType.World;
        ShowText(e.ps.GetString("text"));
        lastChannelName = null;
        toggle.SetTab(s_tabs.First(static tab => tab.Value == m_channel).Key, true);
        m_waitInterval = 0.05f;
        StartSmartUpdate();
        ZemBridge.Quietly(() => Chat.UserForbid(WhileOpen(_ => UpdateUserForbidStatus())));
    }

    public override void OnClose(XEvent e)
    {
        CleanList();
        lastChannelName = null;
        PlayerEvents.FireEvent(CommonEventName.Update_Chat_Channel);
    }

    /// <summary>A ban begins and ends while the player looks, too.</summary>
    protected override void Refresh() => UpdateUserForbidStatus();

    /// <summary>Whoever has no alliance is shown where to find one.</summary>
    void OnTab()
    {
        var name = toggle.currentTab?.gameObject.Name ?? "";
        if (!s_tabs.TryGetValue(name, out var channel))
            return;
        m_channel = channel;
        if (channel == ChatType.Union && !Features.CheckFeatureIsUnlock("UNION"))
        {
            Features.ShowUnlockTip("UNION", false);
            toggle.SetTab("world", true);
            return;
        }
        if (channel == ChatType.Union && !Alliance.isJoinUnion)
        {
            m_channel = ChatType.World;
            UIStrongestUnionJoin.Show(false);
            CloseUI();
            return;
        }
        xLabel("title").SetText(Title(channel));
        UpdateBgColor();
        if (name != lastChannelName)
        {
            CleanList();
            ShowDraft();
            Emoji.SetActive(false);
            Chat.ClearChannelRed(channel);
        }
        lastChannelName = name;
        ShowNewChatTabEffect();
        m_lastTime = double.MinValue;
        SmartUpdate();
    }

    static string Title(ChatType channel) => channel switch
    {
        ChatType.World when ChatController.OPEN_ANCIENT_CHANNEL => Localization.Get("word_ANCIENT"),
        ChatType.Union => Localization.Get("Maincity_1_29"),
        ChatType.CurLang => Localization.Get("word_localChannel") + Localization.Get("word_chat2"),
        _ => Localization.Get("Maincity_1_28"),
    };

    /// <summary>In the ancient realm there are four channels, else three.</summary>
    void UpdateShowChannel()
    {
        var isOpen = ChatController.OPEN_ANCIENT_CHANNEL;
        xSubObject("Toggle/ancient_pre_k").SetActive(isOpen);
        xLabel("Toggle/world/Label").SetText(Localization.Get(isOpen ? "word_ANCIENT" : "word_KINGDOM"));
        toggle.RefreshTab();
    }

    /// <summary>A dot on each tab behind which something new was said, if the player wants to know.</summary>
    void ShowNewChatTabEffect()
    {
        foreach (var (name, channel) in s_tabs)
            xSubObject($"Toggle/{name}/point").SetActive(
                channel != m_channel && Chat.GetChannelRedNum(channel) > 0 && Chat.GetNeedRemind(ChatController.GetSetKey(channel)));
    }

    void UpdateBgColor()
    {
        var id = Chat.value_color.GetString(ChatController.GetSetKeyColor(m_channel));
        var picture = ConfigManager.GetRow("chat_bg", id).GetString("chat");
        xWidget<Sprite>("bg_color").SetSpriteName(picture == "" ? "bg_jiemiandi" : picture);
    }

    void OnNewChat(XEvent e)
    {
        if (e.ps.GetBool("isBetween"))
            CleanList();
        else
            AddNewChat();
    }

    void OnChanged(XEvent e) => ShowChanges(e.ps.GetStringList("mids"));

    /// <summary>The player has chosen which channels tell him of news.</summary>
    void OnChannels(XEvent e)
    {
        UpdateShowChannel();
        ShowNewChatTabEffect();
    }

    void OnUpdateChatTip(XEvent e) => ShowNewChatTabEffect();

    void OnColours(XEvent e) => UpdateBgColor();

    /// <summary>The player has left his alliance. What he was writing to his allies isn't meant for all.</summary>
    void OnUpdateChatPanel(XEvent e)
    {
        if (lastChannelName != "union")
            return;
        m_input.Value = "";
        toggle.SetTab("world", true);
    }
}
