namespace Crownmere;

/// <summary>One price: what the player has of a thing and what he needs of it. Too little is red, and a click brings more.</summary>
public sealed class Cost : XUIBehaviour
{
    public bool OnDark;

    string m_id = "";
    long m_amount;
    Action? m_fetch;

    public override void OnStart() => RefreshOn("user_info.score", "bagView.item_list");

    /// <summary>What the player has of a resource, a currency or an item.</summary>
    public static long Owned(string id) => Bag.GetAllKindsItemCount(id);

    /// <param name="fetch">Brings what is missing. Without it, and while there is enough, a click says what the thing is.</param>
    public void Show(string id, long amount, Action? fetch = null)
    {
        Show(id, amount, Owned(id), fetch);
        (m_id, m_amount, m_fetch) = (id, amount, fetch);
    }

    /// <summary>Shows a cost when the player has begun to spend what he owns.</summary>
    public void Show(string id, long amount, long owned, Action? fetch)
    {
        m_id = "";
        // Of plenty three digits say enough: "169M/13.2M". One more, and the price would be cut off in a row of four.
        var (held, isShort) = (Amount.Text(owned, isBrief: owned / 2 >= amount), owned < amount);
        gameObject.GetWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(id));
        gameObject.GetWidget<Label>("value").SetText(
            $"{(isShort ? $"{(OnDark ? Tints.WorseOnDark : Tints.Worse)}{held}[-]" : held)}/{Amount.Text(amount)}");
        gameObject.SetTip(() => UITip.ShowZemItemTip(id));

        var more = gameObject.Find("AddResBtn");
        more?.SetActive(isShort && fetch is not null);
        more.SetListener(_ => fetch?.Invoke());
    }

    /// <summary>Goods come and go while the player thinks about it.</summary>
    protected override void Refresh()
    {
        if (m_id != "")
            Show(m_id, m_amount, m_fetch);
    }
}
