namespace Crownmere;

/// <summary>Covers a unit with ice.</summary>
public sealed class FrostFxEffect : FxEffect
{
    public override void Init(JsonTree ps)
    {
        base.Init(ps);
        LaterInit(ps);
    }
}
