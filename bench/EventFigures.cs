/*
 * Measures the event controller and the property bag of one player object. First it fires names
 * that have no listener, while 300 listeners for other names are registered in the bag. Then the
 * bag takes over a login reply with listeners on five of its paths, and that time is yielded only
 * if the listeners were called five times in all.
 */
namespace Crownmere.Bench;

/// <summary>News by name: events that nobody hears, and a login reply announced path by path.</summary>
public sealed class EventFigures : IFigures
{
    public IEnumerable<Figure> Measure()
    {
        var player = new GameObject("player");
        var events = player.AddComponent<EventController>();
        var bag = player.AddComponent<PropController>();
        for (var i = 0; i < 300; i++)
            bag.SetPropertyChangeEventListener($"feature{i}.state", bag, static _ => { });

        yield return new("an event that nobody hears",
            Meter.Nanoseconds(() => events.FireEvent("ui_guide_point.hero.12", JsonTree.Empty)), 100, "ns");
        yield return new("an event that nobody hears",
            Meter.AllocatedBytes(() => events.FireEvent("ui_guide_point.hero.12", JsonTree.Empty)), 0, "bytes");
        yield return new("a property change that nobody hears", Meter.Nanoseconds(() => bag.FirePropertyChangeEvent("lord.lv")), 100, "ns");

        var reply = JsonTree.Parse(DataFigures.LoginReply(1 << 20))!.GetSubJsonTree("info");
        // Only branches that somebody listens to are walked.
        string[] paths = ["lord.lv", "score", "heroes", "item_list", "mails"];
        var heard = 0;
        foreach (var path in paths)
            bag.SetPropertyChangeEventListener(path, bag, _ => heard++);
        World.Step(Time.FixedStep);
        bag.UpdatePropertySet(reply);
        // The check follows a single untimed call and must stay ahead of the timing below, whose
        // repeated calls may raise the count further.
        if (heard != paths.Length) throw new InvalidOperationException($"{heard} of {paths.Length} listeners heard of the reply.");
        yield return new("taking over a login reply of 1 MB", Meter.Milliseconds(() => bag.UpdatePropertySet(reply))[0], 2, "ms");
    }
}
