using System.Collections;

namespace Crownmere;

/// <remarks>Below some fields lies a riddle: a gate rises, and the winner runs there and drops into it.</remarks>
public sealed partial class UILevelCombatSuccess
{
    /// <summary>How far ahead the gate rises, and how much further it may when the ground is uneven there.</summary>
    const float GateAhead = 10, GateStep = 5;

    const int GateTries = 3, GroundProbes = 10;
    const float ProbeEvery = 0.5f, FlatEnough = 0.1f;

    /// <summary>How deep the gate lies at first, and the seconds in which it rises.</summary>
    const float GateDepth = 4, RiseSeconds = 2;

    const float Breath = 0.2f, OpenSeconds = 0.6f, Fall = 6, FallSeconds = 0.3f;

    static CameraController Camera => GlobalManager.mainCamera.gameObject.GetCameraController();

    /// <summary>The player is on his way to a riddle: he is new here, and this is no replay.</summary>
    bool IsRiddleNext => !IsGrownUp && !GlobalManager.isPlaybackBattle && IsShowJieMiInterlude();

    /// <summary>Sends the foremost hero through the gate and leaves the battle. This screen must be closed.</summary>
    public void JieMiInterlude()
    {
        UIMgr.instance.CloseUI("CombatUI");
        ScreenEffectManager.instance?.ShowScreenDimmed(false);
        // A closed screen has no routines.
        UIMgr.instance.StartRoutine(GoToRiddle());
    }

    IEnumerator GoToRiddle()
    {
        // Not every field has a gate.
        if (World.Find("/JieMiPortal") is { } gate && Battle?.aPlayerFormation.GetFrontHero() is { } hero)
        {
            PlayerPrefs.SetString("heroResPath", hero.GetPropController().GetString("res_path"));
            var speed = hero.GetComponent<MoveController>()!.move_speed;
            // Who fought unseen shows by a figure of his own.
            hero = GlobalManager.sceneRoot.Find("model_" + hero.Name) ?? hero;
            gate.Position = FindFlatGround(hero);
            yield return UIMgr.instance.StartRoutine(Film("FollowObject", "on_complete",
                JsonTree.Create("target", gate, "not_reset_look_at", true, "to", ConfigManager.GetConfig("scene_camera", "back_portal"))));
            yield return UIMgr.instance.StartRoutine(Raise(gate));
            yield return UIMgr.instance.StartRoutine(Enter(hero, gate.Find("JieMiBlackHole")!, speed));
            if (IsShowJieMiInterlude())
            {
                UIMgr.instance.PlaySound("sound/slide_sound");
                yield return UIMgr.instance.StartRoutine(Film("JieMi", "cb", JsonTree.Create("hero", hero)));
            }
        }
        if (MainlineController.GetJieMiCfg(levelIndex)?.GetInt("guide") == 0
            && MainlineController.GetJieMiUIName(levelIndex) is { } riddle && Layouts.Has(riddle))
            UIOpenRecordMgr.instance.AddWaitOpenUI(riddle, null);
        Leave();
    }

    /// <summary>The first place before the hero with level ground between them, on the middle line of the field.</summary>
    static Vector3 FindFlatGround(GameObject hero)
    {
        var middle = GlobalManager.GetMidLineOrigin();
        var attack = GlobalManager.GetAttackDirection();
        var start = middle + attack * Vector3.Dot(attack, hero.Position - middle) + hero.Forward * GateAhead;
        for (var i = 0; i < GateTries; i++)
        {
            var place = GlobalManager.OnGround(start + hero.Forward * (i * GateStep));
            if (Enumerable.Range(1, GroundProbes).All(n =>
                MathF.Abs(GlobalManager.OnGround(place - hero.Forward * (n * ProbeEvery)).Y - place.Y) <= FlatEnough))
                return place;
            GlobalManager.Log($"error pos:{place}");
        }
        return GlobalManager.OnGround(start);
    }

    /// <summary>Ends when the camera has done what it was told.</summary>
    static IEnumerator Film(string state, string onOver, JsonTree cfg)
    {
        var isOver = false;
        cfg.SetEventCallback(onOver, _ => isOver = true);
        Camera.GotoState(state, cfg);
        while (!isOver)
            yield return null;
    }

    static IEnumerator Raise(GameObject gate)
    {
        var (portal, smoke) = (gate.Find("portal")!, gate.Find("upyanwu2")!);
        gate.Find("JieMiBlackHole/loutidonghua")!.SetActive(false);
        portal.LocalPosition = new(0, -GateDepth, 0);
        portal.SetActive(true);
        smoke.SetActive(true);
        UIMgr.instance.PlaySound("sound/dungeon_open");
        TweenPosition.Begin(portal, RiseSeconds, Vector3.Zero);
        Camera.GotoState("Shake", JsonTree.Create("intensity", new List<float> { 0.3f, 0.6f, 0.3f }, "keep_time", 2.2f));
        yield return new WaitSeconds(RiseSeconds);
        smoke.SetActive(false);
    }

    static IEnumerator Enter(GameObject hero, GameObject hole, float speed)
    {
        var (from, to) = (hero.Position, hole.Position);
        hero.SetForward((to - from) with { Y = 0 });
        hero.GetAnimationController().Play("Run");
        yield return UIMgr.instance.StartRoutine(Move(Vector3.Distance(from, to) / speed, share =>
            hero.Position = GlobalManager.OnGround(Vector3.Lerp(from, to, share))));

        hero.GetAnimationController().Play("Idle");
        yield return new WaitSeconds(Breath);
        var trap = hole.Find("loutidonghua")!;
        var size = trap.LocalScale;
        trap.LocalScale = Vector3.Zero;
        trap.SetActive(true);
        TweenScale.Begin(trap, OpenSeconds, size);
        yield return new WaitSeconds(OpenSeconds);

        var floor = hero.Position;
        yield return UIMgr.instance.StartRoutine(Move(FallSeconds, share =>
            hero.Position = floor - Vector3.UnitY * (Fall * (1 - MathF.Sqrt(1 - share * share)))));
    }

    /// <summary>Tells in every frame which share of the way is done.</summary>
    static IEnumerator Move(float seconds, Action<float> show)
    {
        for (var gone = 0f; gone < seconds;)
        {
            yield return null;
            gone += Time.Delta;
            show(MathF.Min(gone / seconds, 1));
        }
    }
}
