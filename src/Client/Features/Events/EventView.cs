namespace Crownmere;

/// <summary>An event as its page has it. The page names it as its own, and so it is renewed and closes in time.</summary>
/// <param name="Feature">Its door, and its key in the calendar.</param>
/// <param name="Place">Where the player's data have it.</param>
/// <param name="Action">What fetches it. Without that the page closes with the event, and renews itself.</param>
public record EventView(string Feature, string Place = "", string Action = "")
{
    public JsonTree View => Player.GetTree(Place);

    /// <summary>Whether a round goes on, be it only that its prizes wait.</summary>
    public bool IsOn => ActivityController.IsRoundOn(Feature, "showEndTime");

    /// <summary>When the prizes of the round are gone.</summary>
    public int End => ActivityController.FirstTime(Feature).GetInt("showEndTime");

    /// <summary>What else the server has to know.</summary>
    protected virtual JsonTree? Request => null;

    public void Fetch(UIEventCallback? cb) => ActivityController.AskFor(Place, Action, Request, cb);
}
