/*
 * Plays the show of a draw's cards on one TimeSequence. ShowCards clears the last show, takes up
 * to ten cards from fixed places or more from a list, dresses them, and then schedules their
 * growing, their turning and at last the buttons. Turn pauses that sequence when a hero appears,
 * and GoOn resumes it once his screen calls back, so all later steps wait for him.
 */
namespace Crownmere;

/// <remarks>Lays the cards out, lets them grow and turns them.</remarks>
public sealed partial class UIShowLotteryRewards
{
    /// <summary>So many cards have places of their own; more come in a list with rows of <see cref="Columns"/>.</summary>
    const int Few = 10;
    const int Columns = 4;

    /// <summary>From this kind of draw on there may be more cards than ten to turn, and a list to scroll.</summary>
    const int Many = 5;

    // Seconds.
    const float FirstGrows = 0.05f, NextGrows = 0.25f, Growing = 0.2f, FirstTurns = 0.1f, NextTurns = 0.2f, HalfTurn = 0.1f;

    static readonly Vector3 s_home = new(0, 44, 0), s_firstOfTen = new(-150, 224, 0), s_edgeOn = new(0, 90, 0);

    /// <summary>Advanced draws have cards of their own.</summary>
    static readonly int[] s_precious = [3, 4, 7, 8];

    XList Rows => xWidget<XList>("publot");

    ScrollView View => xWidget<ScrollView>("ItemScrollPanel");

    /// <summary>The cards that the player sees without scrolling, in whole rows.</summary>
    int ShowCardNum => Rows.m_element is { } card
        ? (int)MathF.Ceiling((float)Rows.GetComponent<Widget>()!.Height / (card.Height + Rows.y_padding)) * Columns : 0;

    void ShowCards(List<JsonTree> rewards)
    {
        // InPlaces only switches cards on, so after a draw of ten a single card would still have
        // nine old ones beside it.
        ClearCards();
        Rows.gameObject.SetActive(rewards.Count > Few);
        xSubObject("rewardPanel").SetActive(rewards.Count <= Few);
        var cards = rewards.Count > Few ? InRows(rewards.Count) : InPlaces(rewards.Count);
        var sequence = gameObject.GetOrAdd<TimeSequence>();
        sequence.Clear();
        var time = FirstGrows;
        for (var i = 0; i < cards.Count; i++)
        {
            Dress(cards[i], rewards[i]);
            // The first ten start face down at scale zero; further ones do so only from Many on
            // and within ShowCardNum. With type 5, 50 cards and a ShowCardNum of 16, cards 0 to 15
            // are hidden and 16 to 49 lie open at once.
            var isHidden = i < Few || m_type >= Many && i < ShowCardNum;
            ShowFace(cards[i], !isHidden);
            // Takes the place of what still moved when the screen was closed.
            TweenRotation.Begin(cards[i], 0, Vector3.Zero);
            TweenScale.Begin(cards[i], 0, isHidden ? Vector3.Zero : Vector3.One);
            if (!isHidden)
                continue;
            sequence.AddDelayedAction(time, cards[i], static (card, _) => TweenScale.Begin((GameObject)card!, Growing, Vector3.One));
            time += NextGrows;
        }
        // Ten cards start growing from 0.05 to 2.30 s, which leaves time at 2.55, so the first
        // turn starts at 2.65. Later turns follow 0.2 s apart, just as long as two half turns
        // take.
        time += FirstTurns;
        for (var i = 0; i < cards.Count && i < ShowCardNum && (i < Few || m_type >= Many); i++, time += NextTurns)
            sequence.AddDelayedAction(time, (cards[i], rewards[i]), (card, _) => Turn(((GameObject, JsonTree))card!));
        // Last in the sequence, so a pause for a hero holds back the buttons and the scrolling
        // too.
        sequence.AddDelayedAction(time, null, (_, _) =>
        {
            BtnInfo.SetActive(true);
            View.Enabled = m_type >= Many && cards.Count > Few;
        });
        sequence.Begin();
    }

    void ClearCards()
    {
        View.MoveTo(s_home);
        View.Enabled = false;
        Rows.gameObject.SetActive(false);
        for (var i = 0; i < Few; i++)
            xSubObject($"{i}").SetActive(false);
    }

    /// <summary>One card lies in the middle, ten fill three rows.</summary>
    List<GameObject> InPlaces(int count)
    {
        List<GameObject> cards = [.. Enumerable.Range(0, count).Select(i => xSubObject($"{i}"))];
        foreach (var card in cards)
            card.SetActive(true);
        // Card 0 serves both layouts and must be moved each time, or it would stay where the other
        // one put it. An empty draw doesn't get to cards[0].
        if (count is 1 or Few)
            cards[0].LocalPosition = count == 1 ? Vector3.Zero : s_firstOfTen;
        return cards;
    }

    /// <summary>The last row stands in the middle when it isn't full.</summary>
    List<GameObject> InRows(int count)
    {
        Rows.Resize(count);
        // With 50 cards and a step of 150, rest is 2 and cards 48 and 49 get X = -75 and 75; with
        // a rest of 3 it would be -150, 0 and 150. A full last row has rest 0 and isn't touched.
        var (rest, step) = (count % Columns, Rows[0].Width + Rows.x_padding);
        for (var i = 0; i < rest; i++)
        {
            var card = Rows[count - rest + i].gameObject;
            card.LocalPosition = card.LocalPosition with { X = (i - (rest - 1) / 2f) * step };
        }
        return Rows.children.ConvertAll(static card => card.gameObject);
    }

    /// <summary>
    /// Fills back and front beforehand, so that turning only has to switch between them. A filled
    /// "hero_idu" makes the entry a hero; otherwise "id" and "num" describe an item.
    /// </summary>
    void Dress(GameObject card, JsonTree entry)
    {
        card.GetWidget<Sprite>("BackBg").SetSpriteName(Array.IndexOf(s_precious, m_type) >= 0
            ? "image_gaojibeimian"
            : "image_putongbeimian");
        var box = card.GetWidget<XZemViewBox>("vb");
        var hero = entry.GetString("hero_idu");
        var item = ZemItemController.GetItemCfg(entry.GetString("id"));
        box.showCount = true;
        if (hero != "")
            box.SetHero(JsonTree.Create("id", hero, "quality", entry["quality"]));
        else
            box.SetItem(entry.GetString("id"), entry.GetInt("num"));
        card.GetWidget<Label>("Name").SetText(hero != "" ? HeroController.NameOf(hero)
            : ZemItemController.GetItemName(item));
        card.GetElement("LightBorder").SetActive(hero != "" || item?.GetInt("type") == Soulstones.Type);
    }

    void Turn((GameObject Card, JsonTree Entry) turned)
    {
        UIMgr.instance.PlaySound("sound/Lottery_cards", OtherManager.Voice_Sound);
        if (turned.Entry.GetString("hero_idu") != "")
        {
            gameObject.GetComponent<TimeSequence>()!.Pause();
            UIShowLotteryHero.Show(turned.Entry, false, _ => GoOn(), false);
        }
        // The faces change at 90 degrees, when the card is seen edge-on. It then goes back to 0
        // instead of on to 180, so the front isn't mirrored.
        TweenRotation.Begin(turned.Card, HalfTurn, s_edgeOn).SetOnFinished(() =>
        {
            ShowFace(turned.Card, true);
            TweenRotation.Begin(turned.Card, HalfTurn, Vector3.Zero);
        });
    }

    /// <summary>
    /// Runs when the hero's screen calls back. A single draw has no more cards to turn, so the
    /// whole screen closes; a single item never gets here and stays on view.
    /// </summary>
    void GoOn()
    {
        gameObject.GetComponent<TimeSequence>()?.Resume();
        if (m_type is FriendSingle or Single)
            CloseUI();
    }

    static void ShowFace(GameObject card, bool isUp)
    {
        card.GetElement("Info").SetActive(isUp);
        card.GetElement("BackBg").SetActive(!isUp);
    }
}
