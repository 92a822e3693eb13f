/*
 * Draws a resource cell in one of two ways: ids from ResType.GR to ResType.GD get an alliance's
 * name and emblem, others a level and a sign for whoever holds them. SetItem keeps the record in
 * info, which ShowResInfo reads later. The amount shows only while WorldController.searchPos,
 * shared by all these items, equals the item's own pos. OnFound sets that position when
 * FindResGrid is fired and then compares again.
 */
namespace Crownmere;

/// <summary>A field that anyone may gather from, or a mine that belongs to an alliance.</summary>
public sealed class XMapResource : XMapItem
{
    JsonTree? info;

    public override void OnStart() => PlayerEvents.SetEventListener(CommonEventName.FindResGrid, this, OnFound);

    public override void SetItem(JsonTree? data)
    {
        info = data;
        ShowBuildingFx(data);
        var castle = xWidget<Sprite>("castle");
        castle.SetListener(_ => UIWorldMap.OpenCell(info));
        if (data is null)
            return;
        var id = data.GetInt("info.id");
        var isAlliances = id is >= (int)ResType.GR and <= (int)ResType.GD;
        castle.SetSpriteNameAndAdjust(PictureOf(MAP_TP.RES, id));
        xSubObject("lvBg").SetActive(!isAlliances);
        foreach (var part in (string[])["gImg", "namePlate"])
            xSubObject(part).SetActive(isAlliances);
        // The record may come after the search, when OnFound has already run, so the comparison is
        // made here too.
        ShowResInfo(WorldController.searchPos == pos);
        if (isAlliances)
        {
            // Takes away the sign that an ordinary field may have left on this item.
            ShowHolder("");
            xLabel("name").SetText(XPlayerName.WithTag(data.GetString("createGSName"), Localization.Get($"res_point_{id}")));
            xLabel("name").Color = XColorTable.BBCodeToColor(MapRelations.OfAlliance(data.GetString("createGid")));
            xWidget<Sprite>("gImg").SetSpriteName(data.GetString("createGImg"));
            FitPlate("gImg");
            return;
        }
        xLabel("lv").SetText(data.GetString("lv"));
        var holder = data.GetString("uid");
        // The player's own uid is tested before his alliance, or his own fields could get the sign
        // of an ally's.
        ShowHolder(holder == "" ? "" : holder == ZemPropController.uidk ? "image_Gwofang"
            : MapRelations.IsOwn(data.GetString("gid")) ? "image_Gmengyou" : "image_Gfeimengyou");
    }

    /// <summary>What is left of a field, for whoever has searched for it.</summary>
    public void ShowResInfo(bool bol)
    {
        xSubObject("resInfo").SetActive(bol && info is not null);
        if (!bol || info is null)
            return;
        xLabel("resNum").SetText(Amount.Text(info.GetInt64("info.num")));
        xWidget<Sprite>("resIcon").SetSpriteName(info.GetEnum<ResType>("info.id").ToString());
    }

    void ShowHolder(string sprite)
    {
        var sign = xWidget<Sprite>("occupied");
        sign.gameObject.SetActive(sprite != "");
        sign.SetSpriteName(sprite);
    }

    void OnFound(XEvent e)
    {
        // An event without "pos" sets the position back to its default, which takes the amount off
        // the field found before. Each listening item writes the same value, so their order
        // doesn't matter.
        WorldController.searchPos = e.ps.GetSubJsonTree("pos") is { } found ? new(found.GetInt("x"), found.GetInt("y")) : default;
        ShowResInfo(WorldController.searchPos == pos);
    }
}
