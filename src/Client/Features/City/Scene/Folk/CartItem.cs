namespace Crownmere;

/// <summary>The cart with gifts that make up for something. It drives up and waits.</summary>
public sealed class CartItem : Component
{
    const float Seconds = 10;

    static readonly Vector3 s_comesFrom = new(271, -180, 0);

    public void ShowCart()
    {
        var cart = gameObject.GetElement("Cart");
        var wheels = cart.GetComponent<BuildingSpriteAnimation>()!;
        wheels.Enabled = true;
        wheels.StartAnim("gift_cart_", 1, 4, true, false);
        cart.LocalPosition = s_comesFrom;
        TweenPosition.Begin(cart, Seconds, Vector3.Zero).SetOnFinished(() => wheels.Enabled = false);
    }
}
