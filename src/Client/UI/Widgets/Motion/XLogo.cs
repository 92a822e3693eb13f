namespace Crownmere;

/// <summary>Takes the lights round a logo away with it; they needn't lie below it.</summary>
public sealed class XLogo : XUIBehaviour
{
    public GameObject? m_logoFx { get; set; }

    protected override void OnDisable()
    {
        base.OnDisable();
        m_logoFx.Alive()?.SetActive(false);
    }

    protected override void OnDestroy() => m_logoFx.Alive()?.Destroy();
}
