/*
 * Adds no screens of its own and only tells the screen tour which findings on the gallery's pages
 * are meant.
 */
namespace Crownmere;

/// <summary>The gallery's pages show parts that lead nowhere.</summary>
sealed class GallerySamples : ISamples
{
    public Dictionary<string, Action> Screens => [];

    /// <summary>
    /// Entries are beginnings of lines, so "dead button " with nothing after it covers every button
    /// of that page.
    /// </summary>
    public Dictionary<string, string[]> Meant => new()
    {
        ["GalleryPartsUI"] = ["empty list letters"],
        ["GalleryMenusUI"] = ["dead button bag", "dead button post", "dead button map"],
        ["GalleryControlsUI"] = ["dead button "],
        ["GalleryListsUI"] = ["dead button Use"],
        ["GalleryStagesUI"] = ["dead button "],
        ["GalleryRankingsUI"] = ["dead button DetailBtn", "dead button UnionBtns"],
        ["GalleryAmountsUI"] = ["dead button door", "dead button btnReward"],
    };
}
