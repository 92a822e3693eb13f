namespace Crownmere;

/// <summary>A place by itself: a medal, or "No.4".</summary>
public sealed class XRankNo : XUIBehaviour
{
    public void SetNo(int no)
    {
        PlaceMark.Show(gameObject, "rankIcon", "rankLbl", no, no <= 3, Localization.Get("place_no", no));
        if (no <= 3)
            gameObject.GetWidget<Sprite>("rankIcon").SetSpriteName($"Rank_No{no}");
    }
}
