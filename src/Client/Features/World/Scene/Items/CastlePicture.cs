namespace Crownmere;

/// <summary>What a lord's castle looks like from outside: by its level, or by the skin that it wears, which may shine.</summary>
static class CastlePicture
{
    const int Width = 288, Height = 162;

    /// <param name="castle">Shows the castle.</param>
    /// <param name="light">Shows the skin's light; it has a <see cref="SpriteAnimation"/>.</param>
    /// <param name="cell">The castle's record on the map.</param>
    /// <param name="skin">The skin and its end.</param>
    /// <param name="scale">How much larger than on the map it is.</param>
    public static void Show(Sprite castle, Sprite light, JsonTree cell, string skin, float scale = 1)
    {
        var (id, level) = ("", WorldController.GetCastleTileID(cell.GetInt("lv")));
        var isDressed = WorldController.UseSkin(skin, ref id, enItemType.CastleSkin);
        Dress(castle, light, isDressed ? id : "", level + MapRelations.OfLord(cell, out _).Picture,
            WorldController.UseCastleFx("CSFX_" + id), scale);
    }

    /// <param name="castle">Shows the castle.</param>
    /// <param name="light">Shows the skin's light.</param>
    /// <param name="id">The skin; "" for none.</param>
    /// <param name="usual">The castle without any.</param>
    /// <param name="isLit">Some players want no lights.</param>
    /// <param name="scale">How much larger than on the map it is. Its light has the same scale from its layout.</param>
    public static void Dress(Sprite castle, Sprite light, string id, string usual, bool isLit, float scale = 1)
    {
        castle.SetSpriteName(id != "" && XStyleMgr.CheckSpriteName("CastleSkin_" + id) ? "CastleSkin_" + id : usual,
            (int)(Width * scale), (int)(Height * scale));
        var row = id != "" && isLit ? ConfigManager.GetConfig("skin_rule_data", "CSFX_" + id) : null;
        light.gameObject.SetActive(row is not null);
        if (row is null)
            return;
        light.SetSpriteNameAndAdjust(row.GetString("startIcon"));
        light.gameObject.LocalPosition = new(row.GetFloat("pos.x"), row.GetFloat("pos.y"), 0);
        var film = light.GetComponent<SpriteAnimation>()!;
        (film.NamePrefix, film.Loop) = (row.GetString("prefix"), row.GetInt("loop") == 1);
        // Without a speed, all of it takes a second.
        film.FrameRate = row.GetInt("fps") is >= 1 and var speed ? speed : film.FrameCount;
        film.ResetToBeginning();
    }
}
