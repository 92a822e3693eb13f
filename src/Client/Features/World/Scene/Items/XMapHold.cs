namespace Crownmere;

/// <summary>The camp of troops that hold a cell.</summary>
public sealed class XMapHold : XMapItem
{
    public override void SetItem(JsonTree? data)
    {
        var icon = xWidget<Sprite>("icon");
        icon.SetSpriteNameAndAdjust(PictureOf(MAP_TP.HOLD));
        icon.SetListener(_ => UIWorldMap.OpenCell(data));
    }
}

/// <summary>Something that this version of the game doesn't know.</summary>
public sealed class XMapUnknown : XMapItem
{
    public override void SetItem(JsonTree? data)
    {
        var icon = xWidget<Sprite>("icon");
        icon.SetSpriteNameAndAdjust("0");
        icon.SetListener(_ => UIWorldMap.OpenCell(data));
    }
}

/// <summary>The light in which a city comes or goes; it is over in a second.</summary>
public sealed class XTransferFx : XUIBehaviour
{
    double m_overTime = double.MaxValue;

    public void Init() => m_overTime = Time.Now + 1;

    public override void OnLogicFrameUpdate()
    {
        if (Time.Now > m_overTime)
            gameObject.Destroy();
    }
}
