namespace Crownmere;

/// <summary>The war between kingdoms in full swing.</summary>
sealed class CrossWarSamples : ISamples
{
    public Dictionary<string, Action> Screens => new()
    {
        ["CrossWarEndTipUI"] = static () => UICrossWarEndTip.Show(90),
        ["CrossWarMessageBox"] = static () => UICrossWarMessageBox.Show(0, static _ => { }),
        ["CrossWarMessageBox resting"] = static () => UICrossWarMessageBox.Show(Now + 2400, null),
    };
}
