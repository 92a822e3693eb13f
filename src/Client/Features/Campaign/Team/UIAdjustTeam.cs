/*
 * Runs the screen from its opening to the player's decision. OnShow takes the team, its limit, the
 * kind of battle and the callbacks from the event, and sets up buttons, field and rewards from
 * them. The team is kept in the static s_team, which the taps edit and the opener can still read
 * after closing. Fight and Confirm hand control back through the opener's callbacks, once
 * HasHeroes has found at least one hero.
 */
namespace Crownmere;

/// <summary>Picks the heroes for a battle. Each stands where his kind fights.</summary>
public sealed partial class UIAdjustTeam : XUI
{
    const string All = "all";

    /// <summary>What a monster of the world map needs to be seen as large as it is.</summary>
    const float MonsterScale = 1.65f;

    /// <summary>The marks of might, wits and speed, by the number of the talent.</summary>
    static readonly string[] s_talents = ["", "image_wuli", "image_zhili", "image_mingjie"];

    int m_teamCountLimit, m_rank;
    /// <summary>
    /// Null where the opener passed none; OnShow hides the matching button then.
    /// </summary>
    StdCallbackFunc? m_okCB, m_goNextCB, m_saveCB;
    enBattleType m_battleType;
    bool m_isWorldBattle;
    JsonTree? m_monster;

    public UIAdjustTeam() => m_modal = MODAL_TYPE.MODAL_WITH_DARK;

    /// <summary>The level to be fought.</summary>
    string Level => viewData!.GetString("level") is { Length: > 0 } level ? level : Campaign.GetLatestLevel();

    TeamField Field => xWidget<TeamField>("field");

    bool IsMainline => m_battleType == enBattleType.mainLine;

    public override void OnStart()
    {
        xWidget<UIToggleEx>("HeroFilterTab").SetListener(ShowHeroes);
        xButton("btn_group/OK").SetListener(_ => Fight());
        xButton("btn_group/GoNext").SetListener(_ => Confirm(m_goNextCB));
        xButton("btn_group/Save").SetListener(_ => Confirm(m_saveCB));
        PlayerEvents.SetEventListener("LookAt_Hero", this, OnLookAtHero);
    }

    public override void OnShow(XEvent e)
    {
        var ps = e.ps;
        // Must come before the field is drawn, since ShowSides reads the team from here.
        s_team = ps.GetSubJsonTree("team") ?? [];
        (m_teamCountLimit, m_rank) = (ps.GetInt("teamCountLimit", TEAM_HERO_COUNT_MAX), ps.GetInt("rank"));
        (m_isWorldBattle, m_monster) = (ps.GetBool("world_battle"), ps.GetSubJsonTree("monsterCfg"));
        // An opener may leave the kind out, as ShowWorldAdjustTeamByHeroList does. A world battle
        // opened that way counts as none, so IsMainline is false for it.
        m_battleType = ps.GetObject("battle_type") as enBattleType? ?? enBattleType.none;
        m_okCB = ps.GetObject("okCB") as StdCallbackFunc;
        m_goNextCB = ps.GetObject("goNextCB") as StdCallbackFunc;
        m_saveCB = ps.GetObject("saveCB") as StdCallbackFunc;

        xSubObject("battle_ani").SetActive(false);
        // Saving excludes the other two: with a save callback only Save shows. Without it GoNext
        // and OK show independently, each if it has a callback.
        xSubObject("btn_group/Save").SetActive(m_saveCB is not null);
        xSubObject("btn_group/GoNext").SetActive(m_saveCB is null && m_goNextCB is not null);
        xSubObject("btn_group/OK").SetActive(m_saveCB is null && m_okCB is not null);
        xSubObject("btn_group").LayRow(gap: 12);
        Field.SetLevel(IsMainline ? Level : "");
        xWidget<UIToggleEx>("HeroFilterTab").SetTab(All, true);
        ShowSides();
        ShowRewards();
        GuideActionManager.ForceAddClickRect("btn_warF_challenge", xSubObject("btn_group/OK"));
        GuideManager.Tell("EnterView", "view_warF");
        GuideManager.Tell("RegisteredControl", "heroList");
        GuideManager.Tell("FormationComplete", "dupFormation");
        GuideManager.Tell("FormationCompleteChangeHero", "dupFormationChangeHero");
    }

    /// <summary>Heroes on a march can't fight on the world map as well.</summary>
    public bool IsCanFight(JsonTree hero, out string error)
    {
        // The error is the key of a message, which OnHero shows, or "" for a hero who can fight.
        // The march counts in a world battle only.
        error = m_isWorldBattle && hero.GetInt("march") == 1 ? "teleport_function_73" : "";
        return error == "";
    }

    void ShowRewards()
    {
        xSubObject("rewards").SetActive(IsMainline);
        if (!IsMainline)
            return;
        // A level without a row or without a reward gives an empty list instead of failing.
        xWidget<XList>("rewards_list").Fill(ConfigManager.GetConfig("barrier_reward", Level)
            ?.GetSubJsonTree("reward")?.ValuesList<JsonTree>() ?? [],
            static (box, reward) => box.GetComponent<XZemViewBox>()!.SetItem(reward!.GetString("item"), reward.GetInt("num")));
    }

    /// <summary>Swords cross, then the battle begins.</summary>
    void Fight()
    {
        // The callback is tested first, so the hint about an empty team appears only if there is a
        // battle to begin.
        if (m_okCB is null || !HasHeroes("war_tips_1"))
            return;
        var (button, swords) = (xSubObject("btn_group/OK"), xSubObject("battle_ani"));
        // Hidden while the swords shrink from double to normal size in 0.4 seconds, so that a
        // second tap can't start another countdown to the battle.
        button.SetActive(false);
        swords.SetActive(true);
        swords.LocalScale = new(2);
        TweenScale.Begin(swords, 0.4f, Vector3.One).SetOnFinished(() =>
        {
            // The battle may be refused, and then the player can try again.
            swords.SetActive(false);
            button.SetActive(true);
            m_okCB();
            if (m_isWorldBattle)
                CloseUI();
        });
    }

    static void Confirm(StdCallbackFunc? go)
    {
        if (go is not null && HasHeroes("formation_tips1"))
            go();
    }

    /// <summary>
    /// More than a test: for an empty team it also shows the hint, so call it only when the player
    /// confirms.
    /// </summary>
    static bool HasHeroes(string hint)
    {
        if (s_team.Count == 0)
            UIMgr.instance.ShowMessage(hint);
        return s_team.Count > 0;
    }
}
