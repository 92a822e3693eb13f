namespace Crownmere;

/// <remarks>Clouds that cover the islands which nobody can reach yet.</remarks>
public sealed partial class XMapBlock
{
    const float DriftSeconds = 4;

    Template m_cloudTemplate = null!;
    Sprite? m_cloud;
    Vector2 randPos;
    TweenPosition? tween;

    void SetCloud(int x, int y)
    {
        // One cloud is larger than a cell. The gates stay in sight, for whoever wants to open them.
        var isClosed = (x % 4 == 0 && y % 4 == 0 || x % 3 == 0 && y % 3 == 0)
            && WorldMap.closeIsland.Count > 0 && WorldMap.closeIsland.Contains(MapMgr.instance.GetIslandId(x, y))
            && MapMgr.instance.GetTileProperty(x, y, "type") != EnumKingdom.TITLE_BRIDGE;
        if (isClosed && m_cloud is null)
        {
            m_cloud = m_cloudTemplate.Build(gameObject).GetComponent<Sprite>()!;
            m_cloud.SetSpriteNameAndAdjust("map_cloud_" + GlobalManager.random.Next(1, 3));
        }
        var wasShown = m_cloud?.gameObject.ActiveSelf == true;
        m_cloud?.gameObject.SetActive(isClosed);
        if (isClosed && (!wasShown || tween is null))
            CloudMove();
    }

    /// <summary>The cloud drifts about its cell as long as it is there.</summary>
    void CloudMove()
    {
        randPos = new(GlobalManager.random.Next(-100, 100), GlobalManager.random.Next(-50, 50));
        tween = TweenPosition.Begin(m_cloud!.gameObject, DriftSeconds, new(randPos, 0));
        tween.SetOnFinished(CloudMove);
    }
}
