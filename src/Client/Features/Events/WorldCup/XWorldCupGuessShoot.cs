/*
 * Plays penalty shots in a cup panel: a click sends a direction to the server, and the reply is
 * acted out by keeper and ball. Where both go and whether it was a goal are read from that reply,
 * not worked out here. The number of shots left comes from the Shots tree, whose changes redraw
 * the label and the buttons. ShootBall starts Show on the hub; Show resets the figures, gives out
 * the rewards and asks for the view again. Once set, is_shooting turns further kicks away until
 * Show ends or UpdateUI begins anew.
 */
using System.Collections;

namespace Crownmere;

/// <summary>The cup's goal. The player shoots to a corner, and sees which way the keeper goes.</summary>
public sealed class XWorldCupGuessShoot() : FestivalPanel("WorldCupGuessShoot")
{
    const string Rest = "zuqiu_idle";
    const int Left = 1, Right = 2, Centre = 3;
    const float ShowSeconds = 1.5f, FlightSeconds = 0.8f, PauseSeconds = 0.5f;

    /// <summary>Figures stand a little aside by themselves.</summary>
    static readonly Vector3 s_toShooter = new(0, -15, 0);

    bool is_shooting;

    static JsonTree Shots => Player.GetTree(WorldCupActivityController.Shots);

    static bool IsOver => Shots.GetInt("times.fn") == 2;

    XModelPreviewer Keeper => xWidget<XModelPreviewer>("shoumenyuan");

    SpriteAnimation Ball => xWidget<SpriteAnimation>("ballAnimation");

    public override void OnStart()
    {
        Player.SetPropertyChangeEventListener(WorldCupActivityController.Shots, this, _ => UpdateShoot());
        xButton("BuyBtn").SetListener(_ => ShowBuyMessageBox());
        foreach (var (button, direction) in (ReadOnlySpan<(string, int)>)[("ShootLeftBtn", Left), ("ShootRightBtn", Right),
            ("ShootCenterBtn", Centre)])
            xButton(button).SetListener(_ =>
            {
                // The same conditions grey the buttons in UpdateShoot; here they pick the message
                // that answers the click. IsOver is asked first, so its message wins when no shots
                // remain either.
                if (IsOver)
                    UIMgr.instance.ShowMessage("World_Cup_predictions_27");
                else if (Shots.GetInt("remain") < 1)
                    UIMgr.instance.ShowMessage("msg_code_1003");
                else
                    ShootBall(direction);
            });
    }

    public override void UpdateUI(JsonTree data)
    {
        base.UpdateUI(data);
        // A show that broke off because the panel was hidden leaves is_shooting true, and without
        // this reset ShootBall would go on refusing.
        is_shooting = false;
        Keeper.PreviewModel("goalkeeper", 1, s_toShooter);
        BeReady();
        UpdateShoot();
        ShowStage();
    }

    protected override void ShowStage() => WorldCup.WorldCupShootView(WhileShown(UpdateShoot));

    void UpdateShoot()
    {
        xLabel("ShootNum").SetText(Localization.Get("todayLeftTimes", Shots.GetInt("remain")));
        foreach (var button in (ReadOnlySpan<string>)["ShootLeftBtn", "ShootRightBtn", "ShootCenterBtn"])
            xSubObject(button).SetPossible(!IsOver && Shots.GetInt("remain") > 0);
        xSubObject("BuyBtn").SetPossible(!IsOver);
    }

    void BeReady()
    {
        Keeper.PlayAnimation("Idle");
        Ball.IsPlaying = false;
        // With a duration of 0 this puts the ball back on the spot at once.
        TweenPosition.Begin(Ball.gameObject, 0, xSubObject("spot").LocalPosition);
        Ball.gameObject.GetComponent<Sprite>()!.SpriteName = Rest;
    }

    void ShowBuyMessageBox()
    {
        if (IsOver)
            UIMgr.instance.ShowMessage("World_Cup_predictions_27");
        else
            UIWorldCupShootBuyNum.ShowUI(WhileShown(UpdateShoot));
    }

    void ShootBall(int direction)
    {
        if (is_shooting)
            return;
        WorldCup.WorldCupShootKick(direction, reply =>
        {
            is_shooting = true;
            // The show belongs to the hub, so that it also ends when the player looks at another tab.
            Hub?.StartRoutine(Show(reply));
        });
    }

    IEnumerator Show(JsonTree shot)
    {
        // A direction other than 1 or 2 counts as the centre, for the keeper as for the ball
        // below.
        Keeper.PlayAnimation(shot.GetInt("keeper_direction") switch { Left => "Pu2", Right => "Pu1", _ => "Tiao" });
        Ball.Loop = false;
        Ball.NamePrefix = $"zuqiu_{shot.GetInt("direction") switch { Left => "left", Right => "right", _ => "center" }}_";
        Ball.ResetToBeginning();
        TweenPosition.Begin(Ball.gameObject, FlightSeconds,
            xSubObject(shot.GetInt("direction") switch { Left => "toLeft", Right => "toRight", _ => "toCentre" }).LocalPosition);
        // The flight takes 0.8 of these 1.5 seconds, so the ball stays at its goal for 0.7 before
        // BeReady takes it back. With the pause a full show lasts 2 seconds.
        yield return new WaitSeconds(ShowSeconds);
        // The panel may be closed or hidden during a wait, so this is asked after each one, before
        // widgets are touched.
        if (!this.IsAlive() || !gameObject.Active)
            yield break;
        BeReady();
        UIMgr.instance.ShowMessage(shot.GetInt("is_goal") == 1 ? "World_Cup_predictions_10" : "World_Cup_predictions_11");
        yield return new WaitSeconds(PauseSeconds);
        if (!this.IsAlive() || !gameObject.Active)
            yield break;
        UITaskReward.ShowGetRewardsFlowToTopLeft(shot.GetSubJsonTreeList("syncItem"));
        is_shooting = false;
        WorldCup.WorldCupShootView(WhileShown(UpdateShoot));
    }
}
