namespace Crownmere;

/// <summary>Short messages that go away by themselves: the last three, the newest first.</summary>
public sealed class UIAutoHiddenMessage : XUI
{
    const float m_delayTime = 5;
    const int LineLength = 46;

    /// <summary>So much higher they show over a battle: above those who fight, and at its end between the banner and the winner.</summary>
    const float AboveBattle = 226, UnderBanner = 140;

    readonly List<MsgData> m_msg_list = [];

    /// <summary>What the player was asked to do; "" when his next tap ends nothing.</summary>
    string m_request = "";

    /// <summary>A window has opened since, and would hide what is still to be read.</summary>
    bool m_mayBeCovered;

    public UIAutoHiddenMessage() => m_uiType = UI_TYPE.TOP;

    public override void OnStart()
    {
        m_msg_list.AddRange(xSubObject("xlist").Children.Select(static slot => new MsgData(slot)));
        StartSmartUpdate();
        UIMgr.instance.eventService.SetEventListener("ui_show", this, _ => m_mayBeCovered = true);
        Touches.Clicked += OnTap;
    }

    protected override void OnDestroy() => Touches.Clicked -= OnTap;

    public override void OnShow(XEvent e)
    {
        AddMessage(Localization.Get(e.ps.GetString("msg")), e.ps.GetBool("show_icon"));
        Place();
        m_request = e.ps.GetBool("isRequest") ? m_msg_list[0].Text : "";
    }

    public override void SmartUpdate()
    {
        if (m_mayBeCovered)
        {
            UIMgr.instance.BringFront(this);
            Place();
        }
        m_mayBeCovered = false;
        // What is said on the way is read on arrival.
        foreach (var slot in m_msg_list)
            slot.Show(slot.Text, UICloudLoading.IsViewCovered ? Time.RealNow + m_delayTime : slot.End, slot.ShowIcon);
    }

    public override void OnClose(XEvent e)
    {
        foreach (var slot in m_msg_list)
            slot.Show("", 0, false);
    }

    public void AddMessage(string msg, bool show_icon)
    {
        if (msg == "")
            return;
        for (var i = m_msg_list.Count - 1; i > 0; i--)
            m_msg_list[i].Show(m_msg_list[i - 1].Text, m_msg_list[i - 1].End, m_msg_list[i - 1].ShowIcon);
        m_msg_list[0].Show(AutoLine(msg, LineLength), Time.RealNow + m_delayTime, show_icon);
    }

    /// <summary>
    /// Over a battle they show higher, and where they would hide the title of a window, above that. They stay there while they are read,
    /// also when the window closes.
    /// </summary>
    void Place()
    {
        var rise = UIMgr.instance.GetCurrentFullScreenUI() is not CombatScreen ? 0
            : GlobalManager.isBattleEnd ? UnderBanner : AboveBattle;
        var slots = xSubObject("xlist").Children.Where(static slot => slot.ActiveSelf).ToList();
        if (slots.Count > 0 && UIMgr.instance.GetFrontUI()?.topFrame is { } window && window.Find("TitleBG") is { Active: true } title)
        {
            // Where it lies in the window, which may still grow.
            var (place, taken) = (window.LocalPosition.Y, Widget.Surround(window, title));
            var (low, high) = (Widget.Surround(gameObject, slots[^1]).Min.Y, Widget.Surround(gameObject, slots[0]).Max.Y);
            rise = low < place + taken.Max.Y && high > place + taken.Min.Y ? place + taken.Max.Y - low : 0;
        }
        gameObject.LocalPosition = new(0, rise, 0);
    }

    void OnTap(GameObject tapped)
    {
        if (m_request != "")
            m_msg_list.Find(slot => slot.Text == m_request)?.Show("", 0, false);
        m_request = "";
    }

    /// <summary>Breaks a text into lines of at most so many letters, between words where there are blanks.</summary>
    public static string AutoLine(string msg, int max_len)
    {
        var lines = new List<string>();
        while (msg.Length > max_len)
        {
            var end = msg.LastIndexOf(' ', max_len) is > 0 and var blank ? blank : max_len;
            lines.Add(msg[..end]);
            msg = msg[end..].TrimStart(' ');
        }
        return string.Join('\n', [.. lines, msg]);
    }

    /// <summary>One place for a message.</summary>
    sealed class MsgData(GameObject slot)
    {
        readonly Label m_label = slot.GetSubObjectWidget<Label>("Label");

        public string Text => m_label.Text;

        /// <summary>When the message goes away. A fast battle leaves no less time to read it.</summary>
        public double End { get; private set; }

        public bool ShowIcon { get; private set; }

        public void Show(string text, double end, bool icon)
        {
            (End, ShowIcon) = (end, icon);
            m_label.Text = end > Time.RealNow ? text : "";
            slot.Find("megSp")?.SetActive(icon);
            slot.SetActive(m_label.Text != "");
        }
    }
}
