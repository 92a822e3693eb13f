namespace Crownmere;

/// <summary>A letter in a talk between two lords.</summary>
public sealed class XLetter : XChatItemWords
{
    static readonly Dictionary<string, Action<List<string>>> s_links = new(ChatLinks.Commands(UIReadPersonEmail.Leave))
    {
        // The post closes also when the rally is over.
        ["SHOW_RALLY"] = static arguments =>
        {
            ChatLinks.ShowRally(arguments, UIReadPersonEmail.Leave);
            MailReader.CloseLists();
        },
        // A letter shows all that goes on now, and points at the digging.
        ["INDIAN_ARROWHEADS"] = static _ =>
        {
            UIReadPersonEmail.Leave();
            ChatLinks.IfUnlocked("INDIAN_ARROWHEADS", static () => UIActivity.Show("INDIAN_ARROWHEADS"));
        },
    };

    XCallbackFunc? m_report;

    protected override Dictionary<string, Action<List<string>>> Links => s_links;

    /// <param name="letter">As a line of the chat; "title" is what stands above it.</param>
    /// <param name="cb">Reports the letter.</param>
    public override void SetItem(ChatType channel, JsonTree letter, XCallbackFunc cb)
    {
        m_report = cb;
        base.SetItem(channel, letter, cb);
    }

    public override void UpdateName(JsonTree letter) => xLabel("name").SetText(letter.GetString("title"));

    /// <summary>The time stands between letters that lie apart.</summary>
    public override void UpdateTime(JsonTree letter) { }

    public override void UpdateHead(JsonTree letter)
    {
        var (head, uid) = (xWidget<XLordHeadIcon>("LordHeadNew"), letter.GetString("uid"));
        if (IsOwn)
            head.SetSelfHead();
        else
            head.SetHead2(letter.GetString("head", "H21")!, uid, letter.GetInt("p_head"), letter.GetString("head_box"),
                letter.GetString("lordShow"));
        head.SetListener(_ =>
        {
            if (IsOwn)
                UILordInfo.Show();
            else
                UIViewLordInfo.Show(uid);
        });
    }

    protected override void Report() => m_report?.Invoke(m_chatInfo);
}
