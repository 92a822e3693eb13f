namespace Crownmere;

/// <summary>Somebody with an offer, who walks to and fro in the city and calls out now and then. A tap leads to what he offers.</summary>
public sealed class XMoveHero : XSmartBehaviour
{
    const float LeastRest = 2, MostRest = 7;
    const int LeastSilence = 10, MostSilence = 20;

    // What figures do must never change what the game draws by lot.
    static readonly Random s_random = new();

    Vector2 m_from, m_to;
    int m_nextTalk;

    CityWalker Walker => GetComponent<CityWalker>()!;

    /// <param name="end">When the offer ends.</param>
    public void Init(string who, Vector2 from, Vector2 to, string text, int end)
    {
        (Walker.Who, m_from, m_to) = (who, from, to);
        gameObject.GetWidget<Label>("desc/DescLab").Text = Localization.Get(text);
        Walker.PutAt(from);
        Wait();
        var time = gameObject.GetElement("time");
        time.SetActive(end > Now);
        if (end > Now)
            time.GetComponent<XCountdown>()!.StartCountdown(end - Now, () => time.SetActive(false));
        if (text == "")
            return;
        m_waitInterval = 1;
        StartSmartUpdate();
    }

    public override void SmartUpdate()
    {
        if (Now < m_nextTalk)
            return;
        m_nextTalk = Now + s_random.Next(LeastSilence, MostSilence);
        var bubble = gameObject.GetElement("desc");
        bubble.SetActive(!bubble.ActiveSelf);
    }

    void Wait()
    {
        // A walk of no length lets him face the viewer.
        Walker.Walk([new(gameObject.LocalPosition.X, gameObject.LocalPosition.Y)], null);
        // A routine would end with the city's screen, and he would stand for ever.
        CallLater(LeastRest + s_random.NextSingle() * (MostRest - LeastRest), () =>
        {
            (m_from, m_to) = (m_to, m_from);
            Walker.Walk([m_from], Wait);
        });
    }
}
