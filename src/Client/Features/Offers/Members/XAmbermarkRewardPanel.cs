namespace Crownmere;

/// <summary>What one level of the Ambermark brings its members. Its layout is the part "ambermark_reward".</summary>
public sealed class XAmbermarkRewardPanel : XUIBehaviour
{
    /// <summary>The level's name as "level", a text key, and as "reward" things, each followed by how many.</summary>
    public JsonTree info
    {
        get;
        set
        {
            field = value;
            Refresh();
        }
    } = new();

    protected override void Refresh()
    {
        xLabel("level").SetTextKey(info.GetString("level"));
        xWidget<XList>("list").Fill(XAmbermarkPanel.Pairs(info.GetStringList("reward")),
            static (cell, reward) => cell.GetComponent<XItemCount>()!.SetItemCount(reward.Item, reward.Count));
    }
}
