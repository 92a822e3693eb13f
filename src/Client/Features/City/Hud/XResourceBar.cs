namespace Crownmere;

/// <summary>What the player has of the five goods of his city. An amount is red while it is more than the warehouse holds.</summary>
public sealed class XResourceBar : XUIBehaviour
{
    const float m_getResTweenKeepTime = 1;

    readonly Dictionary<string, double> m_getResEffectFinishTime = [];

    public void UpdateUI()
    {
        foreach (var name in PurseRules.Goods)
            SetResourceValue(name, Lord.GetRes(name));
    }

    /// <summary>Lets the icon of a resource pop when some of it arrives. What comes while it pops joins in.</summary>
    public void StartGetResourceEffect(string resName)
    {
        if (!gameObject.Active || m_getResEffectFinishTime.GetValueOrDefault(resName) > Time.Now)
            return;
        m_getResEffectFinishTime[resName] = Time.Now + m_getResTweenKeepTime;
        if (gameObject.Find(resName + "/icon")?.GetComponent<TweenScale>() is { } pop)
        {
            pop.ResetToBeginning();
            pop.PlayForward();
        }
    }

    void SetResourceValue(string name, long current)
    {
        if (Optional<Label>(name) is not { } label)
            return;
        var limit = City.GetResStorageLimit(name);
        var isOver = limit > 0 && current > limit;
        label.Text = LocalizationMgr.FormatNumberByResource2(current);
        label.Color = isOver ? Palette.Crimson.Tone(0.35f) : Palette.Vellum;
        gameObject.Find(name + "/resPoint")?.SetActive(isOver);
    }
}
