using System.Text;

namespace Crownmere;

/// <summary>
/// A lord's name with what stands around it: kingdom, alliance, title, nickname and level. A colour is a tag such as "[FFE5C4]".
/// <code>row.GetWidget&lt;XPlayerName&gt;("lord").SetName(name, gs_name: alliance, k: kingdom);</code>
/// </summary>
public sealed class XPlayerName : XSmartBehaviour
{
    static readonly StringBuilder m_builder = new();

    public bool m_show_flag
    {
        get => Part<Sprite>("flag") is { gameObject.Active: true };
        set => Part<Sprite>("flag")?.gameObject.SetActive(value);
    }

    Label? Text => Part<Label>("name");

    protected override void Awake() => m_show_flag = false;

    /// <param name="lv">0 to leave it out.</param>
    /// <param name="flag_code">The flag shows only by <see cref="ShowFlag"/>.</param>
    /// <param name="g_title">A title that stands behind the alliance.</param>
    /// <param name="k">The kingdom; 0 for the player's own.</param>
    public void SetName(string player_name, string nick_name = "", string gs_name = "", int lv = 0, string lv_bbc = "",
        string flag_code = "", string player_name_bbc = "", string nick_name_bbc = "", string gs_name_bbc = "", string g_title = "",
        string g_title_bbc = "",
        int k = 0, string k_bbc = "") => Text.SetText(CreatePlayerString(player_name, nick_name, gs_name, lv, lv_bbc,
            player_name_bbc, nick_name_bbc, gs_name_bbc, g_title, g_title_bbc, k, k_bbc));

    /// <summary>A lord's name with what stands around it, for texts elsewhere.</summary>
    public static string CreatePlayerString(string player_name, string nick_name = "", string gs_name = "", int lv = 0, string lv_bbc = "",
        string player_name_bbc = "", string nick_name_bbc = "", string gs_name_bbc = "", string g_title = "", string g_title_bbc = "",
        int k = 0, string k_bbc = "")
    {
        m_builder.Clear();
        if (k != 0)
            m_builder.Append(k_bbc).Append('#').Append(k).Append("[-]");
        foreach (var (color, name) in (ReadOnlySpan<(string, string)>)[(gs_name_bbc, gs_name), (g_title_bbc, g_title)])
            if (name != "")
                m_builder.Append('[').Append(color).Append(Markup.Escape(name)).Append("[-]]");
        m_builder.Append(player_name_bbc).Append(Markup.Escape(player_name)).Append("[-]");
        if (nick_name != "")
            m_builder.Append(nick_name_bbc).Append(Markup.Escape(nick_name)).Append("[-]");
        if (lv != 0)
            m_builder.Append(' ').Append(lv_bbc).Append(BuildingStars.Level(lv)).Append("[-]");
        return m_builder.ToString();
    }

    /// <summary>The player's own lord. The first switches say what stands around his name.</summary>
    public void SetSelfName(bool nick_name = false, bool gs_name = false, bool lv = false, bool flag_code = false, bool g_title = false,
        string player_name_bbc = "", string nick_name_bbc = "", string gs_name_bbc = "", string g_title_bbc = "", string lv_bbc = "") =>
        SetName(Lord.lordName, nick_name ? Lord.lordNickName : "", gs_name ? Lord.gshortname : "", lv ? Lord.lordLv : 0, lv_bbc,
            player_name_bbc: player_name_bbc, nick_name_bbc: nick_name_bbc, gs_name_bbc: gs_name_bbc, g_title_bbc: g_title_bbc);

    /// <summary>A name behind the short one of its alliance, "[TAG]Name", ready for a label.</summary>
    public static string WithTag(string? tag, string name) => Markup.Escape(string.IsNullOrEmpty(tag) ? name : $"[{tag}]{name}");

    /// <summary>The tag of a colour that is written as six digits.</summary>
    public static string GetBBColor(string bbc) => bbc == "" ? "" : $"[{bbc}]";

    public void SetTextColor(string bbc) => SetTextColor(XColorTable.BBCodeToColor(bbc));

    public void SetTextColor(Color colour)
    {
        if (Text is { } text)
            text.Color = colour;
    }

    public void CleanColor() => SetTextColor(Color.White);

    /// <summary>1 for a man, 2 for a woman, 0 for nobody's business.</summary>
    public void SetSex(int sex)
    {
        if (Part<Sprite>("sex") is not { } sign)
            return;
        sign.gameObject.SetActive(sex != 0);
        if (sex != 0)
            sign.SetSpriteName(sex == 1 ? "nan" : "nv");
    }

    public void ShowFlag(string flag_code)
    {
        m_show_flag = true;
        Part<Sprite>("flag").SetSpriteName("flag_" + flag_code);
    }

    T? Part<T>(string name) where T : class => gameObject.Find(name)?.GetComponentInChildren<T>(inactiveToo: true);
}
