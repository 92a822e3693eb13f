namespace Crownmere;

/// <summary>
/// All items of the bag that bring one skin or one frame for the lord's head, such as those for a day and those for good.
/// </summary>
public sealed class UIUseAllItems : XUI
{
    public UIUseAllItems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    enItemType Kind => (enItemType)viewData!.GetInt("type");

    /// <param name="id">The kind of skin, or the frame.</param>
    /// <param name="cb">Told when a frame was put on.</param>
    public static void Show(enItemType type, string id, XCallbackFunc? cb) =>
        UIMgr.instance.ShowUI("UseAllItemsUI", JsonTree.Create("type", (int)type, "id", id, "cb", cb));

    public override void OnStart() => RefreshOn("bagView.item_list");

    protected override void Refresh()
    {
        var id = viewData!.GetString("id");
        var items = Kind == enItemType.LORD_HEAD_FRAME ? Frames(id) : SkinItems(id);
        ItemRow.FillList(this, items.Where(static id => Bag.GetItemCount(id) > 0).Distinct().Select(id => ItemRow.For(id, () => Use(id))));
    }

    static IEnumerable<string> Frames(string frame)
    {
        var row = ConfigManager.GetRow("lord_head", frame);
        var limited = row.GetTree("item_limit");
        return [row.GetString("item"), .. limited.GetKeys().Select(limited.GetString)];
    }

    IEnumerable<string> SkinItems(string skin) => MarchSkinController.GetSkinCfg(Kind, skin).Select(static item => item.Item);

    void Use(string id)
    {
        if (Kind == enItemType.LORD_HEAD_FRAME)
            Bag.bagUseItem(id, 0, reply =>
            {
                (viewData!["cb"] as XCallbackFunc)?.Invoke(reply);
                CloseUI();
            });
        else
            Bag.UseMarchSkinItemBox(Kind, id, CloseUI, true, null);
    }
}
