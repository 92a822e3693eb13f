namespace Crownmere;

/// <summary>The base of content panels that a screen keeps inside its layout and fills from a data tree.</summary>
public abstract class XView : XUIBehaviour
{
    protected JsonTree? m_data;

    // As soon as the panel is there, before the screen's own start.
    protected override void Awake() => OnStart();

    protected override void Start() { }

    public virtual void UpdateUI(JsonTree data) => m_data = data;
}
