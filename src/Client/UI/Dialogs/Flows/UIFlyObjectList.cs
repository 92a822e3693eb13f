namespace Crownmere;

/// <summary>The same, slowing down on the way.</summary>
public sealed class UIFlyObjectList : UIFlyObject
{
    protected override Ease Way => Ease.EaseOut;
}
