/*
 * Puts the sample pages, one after another, into the state of a half-made choice, lets news arrive
 * and compares the page before and after. Set turns what is chosen into strings of path and value,
 * Words does the same for what the labels say, and the differences between two such snapshots are
 * the findings. The words are compared while a message box is still open, the choices after it has
 * closed. Findings are gathered over the whole tour and asserted at its end, so one bad page
 * doesn't hide the next.
 */
using Crownmere.Server;

namespace Crownmere.Tests;

/// <summary>
/// News come while the player is in the middle of a choice and is asked something: goods, an army, a boon, a refusal, a new day. The page
/// waits for his answer, and whatever he has set stays set.
/// </summary>
public sealed class ChoiceTests() : TapTest(asVeteran: true)
{
    /// <summary>
    /// Chosen is typed into the amounts of a page; MostTaps ends Choose, so a page with long rows
    /// can't hold up the tour.
    /// </summary>
    const int Chosen = 2, MostTaps = 12;

    /// <summary>What shows that something is chosen.</summary>
    static readonly string[] s_marks = ["quality_chosen", "check_on", "icon_CheckCircle@Leaf", "icon_tick", "dark_tab_on", "tab_on"];

    /// <summary>
    /// Bring fires these by hand, so pages that listen to them refresh even though nothing behind
    /// them has changed.
    /// </summary>
    static readonly string[] s_news = ["new_day", "far_deeds", "allies_deeds", "soldier_list", "bagView.item_list", "heroView.had"];

    [Fact]
    public void What_the_player_has_set_stays_set()
    {
        var (choices, lost, closed) = (0, new List<string>(), new List<string>());
        foreach (var sample in Samples.Names.Order())
        {
            Open(sample);
            if (Screens.GetUI(Samples.ScreenOf(sample)) is not { } page || !HasMark(page) && !Amounts(page).Any())
                continue;
            // Taken before anything is set, so that Except leaves what the test itself has chosen.
            // An amount that already stood at 2 gives the same string and drops out.
            var before = Set(page).ToHashSet();
            SetNumbers(page);
            Choose(page);
            // A tap in Choose may have closed the page.
            if (!page.IsAlive() || !page.Active)
                continue;
            // Some have shown only now.
            SetNumbers(page);
            var chosen = Set(page).Except(before).ToList();
            if (chosen.Count == 0)
                continue;
            choices++;
            Screens.ShowOKCancelMessageBox("word_ok");
            Step(0.1f);
            // Read with the box already open, so that what the box itself changes isn't blamed on
            // the news.
            var words = Words(page);
            Bring();
            // Lines that have vanished or changed count, new ones don't.
            lost.AddRange(words.Except(Words(page)).Select(one => $"{sample}: {one} has changed before the player has answered").Take(3));
            Screens.CloseUI("MessageBox");
            Settle();
            Step(0.3f);
            if (!page.Active)
            {
                closed.Add(page.Name);
                continue;
            }
            // An amount that fell from 2 to 0 no longer gives "path 2", and that string is
            // reported.
            lost.AddRange(chosen.Except(Set(page)).Select(one => $"{sample}: {one} is forgotten").Take(3));
            Errors.Clear();
        }
        Assert.True(lost.Count == 0, string.Join('\n', lost));
        // On a new day nobody has to pay for a talent of his choice.
        Assert.Equal(["HeroTalentSelectUI", "LoverTalentSelectUI"], closed);
        // Without this the test would pass if no page let itself be set.
        Assert.True(choices > 50, $"Only {choices} pages let the player choose.");
    }

    void Open(string sample)
    {
        Screens.ResetAllUI();
        if (HasLeftTheGame || GlobalManager.currentState?.name != GlobalManager.SN_CITY)
            GoBack();
        Samples.Open(sample);
        StepUntil(static () => Samples.AreReady, sample);
        Step(0.4f);
        Errors.Clear();
    }

    /// <summary>
    /// The server adds one of each good and pushes it in a single message; then the client's own
    /// signals, a full redraw and a refusal follow. Amounts do change here, which is why Words
    /// leaves out words with digits.
    /// </summary>
    void Bring()
    {
        Server.InTurn(() =>
        {
            var player = Server.Players.Take(TheLord);
            player.Push(ZemMsgNo.ACK_ITEM_DATA_SYNC, JsonTree.Create("resItem",
                player.Money.GetKeys().Append("SPDR3").Select(good => player.Change(good, 1)).ToList()));
        });
        foreach (var news in s_news)
            Player.FirePropertyChangeEvent(news);
        Screens.ShowAllAnew();
        Screens.OnRefused();
        Settle();
        Step(0.1f);
    }

    static void SetNumbers(GameObject page)
    {
        foreach (var amount in Amounts(page))
            amount.Typed = Chosen;
    }

    /// <summary>Sets all ticks, and taps what stands in the first rows of lists, without going elsewhere.</summary>
    void Choose(GameObject page)
    {
        foreach (var toggle in page.GetComponentsInChildren<Toggle>())
            Touches.Click(toggle.gameObject);
        Settle();
        var taps = 0;
        // A list is left at its first row without a mark. Taps can destroy lists, rows and the
        // page, so life is checked again before each step.
        foreach (var list in page.GetComponentsInChildren<XList>())
            for (var row = 0; row < 2 && list.IsAlive() && row < list.count && HasMark(list[row].gameObject); row++)
                foreach (var thing in Tappable(list[row].gameObject).Where(static one => one.GetComponent<Toggle>() is null).Take(3).ToList())
                {
                    if (!page.IsAlive() || !page.Active || taps == MostTaps)
                        return;
                    if (!thing.IsAlive() || !thing.Active)
                        continue;
                    taps++;
                    Touches.Click(thing);
                    Settle();
                    // Whatever now lies in front of the page is closed by name, so the next tap
                    // reaches the page again.
                    var others = FrontToBack.TakeWhile(other => other != page).ToList();
                    others.ForEach(static other => Screens.CloseUI(other.Name));
                    Step(others.Count > 0 ? 0.3f : 0.02f);
                }
    }

    static IEnumerable<ITypedAmount> Amounts(GameObject page) => page.GetComponentsInChildren<Component>().OfType<ITypedAmount>()
        .ToList();

    /// <summary>
    /// Hidden sprites count too, since a mark may show only after a tap.
    /// </summary>
    static bool HasMark(GameObject thing) => thing.GetComponentsInChildren<Sprite>(inactiveToo: true).Exists(IsMark);

    static bool IsMark(Sprite sprite) => s_marks.Contains(sprite.SpriteName);

    /// <summary>What a page says, but for numbers and clocks.</summary>
    static List<string> Words(GameObject page) => [.. page.GetComponentsInChildren<Label>().Select(static label =>
        $"{PathOf(label.gameObject)} {string.Join(' ', Markup.Strip(label.Text).Split(' ').Where(static word => !word.Any(char.IsDigit)))}")];

    /// <summary>All numbers, ticks and marks of a page.</summary>
    static IEnumerable<string> Set(GameObject page) => !page.IsAlive() ? [] :
    [
        .. Amounts(page).Select(static amount => $"{PathOf(((Component)amount).gameObject)} {amount.Typed}"),
        .. page.GetComponentsInChildren<Toggle>().Select(static toggle => $"{PathOf(toggle.gameObject)} {toggle.Value}"),
        .. page.GetComponentsInChildren<Sprite>().Where(static mark => mark.Alpha > 0 && IsMark(mark))
            .Select(static mark => $"{PathOf(mark.gameObject)}"),
    ];
}
