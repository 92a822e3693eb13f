namespace Crownmere;

/// <summary>
/// A level of a pass in a list: what all players get there, what the pass adds, and what can be done. The layout is the part "pass_level".
/// </summary>
public sealed class PassLevel : XUIBehaviour
{
    /// <summary>The buttons: to take what waits, for what the pass adds, one that can't be used, one that leads to the tasks.</summary>
    public const string Take = "Btn1", TakePaid = "Btn2", Closed = "Btn3", Go = "Btn4";

    static readonly string[] s_ends = [Take, TakePaid, Closed, Go, "PlanTypeLbl"];

    public void Show(string title, JsonTree? free, JsonTree? paid)
    {
        gameObject.GetWidget<Label>("HasEndedLbl").SetText(title);
        var box = gameObject.GetWidget<XZemViewBox>("vb");
        if (JsonTree.ToID_CountArray(free ?? JsonTree.Empty) is [var (id, count), ..])
            box.SetItem(id, count);
        box.gameObject.SetActive(free is { Count: > 0 });
        XListEx.UpdateReward(gameObject.GetWidget<XList>("RewardsList"), paid);
    }

    /// <summary>Shows how far it is from the level before to this one.</summary>
    /// <param name="share">From 0 to 1; none for the first level.</param>
    public void ShowWay(float? share)
    {
        gameObject.GetElement("ScoreProgress").SetActive(share is not null);
        gameObject.GetWidget<Slider>("ScoreProgress").Value = share ?? 0;
    }

    /// <summary>Marks what was taken, and greys what can't be had any more.</summary>
    public void Mark(bool isFreeTaken, bool isPaidTaken, bool isPaidLost)
    {
        Mark(gameObject.GetWidget<XZemViewBox>("vb"), isFreeTaken, isFreeTaken);
        var paid = gameObject.GetWidget<XList>("RewardsList");
        for (var i = 0; i < paid.count; i++)
            Mark(paid[i].gameObject.GetComponent<XZemViewBox>()!, isPaidTaken, isPaidTaken || isPaidLost);
    }

    /// <summary>Shows what can be done, and nothing else.</summary>
    /// <param name="text">Says why nothing can, as a text key.</param>
    public void Offer(string button, Action? click = null, string text = "")
    {
        ShowBtns(gameObject, button);
        if (text != "")
            gameObject.GetWidget<Button>(button).SetTextKey(text);
        gameObject.GetWidget<Button>(button).SetListener(_ => click?.Invoke());
    }

    /// <summary>Offers what waits for all players, and then what the pass adds, as long as that can be had.</summary>
    /// <param name="taken">1 for what all players get, 2 for the rest too.</param>
    public void Offer(int taken, bool isReached, bool hasPass, bool isSold, Action take, Action takePaid)
    {
        var isLost = !hasPass && !isSold;
        Mark(taken > 0, taken > 1, isLost);
        if (taken > 1)
            Offer(Closed, text: "word_aReceive");
        else if (taken == 1 && isLost)
            Say("activity_alreadyEnd");
        else if (taken == 1)
            Offer(TakePaid, takePaid);
        else if (isReached)
            Offer(Take, take);
        else
            Offer(Closed, text: "word_receive");
    }

    /// <summary>Shows a text in place of the buttons.</summary>
    public void Say(string text)
    {
        ShowBtns(gameObject, "PlanTypeLbl");
        gameObject.GetWidget<Label>("PlanTypeLbl").SetTextKey(text);
    }

    static void Mark(XZemViewBox box, bool isTaken, bool isGrey)
    {
        box.SetGray(isGrey);
        box.gameObject.GetElement("CurOn").SetActive(isTaken);
    }

    static void ShowBtns(GameObject go, string btnName)
    {
        foreach (var name in s_ends)
            go.GetElement(name).SetActive(name == btnName);
    }
}
