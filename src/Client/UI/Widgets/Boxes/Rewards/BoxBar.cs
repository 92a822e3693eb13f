namespace Crownmere;

/// <summary>Reward boxes along a bar that fills up with a score.</summary>
public abstract class BoxBar : XUIBehaviour
{
    /// <summary>The bar ends a little after its last box.</summary>
    const float RoomAtEnd = 1.2f;

    /// <summary>The next <see cref="Place"/> lays the boxes out anew.</summary>
    public bool NeedInit { get; set; } = true;

    public BoxItem[] boxItems { get; private set; } = [];

    public int curScore { get; protected set; }

    public int maxScore { get; private set; }

    protected XList? BoxList => gameObject.GetWidget<XList>("BoxList");

    /// <summary>Takes the boxes over, in the order of their scores; false when that was done before.</summary>
    protected bool Take(BoxItem[]? boxes)
    {
        if (!NeedInit)
            return false;
        NeedInit = false;
        boxItems = boxes ?? [];
        Array.Sort(boxItems, static (a, b) => a.score.CompareTo(b.score));
        maxScore = boxItems.Select(static box => box.score).DefaultIfEmpty(0).Max();
        return true;
    }

    protected void LeaveRoom() => maxScore = (int)(maxScore * RoomAtEnd);

    /// <summary>Puts the boxes at equal distances along the bar.</summary>
    protected void Place(BoxItem[]? boxes, Action<GameObject, BoxItem>? show)
    {
        if (!Take(boxes) || BoxList is not { } list || list.GetComponent<Widget>() is not { } room
            || Fore?.GetComponent<Widget>() is not { } fore)
            return;
        list.Resize(boxItems.Length);
        var startsLeft = room.Pivot is Pivot.TopLeft or Pivot.Left or Pivot.BottomLeft;
        for (var i = 0; i < list.count; i++)
        {
            var at = list[i].gameObject;
            var x = (float)room.Width / list.count * (i + 1);
            at.LocalPosition = at.LocalPosition with { X = startsLeft ? x : -x };
            boxItems[i].limit = x / fore.Width;
            show?.Invoke(at, boxItems[i]);
        }
        if (room.Width < fore.Width)
            LeaveRoom();
    }

    /// <summary>Fills the bar up to the score, evenly between two boxes.</summary>
    protected void Fill()
    {
        if (boxItems.Length == 0 || Fore is not { } fore)
            return;
        var next = Array.FindIndex(boxItems, box => box.score >= curScore);
        var (fromScore, from) = next < 0 ? (boxItems[^1].score, boxItems[^1].limit) : next == 0 ? (0, 0f)
            : (boxItems[next - 1].score, boxItems[next - 1].limit);
        var (toScore, to) = next < 0 ? (maxScore, 1f) : (boxItems[next].score, boxItems[next].limit);
        fore.LocalScale = new(Maths.Lerp(from, to, Share(curScore, fromScore, toScore)), 1, 1);
    }

    /// <summary>How far a score has come from one to another.</summary>
    protected static float Share(int score, int from, int to) => to == from ? 0 : Math.Clamp((float)(score - from) / (to - from), 0, 1);

    GameObject? Fore => Elements.Find(gameObject, "fore");
}
