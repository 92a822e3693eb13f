/*
 * Plays the win screen as a timed sequence. Unroll hides the late parts, then puts every step on
 * one TimeSequence: stars, rewards and at last the buttons' own step, which is timed from the
 * stars alone. The steps find their star or box by number, so the first star and PrepareItems must
 * run before the steps that build on them.
 */
namespace Crownmere;

/// <remarks>What appears one after another: the hero, the stars, the rewards, the buttons.</remarks>
public sealed partial class UILevelCombatSuccess
{
    const float Begin = 0.3f, StarEvery = 0.1f, StarsRest = 0.8f, ItemEvery = 0.2f, ItemsRest = 1, ButtonsAfter = 0.5f;

    const float PopSeconds = 0.2f, PopSize = 2;

    static readonly string[] s_late = ["StarLevel", "StarTip", "ItemList", "FuncBtns"];

    void Unroll(JsonTree reply)
    {
        foreach (var part in s_late)
            xSubObject(part).SetActive(false);
        UIMgr.StampEffect(xSubObject("Banner"));
        // A screen shown again gets the same component back, so steps left from the last showing
        // are cleared first.
        var steps = gameObject.GetOrAdd<TimeSequence>();
        steps.Clear();
        var stars = reply.GetInt("star");
        // What is only seen again has none.
        if (stars > 0)
            xLabel("StarTip").SetTextKey($"level_stars_{stars}");
        for (var i = 0; i < stars; i++)
            At(i * StarEvery, ShowStar, i);
        // Three stars give 1.1, so with Begin the first reward shows at 1.6 seconds and the
        // buttons at 1.9, even while later rewards are still to come.
        var next = stars * StarEvery + StarsRest;

        var rewards = Rewards(reply);
        if (rewards.Count > 0)
            At(0, _ => PrepareItems(rewards.Count), 0);
        for (var i = 0; i < rewards.Count; i++)
            At(next + (i + 1) * ItemEvery, k => ShowItem(k, rewards[k]), i);
        // The list has followed the rewards down to the last one.
        if (rewards.Count > 0)
            At(next + rewards.Count * ItemEvery + ItemsRest, _ => xWidget<ScrollView>("ItemListScrollView").ResetPosition(), 0);
        At(next + ButtonsAfter, _ => ShowButtons(), 0);
        steps.Begin();

        // The number is handed over by value; a lambda that captured the loop's counter would see
        // its final value.
        void At(float seconds, Action<int> show, int number) => steps.AddDelayedAction(Begin + seconds, null, (_, _) => show(number));
    }

    /// <summary>The items, then what the lord has learned, which counts from the beginning of the battle.</summary>
    static List<(string Id, int Count)> Rewards(JsonTree reply)
    {
        var items = reply.GetTree("item_list");
        List<(string, int)> rewards = [.. items.GetKeys().Select(id => (id, items.GetInt(id)))];
        // The reply holds a total, so the start value is taken off. Without a battle the
        // subtrahend is so large that no such reward appears.
        var learned = reply.GetInt("lord_exp") - (Battle?.battleTempData.GetInt("lord_exp") ?? int.MaxValue);
        if (learned > 0)
            rewards.Add((nameof(enItemType.EXP_L), learned));
        return rewards;
    }

    void ShowStar(int number)
    {
        var row = xSubObject("StarLevel");
        // The first star also uncovers the row and blanks all its stars; with no stars the row
        // stays hidden.
        if (number == 0)
        {
            row.SetActive(true);
            xSubObject("StarTip").SetActive(true);
            foreach (var star in row.Children)
                star.GetComponent<XStar>()!.ShowStar(false);
        }
        row.Children[number].GetComponent<XStar>()!.ShowStar(true);
        Pop(row.Children[number]);
    }

    void PrepareItems(int count)
    {
        xSubObject("ItemList").SetActive(true);
        var list = xWidget<XList>("ItemList");
        // All boxes exist before the first reward, but hidden, so ShowItem can pick one by its
        // index.
        list.Resize(count);
        foreach (var box in list)
            box.gameObject.SetActive(false);
        xWidget<ScrollView>("ItemListScrollView").ResetPosition();
    }

    void ShowItem(int number, (string Id, int Count) reward)
    {
        var box = xWidget<XList>("ItemList")[number].gameObject;
        box.SetActive(true);
        box.GetComponent<XZemViewBox>()!.SetItem(reward.Id, reward.Count);
        xWidget<ScrollView>("ItemListScrollView").SetGameObjectOnView(box);
        Pop(box);
    }

    static void Pop(GameObject thing)
    {
        thing.LocalScale = new(PopSize);
        TweenScale.Begin(thing, PopSeconds, Vector3.One);
    }
}
