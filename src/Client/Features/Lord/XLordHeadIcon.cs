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

    public void SetHead2(string heroId, string uidk, int ver, string borderName, int head_skin_id)
    {
        SetHead(heroId, uidk, ver, head_skin_id);
        SetBorder(borderName);
    }

    /// <param name="lordShow">The lord's looks as the server writes them; their "head_skin_id" is what the hero wears.</param>
    public void SetHead2(string heroId, string uidk, int ver, string borderName, string lordShow) =>
        SetHead2(heroId, uidk, ver, borderName, ver == 0 && lordShow != "" ? JsonTree.Parse(lordShow)?.GetInt("head_skin_id") ?? 0 : 0);

    /// <summary>The player's own face.</summary>
    public void SetSelfHead()
    {
        SetHead2(Lord.head, Lord.uidk, Lord.lordHeadVer, Lord.headBox, Lord.lordHeadSkinId);
    }

    public void SetIcon(string iconName)
    {
        StopLoading();
        icon?.SetTextureBySpriteName(iconName);
        Dress("image_daojukuang");
    }

    public void SetIcon(string iconName, string borderName)
    {
        SetIcon(iconName);
        SetBorder(borderName);
    }

    public void SetBorder(string borderName)
    {
        var isShown = borderName is not ("" or NoBorder);
        border?.gameObject.SetActive(isShown);
        if (isShown)
            border.SetSpriteName(MainActorController.GetHeadBorderPicNameById(borderName));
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
