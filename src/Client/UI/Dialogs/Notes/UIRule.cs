namespace Crownmere;

/// <summary>Explains the rules of a feature in a text of any length that scrolls. Only what can be seen of it is drawn.</summary>
public sealed class UIRule : XUI
{
    /// <summary>Features whose rules are known here; for all others the caller brings the text.</summary>
    public enum RULE_TYPE
    {
        COMMON, UNION_HELP, ALCHEMY, WONDER_PROVINC, SHIP_SHOP, SEVENDAY_RULE, USE_STAMINA, UNION_GIF_RULE, LEGION_RULE, Level, FRIEND,
        ADVANCED_ARENA,
    }

    const int labelNum = 10, lengthLimit = 5000, LeastHeight = 160;

    static readonly Dictionary<RULE_TYPE, string[]> s_texts = new()
    {
        [RULE_TYPE.UNION_HELP] = ["clan_function_45"],
        [RULE_TYPE.ALCHEMY] = ["alchemy_9"],
        [RULE_TYPE.WONDER_PROVINC] = ["Maincity_105"],
        [RULE_TYPE.SHIP_SHOP] = ["ship_function_11", "ship_function_12", "ship_function_13"],
        [RULE_TYPE.SEVENDAY_RULE] = ["Sdaytask_rule_tips"],
        [RULE_TYPE.LEGION_RULE] = ["new_legion_tips1"],
        [RULE_TYPE.Level] = ["Hangup_Desc"],
        [RULE_TYPE.FRIEND] = ["Friend_System_tips1"],
        [RULE_TYPE.ADVANCED_ARENA] = ["arenaDesc"],
    };

    readonly List<Label> m_labels = [];
    Panel m_panel = null!;

    public UIRule() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <param name="type">A <see cref="RULE_TYPE"/>; -1 for the caller's own text.</param>
    /// <param name="message">A ready text.</param>
    /// <param name="title">Text key.</param>
    public static void Show(int type, string message, string title) => UIMgr.instance.ShowUI("RuleUI",
        JsonTree.Create("type", type, "message", message, "title", title, "is_list", false));

    /// <summary>Shows ready paragraphs, at most ten.</summary>
    public static void Show(List<string> msg_list, string title) => UIMgr.instance.ShowUI("RuleUI",
        JsonTree.Create("msg_list", msg_list, "title", title, "is_list", true));

    public override void OnStart()
    {
        m_panel = xWidget<Panel>("DescPanel");
        m_panel.OnClipMove = OnMove;
        xWidget<XList>("texts").Fill(Enumerable.Range(0, labelNum), (label, i) =>
        {
            label.Name = "desc" + i;
            m_labels.Add(label.GetComponent<Label>()!);
        });
    }

    public override void OnShow(XEvent e)
    {
        xLabel("titleBG").SetTextKey(e.ps.GetString("title"));
        if (e.ps.GetBool("is_list"))
            UpdateText(e.ps.GetStringList("msg_list"));
        else
            UpdateText(s_texts.TryGetValue((RULE_TYPE)e.ps.GetInt("type"), out var keys)
                ? string.Join('\n', keys.Select(static key => Localization.Get(key)))
                : e.ps.GetString("message"));
    }

    /// <summary>Spreads a text over the labels.</summary>
    void UpdateText(string message) => Fill([.. message.Chunk(lengthLimit).Take(labelNum)
        .Select(static piece => RemoveStartString(RemoveStartString(new(piece), "[-]"), "\n"))]);

    void UpdateText(List<string> msgList) => Fill([.. msgList.Take(labelNum).Select(static text => RemoveStartString(text, "\n"))]);

    static string RemoveStartString(string str, string startStr) =>
        str.StartsWith(startStr, StringComparison.Ordinal) ? str[startStr.Length..] : str;

    void Fill(List<string> texts)
    {
        var height = 0;
        for (var i = 0; i < labelNum; i++)
        {
            var label = m_labels[i];
            label.Text = texts.ElementAtOrDefault(i) ?? "";
            label.gameObject.LocalPosition = new(0, -height, 0);
            height += label.Text == "" ? 0 : label.Height;
        }
        // The sheet is as high as all texts, so that the view knows how far it goes down to those that don't show yet.
        xWidget<Widget>("texts").Height = height;
        topFrame!.FitTo(m_panel.GetComponent<ScrollView>()!, height, LeastHeight);
        OnMove(m_panel);
    }

    /// <summary>Switches on the labels that lie in the window of the scroll view, and no others.</summary>
    void OnMove(Panel panel)
    {
        var corners = panel.WorldCorners;
        var (bottom, top) = (Height(corners[0]), Height(corners[2]));
        foreach (var label in m_labels)
        {
            var y = Height(label.gameObject.Position);
            label.gameObject.SetActive(label.Text != "" && y >= bottom && y - label.Height <= top);
        }

        float Height(Vector3 place) => topFrame!.ToLocal(place).Y;
    }
}
