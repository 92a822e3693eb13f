using System.Collections;

namespace Crownmere;

/// <summary>Lets announcements run across the main screen, one after the other.</summary>
public sealed class UIHorseRaceLamp : XUI
{
    const string Name = "HorseRaceLampUI";

    /// <summary>Units a second.</summary>
    const float Speed = 150;

    const int LongestWord = 28;

    /// <summary>What still waits; it outlives the screen, but not the player.</summary>
    static List<JsonTree> m_msgList => Chat.WaitingNews;

    bool isScrolling;

    public UIHorseRaceLamp() => (m_uiType, m_clickThrough) = (UI_TYPE.TOP, true);

    /// <summary>It would lie over the buttons of a window or of the drawer.</summary>
    static bool IsCovered => UIMgr.instance.alreadyShowPanel() || UIMain.HasOpenDrawer;

    Label Text => xLabel("m_Txt");

    /// <summary>Whether anything waits until the main screen shows again. Nothing does for a player who is leaving.</summary>
    public static bool HasNotices => GlobalManager.main_actor is not null && m_msgList.Count > 0;

    public override void OnStart()
    {
        xLabel("head").SetText($"[{Localization.Get("word_system")}]");
        xSubObject("HorseRaceLampMask").SetListener(_ => LinkUrl(), "NULL");
    }

    public override void OnShow(XEvent e)
    {
        if (!isScrolling)
            xSubObject("Container").SetActive(false);
        AddMessage(e.ps.GetSubJsonTree("msg"));
    }

    public override void OnClose(XEvent e) => isScrolling = false;

    public void AddMessage(JsonTree? msg)
    {
        if (msg is not null)
            m_msgList.Add(msg);
        // Those of the same rank keep their order.
        var sorted = m_msgList.OrderBy(static message => message.GetInt("sort")).ToList();
        m_msgList.Clear();
        m_msgList.AddRange(sorted);
        if (isScrolling || !HasNotices || !UIMgr.instance.IsUIActive(UIMain.Name))
            return;
        isScrolling = true;
        StartRoutine(Scroll());
    }

    IEnumerator Scroll()
    {
        // Messages of the same moment begin in their order.
        yield return null;
        var width = xWidget<Panel>("HorseRaceLampMask").Width;
        while (HasNotices)
        {
            if (IsCovered)
            {
                // Meanwhile somebody else may have shown what waits.
                yield return null;
                continue;
            }
            Text.Text = WordsOf(m_msgList[0]);
            m_msgList.RemoveAt(0);
            // News that lead nowhere don't keep anybody from what lies below.
            xSubObject("HorseRaceLampMask").GetComponent<Collider>()!.Enabled = Text.Text.Contains("[url=");
            var way = width + Text.Width;
            Text.gameObject.LocalPosition = Text.gameObject.LocalPosition with { X = width / 2f };
            TweenPosition.Begin(Text.gameObject, way / Speed, Text.gameObject.LocalPosition - new Vector3(way, 0, 0));
            for (var end = Time.Now + way / Speed; Time.Now < end;)
            {
                xSubObject("Container").SetActive(!IsCovered);
                yield return null;
            }
        }
        xSubObject("Container").SetActive(false);
        isScrolling = false;
    }

    static string WordsOf(JsonTree message)
    {
        var text = Localization.Get(message.GetString("content")).ReplaceLineEndings("");
        return message.GetEnum<NoticeKind>("tpId") == NoticeKind.KingsWord && text.Length > LongestWord
            ? text[..LongestWord] + "..." : text;
    }

    void LinkUrl() => TextLinks.Follow(Text, ChatLinks.Commands(CloseUI));
}
