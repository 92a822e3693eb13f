namespace Crownmere;

/// <remarks>What stands beside each kingdom.</remarks>
public sealed partial class PreviewerEarthManager
{
    /// <summary>So long a kingdom counts as new, in seconds.</summary>
    const int New = 172800;

    /// <summary>What stands for every kingdom: a grown castle.</summary>
    const int CastleLevel = 30;

    /// <summary>Hears which kingdom was tapped.</summary>
    public Action<int> Choose { get; set; } = static _ => { };

    GameObject MakeLabel(int kid)
    {
        var label = earth_kingdom_item.Build(UIRoot);
        label.Name = $"kingdomInfo{kid}";
        Fill(label, EarthOf(kid)!.ServerOf(kid));
        FollowDrags(label);
        label.SetListener(_ =>
        {
            if (!TakeClick())
                return;
            UIMgr.instance.PlaySound("sound/click_button_public");
            Choose(kid);
        }, "NULL");
        return label;
    }

    void Fill(GameObject label, JsonTree server)
    {
        var kid = server.GetInt("kid");
        label.GetElement("SelfFlag").SetActive(kid == CurKid);
        label.GetElement("Hot").SetActive(Now - server.GetInt("start_time") is >= 0 and < New && IsHotKingdom(kid));
        label.GetWidget<Sprite>("castle").SetSpriteName(
            $"{WorldController.GetCastleTileID(CastleLevel)}{(kid == CurKid ? MapRelations.Own : "")}");
        label.GetWidget<Sprite>("Crest").SetSpriteName($"crest_{kid}");
        label.GetWidget<Label>("Number").SetText($"K{kid}");
        var title = server.GetString("serverTitle");
        label.GetWidget<Sprite>("State").SetSpriteName(title != "" ? "empire_title_" + title : new KingdomCard(server).Sign);
    }

    /// <summary>The newest kingdoms are the last two of the last globe.</summary>
    bool IsHotKingdom(int kid) => m_earthList[^1].Kingdoms.TakeLast(2).Contains(kid);
}
