namespace Crownmere;

/// <summary>
/// Rewards for a score: a box that was reached lights up and can be claimed, any other shows what it holds. Call
/// <see cref="InitBox"/> once and <see cref="SetProgress"/> with each news. Its layout is the part "box_bar".
/// </summary>
public sealed class XBoxProgressBar : ClaimBar
{
    static readonly string[] boxOpenArray = ["BXJB1_kai", "BXJB2_kai", "BXJB3_kai", "BXJB4_kai", "BXJB5_kai"];
    static readonly string[] boxCloseArray = ["BXJB1", "BXJB2", "BXJB3", "BXJB4", "BXJB5"];

    /// <summary>1: equal boxes; 2: each more precious than the one before; 3: the same, ending with the most precious.</summary>
    public int BoxType { get; set; } = 1;

    public void InitBox(BoxItem[]? boxes) => Place(boxes, Dress);

    /// <param name="score">The score now.</param>
    /// <param name="box">Holds 1 for each box that was claimed, by its id.</param>
    /// <param name="reward_cb">Claims a box.</param>
    public void SetProgress(int score, JsonTree? box, Action<string>? reward_cb)
    {
        SetClaim(reward_cb);
        UpdateProgress(score, box);
    }

    public void UpdateProgress(int score, JsonTree? box)
    {
        Learn(score, box);
        var list = BoxList;
        for (var i = 0; i < list?.count; i++)
        {
            var place = i;
            Show(list[i].gameObject, boxItems[i], "light", received => GetBtnSpriteName(place, list.count, received));
        }
        Fill();
    }

    public string GetBtnSpriteName(int index, int count, bool received)
    {
        if (BoxType is not (2 or 3))
            return received ? "renwubaoxiang_2" : "renwubaoxiang_1";
        var boxes = received ? boxOpenArray : boxCloseArray;
        return boxes[Math.Clamp(BoxType == 3 ? index + Math.Max(0, boxes.Length - count) : index, 0, boxes.Length - 1)];
    }
}

/// <summary>A bar with boxes, for screens that show the boxes themselves.</summary>
public sealed class XBoxProgressBar2 : BoxBar
{
    public void InitBox(BoxItem[]? boxes, Action<GameObject, BoxItem>? initCb) => Place(boxes, initCb);

    public void UpdateProgress(int score, Action<GameObject, BoxItem>? cb)
    {
        curScore = score;
        var list = BoxList;
        for (var i = 0; i < list?.count; i++)
            cb?.Invoke(list[i].gameObject, boxItems[i]);
        Fill();
    }
}
