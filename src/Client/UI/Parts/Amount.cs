namespace Crownmere;

/// <summary>How much there is of a thing: its icon and a short number. A click says its name.</summary>
public sealed class Amount : XUIBehaviour
{
    /// <summary>The order of resources and currencies on every screen; items come after them.</summary>
    static readonly string[] s_order = [.. PurseRules.Goods, "M", "HEP", "H_DUST", "D"];

    /// <summary>What it counts, if the layout says so.</summary>
    public string Of = "";

    bool m_isOwned;

    /// <summary>A large number as all screens write it.</summary>
    /// <param name="isBrief">Three digits say enough.</param>
    public static string Text(long amount, bool isBrief = false) => LocalizationMgr.FormatNumberByResource2(amount, isBrief);

    /// <summary>What a purse holds, digit by digit as long as there is room for them.</summary>
    public static string InPurse(long amount) => amount < 1_000_000 ? XUtil.ToFormatString(amount, 1) : Text(amount);

    /// <summary>Puts things into the one order that players know.</summary>
    public static List<T> Sort<T>(IEnumerable<T> things, Func<T, string> id) =>
        [.. things.OrderBy(thing => Array.IndexOf(s_order, id(thing)) is >= 0 and var place ? place : s_order.Length)];

    public override void OnStart() => RefreshOn("user_info.score", "bagView.item_list");

    /// <summary>Shows what the player has, and goes on doing so.</summary>
    public void ShowOwned()
    {
        Show(Of, Cost.Owned(Of));
        m_isOwned = true;
    }

    public void Show(long amount, string before = "") => Show(Of, amount, before);

    /// <param name="before">Stands before the number, such as "+".</param>
    public void Show(string id, long amount, string before = "")
    {
        (Of, m_isOwned) = (id, false);
        gameObject.GetWidget<Sprite>("icon").SetSpriteName(ZemItemController.GetItemIcon(id));
        gameObject.GetWidget<Label>("value").SetText(before + Text(amount));
        gameObject.SetTip(() => UITip.ShowZemItemTip(id));
    }

    protected override void Refresh()
    {
        if (m_isOwned)
            ShowOwned();
    }
}
