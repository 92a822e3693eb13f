namespace Crownmere;

/// <summary>Which event has put its own bar on top of the main screen.</summary>
public enum TopActivityUIType
{
    NONE = 0,
    MINE_WAR = 1,
}

/// <summary>A bar that an event puts in place of the upper edge of the main screen.</summary>
public class XTopActivityBase : XUIBehaviour
{
    public virtual TopActivityUIType ActivityUIType() => TopActivityUIType.NONE;

    /// <summary>Hears of what the bar shows. Whoever asks twice hears it once.</summary>
    public virtual void InitListener() { }

    /// <param name="parent">The screen over which the bar lies.</param>
    /// <param name="data">"sceneState": 1 over the world map, 2 over the city.</param>
    public virtual void UpdateUI(GameObject parent, JsonTree data)
    {
        if (parent.GetComponent<Panel>() is not { } host)
            return;
        var first = host.Depth + (gameObject.GetComponent<Panel>() is null ? 2 : 3);
        foreach (var (i, panel) in gameObject.GetComponentsInChildren<Panel>(true).Index())
            panel.Depth = first + i;
    }
}
