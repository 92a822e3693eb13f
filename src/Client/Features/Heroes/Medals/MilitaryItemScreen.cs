namespace Crownmere;

/// <summary>A screen about an item that a hero could use. It follows the bag.</summary>
public abstract class MilitaryItemScreen : XUI
{
    protected MilitaryItemScreen() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected string hero_Id => viewData!.GetString("hero_Id");

    protected string itemId => viewData!.GetString("itemId");

    protected int position => viewData!.GetInt("position");

    public override void OnStart() => RefreshOn("bagView.item_list", "user_info.score");

    /// <param name="position">The hero's place for the item.</param>
    protected static void Show(string screen, string hero_Id, string itemId, int position) =>
        UIMgr.instance.ShowUI(screen, JsonTree.Create("hero_Id", hero_Id, "itemId", itemId, "position", position));

    protected override void Refresh() => MilitaryItem.ShowHead(gameObject, itemId);
}
