namespace Crownmere;

/// <summary>Lets a handful of goods fly into the bag, over all other screens.</summary>
public sealed class UIHangUpReward : XOverlayUI
{
    const float Rest = 0.6f, Flight = 0.3f;

    static readonly Vector3 s_home = new(-28, 28, 0), s_bag = new(0, -0.9f, 0);

    /// <param name="reply">What the server gave. The goods that fly are the same each time.</param>
    public static void Show(JsonTree reply) => UIMgr.instance.ShowUI("HangUpRewardUI", reply);

    public override void OnShow(XEvent e)
    {
        base.OnShow(e);
        PlayAni();
    }

    /// <summary>Sends the first handful that isn't on its way.</summary>
    void PlayAni()
    {
        if (xSubObject("ui").Children.FirstOrDefault(IsAtRest) is not { } goods)
            return;
        goods.SetActive(true);
        DelayCall(Rest, _ => Fly(goods), "Error From UIHangUpReward.PlayAni, ");
    }

    static bool IsAtRest(GameObject goods) => Maths.Near(goods.LocalPosition, s_home) || Maths.Near(goods.Position, s_bag);

    static void Fly(GameObject goods)
    {
        var shrinking = TweenScale.Begin(goods, Flight, Vector3.Zero);
        TweenPosition.Begin(goods, Flight, s_bag, inWorld: true).SetOnFinished(() =>
        {
            shrinking.Enabled = false;
            goods.SetActive(false);
            (goods.LocalPosition, goods.LocalScale) = (s_home, Vector3.One);
        });
    }
}
