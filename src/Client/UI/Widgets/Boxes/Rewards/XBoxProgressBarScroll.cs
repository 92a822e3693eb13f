/*
 * Lays out claimable boxes once and redraws them with each news of the score. InitBox has to come
 * first, because UpdateProgress pairs the list's entries with the sorted boxItems by index. Taps,
 * claims and the look of a box come from the base class, while the pieces of bar and the scrolling
 * are done here.
 */
namespace Crownmere;

/// <summary>Many reward boxes in a scroll view, each with its own piece of the bar. Its layout is the part "box_bar_scroll".</summary>
public sealed class XBoxProgressBarScroll : ClaimBar
{
    const float PageWidth = 102, Smooth = 8, AtOnce = 1000;

    ScrollView? View => gameObject.GetWidget<ScrollView>("BoxPanel");

    public void InitBox(BoxItem[]? boxes)
    {
        if (!Take(boxes) || Elements.Find<XListForMultiPrefabs>(gameObject, "BoxList") is not { } list)
            return;
        // Raises maxScore by a fifth, which gives the piece behind the last box its length: with a
        // last box at 100 it ends at 120, so a score of 110 fills half of it.
        LeaveRoom();
        list.Clear();
        for (var i = 0; i < boxItems.Length; i++)
        {
            if (list.AddElementByIndex(i == 0 ? 0 : 1)?.gameObject is { } at)
                Dress(at, boxItems[i]);
        }
        if (View is { } view && Elements.Find<Button>(gameObject, "PreBtn") is { } before
            && Elements.Find<Button>(gameObject, "NextBtn") is { } next)
            gameObject.GetOrAdd<XToggleDrag>().Init(view, before, next, PageWidth);
    }

    public void SetProgress(int score, JsonTree? box, Action<string>? reward_cb, bool instance)
    {
        SetClaim(reward_cb);
        UpdateProgress(score, box, instance);
    }

    /// <summary>Also brings the next box to reach into sight.</summary>
    public void UpdateProgress(int score, JsonTree? box, bool instant)
    {
        Learn(score, box);
        if (BoxList is not { count: > 0 } list)
            return;
        var previous = 0;
        for (var i = 0; i < list.count; i++)
        {
            var (at, item) = (list[i].gameObject, boxItems[i]);
            Show(at, item, "Point", static received => received ? "renwubaoxiang_2" : "renwubaoxiang_1");
            // Each piece runs from the previous box's score to its own: with boxes at 100 and 300,
            // a score of 150 fills the first and a quarter of the second.
            if (Elements.Find<Slider>(at, "BoxProgress") is { } way)
                way.Value = Share(score, previous, item.score);
            ShowEnd(at, i > 0 && i == list.count - 1);
            previous = item.score;
        }
        // A box whose score is just met counts as reached, so the view goes to the one after it,
        // or to the last when none is left.
        var target = Array.FindIndex(boxItems, item => item.score > score) is >= 0 and var next ? next : list.count - 1;
        if (View is { IsBrowsed: false })
            View.ScrollSmooth(list[target].gameObject, instant ? AtOnce : Smooth);
    }

    /// <summary>The last box has a piece of bar behind it, which fills when that was reached.</summary>
    void ShowEnd(GameObject at, bool shown)
    {
        if (Elements.Find(at, "FinishProgress") is not { } end)
            return;
        end.SetActive(shown);
        if (shown && end.FindComponent<Slider>() is { } slider)
            slider.Value = Share(curScore, boxItems[^1].score, maxScore);
    }
}
