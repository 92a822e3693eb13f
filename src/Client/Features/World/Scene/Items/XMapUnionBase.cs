/*
 * Draws the base, the flags and the ore of an alliance as items on the map. Each SetItem sets the
 * tap first, stops when there is no record, and only then fills in picture and signs. Base and
 * flag also pass the record to the effects for building and damage, and leave their name to
 * AllianceSign, which joins the record with the player's marches. Ore shows just an emblem and a
 * level.
 */
namespace Crownmere;

/// <summary>The base of an alliance, from which its land grows.</summary>
public sealed class XMapUnionBase : XMapItem
{
    public override void SetItem(JsonTree? data)
    {
        // Both effects get the record even when it is null, so these calls must stay above the
        // return.
        ShowBuildingFx(data);
        ShowBurnOrDamageFx(data);
        var castle = xWidget<Sprite>("castle");
        castle.SetListener(_ => UIWorldMap.OpenCell(data));
        if (data is null)
            return;
        castle.SetSpriteNameAndAdjust(PictureOf(MAP_TP.GUILD_BASE));
        AllianceSign.Show(this, data);
        FitPlate("gImg");
        xWidget<Sprite>("gImg").SetSpriteName(data.GetString("createGImg"));
        var country = data.GetString("gCountryCode");
        // Switched both ways, as the item may have shown another alliance before. A code "xy"
        // leads to the sprite "flag_xy".
        xSubObject("nationalFlag").SetActive(country != "");
        if (country != "")
            xWidget<Sprite>("nationalFlag").SetSpriteName("flag_" + country);
    }
}

/// <summary>A flag that widens an alliance's land. Its banner is grey until the land is in force.</summary>
public sealed class XMapUnionFlag : XMapItem
{
    public override void SetItem(JsonTree? data)
    {
        ShowBuildingFx(data);
        ShowBurnOrDamageFx(data);
        xWidget<Sprite>("castle").SetListener(_ => UIWorldMap.OpenCell(data));
        if (data is null)
            return;
        xWidget<Sprite>("castle").SetSpriteNameAndAdjust(PictureOf(MAP_TP.GUILD_FLAG));
        AllianceSign.Show(this, data);
        FitPlate();
        var banner = xWidget<Sprite>("gflag");
        banner.SetSpriteName(data.GetString("createGImg"));
        // Set with each record, so the banner regains its colour with the first one whose status
        // is T_ACTIVITY.
        banner.SetGrey(data.GetInt("info.isActivity") != (int)TerritoryStatus.T_ACTIVITY);
    }
}

/// <summary>Ore for an alliance.</summary>
public sealed class XMapUnionRes : XMapItem
{
    public override void SetItem(JsonTree? data)
    {
        xWidget<Sprite>("castle").SetListener(_ => UIWorldMap.OpenCell(data));
        if (data is null)
            return;
        xWidget<Sprite>("castle").SetSpriteNameAndAdjust(PictureOf(MAP_TP.GUIDE_RES));
        // The emblem stands under "info" here, whereas base and flag read "createGImg".
        xWidget<Sprite>("gImg").SetSpriteName(data.GetString("info.gImg"));
        xLabel("lv").SetText(data.GetString("lv"));
    }
}

/// <summary>The name below an alliance's building: whose it is, what it is, and whether troops of the player are there.</summary>
static class AllianceSign
{
    public static void Show(XMapItem item, JsonTree data)
    {
        var owner = data.GetString("createGSName");
        var building = ZemUnionController.GetUnionBuildingName(data.GetString("info.buildId"));
        var label = item.xLabel("name");
        var troops = HoldIn(data) ? Localization.Get("alreadyStation") : "";
        label.SetText(XPlayerName.WithTag(owner, building) + troops);
        // The kingdom goes along with the alliance's id here, unlike for the mines in
        // XMapResource.
        label.Color = XColorTable.BBCodeToColor(MapRelations.OfAlliance(data.GetString("createGid"), data.GetInt("info.gKid")));
    }

    /// <summary>
    /// Only marches sent to stay count, and kingdom, x and y must all agree: a march to (2, 5, 7)
    /// says nothing about the cell (1, 5, 7). Both tuples must keep the same order, as their fields
    /// have different names.
    /// </summary>
    static bool HoldIn(JsonTree data)
    {
        var place = (data.GetInt("k"), data.GetInt("x"), data.GetInt("y"));
        return WorldMap.GetShowMarchQueueList().Exists(march => march.GetEnum<MarchTo>("marchTo") == MarchTo.MARCH_TO_STAY
            && (march.GetInt("kid"), march.GetInt("endPosX"), march.GetInt("endPosY")) == place);
    }
}
