namespace Crownmere;

/// <remarks>
/// What shows only now and then: who is on the way to the city, allies who need help, and an alliance that would take the player in.
/// </remarks>
public sealed partial class UIMain
{
    /// <summary>An invitation looks so often, in seconds, whether somebody else still speaks.</summary>
    const int Courtesy = 1;

    /// <summary>What the player was warned of last, and how many were on their way then.</summary>
    UIWatchTowerWarningColor.WarningType? m_warning;

    int m_coming;

    /// <summary>The alliance has been suggested; once is enough until the next start.</summary>
    public static bool m_show_JoinUnion { get; set; } = true;

    void UpdateBanners()
    {
        UpdateAway();
        UpdateUnionHelp();
        UpdateDijunlaixi();
    }

    void UpdateUnionHelp() => xSubObject("unionHelpG").SetActive(
        Alliance.isJoinUnion && Mails.GetMailRedNumByType(MAIL_RED_TYPE.UNION_HELP) > 0 && !inLevel);

    void UpdateDijunlaixi()
    {
        var (warning, coming) = (XEnemyAlert.WarningNow(), WatchTowerController.Coming.Count);
        var ring = WatchTowerController.GetCicleSpriteName(warning ?? default);
        xSubObject("Dijunlaixi").SetActive(warning is not null);
        var height = GlobalManager.is_mine_war_map ? 447 : 237;
        Hang("Dijunlaixi", height + 70, height);
        xSubObject("circle").SetActive(ring is not null);
        if (ring is not null)
            Part<Sprite>("circle").SetSpriteName(ring);
        // Whoever sets out while others are still on their way is news too.
        var isEnemy = warning == UIWatchTowerWarningColor.WarningType.Enemy;
        if (warning is not null && ring is not null && (m_warning is null || isEnemy && m_warning != warning || coming > m_coming))
            UIMgr.instance.PlaySound(isEnemy ? "sound/warning_1" : "sound/warning_2", OtherManager.Voice_YuJing);
        (m_warning, m_coming) = (warning, coming);
    }

    /// <summary>The buttons about a building want the place of the invitation.</summary>
    public void PutAwayInvitation() => xSubObject("JoinUnion").SetActive(false);

    /// <summary>Somebody speaks to the player. The invitation comes again when he has ended.</summary>
    public void PutOffInvitation()
    {
        if (!xSubObject("JoinUnion").ActiveSelf)
            return;
        m_show_JoinUnion = true;
        xSubObject("JoinUnion").SetActive(false);
        InviteLater();
    }

    void InviteLater() => TimerMgr.instance.SetDelayTimer(this, nameof(InviteLater), Courtesy, UpdateJoinUnion);

    void UpdateJoinUnion()
    {
        var isInvited = m_show_JoinUnion && inCity && !GuideManager.IsGuiding && !Alliance.isJoinUnion
            && Features.CheckFeatureIsUnlock("UNION") && Player.GetSubJsonTree("recommend_group") is { Count: > 0 } proposed
            // He may have moved on since it was proposed.
            && proposed.GetInt("s_id") == WorldMap.GetHomeKid();
        var isShown = isInvited && UIShowQueueMgr.instance!.IsIdle && UIShowQueueMgr.IsCityFree;
        xSubObject("JoinUnion").SetActive(isShown);
        if (isInvited && !isShown)
            InviteLater();
        if (!isShown)
            return;
        m_show_JoinUnion = false;
        var group = Player.GetSubJsonTree("recommend_group")!;
        Part<Label>("union_name").SetText(Markup.Escape(group.GetString("g_name")));
        Part<Label>("cu_name").SetText($"{Localization.Get("guild_title_9")}: {Markup.Escape(group.GetString("cu_name"))}");
        Part<Label>("cu_count").SetText($"{Localization.Get("guild_title_6")}: {group.GetInt("member")}/{group.GetInt("maxmember")}");
        Part<Label>("line_label_power/value").SetText(XUtil.ToFormatString(group.GetInt64("g_sword"), 1));
        xSubObject("close_JoinUnion_btn").SetListener(_ => Hide());
        // Whoever wouldn't take him is no suggestion any more.
        xSubObject("join_btn").SetListener(_ => Alliance.JoinUnion(group.GetString("gid"), reply =>
        {
            Hide();
            UIStrongestUnion.Welcome(reply);
        }, Hide));

        void Hide() => xSubObject("JoinUnion").SetActive(false);
    }
}
