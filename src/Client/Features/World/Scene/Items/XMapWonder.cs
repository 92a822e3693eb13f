/*
 * Draws a building from two sources: the cell's record, and the configured row that its info.id
 * names. The row's type decides where the picture sits, which sign for waiting appears and whether
 * the building is hidden. Without a record or a row SetItem stops after setting the tap, and the
 * rest stays as it was. The label "name" serves both the holder with the building's name and,
 * while the picture is hidden, a countdown.
 */
namespace Crownmere;

/// <summary>A wonder, a temple, a check point or another building that has its fixed place on the map.</summary>
public sealed class XMapWonder : XMapItem
{
    /// <summary>So much larger than the same building in a city.</summary>
    const float Size = 1.5f;

    /// <summary>
    /// These must stand above imgOff: static fields are initialized in the order of the text, so
    /// below it they would still be zero when it copies them.
    /// </summary>
    static readonly Vector2 s_tall = new(0, -80), s_usual = new(0, -64), s_camp = new(20, -95), s_gateInRealm = new(-76, -126);

    /// <summary>Where the picture's lower edge lies from the middle of the cell.</summary>
    static readonly Dictionary<WonderType, Vector2> imgOff = new()
    {
        [WonderType.Big] = s_tall, [WonderType.TypeAncientFort] = s_tall, [WonderType.TypeAncientCity] = s_tall,
        [WonderType.EmpireCapital] = s_tall,
        [WonderType.TypeAncientCamp] = s_camp, [WonderType.EmpireFortress] = s_camp, [WonderType.CheckPoint] = new(0, -55),
    };

    /// <summary>
    /// A check point lies at (-76, -126) when IS_ANCIENT is set and at (0, -55) otherwise; types
    /// without an entry get (0, -64).
    /// </summary>
    public static Vector2 GetOffset(WonderType t) =>
        t == WonderType.CheckPoint && GlobalManager.IS_ANCIENT ? s_gateInRealm : imgOff.GetValueOrDefault(t, s_usual);

    public override void SetItem(JsonTree? data)
    {
        var (icon, name) = (xWidget<Sprite>("icon"), xLabel("name"));
        icon.SetListener(_ => UIWorldMap.OpenCell(data));
        if (data is null || WorldController.GetWonderCfg(data.GetString("info.id")) is not { } row)
            return;
        var type = row.GetEnum<WonderType>("type");
        // Must come before the enlargement, which multiplies the size found then: 101 by 90
        // becomes 151 by 135, with fractions cut off.
        icon.SetSpriteNameAndAdjust(row.GetString("pic_key"));
        (icon.Width, icon.Height) = ((int)(icon.Width * Size), (int)(icon.Height * Size));
        icon.gameObject.LocalPosition = new(GetOffset(type), 0);
        var countdown = xWidget<XCountdown>("name");
        // The countdown sits on the same widget as the name, so one left from an earlier record
        // must end before the name is written.
        countdown.StopCountDown();
        name.SetText(HolderOf(data, type) + Localization.Get(row.GetString("name_key")));
        name.Color = XColorTable.BBCodeToColor(MapRelations.OfHolder(data));
        FitPlate();

        // Zero or less once the time has come, and then neither sign shows.
        var wait = data.GetInt("info.nextOpenTime") - Now;
        var isBig = type is WonderType.Big or WonderType.TypeAncientFort or WonderType.TypeAncientCity or WonderType.EmpireCapital;
        xSubObject("bigP").SetActive(wait > 0 && isBig);
        xSubObject("smallP").SetActive(wait > 0 && !isBig);

        // In newer kingdoms nobody sees yet what opens in many days.
        var isHidden = type == WonderType.Small && Player.GetInt("k") >= WorldController.WonderHideSever
            && wait >= WorldController.WonderHideDay * Span.Day;
        // Set both ways, so that a picture hidden earlier comes back when its wait has grown short
        // enough.
        icon.gameObject.SetActive(!isHidden);
        if (isHidden)
            countdown.StartCountdown(wait, XCountdown.MODE.D_H_M_S, null);
    }

    /// <summary>Who holds it, before its name.</summary>
    static string HolderOf(JsonTree data, WonderType type)
    {
        var (alliance, lord) = (data.GetString("gN"), data.GetString("uN"));
        if (GlobalManager.is_empire_map)
        {
            var kingdom = MapRelations.KingdomMark(data.GetString("gid"), data.GetInt("info.gKid"));
            var holder = XPlayerName.WithTag(alliance, lord);
            // Without a holder the kingdom's mark and the "@" are left out too, and the building's
            // name stands alone.
            return holder == "" ? "" : kingdom + holder + "@";
        }
        return XPlayerName.WithTag(type == WonderType.TypeAncientCity ? lord : alliance, "");
    }
}
