namespace Crownmere;

/// <summary>A screen with the gems of the bag: of one kind or all, each with its details beside it.</summary>
public abstract class UIBaseGems : XUI
{
    protected UIBaseGems() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected XBagPopDetail Details => xWidget<XBagPopDetail>("EquipPopDetail");

    protected XSelectGemTypeBar Kinds => xWidget<XSelectGemTypeBar>("XSelectGemTypeBar");

    /// <summary>The list of gems, which shows some empty places too, and what scrolls it.</summary>
    protected abstract (string List, string Scroll, int LeastCells) Shelf { get; }

    public override void OnStart()
    {
        Details.Init(xWidget<ScrollView>(Shelf.Scroll));
        Kinds.Init(() =>
        {
            UpdateGems();
            xWidget<ScrollView>(Shelf.Scroll).Begin();
        });
        xWidget<EmptyState>("NoGems").SetNext(UIBuyGemBox.Show);
        RefreshOn("bagView.item_list");
    }

    /// <summary>Opens such a screen, or says what it waits for.</summary>
    protected static void Open(string screen, JsonTree ps)
    {
        if (Features.CheckFeatureIsUnlock("GEM"))
            UIMgr.instance.ShowUI(screen, ps);
        else
            Features.ShowUnlockTip("GEM", false);
    }

    protected void UpdateGems()
    {
        var (list, _, least) = Shelf;
        var gems = Held();
        xWidget<EmptyState>("NoGems").Show(gems.Count == 0);
        xWidget<XList>(list).FillGrid(gems.Count == 0 ? 0 : Math.Max(gems.Count, least), gems, (box, gem) =>
        {
            box.showCount = true;
            box.SetItem(gem, Bag.GetItemCount(gem));
            box.SetRedPoint(HasDot(gem));
            box.SetListener(JsonTree.Empty, _ => Details.PopEquipDetail(box.gameObject, () =>
            {
                xLabel("Container/Name").SetText(ZemItemController.GetItemName(gem));
                GemController.ShowEffects(xWidget<XList>("Container/Attribute"), gem);
                ShowButtons(gem);
            }));
        });
    }

    /// <summary>The gems that the player wants to see.</summary>
    protected virtual List<string> Held() => Kinds.Held();

    protected virtual bool HasDot(string gem) => false;

    /// <summary>What can be done with a gem, below its details.</summary>
    protected abstract void ShowButtons(string gem);
}
