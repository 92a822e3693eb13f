namespace Crownmere;

/// <summary>All emoji, after those that the player likes best. A click on one tells the screen, see <see cref="XBiaoQing"/>.</summary>
public sealed class XEmojiPanel : XUIBehaviour, IPassing
{
    const int Favourites = 9;

    /// <summary>The screen that it belongs to.</summary>
    public XBQ_VIEW view;

    protected override void OnEnable()
    {
        base.OnEnable();
        Fill("favourites", Chat.GetBiaoQingUseList().Take(Favourites));
        Fill("bqlist", Enumerable.Range(1, ChatController.EMOJI_NUM).Select(static id => id.ToString()));
    }

    public void Leave() => gameObject.SetActive(false);

    void Fill(string list, IEnumerable<string> ids) =>
        xWidget<XList>(list).Fill(ids, (cell, id) => cell.GetComponent<XBiaoQing>()!.SetID(id, view));
}
