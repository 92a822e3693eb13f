namespace Crownmere;

/// <summary>A level of a pass in a list: what all players get there, what the pass adds, and what can be done. The layout is the part "pass_level".</summary>
public sealed class PassLevel : XUIBehaviour
{
    /// <summary>The buttons: one to take what waits, one for what the pass adds, one that can't be used.</summary>
    public const string Take = "Btn1", TakePaid = "Btn2", Closed = "Btn3";

    static readonly string[] s_ends = [Take, TakePaid, Closed, "PlanTypeLbl"];

    public void Show(string title, JsonTree? free, JsonTree? paid)
    {
        gameObject.GetWidget<Label>("HasEndedLbl").SetText(title);
        var box = gameObject.GetWidget<XZemViewBox>("vb");
        if (JsonTree.ToID_CountArray(free ?? JsonTree.Empty) is [var (id, count), ..])
            box.SetItem(id, count);
        box.gameObject.SetActive(free is { Count: > 0 });
        XListEx.UpdateReward(gameObject.GetWidget<XList>("RewardsList"), paid);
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

    /// <summary>Shows a text in place of the buttons.</summary>
    public void Say(string text)
    {
        ShowBtns(gameObject, "PlanTypeLbl");
        gameObject.GetWidget<Label>("PlanTypeLbl").SetTextKey(text);
    }

    static void ShowBtns(GameObject go, string btnName)
    {
        foreach (var name in s_ends)
            go.GetElement(name).SetActive(name == btnName);
    }
}
