namespace Crownmere;

/// <summary>A red dot that shows while something waits in an event.</summary>
/// <param name="Node">Its name: "activityCalendar." and the event's key, as a rule.</param>
/// <param name="Feature">The door that has to be open.</param>
/// <param name="Data">The places in the player's data on which it depends, with blanks between them.</param>
sealed record EventDot(string Node, string Feature, string Data, Func<bool> IsLit);

/// <summary>The red dots of an event. Each event has a class of this kind, and no list needs to be edited.</summary>
interface IEventDots
{
    IEnumerable<EventDot> Dots { get; }
}
