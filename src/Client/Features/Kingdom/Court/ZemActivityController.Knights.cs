/*
 * Sends the requests that read, give and take back knight titles, and leaves each reply to the
 * caller's callback.
 */
namespace Crownmere;

/// <remarks>The knights of the king's alliance.</remarks>
public sealed partial class ZemActivityController
{
    public static void TarotKnightsTitleView(UIEventCallback? cb) => Ask("GroupAction.tarotKnightsTitleView", then: cb);

    public void SetTarotKnightsTitle(string fuidk, string title_id, UIEventCallback? cb) =>
        Ask("GroupAction.settarotKnightsTitle", JsonTree.Create("fuidk", fuidk, "title_id", title_id), cb);

    /// <summary>
    /// Names the title alone, not the knight who holds it.
    /// </summary>
    public void CleanTarotKnightsTitle(string title_id, UIEventCallback? cb) =>
        Ask("GroupAction.cleanTarotKnightsTitle", JsonTree.Create("title_id", title_id), cb);
}
