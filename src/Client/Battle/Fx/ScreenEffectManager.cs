namespace Crownmere;

/// <summary>Darkens the battle while active skills freeze it.</summary>
public sealed class ScreenEffectManager : XSmartBehaviour
{
    public static ScreenEffectManager? instance { get; private set; }

    /// <summary>Whether the picture shows the battle darkened, except what stands in front.</summary>
    public bool isDimmed { get; private set; }

    protected override void Awake() => instance = this;

    public void ShowScreenDimmed(bool b) => isDimmed = b;
}
