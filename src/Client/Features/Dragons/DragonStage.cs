namespace Crownmere;

/// <summary>Shows a form of the dragon before its lair. From time to time it stirs, and it lets its voice be heard.</summary>
public sealed class DragonStage : XUIBehaviour
{
    /// <summary>So many seconds it stands still.</summary>
    const float changeStateTime = 20;

    /// <summary>Leaves room above its head for antlers.</summary>
    const float Size = 0.88f;

    const string Entrance = "jinrujiemian", First = "Idle2", Second = "Idle3";

    string m_model = "", m_nextAni = "";
    double m_lastStateTime;

    XModelPreviewer Preview => xWidget<XModelPreviewer>("dragon");

    /// <param name="enters">It comes with a roar.</param>
    public void Show(string model, bool enters = false)
    {
        var index = DragonController.GetDragonIndex(model);
        xWidget<Sprite>("dragonBg").SetSpriteName("julongbeijing" + index);
        xSubObject("dragonEgg").SetActive(false);
        Preview.gameObject.SetActive(true);
        if (m_model != model)
        {
            Preview.prefixAnimName = enters ? Entrance : "";
            Preview.isCanRotate = false;
            xSubObject("loading").SetActive(true);
            Preview.PreviewModel("preview_dragon_" + index, model, Size, "", true, () => xSubObject("loading").SetActive(false));
            if (enters)
                UIMgr.instance.PlaySound("sound/dragon_enter_" + index);
        }
        m_model = model;
        Rest();
    }

    /// <summary>Shows the egg of a form that is still a secret.</summary>
    public void ShowEgg()
    {
        Clear();
        xWidget<Sprite>("dragonBg").SetSpriteName("julongbeijing0");
        xSubObject("dragonEgg").SetActive(true);
        xSubObject("loading").SetActive(false);
    }

    /// <summary>Leaves the lair empty, while another screen shows the dragon.</summary>
    public void Clear()
    {
        m_model = "";
        Preview.__StopPreview();
        Preview.gameObject.SetActive(false);
        StopSmartUpdate();
    }

    /// <summary>Light around a dragon that has grown.</summary>
    public void Celebrate() => Preview.PlayFX("ui/ui_fx_levelUp", 3, Vector3.Zero, new(1.2f));

    public override void SmartUpdate()
    {
        if (Time.Now - m_lastStateTime <= changeStateTime)
            return;
        m_lastStateTime = Time.Now;
        m_nextAni = m_nextAni == First ? Second : First;
        Preview.PlayAnimation(m_nextAni == First ? "Win" : "Attack");
        UIMgr.instance.PlaySound($"sound/dragon_{m_nextAni}_{DragonController.GetDragonIndex(m_model)}");
        if (m_nextAni == Second)
            Preview.PlayFX("dragonEffect_Fire", 2);
    }

    protected override void OnDisable()
    {
        m_model = "";
        base.OnDisable();
    }

    void Rest()
    {
        m_lastStateTime = Time.Now;
        StartSmartUpdate();
    }
}
