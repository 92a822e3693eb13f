namespace Crownmere;

/// <summary>What client and server both name of the heroes' cards that players collect and give away.</summary>
public static class CardRules
{
    /// <summary>Of so many cards one can be given away.</summary>
    public const int Spare = 2;

    /// <summary>Stands for cards of any star.</summary>
    public const int AnyStar = 6;

    /// <summary>The "type" of a wish for a card in the chat.</summary>
    public const int Wish = 96;
}
