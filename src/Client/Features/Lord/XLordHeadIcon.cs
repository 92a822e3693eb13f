namespace Crownmere;

/// <summary>A lord's face in his frame: his own photo, the hero whose face he wears, or any sprite.</summary>
public sealed class XLordHeadIcon : XSmartBehaviour
{
    const string RoundMask = "texture/mask/80yuan", NoBorder = "11";

    /// <summary>A round head instead of a square one.</summary>
    public bool isCircle = true;

    /// <summary>Whose face was asked for; null after any other picture.</summary>
    (string Hero, string Lord, int Photo, int Skin)? m_shown;

    Routine? _cor;

    public XTextureWithMask? icon => Part<XTextureWithMask>("icon");

    public Sprite? border => Part<Sprite>("border");

    public bool needBg
    {
        set => gameObject.Find("bg")?.SetActive(value);
    }

    protected override void OnDisable()
    {
        StopLoading();
        base.OnDisable();
    }

    /// <param name="heroId">The hero whose face he wears.</param>
    /// <param name="uidk">The lord's key.</param>
    /// <param name="ver">The number of his photo; 0 without one.</param>
    /// <param name="head_skin_id">What that hero wears.</param>
    public void SetHead(string heroId, string uidk, int ver, int head_skin_id)
    {
        if (m_shown == (heroId, uidk, ver, head_skin_id))
            return;
        StopLoading();
        m_shown = (heroId, uidk, ver, head_skin_id);
        if (ver == 0)
            icon?.SetTextureBySpriteName(HeroController.GetHeroSkinHeadIcon(MainActorController.GetHeadSpriteName(heroId), head_skin_id));
        Dress("image_80fang");
        if (ver == 0)
            return;
        gameObject.Find("loading")?.SetActive(true);
        _cor = StartRoutine(ZemPropController.GetPlayerHead(uidk, $"{ver}", OnPhoto));
    }

    /// <summary>A lord as most replies describe him: "head", "uid" or "uidk", "p_head", "headBox" and "lordShow".</summary>
    public void SetHead(JsonTree lord) => SetHead2(lord.GetString("head"),
        lord.GetString("uid") is { Length: > 0 } uid ? uid : lord.GetString("uidk"),
        lord.GetInt("p_head"), lord.GetString("headBox"), lord.GetString("lordShow"));

    public void SetHead(string heroId, string uidk, int ver, string borderName, string lordShow, int lordState)
    {
        SetHead2(heroId, uidk, ver, borderName, lordShow);
        SetLordState(lordState);
    }

    public void SetHead2(string heroId, string uidk, int ver, string borderName, int head_skin_id)
    {
        SetHead(heroId, uidk, ver, head_skin_id);
        SetBorder(borderName);
    }

    public void SetHead2(string heroId, string uidk, int ver, string borderName, string lordShow)
    {
        SetHead2(heroId, uidk, ver, lordShow);
        SetBorder(borderName);
    }

    /// <param name="lordShow">The lord's looks as the server writes them; their "head_skin_id" is what the hero wears.</param>
    public void SetHead2(string heroId, string uidk, int ver, string lordShow) =>
        SetHead(heroId, uidk, ver, ver == 0 && lordShow != "" ? JsonTree.Parse(lordShow)?.GetInt("head_skin_id") ?? 0 : 0);

    /// <summary>The player's own face.</summary>
    public void SetSelfHead() => SetHead2(Lord.head, Lord.uidk, Lord.lordHeadVer, Lord.headBox, Lord.lordHeadSkinId);

    /// <summary>Any sprite. Without a frame of its own it takes away that of the lord who was shown before.</summary>
    public void SetIcon(string iconName, string borderName = "")
    {
        StopLoading();
        icon?.SetTextureBySpriteName(iconName);
        Dress("image_daojukuang");
        SetBorder(borderName);
    }

    public void SetBorder(string borderName)
    {
        var isShown = borderName is not ("" or NoBorder);
        border?.gameObject.SetActive(isShown);
        if (isShown)
            border.SetSpriteName(MainActorController.GetHeadBorderPicNameById(borderName));
    }

    /// <summary>The frame that comes with a hero.</summary>
    public void SetBorderByHeroId(string heroId) => SetBorder(ConfigManager.GetRow("pux_hero", heroId).GetString("frame"));

    /// <summary>
    /// The frame that comes with a hero, for the player's own lord, who must have raised the hero far enough for it. Others keep theirs.
    /// </summary>
    public void SetOwnBorderByHeroId(string heroId, string uidk)
    {
        if (uidk != Lord.uidk || ConfigManager.GetConfig("pux_hero", heroId) is not { } row)
            return;
        var isEarned = Heroes.GetHeroByID(heroId) is { } hero
            && HeroGrowth.HasReached(hero, row.GetInt("unlock_frame1"), row.GetInt("unlock_frame2"));
        SetBorder(isEarned ? row.GetString("frame") : "");
    }

    /// <summary>Marks one who is dead or in prison.</summary>
    public void SetLordState(int lordState)
    {
        if (Part<Sprite>("LordPrisonBg") is not { } mark)
            return;
        var sign = (LordState)lordState switch
        {
            LordState.LORD_STATE_DIED => "image_siwang",
            LordState.LORD_STATE_PRISON => "touxiangqiumen",
            _ => "",
        };
        mark.gameObject.SetActive(sign != "");
        if (sign != "")
            mark.SetSpriteName(sign);
    }

    public void StopLoading()
    {
        StopRoutine(_cor);
        (_cor, m_shown) = (null, null);
        icon?.ClearTexture();
        gameObject.Find("loading")?.SetActive(false);
    }

    T? Part<T>(string name) where T : class => gameObject.Find(name)?.GetComponentInChildren<T>(inactiveToo: true);

    void Dress(string square)
    {
        Part<Sprite>("bg").SetSpriteName(isCircle ? "image_yuan" : square);
        icon?.SetMaskTexture(isCircle ? RoundMask : "");
    }

    void OnPhoto(Texture? photo)
    {
        gameObject.Find("loading")?.SetActive(false);
        if (photo is null)
            icon?.SetTextureBySpriteName(MainActorController.GetHeadSpriteName(m_shown?.Hero ?? ""));
        else
            icon!.Texture = photo;
    }
}
