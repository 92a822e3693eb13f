/*
 * Fills one row of reward boxes and sends each box to its place. StartFlow, which AddFlow calls,
 * lays the row out at once and leaves the rest to DelayCall: hiding the background, each take-off,
 * and EndFlow. The message tree carries the counts, the callbacks and the wishes about places. A
 * place is looked up only at take-off, so it depends on the screens open at that moment. StartFlow
 * also writes m_lastFlowTime and m_flowList, by which AddFlow spaces the rows and EndFlow decides
 * when to close.
 */
namespace Crownmere;

/// <remarks>One row: its boxes, and where each flies.</remarks>
public sealed partial class UITaskReward
{
    /// <summary>
    /// The first box leaves after 0.8 s and the next ones 0.05 s apart; each flies for 0.35 s and
    /// shrinks to scale 0.2.
    /// </summary>
    const float HoldSeconds = 0.8f, NextSeconds = 0.05f, FlySeconds = 0.35f, FarScale = 0.2f;
    const int RowHeight = 40, BandMargin = 92;
    const string MainScreen = "UIMainUI", TaskScreen = "TaskUI", LordHead = "TopArea/LordIcon/LordHeadNew";
    const string Source = "Error From UITaskReward.StartFlow";

    /// <summary>Points of which there is one box each, and their icons.</summary>
    static readonly (string Key, string Icon)[] s_scores =
        [("lordExp", "EXP_L"), ("vipScore", "icon_vipjifen"), ("taskScore", "icon_jifen")];

    void StartFlow(JsonTree msg)
    {
        // AddFlow measures the wait of the next row from here, so a row that had to queue counts
        // from its real start.
        m_lastFlowTime = Time.Now;
        var (items, resources) = (Counts(msg, "items"), Counts(msg, "resources"));
        var amounts = resources.FindAll(static resource => resource.Count != 0);
        var scores = s_scores.Where(score => msg.GetInt(score.Key) > 0).ToList();

        var row = XStyleMgr.AddWidget(m_flowRoot, "flow_rewards")!;
        row.LocalPosition = new(0, RowHeight, 0);
        var list = row.FindComponent<XList>()!;
        list.Clear();
        list.Resize(items.Count + amounts.Count + scores.Count);
        xSubObject("bg_Container").SetActive(true);
        xWidget<Widget>("bg").Height = list.GetComponent<Widget>()!.Height + BandMargin;
        m_flowList.Add(msg);
        DelayCall(HoldSeconds, _ => xSubObject("bg_Container").SetActive(false), Source + ".1, ");
        // With 3 items, 2 resources and 1 kind of points this is 0.5 + 0.45 + 1 + 0.1 = 2.05 s.
        // Resources with a count of zero lengthen it too, though they get no box.
        DelayCall(Length(items.Count) + Length(resources.Count) + 1 + 0.1f * scores.Count, _ => EndFlow(msg, row), Source + ".2, ");

        // Boxes are handed out in the order items, resources, points. The three loops together
        // take just as many as Resize asked for.
        var boxes = new Queue<XZemViewBox>(list.Select(static element => element.GetComponent<XZemViewBox>()!));
        foreach (var (index, (id, count)) in items.Index())
        {
            var box = boxes.Dequeue();
            box.SetItem(id, count);
            DelayCall(HoldSeconds + NextSeconds * index,
                _ => Fly(box, ItemTarget(msg, id, index), msg["tweenOnFinished"] as StdCallbackFunc), Source + ".3, ");
        }
        // Starts over, so resources leave alongside the items. Points go on from there: after two
        // resources, at 0.8 and 0.85 s, the first leaves at 0.9 s.
        var at = HoldSeconds;
        foreach (var (key, count) in amounts)
        {
            var box = boxes.Dequeue();
            box.SetItem(key, count);
            DelayCall(at, _ => Fly(box, ResourceTarget(msg, key), () => ShowGain(msg, key)), Source + ".4, ");
            at += NextSeconds;
        }
        foreach (var (key, icon) in scores)
        {
            var box = boxes.Dequeue();
            box.SetExp(msg.GetInt(key), icon);
            // On other ways the points stay in the row until EndFlow destroys it.
            if (msg.GetEnum<FlowType>("flowtype") == FlowType.ToTaskUI)
                DelayCall(at, _ => FlyScore(box, key), Source + ".5, ");
            at += NextSeconds;
        }

        static float Length(int count) => count > 0 ? FlySeconds + NextSeconds * count : 0;
    }

    static List<(string Id, long Count)> Counts(JsonTree msg, string key) => [.. msg.GetTree(key)
        .Select(static one => (one.Key, Convert.ToInt64(one.Value)))];

    /// <summary>Lets a box shrink on its way to a place of the world, where it is gone. Without a place it stays.</summary>
    static void Fly(XZemViewBox box, Vector3? target, StdCallbackFunc? arrived)
    {
        // This runs late, and OnClose may have discarded the row by then. A box that doesn't fly
        // doesn't call back either.
        if (!box.IsAlive() || target is not { } place)
            return;
        TweenScale.Begin(box.gameObject, FlySeconds, new(FarScale));
        TweenPosition.Begin(box.gameObject, FlySeconds, place, inWorld: true).SetOnFinished(() =>
        {
            box.gameObject.SetActive(false);
            arrived?.Invoke();
        });
    }

    void FlyScore(XZemViewBox box, string key)
    {
        var target = key == "lordExp" ? TaskCorner() : Find(TaskScreen, "ExpIcon") ?? Find(MainScreen, LordHead);
        // The target can't be null in the callback, because Fly calls it only when there was a
        // place.
        Fly(box, target?.Position, key == "lordExp" ? null : () => UIMgr.ShowUIWidgetScaleAnimation(target!, 1.2f, 0.5f));
    }

    /// <summary>
    /// The most particular wish wins: the item's own place, then the list by index, then the flow
    /// type. If the screen element isn't found, the middle of the screen serves, so an item has
    /// somewhere to fly in any case.
    /// </summary>
    static Vector3 ItemTarget(JsonTree msg, string id, int index)
    {
        if (Own(msg, id) is { } own)
            return own;
        // Items beyond the end of the list share its first place: with 2 places, the third item
        // goes to places[0].
        if (msg["flowPositionList"] is List<Vector3> { Count: > 0 } places)
            return World(places[index < places.Count ? index : 0]);
        return (msg.GetEnum<FlowType>("flowtype") switch
        {
            FlowType.ToPosition => Position(msg),
            FlowType.ToTaskUI => TaskCorner()?.Position,
            _ => Find(MainScreen, "bottomList/MORE")?.Position,
        }) ?? World(Vector3.Zero);
    }

    /// <summary>
    /// Unlike an item, a resource may end up without a place, and then its box stays. The list of
    /// places isn't asked here.
    /// </summary>
    static Vector3? ResourceTarget(JsonTree msg, string key) => Own(msg, key) ?? msg.GetEnum<FlowType>("flowtype") switch
    {
        FlowType.ToPosition => Position(msg),
        FlowType.ToTaskUI => TaskCorner()?.Position,
        // Diamonds have a counter of their own.
        _ => Find(MainScreen, key == "D" ? "diamond/icon" : $"Resources/{key}/icon")?.Position,
    };

    /// <summary>The place that the caller chose for one kind of thing.</summary>
    static Vector3? Own(JsonTree msg, string key) => msg.GetObject($"targetPos.{key}") is Vector3 place ? World(place) : null;

    static Vector3 Position(JsonTree msg) => World(msg["flowPosition"] is Vector3 place ? place : Vector3.Zero);

    /// <summary>
    /// Only for places given by callers, which count from the middle. The Position of a found
    /// element is in the world already and must not pass through here.
    /// </summary>
    static Vector3 World(Vector3 onDesktop) => UIMgr.uiRoot.ToWorld(onDesktop);

    static GameObject? TaskCorner() => Find(TaskScreen, "Close") ?? Find(MainScreen, LordHead);

    static GameObject? Find(string screen, string path) => Elements.Find(UIMgr.instance.GetUI(screen), path);

    static void ShowGain(JsonTree msg, string key)
    {
        if (msg.GetEnum<FlowType>("flowtype") == FlowType.ToMainUI)
            Find(MainScreen, "Resources")?.GetComponent<XResourceBar>()?.StartGetResourceEffect(key);
    }
}
