namespace Crownmere;

/// <summary>What victory and defeat have in common: a banner, the deeds of the battle, and what happens by itself after a while.</summary>
public abstract class UILevelResult : XUI
{
    /// <summary>From the level after this one on there are deeds to look at.</summary>
    const int FirstLessons = 4;

    /// <summary>Who did how much in the battle.</summary>
    protected JsonTree m_combatStat = JsonTree.Empty;

    protected UILevelResult() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    protected static BattleState? Battle => GlobalManager.currentBattleState;

    protected static bool IsAuto => Battle?.context?.is_auto_battle == true;

    protected static bool IsMainline => GlobalManager.currentState?.name == GlobalManager.SN_MAINLINE;

    protected static string FoughtLevel => Battle?.context?.level_id is { Length: > 0 } level ? level : Campaign.GetLatestLevel();

    /// <summary>The banner's sprite without the language, and the fanfare.</summary>
    protected abstract (string Banner, string Sound) Outcome { get; }

    public override void OnStart() => xButton("Playback").SetListener(_ => UICombatStat.ShowUI(m_combatStat));

    public override void OnShow(XEvent e)
    {
        m_combatStat = e.ps.GetSubJsonTree("combatStat") ?? CombatStatMgr.instance.GetCombatStat();
        UIMgr.instance.PlaySound(Outcome.Sound);
        xWidget<XSpriteTexture>("Banner").SetTextureBySpriteName($"{Outcome.Banner}_{LocalizationMgr.languageShortCode}");
        xSubObject("PlaybackBg").SetActive(Campaign.GetLastLevelSort() > FirstLessons);
    }

    /// <summary>Lets the player's hero who did most damage show what he feels.</summary>
    protected void ShowHero(string animation)
    {
        var best = m_combatStat.GetTree("1.hero").ValuesList<JsonTree>().MaxBy(static unit => unit!.GetInt("dmg.val"));
        var id = best?.GetString("id") ?? Campaign.teamCacheForGuaji.GetKeys().FirstOrDefault("");
        var hero = Heroes.GetHeroByID(id) ?? ConfigManager.GetRow("hero", id);
        var model = xWidget<XModelPreviewer>("heroMode");
        model.prefixAnimName = animation;
        model.PreviewModel(HeroController.GetHeroSkinPath(hero.GetString("res_path"), hero.GetInt("skin_id")), 1);
    }

    /// <summary>Closes without leaving the battle, for what shows it once more.</summary>
    public void OnCustomClose() => UIMgr.instance.CloseUI(uiName);

    /// <summary>Leaves the battle for where the player came from.</summary>
    protected static void Leave() => GlobalManager.currentState?.ReturnToLastUI();

    /// <summary>Enters the city and opens something there.</summary>
    protected virtual void GoHome(Action open)
    {
        OnCustomClose();
        CityMgr.instance.DoInCity(open);
    }

    /// <summary>
    /// Enters the city and lets the player choose another team: for the level that he fought, or as he chose it for a duel. He may have
    /// chosen others since he fought what he only sees again, such as those on his wall, so from there he goes to the arena.
    /// </summary>
    protected void GoToFormation()
    {
        var (level, duel) = (FoughtLevel, IsMainline || GlobalManager.isReplay ? null : UIDupTeam.lastParams);
        var seen = GlobalManager.isReplay ? (BattleMgr.enPkType?)Battle?.context?.pkType : null;
        GoHome(() =>
        {
            if (duel is not null)
                UIMgr.instance.ShowUI("DupTeamUI", duel, true);
            else if (seen == BattleMgr.enPkType.Arena)
                UIArenaNew.Show(ArenaRules.Arena);
            else if (seen == BattleMgr.enPkType.AdvancedArena)
                UIAdvancedArena.ShowUI();
            else
                Campaign.ShowTeam(Campaign.teamCacheForGuaji, level, false);
        });
    }
}
