namespace Crownmere;

/// <summary>
/// A bar whose boxes are claimed with a tap once they are reached. Until then, and afterwards, a tap shows what they hold.
/// </summary>
public abstract class ClaimBar : BoxBar
{
    JsonTree? m_received;
    Action<string>? m_rewardCb;

    /// <summary>Says why a box can't be opened, before it shows what it holds: the box, and whether it was opened already.</summary>
    public Action<BoxItem, bool>? Explain { get; set; }

    public void OnClick(BoxItem boxItem)
    {
        if (IsReceived(boxItem) || curScore < boxItem.score)
        {
            Explain?.Invoke(boxItem, IsReceived(boxItem));
            UISpecialReward.ShowUI(boxItem.reward);
        }
        else
            m_rewardCb?.Invoke(boxItem.id);
    }

    protected void SetClaim(Action<string>? claim) => m_rewardCb = claim;

    protected void Learn(int score, JsonTree? received) => (curScore, m_received) = (score, received);

    protected void Dress(GameObject at, BoxItem item)
    {
        at.GetWidget<Label>("Lblnum").SetText(XUtil.ToFormatString(item.score, 1));
        at.GetWidget<Button>("btnReward").SetListener(_ => OnClick(item));
    }

    /// <summary>Shows a box closed or open, with a light while it waits to be claimed.</summary>
    protected void Show(GameObject at, BoxItem item, string light, Func<bool, string> spriteOf)
    {
        var received = IsReceived(item);
        at.GetWidget<Button>("btnReward").SetButtonSpriteName(spriteOf(received));
        Elements.Find(at, light)?.SetActive(!received && curScore >= item.score);
    }

    bool IsReceived(BoxItem item) => m_received?.GetInt(item.id) == 1;
}
