namespace Crownmere;

/// <summary>A row of stars, of which the first ones are lit.</summary>
public sealed class XBuildStarList : XUIBehaviour
{
    public void SetStarList(int count, int active_count) =>
        GetComponent<XList>().Fill(Enumerable.Range(0, Math.Max(0, count)), (element, i) =>
        {
            element.GetElement("Star").SetActive(i < active_count);
            element.GetElement("StarBg").SetActive(i >= active_count);
        });
}
