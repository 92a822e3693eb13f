namespace Crownmere;

/// <summary>A chapter in a list: closed, or open with its three stars. Its layout is the part "stage_chapter".</summary>
public sealed class XChapterCellInfo : XUIBehaviour
{
    /// <param name="unlock">The chapter is open.</param>
    /// <param name="chapterTip">Stands above the name; without one the chapter counts as closed for now.</param>
    /// <param name="chapterName">The name, or its key when there is no tip.</param>
    /// <param name="allPass">All its levels are won.</param>
    public void SetInfo(bool unlock, string chapterTip, string chapterName, bool allPass)
    {
        xSubObject("Lock").SetActive(!unlock);
        ShowStar(unlock);
        foreach (var star in xSubObject("start").Children)
            star.GetComponent<XStar>()!.ShowStar(allPass);
        xLabel("ChapterTip").SetText(chapterTip == "" ? Localization.Get("Maincity_170") : chapterTip);
        xLabel("ChapterName").SetText(chapterTip == "" ? Localization.Get(chapterName) : chapterName);
    }

    public void ShowStar(bool show) => xSubObject("start").SetActive(show);
}
