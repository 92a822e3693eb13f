namespace Crownmere;

/// <summary>Somebody with an offer, who walks to and fro in the city and calls out now and then. A tap leads to what he offers.</summary>
public sealed class XMoveHero : XSmartBehaviour
{
    const float LeastRest = 2, MostRest = 7;
    const int LeastSilence = 10, MostSilence = 20;

    /// <summary>For so long he waits for a player who was led to him.</summary>
    const float LongestWait = 20;

    /// <summary>How far the bubble may move aside, and how close it comes to the edge of the screen.</summary>
    const float MostAside = 80, EdgeGap = 6;

    GameObject? m_bubble;
    Vector2 m_from, m_to;
    double m_waitsUntil;
    int m_nextTalk;
    int? m_end;
    bool m_isWalking;

    CityWalker Walker => GetComponent<CityWalker>()!;

    public void Init(string who, Vector2 from, Vector2 to, string text)
    {
        (Walker.Who, m_from, m_to) = (who, from, to);
        m_bubble = gameObject.GetElement("desc");
        gameObject.GetWidget<Label>("desc/DescLab").Text = Localization.Get(text);
        Walker.PutAt(from);
        Wait();
        if (text == "")
            return;
        m_waitInterval = 1;
        StartSmartUpdate();
    }

    /// <summary>Shows how long his offer lasts; he may come back with another one.</summary>
    public void ShowEnd(int end)
    {
        if (m_end == end)
            return;
        m_end = end;
        var time = gameObject.GetElement("time");
        time.SetActive(end > Now);
        if (end > Now)
            time.GetWidget<XCountdown>("left").StartCountdown(end - Now, () =>
            {
                time.SetActive(false);
                UIMainCity.SendUpdateSceneItem();
            });
    }

    public override void SmartUpdate()
    {
        if (Now < m_nextTalk)
            return;
        m_nextTalk = Now + GlobalManager.random.Next(LeastSilence, MostSilence);
        m_bubble?.SetActive(!m_bubble.ActiveSelf);
    }

    /// <summary>What he says can be read also when he stands at the edge of the screen.</summary>
    protected override void LateUpdate()
    {
        base.LateUpdate();
        if (m_bubble is not { ActiveSelf: true })
            return;
        var at = UIMgr.UIWorldPosToDesktopPos(gameObject.Position).X;
        var most = (Desktop.Size.X - m_bubble.GetComponent<Widget>()!.Width) / 2 - EdgeGap;
        var aside = MathF.Round(Math.Clamp(Math.Clamp(at, -most, most) - at, -MostAside, MostAside));
        if (m_bubble.LocalPosition.X != aside)
            m_bubble.LocalPosition = m_bubble.LocalPosition with { X = aside };
    }

    /// <summary>Stands still for a while. Who walks on is hard to tap.</summary>
    public void StandStill()
    {
        m_waitsUntil = Time.Now + LongestWait;
        if (m_isWalking)
            Walker.Walk([Walker.Place], Wait);
    }

    void Wait()
    {
        m_isWalking = false;
        // A walk of no length lets him face the viewer.
        Walker.Walk([Walker.Place], null);
        // A routine would end with the city's screen, and he would stand for ever.
        CallLater(LeastRest + GlobalManager.random.NextSingle() * (MostRest - LeastRest), Go);
    }

    void Go()
    {
        if (Time.Now < m_waitsUntil)
        {
            Wait();
            return;
        }
        m_isWalking = true;
        (m_from, m_to) = (m_to, m_from);
        Walker.Walk([m_from], Wait);
    }
}
