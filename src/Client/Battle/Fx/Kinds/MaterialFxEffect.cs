namespace Crownmere;

/// <summary>Gives a unit another surface as long as it lasts.</summary>
public sealed class MaterialFxEffect : FxEffect
{
    public override void Init(JsonTree ps)
    {
        base.Init(ps);
    }
}
