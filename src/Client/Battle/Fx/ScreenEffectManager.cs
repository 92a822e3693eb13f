namespace Crownmere;

/// <summary>Darkens the battle while active skills freeze it.</summary>
public sealed class ScreenEffectManager : XSmartBehaviour
{
    public static ScreenEffectManager? instance { get; private set; }

    /// <summary>Whether the picture shall show the battle darkened, except what is drawn above it.</summary>
    public bool isDimmed => throw new NotImplementedException();

    protected override void Awake() => instance = this;

    public void ShowScreenDimmed(bool b) => throw new NotImplementedException();
}
