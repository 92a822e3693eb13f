namespace Crownmere;

/// <summary>Things that fly to a place and slow down on the way.</summary>
public sealed class UIFlyObjectList : UIFlyObject
{
    protected override Ease Way => Ease.EaseOut;
}
