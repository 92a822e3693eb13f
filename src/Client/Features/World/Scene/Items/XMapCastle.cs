namespace Crownmere;

/// <summary>A lord's castle: who lives there, how strong he is, and what has befallen him.</summary>
public sealed class XMapCastle : XMapItem
{
    /// <summary>How high above the castle stands what its lord has to say: alone, or above the icons.</summary>
    const float SignAt = 132, SignAboveIcons = 166;

    /// <summary>So far a castle reaches up over what stands behind it, and so far its lord's motto, in rows of cells.</summary>
    const int RoofRows = 2, SignRows = 3;

    const float Glassy = .55f;

    string uidk = "", m_translation = "";

    internal override PlateRank Rank => uidk == ZemPropController.uidk ? PlateRank.OwnCastle : PlateRank.Castle;

    public override void OnStart() => Player.SetPropertyChangeEventListener("lord.country_code", this, ChangeFlagCallBack);

    public override void SetItem(JsonTree? data)
    {
        var castle = xWidget<Sprite>("castle");
        castle.SetListener(_ => UIWorldMap.OpenCell(data));
        if (data is null)
            return;
        var (level, owner) = (data.GetInt("lv"), MapRelations.OfLord(data, out var kingdom));
        uidk = data.GetString("uid");
        CastlePicture.Show(castle, xWidget<Sprite>("castleFx"), data, data.GetString("info.castleSkin"));

        castle.Alpha = HidesHome(RoofRows) ? Glassy : 1;

        var name = xWidget<XPlayerName>("XPlayerName");
        name.SetName(data.GetString("uN"), gs_name: data.GetString("gN"), k: kingdom);
        name.SetTextColor(owner.Colour);
        FitPlate("lv", "starlv");
        var hasStar = level > LevelRules.LastLevel;
        Show("lv", !hasStar);
        Show("starlv", hasStar);
        xSubObject(hasStar ? "starlv" : "lv").GetWidget<Label>("value").SetInt(hasStar ? LevelRules.Stars(level).Stars : level);

        Show("protect", data.GetInt("info.shield") > Now);
        Show("peace", data.GetInt("info.peace") > Now);
        Show("jail", data.GetInt("info.jail") > 0);
        Burn(CityFire(data));
        ShowIcon("title", "kingdom_title_", data.GetInt("info.title"));
        var isOver = data.GetInt("info.ancientTitleEndTime") is >= 1 and var end && end <= Now;
        ShowIcon("ancientTitle", "holy_title_", isOver ? 0 : data.GetInt("info.ancientTitle"));
        ShowIcon("hallow", "kingdom_title_", data.GetString("info.hallowId"));
        ShowIcon("nationalFlag", "flag_", data.GetString("info.countryCode"));
        ShowSignature(data.GetString("info.signature"), data.GetString("info.signSkin"));
        xWidget<UIGridEx>("topIcons").Reposition();
    }

    /// <summary>Whether it stands so close before the player's own castle that he wouldn't see that.</summary>
    bool HidesHome(int rows) => Math.Abs(pos.X - Lord.x) <= 1 && pos.Y > Lord.y && pos.Y <= Lord.y + rows
        && WorldMap.GetMapGridData(Player.GetInt("k"), Lord.x, Lord.y)?.GetString("uid") == ZemPropController.uidk;

    /// <summary>The player has chosen another country for himself.</summary>
    void ChangeFlagCallBack(XEvent e)
    {
        if (uidk == ZemPropController.uidk)
            ShowIcon("nationalFlag", "flag_", Player.GetString("lord.country_code"));
    }

    void ShowSignature(string text, string skin)
    {
        var box = xSubObject("ContainerAutograph");
        var isShown = text != "" && !HidesHome(SignRows);
        box.SetActive(isShown);
        if (!isShown)
            return;
        var hasIcons = xSubObject("topIcons").Children.Any(static icon => icon.ActiveSelf);
        box.LocalPosition = box.LocalPosition with { Y = hasIcons ? SignAboveIcons : SignAt };
        var id = "";
        var sign = WorldController.UseSkin(skin, ref id, enItemType.SignSkin) ? "SIGN_" + id : "";
        xWidget<Sprite>("signIcon").SetSpriteName(sign, "SIGN_default");
        var (label, own) = (xLabel("labelAutograph"), Markup.Escape(text));
        label.SetText(own);
        m_translation = "";
        xButton("btn_trans").SetListener(_ =>
        {
            if (m_translation != "")
                label.SetText(label.Text == own ? m_translation : own);
            else
                TranslateMgr.Instance.AutoTranslate(text, reply =>
                {
                    // The map may have moved on meanwhile, and another lord lives here.
                    if (label.Text == own)
                        label.SetText(m_translation = Markup.Escape(reply.GetString("content")));
                });
        });
    }

    void Show(string part, bool isShown) => xSubObject(part).SetActive(isShown);

    void ShowIcon(string part, string prefix, int id) => ShowIcon(part, prefix, id >= 1 ? id.ToString() : "");

    void ShowIcon(string part, string prefix, string id)
    {
        Show(part, id != "");
        if (id != "")
            xWidget<Sprite>(part).SetSpriteName(prefix + id);
    }
}
