namespace Crownmere;

/// <remarks>Who died, who is left, and the show at the end.</remarks>
public partial class FormationController
{
    const float StepSeconds = 0.3f;

    readonly HashSet<string> m_dieHeroUIDs = [];
    readonly List<string> m_dieMainHeroUIDs = [];

    /// <summary>Notes a death. Summoned units and those that will rise again don't count as main heroes.</summary>
    public void AddDeadHero(GameObject go)
    {
        var uid = go.GetPropController().GetString("uid");
        m_dieHeroUIDs.Add(uid);
        var willRise = go.GetBehaviorController().currentState is XDeathState { isWaitForReborn: true };
        if (!go.IsSummonMonster() && !willRise && !m_dieMainHeroUIDs.Contains(uid))
            m_dieMainHeroUIDs.Add(uid);
    }

    public int GetDeadCount()
    {
        foreach (var hero in this)
            if (hero.IsDead())
                AddDeadHero(hero);
        return m_dieHeroUIDs.Count;
    }

    public int GetCurLivingHeroCount() => Living().Count();

    public int GetMainHeroDeadCount() => m_dieMainHeroUIDs.Count;

    public List<string> GetMainHeroDead() => m_dieMainHeroUIDs;

    /// <summary>
    /// Nobody is left who could win the battle: summoned units, captives and artifacts can't, while who is about to rise again can.
    /// </summary>
    public bool IsAllDead() => this.All(static hero => hero.IsSummonMonster() || hero.IsCaptive() || hero.IsArtifact()
        || hero.IsDead() && hero.GetBehaviorController().currentState is not XDeathState { WillFightOn: true });

    /// <summary>The living unit that stands farthest ahead.</summary>
    public GameObject? GetFrontHero() => Living().MaxBy(Depth);

    /// <summary>The living unit that stands farthest behind; of several in a row rather another than the one who asks.</summary>
    public GameObject? GetRearHero(bool excludeStaticHero, GameObject? asker = null) =>
        Living().Where(hero => !excludeStaticHero || !hero.GetPropController().GetBool("guardHero"))
            .MinBy(hero => (Depth(hero), hero == asker));

    /// <summary>Whom the camera shows at the end ("target"), and how wide the front row is ("front_x_distance").</summary>
    public JsonTree GetWinnerCameraAnimationInfo()
    {
        if (GetFrontHero() is not { } front)
            return JsonTree.Create("front_x_distance", 0, "target", null);
        var row = Living().Where(hero => Depth(hero) == Depth(front)).ToList();
        var columns = row.ConvertAll(static hero => GridManager.instance.GetGridPos(hero.Position).x);
        var middle = GlobalManager.GetMidLineOrigin().Z;
        return JsonTree.Create("front_x_distance", (float)(columns.Max() - columns.Min()),
            "target", row.MinBy(hero => MathF.Abs(hero.Position.Z - middle)));
    }

    /// <summary>The middle of the side along the field, in the world.</summary>
    public float GetFormationMidZ() => this.Any()
        ? (this.Min(static hero => hero.Position.Z) + this.Max(static hero => hero.Position.Z)) / 2
        : GlobalManager.GetMidLineOrigin().Z;

    /// <summary>Lets those step aside who were passing through a friend when the last blow fell.</summary>
    public void MakeRoom(bool isSeen)
    {
        var grid = GridManager.instance;
        foreach (var hero in Living())
        {
            grid.SetStandPos(hero);
            var aside = grid.FindGridAside(hero);
            if (aside == -1)
                continue;
            grid.SetWantGo(hero, aside);
            if (isSeen)
                PathMotion.Start(hero, [grid.GetGridCenter(aside)], StepSeconds, inScene: true);
            else
                hero.Position = grid.GetGridCenter(aside);
        }
    }

    /// <summary>Lets the side cheer, then calls back.</summary>
    public void PlayWinAnimation(CsCallbackFunc? complete_handler)
    {
        var isWinner = gameObject == GlobalManager.currentBattleState?.m_aPlayer;
        UIMgr.instance.Alive()?.PlaySound(isWinner ? "sound/ui_battle_win" : "sound/ui_battle_lose");
        var view = GetWinnerCameraAnimationInfo();
        foreach (var hero in this)
            hero.GetBehaviorController().GotoState(hero.IsDeadOrSleeping() ? "CombatOver" : "Happy");

        if (view["target"] is GameObject target)
        {
            GlobalManager.playbackRecorder.RecordCamera("Closeup", JsonTree.Create("target", target, "can_transfer", false));
            if (!BattleMgr.isNoGraphics)
            {
                view.SetBool("can_transfer", false);
                view["on_complete"] = complete_handler;
                GlobalManager.mainCamera.gameObject.GetCameraController().GotoState("Closeup", view);
                return;
            }
        }
        complete_handler?.Invoke(XEvent.Empty);
    }

    IEnumerable<GameObject> Living() => this.Where(static hero => !hero.IsDead());

    /// <summary>How many rows ahead a unit stands.</summary>
    int Depth(GameObject hero) => GridManager.instance.GetGridPos(hero.Position).z * DirFactor;
}
