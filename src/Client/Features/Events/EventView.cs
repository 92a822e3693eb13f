namespace Crownmere;

/// <summary>An event as its page has it. The page names it as its own, and so it is renewed and closes in time.</summary>
/// <param name="Feature">Its door, and its key in the calendar.</param>
/// <param name="Place">Where the player's data have it.</param>
/// <param name="Action">What fetches it. Without that the page closes with the event, and renews itself.</param>
/// <param name="Gone">Where its data say when its prizes are gone, for an event that the calendar doesn't show.</param>
public record EventView(string Feature, string Place = "", string Action = "", string Gone = "")
{
    public JsonTree View => Player.GetTree(Place);

    /// <summary>Whether a round goes on, be it only that its prizes wait.</summary>
    public bool IsOn => Gone != "" ? Now < End : ActivityController.IsRoundOn(Feature, "showEndTime");

    /// <summary>When the prizes of the round are gone.</summary>
    public virtual int End => Gone != "" ? View.GetInt(Gone) : ActivityController.FirstTime(Feature).GetInt("showEndTime");

    /// <summary>What else the server has to know.</summary>
    protected virtual JsonTree? Request => null;

    public void Fetch(UIEventCallback? cb) => ActivityController.AskFor(Place, Action, Request, cb);
}
