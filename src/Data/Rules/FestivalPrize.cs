namespace Crownmere;

/// <summary>The prizes of the festival's machine that all lords hear of.</summary>
public static class FestivalPrize
{
    public const int Great = 1, Big = 2;
}
