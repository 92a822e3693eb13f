namespace Crownmere;

/// <summary>The dots under a row of pages, one for each page.</summary>
public sealed class XScrollViewPoint : XUIBehaviour
{
    public void UpdatePointList(int count, int index)
    {
        if (GetComponent<XList>() is not { } dots)
            return;
        dots.Resize(count);
        for (var i = 0; i < count; i++)
        {
            dots[i].gameObject.FindSubObject("Point")?.SetActive(i == index);
            dots[i].gameObject.FindSubObject("PointSlot")?.SetActive(i != index);
        }
    }
}
