namespace Crownmere;

/// <summary>What lords take from each other on the map of the mine war: its name, who holds it, and when it is whole again.</summary>
public abstract class XMapContested : XMapItem
{
    const int Edge = 24;

    protected static JsonTree? MineWar => Player.GetSubJsonTree("MineWarAction");

    /// <summary>Who holds it, with the short name of his alliance.</summary>
    internal static string HolderOf(JsonTree data) => XPlayerName.WithTag(data.GetString("gN"), data.GetString("uN"));

    protected void ShowSigns(JsonTree data, string name)
    {
        Write("namePlate", "name", name);
        Write("holderPlate", "playerName", HolderOf(data));
        var (bar, left) = (xSubObject("ProgressBar"), data.GetInt("info.recoveryTime") - Now);
        bar.SetActive(left > 0);
        if (left > 0)
            bar.GetWidget<XCountdown>("countdown").StartCountdown(left, () => bar.SetActive(false));
    }

    void Write(string plate, string label, string text)
    {
        xLabel(label).SetText(text);
        xSubObject(plate).SetActive(text != "");
        xWidget<Widget>(plate).Width = xLabel(label).Width + Edge;
    }
}
