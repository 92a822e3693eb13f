namespace Crownmere;

/// <summary>One hero of the player's side: a tap on his head uses his active skill. The object is named after him.</summary>
public sealed class XActiveSkillButtonNew : SkillButton
{
    public XHeroHead? HeroHead => xWidget<XHeroHead>("vb");

    public Button? btn_redPoint => gameObject.Find("btn_redPoint")?.GetComponent<Button>();

    GameObject? Light => gameObject.Find("light");

    public override void OnStart() => Light?.SetActive(false);

    public void Clear()
    {
        Light?.SetActive(false);
        HeroHead?.Clear(false);
        m_rageFullState = false;
    }

    public void SetHeroJson(JsonTree hero)
    {
        Clear();
        HeroHead?.SetHead(hero, true, false, "", false, true, true);
    }

    public void SetHpBar(float f) => xWidget<Slider>("hpbar").Value = f;

    public void SetRageBar(float f)
    {
        xWidget<Slider>("ragebar").Value = f;
        m_rageFullState = f >= 1;
    }

    public override void ShowRageFullFx(bool b)
    {
        if (b && Light is { ActiveSelf: false })
            TellGuide();
        Light?.SetActive(b);
    }

    /// <summary>The hero has fallen.</summary>
    public void SetGray()
    {
        HeroHead?.SetGray(true);
        m_rageFullState = false;
    }

    public void SetListener(JsonTree userdata, UIEventCallback cb) => HeroHead.SetListener(_ => cb(userdata));

    public void SetDoubleClickListener(JsonTree userdata, UIEventCallback cb) =>
        HeroHead?.gameObject.SetDoubleClikListener(_ => cb(userdata));

    /// <summary>Shows the dot that says that the hero can be improved; a tap on it hands over his "heroId".</summary>
    public void SetRedPoint(bool isShow, UIEventCallback? cb)
    {
        btn_redPoint?.gameObject.SetActive(isShow);
        btn_redPoint.SetListener(_ => cb?.Invoke(JsonTree.Create("heroId", gameObject.Name)));
    }
}
