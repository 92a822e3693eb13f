namespace Crownmere;

/// <summary>How it stands with an offer of the merchant ship. One that the player keeps stays when the others change.</summary>
public static class ShipOffer
{
    public const int OnSale = 1, Sold = 2, Kept = 3;
}
