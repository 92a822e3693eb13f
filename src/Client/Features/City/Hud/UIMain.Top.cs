namespace Crownmere;

/// <remarks>The lord: his face and name, his goods and his power.</remarks>
public sealed partial class UIMain
{
    const float CountSeconds = 2, RiseSeconds = 1.4f;
    /// <summary>What was gained rises from below the plate until it stands beside the number.</summary>
    const int RiseFrom = -36, RiseTo = -9;

    bool m_isPowerShown;

    XTopActivityBase? m_topactivityBase;

    public void UpdateLord()
    {
        Part<XLordHead>("LordIcon").UpdateLordIcon();
        Part<Label>("lordName").SetText(Markup.Escape(Lord.name));
        Part<XResourceBar>("Resources").UpdateUI();
        UpdateVip();
        UpdateCombatPower();
        Part<Label>("diamond").SetText(Amount.InPurse(Lord.diamond));
    }

    /// <summary>On the mine war's map its own bar stands on top, over the city beside the usual one.</summary>
    public void UpdateTopResUI()
    {
        if (!GlobalManager.is_mine_war_map || m_uiState == LevelView)
        {
            if (m_topactivityBase.Alive()?.gameObject is not { ActiveSelf: true } shown)
                return;
            shown.SetActive(false);
            xSubObject("TopArea").SetActive(true);
            return;
        }
        if (m_topactivityBase.Alive()?.ActivityUIType() != TopActivityUIType.MINE_WAR)
        {
            m_topactivityBase.Alive()?.gameObject.DestroyNow();
            m_topactivityBase = GlobalManager.CreatePrefab(xSubObject("TopParent"), "UI/mine_war_top_element")!
                .GetComponent<XTopActivityBase>();
        }
        m_topactivityBase!.gameObject.SetActive(true);
        m_topactivityBase.InitListener();
        m_topactivityBase.UpdateUI(gameObject, JsonTree.Create("sceneState", inWorld ? 1 : 2));
        xSubObject("TopArea").SetActive(!inWorld);
    }

    void UpdateVip()
    {
        Part<Label>("vipLevel").SetInt(Lord.vip_pointLevel);
        xSubObject("vipLevel/RedPoint").SetActive(VIPController.CheckReceiveVipReward());
    }

    /// <summary>Lets the power run up from what the player saw last, also when that was long ago.</summary>
    void UpdateCombatPower()
    {
        var seen = Lord.uidk + ".lord_sword";
        var power = Lord.sword;
        var before = long.Parse(PlayerPrefsManager.GetString(seen, "-1"));
        if (before == power && m_isPowerShown)
            return;
        m_isPowerShown = true;
        PlayerPrefsManager.SetString(seen, $"{power}", 0);

        var counter = Part<XCounter>("combatPower");
        var rise = xSubObject("flowLordSwordIncrease");
        rise.SetActive(before != -1 && before < power);
        if (!rise.ActiveSelf)
        {
            counter.SetTarget(power);
            return;
        }
        var shown = Part<Widget>("combatPower/combatPower");
        UIMgr.instance.PlayFX(shown, "ui/zhanli", 1, shown.gameObject);
        UIMgr.ShowUIWidgetScaleAnimation(shown.gameObject, 1.3f, 1);
        counter.StartCount(before, power, CountSeconds);
        LetRise(rise, power - before);
    }

    /// <summary>Lets what was gained rise beside the number and fade.</summary>
    static void LetRise(GameObject label, long gain)
    {
        label.GetComponent<Label>().SetText("+" + XUtil.ToFormatString(gain, 1));
        label.GetComponent<Label>()!.Alpha = 1;
        label.LocalPosition = label.LocalPosition with { Y = RiseFrom };
        TweenPosition.Begin(label, RiseSeconds, label.LocalPosition with { Y = RiseTo });
        TweenAlpha.Begin(label, RiseSeconds, 0).SetOnFinished(() => label.SetActive(false));
    }
}
