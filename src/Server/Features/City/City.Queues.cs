namespace Crownmere.Server;

/// <summary>The two build queues: the city's own and a hired one.</summary>
public sealed partial class City
{
    const string OwnQueue = "1";
    const string HiredQueue = "2";

    public JsonTree Queues => player.State.GetSubJsonTree("maincity.queue")!;

    /// <summary>The queue in which a building is being built right now.</summary>
    public JsonTree? QueueOf(string idu)
    {
        // Asked for every building at every turn, while most queues rest.
        foreach (var (_, queue) in Queues.Rows)
            if (queue.GetInt64("time") > now && queue.GetString("build_idu") == idu)
                return queue;
        return null;
    }

    /// <summary>The queue that a request names; refuses one that is busy or not hired.</summary>
    public JsonTree FreeQueue(string number)
    {
        var queue = number is OwnQueue or HiredQueue ? Queues.GetSubJsonTree(number) : null;
        return queue is not null && queue.GetInt64("time") <= now && (number == OwnQueue || queue.GetInt64("queue_time") > now)
            ? queue
            : throw new Refusal("msg_buildQueue_full");
    }

    public long Hire(long seconds)
    {
        var queue = Queues.GetSubJsonTree(HiredQueue)!;
        var end = Math.Max(now, queue.GetInt64("queue_time")) + seconds;
        queue["queue_time"] = end;
        return end;
    }

    /// <summary>Starts a build. Production waits for its end, and so does what the building still holds.</summary>
    public long Start(JsonTree queue, string idu, long seconds)
    {
        var building = Building(idu);
        if (now - HarvestRules.Start(building, now) is > 0 and var waiting && Row(idu)?.GetString("effect.p_target") is { Length: > 0 })
            building[HarvestRules.Waiting] = waiting;
        queue["start_time"] = now;
        queue["build_idu"] = idu;
        queue["help"] = 0;
        SetEnd(queue, now + seconds);
        return now + seconds;
    }

    public void SetEnd(JsonTree queue, long end)
    {
        var building = Building(queue.GetString("build_idu"));
        queue["time"] = end;
        building["time"] = end;
        building["start_time"] = end;
    }
}
